#include "manipulation/objects/PlaceFinder.h"

#include "manipulation/lookup.h"
#include "manipulation/objects/Carrier.h"
#include "manipulation/objects/PieceBox.h"
#include "model/Floorplan.h"
#include "model/Plane.h"
#include "toolbox/BuildBreakthroughHelper.h"
#include "toolbox/CollisionHandler.h"
#include "workbench/scene/Scene.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QPolygonF>
#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>

namespace Brenlix::MANIPULATION {

using BASE::Matrix4x4;
using BASE::Pose;
using BASE::Vector3;
using TOOLBOX::CollisionHandler;
using WORKBENCH::Footing;
using WORKBENCH::NEAR;

namespace {

// Centimetres.
constexpr float TOUCHING = .1f;
constexpr float MISSED_ON_WALL = 10; ///< where one aims better than at the floor
constexpr float BACKREST = 10;       ///< of a chair, with its slant

/// The part of its width by which a piece goes out of its neighbour.
constexpr float MOST = .9f;

bool isOfType(const BASE::Node* surface, MODEL::E_PlaneType type) {
    const auto* const plane = dynamic_cast<const MODEL::Plane*>(surface);
    return plane && plane->getPlaneType() == type;
}

/// By a way in the world.
Pose moved(Pose pose, const Vector3& way) {
    const Matrix4x4 toParent = pose.parent->getWorldMatrix().inverted();
    pose.translation = pose.translation + toParent.upperLeftMatrix3x3() * way;
    return pose;
}

/// Of a box that the matrix has turned and stretched.
float heightOf(const Vector3& size, const Matrix4x4& matrix) {
    return static_cast<float>(std::abs(matrix(1, 0) * size.x()) + std::abs(matrix(1, 1) * size.y()) +
                              std::abs(matrix(1, 2) * size.z()));
}

/// Of a piece from above, in the frame of another one.
QPolygonF footprintOf(MODEL::Object& piece, const Matrix4x4& frame) {
    const Matrix4x4 ownFrame = frameOf(piece, piece.getPose()), toFrame = frame.inverted() * ownFrame;
    const PieceBox box(piece, piece.getPose(), ownFrame);
    QPolygonF footprint = QRectF(QPointF(box.min.x(), box.min.z()), QPointF(box.max.x(), box.max.z()));
    for (QPointF& corner : footprint) {
        const Vector3 place = toFrame * Vector3(float(corner.x()), 0, float(corner.y()));
        corner = {place.x(), place.z()};
    }
    return footprint;
}

/// From the surface of what carries it to the origin of an object whose box has that height there.
float liftOn(const BASE::Node& carrier, const MODEL::Object& object, float boxHeight) {
    if (dynamic_cast<const MODEL::Plane*>(&carrier)) return boxHeight / 2;
    // A node doesn't take over its parent's scaling, and moves by half the height that this costs it.
    const double height = WORKBENCH::extentOf(object).y() * object.getScaling().yScale();
    const double lost = height - height / carrier.getScaling().yScale();
    return (boxHeight + static_cast<float>(lost)) / 2;
}

} // namespace

PlaceFinder::PlaceFinder(const ObjectPtr& object, bool isOpening, const SmartPtr<MODEL::Floorplan>& floorplan,
                         std::optional<float> height)
    : m_object(object), m_isOpening(isOpening), m_floorplan(floorplan), m_start(object->getPose()),
      m_height(height), m_heightFromAbove((object->getWorldMatrix() * Vector3()).y()) {}

PlaceFinder::~PlaceFinder() = default;

void PlaceFinder::pickUpAgain() {
    m_start = m_object->getPose();
}

auto PlaceFinder::placeAt(const QPoint& pixel, const Objects& ignored) const -> std::optional<Stand> {
    const WRAPPER::S_RayCastResult hit = pickSurface(pixel, ignored);
    const BASE::BaseObjectPtr target = lookUp<BASE::BaseObject>(hit.objectId);
    if (!target) return {};
    QString refusal = refusalOf(target.get());
    if (refusal.isEmpty()) refusal = refusalForHeight();
    if (!refusal.isEmpty()) return Stand{{}, Footing::NO_ROOM, {}, refusal};
    if (auto* const piece = dynamic_cast<MODEL::Object*>(target.get()))
        return placeAtPiece(*piece, hit.point, ignored);
    return letGo(poseOn(dynamic_cast<BASE::Node&>(*target), hit.point));
}

auto PlaceFinder::letGo(const Pose& pose) const -> Stand {
    return pushedByWalls(arranged(pose));
}

auto PlaceFinder::placeOn(BASE::Node& carrier, const Vector3& point) const -> Stand {
    return pushedByWalls(poseOn(carrier, point));
}

Pose PlaceFinder::poseOn(BASE::Node& carrier, Vector3 point) const {
    const Matrix4x4 toCarrier = carrier.getWorldMatrix().inverted();
    const bool isWhereItWas = &carrier == m_start.parent;
    Pose pose{&carrier, {}, isWhereItWas ? m_start.rotation : WORKBENCH::originalRotationOn(&carrier)};
    const float height = heightOf(WORKBENCH::extentOf(*m_object), toCarrier * m_object->getWorldMatrix(pose));
    point.setY(m_height.value_or(point.y()));
    pose.translation = toCarrier * point + Vector3(0, liftOn(carrier, *m_object, height), 0);
    return pose;
}

auto PlaceFinder::pushedByWalls(const Pose& pose) const -> Stand {
    const bool isRug = isFlat() && isOfType(pose.parent, MODEL::E_PLANE_GROUND); // has no back
    Stand stand = WORKBENCH::findStand(m_object, pose, !isRug);
    if (stand.footing == Footing::NO_ROOM && !isRug)
        stand.refusal = refusalForPlace();
    else if (m_isOpening)
        stand.refusal = TOOLBOX::BuildBreakthroughHelper::slideToFreePlace(*m_object, stand.pose);
    if (!stand.refusal.isEmpty() && pose.parent == m_object->getParentNode())
        stand.pose.translation = m_object->getTranslation();
    return stand;
}

// The rules

Pose PlaceFinder::arranged(const Pose& pose) const {
    if (!WORKBENCH::Scene::getActive()->checksCollisions || isFlat() || m_isOpening) return pose;
    if (isOfType(pose.parent, MODEL::E_PLANE_INNERWALL))
        return size().z() > DEEPEST_PICTURE ? besideNeighbours(pose).pose : pose;
    if (!isOfType(pose.parent, MODEL::E_PLANE_GROUND)) return pose;
    if (const std::optional<Pose> seat = facingTable(pose)) return *seat;
    if (const std::optional<Pose> place = atWall(pose)) return *place;
    return facingUser(pose);
}

/// A chair within 30 cm of a table is drawn up to it, half below the top, and faces it. Between table and
/// wall it needs only as much room as keeps its back clear of the top.
std::optional<Pose> PlaceFinder::facingTable(const Pose& pose) const {
    if (!isChair()) return {};
    std::map<float, Pose> seats; // by the way there
    for (const ObjectPtr& table : piecesAround(pose.parent)) {
        const Matrix4x4 frame = frameOf(*table, table->getPose());
        const BASE::Matrix3x3 toWorld = frame.upperLeftMatrix3x3();
        const PieceBox top(*table, table->getPose(), frame), chair(*m_object, pose, frame);
        const Vector3 gap = chair.gapTo(top), way = chair.middle() - top.middle();
        if (std::max(gap.x(), gap.z()) > NEAR || !isTable(*table)) continue;
        for (const Vector3& out : SIDES) {
            const Vector3 along(out.z(), 0, out.x());
            const float end = std::max(0.0f, std::abs(top.half() * along) - size().x() / 2);
            const float edge = std::abs(top.half() * out), clear = edge + BACKREST - size().z() / 2;
            const Vector3 place = out * edge + along * std::clamp(way * along, -end, end);
            Pose seat = moved(pose, toWorld * Vector3(place.x() - way.x(), 0, place.z() - way.z()));
            seat.rotation = WORKBENCH::facing(pose, toWorld * out.negated());
            const Stand stand = WORKBENCH::findStand(m_object, seat, false);
            const Vector3 there = PieceBox(*m_object, stand.pose, frame).middle() - top.middle();
            if (stand.footing != Footing::NO_ROOM && there * out > clear - TOUCHING)
                seats.emplace(there.distance(way), stand.pose);
        }
    }
    return seats.empty() ? std::nullopt : std::optional(seats.begin()->second);
}

/// What comes within 30 cm of a wall stands at it, its back flush, if it has room there. In a corner it takes
/// the wall where it has a neighbour, or of two such walls the nearer place, else the nearest wall. One that
/// is clearly narrower than itself, such as the side of a chimney, comes last.
std::optional<Pose> PlaceFinder::atWall(const Pose& pose) const {
    const CollisionHandler& collisions = *CollisionHandler::getInstance();
    std::map<std::tuple<bool, bool, bool, long>, Pose> places; // the best first; of equals, the first is kept
    for (const CollisionHandler::NearWall& wall : collisions.findNearWalls(m_object, pose, NEAR)) {
        Pose wanted = moved(pose, wall.normal * (size().z() / 2 - float(wall.distance)));
        wanted.rotation = WORKBENCH::facing(pose, wall.normal);
        const std::vector<Vector3> outOfCorner = waysToNextWalls(wanted, 0);
        if (!outOfCorner.empty()) wanted = shifted(wanted, outOfCorner.front());
        const Stand stand = WORKBENCH::findStand(m_object, wanted, false);
        if (stand.footing == Footing::NO_ROOM || !collisions.hasBackAtWall(m_object, stand.pose, NEAR))
            continue;
        const PlaceInRow place = besideNeighbours(stand.pose);
        const bool joinsRow =
            place.hasNeighbour && stand.footing == Footing::FREE; // with its back at the wall
        const bool isNarrow = wall.width < MOST * size().x();
        const float way = place.pose.translation.toVector3().distance(pose.translation.toVector3());
        // Rounded, as a square piece may fill the corner either way, and would turn to and fro.
        places.emplace(std::tuple(!place.isFree, isNarrow, !joinsRow, joinsRow ? std::lround(way) : 0),
                       place.pose);
    }
    return places.empty() ? std::nullopt : std::optional(places.begin()->second);
}

/// In its frame, along its own wall: to where another one that is that close, or that it cuts, stops it.
std::vector<Vector3> PlaceFinder::waysToNextWalls(const Pose& pose, float gap) const {
    constexpr float BEND = .25f; // the sine; a wall that bends by less than 15 degrees goes on
    const Vector3 along = frameOf(*m_object, pose).upperLeftMatrix3x3() * Vector3(1, 0, 0);
    std::vector<Vector3> ways;
    for (const CollisionHandler::NearWall& wall :
         CollisionHandler::getInstance()->findNearWalls(m_object, pose, gap)) {
        const float slope = wall.normal * along;
        const Vector3 way(-float(wall.gap) / slope, 0, 0), farther = way - Vector3(slope, 0, 0);
        // Beyond its end, that wall stops nothing.
        if (std::abs(slope) > BEND && fitsIn(shifted(pose, way)) && !fitsIn(shifted(pose, farther)))
            ways.push_back(way);
    }
    return ways;
}

Pose PlaceFinder::shifted(const Pose& pose, const Vector3& way) const {
    return moved(pose, frameOf(*m_object, pose).upperLeftMatrix3x3() * way);
}

bool PlaceFinder::fitsIn(const Pose& pose) const {
    return WORKBENCH::findStand(m_object, pose, false).footing == Footing::FREE;
}

/// At a wall it goes beside its neighbours, along the wall: out of one in which it would stand, by no more
/// than most of its own width, and up to one, or to the corner, that it misses by less than 30 cm. Otherwise
/// it stays where it was let go. Wall cupboards do the same, but for 10 cm, and take their neighbour's
/// height. Of a neighbour that stands askew, only what is as deep in the room as the row counts.
auto PlaceFinder::besideNeighbours(const Pose& pose) const -> PlaceInRow {
    const Matrix4x4 frame = frameOf(*m_object, pose);
    const PieceBox own(*m_object, pose, frame);
    const bool hangs = !isOfType(pose.parent, MODEL::E_PLANE_GROUND);
    const float shared = hangs ? DEEPEST_PICTURE : TOUCHING; // of its depth, with a neighbour
    const float missed = hangs ? MISSED_ON_WALL : NEAR;      // at most, where it is free

    std::vector<PieceBox> neighbours;
    std::vector<Vector3> ways; // to where it touches one of them, the shortest first, or the corner
    for (const ObjectPtr& piece : piecesAround(pose.parent)) {
        PieceBox box(*piece, piece->getPose(), frame);
        const Vector3 gap = own.gapTo(box);
        if (gap.y() > -TOUCHING || gap.z() > -shared) continue;
        const QRectF inRow(QPointF(box.min.x(), own.min.z()), QPointF(box.max.x(), own.max.z()));
        const QRectF part = footprintOf(*piece, frame).intersected(inRow).boundingRect();
        box.min.setX(float(part.left()));
        box.max.setX(float(part.right()));
        neighbours.push_back(box);
        for (const float way : {box.min.x() - own.max.x(), box.max.x() - own.min.x()})
            ways.emplace_back(way, hangs ? box.max.y() - own.max.y() : 0, 0);
    }
    std::sort(ways.begin(), ways.end(),
              [](const Vector3& a, const Vector3& b) { return std::abs(a.x()) < std::abs(b.x()); });
    for (const Vector3& way : waysToNextWalls(pose, missed))
        ways.push_back(way);

    const auto isCloseToOne = [&](const Vector3& way, float gap) {
        return std::any_of(neighbours.begin(), neighbours.end(), [&](const PieceBox& neighbour) {
            return own.moved(way).gapTo(neighbour).x() < gap;
        });
    };
    const auto isFree = [&](const Vector3& way) {
        return !isCloseToOne(way, -TOUCHING) && fitsIn(shifted(pose, way));
    };
    const bool isFreeThere = isFree({});
    const float farthest = isFreeThere ? missed : MOST * size().x();
    for (const Vector3& way : ways)
        if (std::abs(way.x()) < farthest && isFree(way))
            return {shifted(pose, way), true, isCloseToOne(way, TOUCHING)};
    return {pose, isFreeThere, false};
}

/// All else faces the user where it would turn its back to him.
Pose PlaceFinder::facingUser(const Pose& pose) const {
    constexpr float AVERTED = -.2f; // a cosine; things that are seen from the side stay as they are
    const Matrix4x4 frame = frameOf(*m_object, pose);
    const Vector3 toUser = WRAPPER::BackwardMapping::getInstance()->getCameraPosition() - frame * Vector3();
    if (frame.upperLeftMatrix3x3() * Vector3(0, 0, 1) * toUser.normalized() > AVERTED) return pose;
    return {pose.parent, pose.translation, WORKBENCH::turnedBy(pose.rotation, 180)};
}

// What they ask

auto PlaceFinder::piecesAround(BASE::Node* surface) const -> std::vector<ObjectPtr> {
    const bool isWall = isOfType(surface, MODEL::E_PLANE_INNERWALL); // in a corner, the other one counts, too
    std::vector<ObjectPtr> pieces;
    for (const BASE::BaseObjectPtr& plane :
         isWall ? innerWalls() : Objects{dynamic_cast<MODEL::Plane*>(surface)})
        for (const ObjectPtr& piece : dynamic_cast<MODEL::Plane&>(*plane).getObjects())
            if (piece != m_object && piece->getGeometry() && !isRug(*piece)) pieces.push_back(piece);
    return pieces;
}

Vector3 PlaceFinder::size() const {
    return Matrix4x4(m_object->getScaling()) * WORKBENCH::extentOf(*m_object);
}

/// Before it has been loaded, only its size is known. A base unit has nearly the same.
bool PlaceFinder::isChair() const {
    const Vector3 own = size(), least(35, 70, 35), most(55, 110, 58);
    return own.x() > least.x() && own.y() > least.y() && own.z() > least.z() && own.x() < most.x() &&
           own.y() < most.y() && own.z() < most.z();
}

} // namespace Brenlix::MANIPULATION
