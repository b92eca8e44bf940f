// What furniture collides with, and the way out.

#include "model/Object.h"
#include "model/Plane.h"
#include "toolbox/CollisionHandler.h"
#include "toolbox/TriangleCoordinates.h"

namespace Brenlix::TOOLBOX {

using BASE::Vector3;

namespace {

/// Below this sine of the angle between them, two planes count as parallel.
constexpr float SMALLEST_SINE = 0.1f;

/// How far outside a triangle a point still lies on its edge, as a part of the triangle's size.
constexpr double EDGE_TOLERANCE = 1e-10;

/// How far a polygon's box is widened before it is asked for points, in centimetres: more than rounding.
constexpr float BOX_MARGIN = 1.0f;

/// A box that sinks in less than this, in centimetres, only touches.
constexpr double TOUCHING = 0.01;

/// Negative in front of the plane; not a number for a plane that isn't built yet.
double depthBehind(const CDPlane& plane, const Vector3& point) {
    return ((plane.centre - point) * plane.normal) / (plane.normal * plane.normal);
}

Vector3 along(const Vector3& direction, double distance) {
    return direction * static_cast<float>(distance);
}

/// Whether the box still has its centre in front of the plane.
bool isInFront(const CDBox& box, const CDPlane& plane) {
    return !(plane.normal * (plane.centre - box.centre) > 0);
}

/// Turns a vector and keeps its length.
Vector3 turned(const BASE::Matrix4x4& normalMatrix, const Vector3& vector) {
    return (normalMatrix * vector.normalized()).normalized() * vector.length();
}

/// Spares most polygons the walk over their triangles. Lets everything pass for a plane without normal.
bool mayContain(const CDPlane& plane, const Vector3& point) {
    const Vector3 foot = point + along(plane.normal, depthBehind(plane, point));
    const Vector3 min = plane.geometry->getMin();
    const Vector3 max = plane.geometry->getMax();
    for (unsigned int i = 0; i < 3; ++i)
        if (foot[i] < min[i] - BOX_MARGIN || foot[i] > max[i] + BOX_MARGIN) return false;
    return true;
}

bool contains(const TriangleCorners& corners, const Vector3& point) {
    const TriangleCoordinates place(corners, point);
    return place.toThird > -EDGE_TOLERANCE && place.toSecond > -EDGE_TOLERANCE &&
           place.toThird + place.toSecond < 1.0;
}

} // namespace

// Points and polygons

bool CollisionHandler::isPointBehindPlane(const Vector3& point, CDPlane* plane, Vector3& foot, double& depth,
                                          bool checkInside) {
    if ((point - plane->centre) * plane->normal >= 0) return false;
    depth = depthBehind(*plane, point);
    foot = point + along(plane->normal, depth);
    return !checkInside || isPointInPlane(plane, foot);
}

bool CollisionHandler::isPointInPlane(CDPlane* plane, Vector3& point) {
    if (plane->innerWall) {
        Vector3 min, max;
        plane->geometry->getTransformedMinMax(plane->inverseWorldMatrix, min, max);
        const Vector3 local = plane->inverseWorldMatrix * point;
        return min.x() < local.x() && local.x() < max.x() && min.z() < local.z() && local.z() < max.z();
    }

    if (!mayContain(*plane, point)) return false;
    const BASE::VertexDataRef vertices = plane->geometry->getVertexDataRef();
    const BASE::TriangleDataRef triangles = plane->geometry->getTriangleDataRef();
    for (unsigned int i = 0; i < triangles.getNumTriangles(); ++i)
        if (contains(cornersOf(vertices, triangles.getTriangleRef(i)), point)) return true;
    return false;
}

bool CollisionHandler::pointInsideTriangle(SmartPtr<BASE::Geometry> geometry, BASE::Triangle triangle,
                                           Vector3 point) {
    return contains(cornersOf(geometry->getVertexDataRef(), triangle), point);
}

double CollisionHandler::getRatioPointBehindPlane(CDPlane* plane, CDBox* box) {
    const auto isBehind = [plane](const Vector3& point) {
        return (point - plane->centre) * plane->normal < 0;
    };
    const auto count = std::count_if(box->corners.begin(), box->corners.end(), isBehind);
    return (count + isBehind(box->centre)) / 9.0;
}

bool CollisionHandler::isPlaneNeighbour(CDPlane* plane, CDPlane* other) {
    return plane && other && plane->neighbours.count(other);
}

double CollisionHandler::depthBehindPolygon(CDPlane* plane, CDBox* box, const Vector3& shift) {
    double deepest = 0.0;
    for (const Vector3& corner : box->corners) {
        Vector3 foot;
        double depth;
        if (isPointBehindPlane(corner + shift, plane, foot, depth, false) && depth > deepest &&
            isPointInPlane(plane, foot))
            deepest = depth;
    }
    return deepest;
}

// Corrections

Vector3 CollisionHandler::calculateCorrectionWithOnePlanes(CDPlane* plane, CDBox* box) {
    return along(plane->normal, depthBehindPolygon(plane, box));
}

Vector3 CollisionHandler::calculateCorrectionWithTwoPlanes(CDPlane* first, CDPlane* second, CDBox* box) {
    const Vector3 outOfFirst = calculateCorrectionWithOnePlanes(first, box);

    // Then within the first plane, at right angles to the line where both meet. The way is infinite, and
    // leads to no point of the second plane, when they are parallel.
    const Vector3 line = second->normal.cross(first->normal).normalized();
    const Vector3 direction = first->normal.cross(line).normalized();
    double longest = 0.0;
    for (const Vector3& corner : box->corners) {
        const Vector3 moved = corner + outOfFirst;
        const double way = ((second->centre - moved) * second->normal) / (direction * second->normal);
        Vector3 foot = moved + along(second->normal, way);
        if (way > longest && isPointInPlane(second, foot)) longest = way;
    }
    return outOfFirst + along(direction, longest);
}

std::optional<Vector3> CollisionHandler::pushOutOfAll(CDBox* box, const std::vector<CDPlane*>& obstacles) {
    constexpr int MOST_PUSHES = 200; // enough for a corner of 20 degrees
    Vector3 way;
    for (int i = 0; i < MOST_PUSHES; ++i) {
        Vector3 push;
        for (CDPlane* const plane : obstacles)
            if (const double depth = depthBehindPolygon(plane, box, way); depth > push.length())
                push = along(plane->normal, depth);
        way += push;
        if (push.length() < TOUCHING) return way;
    }
    return {};
}

Vector3 CollisionHandler::findWayOut(CDBox* box, CDPlane* first, CDPlane* second,
                                     const std::vector<CDPlane*>& obstacles) {
    const Vector3 direct = second ? calculateCorrectionWithTwoPlanes(first, second, box)
                                  : calculateCorrectionWithOnePlanes(first, box);
    const bool leadsDeeper = std::any_of(obstacles.begin(), obstacles.end(), [&](CDPlane* plane) {
        return plane->innerWall &&
               depthBehindPolygon(plane, box, direct) > depthBehindPolygon(plane, box) + TOUCHING;
    });
    if (!second && !leadsDeeper) return direct;

    // Between walls that are nearly parallel, sliding along one takes the box out of the other only far away.
    constexpr float LONGEST_DETOUR = 2.0f;
    if (const std::optional<Vector3> pushed = pushOutOfAll(box, obstacles))
        return leadsDeeper || direct.length() > LONGEST_DETOUR * pushed->length() + TOUCHING ? *pushed
                                                                                             : direct;
    // What is too large for its place is still pushed straight out of one wall.
    return second && leadsDeeper ? Vector3() : direct;
}

// Queries

CDPlane* CollisionHandler::planeBelow(const MODEL::Object& object) const {
    return object.getParent() ? getCDPlaneFromPlane(object.getParent()->getObjectId()) : nullptr;
}

std::vector<CDPlane*> CollisionHandler::obstaclesAround(const CDBox& box, CDPlane* own) const {
    std::vector<CDPlane*> obstacles;
    for (CDPlane* const plane : visiblePlanes())
        if (plane != own && isInFront(box, *plane)) obstacles.push_back(plane);
    return obstacles;
}

bool CollisionHandler::hasRoom(SmartPtr<MODEL::Object> object) const {
    CDBox* const box = getCDBoxFromObject(object);
    return !box || pushOutOfAll(box, obstaclesAround(*box, planeBelow(*object)));
}

bool CollisionHandler::collidesObjectPlanes(SmartPtr<MODEL::Object> object, Vector3& correction) {
    const auto* plane = object ? dynamic_cast<MODEL::Plane*>(object->getParent()) : nullptr;
    if (!plane) return false;
    switch (plane->getPlaneType()) {
    case MODEL::E_PLANE_GROUND:
    case MODEL::E_PLANE_BOTTOMCEILING:
        return calculateCollisionForCeilingGroundObject(object, correction);
    case MODEL::E_PLANE_INNERWALL:
        return calculateCollisionForWallObject(object, correction, getCDPlaneFromPlane(plane->getObjectId()));
    default:
        return false;
    }
}

bool CollisionHandler::calculateCollisionForWallObject(SmartPtr<MODEL::Object> object, Vector3& correction,
                                                       CDPlane* own) {
    correction = Vector3();
    CDBox* const box = getCDBoxFromObject(object);
    if (!box) return false;

    std::set<CDPlane*> candidates = own ? own->neighbours : visiblePlanes();
    if (own) candidates.insert(own);
    std::set<CDPlane*> colliding;
    bool hit = false;
    for (CDPlane* const plane : candidates) {
        if (plane != own) {
            const bool behindOwn = own && (own->inverseWorldMatrix * plane->centre).y() < 0;
            if ((plane->innerWall && behindOwn) || !isInFront(*box, *plane)) continue;
        }

        double deepest = 0.0;
        const Vector3* deepestCorner = nullptr;
        for (const Vector3& corner : box->corners) {
            Vector3 foot;
            double depth;
            if (!isPointBehindPlane(corner, plane, foot, depth, false) || depth <= deepest) continue;
            deepest = depth;
            deepestCorner = &corner;
        }
        if (!deepestCorner) continue;
        hit = true;

        // Out of its own wall an object goes straight, out of another plane along its own wall.
        Vector3 direction = box->parentPlaneNormal;
        if (plane != own) {
            const Vector3 line = plane->normal.cross(box->parentPlaneNormal);
            if (line.length() < SMALLEST_SINE) continue;
            direction = box->parentPlaneNormal.cross(line.normalized()).normalized();
            colliding.insert(plane);
        }
        const double way = ((plane->centre - *deepestCorner) * plane->normal) / (direction * plane->normal);
        if (!std::isfinite(way)) continue; // the object came to its wall after its last update
        correction += along((box->parentInverseNormalMatrix * direction).normalized(), way);
    }

    if (hit) m_boxPlaneCollidingMap.try_emplace(box);
    updateBoxPlaneCollidingMap(box, colliding);
    return hit;
}

bool CollisionHandler::calculateCollisionForCeilingGroundObject(SmartPtr<MODEL::Object> object,
                                                                Vector3& correction) {
    correction = Vector3();
    CDBox* const box = getCDBoxFromObject(object);
    if (!box) return false;

    CDPlane* const own = planeBelow(*object);
    const Vector3 outOfOwn =
        own ? turned(box->parentInverseNormalMatrix, calculateCorrectionWithOnePlanes(own, box)) : Vector3();

    const std::vector<CDPlane*> obstacles = obstaclesAround(*box, own);
    std::vector<CDPlane*> hits;
    for (CDPlane* const plane : obstacles)
        if (depthBehindPolygon(plane, box) > TOUCHING) hits.push_back(plane);
    // Two planes push together only where they meet in a corner.
    if (hits.size() == 2 && !isPlaneNeighbour(hits[0], hits[1]))
        hits.erase(depthBehindPolygon(hits[0], box) > depthBehindPolygon(hits[1], box) ? hits.begin() + 1
                                                                                       : hits.begin());

    Vector3 outOfHits; // none for three planes and more
    if (hits.size() == 2) {
        outOfHits = turned(box->parentInverseNormalMatrix, findWayOut(box, hits[0], hits[1], obstacles));
    } else if (hits.size() == 1) {
        // A neighbour keeps the object from being pushed past it.
        const auto& neighbours = hits[0]->neighbours;
        const auto partner = std::find_if(neighbours.begin(), neighbours.end(), [&](CDPlane* plane) {
            return plane != own && isInFront(*box, *plane) && getRatioPointBehindPlane(plane, box) > 0;
        });
        const bool hasPartner = partner != neighbours.end();
        outOfHits = box->parentInverseNormalMatrix *
                    findWayOut(box, hits[0], hasPartner ? *partner : nullptr, obstacles);
        // Between a floor and a ceiling that push alike nothing changes, not even what is marked.
        if (!hasPartner && (outOfHits + outOfOwn).length() == 0) return false;
    }

    correction = outOfHits + outOfOwn;
    const bool corrected = correction.length() > 0;
    std::set<CDPlane*> colliding;
    if (corrected && outOfHits.length() > 0) {
        colliding.insert(hits.begin(), hits.end());
        m_boxPlaneCollidingMap.try_emplace(box);
    }
    updateBoxPlaneCollidingMap(box, colliding);
    return corrected;
}

bool CollisionHandler::collidesObjectPlane(SmartPtr<MODEL::Object> object, SmartPtr<MODEL::Plane> plane,
                                           Vector3& correction) {
    CDBox* const box = getCDBoxFromObject(object);
    CDPlane* const cdPlane = getCDPlaneFromPlane(plane);
    if (!box || !cdPlane) return false;

    correction = Vector3();
    BASE::BaseObject* const parent = object->getParent();
    if (parent != plane.get() && !isInFront(*box, *cdPlane)) return false;
    correction = calculateCorrectionWithOnePlanes(cdPlane, box);
    if (correction.length() == 0) return false;
    if (!parent) return true;

    if (!dynamic_cast<MODEL::Plane*>(parent) && !dynamic_cast<MODEL::Object*>(parent)) return false;
    auto* const parentNode = dynamic_cast<BASE::Node*>(parent);
    correction = turned(parentNode->getWorldMatrix().inverted().normalMatrix4x4(), correction);
    return true;
}

bool CollisionHandler::keepObjectInPlane(SmartPtr<MODEL::Object> object, SmartPtr<MODEL::Plane> plane,
                                         double& distance, Vector3& correction) {
    CDBox* const box = getCDBoxFromObject(object);
    CDPlane* const cdPlane = getCDPlaneFromPlane(plane);
    if (!box || !cdPlane) return false;

    distance = 0.0;
    correction = Vector3();
    const BASE::Matrix4x4& toPlane = cdPlane->inverseWorldMatrix;
    Vector3 min(FLOAT_INF, FLOAT_INF, FLOAT_INF);
    Vector3 max = min.negated();
    const BASE::VertexDataRef vertices = cdPlane->geometry->getVertexDataRef();
    for (unsigned int i = 0; i < vertices.getNumVertices(); ++i) {
        const Vector3 point = toPlane * vertices.getVertexRef(i).getPoint();
        min.setMinimum(point);
        max.setMaximum(point);
    }

    const Vector3 centre = toPlane * box->centre;
    bool reachesOut = false;
    for (const unsigned int axis : {0, 2}) {
        float below = 0.0f, above = 0.0f;
        for (const Vector3& corner : box->corners) {
            const float position = (toPlane * corner)[axis];
            below = std::max(below, min[axis] - position);
            above = std::max(above, position - max[axis]);
        }
        // An object whose centre has left the plane stays on that side.
        if (centre[axis] < min[axis]) below = 0.0f;
        if (centre[axis] > max[axis]) above = 0.0f;
        correction[axis] = below - above;
        reachesOut |= below > 0 || above > 0;
    }
    return reachesOut;
}

} // namespace Brenlix::TOOLBOX
