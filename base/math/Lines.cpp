#include "base/math/Line2.h"
#include "base/math/Line3.h"

namespace Brenlix::BASE {

// Both work in double precision: where lines of 100 metres cross, floats would be off by more than the
// tolerance.

bool Line2::crosses(const Line2& other, Vector2& point) const {
    const double x = double(m_end.x()) - m_start.x(), y = double(m_end.y()) - m_start.y();
    const double otherX = double(other.m_end.x()) - other.m_start.x();
    const double otherY = double(other.m_end.y()) - other.m_start.y();
    const double determinant = x * otherY - y * otherX;
    if (!(std::abs(determinant) >= TOLERANCE)) return false;

    const double offsetX = double(other.m_start.x()) - m_start.x();
    const double offsetY = double(other.m_start.y()) - m_start.y();
    const double along = (offsetX * otherY - offsetY * otherX) / determinant;
    point.set(static_cast<float>(m_start.x() + x * along), static_cast<float>(m_start.y() + y * along));
    return true;
}

bool Line3::crosses(const Line3& other, Vector3& point) const {
    const auto cross = [](const double* a, const double* b, double* result) {
        for (int i = 0; i < 3; ++i)
            result[i] = a[(i + 1) % 3] * b[(i + 2) % 3] - a[(i + 2) % 3] * b[(i + 1) % 3];
    };
    const auto dot = [](const double* a, const double* b) { return a[0] * b[0] + a[1] * b[1] + a[2] * b[2]; };

    double offset[3], perpendicular[3], aside[3];
    for (unsigned i = 0; i < 3; ++i)
        offset[i] = double(other.m_start[i]) - m_start[i];
    cross(m_normal, other.m_normal, perpendicular);
    const double squared = dot(perpendicular, perpendicular);
    if (!(squared > 0.0) || !(std::abs(dot(offset, perpendicular)) <= TOLERANCE)) return false;

    cross(offset, other.m_normal, aside);
    const double along = dot(aside, perpendicular) / squared;
    for (unsigned i = 0; i < 3; ++i)
        point[i] = static_cast<float>(m_start[i] + m_normal[i] * along);
    return true;
}

} // namespace Brenlix::BASE
