// Furniture: turning, resizing, placing, and keeping it out of the walls.

#include "workbench/commands/ManipulationHelper.h"

#include "base/math/BoundingBox3.h"
#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "model/BreakthroughObject.h"
#include "model/Ceiling.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/Level.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "toolbox/CollisionHandler.h"
#include "toolbox/Toolboxhelpers.h"
#include "toolbox/distances.h"
#include "workbench/commands/Placement.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/collisionGlow.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QtMath>
#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>

namespace Brenlix::WORKBENCH {

using BASE::Rotation;
using BASE::Scaling;
using BASE::Translation;
using BASE::Vector3;
using MODEL::isOpening;
using TOOLBOX::CollisionHandler;
using TOOLBOX::Distances;

namespace {

constexpr double FULL_TURN = 360.0;

/// The least gain in squareness that is worth a turn. Things would waver between the walls of a round room.
constexpr float NOTICEABLE = 0.1f;

/// How deep a niche is at most, in depths of the furniture for it.
constexpr double NICHE = 1.5;

/// Pixels are unsigned, but a pointer that is held may leave the view on any side.
int pixelsBetween(unsigned int from, unsigned int to) {
    return static_cast<int>(to - from);
}

/// The kind of plane that the object stands on, if it stands on one.
std::optional<MODEL::E_PlaneType> surfaceBelow(const MODEL::Object& object) {
    const auto* const plane = dynamic_cast<MODEL::Plane*>(object.getParent());
    return plane ? std::optional(plane->getPlaneType()) : std::nullopt;
}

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

/// How high above the floor another piece carries the object; 0 for what stands, lies or hangs on a surface.
double heightOfCarrier(const SmartPtr<MODEL::Object>& object) {
    if (!dynamic_cast<MODEL::Object*>(object->getParent())) return 0;
    for (BASE::Node* node = object->getParentNode(); node; node = node->getParentNode()) {
        auto* const surface = dynamic_cast<MODEL::Plane*>(node);
        if (surface && surface->getPlaneType() != MODEL::E_PLANE_BOTTOMCEILING)
            return footOf(*object) - ManipulationHelper::getClearance(object) - footOf(*surface);
    }
    return 0;
}

void showInfo(const QString& text) {
    constexpr int MESSAGE_TIME_MS = 5000;
    StateHandler::getInstance()->newStatusMessage(text, E_ST_INFO, MESSAGE_TIME_MS);
}

/// Of the object's own geometry, unscaled.
Vector3 extentOf(const MODEL::Object& object) {
    const SmartPtr<BASE::Geometry> geometry = object.getGeometry();
    return geometry ? geometry->getMax() - geometry->getMin() : Vector3();
}

Scaling raiseThinnestAxis(Scaling scaling, const Vector3& extent) {
    constexpr double THINNEST = 0.01; // centimetres
    const auto thousandths = [&](unsigned int axis) { return std::trunc(scaling[axis] * 1000 + 0.5); };
    const bool isUniform = thousandths(0) == thousandths(1) && thousandths(1) == thousandths(2);

    for (const unsigned int axis : {0, 1, 2}) {
        const double least = std::min<double>(THINNEST, extent[axis]);
        if (!(scaling[axis] * extent[axis] < least)) continue;
        const double factor = least / extent[axis];
        scaling[axis] = factor;
        return isUniform ? Scaling(factor, factor, factor) : scaling;
    }
    return scaling;
}

/// In the frame of the plane on which the distances were measured.
Vector3 wayToDistance(const Distances& present, E_DirectionType direction, double distance) {
    const auto way = [](double x, double y, double z) { return Translation(x, y, z).toVector3(); };
    switch (direction) {
    case E_DT_NORTH:
        return way(0, 0, distance - present.north);
    case E_DT_EAST:
        return way(present.east - distance, 0, 0);
    case E_DT_SOUTH:
        return way(0, 0, present.south - distance);
    case E_DT_WEST:
        return way(distance - present.west, 0, 0);
    case E_DT_PARENT:
        return way(0, distance - present.parent, 0);
    }
    return {};
}

/// Sideways it stays on what carries it. What is larger than that can reach beyond one side or the other.
double keptOnCarrier(const Distances& present, E_DirectionType direction, double distance) {
    if (direction == E_DT_PARENT) return distance;
    const bool isAcross = direction == E_DT_WEST || direction == E_DT_EAST;
    const double room = isAcross ? present.west + present.east : present.north + present.south;
    return std::clamp(distance, std::min(room, 0.0), std::max(room, 0.0));
}

Translation placeOnObject(const MODEL::Object& object, const MODEL::Object& below, const Distances& present,
                          E_DirectionType direction, double distance) {
    const Vector3 way = wayToDistance(present, direction, keptOnCarrier(present, direction, distance));
    const Scaling& scaling = below.getScaling();
    // Furniture has the north at its front, and walls at their low end.
    return object.getTranslation() +
           Translation(way.x() / scaling.xScale(), way.y() / scaling.yScale(), -way.z() / scaling.zScale());
}

Translation placeOnSurface(MODEL::Object& object, Distances present, E_DirectionType direction,
                           double distance) {
    const std::optional<MODEL::E_PlaneType> surface = surfaceBelow(object);
    // The measurement drops the sign here, and can't tell floating from sinking in.
    if (surface == MODEL::E_PLANE_GROUND || surface == MODEL::E_PLANE_BOTTOMCEILING)
        present.parent = object.getNodeMin().y();
    if (surface == MODEL::E_PLANE_GROUND && direction != E_DT_PARENT && distance == 0) {
        const Vector3 extent = object.getMax() - object.getMin();
        distance = (direction == E_DT_NORTH || direction == E_DT_SOUTH ? extent.z() : extent.x()) / 2;
    }

    Vector3 way = wayToDistance(present, direction, distance);
    // A door or window is measured on the wall's inner face, but stands in the wall.
    auto* const wall = dynamic_cast<MODEL::Wall*>(object.getParent());
    if (wall && isOpening(object)) {
        const std::vector<SmartPtr<MODEL::Plane>> faces = wall->getPlanesByType(MODEL::E_PLANE_INNERWALL);
        if (!faces.empty())
            way = wall->getWorldMatrix().inverted() * faces.front()->getWorldMatrix() * way -
                  faces.front()->getTranslation().toVector3();
    }
    return object.getTranslation() + way;
}

WRAPPER::S_RayCastResult pickParent(const MODEL::Object& object, unsigned int x, unsigned int y) {
    if (!object.getParent()) return {};
    return WRAPPER::BackwardMapping::getInstance()->searchIntersectionRayCastFromScreen(
        x, y, {object.getParent()}, true);
}

/// The middle of the side with which the object touches its parent, in the world.
std::optional<Vector3> anchorOf(const SmartPtr<MODEL::Object>& object) {
    const SmartPtr<BASE::BoundingBox3> box = TOOLBOX::Toolboxhelpers::getDerivedBoundingBox(object);
    if (!box) return {};
    const auto meanFrom = [&box](int first) {
        Vector3 sum;
        for (int corner = first; corner <= BASE::E_BB3_TOP_UPPER_LEFT; ++corner)
            sum += box->getVertex(BASE::E_BoundingBox3VertexType(corner));
        return sum * (1.0f / static_cast<float>(BASE::E_BB3_TOP_UPPER_LEFT + 1 - first));
    };

    const std::optional<MODEL::E_PlaneType> surface = surfaceBelow(*object);
    if (surface == MODEL::E_PLANE_INNERWALL) return meanFrom(BASE::E_BB3_BOTTOM_UPPER_LEFT);
    const Vector3 middle = meanFrom(BASE::E_BB3_BOTTOM_LOWER_LEFT);
    if (surface == MODEL::E_PLANE_BOTTOMCEILING)
        return Vector3(middle.x(), object->getWorldMax().y(), middle.z());
    if (surface == MODEL::E_PLANE_GROUND || dynamic_cast<MODEL::Object*>(object->getParent()))
        return Vector3(middle.x(), object->getWorldMin().y(), middle.z());
    return {};
}

} // namespace

// Turning

bool ManipulationHelper::calculateRotation(const ObjectPtr&, unsigned int startX, unsigned int startY,
                                           unsigned int x, unsigned int y, const Vector3& reference,
                                           bool snap, const Rotation& start, Rotation& result) {
    const Vector3 drag(static_cast<float>(pixelsBetween(startX, x)),
                       static_cast<float>(pixelsBetween(startY, y)), 0.0f);
    const double turn = qRadiansToDegrees(TOOLBOX::Toolboxhelpers::angleWithRef(reference, drag, {0, 0, -1}));
    const auto turned = [&](double angle) {
        angle = std::fmod(angle + turn, FULL_TURN);
        return snap ? setRotationTo45DegreeStep(angle) : angle;
    };

    const Scene* const scene = Scene::getActive();
    const auto isFree = [&](E_RotAxisType axis) { return !scene || scene->rotationAxes.isFree(axis); };
    Rotation rotation = start;
    if (isFree(E_RA_X)) rotation.setFirstRot(E_AO_YXY, turned(start.firstRot()));
    if (isFree(E_RA_Y)) rotation.setSecondRot(E_AO_YXY, turned(start.secondRot()));
    if (isFree(E_RA_Z)) rotation.setThirdRot(E_AO_YXY, turned(start.thirdRot()));
    result = rotation;
    return true;
}

double ManipulationHelper::setRotationTo45DegreeStep(double angle) {
    constexpr double STEP = 45.0;
    if (std::abs(angle) >= FULL_TURN) return angle;
    return std::copysign(std::ceil(std::abs(angle) / STEP) * STEP, angle);
}

void ManipulationHelper::setSmallerThan360DegAndBiggerThan0(double& first, double& second, double& third) {
    for (double* const angle : {&first, &second, &third})
        *angle = std::fmod(*angle, FULL_TURN);
}

Rotation ManipulationHelper::getOriginalRotation(const std::string& objectId) {
    const ObjectPtr object = findObject(objectId);
    Rotation rotation;
    if (object && surfaceBelow(*object) == MODEL::E_PLANE_INNERWALL) rotation.setSecondRot(-90);
    if (object && surfaceBelow(*object) == MODEL::E_PLANE_BOTTOMCEILING) rotation.setSecondRot(180);
    return rotation;
}

void ManipulationHelper::getOriginalRotation(const std::string& objectId, double& first, double& second,
                                             double& third) {
    const Rotation rotation = getOriginalRotation(objectId);
    first = rotation.firstRot();
    second = rotation.secondRot();
    third = rotation.thirdRot();
}

// Resizing

bool ManipulationHelper::calculateScaling(const ObjectPtr& object, const Scaling& start, unsigned int startX,
                                          unsigned int startY, unsigned int x, unsigned int y, bool fine,
                                          Scaling& result, double wallHeight) {
    const float pixelsPerUnit = fine ? 400.0f : 200.0f;
    const float step = static_cast<float>(pixelsBetween(startX + startY, x + y)) / pixelsPerUnit;
    const auto grown = [step](double factor) { return std::max(factor + step, 0.0); };
    const double startDepth = start.zScale();
    const bool keepsDepth = isOpening(*object);

    result =
        Scaling(grown(start.xScale()), grown(start.yScale()), keepsDepth ? startDepth : grown(startDepth));
    if (isObjectBiggerThanWallHeight(object, result, wallHeight)) return false;
    result = checkDimensionTooSmall(object, result);
    if (keepsDepth) result.setZScale(startDepth);
    return true;
}

Scaling ManipulationHelper::checkDimensionTooSmall(const ObjectPtr& object, const Scaling& scaling) {
    constexpr float SHORTEST_DIAGONAL = 2.5f; // centimetres
    const Vector3 extent = extentOf(*object);
    const Scaling raised = raiseThinnestAxis(scaling, extent);

    const BASE::Matrix4x4 toWorld =
        object->getWorldMatrix() * BASE::Matrix4x4(object->getScaling()).inverted() * BASE::Matrix4x4(raised);
    const bool shrinks = std::min({raised.xScale(), raised.yScale(), raised.zScale()}) < 1;
    const bool vanishes = (toWorld * extent).distance(toWorld * Vector3()) < SHORTEST_DIAGONAL;
    return shrinks && vanishes ? object->getScaling() : raised;
}

double ManipulationHelper::getRoomHeight(const SmartPtr<MODEL::Floorplan>& floorplan) {
    if (!floorplan || floorplan->getRooms().empty()) return DOUBLE_INF;
    const MODEL::Room& room = *floorplan->getRooms().front();
    if (!room.getCeiling() || !room.getGround()) return DOUBLE_INF;
    const SmartPtr<MODEL::Level> top = room.getCeiling()->getLevel(), bottom = room.getGround()->getLevel();
    return top && bottom ? top->getHeight() - bottom->getHeight() : DOUBLE_INF;
}

bool ManipulationHelper::isObjectBiggerThanWallHeight(const ObjectPtr& object, const Scaling& scaling,
                                                      double wallHeight) {
    constexpr double TOLERANCE = 0.01; // centimetres
    const double available = wallHeight - heightOfCarrier(object);
    const Scaling present = object->getScaling();
    object->setScaling(scaling);
    const float height = object->getWorldMax().y() - object->getWorldMin().y();
    object->setScaling(present);

    if (!(height > static_cast<float>(available + TOLERANCE))) return false;
    showInfo(QObject::tr("Maximale Objekthöhe erreicht."));
    return true;
}

bool ManipulationHelper::calculateScalingTo(const std::string& objectId, double width, double height,
                                            double depth, double& x, double& y, double& z) {
    const ObjectPtr object = findObject(objectId);
    if (!object) return false;
    const Vector3 extent = extentOf(*object);
    const auto factor = [&](unsigned int axis, double size) {
        return extent[axis] > 0 ? size / extent[axis] : object->getScaling()[axis];
    };
    x = factor(0, width);
    y = factor(1, height);
    z = factor(2, depth);
    return true;
}

// Placing

Translation ManipulationHelper::checkObjectTooDeep(const ObjectPtr& object, const Scaling&, double height) {
    return object->getTranslation() + Translation(0, height - object->getNodeMin().y(), 0);
}

Translation ManipulationHelper::calculateTranslationByParam(const ObjectPtr& object,
                                                            E_DirectionType direction, double distance) {
    const std::optional<Distances> present = TOOLBOX::findDistances(*object);
    if (!present || direction < E_DT_NORTH || direction > E_DT_PARENT) return object->getTranslation();

    const auto* const below = dynamic_cast<MODEL::Object*>(object->getParent());
    const Translation place = below ? placeOnObject(*object, *below, *present, direction, distance)
                                    : placeOnSurface(*object, *present, direction, distance);
    const bool isFinite = std::isfinite(place.xTrans() + place.yTrans() + place.zTrans());
    return isFinite ? place : object->getTranslation();
}

double ManipulationHelper::getClearance(const ObjectPtr& object) {
    if (surfaceBelow(*object)) return object->getDistanceToParentWS(true);
    return dynamic_cast<MODEL::Object*>(object->getParent()) ? object->getDistanceToParentWS(false) : 0.0;
}

void ManipulationHelper::turnAndResize(const ObjectPtr& object, const Placement& start, Rotation rotation,
                                       Scaling scaling) {
    auto* const parent = dynamic_cast<BASE::Node*>(object->getParent());
    if (!parent) return;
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
    if (settle(object, false) != Footing::NO_ROOM) return;

    // What has never had room may still be changed: made smaller, for one.
    const Placement wanted(*object);
    before.restore(*object);
    if (settle(object, false) == Footing::NO_ROOM)
        wanted.restore(*object);
    else
        showInfo(QObject::tr("Dafür ist zwischen den Wänden kein Platz."));
}

bool ManipulationHelper::standsOnFloor(const ObjectPtr& opening) {
    constexpr float TOLERANCE = 1; // centimetres
    const auto* const wall = dynamic_cast<MODEL::Wall*>(opening->getParent());
    const auto faces = wall ? wall->getPlanesByType(MODEL::E_PLANE_INNERWALL)
                            : std::vector{SmartPtr(dynamic_cast<MODEL::Plane*>(opening->getParent()))};
    return !faces.empty() && faces.front() && footOf(*opening) < footOf(*faces.front()) + TOLERANCE;
}

// Grabbing

bool ManipulationHelper::calculateStartPoint(const ObjectPtr& object, unsigned int x, unsigned int y,
                                             Vector3& point) {
    const WRAPPER::S_RayCastResult pick = pickParent(*object, x, y);
    if (!pick.hit) return false;
    point = pick.point;
    WRAPPER::BackwardMapping::getInstance()->transformWorldVectorToScene(point,
                                                                         object->getParent()->getObjectId());
    return true;
}

bool ManipulationHelper::calculateOffset(const ObjectPtr& object, unsigned int x, unsigned int y,
                                         Vector3& offset) {
    const WRAPPER::S_RayCastResult pick = pickParent(*object, x, y);
    if (!pick.hit) {
        logWarning("Ray Cast wasn't successful in calculate offset");
        return false;
    }
    BASE::Matrix4x4 toWorld;
    const bool hasFrame = TOOLBOX::Toolboxhelpers::getWorldMatrixOfBaseObject(object->getParent(), toWorld);
    offset = hasFrame ? toWorld.inverted() * pick.point - object->getTranslation().toVector3() : Vector3();
    return hasFrame;
}

bool ManipulationHelper::calculateGhostOffsets(const ObjectPtr& object, double x, double y,
                                               BASE::Vector2& screenOffset, Vector3& surfaceOffset) {
    const std::optional<Vector3> anchor = anchorOf(object);
    if (!anchor) return false;

    WRAPPER::BackwardMapping& view = *WRAPPER::BackwardMapping::getInstance();
    double anchorX = -1, anchorY = -1;
    view.projectPointOnScreen(*anchor, anchorX, anchorY);
    const bool isOnScreen =
        anchorX >= 0 && anchorX < view.getScreenWidth() && anchorY >= 0 && anchorY < view.getScreenHeight();
    if (!isOnScreen || !calculateOffset(object, static_cast<unsigned int>(anchorX),
                                        static_cast<unsigned int>(anchorY), surfaceOffset))
        return false;
    screenOffset = BASE::Vector2(static_cast<float>(x - anchorX), static_cast<float>(y - anchorY));
    return true;
}

void ManipulationHelper::checkAndSetObjectSelection(const std::string& objectId) {
    Scene* const scene = Scene::getActive();
    if (!scene) return;
    const ObjectPtr object = findObject(objectId);
    for (const ObjectPtr& selected : std::vector(scene->selection.getObjects()))
        if (selected != object) scene->selection.deselect(selected);
    if (!scene->selection.isSelected(object)) scene->selection.select(object);
}

// Collisions

auto ManipulationHelper::settle(const ObjectPtr& object, bool turnsToWalls) -> Footing {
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
            adjustRotationAfterCollisionWithInnerPlane(object, {wall});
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
            adjustRotationAfterCollisionWithInnerPlane(object, {wall});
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

void ManipulationHelper::adjustRotationAfterCollisionWithInnerPlane(
    const ObjectPtr& object, const std::vector<std::string>& planeIds) {
    auto* const level = dynamic_cast<MODEL::Plane*>(object->getParent());
    if (!level || (level->getPlaneType() != MODEL::E_PLANE_GROUND &&
                   level->getPlaneType() != MODEL::E_PLANE_BOTTOMCEILING))
        return;
    for (const std::string& id : planeIds) {
        const BASE::BaseObjectPtr found = BASE::BaseRegistry::getInstance()->getObject(id);
        auto* const face = dynamic_cast<MODEL::Plane*>(found.get());
        if (!face || face->getPlaneType() != MODEL::E_PLANE_INNERWALL) continue;

        const auto heading = [](const Vector3& direction) {
            return qRadiansToDegrees(std::atan2(double(direction.x()), double(direction.z())));
        };
        const Vector3 front = frontOf(*object);
        const Vector3 away = (level->getWorldMatrix().inverted() * face->getWorldMatrix()).normalMatrix4x4() *
                             Vector3(0, 1, 0);
        Rotation rotation = object->getRotation();
        if (rotation.getAxisOrder() != E_AO_YXY) rotation.convertToAxisOrder(E_AO_YXY);
        const double turned = rotation.thirdRot() + heading(away) - heading(front);
        rotation.setThirdRot(std::fmod(turned + 2 * FULL_TURN, FULL_TURN));
        object->setRotation(rotation);
        return;
    }
}

} // namespace Brenlix::WORKBENCH
