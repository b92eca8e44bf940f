#include "workbench/commands/footing.h"

#include "globals/progress/StateHandler.h"
#include "model/BreakthroughObject.h"
#include "model/Plane.h"
#include "model/Wall.h"
#include "toolbox/CollisionHandler.h"
#include "workbench/commands/Placement.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/collisionGlow.h"

#include <QtMath>
#include <cmath>

namespace Brenlix::WORKBENCH {

using BASE::Rotation;
using BASE::Translation;
using BASE::Vector3;
using MODEL::isOpening;
using TOOLBOX::CollisionHandler;

namespace {

constexpr double FULL_TURN = 360.0;

/// As if it stood there, moved out of what it would sink into.
struct Trial {
    BASE::Pose pose;
    CollisionHandler::Collision found; ///< before it was moved
};

Trial tryPose(const SmartPtr<MODEL::Object>& object, BASE::Pose pose) {
    const CollisionHandler::Collision found = CollisionHandler::getInstance()->findCollision(object, pose);
    pose.translation = pose.translation + found.correction;
    return {pose, found};
}

/// With its back to that plane; none when that is no inner wall. Only what is on the floor or under the
/// ceiling turns.
std::optional<Rotation> turnedToWall(const BASE::Pose& pose, const std::string& planeId) {
    const BASE::BaseObjectPtr found = BASE::BaseRegistry::getInstance()->getObject(planeId);
    auto* const face = dynamic_cast<MODEL::Plane*>(found.get());
    if (!face || face->getPlaneType() != MODEL::E_PLANE_INNERWALL) return {};
    auto* const level = dynamic_cast<MODEL::Plane*>(pose.parent);
    if (!level || (level->getPlaneType() != MODEL::E_PLANE_GROUND &&
                   level->getPlaneType() != MODEL::E_PLANE_BOTTOMCEILING))
        return pose.rotation;
    return facing(pose, face->getWorldMatrix().normalMatrix4x4() * Vector3(0, 1, 0));
}

/// The wall that it has run into turns its back to itself; of several, the one that moves it least.
Trial turnToWalls(const SmartPtr<MODEL::Object>& object, const BASE::Pose& wanted, const Trial& straight) {
    Vector3 min, max;
    object->calculateMinMax(object->getWorldMatrix(straight.pose), min, max);
    float least = straight.found.correction.length() + max.distance(min);
    Trial best = straight;
    for (const std::string& wall : straight.found.planeIds) {
        const Rotation rotation = turnedToWall(wanted, wall).value_or(wanted.rotation);
        const Trial turned = tryPose(object, {wanted.parent, wanted.translation, rotation});
        const float way = turned.found.correction.length();
        if (!turned.found.hasRoom || way >= least) continue;
        least = way;
        best = turned;
    }
    return best;
}

/// The height of its lowest point in the world, without what stands on it.
float footOf(BASE::Node& node) {
    Vector3 min, max;
    if (const SmartPtr<BASE::Geometry> geometry = node.getGeometry())
        geometry->getTransformedMinMax(node.getWorldMatrix(), min, max);
    return min.y();
}

/// Where furniture stays when it is changed. A new size also leaves a small gap behind it; what turns does so
/// on the spot, unless it touches a wall.
std::vector<CollisionHandler::WallGap> wallsToStayAt(const SmartPtr<MODEL::Object>& object, bool turns) {
    const Scene* const scene = Scene::getActive();
    if (!scene || !scene->checksCollisions) return {};
    CollisionHandler& collisions = *CollisionHandler::getInstance();
    collisions.updateObject(object);
    return collisions.findWallsAt(object, !turns);
}

} // namespace

std::optional<MODEL::E_PlaneType> surfaceBelow(const MODEL::Object& object) {
    const auto* const plane = dynamic_cast<MODEL::Plane*>(object.getParent());
    return plane ? std::optional(plane->getPlaneType()) : std::nullopt;
}

Rotation originalRotationOn(const BASE::Node* carrier) {
    const auto* const plane = dynamic_cast<const MODEL::Plane*>(carrier);
    Rotation rotation;
    if (plane && plane->getPlaneType() == MODEL::E_PLANE_INNERWALL) rotation.setSecondRot(-90);
    if (plane && plane->getPlaneType() == MODEL::E_PLANE_BOTTOMCEILING) rotation.setSecondRot(180);
    return rotation;
}

Vector3 extentOf(const MODEL::Object& object) {
    const SmartPtr<BASE::Geometry> geometry = object.getGeometry();
    return geometry ? geometry->getMax() - geometry->getMin() : Vector3();
}

double getClearance(const SmartPtr<MODEL::Object>& object) {
    if (surfaceBelow(*object)) return object->getDistanceToParentWS(true);
    return dynamic_cast<MODEL::Object*>(object->getParent()) ? object->getDistanceToParentWS(false) : 0.0;
}

double heightOfCarrier(const SmartPtr<MODEL::Object>& object) {
    if (!dynamic_cast<MODEL::Object*>(object->getParent())) return 0;
    for (BASE::Node* node = object->getParentNode(); node; node = node->getParentNode()) {
        auto* const surface = dynamic_cast<MODEL::Plane*>(node);
        if (surface && surface->getPlaneType() != MODEL::E_PLANE_BOTTOMCEILING)
            return footOf(*object) - getClearance(object) - footOf(*surface);
    }
    return 0;
}

bool standsOnFloor(const SmartPtr<MODEL::Object>& opening) {
    constexpr float TOLERANCE = 1; // centimetres
    const auto* const wall = dynamic_cast<MODEL::Wall*>(opening->getParent());
    const auto faces = wall ? wall->getPlanesByType(MODEL::E_PLANE_INNERWALL)
                            : std::vector{SmartPtr(dynamic_cast<MODEL::Plane*>(opening->getParent()))};
    return !faces.empty() && faces.front() && footOf(*opening) < footOf(*faces.front()) + TOLERANCE;
}

bool turnAndResize(const SmartPtr<MODEL::Object>& object, const Placement& start, Rotation rotation,
                   BASE::Scaling scaling) {
    auto* const parent = dynamic_cast<BASE::Node*>(object->getParent());
    if (!parent) return false;
    const Placement before(*object);
    start.restore(*object);
    const double clearance = getClearance(object);
    const bool staysOnFloor = isOpening(*object) && standsOnFloor(object);
    const float foot = footOf(*object);
    const std::vector<CollisionHandler::WallGap> walls = wallsToStayAt(object, rotation != start.rotation);
    object->setRotation(rotation);
    object->setScaling(scaling);

    const double lift = (clearance - getClearance(object)) / parent->getScaling().yScale();
    object->setTranslation(object->getTranslation() + Translation(0, lift, 0));
    if (staysOnFloor) {
        const BASE::Matrix4x4 toParent = parent->getWorldMatrix().inverted();
        const Vector3 way = toParent * Vector3(0, foot - footOf(*object), 0) - toParent * Vector3();
        object->setTranslation(object->getTranslation() + way);
    }
    if (!walls.empty()) {
        CollisionHandler& collisions = *CollisionHandler::getInstance();
        collisions.updateObject(object);
        object->setTranslation(object->getTranslation() + collisions.findWayToGaps(object, walls));
    }
    if (settle(object, false) != Footing::NO_ROOM) return true;

    // What has never had room may still be changed: made smaller, for one.
    const Placement wanted(*object);
    before.restore(*object);
    if (settle(object, false) == Footing::NO_ROOM) {
        wanted.restore(*object);
        return true;
    }
    constexpr int MESSAGE_TIME_MS = 5000;
    StateHandler::getInstance()->newStatusMessage(refusalForRoom(), E_ST_INFO, MESSAGE_TIME_MS);
    return false;
}

QString refusalForRoom() {
    return QObject::tr("Dafür ist zwischen den Wänden kein Platz.");
}

Rotation facing(const BASE::Pose& pose, const Vector3& direction) {
    const auto heading = [](const Vector3& way) {
        return qRadiansToDegrees(std::atan2(double(way.x()), double(way.z())));
    };
    const Vector3 front = BASE::Quaternion(pose.rotation).toMatrix4x4() * Vector3(0, 0, 1);
    const Vector3 wanted = pose.parent->getWorldMatrix().inverted().normalMatrix4x4() * direction;
    return turnedBy(pose.rotation, heading(wanted) - heading(front) + 2 * FULL_TURN);
}

Rotation turnedBy(Rotation rotation, double degrees) {
    // Converting would rewrite the angles of one that has this order already.
    if (rotation.getAxisOrder() != E_AO_YXY) rotation.convertToAxisOrder(E_AO_YXY);
    rotation.setThirdRot(std::fmod(rotation.thirdRot() + degrees, FULL_TURN));
    return rotation;
}

bool turnToWall(const SmartPtr<MODEL::Object>& object, const std::string& planeId) {
    const std::optional<Rotation> rotation = turnedToWall(object->getPose(), planeId);
    if (rotation) object->setRotation(*rotation);
    return rotation.has_value();
}

Stand findStand(const SmartPtr<MODEL::Object>& object, const BASE::Pose& wanted, bool turnsToWalls) {
    const Scene* const scene = Scene::getActive();
    if (!scene || !scene->checksCollisions) return {wanted, Footing::FREE, {}, {}};

    const Trial straight = tryPose(object, wanted);
    const auto isAtItsWall = [&] {
        return straight.found.hasRoom &&
               CollisionHandler::getInstance()->hasBackAtWall(object, straight.pose, NEAR);
    };
    const Trial end = turnsToWalls && !isAtItsWall() ? turnToWalls(object, wanted, straight) : straight;
    const Footing footing = !end.found.hasRoom                       ? Footing::NO_ROOM
                            : straight.found.correction.length() > 0 ? Footing::PUSHED
                                                                     : Footing::FREE;
    return {end.pose, footing, straight.found.planeIds, {}};
}

void standAt(const SmartPtr<MODEL::Object>& object, const Stand& stand) {
    object->setRotation(stand.pose.rotation);
    object->setTranslation(stand.pose.translation);
    const Scene* const scene = Scene::getActive();
    if (!scene || !scene->checksCollisions) return;
    CollisionHandler& collisions = *CollisionHandler::getInstance();
    collisions.updateObject(object);
    collisions.noteCollision(object, stand.heldBackBy);
    updateCollisionGlow();
}

Footing settle(const SmartPtr<MODEL::Object>& object, bool turnsToWalls) {
    const Stand stand = findStand(object, object->getPose(), turnsToWalls);
    standAt(object, stand);
    return stand.footing;
}

} // namespace Brenlix::WORKBENCH
