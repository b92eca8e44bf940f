#include "workbench/scene/collisionGlow.h"

#include "model/Object.h"
#include "model/Plane.h"
#include "toolbox/CollisionHandler.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::WORKBENCH {

using MODEL::Object;
using MODEL::Plane;
using TOOLBOX::CollisionHandler;

namespace {

/// For those that are of exactly this class: doors and windows keep their glow.
template<typename Class>
void setGlow(const std::vector<std::string>& ids, BASE::E_SystemGlowColor color) {
    for (const std::string& id : ids) {
        const BASE::BaseObjectPtr object = BASE::BaseRegistry::getInstance()->getObject(id);
        if (object && object->isExactlyClass(Class::getRTTIst()))
            WRAPPER::UpdateMapping::getInstance()->updateSystemGlow(object, color);
    }
}

} // namespace

void updateCollisionGlow() {
    CollisionHandler* collisions = CollisionHandler::getInstance();
    // Objects get no glow here, but their queues empty only when they are read.
    collisions->getCollidingObjectIds();
    collisions->getUnCollidingObjectIds();
    setGlow<Plane>(collisions->getCollidingPlaneIds(), BASE::E_SG_COLLISION);
    setGlow<Plane>(collisions->getUnCollidingPlaneIds(), BASE::E_SG_OFF);
}

void hideCollisionGlow() {
    setGlow<Object>(CollisionHandler::getInstance()->getCurrentCollidingObjectIds(), BASE::E_SG_OFF);
    setGlow<Plane>(CollisionHandler::getInstance()->getCurrentCollidingPlaneIds(), BASE::E_SG_OFF);
}

void clearCollisionGlow() {
    CollisionHandler* collisions = CollisionHandler::getInstance();
    setGlow<Plane>(collisions->getLastCollidingPlanes(), BASE::E_SG_OFF); // the next line forgets them
    setGlow<Plane>(collisions->getCollidingPlaneIds(), BASE::E_SG_OFF);
    setGlow<Object>(collisions->getCollidingObjectIds(), BASE::E_SG_OFF);
    hideCollisionGlow();
}

} // namespace Brenlix::WORKBENCH
