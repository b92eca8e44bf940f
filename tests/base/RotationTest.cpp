#include "base/math/Quaternion.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::BASE;

namespace {

void expectRotation(const Rotation& rotation, E_AXISORDER order, double first, double second, double third) {
    EXPECT_EQ(rotation.getAxisOrder(), order);
    EXPECT_NEAR(rotation.firstRot(), first, 1e-6);
    EXPECT_NEAR(rotation.secondRot(), second, 1e-6);
    EXPECT_NEAR(rotation.thirdRot(), third, 1e-6);
}

void expectParts(const Quaternion& quaternion, double a, double b, double c, double d) {
    EXPECT_NEAR(quaternion.getA(), a, 5e-5);
    EXPECT_NEAR(quaternion.getB(), b, 5e-5);
    EXPECT_NEAR(quaternion.getC(), c, 5e-5);
    EXPECT_NEAR(quaternion.getD(), d, 5e-5);
}

Matrix4x4 turn(char axis, double degrees) {
    Matrix4x4 result;
    if (axis == 'X') result.loadRotateX(degrees);
    if (axis == 'Y') result.loadRotateY(degrees);
    if (axis == 'Z') result.loadRotateZ(degrees);
    return result;
}

struct OrderCase {
    E_AXISORDER order;
    const char* axes;
};

class AxisOrder : public testing::TestWithParam<OrderCase> {
protected:
    E_AXISORDER order() const { return GetParam().order; }
    bool isEuler() const { return GetParam().axes[0] == GetParam().axes[2]; }
};

INSTANTIATE_TEST_SUITE_P(All, AxisOrder,
                         testing::Values(OrderCase{E_AXISORDER(1), "XYX"}, OrderCase{E_AXISORDER(2), "XYZ"},
                                         OrderCase{E_AXISORDER(3), "XZX"}, OrderCase{E_AXISORDER(4), "XZY"},
                                         OrderCase{E_AXISORDER(5), "YXY"}, OrderCase{E_AXISORDER(6), "YXZ"},
                                         OrderCase{E_AXISORDER(7), "YZX"}, OrderCase{E_AXISORDER(8), "YZY"},
                                         OrderCase{E_AXISORDER(9), "ZXY"}, OrderCase{E_AXISORDER(10), "ZXZ"},
                                         OrderCase{E_AXISORDER(11), "ZYX"},
                                         OrderCase{E_AXISORDER(12), "ZYZ"}),
                         [](const auto& test) { return std::string(test.param.axes); });

} // namespace

TEST_P(AxisOrder, LeadsThereAndBackThroughMatrixAndQuaternion) {
    const char* axes = GetParam().axes;
    for (const double first : {-179.0, -90.0, -31.0, 0.0, 90.0, 123.0, 180.0}) {
        for (const double offset : {-89.0, -42.0, 0.0, 17.0, 89.99}) {
            const double second = isEuler() ? offset + 90 : offset;
            for (const double third : {-151.0, -90.0, 0.0, 44.0, 180.0}) {
                SCOPED_TRACE(testing::Message() << first << ' ' << second << ' ' << third);
                const Quaternion quaternion = Quaternion::fromAxisOrder(order(), first, second, third);
                const Matrix4x4 expected =
                    turn(axes[2], third) * turn(axes[1], second) * turn(axes[0], first);
                Matrix4x4 matrix;
                matrix.loadAxisRotation(first, second, third, order());
                EXPECT_EQ(matrix, expected);
                EXPECT_EQ(quaternion.toMatrix4x4(), expected);
                EXPECT_EQ(Quaternion::fromRotationMatrix4x4(matrix), quaternion);
                expectRotation(quaternion.getAxisRotation(order()), order(), first, second, third);
            }
        }
    }
}

TEST_P(AxisOrder, GivesTheWholeTurnToTheThirdAngleInGimbalLock) {
    for (const double second : isEuler() ? std::vector{0.0, 180.0} : std::vector{-90.0, 90.0}) {
        for (const double first : {-120.0, 0.0, 30.0}) {
            SCOPED_TRACE(testing::Message() << first << ' ' << second);
            const Quaternion quaternion = Quaternion::fromAxisOrder(order(), first, second, 40);
            const Rotation rotation = quaternion.getAxisRotation(order());
            EXPECT_EQ(rotation.firstRot(), 0);
            EXPECT_NEAR(rotation.secondRot(), second, 1e-6);
            EXPECT_EQ(Quaternion(rotation), quaternion);
        }
    }
}

TEST_P(AxisOrder, ConvertsToEveryOtherOrder) {
    const Rotation original(order(), 25, 50, -75);
    for (int other = 1; other <= 12; ++other) {
        Rotation rotation = original;
        rotation.convertToAxisOrder(E_AXISORDER(other));
        EXPECT_EQ(rotation.getAxisOrder(), other);
        EXPECT_EQ(rotation, original);
        rotation.convertToAxisOrder(order());
        expectRotation(rotation, order(), 25, 50, -75);
    }
}

TEST(Quaternion, ComesFromAnglesInTheirRange) {
    expectParts(Quaternion::fromAxisOrder(E_AO_XYZ, 10, 20, 30), 0.9515, 0.0381, 0.1893, 0.2393);
    expectParts(Quaternion::fromAxisOrder(E_AO_XYZ, -90, 0, 0), -0.7071, 0.7071, 0, 0);
    expectParts(Quaternion::fromAngleAxis(450, Vector3(0, 0, 5)), 0.7071, 0, 0, 0.7071);
    expectRotation(Quaternion::fromAxisOrder(E_AO_YXY, 10, -20, 30).getAxisRotation(E_AO_YXY), E_AO_YXY, -170,
                   20, -150);
    expectRotation(Quaternion::fromAxisOrder(E_AO_XYZ, 200, 20, 30).getAxisRotation(E_AO_XYZ), E_AO_XYZ, -160,
                   20, 30);
    expectRotation(Quaternion::fromAxisOrder(E_AO_XYZ, 30, 90, 40).getAxisRotation(E_AO_XYZ), E_AO_XYZ, 0, 90,
                   10);
}

TEST(Quaternion, InvalidAxisOrdersAreNoTurn) {
    for (const int order : {0, 13, -1}) {
        expectParts(Quaternion::fromAxisOrder(E_AXISORDER(order), 10, 20, 30), 1, 0, 0, 0);
        const Quaternion turned = Quaternion::fromAxisOrder(E_AO_XYZ, 10, 20, 30);
        EXPECT_EQ(turned.getPsiAxisRotation(E_AXISORDER(order)), 0);
        EXPECT_EQ(turned.getThetaAxisRotation(E_AXISORDER(order)), 0);
        EXPECT_EQ(turned.getPhiAxisRotation(E_AXISORDER(order)), 0);
        Matrix4x4 matrix = Matrix4x4::ZERO;
        matrix.loadAxisRotation(10, 20, 30, E_AXISORDER(order));
        EXPECT_TRUE(matrix.isIdentity());
    }
}

TEST(Quaternion, IsEqualToItsNegative) {
    const Quaternion quaternion(0.5, 0.5, 0.5, 0.5);
    EXPECT_TRUE(quaternion == quaternion.negated());
    EXPECT_TRUE(quaternion == Quaternion(0.50000005, 0.5, 0.5, 0.5));
    EXPECT_TRUE(quaternion != Quaternion(0.5000002, 0.5, 0.5, 0.5));
    EXPECT_TRUE(quaternion != quaternion.conjugated());
}

TEST(Quaternion, ProductsNormaliseTheRightOperand) {
    const Quaternion x = Quaternion::fromAngleAxis(90, 1, 0, 0), z = Quaternion::fromAngleAxis(90, 0, 0, 1);
    EXPECT_EQ((z * x).rotate(Vector3(0, 1, 0)), Vector3(0, 0, 1));
    EXPECT_EQ((x * z).rotate(Vector3(0, 1, 0)), Vector3(-1, 0, 0));
    EXPECT_EQ(z * (x + x), z * x);
    EXPECT_NEAR(((z + z) * x).lenght(), 2, 1e-12);
    EXPECT_EQ((x + x).rotate(Vector3(1, 0, 0)), Vector3(4, 0, 0));
}

TEST(Quaternion, ComesFromAMatrixWithItsLargestPartPositive) {
    expectParts(Quaternion::fromRotationMatrix3x3(Matrix3x3()), 1, 0, 0, 0);
    expectParts(Quaternion::fromRotationMatrix3x3(Matrix3x3(M_PI_2)), 0.7071, 0, 0, 0.7071);
    expectParts(Quaternion::fromRotationMatrix3x3(Matrix3x3(1, 0, 0, 0, -1, 0, 0, 0, -1)), 0, 1, 0, 0);
    expectParts(Quaternion::fromRotationMatrix3x3(Matrix3x3(-1, 0, 0, 0, 1, 0, 0, 0, -1)), 0, 0, 1, 0);
    expectParts(Quaternion::fromRotationMatrix3x3(Matrix3x3(-1, 0, 0, 0, -1, 0, 0, 0, 1)), 0, 0, 0, 1);
    expectParts(Quaternion::fromRotationMatrix3x3(Matrix3x3::ZERO), 0.5, 0, 0, 0);
}

TEST(Rotation, ComparesOrientations) {
    EXPECT_TRUE(Rotation(E_AO_XYZ, 0, 0, 90) == Rotation(E_AO_ZYX, 90, 0, 0));
    EXPECT_TRUE(Rotation(E_AO_XYZ, 0, 0, 90) != Rotation(E_AO_ZYX, 0, 0, 90));
    EXPECT_TRUE(Rotation(E_AO_XYZ, 10, 0, 0) == Rotation(E_AO_XYZ, 370, 0, 0));
}

TEST(Rotation, SetsAnglesOfAnotherOrder) {
    Rotation rotation;
    rotation.setFirstRot(E_AO_ZYX, 90);
    expectRotation(rotation, E_AO_YXY, 90, 90, -90);
    rotation.setThirdRot(E_AO_YXY, 12);
    expectRotation(rotation, E_AO_YXY, 90, 90, 12);
}

TEST(Rotation, NeverTakesAnInvalidOrder) {
    expectRotation(Rotation(E_AXISORDER(0), 1, 2, 3), E_AO_XYZ, 1, 2, 3);
    expectRotation(Rotation(E_AXISORDER(13), 1, 2, 3), E_AO_XYZ, 1, 2, 3);
    Rotation rotation(E_AO_ZYX, 1, 2, 3);
    rotation.convertToAxisOrder(E_AXISORDER(13));
    rotation.setFirstRot(E_AXISORDER(0), 50);
    expectRotation(rotation, E_AO_ZYX, 1, 2, 3);
}

TEST(Rotation, AddsAnglesOfTheSameOrderOnly) {
    const Rotation rotation(E_AO_XYZ, 1, 2, 3);
    expectRotation(rotation + Rotation(E_AO_YXY, 1, 1, 1), E_AO_XYZ, 1, 2, 3);
    expectRotation(rotation - Rotation(E_AO_XYZ, 1, 1, 1), E_AO_XYZ, 0, 1, 2);
    expectRotation(rotation * 2, E_AO_XYZ, 2, 4, 6);
}
