// What is meant by a place in the picture.

#include "manipulation/objects/PlaceFinder.h"

#include "manipulation/lookup.h"
#include "manipulation/objects/Carrier.h"
#include "manipulation/objects/PieceBox.h"
#include "model/BreakthroughObject.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "model/planeKinds.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QPoint>
#include <map>

namespace Brenlix::MANIPULATION {

using BASE::Matrix4x4;
using BASE::Vector3;
using WRAPPER::BackwardMapping;
using WRAPPER::S_RayCastResult;

S_RayCastResult PlaceFinder::pickSurface(const QPoint& pixel, Objects ignored) const {
    const bool isFurniture = fitsOn(E_VP_GROUND);
    std::optional<S_RayCastResult> onWallBelow;
    for (;;) {
        const S_RayCastResult hit = BackwardMapping::getInstance()->performRayCastFromScreen(
            pixel.x(), pixel.y(), ignored, true, nullptr);
        const auto plane = lookUp<MODEL::Plane>(hit.objectId);
        const MODEL::E_PlaneType type = plane ? plane->getPlaneType() : MODEL::E_PLANE_GROUND;
        // The skirting stands for what it joins.
        if (isFurniture && MODEL::isStripFace(type)) return floorBelow(hit.point).value_or(hit);
        if (type == MODEL::E_PLANE_INNERWALL) return hit;
        if (type != MODEL::E_PLANE_TOPWALL && !MODEL::isStripFace(type))
            // From above, the top is all that can be seen of some walls.
            return onWallBelow && !isFurniture && fitsOn(E_VP_WALL) ? *onWallBelow : hit;
        // Nothing stands on walls: whoever points at the top of the nearest one means the room behind it.
        if (type == MODEL::E_PLANE_TOPWALL && !onWallBelow) onWallBelow = placeOnWallBelow(*plane, hit);
        ignored.push_back(plane);
    }
}

std::optional<S_RayCastResult> PlaceFinder::placeOnWallBelow(const MODEL::Plane& top,
                                                             S_RayCastResult hit) const {
    const auto* const wall = dynamic_cast<MODEL::Wall*>(top.getParent());
    if (!wall || wall->getPlanesByType(MODEL::E_PLANE_INNERWALL).empty()) return {};
    const SmartPtr<MODEL::Plane> face = wall->getPlanesByType(MODEL::E_PLANE_INNERWALL).front();
    const Matrix4x4 toWorld = face->getWorldMatrix();
    Vector3 place = toWorld.inverted() * hit.point;
    place.setY(0);
    hit.point = toWorld * place;
    hit.point.setY(m_heightFromAbove);
    hit.objectId = face->getObjectId();
    if (m_isOpening) return hit;

    // Whoever stands in the room would point at a door or window there.
    constexpr float BEFORE_ALL = 100; // centimetres
    const Vector3 out = toWorld.upperLeftMatrix3x3() * Vector3(0, BEFORE_ALL, 0);
    const auto& openings = wall->getBreakthroughObjects();
    const S_RayCastResult opening = BackwardMapping::getInstance()->performRayCastFromScene(
        hit.point + out, out.negated(), false, {openings.begin(), openings.end()}, true, nullptr);
    return opening.hit ? opening : hit;
}

auto PlaceFinder::placeAtPiece(MODEL::Object& piece, const Vector3& point, const Objects& ignored) const
    -> Stand {
    if (const std::optional<Vector3> top = placeOnTop(piece, point, ignored)) {
        const Stand stand = placeOn(piece, *top);
        if (staysOnCarrier(stand.pose)) return stand; // no wall has pushed it off
    }
    if (auto* const carrier = dynamic_cast<MODEL::Object*>(piece.getParent()))
        return placeAtPiece(*carrier, point, ignored);

    const bool hangs = WORKBENCH::surfaceBelow(piece) != MODEL::E_PLANE_GROUND;
    if (hangs) {
        constexpr float GAP = .5f; // centimetres; the ray doesn't meet the underside from which it starts
        const Vector3 start(point.x(), std::min(piece.getWorldMin().y(), point.y()) - GAP, point.z());
        const S_RayCastResult below = BackwardMapping::getInstance()->performRayCastFromScene(
            start, {0, -1, 0}, true, ignored, true, MODEL::Object::getRTTIst());
        const auto lower = lookUp<MODEL::Object>(below.objectId);
        if (lower && !MODEL::isOpening(*lower)) return placeAtPiece(*lower, below.point, ignored);
    }

    // Whoever points at the front of a cupboard may mean the place beside it.
    const Matrix4x4 frame = frameOf(piece, piece.getPose());
    Vector3 middle = frame.inverted() * point;
    middle.setZ(PieceBox(piece, piece.getPose(), frame).middle().z());
    for (const Vector3& below : {point, frame * middle})
        if (const std::optional<S_RayCastResult> floor = floorBelow(below)) {
            const Stand stand = letGo(poseOn(*lookUp<MODEL::Plane>(floor->objectId), floor->point));
            if (isFlat() || hangs || isRug(piece) || !standsIn(piece, stand.pose)) return stand;
        }
    return placeBefore(piece, point);
}

auto PlaceFinder::placeBefore(MODEL::Object& piece, const Vector3& point) const -> Stand {
    BASE::Node& floor = *piece.getParentNode();
    const Matrix4x4 frame = frameOf(piece, piece.getPose());
    const PieceBox box(piece, piece.getPose(), frame), own(*m_object, poseOn(floor, point), frame);
    std::map<float, Vector3> ways; // by their length
    for (const Vector3& out : SIDES) {
        const float length = std::abs((box.half() + own.half()) * out) - (own.middle() - box.middle()) * out;
        ways[length] = frame.upperLeftMatrix3x3() * (out * length);
    }
    const std::vector<ObjectPtr> pieces = piecesAround(&floor);
    std::optional<Stand> nearest;
    for (const auto& [length, way] : ways) {
        const std::optional<S_RayCastResult> front = floorBelow(point + way);
        if (!front || wallBetween(point, point + way)) continue;
        const Stand stand = letGo(poseOn(floor, front->point));
        const auto isInIt = [&](const ObjectPtr& other) { return standsIn(*other, stand.pose); };
        if (!stand.refusal.isEmpty() || isInIt(&piece)) continue;
        if (std::none_of(pieces.begin(), pieces.end(), isInIt)) return stand;
        if (!nearest) nearest = stand;
    }
    return nearest.value_or(placeOn(floor, point));
}

std::optional<Vector3> PlaceFinder::placeOnTop(MODEL::Object& piece, const Vector3& point,
                                               const Objects& ignored) const {
    constexpr float SMALL = 250000; // cubic centimetres, as a television
    const Vector3 own = size();
    if (own.x() * own.y() * own.z() > SMALL || isChair() || isRug(piece)) return {};
    const std::optional<Vector3> place = Carrier(piece, own, ignored).placeFor(point);
    const float eye = BackwardMapping::getInstance()->getCameraPosition().y();
    return place && place->y() < eye && place->y() + own.y() <= ceilingLevel() ? place : std::nullopt;
}

bool PlaceFinder::standsIn(MODEL::Object& piece, const BASE::Pose& pose) const {
    constexpr float ROUNDING = 1; // centimetres
    const Matrix4x4 frame = frameOf(piece, piece.getPose());
    const Vector3 gap = PieceBox(*m_object, pose, frame).gapTo(PieceBox(piece, piece.getPose(), frame));
    const bool overlaps = gap.x() < -ROUNDING && gap.y() < -ROUNDING && gap.z() < -ROUNDING;
    return overlaps && !(isChair() && isTable(piece)); // a chair stands below the top
}

bool PlaceFinder::staysOnCarrier(const BASE::Pose& pose) const {
    auto* const carrier = dynamic_cast<MODEL::Object*>(pose.parent);
    if (!carrier || !carrier->getGeometry()) return true;
    const Matrix4x4 frame = frameOf(*carrier, carrier->getPose());
    const PieceBox box(*carrier, carrier->getPose(), frame);
    const Vector3 way = PieceBox(*m_object, pose, frame).middle() - box.middle();
    return std::abs(way.x()) <= box.half().x() && std::abs(way.z()) <= box.half().z();
}

std::optional<S_RayCastResult> PlaceFinder::floorBelow(const Vector3& point) const {
    if (!m_floorplan) return {};
    Objects floors;
    for (const SmartPtr<MODEL::Room>& room : m_floorplan->getRooms())
        for (const SmartPtr<MODEL::Plane>& floor : room->getGround()->getPlanesByType(MODEL::E_PLANE_GROUND))
            floors.push_back(floor);
    const S_RayCastResult below = BackwardMapping::getInstance()->performRayCastFromScene(
        point, {0, -1, 0}, false, floors, true, nullptr);
    return below.hit ? std::optional(below) : std::nullopt;
}

auto PlaceFinder::innerWalls() const -> Objects {
    if (!m_floorplan) return {};
    Objects faces;
    for (const SmartPtr<MODEL::Wall>& wall : m_floorplan->getWalls())
        for (const SmartPtr<MODEL::Plane>& face : wall->getPlanesByType(MODEL::E_PLANE_INNERWALL))
            faces.push_back(face);
    return faces;
}

std::optional<S_RayCastResult> PlaceFinder::wallBetween(const Vector3& from, const Vector3& to) const {
    const S_RayCastResult hit = BackwardMapping::getInstance()->performRayCastFromScene(
        from, to - from, false, innerWalls(), true, nullptr);
    return hit.hit && hit.distance < 1 ? std::optional(hit) : std::nullopt;
}

std::optional<S_RayCastResult> PlaceFinder::wallBefore(const Vector3& eye, const Vector3& point) const {
    if (isSeenFromAbove()) return {};
    if (const std::optional<S_RayCastResult> wall = wallBetween(eye, point)) return wall;
    const S_RayCastResult door = BackwardMapping::getInstance()->performRayCastFromScene(
        eye, point - eye, true, {}, true, MODEL::BreakthroughObject::getRTTIst());
    return door.hit && door.distance < 1 ? std::optional(door) : std::nullopt;
}

bool PlaceFinder::isRug(MODEL::Object& thing) {
    if (WORKBENCH::surfaceBelow(thing) != MODEL::E_PLANE_GROUND || !thing.getGeometry()) return false;
    Vector3 min, max;
    thing.getGeometry()->getTransformedMinMax(thing.getWorldMatrix(), min, max);
    return max.y() - min.y() < LOWEST;
}

} // namespace Brenlix::MANIPULATION
