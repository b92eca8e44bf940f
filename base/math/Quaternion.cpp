#include "base/math/Quaternion.h"

#include <QtMath>
#include <algorithm>

namespace Brenlix::BASE {

namespace {

/// A turn of 0 to 360 degrees about an axis.
Quaternion turn(unsigned int axis, double degrees) {
    double direction[3] = {0, 0, 0};
    direction[axis] = 1;
    return Quaternion::fromAngleAxis(degrees, direction[0], direction[1], direction[2]);
}

/// An angle as its sine and cosine, both times the same positive number.
struct Angle {
    Angle(double sine, double cosine) : y(withoutNoise(sine)), x(withoutNoise(cosine)) {}

    bool isUndefined() const { return y == 0 && x == 0; }
    double length() const { return std::hypot(x, y); }
    double degrees() const { return qRadiansToDegrees(std::atan2(y, x)); }

    /// Also makes -0 to 0: the signs of both decide between half a turn to the left and to the right.
    static double withoutNoise(double value) { return std::abs(value) < 1e-10 ? 0.0 : value; }

    double y, x;
};

} // namespace

bool Quaternion::operator==(const Quaternion& other) const {
    const auto same = [](double a, double b) {
        return std::abs(a - b) < EQUALITY_TOLERANCE ||
               (std::abs(a) < EQUALITY_TOLERANCE && std::abs(b) < EQUALITY_TOLERANCE);
    };
    const auto opposite = [same](double a, double b) { return same(a, -b); };
    return std::equal(m_parts, m_parts + 4, other.m_parts, same) ||
           std::equal(m_parts, m_parts + 4, other.m_parts, opposite);
}

Quaternion operator*(const Quaternion& left, const Quaternion& right) {
    const auto& [a1, b1, c1, d1] = left.m_parts;
    const Quaternion unit = right.normalized();
    const auto& [a2, b2, c2, d2] = unit.m_parts;
    return Quaternion(a1 * a2 - b1 * b2 - c1 * c2 - d1 * d2, a1 * b2 + b1 * a2 + c1 * d2 - d1 * c2,
                      a1 * c2 - b1 * d2 + c1 * a2 + d1 * b2, a1 * d2 + b1 * c2 - c1 * b2 + d1 * a2);
}

Quaternion operator+(const Quaternion& left, const Quaternion& right) {
    return Quaternion(left.getA() + right.getA(), left.getB() + right.getB(), left.getC() + right.getC(),
                      left.getD() + right.getD());
}

double Quaternion::lenght() const {
    const auto& [a, b, c, d] = m_parts;
    return std::sqrt(a * a + b * b + c * c + d * d);
}

Quaternion Quaternion::normalized() const {
    const double size = lenght();
    return Quaternion(getA() / size, getB() / size, getC() / size, getD() / size);
}

Quaternion& Quaternion::loadFromAngleAxis(const double& degrees, const double& x, const double& y,
                                          const double& z) {
    double wrapped = std::fmod(degrees, 360.0);
    if (wrapped < 0) wrapped += 360.0;
    const double half = qDegreesToRadians(wrapped) / 2;
    const double factor = std::sin(half) / std::sqrt(x * x + y * y + z * z);
    return *this = Quaternion(std::cos(half), x * factor, y * factor, z * factor);
}

Quaternion& Quaternion::loadFromAngleAxis(const double& degrees, const Vector3& axis) {
    return loadFromAngleAxis(degrees, axis.x(), axis.y(), axis.z());
}

Quaternion& Quaternion::loadFromAxisOrder(const E_AXISORDER& order, const double& first, const double& second,
                                          const double& third) {
    if (!isAxisOrder(order)) return *this = Quaternion();
    const AxisSequence axes = getAxisSequence(order);
    return *this = turn(axes.third, third) * turn(axes.second, second) * turn(axes.first, first);
}

Quaternion& Quaternion::loadFromRotation(const Rotation& rotation) {
    return loadFromAxisOrder(rotation.getAxisOrder(), rotation.firstRot(), rotation.secondRot(),
                             rotation.thirdRot());
}

Quaternion& Quaternion::loadFromRotationMatrix3x3(const Matrix3x3& m) {
    // Four times the squares of a, b, c and d. The largest of them gives the most exact quotients.
    const double squares[] = {1 + m(0, 0) + m(1, 1) + m(2, 2), 1 + m(0, 0) - m(1, 1) - m(2, 2),
                              1 - m(0, 0) + m(1, 1) - m(2, 2), 1 - m(0, 0) - m(1, 1) + m(2, 2)};
    const double* largest =
        std::max_element(squares, squares + 4, [](double a, double b) { return b - a > 1e-10; });
    const double part = std::sqrt(*largest) / 2;
    const double divisor = 4 * part;

    if (largest == squares) {
        return *this = Quaternion(part, (m(2, 1) - m(1, 2)) / divisor, (m(0, 2) - m(2, 0)) / divisor,
                                  (m(1, 0) - m(0, 1)) / divisor);
    }
    const unsigned int i = static_cast<unsigned int>(largest - squares) - 1, j = (i + 1) % 3, k = (i + 2) % 3;
    Quaternion result;
    result.m_parts[0] = (m(k, j) - m(j, k)) / divisor;
    result.m_parts[1 + i] = part;
    result.m_parts[1 + j] = (m(i, j) + m(j, i)) / divisor;
    result.m_parts[1 + k] = (m(i, k) + m(k, i)) / divisor;
    return *this = result;
}

Quaternion& Quaternion::loadFromRotationMatrix4x4(const Matrix4x4& matrix) {
    return loadFromRotationMatrix3x3(matrix.upperLeftMatrix3x3());
}

Rotation Quaternion::getAxisRotation(const E_AXISORDER& order) const {
    if (!isAxisOrder(order)) return Rotation(order, 0, 0, 0);
    const auto [i, j, last] = getAxisSequence(order);
    const unsigned int k = 3 - i - j; // the axis that is neither the first nor the second
    // Where i, j, k run against X, Y, Z, every turn shows the other way in their frame.
    const double sign = (i + 1) % 3 == j ? 1 : -1;
    const Matrix3x3 m = toMatrix3x3();

    if (last == i) {
        // With p, t, f for psi, theta, phi and a positive sign, row and column i of the matrix are
        // (cos t, sin t sin p, sin t cos p) and (cos t, sin t sin f, -sin t cos f).
        const Angle psi(m(i, j), sign * m(i, k));
        Angle phi(m(j, i), -sign * m(k, i));
        const Angle theta(phi.length(), m(i, i));
        if (!phi.isUndefined()) return Rotation(order, psi.degrees(), theta.degrees(), phi.degrees());
        phi = Angle(sign * m(k, j), m(j, j));
        return Rotation(order, 0, theta.degrees(), phi.degrees());
    }
    // Here row k and column i are (-sin t, cos t sin p, cos t cos p) and (cos t cos f, cos t sin f, -sin t).
    const Angle psi(sign * m(k, j), m(k, k));
    Angle phi(sign * m(j, i), m(i, i));
    const Angle theta(-sign * m(k, i), phi.length());
    if (!phi.isUndefined()) return Rotation(order, psi.degrees(), theta.degrees(), phi.degrees());
    phi = Angle(-sign * m(i, j), m(j, j));
    return Rotation(order, 0, theta.degrees(), phi.degrees());
}

Matrix3x3 Quaternion::toMatrix3x3() const {
    const auto& [a, b, c, d] = m_parts;
    return Matrix3x3(a * a + b * b - c * c - d * d, 2 * (b * c - a * d), 2 * (a * c + b * d), //
                     2 * (a * d + b * c), a * a - b * b + c * c - d * d, 2 * (c * d - a * b), //
                     2 * (b * d - a * c), 2 * (a * b + c * d), a * a - b * b - c * c + d * d);
}

Matrix4x4 Quaternion::toMatrix4x4() const {
    return Matrix4x4(toMatrix3x3());
}

} // namespace Brenlix::BASE
