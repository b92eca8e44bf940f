#include "gui/frame/MainFrame.h"
#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "tests/app/Program.h"

#include <QTest>
#include <gtest/gtest.h>

namespace Brenlix::TESTS {

using WORKBENCH::WorkSpace;

namespace {

struct PlanView : testing::Test, Program {};

} // namespace

TEST_F(PlanView, KeepsItsZoomWhileOneFurnishes) {
    for (const QSize size : {QSize(1100, 1000), {1270, 700}}) { // the plan is taller than wide, or wider
        window().getMainWidget()->resize(size);
        QTest::qWait(100);
        chooseMode(WorkSpace::E_WM_FLOORPLAN);
        if (project().getNumRooms() == 0) drawRoom();
        const auto heightOfPaper = [] {
            QCoreApplication::processEvents();
            return NAVIGATION::NavigationHandler::getInstance()
                ->getAdjustment(NAVIGATION::E_NM_SATELLITE)
                .orthographicHeight;
        };
        const double height = heightOfPaper();
        for (int visit = 0; visit < 2; ++visit) {
            chooseMode(WorkSpace::E_WM_OBJECTS);
            QCoreApplication::processEvents();
            chooseMode(WorkSpace::E_WM_FLOORPLAN);
            EXPECT_NEAR(heightOfPaper(), height, 0.1) << size.width() << " x " << size.height();
        }
    }
}

} // namespace Brenlix::TESTS
