#include "base/math/Circle2.h"

#include <gtest/gtest.h>

using namespace Brenlix::BASE;

TEST(Circle, GoesThroughThreePoints) {
    const Circle2 circle({0, 0}, {2, 0}, {0, 2});
    EXPECT_EQ(circle.getPosition(), Vector2(1, 1));
    EXPECT_FLOAT_EQ(circle.getRadius(), 1.4142135f);
    const Circle2 distant({1003, 2004}, {1000, 2005}, {997, 1996});
    EXPECT_EQ(distant, Circle2({1000, 2000}, 5));
}

TEST(Circle, PointsWithoutCircleGiveTheDefaultOne) {
    const Vector2 cases[][3] = {
        {{0, 0}, {1, 0}, {2, 0}},
        {{0, 0}, {0, 0}, {5, 5}},
        {{1, 2}, {4, 4}, {1, 2}},
        {{0, 0}, {1, 1}, {5, 5}},
        {{0.1f, 0.2f}, {0.2f, 0.3f}, {0.7f, 0.8f}},
    };
    for (const auto& [a, b, c] : cases)
        EXPECT_EQ(Circle2(a, b, c), Circle2());
}

TEST(Circle, EqualityAllowsAThousandth) {
    EXPECT_TRUE(Circle2({0, 0}, 1) == Circle2({0.0005f, 0}, 1.0004f));
    EXPECT_TRUE(Circle2({0, 0}, 1) != Circle2({0.002f, 0}, 1));
}

TEST(Circle, IntersectsInNoneOneOrTwoPoints) {
    const struct {
        float radius;
        Vector2 otherPosition;
        float otherRadius;
        E_CircleIntersectionResult result;
        std::vector<Vector2> points;
    } cases[] = {
        {1, {2, 0}, 1, E_CIR_TOUCH, {{1, 0}}},
        {3, {2, 0}, 1, E_CIR_TOUCH, {{3, 0}}},
        {2, {2, 0}, 2, E_CIR_CROSS, {{1, -1.7320508f}, {1, 1.7320508f}}},
        {5, {0, 6}, 5, E_CIR_CROSS, {{4, 3}, {-4, 3}}},
        {1, {0, 0}, 2, E_CIR_APART, {}},
        {1, {9, 0}, 2, E_CIR_APART, {}},
        {3, {1, 0}, 1, E_CIR_APART, {}},
        {1, {0, 0}, 1.0005f, E_CIR_EQUAL, {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        E_CircleIntersectionResult result{};
        EXPECT_EQ(Circle2(c.radius).intersect(Circle2(c.otherPosition, c.otherRadius), result), c.points);
        EXPECT_EQ(result, c.result);
    }
}
