#include "base/scene/Light.h"
#include "gui/DockContainerWidget.h"
#include "gui/panels/EnvironmentSettingsWidget.h"
#include "gui/panels/LightsManagementElement.h"
#include "gui/widgetNames.h"
#include "model/Floorplan.h"
#include "tests/app/Program.h"
#include "tests/gui/sliders.h"
#include "tests/support/Hand.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/environment/Environment.h"
#include "workbench/scene/WidgetManager.h"
#include "workbench/undo/RedoUndoManager.h"

#include <QComboBox>
#include <QLabel>
#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::TESTS;
using WORKBENCH::WorkSpace;
using WORKBENCH::WorkSpaceLock;

namespace {

/// An unchanged project with a room, and one page of the right dock.
struct PanelInProgram : testing::Test, Program {
    explicit PanelInProgram(const char* page)
        : panel(
              *static_cast<GUI::DockContainerWidget*>(window().getWidget(GUI::RIGHT_DOCK))->getWidget(page)) {
        buildRoom();
        static_cast<GUI::DockContainerWidget*>(window().getWidget(GUI::RIGHT_DOCK))->showWidget(page);
        unfoldAll(panel);
        project().setDirty(false);
    }

    template<typename Widget = QWidget>
    Widget* part(const char* name) const {
        return panel.findChild<Widget*>(name);
    }
    void press(const char* name) const { Hand().click(part(name)); }
    void undo() const { undoManager.getUndoAction()->trigger(); }
    void redo() const { undoManager.getRedoAction()->trigger(); }

    QWidget& panel;
    WORKBENCH::RedoUndoManager& undoManager = *workSpace().getRedoUndoManager();
};

struct Sun : PanelInProgram {
    Sun() : PanelInProgram(GUI::SUN_PAGE) {}

    /// Latitude, longitude and power, which the panel must show as they are.
    std::string state() const {
        const auto& shown = static_cast<GUI::EnvironmentSettingsWidget&>(panel);
        EXPECT_NEAR(shown.getLatitude(), sun.getSunLatitude(), 0.05);
        EXPECT_NEAR(shown.getLongitude(), sun.getSunLongitude(), 0.05);
        EXPECT_NEAR(shown.getPower(), sun.getSunPower(), 0.01);
        EXPECT_NEAR(shown.getDiffuseTemperature(), sun.getSunDiffuseTemperatur(), 1);
        return QString("%1 %2 %3")
            .arg(shown.getLatitude())
            .arg(shown.getLongitude())
            .arg(shown.getPower())
            .toStdString();
    }

    WORKBENCH::Environment& sun = *workSpace().getEnvironment();
    QSlider* const height = part<QSlider>("sld_degree_nttn");
    QSlider* const power = part("lbl_power")->parent()->findChild<QSlider*>();
};

/// The room's own point light, and a new spot, which is selected.
struct Lamps : PanelInProgram {
    Lamps() : PanelInProgram(GUI::LIGHT_PAGE) { press("btn_light_spot_new"); }

    QList<GUI::LightsManagementElement*> entries() const {
        return panel.findChildren<GUI::LightsManagementElement*>();
    }
    static SmartPtr<BASE::Light> light(size_t index) {
        return project().getFloorplan(0)->getLights().at(index);
    }

    QSlider* const power = part<QSlider>("sld_power");
    QSlider* const inner = part<QSlider>("wid_light_settings-sld_inner_angle");
};

TEST_F(Sun, EachGestureIsOneStepThatThePanelFollowsBothWays) {
    std::vector states{state()};
    typeBeside(power, "40\r");
    EXPECT_TRUE(project().isDirty(false));
    states.push_back(state());
    typeBeside(height, "-5\r");
    states.push_back(state());
    QTest::keyClick(part("cbb_property"), Qt::Key_End);
    states.push_back(state());
    EXPECT_EQ(states, (std::vector<std::string>{"60 52.5 1", "60 52.5 0.4", "-5 52.5 0.37", "7 155 0.67"}));

    for (const int step : {2, 1, 0}) {
        undo();
        EXPECT_EQ(state(), states[size_t(step)]);
    }
    for (const int step : {1, 2, 3}) {
        redo();
        EXPECT_EQ(state(), states[size_t(step)]);
    }
}

TEST_F(Sun, ARefusedOrIdleGestureLeavesNoStep) {
    const QString lastStep = undoManager.undoText();
    {
        const auto lock = WorkSpaceLock::take(workSpace(), false);
        typeBeside(height, "5\r");
    }
    QTest::keyClick(part("btn_reset_property"), Qt::Key_Space);
    EXPECT_EQ(state(), "60 52.5 1");
    EXPECT_EQ(undoManager.undoText(), lastStep);
    EXPECT_FALSE(project().isDirty(false));
}

TEST_F(Sun, ATypedHeightThatIsTakenBackLeavesNothingBehind) {
    typeBeside(power, "40\r");
    typeBeside(height, "5");
    EXPECT_EQ(state(), "5 52.5 0.62");
    QTest::keyClick(fieldBeside(height), Qt::Key_Escape);
    EXPECT_EQ(state(), "60 52.5 0.4");
    typeBeside(height, "60\r");
    EXPECT_EQ(state(), "60 52.5 0.4") << "the 6 has changed the power";
    undo();
    EXPECT_EQ(state(), "60 52.5 1") << "there was no other step";
}

TEST_F(Sun, KeepsTheUsersOwnPowerWhenTheLightAroundIsReset) {
    typeBeside(power, "40\r");
    QTest::keyClick(part("btn_reset_property"), Qt::Key_Space);
    EXPECT_EQ(state(), "60 52.5 0.4");
    undo();
    EXPECT_EQ(state(), "60 52.5 1");
}

TEST_F(Sun, ASaveTakesTheOpenGestureAlongAndALoadShowsIt) {
    auto* const themes = panel.findChildren<QComboBox*>().at(1);
    QTest::keyClick(themes, Qt::Key_Down);
    EXPECT_EQ(sun.getEnvironmentId(), 1);
    QTest::keyClick(height, Qt::Key_Left);
    action(Actions::SAVE).trigger();
    ASSERT_FALSE(project().isDirty(false));
    const QString id = QString::fromStdString(project().getProjectId());

    action(Actions::NEW_PROJECT).trigger();
    EXPECT_EQ(state(), "60 52.5 1");
    EXPECT_EQ(themes->currentIndex(), 0);
    ASSERT_TRUE(projects().loadProject(id));
    EXPECT_EQ(state(), "59 52.5 1");
    EXPECT_EQ(themes->currentIndex(), 1);
}

TEST_F(Lamps, EachGestureIsOneStepOnTheSelectedLight) {
    const float innerBefore = light(1)->getInnerAngle();
    dragHandle(power, {-20, -500});
    EXPECT_TRUE(workSpace().isLocked());
    Hand().release();
    QTest::keyClick(part("cbb_property"), Qt::Key_T); // Tageslichtlampe
    typeBeside(inner, "171\r");
    EXPECT_EQ(light(1)->getPower(), 1);
    EXPECT_EQ(light(1)->getTemperature(), 6900);
    EXPECT_EQ(light(0)->getPower(), 0.8f);

    undo();
    EXPECT_EQ(light(1)->getInnerAngle(), innerBefore);
    undo();
    EXPECT_EQ(textBeside(power), "0%");
    EXPECT_EQ(textBeside(part<QSlider>("sld_temperatur")), "5400K");
    undo();
    EXPECT_EQ(light(1)->getPower(), 0.8f);
    EXPECT_EQ(textBeside(power), "80%") << "as it was before the drag";

    Hand().click(entries().at(0));
    for (int step = 0; step < 3; ++step)
        redo();
    EXPECT_EQ(light(1)->getInnerAngle(), 85.5f);
    EXPECT_EQ(textBeside(power), "80%") << "it shows the other light";
    Hand().click(entries().at(1));
    EXPECT_EQ(textBeside(inner), "171.0°");
}

TEST_F(Lamps, HaveOnePowerWhicheverWayItIsChosen) {
    auto* const lamp = part<QComboBox>("cbb_property");
    const auto isShown = [&](const char* percent, float own) {
        EXPECT_EQ(textBeside(power), percent);
        EXPECT_FLOAT_EQ(light(1)->getPower(), own);
    };
    const auto brightness = [] { return light(1)->getLightColor(false).red() + 255 * light(1)->getGlare(); };
    typeBeside(power, "5\r");
    QTest::keyClick(lamp, Qt::Key_Down);
    isShown("30%", 0.3f);
    const float candle = brightness();
    typeBeside(power, "31\r");
    isShown("31%", 0.31f);
    EXPECT_GT(brightness(), candle);
    EXPECT_LT(brightness(), candle * 1.1f);
    typeBeside(part<QSlider>("sld_temperatur"), "5000\r");
    isShown("31%", 0.31f);

    undo();
    undo();
    isShown("30%", 0.3f);
    EXPECT_EQ(lamp->currentIndex(), E_IT_CANDLE);
    typeBeside(power, "101\r");
    isShown("30%", 0.3f);
    EXPECT_EQ(lamp->currentIndex(), E_IT_CANDLE) << "what was refused has changed nothing";
    typeBeside(power, "5");
    QTest::keyClick(fieldBeside(power), Qt::Key_Z, Qt::ControlModifier);
    isShown("30%", 0.3f);
    EXPECT_EQ(lamp->currentIndex(), E_IT_CANDLE) << "nor has what was typed back";
    undo();
    isShown("5%", 0.05f);
    undo();
    isShown("80%", 0.8f);
}

TEST_F(Lamps, KeepTheirPlaceInTheListWhenADeletionIsTakenBack) {
    const auto names = [this] {
        std::map<int, std::string> byHeight;
        for (const auto* const entry : entries())
            byHeight[entry->y()] = entry->findChild<QLabel*>()->text().toStdString();
        return byHeight;
    };
    static_cast<GUI::DockContainerWidget*>(window().getWidget(GUI::RIGHT_DOCK))->showWidget(GUI::LIGHT_PAGE);
    ASSERT_TRUE(QTest::qWaitFor([&] { return names().size() == 2; }));
    const auto before = names();
    Hand().click(entries().at(0));
    press("btn_light_delete");
    undo();
    EXPECT_TRUE(QTest::qWaitFor([&] { return names() == before; }));

    const auto lock = WorkSpaceLock::take(workSpace(), false);
    Hand().click(entries().at(1)); // the first one again, with a new entry
    press("btn_light_delete");
    EXPECT_TRUE(QTest::qWaitFor([&] { return names() == before; })) << "the deletion was refused";
}

TEST_F(Lamps, ComeAndGoWithUndoAndWithTheProject) {
    press("btn_light_omni_toggle");
    press("btn_light_delete");
    EXPECT_EQ(project().getFloorplan(0)->getLights().size(), 1U);
    undo();
    ASSERT_EQ(entries().size(), 2);
    EXPECT_EQ(light(1)->getLightType(), SPOT);

    action(Actions::SAVE).trigger();
    const QString id = QString::fromStdString(project().getProjectId());
    action(Actions::NEW_PROJECT).trigger();
    EXPECT_EQ(entries().size(), 0);
    ASSERT_TRUE(projects().loadProject(id));
    ASSERT_EQ(entries().size(), 2);
    EXPECT_FALSE(entries().at(0)->isSwitchChecked());
    EXPECT_TRUE(entries().at(1)->isSwitchChecked());
}

TEST_F(Lamps, WhatALockRefusesIsTakenBackInThePanel) {
    {
        const auto lock = WorkSpaceLock::take(workSpace(), false);
        typeBeside(power, "5\r");
        press("btn_light_spot_toggle");
        press("btn_light_delete");
        press("btn_light_omni_new");
    }
    ASSERT_EQ(entries().size(), 2);
    EXPECT_TRUE(entries().at(1)->isChecked() && entries().at(1)->isSwitchChecked());
    EXPECT_EQ(textBeside(power), "80%");
    EXPECT_EQ(light(1)->getPower(), 0.8f);
    undo();
    EXPECT_EQ(entries().size(), 1) << "the last step was the second light";
}

TEST_F(Lamps, TheButtonFollowsTheToolAndTheMarkerTheSwitch) {
    auto* const button = part<QAbstractButton>("btn_light_dummy_toggle");
    EXPECT_FALSE(button->isChecked());
    press("btn_light_dummy_toggle");
    EXPECT_TRUE(action(Actions::MOVE_LIGHT).isChecked());

    const auto marker = WORKBENCH::WidgetManager::getInstance()->getLightWidgetFromLight(light(1));
    ASSERT_TRUE(marker);
    EXPECT_TRUE(marker->hasState(WIDGETS::E_WS_SELECTED)) << "it is dark";
    press("btn_light_spot_toggle");
    EXPECT_FALSE(marker->hasState(WIDGETS::E_WS_ACTIVE));
    undo();
    EXPECT_TRUE(marker->hasState(WIDGETS::E_WS_ACTIVE) && entries().at(1)->isSwitchChecked());

    action(Actions::ROTATE_OBJECT).trigger();
    EXPECT_FALSE(button->isChecked());
    EXPECT_EQ(workSpace().getInputUsageHint(), WorkSpace::E_IU_ROTATE_OBJECT);
}

} // namespace
