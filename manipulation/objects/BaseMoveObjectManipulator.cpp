#include "manipulation/objects/BaseMoveObjectManipulator.h"

#include "base/math/Quaternion.h"
#include "globals/logging/logging.h"
#include "manipulation/lookup.h"
#include "manipulation/objects/LiftedOpening.h"
#include "manipulation/objects/copyOf.h"
#include "manipulation/objects/seatAtTable.h"
#include "model/BreakthroughObject.h"
#include "model/Floorplan.h"
#include "model/Plane.h"
#include "toolbox/BuildBreakthroughHelper.h"
#include "toolbox/CollisionHandler.h"
#include "workbench/WorkSpace.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/commands/footing.h"
#include "workbench/scene/ModelRegistry.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/picking/BackwardMapping.h"
#include "wrapper/rendering/RenderingPause.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace Brenlix::MANIPULATION {

using BASE::Matrix4x4;
using BASE::Vector3;
using TOOLBOX::CollisionHandler;
using WORKBENCH::extentOf;
using WORKBENCH::Footing;
using WORKBENCH::ManipulationHelper;
using WORKBENCH::settle;

namespace {

bool isOfType(const SmartPtr<MODEL::Plane>& plane, MODEL::E_PlaneType type) {
    return plane && plane->getPlaneType() == type;
}

bool isLevel(const SmartPtr<MODEL::Plane>& plane) {
    return isOfType(plane, MODEL::E_PLANE_GROUND) || isOfType(plane, MODEL::E_PLANE_BOTTOMCEILING);
}

/// Of a box that the matrix has turned and stretched.
float heightOf(const Vector3& size, const Matrix4x4& matrix) {
    return static_cast<float>(std::abs(matrix(1, 0) * size.x()) + std::abs(matrix(1, 1) * size.y()) +
                              std::abs(matrix(1, 2) * size.z()));
}

} // namespace

BaseMoveObjectManipulator::BaseMoveObjectManipulator(const std::string& objectId)
    : m_workSpace(WORKBENCH::WorkSpace::getActiveWorkspace()), m_object(lookUp<MODEL::Object>(objectId)) {
    if (!m_object || !m_object->getGeometry() || !m_object->getParent() || !m_guard.lock()) return;
    m_isBreakthrough = MODEL::isOpening(*m_object);
    m_places.emplace(m_object, m_isBreakthrough, m_workSpace->getProject()->getFloorplan(m_guard.token()));
    updateParentParameter();
    updateObjectDimension();
    CollisionHandler::getInstance()->addObject(m_object);
    m_valid = true;
}

BaseMoveObjectManipulator::~BaseMoveObjectManipulator() = default;

void BaseMoveObjectManipulator::updateObject(bool visible, const std::string& parentId, Vector3 point) {
    if (parentId.empty()) return;
    if (m_height) point.setY(*m_height);
    const WRAPPER::RenderingPause pause;
    if (parentId != currentParentId()) {
        updateObjectParent(parentId, point);
    } else {
        const BASE::Translation before = m_object->getTranslation();
        updateObjectPosition(point);
        if (!m_objection.isEmpty()) m_object->setTranslation(before);
        m_object->setVisibility(visible);
        WRAPPER::UpdateMapping::getInstance()->updateObject(m_object, false);
    }
}

WRAPPER::S_RayCastResult BaseMoveObjectManipulator::standOn(WRAPPER::S_RayCastResult hit,
                                                            const PlaceFinder::Objects& ignored) {
    const WRAPPER::RenderingPause pause;
    updateObject(true, hit.objectId, hit.point);
    if (isInParentDimensions()) return hit;
    hit = m_places->floorInFront(*m_parentObject, hit.point, ignored).value_or(hit);
    updateObject(true, hit.objectId, hit.point);
    return hit;
}

void BaseMoveObjectManipulator::standOnFloor() {
    if (!m_parentObject || !PlaceFinder::isRug(*m_parentObject)) return;
    const SmartPtr<BASE::BaseObject> floor = m_parentObject->getParent();
    const double clearance = WORKBENCH::getClearance(m_object);
    const Vector3 place = m_object->getWorldMatrix() * Vector3();
    const BASE::Quaternion turn = m_parentObject->getRotationQuaternion() * m_object->getRotationQuaternion();

    leaveParent();
    WORKBENCH::attachObject(m_object, floor.get());
    updateParentParameter();
    m_object->setRotation(turn.getAxisRotation(E_AO_YXY));
    m_object->setTranslation(m_worldToParent * place);
    const double lift = clearance - WORKBENCH::getClearance(m_object);
    m_object->setTranslation(m_object->getTranslation() + BASE::Translation(0, lift, 0));
    WRAPPER::ForwardMapping::getInstance()->mapAndAddObject(m_object, floor);
}

void BaseMoveObjectManipulator::faceViewerWhenFree() {
    constexpr float AVERTED = -0.2f; // a cosine; things that are seen from the side stay as they are
    constexpr double NEAR_WALL = 40; // centimetres; nobody gets to what faces a wall from there
    const CollisionHandler& collisions = *CollisionHandler::getInstance();
    if (m_isHeldBack || !isOfType(m_parentPlane, MODEL::E_PLANE_GROUND) ||
        collisions.hasBackAtWall(m_object, NEAR_WALL))
        return;

    const Matrix4x4 toScene = m_object->getWorldMatrix();
    const Vector3 front = (toScene.normalMatrix4x4() * Vector3(0, 0, 1)).normalized();
    const Vector3 toViewer =
        WRAPPER::BackwardMapping::getInstance()->getCameraPosition() - toScene * Vector3();
    if (front * toViewer.normalized() > AVERTED && !collisions.hasFrontAtWall(m_object, NEAR_WALL)) return;
    WORKBENCH::turnBy(*m_object, 180);
    WRAPPER::UpdateMapping::getInstance()->updateObject(m_object, false);
}

void BaseMoveObjectManipulator::faceTableBehind(const PlaceFinder::Objects& ignored) {
    if (m_isHeldBack || !isOfType(m_parentPlane, MODEL::E_PLANE_GROUND) ||
        CollisionHandler::getInstance()->hasBackAtWall(m_object))
        return;
    seatAtTable(m_object, ignored);
    CollisionHandler::getInstance()->updateObject(m_object);
    WRAPPER::UpdateMapping::getInstance()->updateObject(m_object, false);
}

// The parent

BASE::BaseObject* BaseMoveObjectManipulator::parent() const {
    if (m_parentPlane) return m_parentPlane.get();
    return m_parentObject.get();
}

std::string BaseMoveObjectManipulator::currentParentId() const {
    return parent() ? parent()->getObjectId() : std::string();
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

void BaseMoveObjectManipulator::updateObjectParent(const std::string& parentId, const Vector3& point) {
    const BASE::BaseObjectPtr newParent = lookUp<BASE::BaseObject>(parentId);
    if (!newParent) return;
    if (!newParent->isExactlyClass(MODEL::Plane::getRTTIst()) &&
        !newParent->isExactlyClass(MODEL::Object::getRTTIst())) {
        logError("Parent of Object is neither Plane nor Object");
        return;
    }

    leaveParent();
    m_isAtItsWall = false;
    WORKBENCH::attachObject(m_object, newParent.get());
    m_object->setVisibility(true);
    updateParentParameter();
    m_object->setRotation(ManipulationHelper::getOriginalRotation(m_object->getObjectId()));
    updateObjectDimension();
    updateObjectPosition(point);
    WRAPPER::ForwardMapping::getInstance()->mapAndAddObject(m_object, newParent);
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

void BaseMoveObjectManipulator::updateObjectDimension() {
    m_heightOnParent = heightOf(extentOf(*m_object), m_worldToParent * m_object->getWorldMatrix());
}

Vector3 BaseMoveObjectManipulator::calculateObjectCenterOnParent() const {
    BASE::Geometry& geometry = *m_object->getGeometry();
    Vector3 foot =
        m_worldToParent * (m_object->getWorldMatrix() * ((geometry.getMin() + geometry.getMax()) / 2));
    foot.setY(m_parentObject ? extentOf(*m_parentObject).y() / 2 : 0);
    return m_parentToWorld * foot;
}

bool BaseMoveObjectManipulator::isInParentDimensions() const {
    if (!m_parentObject || !m_parentObject->getGeometry()) return true;
    const Vector3 foot = m_worldToParent * calculateObjectCenterOnParent();
    const Vector3 half = extentOf(*m_parentObject) / 2;
    return std::abs(foot.x()) <= half.x() && std::abs(foot.z()) <= half.z();
}

// Moving

void BaseMoveObjectManipulator::updateObjectPosition(const Vector3& point) {
    float lift = 0;
    if (m_parentObject) {
        // A node doesn't take over its parent's scaling, and moves by half the height that this costs it.
        const double height = extentOf(*m_object).y() * m_object->getScaling().yScale();
        const double lost = height - height / m_parentObject->getScaling().yScale();
        lift = (m_heightOnParent + static_cast<float>(lost)) / 2;
    } else if (isLevel(m_parentPlane) || isOfType(m_parentPlane, MODEL::E_PLANE_INNERWALL))
        lift = m_heightOnParent / 2;
    const Vector3 place = m_worldToParent * point + Vector3(0, lift, 0);
    m_object->setTranslation(place);

    constexpr double LEFT_BEHIND = 40; // centimetres; less is a slip of the hand along the next wall
    Footing footing = settle(m_object, !m_isAtItsWall);
    if (m_isAtItsWall && (footing == Footing::NO_ROOM ||
                          !CollisionHandler::getInstance()->hasBackAtWall(m_object, LEFT_BEHIND))) {
        m_isAtItsWall = false;
        m_object->setTranslation(place);
        footing = settle(m_object, true);
    }
    m_isHeldBack = footing == Footing::PUSHED;
    m_isTooLarge = footing == Footing::NO_ROOM;
    m_objection = m_isTooLarge && !PlaceFinder::isRug(*m_object) ? m_places->refusalForPlace()
                  : m_isBreakthrough ? TOOLBOX::BuildBreakthroughHelper::slideToFreePlace(*m_object)
                                     : QString();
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
