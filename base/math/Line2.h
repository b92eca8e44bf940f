#pragma once

#include "base/math/LineOperations.h"
#include "base/math/Vector2.h"

namespace Brenlix::BASE {

/// A line segment in the plane.
class Line2 : public LineOperations<Line2, Vector2, 2> {
public:
    Line2() = default;
    Line2(const Vector2& start, const Vector2& end) : LineOperations(start, end) {}
    /// From `start` on, `length` times the direction as it comes.
    Line2(const Vector2& start, const Vector2& direction, const float& length)
        : Line2(start, start + direction * length) {}

    const Line2& transform(const Matrix3x3& matrix) { return transformPoints(matrix); }

private:
    friend LineOperations;

    /// Where the infinite lines cross; false when they are too short or too parallel to tell.
    bool crosses(const Line2& other, Vector2& point) const;
};

} // namespace Brenlix::BASE
