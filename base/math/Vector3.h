#pragma once

#include "base/math/VectorOperations.h"

namespace Brenlix::BASE {

class Matrix3x3;
class Matrix4x4;
class Vector2;
class Vector4;

/// A point or direction in space.
class Vector3 : public VectorOperations<Vector3, 3> {
public:
    Vector3() = default;
    Vector3(const float& x, const float& y, const float& z) {
        setX(x);
        setY(y);
        setZ(z);
    }
    explicit Vector3(const Vector2& point); ///< homogeneous: (x, y, 1)
    explicit Vector3(const Vector4& point); ///< homogeneous: (x / w, y / w, z / w)

    const float& z() const { return m_components[2]; }
    void setZ(const float& z) { m_components[2] = z; }
    void set(const float& x, const float& y, const float& z) { *this = Vector3(x, y, z); }

    Vector3 cross(const Vector3& other) const {
        return Vector3(y() * other.z() - z() * other.y(), z() * other.x() - x() * other.z(),
                       x() * other.y() - y() * other.x());
    }

    /// A `Matrix4x4` takes the vector as a point and may move it. `transformInv` applies the inverse, or
    /// the matrix itself when it has none.
    const Vector3& transform(const Matrix3x3& matrix);
    const Vector3& transform(const Matrix4x4& matrix);
    const Vector3& transformInv(const Matrix3x3& matrix);
    const Vector3& transformInv(const Matrix4x4& matrix);
};

} // namespace Brenlix::BASE
