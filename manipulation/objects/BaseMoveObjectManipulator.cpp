#include "manipulation/objects/BaseMoveObjectManipulator.h"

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
#include "workbench/scene/ModelRegistry.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/picking/BackwardMapping.h"
#include "wrapper/rendering/RenderingPause.h"

#include <cmath>
#include <utility>

namespace Brenlix::MANIPULATION {

using BASE::Matrix4x4;
using BASE::Vector3;
using TOOLBOX::CollisionHandler;
using WORKBENCH::extentOf;
using WORKBENCH::Footing;

namespace {

bool isOfType(const BASE::Node* surface, MODEL::E_PlaneType type) {
    const auto* const plane = dynamic_cast<const MODEL::Plane*>(surface);
    return plane && plane->getPlaneType() == type;
}

/// Of a box that the matrix has turned and stretched.
float heightOf(const Vector3& size, const Matrix4x4& matrix) {
    return static_cast<float>(std::abs(matrix(1, 0) * size.x()) + std::abs(matrix(1, 1) * size.y()) +
                              std::abs(matrix(1, 2) * size.z()));
}

/// From the surface of what carries it to the origin of an object whose box has that height there.
float liftOn(const BASE::Node& carrier, const MODEL::Object& object, float boxHeight) {
    if (const auto* const plane = dynamic_cast<const MODEL::Plane*>(&carrier)) {
        const bool carriesThings = isOfType(plane, MODEL::E_PLANE_GROUND) ||
                                   isOfType(plane, MODEL::E_PLANE_BOTTOMCEILING) ||
                                   isOfType(plane, MODEL::E_PLANE_INNERWALL);
        return carriesThings ? boxHeight / 2 : 0;
    }
    // A node doesn't take over its parent's scaling, and moves by half the height that this costs it.
    const double height = extentOf(object).y() * object.getScaling().yScale();
    const double lost = height - height / carrier.getScaling().yScale();
    return (boxHeight + static_cast<float>(lost)) / 2;
}

/// For what a wall has turned, which leaves a gap behind what is wider than deep.
BASE::Pose setBackToWall(const SmartPtr<MODEL::Object>& object, const BASE::Pose& pose) {
    constexpr float WIDEST_GAP = 60, ROUNDING = 0.1f; // centimetres; behind a long sofa
    const std::optional<double> gap = CollisionHandler::getInstance()->gapBehind(object, pose);
    if (!gap || *gap > WIDEST_GAP) return pose;
    const Vector3 back = BASE::Quaternion(pose.rotation).toMatrix4x4() * Vector3(0, 0, -1);
    BASE::Pose atWall = pose;
    atWall.translation = pose.translation + back * float(*gap);
    const BASE::Pose free = WORKBENCH::findStand(object, atWall, false).pose;
    const bool hasRoom = (free.translation - atWall.translation).toVector3().length() < ROUNDING;
    return hasRoom ? free : pose;
}

} // namespace

BaseMoveObjectManipulator::BaseMoveObjectManipulator(const std::string& objectId)
    : m_workSpace(WORKBENCH::WorkSpace::getActiveWorkspace()), m_object(lookUp<MODEL::Object>(objectId)) {
    if (!m_object || !m_object->getGeometry() || !m_object->getParent() || !m_guard.lock()) return;
    m_isBreakthrough = MODEL::isOpening(*m_object);
    m_places.emplace(m_object, m_isBreakthrough, m_workSpace->getProject()->getFloorplan(m_guard.token()),
                     [this](const WRAPPER::S_RayCastResult& floor) {
                         return findPlace(floor.objectId, floor.point)->stand.pose;
                     });
    updateParentParameter();
    updateObjectDimension();
    CollisionHandler::getInstance()->addObject(m_object);
    m_valid = true;
}

BaseMoveObjectManipulator::~BaseMoveObjectManipulator() = default;

// Looking for a place

auto BaseMoveObjectManipulator::findPlace(const std::string& parentId, const Vector3& point, Turn turn) const
    -> std::optional<Place> {
    const BASE::BaseObjectPtr carrier = lookUp<BASE::BaseObject>(parentId);
    if (!carrier) return {};
    if (carrier != parent() && !carrier->isExactlyClass(MODEL::Plane::getRTTIst()) &&
        !carrier->isExactlyClass(MODEL::Object::getRTTIst())) {
        logError("Parent of Object is neither Plane nor Object");
        return {};
    }
    return findPlace(dynamic_cast<BASE::Node&>(*carrier), point, turn);
}

auto BaseMoveObjectManipulator::findPlace(const WRAPPER::S_RayCastResult& hit,
                                          const PlaceFinder::Objects& ignored, Turn turn) const
    -> std::optional<Place> {
    std::optional<Place> place = findPlace(hit.objectId, hit.point, turn);
    if (!place) return {};
    if (!isInParentDimensions(place->stand.pose)) {
        auto& carrier = dynamic_cast<MODEL::Object&>(*place->stand.pose.parent);
        const auto floor = m_places->floorInFront(carrier, hit.point, ignored);
        if (floor) place = findPlace(floor->objectId, floor->point, Turn::ANEW);
    }
    if (!m_copies.empty()) return place; // it might take the place of one of them
    BASE::Pose& pose = place->stand.pose;
    if (const std::optional<BASE::Pose> besideOthers = m_places->placeInRow(pose, ignored)) {
        place->point = place->point + (m_object->getWorldMatrix(*besideOthers) * Vector3() -
                                       m_object->getWorldMatrix(pose) * Vector3());
        pose = *besideOthers;
    }
    return place;
}

auto BaseMoveObjectManipulator::findPlace(BASE::Node& carrier, const Vector3& point, Turn turn) const
    -> Place {
    constexpr double LEFT_BEHIND = 40; // centimetres; less is a slip of the hand along the next wall
    const bool isOther = &carrier != m_object->getParentNode(), isTurned = isOther || turn == Turn::ANEW;
    const Matrix4x4 toCarrier = isOther ? carrier.getWorldMatrix().inverted() : m_worldToParent;
    BASE::Pose wanted{&carrier, m_object->getTranslation(), m_object->getRotation()};
    if (isTurned) wanted.rotation = WORKBENCH::originalRotationOn(&carrier);

    Place place;
    place.point = point;
    place.ownRotation = isTurned ? wanted.rotation : m_ownRotation;
    place.height = isTurned ? heightOf(extentOf(*m_object), toCarrier * m_object->getWorldMatrix(wanted))
                            : m_heightOnParent;
    place.isAtItsWall = m_isAtItsWall && !isTurned;
    wanted.translation = toCarrier * Vector3(point.x(), m_height.value_or(point.y()), point.z()) +
                         Vector3(0, liftOn(carrier, *m_object, place.height), 0);
    const CollisionHandler& collisions = *CollisionHandler::getInstance();
    const bool isRug = PlaceFinder::isRug(*m_object, wanted); // has no back
    place.stand = WORKBENCH::findStand(m_object, wanted, !place.isAtItsWall && !isRug);
    const bool hasRoom = place.stand.footing != Footing::NO_ROOM;
    const bool hasLeftItsWall =
        place.isAtItsWall && !collisions.hasBackAtWall(m_object, place.stand.pose, LEFT_BEHIND);
    if (hasLeftItsWall || (!hasRoom && (place.isAtItsWall || isRug))) {
        place.isAtItsWall = false;
        place.stand = WORKBENCH::findStand(m_object, wanted, true);
    }

    BASE::Pose& pose = place.stand.pose;
    if (wanted.rotation != place.ownRotation && !collisions.hasBackAtWall(m_object, pose)) {
        wanted.rotation = place.ownRotation;
        const WORKBENCH::Stand own = WORKBENCH::findStand(m_object, wanted, false);
        if (own.footing == Footing::FREE) place.stand = own; // it has left the wall that turned it
    }
    if (turn == Turn::ANEW && pose.rotation != wanted.rotation && isOfType(&carrier, MODEL::E_PLANE_GROUND))
        pose = setBackToWall(m_object, pose);
    if (place.stand.footing == Footing::NO_ROOM && !isRug)
        place.objection = m_places->refusalForPlace();
    else if (m_isBreakthrough)
        place.objection = TOOLBOX::BuildBreakthroughHelper::slideToFreePlace(*m_object, pose);
    if (!place.objection.isEmpty() && !isOther) pose.translation = m_object->getTranslation();
    return place;
}

BASE::Pose BaseMoveObjectManipulator::turnToUser(const Place& place,
                                                 const PlaceFinder::Objects& ignored) const {
    constexpr float AVERTED = -0.2f; // a cosine; things that are seen from the side stay as they are
    constexpr double NEAR_WALL = 40; // centimetres; nobody gets to what faces a wall from there
    const CollisionHandler& collisions = *CollisionHandler::getInstance();
    const bool isPushed = place.stand.footing == Footing::PUSHED;
    BASE::Pose pose = place.stand.pose;
    if (!isOfType(pose.parent, MODEL::E_PLANE_GROUND) || collisions.hasBackAtWall(m_object, pose))
        return pose;

    const Matrix4x4 toScene = m_object->getWorldMatrix(pose);
    const Vector3 front = (toScene.normalMatrix4x4() * Vector3(0, 0, 1)).normalized();
    const Vector3 toViewer =
        WRAPPER::BackwardMapping::getInstance()->getCameraPosition() - toScene * Vector3();
    if (!collisions.hasBackAtWall(m_object, pose, NEAR_WALL) &&
        ((!isPushed && front * toViewer.normalized() <= AVERTED) ||
         collisions.hasFrontAtWall(m_object, pose, NEAR_WALL)))
        pose.rotation = WORKBENCH::turnedBy(pose.rotation, 180);
    return isPushed ? pose : seatAtTable(m_object, pose, ignored);
}

// Moving

void BaseMoveObjectManipulator::putTo(const Place& place, bool visible) {
    const WRAPPER::RenderingPause pause;
    const BASE::BaseObjectPtr carrier = dynamic_cast<BASE::BaseObject*>(place.stand.pose.parent);
    const bool isOther = carrier != parent();
    if (isOther) updateObjectParent(carrier.get());
    m_object->setVisibility(isOther || visible);
    WORKBENCH::standAt(m_object, place.stand);
    m_heightOnParent = place.height;
    m_isAtItsWall = place.isAtItsWall;
    m_ownRotation = place.ownRotation;
    if (isOther)
        WRAPPER::ForwardMapping::getInstance()->mapAndAddObject(m_object, carrier);
    else
        WRAPPER::UpdateMapping::getInstance()->updateObject(m_object, false);
}

void BaseMoveObjectManipulator::updateObject(bool visible, const std::string& parentId,
                                             const Vector3& point) {
    if (const std::optional<Place> place = findPlace(parentId, point)) putTo(*place, visible);
}

void BaseMoveObjectManipulator::noteItsTurn() {
    m_ownRotation = m_object->getRotation();
    m_isAtItsWall = CollisionHandler::getInstance()->hasBackAtWall(m_object, m_object->getPose());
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

bool BaseMoveObjectManipulator::isInParentDimensions(const BASE::Pose& pose) const {
    const auto* const carrier = dynamic_cast<MODEL::Object*>(pose.parent);
    if (!carrier || !carrier->getGeometry()) return true;
    BASE::Geometry& geometry = *m_object->getGeometry();
    const Vector3 foot = pose.parent->getWorldMatrix().inverted() * m_object->getWorldMatrix(pose) *
                         ((geometry.getMin() + geometry.getMax()) / 2);
    const Vector3 half = extentOf(*carrier) / 2;
    return std::abs(foot.x()) <= half.x() && std::abs(foot.z()) <= half.z();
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
