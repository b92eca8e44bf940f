#include "gui/frame/MainFrame.h"
#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "tests/app/Program.h"
#include "workbench/commands/GroundPlot.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"

#include <QTest>
#include <cmath>
#include <gmock/gmock.h>

namespace Brenlix::TESTS {

using WORKBENCH::WorkSpace;

namespace {

struct PlanView : testing::Test, Program {};

} // namespace

TEST_F(PlanView, AndTheViewFromAboveKeepTheirZoomWhileOneGoesToAndFro) {
    for (const QSize size : {QSize(1100, 1000), {1270, 700}}) { // the plan is taller than wide, or wider
        window().getMainWidget()->resize(size);
        QTest::qWait(100);
        chooseMode(WorkSpace::E_WM_FLOORPLAN);
        if (project().getNumRooms() == 0) drawRoom();
        const auto heightSeen = [] {
            QCoreApplication::processEvents();
            return NAVIGATION::NavigationHandler::getInstance()
                ->getAdjustment(NAVIGATION::E_NM_SATELLITE)
                .orthographicHeight;
        };
        const double ofPlan = heightSeen();
        std::set<long> fromAbove;
        for (const Actions::Id view : {Actions::FLY, Actions::FROM_ABOVE, Actions::FROM_ABOVE}) {
            chooseMode(WorkSpace::E_WM_OBJECTS);
            action(view).trigger();
            if (view == Actions::FROM_ABOVE) fromAbove.insert(std::lround(heightSeen()));
            chooseMode(WorkSpace::E_WM_FLOORPLAN);
            EXPECT_NEAR(heightSeen(), ofPlan, 0.1) << size.width();
        }
        EXPECT_THAT(fromAbove, testing::SizeIs(1));
    }
}

TEST_F(PlanView, ShowsAllThatIsDrawnOrTracedAfterAReset) {
    NAVIGATION::NavigationHandler& cameras = *NAVIGATION::NavigationHandler::getInstance();
    const auto view = [&] { return cameras.getAdjustment(NAVIGATION::E_NM_SATELLITE); };
    const auto seenAfterReset = [&] {
        action(Actions::RESET_CAMERA).trigger();
        QRectF area(0, 0, view().orthographicWidth, view().orthographicHeight);
        area.moveCenter({view().x, view().z});
        return area;
    };
    const auto drawing = [] {
        QPolygonF corners;
        for (const BASE::Vector2& corner :
             WORKBENCH::ConstructionSpace::getInstance()->getFloorConstruct()->getPositions())
            corners << QPointF(corner.x(), corner.y());
        return corners;
    };
    const NAVIGATION::AdjustmentSettings sheet = view();
    NAVIGATION::AdjustmentSettings larger = sheet;
    larger.x = 500;
    larger.orthographicHeight *= 3;
    cameras.getCurrentNavigation()->resetCamera(larger);
    click({0, 0});
    EXPECT_TRUE(seenAfterReset().contains(drawing().at(0))) << "a single corner";
    EXPECT_NEAR(view().orthographicHeight, sheet.orthographicHeight, 1);

    projects().startEmptyProject();
    cameras.getCurrentNavigation()->resetCamera(larger);
    drawRoom();
    for (const QSize size : {QSize(1024, 1000), {1270, 700}}) { // the plan is taller than wide, or wider
        window().getMainWidget()->resize(size);
        QTest::qWait(100);
        EXPECT_TRUE(seenAfterReset().contains(drawing().boundingRect())) << size.width();
    }

    projects().startEmptyProject();
    EXPECT_NEAR(seenAfterReset().height(), sheet.orthographicHeight, 1);
    constexpr float EDGE = 1200;
    const COMMANDS::GroundPlot plot;
    const BASE::Vector2 scale(EDGE / plot.getAreaSize().x(), EDGE / plot.getAreaSize().y());
    plot.write({"plan.png", {-0.5f, 0.25f}, scale, 0});
    EXPECT_TRUE(seenAfterReset().contains(QRectF(0, -0.75 * EDGE, EDGE, EDGE)));
}

TEST_F(PlanView, AndTheViewFromAboveAreSavedApart) {
    NAVIGATION::NavigationHandler& cameras = *NAVIGATION::NavigationHandler::getInstance();
    const auto view = [&] { return cameras.getAdjustment(NAVIGATION::E_NM_SATELLITE); };
    const double yawOfPlan = view().yaw;
    buildRoom();
    action(Actions::FROM_ABOVE).trigger();
    NAVIGATION::AdjustmentSettings corner = view();
    corner.x += 100;
    corner.orthographicHeight /= 3;
    corner.yaw += 30;
    cameras.getCurrentNavigation()->resetCamera(corner);
    chooseMode(WorkSpace::E_WM_FLOORPLAN);
    ASSERT_TRUE(projects().save());
    ASSERT_TRUE(projects().loadProject(QString::fromStdString(project().getProjectId())));
    EXPECT_NEAR(view().x, corner.x, 0.1);
    EXPECT_NEAR(view().orthographicHeight, corner.orthographicHeight, 0.1);
    EXPECT_NEAR(view().yaw, corner.yaw, 0.1);
    chooseMode(WorkSpace::E_WM_FLOORPLAN);
    EXPECT_NEAR(view().yaw, yawOfPlan, 0.1);
}

TEST_F(PlanView, OfALoadedRoomFollowsItsChangesUnlessTheUserHasMovedIt) {
    NAVIGATION::NavigationHandler& cameras = *NAVIGATION::NavigationHandler::getInstance();
    const auto view = [&] { return cameras.getAdjustment(NAVIGATION::E_NM_FLIGHT); };
    buildRoom();
    for (const bool isMoved : {false, true}) {
        NAVIGATION::AdjustmentSettings saved = view();
        if (isMoved) saved.yaw += 10;
        cameras.getCurrentNavigation()->resetCamera(saved);
        ASSERT_TRUE(projects().save());
        ASSERT_TRUE(projects().loadProject(QString::fromStdString(project().getProjectId())));
        EXPECT_NEAR(view().yaw, saved.yaw, 0.1);

        chooseMode(WorkSpace::E_WM_FLOORPLAN);
        const auto plan = WORKBENCH::ConstructionSpace::getInstance()->getFloorConstruct();
        plan->setRoomHeight(2 * plan->getRoomHeight());
        chooseMode(WorkSpace::E_WM_OBJECTS);
        EXPECT_EQ(std::abs(view().y - saved.y) < 1, isMoved);
    }
}

} // namespace Brenlix::TESTS
