#include "toolbox/GeometryToolbox.h"

#include "base/materials/Material.h"
#include "base/scene/Geometry.h"
#include "model/WallPoint.h"
#include "toolbox/TriangleCoordinates.h"

namespace Brenlix::TOOLBOX {

using BASE::Vector2;
using BASE::Vector3;

namespace {

/// How far beyond its edges a point still counts as on a triangle, as a part of the triangle's size.
constexpr double EDGE_TOLERANCE = 1e-4;

/// A positive `margin` widens the triangle on all sides. A triangle without area contains nothing.
bool contains(const TriangleCorners& corners, const Vector3& point, double margin) {
    const TriangleCoordinates place(corners, point);
    return place.toThird > -margin && place.toSecond > -margin &&
           place.toThird + place.toSecond < 1.0 + margin;
}

Vector3 normalOf(const TriangleCorners& corners) {
    return (corners[1] - corners[0]).cross(corners[2] - corners[0]).normalized();
}

Vector3 firstNormal(const BASE::VertexDataRef& vertices, const BASE::TriangleDataRef& triangles) {
    if (vertices.getVertexRef(0).hasNormal()) return vertices.getVertexRef(0).getNormal();
    const BASE::TriangleRef triangle = triangles.getTriangleRef(0);
    return triangle.hasNormal() ? triangle.getNormal() : normalOf(cornersOf(vertices, triangle));
}

} // namespace

GeometryToolbox* GeometryToolbox::getInstance() {
    static auto* const instance = new GeometryToolbox;
    return instance;
}

void GeometryToolbox::updateGeometryMaterialTexcoords(SmartPtr<BASE::Geometry> geometry,
                                                      SmartPtr<BASE::Material> material) {
    if (!geometry || !material) return;
    const double width = material->getFixedBaseWidth();
    const double height = material->getFixedBaseHeight();
    if (!(width > 0.0 && height > 0.0)) return;

    BASE::VertexDataRef data = geometry->getVertexDataRef();
    const BASE::TriangleDataRef triangles = geometry->getTriangleDataRef();
    if (data.getNumVertices() == 0 || triangles.getNumTriangles() == 0) return;

    const double direction = firstNormal(data, triangles).y() < 0.0f ? -1.0 : 1.0;
    std::vector<BASE::Vertex> vertices = data.getVertices();
    // The texture starts at the frame's origin unless the surface reaches beyond it. Textures that users have
    // laid out depend on it.
    Vector3 origin;
    for (const BASE::Vertex& vertex : vertices)
        origin.setMinimum(vertex.getPoint());
    for (BASE::Vertex& vertex : vertices) {
        const Vector3& point = vertex.getPoint();
        const double u = direction * (point.x() - origin.x()) / width;
        const double v = direction * (point.z() - origin.z()) / height;
        vertex.setTextureCoordinates({Vector2(static_cast<float>(u), static_cast<float>(v))});
    }
    data.setVertices(vertices);
}

Vector3 GeometryToolbox::getNormalFromPointOnGeometry(const Vector3& point,
                                                      SmartPtr<BASE::Geometry> geometry) {
    if (!geometry) return Vector3();
    const BASE::VertexDataRef vertices = geometry->getVertexDataRef();
    const BASE::TriangleDataRef triangles = geometry->getTriangleDataRef();
    // Edges count only when nothing else was hit: then the point lies between two triangles.
    for (const double margin : {0.0, EDGE_TOLERANCE}) {
        for (unsigned int i = 0; i < triangles.getNumTriangles(); ++i) {
            const BASE::TriangleRef triangle = triangles.getTriangleRef(i);
            const TriangleCorners corners = cornersOf(vertices, triangle);
            if (contains(corners, point, margin))
                return triangle.hasNormal() ? triangle.getNormal() : normalOf(corners);
        }
    }
    return Vector3();
}

bool GeometryToolbox::pointInsideTriangle(SmartPtr<BASE::Geometry> geometry, const BASE::Triangle& triangle,
                                          const Vector3& point) {
    return geometry && contains(cornersOf(geometry->getVertexDataRef(), triangle), point, 0.0);
}

void GeometryToolbox::buildONBFromNormal(Vector3 normal, Vector3& firstTangent, Vector3& unitNormal,
                                         Vector3& secondTangent) {
    const Vector3 n = normal.normalized();
    const auto unitCross = [](const Vector3& a, const Vector3& b) { return a.cross(b).normalized(); };
    const auto dominates = [&normal](unsigned int axis) {
        const float size = std::abs(normal[axis]);
        return size > std::abs(normal[(axis + 1) % 3]) && size > std::abs(normal[(axis + 2) % 3]);
    };

    unitNormal = n;
    if (dominates(0)) {
        const Vector3 side = unitCross(n, Vector3(0, 1, 0));
        firstTangent = side.negated();
        secondTangent = unitCross(side, n).negated();
    } else if (dominates(1) && normal.y() < 0) {
        firstTangent = unitCross(n, Vector3(0, 0, 1));
        secondTangent = unitCross(firstTangent, n);
    } else if (dominates(2)) {
        const Vector3 up = unitCross(n, Vector3(1, 0, 0));
        const bool forwards = normal.z() > 0;
        firstTangent = forwards ? unitCross(up, n) : unitCross(up, n).negated();
        secondTangent = forwards ? up.negated() : up;
    } else {
        const Vector3 side = unitCross(n, Vector3(1, 0, 0));
        firstTangent = unitCross(side, n);
        if (normal.x() < 0 && normal.z() < 0) firstTangent.neg();
        secondTangent = side;
        if (normal.x() > 0 && normal.z() > 0) secondTangent.neg();
    }

    // Floors: the texture's axes are the plan's.
    if (normal.x() == 0 && normal.y() == 1 && normal.z() == 0) {
        firstTangent = Vector3(1, 0, 0);
        secondTangent = Vector3(0, 0, 1);
    }
}

gp_Pnt makeOccPointFromVector3(const Vector3& point) {
    return gp_Pnt(point.x(), point.y(), point.z());
}

Vector3 makeVector3FromOccPoint(const gp_Pnt& point) {
    return makeVector3FromOccPointAtHeight(point, point.Y());
}

Vector3 makeVector3FromOccPointAtHeight(const gp_Pnt& point, double height) {
    return Vector3(static_cast<float>(point.X()), static_cast<float>(height), static_cast<float>(point.Z()));
}

gp_Pnt makeOccPointFromWallPoint(SmartPtr<MODEL::WallPoint> wallPoint, double height) {
    const Vector2 position = wallPoint->getPos();
    return gp_Pnt(position.x(), height, position.y());
}

} // namespace Brenlix::TOOLBOX
