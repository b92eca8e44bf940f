#pragma once

#include "base/math/VectorOperations.h"

namespace Brenlix::BASE {

class Matrix3x3;
class Vector3;

/// A point or direction in the plane.
class Vector2 : public VectorOperations<Vector2, 2> {
public:
    Vector2() = default;
    Vector2(const float& x, const float& y) {
        setX(x);
        setY(y);
    }
    explicit Vector2(const Vector3& point); ///< homogeneous: (x / z, y / z)

    void set(const float& x, const float& y) { *this = Vector2(x, y); }

    float cross(const Vector2& other) const { return x() * other.y() - y() * other.x(); }

    /// Turned a quarter turn counter-clockwise.
    Vector2 getOrthogonal() const { return Vector2(-y(), x()); }
    void ortho() { *this = getOrthogonal(); }

    /// As a point: the matrix may move it.
    const Vector2& transform(const Matrix3x3& matrix);
};

} // namespace Brenlix::BASE
