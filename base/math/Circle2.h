#pragma once

#include "base/math/Vector2.h"

#include <vector>

namespace Brenlix::BASE {

enum E_CircleIntersectionResult : int {
    E_CIR_APART = 1, ///< no common point: side by side, or one inside the other
    E_CIR_TOUCH = 2, ///< one common point, from outside or inside
    E_CIR_CROSS = 3, ///< two common points
    E_CIR_EQUAL = 4
};

/// A circle in the plane. Circles and what they have in common are compared within 0.001.
class Circle2 {
public:
    Circle2() = default; ///< radius 1 around the origin
    explicit Circle2(const float& radius) : m_radius(radius) {}
    Circle2(const Vector2& position, const float& radius) : m_position(position), m_radius(radius) {}
    /// Through three points. When two of them coincide, when they lie on one line and when `b` lies halfway
    /// between the others, the result is the default circle.
    Circle2(const Vector2& a, const Vector2& b, const Vector2& c);

    bool operator==(const Circle2& other) const;
    bool operator!=(const Circle2& other) const { return !(*this == other); }

    const Vector2& getPosition() const { return m_position; }
    const float& getRadius() const { return m_radius; }
    void setPosition(const Vector2& position) { m_position = position; }
    void setRadius(const float& radius) { m_radius = radius; }

    E_CircleIntersectionResult intersecets(const Circle2& other) const;

    /// The common points: none for equal circles, one or two for those that touch or cross.
    std::vector<Vector2> intersect(const Circle2& other, E_CircleIntersectionResult& result) const;

private:
    Vector2 m_position;
    float m_radius = 1.0f;
};

} // namespace Brenlix::BASE
