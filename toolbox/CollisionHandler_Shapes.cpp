// How the shapes that furniture collides with are built from objects and planes.

#include "model/Object.h"
#include "model/Plane.h"
#include "model/Wall.h"
#include "toolbox/CollisionHandler.h"
#include "toolbox/Toolboxhelpers.h"
#include "toolbox/TriangleCoordinates.h"

namespace Brenlix::TOOLBOX {

using BASE::Matrix4x4;
using BASE::Vector3;

namespace {

/// Where the corners of a box lie along x, y and z: 0 at the minimum, 1 at the maximum.
constexpr bool BOX_CORNERS[8][3] = {{0, 0, 1}, {1, 0, 1}, {1, 0, 0}, {0, 0, 0},
                                    {0, 1, 1}, {1, 1, 1}, {1, 1, 0}, {0, 1, 0}};

template<typename Points>
Vector3 mean(const Points& points) {
    double sum[3] = {}; // of thousands of points for a large floor, too many for single precision
    for (const Vector3& point : points)
        for (unsigned int i = 0; i < 3; ++i)
            sum[i] += point[i];
    const auto component = [&](unsigned int i) { return static_cast<float>(sum[i] / points.size()); };
    return Vector3(component(0), component(1), component(2));
}

/// Of the first triangle.
Vector3 normalOf(BASE::Geometry& geometry) {
    const BASE::TriangleRef triangle = geometry.getTriangleDataRef().getTriangleRef(0);
    if (triangle.hasNormal()) return triangle.getNormal();
    const TriangleCorners corners = cornersOf(geometry.getVertexDataRef(), triangle);
    return Toolboxhelpers::createNormal(corners[0], corners[1], corners[2]);
}

} // namespace

std::array<Vector3, 8> CollisionHandler::boxCornersOf(BASE::Geometry& geometry,
                                                      const Matrix4x4& worldMatrix) {
    const Vector3 bounds[2] = {geometry.getMin(), geometry.getMax()};
    std::array<Vector3, 8> corners;
    std::transform(std::begin(BOX_CORNERS), std::end(BOX_CORNERS), corners.begin(), [&](const auto& corner) {
        const auto& [x, y, z] = corner;
        return worldMatrix * Vector3(bounds[x].x(), bounds[y].y(), bounds[z].z());
    });
    return corners;
}

void CollisionHandler::setupCDBox(CDBox* box, SmartPtr<MODEL::Object> object,
                                  SmartPtr<BASE::Geometry> geometry) {
    const std::string id = box->objectId;
    *box = boxAt(*geometry, object->getWorldMatrix(), dynamic_cast<BASE::Node*>(object->getParent()));
    box->objectId = id;
}

CDBox CollisionHandler::boxAt(BASE::Geometry& geometry, const Matrix4x4& worldMatrix, BASE::Node* parent) {
    CDBox box;
    box.corners = boxCornersOf(geometry, worldMatrix);
    box.centre = mean(box.corners);
    box.worldMatrix = worldMatrix;
    if (parent) box.parentWorldMatrix = parent->getWorldMatrix();
    const auto* const plane = dynamic_cast<MODEL::Plane*>(parent);
    box.onPlane = plane && plane->isExactlyClass(&MODEL::Plane::ms_kRTTI);
    return box;
}

void CollisionHandler::setupCDPlane(CDPlane* cdPlane, SmartPtr<MODEL::Plane> plane,
                                    SmartPtr<BASE::Geometry> geometry) {
    cdPlane->worldMatrix = plane->getWorldMatrix();
    cdPlane->inverseWorldMatrix = cdPlane->worldMatrix.inverted();
    cdPlane->normal = (cdPlane->worldNormalMatrix() * normalOf(*geometry)).normalized();
    cdPlane->innerWall = plane->getPlaneType() == MODEL::E_PLANE_INNERWALL;

    std::vector<Vector3> points;
    std::vector<BASE::Triangle> triangles;
    if (plane->getPlaneType() == MODEL::E_PLANE_GROUND ||
        plane->getPlaneType() == MODEL::E_PLANE_BOTTOMCEILING) {
        const BASE::VertexDataRef vertices = geometry->getVertexDataRef();
        for (unsigned int i = 0; i < vertices.getNumVertices(); ++i)
            points.push_back(vertices.getVertexRef(i).getPoint());
        triangles = geometry->getTriangleDataRef().getTriangles();
    } else {
        // The whole face: furniture doesn't pass through openings.
        const auto* wall = dynamic_cast<const MODEL::Wall*>(plane->getParent());
        const BASE::Vector2 half = *Toolboxhelpers::getWallFaceSize(wall) / 2;
        points = {{-half.x(), 0, -half.y()},
                  {-half.x(), 0, half.y()},
                  {half.x(), 0, half.y()},
                  {half.x(), 0, -half.y()}};
        triangles = {{0, 1, 2}, {0, 2, 3}};
    }

    std::vector<BASE::Vertex> vertices;
    for (Vector3& point : points) {
        point = cdPlane->worldMatrix * point;
        vertices.emplace_back(point, cdPlane->normal);
    }
    if (cdPlane->innerWall) std::copy(points.begin(), points.end(), cdPlane->corners.begin());
    for (BASE::Triangle& triangle : triangles)
        triangle.setNormal(cdPlane->normal);
    cdPlane->centre = mean(points);
    cdPlane->geometry = new BASE::Geometry;
    cdPlane->geometry->getVertexDataRef().setVertices(vertices);
    cdPlane->geometry->getTriangleDataRef().setTriangles(triangles);
}

} // namespace Brenlix::TOOLBOX
