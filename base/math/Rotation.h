#pragma once

#include "base/math/AxisOrder.h"

namespace Brenlix::BASE {

class Matrix3x3;
class Matrix4x4;

/// An orientation as it is stored and edited: three angles in degrees and the axes they turn about.
///
/// Two rotations are equal when they turn an object to the same orientation, whatever their angles and
/// orders are. Sums, products and `neg` act on the angles, not on the orientation.
class Rotation {
public:
    Rotation() : Rotation(E_AO_YXY, 0, 0, 0) {}
    /// An invalid order counts as X, Y, Z.
    Rotation(const E_AXISORDER& order, const double& first, const double& second, const double& third)
        : m_angles{first, second, third}, m_order(isAxisOrder(order) ? order : E_AO_XYZ) {}

    const double& firstRot() const { return m_angles[0]; }
    const double& secondRot() const { return m_angles[1]; }
    const double& thirdRot() const { return m_angles[2]; }
    const E_AXISORDER& getAxisOrder() const { return m_order; }

    /// The index is not checked.
    const double& operator[](const int& index) const { return m_angles[index]; }
    double& operator[](const int& index) { return m_angles[index]; }

    void set(const double& first, const double& second, const double& third) {
        *this = Rotation(m_order, first, second, third);
    }
    void setFirstRot(const double& degrees) { m_angles[0] = degrees; }
    void setSecondRot(const double& degrees) { m_angles[1] = degrees; }
    void setThirdRot(const double& degrees) { m_angles[2] = degrees; }

    /// These set an angle as it is measured in another order. The rotation keeps its own order, so that all
    /// of its angles may change. An invalid order changes nothing.
    void setFirstRot(const E_AXISORDER& order, const double& degrees) { setAngle(order, 0, degrees); }
    void setSecondRot(const E_AXISORDER& order, const double& degrees) { setAngle(order, 1, degrees); }
    void setThirdRot(const E_AXISORDER& order, const double& degrees) { setAngle(order, 2, degrees); }

    /// The same orientation in another order; an invalid one changes nothing.
    void convertToAxisOrder(const E_AXISORDER& order);

    bool operator==(const Rotation& other) const;
    bool operator!=(const Rotation& other) const { return !(*this == other); }

    /// Angles of another order are not added or subtracted.
    const Rotation& operator+=(const Rotation& other);
    const Rotation& operator-=(const Rotation& other) { return *this += other * -1.0; }
    const Rotation& operator*=(const double& factor);
    Rotation operator+(const Rotation& other) const { return Rotation(*this) += other; }
    Rotation operator-(const Rotation& other) const { return Rotation(*this) -= other; }
    Rotation operator*(const double& factor) const { return Rotation(*this) *= factor; }
    void neg() { *this *= -1.0; }

private:
    void setAngle(E_AXISORDER order, int index, double degrees);

    double m_angles[3];
    E_AXISORDER m_order;
};

/// The turn of the plane by the first angle, taken in RADIANS, times the matrix.
Matrix3x3 operator*(const Rotation& rotation, const Matrix3x3& matrix);

/// The turn by the three angles about X, Y and Z, whatever the rotation's own order is, times the matrix.
/// `Quaternion(rotation).toMatrix4x4()` respects the order.
Matrix4x4 operator*(const Rotation& rotation, const Matrix4x4& matrix);

} // namespace Brenlix::BASE
