// Furniture between the walls, the floor and the ceiling of its room.

#include "model/Object.h"
#include "model/Plane.h"
#include "toolbox/CollisionHandler.h"
#include "toolbox/FreePlaces.h"

#include <functional>
#include <numeric>

namespace Brenlix::TOOLBOX {

using BASE::Vector3;

namespace {

constexpr double TOUCHING = FreePlaces::TOUCHING;

/// The cosine between directions that differ by less than two degrees.
constexpr float PARALLEL = 0.9994f;
constexpr float SQUARE = 0.035f; ///< the same for a right angle

/// With any other side than its back, only what touches a wall stands at it. In centimetres.
constexpr double AT_WALL = 1;
constexpr double CLOSE_BEHIND = 10; ///< for the back

/// Seen from above.
gp_XY plan(const Vector3& point) {
    return {point.x(), point.z()};
}

struct Range {
    double low = INFINITY, high = -INFINITY;

    void add(double value) {
        low = std::min(low, value);
        high = std::max(high, value);
    }
};

template<typename Points, typename Measure>
Range rangeOf(const Points& points, Measure measure) {
    Range range;
    for (const auto& point : points)
        range.add(measure(point));
    return range;
}

/// With the room on its right, whichever way its plane lies.
FreePlaces::Wall baseOf(const CDPlane& wall) {
    const gp_XY start = plan(wall.corners.front()), end = plan(wall.corners.back());
    return (end - start).Crossed(plan(wall.normal)) > 0 ? FreePlaces::Wall{start, end}
                                                        : FreePlaces::Wall{end, start};
}

struct Surroundings {
    explicit Surroundings(const std::vector<CDPlane*>& planes) {
        for (CDPlane* const plane : planes) {
            if (plane->innerWall)
                walls.push_back(plane);
            else
                (plane->normal.y() > 0 ? floor : ceiling) = plane;
        }
    }

    Range heights() const {
        return {floor ? floor->centre.y() : -INFINITY, ceiling ? ceiling->centre.y() : INFINITY};
    }

    FreePlaces placesFor(const std::vector<gp_XY>& footprint) const {
        std::vector<FreePlaces::Wall> bases;
        for (const CDPlane* wall : walls)
            bases.push_back(baseOf(*wall));
        return {bases, footprint};
    }

    /// Those that hold it back on its way there, the one straight ahead first: it would cut them a little
    /// earlier.
    std::vector<CDPlane*> wallsAgainst(const FreePlaces& places, const std::optional<gp_XY>& way) const {
        constexpr double STEP = 10 * TOUCHING;
        const gp_XY push = way.value_or(gp_XY());
        if (way && push.Modulus() == 0) return {};
        std::vector<CDPlane*> against;
        for (const size_t wall : places.wallsCutAt(push * std::max(0.0, 1 - STEP / push.Modulus())))
            against.push_back(walls[wall]);
        std::stable_sort(against.begin(), against.end(), [&push](const CDPlane* a, const CDPlane* b) {
            return plan(a->normal) * push > plan(b->normal) * push;
        });
        return against;
    }

    std::vector<CDPlane*> walls;
    CDPlane* floor = nullptr;
    CDPlane* ceiling = nullptr;
};

/// How far the straight row of walls to which this one belongs reaches in its direction.
Range rowOf(const CDPlane& own, const std::vector<CDPlane*>& walls, const gp_XY& direction) {
    const auto stretchOf = [&](const CDPlane& wall) {
        const FreePlaces::Wall base = baseOf(wall);
        return rangeOf(std::array{base.start, base.end}, [&](const gp_XY& end) { return end * direction; });
    };
    Range row = stretchOf(own);
    for (bool grows = true; grows;) {
        grows = false;
        for (const CDPlane* wall : walls) {
            const Range next = stretchOf(*wall);
            const bool isInLine = wall->normal * own.normal > PARALLEL &&
                                  std::abs((wall->centre - own.centre) * own.normal) < TOUCHING;
            const bool goesOn = next.low < row.high + TOUCHING && next.high > row.low - TOUCHING &&
                                (next.low < row.low || next.high > row.high);
            if (!isInLine || !goesOn) continue;
            row.add(next.low);
            row.add(next.high);
            grows = true;
        }
    }
    return row;
}

template<typename Points>
bool isBefore(const CDPlane& wall, const Points& corners) {
    const double half = wall.corners.front().distance(wall.corners.back()) / 2;
    const Range width =
        rangeOf(corners, [&](const Vector3& corner) { return (wall.inverseWorldMatrix * corner).x(); });
    return width.low < half && width.high > -half;
}

template<typename Points>
double gapTo(const CDPlane& wall, const Points& corners) {
    return rangeOf(corners, [&](const Vector3& corner) { return (corner - wall.centre) * wall.normal; }).low;
}

/// In the frame of each piece of furniture.
const Vector3 BACK(0, 0, -1);

/// Where a side of the furniture faces in the world.
Vector3 facingOf(const CDBox& box, const Vector3& side) {
    return (box.worldNormalMatrix() * side).normalized();
}

bool isTowards(const Vector3& facing, const CDPlane& wall) {
    return wall.normal * facing <= -PARALLEL;
}

/// To the nearest place along its wall, between the wall's ends.
std::optional<gp_XY> wayAlongWall(const FreePlaces& places, const std::vector<gp_XY>& footprint,
                                  const CDPlane& own, const std::vector<CDPlane*>& walls) {
    const FreePlaces::Wall base = baseOf(own);
    const gp_XY direction = (base.end - base.start).Normalized(), normal = plan(own.normal);
    const Range object = rangeOf(footprint, [&](const gp_XY& point) { return point * direction; });
    const Range row = rowOf(own, walls, direction);
    if (object.high - object.low > row.high - row.low + TOUCHING) return {};
    const auto [least, most] = std::minmax({row.low - object.low, row.high - object.high});
    const double gap =
        rangeOf(footprint, [&](const gp_XY& point) { return (point - base.start) * normal; }).low;

    const bool isOnWall = gap > -TOUCHING && least < TOUCHING && most > -TOUCHING;
    if (isOnWall && places.isFree({0, 0})) return gp_XY(0, 0);
    if (const auto way = places.nearestAlong(normal * std::max(0.0, -gap), direction, least, most))
        return way;
    return places.nearestAlong({0, 0}, normal, -gap, 0); // it reaches from its wall into another one
}

/// Up, or down when it is negative. The ceiling pushes nothing into what it stands on, `gap` below.
double wayUp(const Range& object, const Range& room, double gap) {
    if (object.low < room.low - TOUCHING) return room.low - object.low;
    if (object.high < room.high + TOUCHING) return 0;
    return -std::clamp(object.high - room.high, 0.0, std::max(0.0, gap));
}

} // namespace

CDPlane* CollisionHandler::planeBelow(BASE::Node* carrier) const {
    for (BASE::Node* node = carrier; node; node = node->getParentNode())
        if (const auto* const plane = dynamic_cast<MODEL::Plane*>(node))
            return getCDPlaneFromPlane(plane->getObjectId());
    return nullptr;
}

std::vector<Vector3> CollisionHandler::cornersWithAllOn(const SmartPtr<MODEL::Object>& object,
                                                        const CDBox& box) {
    std::vector<Vector3> corners(box.corners.begin(), box.corners.end());
    Set<MODEL::Object> carried;
    getObjects(object, carried);
    const std::function<BASE::Matrix4x4(BASE::Node&)> matrixOf = [&](BASE::Node& thing) {
        if (&thing == object.get()) return box.worldMatrix;
        BASE::Node* const carrier = thing.getParentNode();
        return carrier ? matrixOf(*carrier) * thing.getNodeMatrix() : thing.getWorldMatrix();
    };
    for (const SmartPtr<MODEL::Object>& thing : carried) {
        if (!thing->getGeometry()) continue;
        const std::array<Vector3, 8> added = boxCornersOf(*thing->getGeometry(), matrixOf(*thing));
        corners.insert(corners.end(), added.begin(), added.end());
    }
    return corners;
}

auto CollisionHandler::findCollision(const SmartPtr<MODEL::Object>& object) -> Collision {
    return object ? findCollision(object, planeBelow(object->getParentNode())) : Collision();
}

auto CollisionHandler::findCollision(const SmartPtr<MODEL::Object>& object, CDPlane* own) -> Collision {
    const CDBox* const box = getCDBoxFromObject(object);
    if (!box || !own) return {};
    const Collision found =
        findCollision(*box, cornersWithAllOn(object, *box), object->getDistanceToParentWS(false), *own);
    noteCollision(object, found.planeIds);
    return found;
}

auto CollisionHandler::findCollision(const SmartPtr<MODEL::Object>& object, const BASE::Pose& pose) const
    -> Collision {
    CDPlane* const own = getCDBoxFromObject(object) ? planeBelow(pose.parent) : nullptr;
    if (!own) return {};
    const CDBox box = boxAt(*object->getGeometry(), object->getWorldMatrix(pose), pose.parent);
    return findCollision(box, cornersWithAllOn(object, box), object->getDistanceToParentWS(pose, false),
                         *own);
}

auto CollisionHandler::findCollision(const CDBox& box, const std::vector<Vector3>& corners, double clearance,
                                     CDPlane& own) const -> Collision {
    const Surroundings room(planesAround(own));
    std::vector<gp_XY> footprint;
    std::transform(corners.begin(), corners.end(), std::back_inserter(footprint), plan);

    const bool isOnWall = box.onPlane && own.innerWall;
    const FreePlaces places = room.placesFor(footprint);
    const std::optional<gp_XY> way =
        isOnWall ? wayAlongWall(places, footprint, own, room.walls) : places.nearest();
    std::vector<CDPlane*> hits = room.wallsAgainst(places, way);
    hits.erase(std::remove(hits.begin(), hits.end(), &own), hits.end());

    const Range height = rangeOf(corners, [](const Vector3& corner) { return corner.y(); });
    const Range between = room.heights();
    const double gap = isOnWall ? height.low - between.low : clearance;
    const bool hangs = box.onPlane && &own == room.ceiling;
    const double up = hangs ? -wayUp({-height.high, -height.low}, {-between.high, -between.low}, gap)
                            : wayUp(height, between, gap);
    CDPlane* const level = up > 0 ? room.floor : room.ceiling;
    if (up != 0 && level != &own) hits.push_back(level);

    Collision collision;
    for (const CDPlane* hit : hits)
        collision.planeIds.push_back(hit->planeId);
    collision.hasRoom = way.has_value();
    if (way)
        collision.correction = box.parentInverseWorldMatrix().upperLeftMatrix3x3() *
                               Vector3(float(way->X()), float(up), float(way->Y()));
    return collision;
}

void CollisionHandler::noteCollision(const SmartPtr<MODEL::Object>& object,
                                     const std::vector<std::string>& planeIds) {
    CDBox* const box = getCDBoxFromObject(object);
    if (!box) return;
    std::set<CDPlane*> planes;
    for (const std::string& id : planeIds)
        if (CDPlane* const plane = getCDPlaneFromPlane(id)) planes.insert(plane);
    if (!planes.empty()) m_boxPlaneCollidingMap.try_emplace(box);
    updateBoxPlaneCollidingMap(box, planes);
}

auto CollisionHandler::findNearWalls(const SmartPtr<MODEL::Object>& object, const BASE::Pose& pose,
                                     double gap) const -> std::vector<NearWall> {
    CDPlane* const own = getCDBoxFromObject(object) ? planeBelow(pose.parent) : nullptr;
    if (!own) return {};
    const CDBox box = boxAt(*object->getGeometry(), object->getWorldMatrix(pose), pose.parent);
    const Vector3 middle = std::accumulate(box.corners.begin(), box.corners.end(), Vector3()) /
                           static_cast<float>(box.corners.size());
    std::vector<NearWall> near;
    const std::vector<CDPlane*> room = planesAround(*own);
    for (const CDPlane* const wall : room) {
        const double distance = (middle - wall->centre) * wall->normal, left = gapTo(*wall, box.corners);
        if (!wall->innerWall || wall == own || distance <= 0 || !isBefore(*wall, box.corners) || left >= gap)
            continue;
        const FreePlaces::Wall base = baseOf(*wall);
        const Range row = rowOf(*wall, room, (base.end - base.start).Normalized());
        near.push_back({wall->normal, row.high - row.low, distance, left});
    }
    std::stable_sort(near.begin(), near.end(),
                     [](const NearWall& a, const NearWall& b) { return a.distance < b.distance; });
    return near;
}

bool CollisionHandler::hasBackAtWall(const SmartPtr<MODEL::Object>& object, const BASE::Pose& pose,
                                     double gap) const {
    const Vector3 back = (object->getWorldMatrix(pose).normalMatrix4x4() * BACK).normalized();
    const std::vector<NearWall> near = findNearWalls(object, pose, gap);
    return std::any_of(near.begin(), near.end(),
                       [&back](const NearWall& wall) { return wall.normal * back <= -PARALLEL; });
}

auto CollisionHandler::findWallsAt(const SmartPtr<MODEL::Object>& object, bool alsoCloseBehind) const
    -> std::vector<WallGap> {
    const CDBox* const box = getCDBoxFromObject(object);
    CDPlane* const own = box ? planeBelow(object->getParentNode()) : nullptr;
    if (!own || own->innerWall) return {};
    const std::vector<Vector3> corners = cornersWithAllOn(object, *box);
    const auto isBehind = [back = facingOf(*box, BACK)](const CDPlane* wall) {
        return isTowards(back, *wall);
    };
    std::vector<CDPlane*> near;
    for (CDPlane* const wall : planesAround(*own)) {
        const double reach = alsoCloseBehind && isBehind(wall) ? CLOSE_BEHIND : AT_WALL;
        if (wall->innerWall && isBefore(*wall, corners) && std::abs(gapTo(*wall, corners)) < reach)
            near.push_back(wall);
    }
    std::stable_partition(near.begin(), near.end(), isBehind);

    std::vector<WallGap> found;
    std::vector<const CDPlane*> chosen;
    for (const CDPlane* const wall : near) {
        const auto faces = [wall](const CDPlane* other) { return wall->normal * other->normal < -PARALLEL; };
        const auto isSquareTo = [wall](const CDPlane* other) {
            return std::abs(wall->normal * other->normal) < SQUARE;
        };
        if ((!isBehind(wall) && std::any_of(near.begin(), near.end(), faces)) ||
            !std::all_of(chosen.begin(), chosen.end(), isSquareTo))
            continue;
        chosen.push_back(wall);
        found.push_back({wall->planeId, gapTo(*wall, corners)});
    }
    return found;
}

Vector3 CollisionHandler::findWayToGaps(const SmartPtr<MODEL::Object>& object,
                                        const std::vector<WallGap>& walls) const {
    const CDBox* const box = getCDBoxFromObject(object);
    if (!box) return {};
    const std::vector<Vector3> corners = cornersWithAllOn(object, *box);
    Vector3 way;
    for (const WallGap& wanted : walls)
        if (const CDPlane* const wall = getCDPlaneFromPlane(wanted.planeId))
            way += wall->normal * static_cast<float>(wanted.gap - gapTo(*wall, corners));
    return box->parentInverseWorldMatrix().upperLeftMatrix3x3() * way;
}

// What the corrections alone are asked for

bool CollisionHandler::collidesObjectPlanes(SmartPtr<MODEL::Object> object, Vector3& correction) {
    correction = findCollision(object).correction;
    return correction.length() > 0;
}

bool CollisionHandler::calculateCollisionForWallObject(SmartPtr<MODEL::Object> object, Vector3& correction,
                                                       CDPlane* own) {
    correction = findCollision(object, own).correction;
    return correction.length() > 0;
}

bool CollisionHandler::calculateCollisionForCeilingGroundObject(SmartPtr<MODEL::Object> object,
                                                                Vector3& correction) {
    return collidesObjectPlanes(object, correction);
}

} // namespace Brenlix::TOOLBOX
