#pragma once

#include "base/math/Matrix4x4.h"
#include "base/math/Rotation.h"

namespace Brenlix::BASE {

/// An orientation that can be combined, compared and re-expressed: a + bi + cj + dk, where a is the cosine of
/// half the angle and (b, c, d) lies along the axis. Angles are degrees.
///
/// q and -q are the same orientation and compare equal. Apart from products, which normalise their right
/// operand, nothing normalises by itself.
class Quaternion {
public:
    static constexpr double EQUALITY_TOLERANCE = 1e-7;

    Quaternion() : Quaternion(1, 0, 0, 0) {}
    Quaternion(const double& a, const double& b, const double& c, const double& d) : m_parts{a, b, c, d} {}
    explicit Quaternion(const Vector4& parts) : Quaternion(parts.x(), parts.y(), parts.z(), parts.w()) {}
    Quaternion(const Rotation& rotation) { loadFromRotation(rotation); }

    double getA() const { return m_parts[0]; }
    double getB() const { return m_parts[1]; }
    double getC() const { return m_parts[2]; }
    double getD() const { return m_parts[3]; }
    void setA(const double& a) { m_parts[0] = a; }
    void setB(const double& b) { m_parts[1] = b; }
    void setC(const double& c) { m_parts[2] = c; }
    void setD(const double& d) { m_parts[3] = d; }

    bool operator==(const Quaternion& other) const;
    bool operator!=(const Quaternion& other) const { return !(*this == other); }

    /// a * b turns by b first, then by a.
    friend Quaternion operator*(const Quaternion& left, const Quaternion& right);
    friend Quaternion operator+(const Quaternion& left, const Quaternion& right);
    friend Quaternion operator-(const Quaternion& left, const Quaternion& right) {
        return left + right.negated();
    }
    const Quaternion& operator*=(const Quaternion& other) { return *this = *this * other; }
    const Quaternion& operator+=(const Quaternion& other) { return *this = *this + other; }
    const Quaternion& operator-=(const Quaternion& other) { return *this = *this - other; }

    Quaternion& conjugate() { return *this = conjugated(); }
    Quaternion conjugated() const { return Quaternion(getA(), -getB(), -getC(), -getD()); }
    Quaternion& negate() { return *this = negated(); }
    Quaternion negated() const { return Quaternion(-getA(), -getB(), -getC(), -getD()); }
    double lenght() const;
    Quaternion& normalize() { return *this = normalized(); }
    Quaternion normalized() const;

    Quaternion& loadFromAngleAxis(const double& degrees, const double& x, const double& y, const double& z);
    Quaternion& loadFromAngleAxis(const double& degrees, const Vector3& axis);
    /// No turn for an invalid order.
    Quaternion& loadFromAxisOrder(const E_AXISORDER& order, const double& first, const double& second,
                                  const double& third);
    Quaternion& loadFromRotation(const Rotation& rotation);
    Quaternion& loadFromRotationMatrix3x3(const Matrix3x3& matrix);
    Quaternion& loadFromRotationMatrix4x4(const Matrix4x4& matrix);

    static Quaternion fromAngleAxis(const double& degrees, const double& x, const double& y,
                                    const double& z) {
        return Quaternion().loadFromAngleAxis(degrees, x, y, z);
    }
    static Quaternion fromAngleAxis(const double& degrees, const Vector3& axis) {
        return Quaternion().loadFromAngleAxis(degrees, axis);
    }
    static Quaternion fromAxisOrder(const E_AXISORDER& order, const double& first, const double& second,
                                    const double& third) {
        return Quaternion().loadFromAxisOrder(order, first, second, third);
    }
    static Quaternion fromRotation(const Rotation& rotation) { return Quaternion(rotation); }
    static Quaternion fromRotationMatrix3x3(const Matrix3x3& matrix) {
        return Quaternion().loadFromRotationMatrix3x3(matrix);
    }
    static Quaternion fromRotationMatrix4x4(const Matrix4x4& matrix) {
        return Quaternion().loadFromRotationMatrix4x4(matrix);
    }

    /// The angles that give this orientation in an order; 0 for an invalid one. The first and the third lie
    /// in
    /// (-180, 180], the second in [-90, 90], or in [0, 180] where the first axis is also the third. Where the
    /// second angle brings the first and the third axis together, the first angle is 0.
    Rotation getAxisRotation(const E_AXISORDER& order) const;
    double getPsiAxisRotation(const E_AXISORDER& order) const { return getAxisRotation(order).firstRot(); }
    double getThetaAxisRotation(const E_AXISORDER& order) const { return getAxisRotation(order).secondRot(); }
    double getPhiAxisRotation(const E_AXISORDER& order) const { return getAxisRotation(order).thirdRot(); }

    Vector3 rotate(const Vector3& vector) const { return toMatrix3x3() * vector; }
    Matrix3x3 toMatrix3x3() const;
    Matrix4x4 toMatrix4x4() const;

private:
    double m_parts[4];
};

} // namespace Brenlix::BASE
