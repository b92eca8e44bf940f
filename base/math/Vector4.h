#pragma once

#include "base/math/VectorOperations.h"

namespace Brenlix::BASE {

class Matrix4x4;
class Vector3;

/// A point or direction in homogeneous coordinates.
class Vector4 : public VectorOperations<Vector4, 4> {
public:
    Vector4() = default;
    Vector4(const float& x, const float& y, const float& z, const float& w) {
        setX(x);
        setY(y);
        setZ(z);
        setW(w);
    }
    explicit Vector4(const Vector3& point); ///< (x, y, z, 1)

    const float& z() const { return m_components[2]; }
    const float& w() const { return m_components[3]; }
    void setZ(const float& z) { m_components[2] = z; }
    void setW(const float& w) { m_components[3] = w; }
    void set(const float& x, const float& y, const float& z, const float& w) { *this = Vector4(x, y, z, w); }

    const Vector4& transform(const Matrix4x4& matrix);
};

} // namespace Brenlix::BASE
