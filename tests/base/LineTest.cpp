#include "base/math/Line2.h"
#include "base/math/Line3.h"
#include "base/math/Matrix3x3.h"
#include "base/math/Matrix4x4.h"

#include <gtest/gtest.h>

using namespace Brenlix::BASE;

namespace {

const Line2 TEN({0, 0}, {10, 0});

void expectLine(const Line2& line, const Vector2& start, const Vector2& end) {
    EXPECT_EQ(line.getStartPoint(), start);
    EXPECT_EQ(line.getEndPoint(), end);
    EXPECT_EQ(line.getDirection(), end - start);
    EXPECT_EQ(line.min(), start.getMinimum(end));
    EXPECT_EQ(line.max(), start.getMaximum(end));
    EXPECT_FLOAT_EQ(line.lenght(), (end - start).length());
}

} // namespace

TEST(Line, KnowsItsMeasures) {
    const Line2 line({1, 2}, {4, 6});
    expectLine(line, {1, 2}, {4, 6});
    EXPECT_EQ(line.getNormal(), Vector2(0.6f, 0.8f));
    EXPECT_EQ(line.lenght(), 5);
    EXPECT_TRUE(line.isValid());
    expectLine(Line2({1, 2}, {3, 4}, 2), {1, 2}, {7, 10});
    EXPECT_FALSE(Line2({0, 0}, {0.0005f, 0}).isValid());
    EXPECT_FALSE(Line2().isValid());
    EXPECT_EQ(Line2({3, 3}, {3, 3}).getNormal(), Vector2(0, 0));
}

TEST(Line, ScalesAndExtendsAboutAPointOfItself) {
    const struct {
        void (Line2::*change)(const float&);
        float start, end;
    } cases[] = {
        {&Line2::scaleLeft, 0, 20},         {&Line2::scaleCenter, -5, 15},
        {&Line2::scaleRight, -10, 10},      {&Line2::extendFromLeft, 0, 12},
        {&Line2::extendFromCenter, -1, 11}, {&Line2::extendFromRight, -2, 10},
    };
    for (const auto& c : cases) {
        Line2 line = TEN;
        (line.*c.change)(2);
        expectLine(line, {c.start, 0}, {c.end, 0});
    }
    Line2 line = TEN;
    line.scaleFromRelativePosition(2, 0.25f);
    expectLine(line, {-2.5f, 0}, {17.5f, 0});
    expectLine(TEN / 4, {0, 0}, {2.5f, 0});

    // Turned round by a negative factor, it goes on growing towards its new end.
    line = TEN * -1;
    EXPECT_EQ(line.getNormal(), Vector2(-1, 0));
    line.extendFromLeft(5);
    expectLine(line, {0, 0}, {-15, 0});
    line.invert();
    expectLine(line, {-15, 0}, {0, 0});
    EXPECT_EQ(line.getNormal(), Vector2(1, 0));
}

TEST(Line, MovesAndGrowsByItsOwnCoordinates) {
    Line2 line({1, 2}, {4, 6});
    line -= line.getStartPoint();
    expectLine(line, {0, 0}, {3, 4});
    line += line.getEndPoint();
    expectLine(line, {3, 4}, {6, 8});
    line.extendFromCenter(line.getStartPoint().x());
    expectLine(line, {2.1f, 2.8f}, {6.9f, 9.2f});
}

TEST(Line, EqualityIgnoresThePosition) {
    EXPECT_TRUE(TEN == TEN + Vector2(3, 7));
    EXPECT_TRUE(TEN != TEN * 2);
    EXPECT_TRUE(TEN != TEN * -1);
    EXPECT_TRUE(TEN.isCollinear(TEN * -1 + Vector2(3, 7)));
    EXPECT_FALSE(TEN.isCollinear(Line2({0, 0}, {10, 1})));
}

TEST(Line, ProjectsPointsBetweenItsEnds) {
    bool onSegment = true;
    EXPECT_TRUE(std::isnan(TEN.distance({-3, 4}, false, false)));
    EXPECT_TRUE(std::isnan(TEN.projectPoint({-3, 4}, false, false, &onSegment).y()));
    EXPECT_FALSE(onSegment);
    EXPECT_EQ(TEN.distance({-3, 4}, false, true), 5);
    EXPECT_EQ(TEN.projectPoint({-3, 4}, false, true, &onSegment), Vector2(0, 0));
    EXPECT_TRUE(onSegment);
    EXPECT_EQ(TEN.projectPoint({13, 4}, false, true), Vector2(10, 0));
    for (const bool clamped : {false, true}) {
        EXPECT_EQ(TEN.distance({-3, 4}, true, clamped), 4);
        EXPECT_EQ(TEN.projectPoint({-3, 4}, true, clamped), Vector2(-3, 0));
        EXPECT_EQ(TEN.distance({5, 4}, false, clamped), 4);
        EXPECT_EQ(TEN.projectPoint({5, 4}, clamped, false), Vector2(5, 0));
    }
    // A foot on an end point is already outside.
    EXPECT_TRUE(std::isnan(TEN.distance({0, 3}, false, false)));
    EXPECT_TRUE(std::isnan(TEN.distance({10, 3}, false, false)));
}

TEST(Line, ContainsPointsWithinAThousandth) {
    for (const Vector2& point : {Vector2(5, 0.0009f), Vector2(10.0009f, 0), Vector2(-0.0009f, 0)})
        EXPECT_TRUE(TEN.containsPoint(point)) << point.x();
    for (const Vector2& point : {Vector2(5, 0.002f), Vector2(10.002f, 0), Vector2(-5, 0)})
        EXPECT_FALSE(TEN.containsPoint(point)) << point.x();
    EXPECT_FALSE(Line2().containsPoint({0, 0}));
    EXPECT_TRUE(Line3({0, 0, 0}, {9, 9, 9}).containsPoint({3, 3, 3}));
}

TEST(Line, CrossesInThePlane) {
    const struct {
        Line2 a, b;
        Vector2 point;
        bool found;
    } cases[] = {
        {TEN, {{5, -5}, {5, 5}}, {5, 0}, true},
        {TEN, {{15, -5}, {15, 5}}, {15, 0}, false},
        {TEN, {{10.0005f, -5}, {10.0005f, 5}}, {10.0005f, 0}, true},
        {TEN, {{10.002f, -5}, {10.002f, 5}}, {10.002f, 0}, false},
        {TEN, {{0, 1}, {10, 1}}, {0, 0}, false},
        // Parallel ones have a common point only end to end.
        {{{5, 5}, {10, 5}}, {{10, 5}, {15, 5}}, {10, 5}, true},
        {{{5, 5}, {10, 5}}, {{0, 5}, {5, 5}}, {5, 5}, true},
        {{{5, 5}, {10, 5}}, {{5, 5}, {0, 5}}, {0, 0}, false},
        {{{5, 5}, {10, 5}}, {{10, 5}, {5, 5}}, {0, 0}, false},
        {{{5, 5}, {10, 5}}, {{7, 5}, {15, 5}}, {0, 0}, false},
        // Too short to tell.
        {{{0, 0}, {0.01f, 0}}, {{0, 0}, {0, 0.01f}}, {0, 0}, false},
        {{{0, 0}, {0.05f, 0}}, {{0, 0}, {0, 0.05f}}, {0, 0}, true},
        {TEN, Line2(), {0, 0}, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        bool found = !c.found;
        EXPECT_EQ(c.a.intersetionPoint(c.b, &found), c.point);
        EXPECT_EQ(found, c.found);
        EXPECT_EQ(c.a.intersects(c.b), c.found);
    }
}

TEST(Line, CrossesInSpace) {
    const Line3 ten({0, 0, 0}, {10, 0, 0});
    EXPECT_FALSE(ten.intersects(Line3({5, -5, -1}, {5, 5, -1})));
    EXPECT_FALSE(ten.intersects(Line3({5, 5, -1}, {5, -5, -1})));
    EXPECT_TRUE(ten.intersects(Line3({5, -5, -5}, {5, 5, 5})));
    EXPECT_FALSE(ten.intersects(Line3({5, 1, 1}, {5, 5, 5})));
    bool found = false;
    EXPECT_EQ(Line3({0, 0, 0}, {10, 10, 10}).intersetionPoint(Line3({0, 10, 0}, {10, 0, 10}), &found),
              Vector3(5, 5, 5));
    EXPECT_TRUE(found);
    EXPECT_EQ(ten.intersetionPoint(Line3({10, 0, 0}, {20, 0, 0}), &found), Vector3(10, 0, 0));
    EXPECT_TRUE(found);
    EXPECT_EQ(ten.intersetionPoint(Line3(), &found), Vector3());
    EXPECT_FALSE(found);
}

TEST(Line, TransformsItsEndPoints) {
    Matrix3x3 quarterTurn;
    quarterTurn.loadRotate(1.5707964f);
    Line2 line({1, 0}, {5, 0});
    line.transform(quarterTurn);
    expectLine(line, {0, 1}, {0, 5});
    EXPECT_EQ(line.getNormal(), Vector2(0, 1));

    Matrix4x4 turnAboutZ;
    turnAboutZ.loadRotateZ(90);
    EXPECT_EQ(Line3({1, 0, 2}, {5, 0, 2}).transform(turnAboutZ).getEndPoint(), Vector3(0, 5, 2));
}
