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

/// The corners of each face, counter-clockwise as seen from outside.
constexpr unsigned int BOX_FACES[6][4] = {{2, 6, 5, 1}, {4, 5, 6, 7}, {0, 1, 5, 4},
                                          {0, 4, 7, 3}, {0, 3, 2, 1}, {2, 3, 7, 6}};

template<typename Points>
Vector3 mean(const Points& points) {
    double sum[3] = {}; // of thousands of points for a large floor, too many for single precision
    for (const Vector3& point : points)
        for (unsigned int i = 0; i < 3; ++i)
            sum[i] += point[i];
    const auto component = [&](unsigned int i) { return static_cast<float>(sum[i] / points.size()); };
    return Vector3(component(0), component(1), component(2));
}

void setFrame(const Matrix4x4& matrix, Matrix4x4& world, Matrix4x4& inverse, Matrix4x4& normal,
              Matrix4x4& inverseNormal) {
    world = matrix;
    inverse = matrix.inverted();
    normal = world.normalMatrix4x4();
    inverseNormal = inverse.normalMatrix4x4();
}

/// Of the first triangle.
Vector3 normalOf(BASE::Geometry& geometry) {
    const BASE::TriangleRef triangle = geometry.getTriangleDataRef().getTriangleRef(0);
    if (triangle.hasNormal()) return triangle.getNormal();
    const TriangleCorners corners = cornersOf(geometry.getVertexDataRef(), triangle);
    return Toolboxhelpers::createNormal(corners[0], corners[1], corners[2]);
}

} // namespace

std::array<Vector3, 8> CollisionHandler::boxCornersOf(MODEL::Object& object, BASE::Geometry& geometry) {
    const Vector3 bounds[2] = {geometry.getMin(), geometry.getMax()};
    std::array<Vector3, 8> corners;
    std::transform(std::begin(BOX_CORNERS), std::end(BOX_CORNERS), corners.begin(), [&](const auto& corner) {
        const auto& [x, y, z] = corner;
        return object.getWorldMatrix() * Vector3(bounds[x].x(), bounds[y].y(), bounds[z].z());
    });
    return corners;
}

void CollisionHandler::setupCDBox(CDBox* box, SmartPtr<MODEL::Object> object,
                                  SmartPtr<BASE::Geometry> geometry) {
    const Matrix4x4 world = object->getWorldMatrix();
    box->corners = boxCornersOf(*object, *geometry);
    box->centre = mean(box->corners);

    if (!box->faces[0]) {
        const SmartPtr<BASE::Geometry> nothing = new BASE::Geometry;
        for (CDPlane*& face : box->faces)
            face = new CDPlane(nothing);
    }
    for (unsigned int i = 0; i < 6; ++i) {
        CDPlane& face = *box->faces[i];
        for (unsigned int k = 0; k < 4; ++k)
            face.corners[k] = box->corners[BOX_FACES[i][k]];
        face.centre = (face.corners[0] + face.corners[2]) * 0.5f;
        face.normal = Toolboxhelpers::createNormal(face.corners[0], face.corners[1], face.corners[3]);
    }

    setFrame(world, box->worldMatrix, box->inverseWorldMatrix, box->worldNormalMatrix,
             box->inverseWorldNormalMatrix);
    BASE::BaseObject* const parent = object->getParent();
    auto* const parentNode = dynamic_cast<BASE::Node*>(parent);
    setFrame(parentNode ? parentNode->getWorldMatrix() : Matrix4x4(), box->parentWorldMatrix,
             box->parentInverseWorldMatrix, box->parentWorldNormalMatrix, box->parentInverseNormalMatrix);
    box->onPlane = parent && parent->isExactlyClass(&MODEL::Plane::ms_kRTTI);
    if (box->onPlane) box->parentPlaneNormal = (box->parentWorldNormalMatrix * Vector3(0, 1, 0)).normalized();
}

void CollisionHandler::setupCDPlane(CDPlane* cdPlane, SmartPtr<MODEL::Plane> plane,
                                    SmartPtr<BASE::Geometry> geometry) {
    setFrame(plane->getWorldMatrix(), cdPlane->worldMatrix, cdPlane->inverseWorldMatrix,
             cdPlane->worldNormalMatrix, cdPlane->inverseWorldNormalMatrix);
    cdPlane->normal = (cdPlane->worldNormalMatrix * normalOf(*geometry)).normalized();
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
