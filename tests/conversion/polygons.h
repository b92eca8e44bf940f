#pragma once

#include "conversion/geometry/Polygon2d.h"

#include <random>

namespace Brenlix::TESTS {

using Points = std::vector<BASE::Vector2>;
using Contours = std::vector<Points>;

inline CONVERSION::Polygon2d polygonOf(const Contours& contours) {
    CONVERSION::Polygon2d polygon;
    for (const Points& contour : contours) {
        for (const BASE::Vector2& point : contour)
            polygon.addVertex(point);
        polygon.addContour(int(contour.size()));
    }
    return polygon;
}

inline Contours contoursOf(const CONVERSION::Polygon2d& polygon) {
    Contours contours;
    for (const auto& contour : polygon.contours())
        contours.emplace_back(&polygon.vertex(contour.first), &polygon.vertex(contour.first) + contour.size);
    return contours;
}

inline Points square(float x, float y, float side) {
    return {{x, y}, {x + side, y}, {x + side, y + side}, {x, y + side}};
}

inline Points reversed(const Points& points) {
    return {points.rbegin(), points.rend()};
}

/// A jagged contour that keeps between half the radius and the whole one. Its coordinates are whole numbers,
/// so that many vertices are at the same height or in line.
inline Points star(const BASE::Vector2& centre, float radius, int size, std::mt19937& random) {
    Points points;
    for (int i = 0; i < size; ++i) {
        const double angle = 2 * M_PI * i / size, reach = radius * (50 + random() % 51) / 100;
        points.push_back(
            centre + BASE::Vector2(std::round(reach * std::cos(angle)), std::round(reach * std::sin(angle))));
    }
    return points;
}

} // namespace Brenlix::TESTS
