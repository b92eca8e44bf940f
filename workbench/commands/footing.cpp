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
#include <algorithm>
#include <cmath>
#include <limits>

namespace Brenlix::WORKBENCH {

using BASE::Rotation;
using BASE::Translation;
using BASE::Vector3;
using MODEL::isOpening;
using TOOLBOX::CollisionHandler;

namespace {

constexpr double FULL_TURN = 360.0;

/// The least gain in squareness that is worth a turn. Things would waver between the walls of a round room.
constexpr float NOTICEABLE = 0.1f;

/// How deep a niche is at most, in depths of the furniture for it.
constexpr double NICHE = 1.5;

/// Where an object faces, in the frame of its parent.
Vector3 frontOf(const Rotation& rotation) {
    return BASE::Quaternion(rotation).toMatrix4x4() * Vector3(0, 0, 1);
}

/// How squarely a push hits its back: 1 for one that is straight, 0 for one from the side.
float squarenessOf(const Rotation& rotation, const Vector3& push) {
    return frontOf(rotation) * push.normalized();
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

    const auto heading = [](const Vector3& direction) {
        return qRadiansToDegrees(std::atan2(double(direction.x()), double(direction.z())));
    };
    const Vector3 away =
        (level->getWorldMatrix().inverted() * face->getWorldMatrix()).normalMatrix4x4() * Vector3(0, 1, 0);
    return turnedBy(pose.rotation, heading(away) - heading(frontOf(pose.rotation)) + 2 * FULL_TURN);
}

/// Compares the places that an object could take around the wanted one, while it stays where it is.
class StandSearch {
public:
    StandSearch(const SmartPtr<MODEL::Object>& object, const BASE::Pose& wanted)
        : m_object(object), m_wanted(wanted), m_straight(turnedTo(wanted.rotation)) {}

    Stand asItIs() const { return standOf(m_straight, m_straight.found); }
    Stand turnedToWalls() const {
        if (!m_straight.found.hasRoom) return alongWall();
        return m_collisions.hasBackAtWall(m_object, m_straight.pose) ? asItIs() : backToWall();
    }

private:
    /// Moved out of what it would sink into there.
    struct Trial {
        BASE::Pose pose;
        CollisionHandler::Collision found; ///< before it was moved
    };

    Trial turnedTo(const Rotation& rotation) const {
        Trial trial{{m_wanted.parent, m_wanted.translation, rotation}, {}};
        trial.found = m_collisions.findCollision(m_object, trial.pose);
        trial.pose.translation = m_wanted.translation + trial.found.correction;
        return trial;
    }
    Trial turnedTo(const std::string& wall) const {
        return turnedTo(turnedToWall(m_wanted, wall).value_or(m_wanted.rotation));
    }

    static Stand standOf(const Trial& trial, const CollisionHandler::Collision& found) {
        const Footing footing = !found.hasRoom                  ? Footing::NO_ROOM
                                : found.correction.length() > 0 ? Footing::PUSHED
                                                                : Footing::FREE;
        return {trial.pose, footing, trial.found.planeIds};
    }

    Stand alongWall() const;
    Stand backToWall() const;

    const CollisionHandler& m_collisions = *CollisionHandler::getInstance();
    const SmartPtr<MODEL::Object>& m_object;
    const BASE::Pose& m_wanted;
    const Trial m_straight; ///< without a turn
};

/// A narrow room has room for a long piece only along its walls.
Stand StandSearch::alongWall() const {
    Trial best = m_straight;
    for (const std::string& wall : m_straight.found.planeIds) {
        const Trial turned = turnedTo(wall);
        const bool isShorter =
            !best.found.hasRoom || turned.found.correction.length() < best.found.correction.length();
        if (turned.found.hasRoom && isShorter) best = turned;
    }
    return standOf(best, best.found);
}

Stand StandSearch::backToWall() const {
    const Vector3 push = m_straight.found.correction;
    Vector3 min, max;
    m_object->calculateMinMax(m_object->getWorldMatrix(m_straight.pose), min, max);
    const float farthest = push.length() + max.distance(min);
    const float squareness = std::max(0.0f, squarenessOf(m_wanted.rotation, push));
    // In a niche it faces out, and not the wall across.
    const double depth = extentOf(*m_object).z() * m_object->getScaling().zScale();
    const bool isInNiche = m_collisions.hasBackAtWall(m_object, m_straight.pose, NICHE * depth) &&
                           !m_collisions.hasFrontAtWall(m_object, m_straight.pose, depth);
    // With a side at another wall it would turn back at the next move.
    const auto rests = [&](const Trial& turned) {
        return turned.found.planeIds.empty() || m_collisions.hasBackAtWall(m_object, turned.pose) ||
               squarenessOf(turned.pose.rotation, turned.found.correction) > squareness + NOTICEABLE;
    };
    for (const std::string& wall : m_straight.found.planeIds) {
        const Trial turned = turnedTo(wall);
        if (turned.found.hasRoom && rests(turned) &&
            !(isInNiche && m_collisions.hasFrontAtWall(m_object, turned.pose, depth)) &&
            turned.found.correction.length() <= farthest)
            return standOf(turned, m_straight.found);
    }
    return asItIs();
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
    if (!scene || !scene->checksCollisions) return {wanted, Footing::FREE, {}};

    const StandSearch search(object, wanted);
    return turnsToWalls ? search.turnedToWalls() : search.asItIs();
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
