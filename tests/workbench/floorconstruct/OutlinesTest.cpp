#include "workbench/floorconstruct/ConstructPoint.h"
#include "workbench/floorconstruct/ShapeGenerator.h"
#include "workbench/floorconstruct/angles.h"

#include <QtMath>
#include <gtest/gtest.h>

using namespace Brenlix;
using namespace FLOORCONSTRUCT;
using BASE::Vector2;
using Outline = ShapeGenerator::Outline;

namespace {

/// Walls of 24, base boards of 2. The ring stands for the construct points and for the wall points.
ShapeGenerator shapesOf(const Outline& ring, float innerOffset = 0, bool useConstructPoints = true) {
    const SmartPtr<FloorConstruct> plan = new FloorConstruct;
    plan->setWallThickness(24);
    plan->setBaseBoardThickness(2);
    for (const Vector2& position : ring) {
        const SmartPtr<MODEL::WallPoint> wallPoint = new MODEL::WallPoint;
        wallPoint->setPos(useConstructPoints ? Vector2() : position);
        plan->insertConstructPoint(
            new ConstructPoint(useConstructPoints ? position : Vector2(), wallPoint, nullptr, nullptr),
            plan->getNumConstructPoints());
    }
    ShapeGenerator shapes(plan, innerOffset);
    shapes.generateShapes(useConstructPoints);
    return shapes;
}

Outline cornersOf(const BASE::BoundingBox2& shape) {
    return {shape.getVertex(BASE::E_BB2_LOWER_LEFT), shape.getVertex(BASE::E_BB2_LOWER_RIGHT),
            shape.getVertex(BASE::E_BB2_UPPER_RIGHT), shape.getVertex(BASE::E_BB2_UPPER_LEFT)};
}

Outline rectangle(float margin) {
    return {
        {-margin, -margin}, {400 + margin, -margin}, {400 + margin, 300 + margin}, {-margin, 300 + margin}};
}

} // namespace

TEST(Outlines, WallsGrowOutwardsAndBaseBoardsInwardsHoweverTheRingIsWound) {
    const ShapeGenerator shapes = shapesOf(rectangle(0));
    EXPECT_EQ(shapes.getInnerWallPoints(), rectangle(0));
    EXPECT_EQ(shapes.getWallPoints(), rectangle(12));
    EXPECT_EQ(shapes.getOuterWallPoints(), rectangle(24));
    EXPECT_EQ(shapes.getInnerBaseBoardPoints(), rectangle(-2));

    const Outline wall = {{0, 0}, {400, 0}, {424, -24}, {-24, -24}},
                  board = {{2, 2}, {398, 2}, {400, 0}, {0, 0}};
    EXPECT_EQ(cornersOf(shapes.getWallShapes()[0]), wall);
    EXPECT_EQ(cornersOf(shapes.getBaseBoardShapes()[0]), board);

    const ShapeGenerator clockwise = shapesOf({{0, 0}, {0, 300}, {400, 300}, {400, 0}});
    EXPECT_EQ(cornersOf(clockwise.getWallShapes()[3]), wall);
    EXPECT_EQ(cornersOf(clockwise.getBaseBoardShapes()[3]), board);
}

TEST(Outlines, TheInnerOffsetCountsForConstructPointsOnly) {
    const ShapeGenerator pushed = shapesOf(rectangle(0), 0.5f);
    EXPECT_EQ(pushed.getInnerWallPoints(), rectangle(-0.5f));
    EXPECT_EQ(pushed.getInnerBaseBoardPoints(), rectangle(-2.5f));
    EXPECT_EQ(pushed.getOuterWallPoints(), rectangle(24));

    const ShapeGenerator loaded = shapesOf(rectangle(12), 0.5f, false);
    EXPECT_EQ(loaded.getInnerWallPoints(), rectangle(0));
    EXPECT_EQ(loaded.getInnerBaseBoardPoints(), rectangle(-2));
    EXPECT_EQ(loaded.getOuterWallPoints(), rectangle(24));
}

TEST(Outlines, OddCornersStayBesideTheirPoints) {
    const struct {
        const char* name;
        Outline ring;
        size_t corner;
        Vector2 outer;
    } cases[] = {
        {"concave", {{0, 0}, {400, 0}, {400, 200}, {200, 200}, {200, 300}, {0, 300}}, 3, {224, 224}},
        {"slanted", {{0, 0}, {400, 0}, {0, 300}}, 1, {472, -24}},
        {"straight on", {{0, 0}, {150, 0}, {400, 0}, {400, 300}}, 1, {150, -24}},
        {"first of two in one place", {{0, 0}, {400, 0}, {400, 0}, {400, 300}}, 1, {400, -24}},
        {"second of two in one place", {{0, 0}, {400, 0}, {400, 0}, {400, 300}}, 2, {424, -24}},
        {"two in one place at the start", {{400, 0}, {400, 0}, {400, 300}, {0, 0}}, 0, {400, -24}},
    };
    for (const auto& test : cases)
        EXPECT_EQ(shapesOf(test.ring).getOuterWallPoints()[test.corner], test.outer) << test.name;
}

TEST(Outlines, AnglesAreMeasuredAllTheWayRound) {
    const struct {
        Vector2 direction;
        double ofNode, inPanel;
    } cases[] = {{{5, 0}, 0, 0},
                 {{0, 1}, -90, 270},
                 {{-3, 0}, -180, 180},
                 {{0, -1}, -270, 90},
                 {{0, 0}, 0, 0},
                 {{1, 300}, -89.809, 270.191},
                 {{1000, 0.2f}, -0.0115, 359.9885}};
    for (const auto& test : cases) {
        EXPECT_NEAR(qRadiansToDegrees(getAngle({1, 0}, test.direction)), test.ofNode, 1e-3);
        EXPECT_NEAR(qRadiansToDegrees(getClockwiseAngle({1, 0}, test.direction)), test.inPanel, 1e-3);
    }
}
