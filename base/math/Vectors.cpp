#include "base/math/Matrix3x3.h"
#include "base/math/Matrix4x4.h"
#include "base/math/Vector2.h"
#include "base/math/Vector3.h"
#include "base/math/Vector4.h"

namespace Brenlix::BASE {

Vector2::Vector2(const Vector3& point) {
    project(point);
}

Vector3::Vector3(const Vector2& point) : Vector3(point.x(), point.y(), 1.0f) {}

Vector3::Vector3(const Vector4& point) {
    project(point);
}

Vector4::Vector4(const Vector3& point) : Vector4(point.x(), point.y(), point.z(), 1.0f) {}

const Vector2& Vector2::transform(const Matrix3x3& matrix) {
    return *this = matrix * *this;
}

const Vector3& Vector3::transform(const Matrix3x3& matrix) {
    return *this = matrix * *this;
}

const Vector3& Vector3::transform(const Matrix4x4& matrix) {
    return *this = matrix * *this;
}

const Vector3& Vector3::transformInv(const Matrix3x3& matrix) {
    return transform(matrix.inverted());
}

const Vector3& Vector3::transformInv(const Matrix4x4& matrix) {
    return transform(matrix.inverted());
}

const Vector4& Vector4::transform(const Matrix4x4& matrix) {
    return *this = matrix * *this;
}

} // namespace Brenlix::BASE
