#include "gui/frame/MainFrame.h"
#include "manipulation/refusals.h"
#include "tests/app/Program.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"

#include <QLabel>
#include <gtest/gtest.h>

using namespace Brenlix;
using WORKBENCH::WorkSpace;

namespace {

/// Clicks into the view behind each question, as a window manager without modal windows lets users do.
struct ViewInput : testing::Test, TESTS::Program {
    struct : ::QObject {
        bool eventFilter(::QObject* watched, QEvent* event) override {
            if (event->type() == QEvent::Show && qobject_cast<QMessageBox*>(watched)) click({60, 150});
            return false;
        }
    } impatience;

    ViewInput() { qApp->installEventFilter(&impatience); }

    static unsigned int numCorners() {
        return WORKBENCH::ConstructionSpace::getInstance()->getFloorConstruct()->getNumConstructPoints();
    }
};

} // namespace

TEST_F(ViewInput, WaitsWhileTheUserIsAskedAboutTheNewMode) {
    for (const QPoint& corner : {QPoint(-120, -90), {120, -90}, {120, 90}, {-120, 90}})
        click(corner);
    ASSERT_EQ(numCorners(), 4U);

    messageBoxes.answer({QMessageBox::No});
    chooseMode(WorkSpace::E_WM_OBJECTS);
    EXPECT_EQ(messageBoxes.takeTitles().size(), 1);
    EXPECT_EQ(workSpace().getWorkingMode(), WorkSpace::E_WM_FLOORPLAN);
    EXPECT_EQ(numCorners(), 4U);
    EXPECT_FALSE(workSpace().isSwitching());

    click({60, 150});
    EXPECT_EQ(numCorners(), 5U) << "and is taken again afterwards";
}

TEST_F(ViewInput, IsToldWhyItIsRefusedUntilTheModeChanges) {
    buildRoom();
    const auto headline = [] {
        return window().getMainWidget()->findChild<QLabel*>("main_menu-lbl_statusbar_high")->text();
    };
    MANIPULATION::showRefusal("Hier nicht.");
    EXPECT_EQ(headline(), "Hier nicht.");
    chooseMode(WorkSpace::E_WM_WALLS_AND_FLOORS);
    EXPECT_EQ(headline(), "Auswählen");

    StateHandler::getInstance()->newStatusMessage("Nicht gespeichert.", E_ST_ERROR, 60000);
    chooseMode(WorkSpace::E_WM_OBJECTS);
    EXPECT_EQ(headline(), "Nicht gespeichert.") << "which is still so";
}
