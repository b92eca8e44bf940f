#include "gui/DockContainerWidget.h"
#include "gui/controls/SectionHeader.h"
#include "gui/frame/MainFrame.h"
#include "gui/widgetNames.h"
#include "tests/app/Program.h"
#include "tests/support/legibility.h"

#include <QTest>
#include <gtest/gtest.h>

namespace Brenlix::TESTS {

using WORKBENCH::WorkSpace;

namespace {

struct Looks : testing::Test, Program {
    void expectLegibleMode(WorkSpace::E_WorkingMode mode, const QString& name) {
        chooseMode(mode);
        ASSERT_EQ(workSpace().getWorkingMode(), mode);
        auto& dock = *static_cast<GUI::DockContainerWidget*>(window().getWidget(GUI::RIGHT_DOCK));
        for (const char* page : {GUI::FLOORPLAN_PAGE, GUI::OBJECT_PAGE, GUI::SUN_PAGE, GUI::LIGHT_PAGE}) {
            dock.showWidget(page);
            if (dock.getActiveWidgetId() == page) expectLegible(frame, name + '-' + page);
        }
    }

    void expectLegibleViews(const QString& language) {
        expectLegibleMode(WorkSpace::E_WM_OBJECTS, language + "-objects");
        expectLegibleMode(WorkSpace::E_WM_WALLS_AND_FLOORS, language + "-surfaces");
        expectLegibleMode(WorkSpace::E_WM_FLOORPLAN, language + "-plan");
        window().switchState(GUI::WindowManager::E_DS_MANAGEMENTVIEW);
        for (const Actions::Id page : {Actions::OPEN_PROJECT, Actions::OPTIONS, Actions::GRAPHICS}) {
            action(page).trigger();
            expectLegible(frame, language + '-' + action(page).objectName());
        }
        window().switchState(GUI::WindowManager::E_DS_WEBVIEW);
        expectLegible(frame, language + "-web");
    }

    GUI::MainFrame& frame = *window().getMainWidget();
};

} // namespace

TEST_F(Looks, EveryActionHasAnIconAndNothingIsClippedInEitherLanguage) {
    frame.resize(1280, 800);
    for (int id = 0; id < Actions::NUM_ACTIONS; ++id)
        EXPECT_FALSE(action(Actions::Id(id)).icon().isNull())
            << qPrintable(action(Actions::Id(id)).objectName());
    for (auto* const header : frame.findChildren<GUI::SectionHeader*>())
        header->setChecked(true);
    QTest::qWait(1000); // they unfold

    buildRoom();
    expectLegibleViews("de");
    action(Actions::LANGUAGE).trigger();
    ASSERT_TRUE(QTest::qWaitFor([] { return action(Actions::LANGUAGE).text() == "Deutsch"; }));
    expectLegibleViews("en");
}

} // namespace Brenlix::TESTS
