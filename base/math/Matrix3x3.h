#pragma once

#include "base/math/MatrixOperations.h"
#include "base/math/Vector2.h"

namespace Brenlix::BASE {

/// A transform of the construction plane in homogeneous coordinates, or the turning and stretching part of a
/// transform of space. Its rotation takes radians, unlike those of `Matrix4x4`.
class Matrix3x3 : public MatrixOperations<Matrix3x3, Vector3, 3> {
public:
    static const Matrix3x3 IDENTITY, ZERO, INV_X, INV_Y, SWAP_XY;

    constexpr Matrix3x3() : Matrix3x3(1, 0, 0, 0, 1, 0, 0, 0, 1) {}
    constexpr Matrix3x3(const double& m00, const double& m01, const double& m02, const double& m10,
                        const double& m11, const double& m12, const double& m20, const double& m21,
                        const double& m22)
        : MatrixOperations({m00, m01, m02, m10, m11, m12, m20, m21, m22}) {}
    explicit Matrix3x3(const double& radians) { loadRotate(radians); }
    explicit Matrix3x3(const Scaling& scaling) { loadScale(scaling.xScale(), scaling.yScale()); }
    explicit Matrix3x3(const Translation& translation) {
        loadTranslate(translation.xTrans(), translation.yTrans());
    }

    void loadRotate(const double& radians); ///< counter-clockwise
    void loadScale(const double& x, const double& y) { *this = Matrix3x3(x, 0, 0, 0, y, 0, 0, 0, 1); }
    void loadTranslate(const double& x, const double& y) { *this = Matrix3x3(1, 0, x, 0, 1, y, 0, 0, 1); }

    using MatrixOperations::operator*;
    /// Takes the vector as the point (x, y, 1); the third component of the result is dropped.
    Vector2 operator*(const Vector2& point) const;

    double determinant() const;
    bool invert(); ///< false, and nothing changes, when there is no inverse

private:
    /// The signed determinant of what is left without this row and this column.
    double cofactor(unsigned int row, unsigned int column) const;
};

} // namespace Brenlix::BASE
