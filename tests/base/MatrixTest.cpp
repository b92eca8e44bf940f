#include "base/math/Matrix3x3.h"
#include "base/math/Matrix4x4.h"
#include "base/math/Rotation.h"

#include <gtest/gtest.h>
#include <random>

using namespace Brenlix;
using namespace Brenlix::BASE;

namespace {

template<typename Matrix>
Matrix diagonal(std::initializer_list<double> elements) {
    Matrix result;
    unsigned int i = 0;
    for (const double element : elements) {
        result(i, i) = element;
        ++i;
    }
    return result;
}

Matrix4x4 translated(double x, double y, double z) {
    return Matrix4x4(Translation(x, y, z));
}

} // namespace

TEST(Matrix, ConstantsTransformAsTheirNamesSay) {
    const Vector3 point(1, 2, 3);
    const std::pair<Matrix4x4, Vector3> cases[] = {
        {Matrix4x4(), {1, 2, 3}},        {Matrix4x4::IDENTITY, {1, 2, 3}}, {Matrix4x4::ZERO, {0, 0, 0}},
        {Matrix4x4::INV_X, {-1, 2, 3}},  {Matrix4x4::INV_Y, {1, -2, 3}},   {Matrix4x4::INV_Z, {1, 2, -3}},
        {Matrix4x4::SWAP_XY, {2, 1, 3}}, {Matrix4x4::SWAP_XZ, {3, 2, 1}},  {Matrix4x4::SWAP_YZ, {1, 3, 2}},
    };
    for (const auto& [matrix, expected] : cases)
        EXPECT_EQ(matrix * point, expected);
    EXPECT_EQ(Matrix3x3::INV_X * point, Vector3(-1, 2, 3));
    EXPECT_EQ(Matrix3x3::INV_Y * point, Vector3(1, -2, 3));
    EXPECT_EQ(Matrix3x3::SWAP_XY * point, Vector3(2, 1, 3));
    EXPECT_EQ(Matrix3x3::ZERO * point, Vector3(0, 0, 0));
}

TEST(Matrix, RotationsTurnCounterClockwise) {
    EXPECT_EQ(Matrix3x3(M_PI_2) * Vector2(1, 0), Vector2(0, 1));
    Matrix4x4 matrix;
    matrix.loadRotateX(90);
    EXPECT_EQ(matrix * Vector3(0, 1, 0), Vector3(0, 0, 1));
    matrix.loadRotateY(90);
    EXPECT_EQ(matrix * Vector3(0, 0, 1), Vector3(1, 0, 0));
    matrix.loadRotateZ(90);
    EXPECT_EQ(matrix * Vector3(1, 0, 0), Vector3(0, 1, 0));
}

TEST(Matrix, OnlyPointsAreMoved) {
    EXPECT_EQ(translated(1, 2, 3) * Vector3(1, 1, 1), Vector3(2, 3, 4));
    EXPECT_EQ(translated(1, 2, 3) * Vector4(1, 1, 1, 0), Vector4(1, 1, 1, 0));
    EXPECT_EQ(Matrix3x3(Translation(1, 2, 3)) * Vector2(1, 1), Vector2(2, 3));
    EXPECT_EQ(Matrix3x3(Translation(1, 2, 3)) * Vector3(1, 1, 0), Vector3(1, 1, 0));
}

TEST(Matrix, ProductsApplyTheRightFactorFirst) {
    const Matrix4x4 scale(Scaling(2, 3, 4));
    EXPECT_EQ(translated(1, 1, 1) * scale * Vector3(1, 1, 1), Vector3(3, 4, 5));
    EXPECT_EQ(scale * translated(1, 1, 1) * Vector3(1, 1, 1), Vector3(4, 6, 8));
    EXPECT_EQ(Translation(1, 1, 1) * scale, translated(1, 1, 1) * scale);
    EXPECT_EQ(Scaling(2, 3, 4) * translated(1, 1, 1), scale * translated(1, 1, 1));
    Matrix4x4 matrix = scale;
    matrix *= translated(1, 1, 1);
    EXPECT_EQ(matrix, scale * translated(1, 1, 1));
}

TEST(Matrix, ProductsWithARotationIgnoreItsAxisOrder) {
    Matrix4x4 expected;
    expected.loadAxisRotation(10, 20, 30, E_AO_XYZ);
    EXPECT_EQ(Rotation(E_AO_ZYZ, 10, 20, 30) * Matrix4x4(), expected);
    EXPECT_EQ(Rotation(E_AO_ZYZ, M_PI_2, 20, 30) * Matrix3x3() * Vector2(1, 0), Vector2(0, 1));
}

TEST(Matrix, NumbersActOnEveryElement) {
    const Matrix3x3 expected(0, -1, -1, -1, 0, -1, -1, -1, 0);
    EXPECT_EQ(Matrix3x3() - 1, expected);
    EXPECT_EQ(1 - Matrix3x3(), expected);
    EXPECT_EQ(2 * translated(1, 2, 3), translated(1, 2, 3) + translated(1, 2, 3));
    EXPECT_EQ(translated(2, 4, 6) / 2 - translated(1, 2, 3), diagonal<Matrix4x4>({-0.5, -0.5, -0.5, -0.5}));
}

TEST(Matrix, EqualityAllowsAHundredThousandth) {
    EXPECT_TRUE(translated(0.000009, 0, 0).isIdentity());
    EXPECT_FALSE(translated(0.00002, 0, 0).isIdentity());
}

TEST(Matrix, RowsAndColumnsAreTransposed) {
    Matrix4x4 matrix;
    matrix.setRow(1, Vector4(1, 2, 3, 4));
    EXPECT_EQ(matrix.column(2), Vector4(0, 3, 1, 0));
    EXPECT_EQ(matrix.transposed().column(1), Vector4(1, 2, 3, 4));
    matrix.setColumn(0, Vector4(5, 6, 7, 8));
    EXPECT_EQ(matrix.row(1), Vector4(6, 2, 3, 4));
}

TEST(Matrix, InversesUndoTheirMatrix) {
    std::mt19937 random(1);
    std::uniform_real_distribution<double> element(-2, 2);
    const auto check = [&](auto matrix, unsigned int rows, unsigned int columns) {
        for (unsigned int r = 0; r < rows; ++r)
            for (unsigned int c = 0; c < columns; ++c)
                matrix(r, c) = element(random);
        if (std::abs(matrix.determinant()) < 0.1) return;
        EXPECT_TRUE((matrix * matrix.inverted()).isIdentity());
    };
    for (int i = 0; i < 200; ++i) {
        check(Matrix3x3(), 3, 3);
        check(Matrix4x4(), 3, 4); // affine
        check(Matrix4x4(), 4, 4);
    }
}

/// The limit is the same whichever way the matrix is inverted.
TEST(Matrix, InversionFailsAtATinyDeterminant) {
    const auto check = [](auto matrix, bool invertible) {
        const auto original = matrix;
        bool succeeded = !invertible;
        const auto inverse = matrix.inverted(&succeeded);
        EXPECT_EQ(succeeded, invertible);
        EXPECT_EQ(matrix.invert(), invertible);
        EXPECT_EQ(matrix == original, !invertible);
        EXPECT_EQ(inverse == original, !invertible);
    };
    check(diagonal<Matrix3x3>({2e-10, 1, 1}), true);
    check(diagonal<Matrix3x3>({1e-10, 1, 1}), false);
    check(diagonal<Matrix4x4>({-2e-10, 1, 1, 1}), true);
    check(diagonal<Matrix4x4>({1e-10, 1, 1, 1}), false);
    check(diagonal<Matrix4x4>({1e-10, 1, 1, 2}), true);
    check(diagonal<Matrix4x4>({2e-11, 1, 1, 4}), false);
    EXPECT_TRUE(diagonal<Matrix4x4>({2e-10, 1, 1, 1}).invertable());
    EXPECT_FALSE(diagonal<Matrix4x4>({1e-10, 1, 1, 1}).invertable());
}

TEST(Matrix, NormalsStayUprightOnStretchedSurfaces) {
    const Matrix4x4 matrix = translated(5, 5, 5) * Matrix4x4(0, 0, 30) * Matrix4x4(Scaling(4, 1, 2));
    const Vector3 along = matrix * Vector3(1, -1, 0) - matrix * Vector3(0, 0, 0);
    EXPECT_NEAR(matrix.normalMatrix4x4() * Vector3(1, 1, 0) * along, 0, 1e-5);
    EXPECT_EQ(Matrix4x4(Scaling(2, 2, 2)).normalMatrix4x4(), diagonal<Matrix4x4>({0.5, 0.5, 0.5}));
}
