#include "base/math/Matrix3x3.h"
#include "base/math/Matrix4x4.h"
#include "base/math/Vector2.h"
#include "base/math/Vector3.h"
#include "base/math/Vector4.h"

#include <gtest/gtest.h>
#include <random>

using namespace Brenlix::BASE;

TEST(Vector, EqualityAllowsAThousandth) {
    EXPECT_TRUE(Vector2(1, 1) == Vector2(1.0005f, 0.9995f));
    EXPECT_TRUE(Vector2(1, 1) != Vector2(1.002f, 1));
}

TEST(Vector, OrderGoesByLength) {
    EXPECT_FALSE(Vector2(1, 2) < Vector2(2, 1));
    EXPECT_TRUE(Vector2(1, 2) <= Vector2(2, 1));
    EXPECT_TRUE(Vector2(1, 0) < Vector2(0, 2));
}

TEST(Vector, ShortVectorsNormalizeToZero) {
    EXPECT_FLOAT_EQ(Vector2(3, 4).normalized().x(), 0.6f);
    EXPECT_EQ(Vector2(0.000005f, 0).normalized().x(), 0.0f);
}

TEST(Vector, OppositeVectorsAreHalfATurnApart) {
    EXPECT_FLOAT_EQ(Vector2(1, 0).angular(Vector2(0, 1)), 1.5707964f);
    EXPECT_EQ(Vector2(0, 0).angular(Vector2(1, 0)), 0.0f);
    std::mt19937 random(1);
    std::uniform_real_distribution<float> component(-10, 10);
    for (int i = 0; i < 1000; ++i) {
        const Vector3 vector(component(random), component(random), component(random));
        EXPECT_NEAR(vector.angular(vector * -0.7f), 3.1415927f, 0.001f);
    }
}

TEST(Vector, HomogeneousCoordinatesProject) {
    EXPECT_EQ(Vector2(Vector3(2, 4, 2)), Vector2(1, 2));
    EXPECT_EQ(Vector2(Vector3(1, 1, 0)), Vector2(0, 0));
    EXPECT_EQ(Vector3(Vector2(5, 6)), Vector3(5, 6, 1));
    EXPECT_EQ(Vector3(Vector4(2, 4, 6, 2)), Vector3(1, 2, 3));
    EXPECT_EQ(Vector4(Vector3(1, 2, 3)), Vector4(1, 2, 3, 1));
}

TEST(Vector, CrossProductsTurnCounterClockwise) {
    EXPECT_EQ(Vector2(1, 0).cross(Vector2(0, 1)), 1.0f);
    EXPECT_EQ(Vector3(1, 0, 0).cross(Vector3(0, 1, 0)), Vector3(0, 0, 1));
    EXPECT_EQ(Vector2(1, 2).getOrthogonal(), Vector2(-2, 1));
}

TEST(Vector, TransformsMovePointsAndInverseTransformsMoveThemBack) {
    Matrix3x3 plane;
    plane.loadTranslate(10, 20);
    Matrix4x4 space;
    space.loadTranslate(10, 20, 30);
    EXPECT_EQ(Vector2(1, 2).transform(plane), Vector2(11, 22));
    EXPECT_EQ(Vector3(1, 2, 1).transform(plane), Vector3(11, 22, 1));
    EXPECT_EQ(Vector3(11, 22, 1).transformInv(plane), Vector3(1, 2, 1));
    EXPECT_EQ(Vector3(1, 2, 3).transform(space), Vector3(11, 22, 33));
    EXPECT_EQ(Vector3(11, 22, 33).transformInv(space), Vector3(1, 2, 3));
    EXPECT_EQ(Vector4(1, 2, 3, 0).transform(space), Vector4(1, 2, 3, 0));
    EXPECT_EQ(Vector3(1, 2, 3).transformInv(Matrix4x4::ZERO), Vector3(0, 0, 0)) << "no inverse: as transform";
}

TEST(Vector, ComponentsCanBeExchangedInPlace) {
    Vector3 vector(1, 2, 3);
    vector.set(vector.z(), vector.y(), vector.x());
    EXPECT_EQ(vector, Vector3(3, 2, 1));
}

TEST(VectorDeathTest, IndexPastTheEndIsFatal) {
    EXPECT_DEATH(Vector2()[2], "assertion failure");
}
