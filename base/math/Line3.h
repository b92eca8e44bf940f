#pragma once

#include "base/math/LineOperations.h"
#include "base/math/Vector3.h"

namespace Brenlix::BASE {

/// A line segment in space.
class Line3 : public LineOperations<Line3, Vector3, 3> {
public:
    Line3() = default;
    Line3(const Vector3& start, const Vector3& end) : LineOperations(start, end) {}
    /// From `start` on, `length` times the direction as it comes.
    Line3(const Vector3& start, const Vector3& direction, const float& length)
        : Line3(start, start + direction * length) {}

    const Line3& transform(const Matrix4x4& matrix) { return transformPoints(matrix); }

private:
    friend LineOperations;

    /// Where the infinite lines cross; false when they pass each other.
    bool crosses(const Line3& other, Vector3& point) const;
};

} // namespace Brenlix::BASE
