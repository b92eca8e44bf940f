#include "base/math/Matrix3x3.h"

namespace Brenlix::BASE {

const Matrix3x3 Matrix3x3::IDENTITY;
const Matrix3x3 Matrix3x3::ZERO(0, 0, 0, 0, 0, 0, 0, 0, 0);
const Matrix3x3 Matrix3x3::INV_X(-1, 0, 0, 0, 1, 0, 0, 0, 1);
const Matrix3x3 Matrix3x3::INV_Y(1, 0, 0, 0, -1, 0, 0, 0, 1);
const Matrix3x3 Matrix3x3::SWAP_XY(0, 1, 0, 1, 0, 0, 0, 0, 1);

void Matrix3x3::loadRotate(const double& radians) {
    const double c = std::cos(radians), s = std::sin(radians);
    *this = Matrix3x3(c, -s, 0, s, c, 0, 0, 0, 1);
}

Vector2 Matrix3x3::operator*(const Vector2& point) const {
    const Vector3 result = *this * Vector3(point);
    return Vector2(result.x(), result.y());
}

double Matrix3x3::cofactor(unsigned int row, unsigned int column) const {
    // Going on cyclically from the left-out row and column gives the sign by itself.
    const unsigned int r1 = (row + 1) % 3, r2 = (row + 2) % 3;
    const unsigned int c1 = (column + 1) % 3, c2 = (column + 2) % 3;
    const Matrix3x3& m = *this;
    return m(r1, c1) * m(r2, c2) - m(r1, c2) * m(r2, c1);
}

double Matrix3x3::determinant() const {
    const Matrix3x3& m = *this;
    return m(0, 0) * cofactor(0, 0) + m(0, 1) * cofactor(0, 1) + m(0, 2) * cofactor(0, 2);
}

bool Matrix3x3::invert() {
    const double size = determinant();
    if (!(std::abs(size) > SMALLEST_DETERMINANT)) return false;
    Matrix3x3 inverse;
    for (unsigned int r = 0; r < 3; ++r)
        for (unsigned int c = 0; c < 3; ++c)
            inverse(c, r) = cofactor(r, c) / size;
    *this = inverse;
    return true;
}

} // namespace Brenlix::BASE
