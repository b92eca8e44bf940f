#include "base/math/Rotation.h"
#include "base/math/Matrix4x4.h"
#include "base/math/Quaternion.h"

namespace Brenlix::BASE {

void Rotation::setAngle(E_AXISORDER order, int index, double degrees) {
    if (!isAxisOrder(order)) return;
    const E_AXISORDER ownOrder = m_order;
    if (order != ownOrder) convertToAxisOrder(order);
    m_angles[index] = degrees;
    if (order != ownOrder) convertToAxisOrder(ownOrder);
}

void Rotation::convertToAxisOrder(const E_AXISORDER& order) {
    if (isAxisOrder(order)) *this = Quaternion(*this).getAxisRotation(order);
}

bool Rotation::operator==(const Rotation& other) const {
    return Quaternion(*this) == Quaternion(other);
}

const Rotation& Rotation::operator+=(const Rotation& other) {
    if (m_order == other.m_order)
        set(firstRot() + other.firstRot(), secondRot() + other.secondRot(), thirdRot() + other.thirdRot());
    return *this;
}

const Rotation& Rotation::operator*=(const double& factor) {
    set(firstRot() * factor, secondRot() * factor, thirdRot() * factor);
    return *this;
}

Matrix3x3 operator*(const Rotation& rotation, const Matrix3x3& matrix) {
    return Matrix3x3(rotation.firstRot()) * matrix;
}

Matrix4x4 operator*(const Rotation& rotation, const Matrix4x4& matrix) {
    return Matrix4x4(rotation.firstRot(), rotation.secondRot(), rotation.thirdRot()) * matrix;
}

} // namespace Brenlix::BASE
