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

/// Where it faces, in the frame of its parent.
Vector3 frontOf(const MODEL::Object& object) {
    return object.getRotationQuaternion().toMatrix4x4() * Vector3(0, 0, 1);
}

/// How squarely a push hits its back: 1 for one that is straight, 0 for one from the side.
float squarenessOf(const MODEL::Object& object, const Vector3& push) {
    return frontOf(object) * push.normalized();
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

void turnBy(MODEL::Object& object, double degrees) {
    Rotation rotation = object.getRotation();
    // Converting would rewrite the angles of one that has this order already.
    if (rotation.getAxisOrder() != E_AO_YXY) rotation.convertToAxisOrder(E_AO_YXY);
    rotation.setThirdRot(std::fmod(rotation.thirdRot() + degrees, FULL_TURN));
    object.setRotation(rotation);
}

bool turnToWall(const SmartPtr<MODEL::Object>& object, const std::string& planeId) {
    const BASE::BaseObjectPtr found = BASE::BaseRegistry::getInstance()->getObject(planeId);
    auto* const face = dynamic_cast<MODEL::Plane*>(found.get());
    if (!face || face->getPlaneType() != MODEL::E_PLANE_INNERWALL) return false;
    auto* const level = dynamic_cast<MODEL::Plane*>(object->getParent());
    if (!level || (level->getPlaneType() != MODEL::E_PLANE_GROUND &&
                   level->getPlaneType() != MODEL::E_PLANE_BOTTOMCEILING))
        return true;

    const auto heading = [](const Vector3& direction) {
        return qRadiansToDegrees(std::atan2(double(direction.x()), double(direction.z())));
    };
    const Vector3 away =
        (level->getWorldMatrix().inverted() * face->getWorldMatrix()).normalMatrix4x4() * Vector3(0, 1, 0);
    turnBy(*object, heading(away) - heading(frontOf(*object)) + 2 * FULL_TURN);
    return true;
}

Footing settle(const SmartPtr<MODEL::Object>& object, bool turnsToWalls) {
    const Scene* const scene = Scene::getActive();
    if (!scene || !scene->checksCollisions) return Footing::FREE;

    CollisionHandler& collisions = *CollisionHandler::getInstance();
    const Translation wanted = object->getTranslation();
    const auto moveOut = [&] {
        object->setTranslation(wanted);
        collisions.updateObject(object);
        CollisionHandler::Collision found = collisions.findCollision(object);
        object->setTranslation(wanted + found.correction);
        collisions.updateObject(object);
        return found;
    };
    CollisionHandler::Collision found = moveOut();
    const Rotation before = object->getRotation();
    if (turnsToWalls && !found.hasRoom) {
        // A narrow room has room for a long piece only along its walls.
        Rotation best = before;
        float shortest = std::numeric_limits<float>::infinity();
        for (const std::string& wall : found.planeIds) {
            turnToWall(object, wall);
            const CollisionHandler::Collision turned = moveOut();
            if (turned.hasRoom && turned.correction.length() < shortest) {
                best = object->getRotation();
                shortest = turned.correction.length();
            }
            object->setRotation(before);
        }
        object->setRotation(best);
        found = moveOut();
    } else if (turnsToWalls && !collisions.hasBackAtWall(object)) {
        const float size = object->getWorldMax().distance(object->getWorldMin());
        const float squareness = std::max(0.0f, squarenessOf(*object, found.correction));
        // In a niche it faces out, and not the wall across.
        const double depth = extentOf(*object).z() * object->getScaling().zScale();
        const bool isInNiche =
            collisions.hasBackAtWall(object, NICHE * depth) && !collisions.hasFrontAtWall(object, depth);
        // With a side at another wall it would turn back at the next move.
        const auto rests = [&](const CollisionHandler::Collision& turned) {
            return turned.planeIds.empty() || collisions.hasBackAtWall(object) ||
                   squarenessOf(*object, turned.correction) > squareness + NOTICEABLE;
        };
        for (const std::string& wall : found.planeIds) {
            turnToWall(object, wall);
            const CollisionHandler::Collision turned = moveOut();
            if (turned.hasRoom && rests(turned) && !(isInNiche && collisions.hasFrontAtWall(object, depth)) &&
                turned.correction.length() <= found.correction.length() + size)
                break;
            object->setRotation(before);
            moveOut();
        }
    }
    updateCollisionGlow();
    if (!found.hasRoom) return Footing::NO_ROOM;
    return found.correction.length() > 0 ? Footing::PUSHED : Footing::FREE;
}

} // namespace Brenlix::WORKBENCH
