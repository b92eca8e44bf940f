#include "manipulation/objects/BaseMoveObjectManipulator.h"

#include "manipulation/lookup.h"
#include "manipulation/objects/LiftedOpening.h"
#include "manipulation/objects/copyOf.h"
#include "model/BreakthroughObject.h"
#include "model/Plane.h"
#include "toolbox/CollisionHandler.h"
#include "workbench/WorkSpace.h"
#include "workbench/scene/ModelRegistry.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/rendering/RenderingPause.h"

#include <utility>

namespace Brenlix::MANIPULATION {

using BASE::Matrix4x4;
using BASE::Vector3;

BaseMoveObjectManipulator::BaseMoveObjectManipulator(const std::string& objectId)
    : m_workSpace(WORKBENCH::WorkSpace::getActiveWorkspace()), m_object(lookUp<MODEL::Object>(objectId)) {
    if (!m_object || !m_object->getGeometry() || !m_object->getParent() || !m_guard.lock()) return;
    m_isBreakthrough = MODEL::isOpening(*m_object);
    updateParentParameter();
    TOOLBOX::CollisionHandler::getInstance()->addObject(m_object);
    m_valid = true;
}

BaseMoveObjectManipulator::~BaseMoveObjectManipulator() = default;

// Moving

void BaseMoveObjectManipulator::putTo(const Stand& stand) {
    const WRAPPER::RenderingPause pause;
    const BASE::BaseObjectPtr carrier = dynamic_cast<BASE::BaseObject*>(stand.pose.parent);
    const bool isOther = carrier != parent();
    if (isOther) updateObjectParent(carrier.get());
    m_object->setVisibility(true);
    WORKBENCH::standAt(m_object, stand);
    if (isOther)
        WRAPPER::ForwardMapping::getInstance()->mapAndAddObject(m_object, carrier);
    else
        WRAPPER::UpdateMapping::getInstance()->updateObject(m_object, false);
}

void BaseMoveObjectManipulator::standOnFloor() {
    if (!m_parentObject || !PlaceFinder::isRug(*m_parentObject)) return;
    const SmartPtr<BASE::BaseObject> floor = m_parentObject->getParent();
    const double clearance = WORKBENCH::getClearance(m_object);
    const Vector3 place = m_object->getWorldMatrix() * Vector3();
    const BASE::Quaternion turn = m_parentObject->getRotationQuaternion() * m_object->getRotationQuaternion();

    updateObjectParent(floor.get());
    m_object->setRotation(turn.getAxisRotation(E_AO_YXY));
    m_object->setTranslation(m_worldToParent * place);
    const double lift = clearance - WORKBENCH::getClearance(m_object);
    m_object->setTranslation(m_object->getTranslation() + BASE::Translation(0, lift, 0));
    WRAPPER::ForwardMapping::getInstance()->mapAndAddObject(m_object, floor);
}

// The parent

BASE::BaseObject* BaseMoveObjectManipulator::parent() const {
    if (m_parentPlane) return m_parentPlane.get();
    return m_parentObject.get();
}

void BaseMoveObjectManipulator::updateParentParameter() {
    m_parentPlane = dynamic_cast<MODEL::Plane*>(m_object->getParent());
    m_parentObject = dynamic_cast<MODEL::Object*>(m_object->getParent());
    auto* const node = dynamic_cast<BASE::Node*>(parent());
    m_parentToWorld = node ? node->getWorldMatrix() : Matrix4x4();
    m_worldToParent = m_parentToWorld.inverted();
    m_parentNormalMatrix = m_parentToWorld.normalMatrix4x4();
}

Vector3 BaseMoveObjectManipulator::toWorld(const Vector3& way) const {
    return (m_parentNormalMatrix * way).normalized();
}

Vector3 BaseMoveObjectManipulator::parentNormal() const {
    return toWorld({0, 1, 0});
}

void BaseMoveObjectManipulator::updateObjectParent(BASE::BaseObject* newParent) {
    leaveParent();
    WORKBENCH::attachObject(m_object, newParent);
    updateParentParameter();
}

void BaseMoveObjectManipulator::leaveParent() {
    if (!parent()) return;
    WORKBENCH::detachObject(m_object, parent());
    WRAPPER::ForwardMapping::getInstance()->removeObject(m_object);
    if (!m_parentObject) return;
    m_workSpace->getModelRegistry()->restoreObjectGroupPriority(
        m_parentObject, WORKBENCH::ModelRegistry::LOWEST_PRIORITY, m_workSpace->getObjectLod());
    WRAPPER::UpdateMapping::getInstance()->updateSystemGlow(m_parentObject, BASE::E_SG_OFF);
}

// Measures

Vector3 BaseMoveObjectManipulator::calculateObjectCenterOnParent() const {
    BASE::Geometry& geometry = *m_object->getGeometry();
    Vector3 foot =
        m_worldToParent * (m_object->getWorldMatrix() * ((geometry.getMin() + geometry.getMax()) / 2));
    foot.setY(m_parentObject ? WORKBENCH::extentOf(*m_parentObject).y() / 2 : 0);
    return m_parentToWorld * foot;
}

// Copies

bool BaseMoveObjectManipulator::asksForCopy(Qt::KeyboardModifiers modifiers) {
    const bool wasDown = std::exchange(m_copyModifierDown, modifiers.testFlag(COPY_MODIFIER));
    return m_copyModifierDown && !wasDown;
}

SmartPtr<MODEL::Object> BaseMoveObjectManipulator::copyObject() {
    return m_copies.emplace_back(copyOf(*m_object));
}

void BaseMoveObjectManipulator::addObjectToParent(const ObjectPtr& copy) {
    if (!(m_isBreakthrough ? LiftedOpening::putIntoWall(copy) : WORKBENCH::attachObject(copy, parent())))
        return;
    WORKBENCH::mapObject(copy, copy->getParent());
    WORKBENCH::registerObjectTree(*m_workSpace->getModelRegistry(), copy);

    // The glow of the selection has come along with the materials.
    WRAPPER::UpdateMapping& mapping = *WRAPPER::UpdateMapping::getInstance();
    mapping.updateSystemGlow(copy, BASE::E_SG_OFF);
    for (const ObjectPtr& child : copy->getObjects())
        mapping.updateSystemGlow(child, BASE::E_SG_OFF);
}

} // namespace Brenlix::MANIPULATION
