#include "base/math/Circle2.h"

#include <cmath>

namespace Brenlix::BASE {

namespace {

constexpr float TOLERANCE = 0.001f;

/// Three points whose sides enclose an angle with a smaller sine lie on one line, as far as floats tell.
constexpr double SMALLEST_SINE = 1e-6;

bool areEqual(float a, float b) {
    return std::abs(a - b) <= TOLERANCE;
}

bool areEqual(const Vector2& a, const Vector2& b) {
    return areEqual(a.x(), b.x()) && areEqual(a.y(), b.y());
}

} // namespace

Circle2::Circle2(const Vector2& a, const Vector2& b, const Vector2& c) {
    if (a == b || b == c || c == a || b - a == c - b) return;

    // In the frame of `a` the centre has the same distance from the origin, (bx, by) and (cx, cy).
    const double bx = double(b.x()) - a.x(), by = double(b.y()) - a.y();
    const double cx = double(c.x()) - a.x(), cy = double(c.y()) - a.y();
    const double bb = bx * bx + by * by, cc = cx * cx + cy * cy;
    const double cross = bx * cy - by * cx;
    if (std::abs(cross) < SMALLEST_SINE * std::sqrt(bb * cc)) return;
    const double x = (cy * bb - by * cc) / (2.0 * cross);
    const double y = (bx * cc - cx * bb) / (2.0 * cross);
    m_position.set(static_cast<float>(a.x() + x), static_cast<float>(a.y() + y));
    m_radius = static_cast<float>(std::hypot(x, y));
}

bool Circle2::operator==(const Circle2& other) const {
    return areEqual(m_position, other.m_position) && areEqual(m_radius, other.m_radius);
}

E_CircleIntersectionResult Circle2::intersecets(const Circle2& other) const {
    if (*this == other) return E_CIR_EQUAL;
    if (areEqual(m_position, other.m_position)) return E_CIR_APART;
    const float distance = m_position.distance(other.m_position);
    const float difference = std::abs(m_radius - other.m_radius);
    const float sum = m_radius + other.m_radius;
    if (areEqual(distance, difference) || areEqual(distance, sum)) return E_CIR_TOUCH;
    return distance > sum || distance < difference ? E_CIR_APART : E_CIR_CROSS;
}

std::vector<Vector2> Circle2::intersect(const Circle2& other, E_CircleIntersectionResult& result) const {
    result = intersecets(other);
    if (result == E_CIR_APART || result == E_CIR_EQUAL) return {};

    // Seen from the other centre, the common points lie `along` the line to this centre and `aside` of it.
    const double dx = double(m_position.x()) - other.m_position.x();
    const double dy = double(m_position.y()) - other.m_position.y();
    const double distance = std::hypot(dx, dy);
    const double ownRadius = m_radius, otherRadius = other.m_radius;
    const double along =
        (otherRadius * otherRadius - ownRadius * ownRadius + distance * distance) / (2.0 * distance);
    const auto point = [&](double aside) {
        return Vector2(static_cast<float>(other.m_position.x() + (along * dx - aside * dy) / distance),
                       static_cast<float>(other.m_position.y() + (along * dy + aside * dx) / distance));
    };
    if (result == E_CIR_TOUCH) return {point(0.0)};
    const double aside = std::sqrt(otherRadius * otherRadius - along * along);
    return {point(aside), point(-aside)};
}

} // namespace Brenlix::BASE
