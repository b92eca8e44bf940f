#include "workbench/floorconstruct/snapping/CreateSnapper.h"
#include "tests/support/Workbench.h"
#include "tests/support/printing.h"
#include "workbench/floorconstruct/ConstructPoint.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"
#include "workbench/scene/WidgetManager.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::FLOORCONSTRUCT;
using BASE::Vector2;

namespace {

struct SnappingNewCorners : testing::Test, TESTS::Workbench {
    static WORKBENCH::WidgetManager::Widgets snapLines() {
        return WORKBENCH::WidgetManager::getInstance()->getWidgetByType(WIDGETS::E_WT_SNAP_LINE);
    }

    static std::string onto(const Snapper::SnapResult& result) {
        std::string targets;
        if (result.pointSnapped) targets += "first corner";
        if (result.lineSnapped) targets += "edge " + std::to_string(result.edgeIndex);
        if (result.angleLineSnapped) targets += "angle line";
        if (result.lastEdgeLineSnapped) targets += "closing line";
        EXPECT_EQ(result.snapped, !targets.empty());
        return targets;
    }
};

} // namespace

TEST_F(SnappingNewCorners, TakesTheFirstCornerThenWallsThenLines) {
    const Corners hook = {{0, 0}, {300, 0}, {300, 200}};
    const Corners slanted = {{0, 0}, {300, 400}};
    const struct {
        Corners corners;
        Vector2 pointer;
        bool relative;
        const char* target;
        Vector2 position;
        bool showsLine;
    } cases[] = {
        {{}, {5, 5}, false, "", {5, 5}, false},
        {{{0, 0}}, {12, 5}, true, "", {12, 5}, false},
        {{{0, 0}}, {12, 0.5f}, false, "angle line", {12.0104f, 0}, true},
        {{{0, 0}}, {1000, 0.2f}, false, "angle line", {1000, 0}, true},
        {{{0, 0}}, {1000, 300}, false, "", {1000, 300}, true},
        {{{0, 0}, {100, 0}}, {150, 40}, false, "angle line", {145.2769f, 45.2769f}, true},
        {{{0, 0}, {100, 0}}, {300, 0}, false, "closing line", {300, 0}, true}, // it wins a tie
        {hook, {15, 2}, false, "first corner", {0, 0}, false},
        {hook, {312, 50}, false, "edge 1", {300, 50}, false},
        {hook, {150, 100}, false, "", {150, 100}, true}, // on the hidden closing edge
        {hook, {5, 195}, false, "closing line", {0, 200}, true},
        {hook, {7, 24}, false, "edge 0", {7, 0}, false},
        {hook, {-14, 48}, false, "closing line", {0, 50}, true},
        {slanted, {-86, 702}, true, "angle line", {-92.0816f, 694.0612f}, true},
        {slanted, {-280, 195}, true, "closing line", {-272.9689f, 204.7267f}, true},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(testing::PrintToString(row.pointer));
        workSpace.clear(true, 0);
        draw(row.corners);
        CreateSnapper snapper(&construct());
        const Snapper::SnapResult result = snapper.snap(row.pointer, row.relative);
        EXPECT_EQ(onto(result), row.target);
        EXPECT_EQ(result.position, row.position);
        EXPECT_EQ(snapLines().at(0)->getVisibility(), row.showsLine);
    }
    EXPECT_TRUE(snapLines().empty());
}

TEST_F(SnappingNewCorners, LetsAPartitionBeDrawn) {
    draw({{0, 0}, {0, -200}, {10, -200}});
    CreateSnapper snapper(&construct());
    const auto snapAt = [&](float centimetresPerPixel, const Vector2& pointer) {
        WORKBENCH::ConstructionSpace::getInstance()->getUpdateEventHandler()->handleOrthographicSizeChanged(
            QVector2D(WIDTH, HEIGHT) * centimetresPerPixel);
        return onto(snapper.snap(pointer, false));
    };
    EXPECT_EQ(snapAt(2, {10, -20}), "angle line");
    EXPECT_EQ(snapAt(2, {4, -20}), "edge 0");
    EXPECT_EQ(snapAt(2, {10, 0}), "first corner");
    EXPECT_EQ(snapAt(0.5f, {10, -20}), "angle line");
    EXPECT_EQ(snapAt(0.5f, {10, 0}), "closing line") << "where it meets the angle line";
    EXPECT_EQ(snapAt(0.01f, {4, -20}), "edge 0") << "it is drawn there";
}

TEST_F(SnappingNewCorners, ShowsTheLineOnTheSideOfThePointer) {
    draw({{100, 50}});
    CreateSnapper snapper(&construct());
    for (const Vector2& way :
         {Vector2(1, 1), Vector2(0, 1), Vector2(-1, 1), Vector2(1, -1), Vector2(-1, 0)}) {
        snapper.updateSnapLine(Vector2(103, 52) + way * 200, false);
        const BASE::Vector3 end = snapLines().at(0)->getNodeMatrix() * BASE::Vector3(1, 0, 0);
        EXPECT_LT(Vector2(end.x(), end.z()).distance(Vector2(100, 50) + way.normalized() * 10000), 0.1f);
    }
    snapper.reset(&construct());
    EXPECT_FALSE(snapLines().at(0)->getVisibility());
}

TEST_F(SnappingNewCorners, OffersOnlyTheWallsOfAClosedRoom) {
    buildRoom();
    CreateSnapper snapper(&construct());
    EXPECT_EQ(onto(snapper.snap({-190, 20}, true)), "edge 3");
    EXPECT_EQ(onto(snapper.snap({-205, -155}, false)), "");
    EXPECT_EQ(onto(snapper.snap({-200, 400}, false)), "");
}

TEST_F(SnappingNewCorners, TakesTheWallsAsTheyAreNow) {
    draw(RECTANGLE);
    CreateSnapper snapper(&construct());
    undoManager.undo(0);
    EXPECT_EQ(onto(snapper.snap({0, 150}, false)), "angle line");
    construct().getConstructPoint(1)->setConstructionPoint({200, -550});
    EXPECT_EQ(onto(snapper.snap({195, -500}, false)), "edge 1");
}
