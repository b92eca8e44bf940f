// Furniture and one or two planes alone.

#include "model/Object.h"
#include "model/Plane.h"
#include "toolbox/CollisionHandler.h"
#include "toolbox/TriangleCoordinates.h"

namespace Brenlix::TOOLBOX {

using BASE::Vector3;

namespace {

/// How far outside a triangle a point still lies on its edge, as a part of the triangle's size.
constexpr double EDGE_TOLERANCE = 1e-10;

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

// Corrections

Vector3 CollisionHandler::calculateCorrectionWithOnePlanes(CDPlane* plane, CDBox* box) {
    double deepest = 0.0;
    for (const Vector3& corner : box->corners) {
        Vector3 foot;
        double depth;
        if (isPointBehindPlane(corner, plane, foot, depth, true) && depth > deepest) deepest = depth;
    }
    return along(plane->normal, deepest);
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
