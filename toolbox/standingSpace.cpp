#include "toolbox/standingSpace.h"

#include "model/Object.h"

#include <algorithm>
#include <cmath>

namespace Brenlix::TOOLBOX {

using BASE::Vector3;

namespace {

// Centimetres.
constexpr float UNEVEN = 0.1f;
constexpr double BUMP = 10; ///< what rises less can be stood on, as a made bed

/// Tells where the line through the point along this axis meets the mesh, as positions on the axis.
template<typename Function>
void crossMesh(BASE::Geometry& mesh, unsigned int axis, const Vector3& point, const Function& meet) {
    constexpr double EDGE_TOLERANCE = 1e-6; // where two triangles join, one at least is met
    const unsigned int u = (axis + 1) % 3, v = (axis + 2) % 3;
    const auto cross = [u, v](const Vector3& a, const Vector3& b) {
        return double(a[u]) * b[v] - double(a[v]) * b[u];
    };
    const BASE::VertexDataRef vertices = mesh.getVertexDataRef();
    const BASE::TriangleDataRef triangles = mesh.getTriangleDataRef();
    for (unsigned int i = 0; i < triangles.getNumTriangles(); ++i) {
        const auto corner = [&, triangle = triangles.getTriangleRef(i)](unsigned int k) {
            return vertices.getVertexRef(triangle.getIndex(k)).getPoint();
        };
        const Vector3 start = corner(0), first = corner(1) - start, second = corner(2) - start;
        const double area = cross(first, second);
        if (area == 0) continue; // it lies along the line
        const double alongFirst = cross(point - start, second) / area;
        const double alongSecond = cross(first, point - start) / area;
        if (std::min({alongFirst, alongSecond, 1 - alongFirst - alongSecond}) > -EDGE_TOLERANCE)
            meet(static_cast<float>(start[axis] + alongFirst * first[axis] + alongSecond * second[axis]));
    }
    for (const SmartPtr<BASE::Geometry>& part : mesh.getAllChildGeometries())
        crossMesh(*part, axis, point, meet);
}

} // namespace

StandingSpace findStandingSpace(MODEL::Object& thing, MODEL::Object& carrier) {
    BASE::Geometry& mesh = *carrier.getGeometry();
    StandingSpace space{mesh.getMin(), mesh.getMax()};
    Vector3 middle = (thing.getNodeMin() + thing.getNodeMax()) / 2;

    // What it is sunk into carries it, too, as a worktop does with a basin.
    const float top = thing.getNodeMax().y() + UNEVEN;
    float board = -FLOAT_INF;
    crossMesh(mesh, 1, middle, [&](float height) {
        if (height < top) board = std::max(board, height);
    });
    space.min.setY(std::isfinite(board) ? board : space.max.y());

    middle.setY(space.min.y() + static_cast<float>(BUMP / carrier.getScaling().yScale()));
    for (const unsigned int axis : {0, 2})
        crossMesh(mesh, axis, middle, [&](float side) {
            if (side < middle[axis])
                space.min[axis] = std::max(space.min[axis], side);
            else
                space.max[axis] = std::min(space.max[axis], side);
        });
    return space;
}

} // namespace Brenlix::TOOLBOX
