#include "base/math/Matrix4x4.h"

#include <QtMath>

namespace Brenlix::BASE {

namespace {

/// A right-handed turn; axis 0 is X, 1 is Y, 2 is Z.
Matrix4x4 turn(unsigned int axis, double degrees) {
    const double radians = qDegreesToRadians(degrees);
    const unsigned int from = (axis + 1) % 3, to = (axis + 2) % 3;
    Matrix4x4 result;
    result(from, from) = result(to, to) = std::cos(radians);
    result(to, from) = std::sin(radians);
    result(from, to) = -result(to, from);
    return result;
}

/// Row r and column c left out, with the sign that the expansion of a determinant gives it.
double cofactor(const Matrix4x4& matrix, unsigned int r, unsigned int c) {
    Matrix3x3 rest;
    for (unsigned int i = 0; i < 3; ++i)
        for (unsigned int j = 0; j < 3; ++j)
            rest(i, j) = matrix(i < r ? i : i + 1, j < c ? j : j + 1);
    return (r + c) % 2 == 0 ? rest.determinant() : -rest.determinant();
}

} // namespace

const Matrix4x4 Matrix4x4::IDENTITY;
const Matrix4x4 Matrix4x4::ZERO(0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0);
const Matrix4x4 Matrix4x4::INV_X(-1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1);
const Matrix4x4 Matrix4x4::INV_Y(1, 0, 0, 0, 0, -1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1);
const Matrix4x4 Matrix4x4::INV_Z(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, -1, 0, 0, 0, 0, 1);
const Matrix4x4 Matrix4x4::SWAP_XY(0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1);
const Matrix4x4 Matrix4x4::SWAP_XZ(0, 0, 1, 0, 0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1);
const Matrix4x4 Matrix4x4::SWAP_YZ(1, 0, 0, 0, 0, 0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 1);

Matrix4x4::Matrix4x4(const Matrix3x3& block) : Matrix4x4() {
    for (unsigned int r = 0; r < 3; ++r)
        for (unsigned int c = 0; c < 3; ++c)
            (*this)(r, c) = block(r, c);
}

void Matrix4x4::loadRotateX(const double& degrees) {
    *this = turn(0, degrees);
}

void Matrix4x4::loadRotateY(const double& degrees) {
    *this = turn(1, degrees);
}

void Matrix4x4::loadRotateZ(const double& degrees) {
    *this = turn(2, degrees);
}

void Matrix4x4::loadAxisRotation(const double& first, const double& second, const double& third,
                                 const E_AXISORDER& order) {
    if (!isAxisOrder(order)) return setToIdentity();
    const AxisSequence axes = getAxisSequence(order);
    *this = turn(axes.third, third) * turn(axes.second, second) * turn(axes.first, first);
}

Matrix3x3 Matrix4x4::upperLeftMatrix3x3() const {
    const Matrix4x4& m = *this;
    return Matrix3x3(m(0, 0), m(0, 1), m(0, 2), m(1, 0), m(1, 1), m(1, 2), m(2, 0), m(2, 1), m(2, 2));
}

Matrix3x3 Matrix4x4::normalMatrix3x3() const {
    return upperLeftMatrix3x3().inverted().transposed();
}

Matrix4x4 Matrix4x4::normalMatrix4x4() const {
    return Matrix4x4(normalMatrix3x3());
}

bool Matrix4x4::isAffine() const {
    constexpr double TOLERANCE = 1e-10;
    const Matrix4x4& m = *this;
    return std::abs(m(3, 0)) < TOLERANCE && std::abs(m(3, 1)) < TOLERANCE && std::abs(m(3, 2)) < TOLERANCE &&
           std::abs(1 - m(3, 3)) < TOLERANCE;
}

double Matrix4x4::det(const Matrix4x4& matrix) {
    double sum = 0.0;
    for (unsigned int c = 0; c < 4; ++c)
        sum += matrix(0, c) * cofactor(matrix, 0, c);
    return sum;
}

double Matrix4x4::detAffine(const Matrix4x4& matrix) {
    return matrix.upperLeftMatrix3x3().determinant();
}

bool Matrix4x4::invertable() const {
    return std::abs(isAffine() ? detAffine(*this) : det(*this)) > SMALLEST_DETERMINANT;
}

bool Matrix4x4::invert() {
    return isAffine() ? inverseAffine(*this) : inverse(*this);
}

bool Matrix4x4::inverse(Matrix4x4& result) const {
    const double size = determinant();
    if (!(std::abs(size) > SMALLEST_DETERMINANT)) return false;
    Matrix4x4 inverse; // `result` may be this matrix
    for (unsigned int r = 0; r < 4; ++r)
        for (unsigned int c = 0; c < 4; ++c)
            inverse(c, r) = cofactor(*this, r, c) / size;
    result = inverse;
    return true;
}

bool Matrix4x4::inverseAffine(Matrix4x4& matrix) {
    Matrix3x3 block = matrix.upperLeftMatrix3x3();
    if (!block.invert()) return false;
    Matrix4x4 inverse(block);
    for (unsigned int r = 0; r < 3; ++r)
        for (unsigned int c = 0; c < 3; ++c)
            inverse(r, 3) -= block(r, c) * matrix(c, 3);
    matrix = inverse;
    return true;
}

} // namespace Brenlix::BASE
