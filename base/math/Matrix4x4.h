#pragma once

#include "base/math/AxisOrder.h"
#include "base/math/Matrix3x3.h"
#include "base/math/Vector4.h"

namespace Brenlix::BASE {

/// A transform of space in homogeneous coordinates. Its rotations take degrees, unlike that of `Matrix3x3`.
class Matrix4x4 : public MatrixOperations<Matrix4x4, Vector4, 4> {
public:
    static const Matrix4x4 IDENTITY, ZERO, INV_X, INV_Y, INV_Z, SWAP_XY, SWAP_XZ, SWAP_YZ;

    constexpr Matrix4x4() : Matrix4x4(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1) {}
    constexpr Matrix4x4(const double& m00, const double& m01, const double& m02, const double& m03,
                        const double& m10, const double& m11, const double& m12, const double& m13,
                        const double& m20, const double& m21, const double& m22, const double& m23,
                        const double& m30, const double& m31, const double& m32, const double& m33)
        : MatrixOperations({m00, m01, m02, m03, m10, m11, m12, m13, m20, m21, m22, m23, m30, m31, m32, m33}) {
    }
    Matrix4x4(const double& first, const double& second, const double& third) {
        loadRotate(first, second, third);
    }
    explicit Matrix4x4(const Matrix3x3& block); ///< turns and stretches like `block`, moves nothing
    explicit Matrix4x4(const Scaling& scaling) {
        loadScale(scaling.xScale(), scaling.yScale(), scaling.zScale());
    }
    explicit Matrix4x4(const Translation& translation) {
        loadTranslate(translation.xTrans(), translation.yTrans(), translation.zTrans());
    }

    /// Right-handed turns about one axis.
    void loadRotateX(const double& degrees);
    void loadRotateY(const double& degrees);
    void loadRotateZ(const double& degrees);

    /// The same turn as a `Rotation` of these angles and this order; no turn for an invalid order.
    void loadAxisRotation(const double& first, const double& second, const double& third,
                          const E_AXISORDER& order);
    void loadRotate(const double& first, const double& second, const double& third) {
        loadAxisRotation(first, second, third, E_AO_XYZ);
    }
    void loadScale(const double& x, const double& y, const double& z) {
        *this = Matrix4x4(x, 0, 0, 0, 0, y, 0, 0, 0, 0, z, 0, 0, 0, 0, 1);
    }
    void loadTranslate(const double& x, const double& y, const double& z) {
        *this = Matrix4x4(1, 0, 0, x, 0, 1, 0, y, 0, 0, 1, z, 0, 0, 0, 1);
    }

    using MatrixOperations::operator*;
    /// Takes the vector as the point (x, y, z, 1); the fourth component of the result is dropped.
    Vector3 operator*(const Vector3& point) const {
        const auto product = [&, this](unsigned int r) {
            const Matrix4x4& m = *this;
            return static_cast<float>(m(r, 0) * point.x() + m(r, 1) * point.y() + m(r, 2) * point.z() +
                                      m(r, 3));
        };
        return Vector3(product(0), product(1), product(2));
    }

    Matrix3x3 upperLeftMatrix3x3() const;

    /// These two carry normals to where the matrix carries the surface.
    Matrix3x3 normalMatrix3x3() const;
    Matrix4x4 normalMatrix4x4() const;

    double determinant() const { return det(*this); }
    bool invertable() const;
    bool invert(); ///< false, and nothing changes, when there is no inverse

protected:
    bool isAffine() const; ///< the last row is (0, 0, 0, 1)

    static double det(const Matrix4x4& matrix);
    static double detAffine(const Matrix4x4& matrix);

    /// Both answer false, and change nothing, when there is no inverse.
    bool inverse(Matrix4x4& result) const;
    static bool inverseAffine(Matrix4x4& matrix);
};

} // namespace Brenlix::BASE
