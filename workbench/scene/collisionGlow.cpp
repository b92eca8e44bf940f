#include "workbench/scene/collisionGlow.h"

#include "model/Plane.h"
#include "toolbox/CollisionHandler.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::WORKBENCH {

using TOOLBOX::CollisionHandler;

namespace {

/// Only planes show a collision: what runs into them keeps the glow of its selection.
void setGlow(const std::vector<std::string>& planeIds, BASE::E_SystemGlowColor color) {
    for (const std::string& id : planeIds) {
        const BASE::BaseObjectPtr plane = BASE::BaseRegistry::getInstance()->getObject(id);
        if (plane && plane->isExactlyClass(MODEL::Plane::getRTTIst()))
            WRAPPER::UpdateMapping::getInstance()->updateSystemGlow(plane, color);
    }
}

} // namespace

void updateCollisionGlow() {
    CollisionHandler* collisions = CollisionHandler::getInstance();
    // These queues empty only when they are read.
    collisions->getCollidingObjectIds();
    collisions->getUnCollidingObjectIds();
    setGlow(collisions->getCollidingPlaneIds(), BASE::E_SG_COLLISION);
    setGlow(collisions->getUnCollidingPlaneIds(), BASE::E_SG_OFF);
}

void hideCollisionGlow() {
    setGlow(CollisionHandler::getInstance()->getCurrentCollidingPlaneIds(), BASE::E_SG_OFF);
}

void clearCollisionGlow() {
    CollisionHandler* collisions = CollisionHandler::getInstance();
    setGlow(collisions->getLastCollidingPlanes(), BASE::E_SG_OFF); // the next line forgets them
    setGlow(collisions->getCollidingPlaneIds(), BASE::E_SG_OFF);
    hideCollisionGlow();
}

} // namespace Brenlix::WORKBENCH
