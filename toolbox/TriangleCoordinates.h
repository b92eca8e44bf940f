#pragma once

#include "base/mesh/VertexDataRef.h"

#include <array>

namespace Brenlix::TOOLBOX {

using TriangleCorners = std::array<BASE::Vector3, 3>;

template<typename Triangle>
TriangleCorners cornersOf(const BASE::VertexDataRef& vertices, const Triangle& triangle) {
    const auto corner = [&](unsigned int k) {
        return vertices.getVertexRef(triangle.getIndex(k)).getPoint();
    };
    return {corner(0), corner(1), corner(2)};
}

/// Where a point lies on a triangle, or straight above or below it: how far along the edges from the first
/// corner to the third and to the second, as parts of their lengths. Neither is a number when the triangle
/// has no area.
struct TriangleCoordinates {
    TriangleCoordinates(const TriangleCorners& corners, const BASE::Vector3& point) {
        const BASE::Vector3 edge0 = corners[2] - corners[0];
        const BASE::Vector3 edge1 = corners[1] - corners[0];
        const BASE::Vector3 offset = point - corners[0];
        const double dot00 = edge0 * edge0;
        const double dot01 = edge0 * edge1;
        const double dot02 = edge0 * offset;
        const double dot11 = edge1 * edge1;
        const double dot12 = edge1 * offset;

        const double k = 1.0 / (dot00 * dot11 - dot01 * dot01);
        toThird = (dot11 * dot02 - dot01 * dot12) * k;
        toSecond = (dot00 * dot12 - dot01 * dot02) * k;
    }

    double toThird;
    double toSecond;
};

} // namespace Brenlix::TOOLBOX
