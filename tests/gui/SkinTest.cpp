#include "gui/Skin.h"

#include "globals/settings/ConfigManager.h"
#include "gui/BrowserWidget.h"
#include "gui/DockContainerWidget.h"
#include "gui/GuiElementFactory.h"
#include "gui/TitledToolBar.h"
#include "gui/controls/PushButton.h"
#include "gui/controls/SectionHeader.h"
#include "gui/dialogs/BrenlixWaitingWidget.h"
#include "gui/dialogs/LauncherWin.h"
#include "gui/dialogs/PasswordDialog.h"
#include "gui/dialogs/SplashScreen.h"
#include "gui/options/GeneralOptionWidget.h"
#include "gui/options/GraphicOptionWidget.h"
#include "gui/panels/EnvironmentSettingsWidget.h"
#include "gui/panels/FloorplanPropertiesWidget.h"
#include "gui/panels/LightOptionWidget.h"
#include "gui/panels/NoSelectionWidget.h"
#include "gui/panels/ObjectPropertiesWidget.h"
#include "gui/panels/RoomPropertiesWidget.h"
#include "tests/gui/WindowTest.h"
#include "tests/support/Hand.h"
#include "tests/support/OgreScene.h"
#include "tests/support/legibility.h"

#include <QAbstractItemView>
#include <QAction>
#include <QComboBox>
#include <QFileDialog>
#include <QMessageBox>
#include <QToolButton>
#include <QVector2D>

namespace Brenlix::TESTS {

using namespace GUI;

namespace {

class SkinTest : public WindowTest {
protected:
    SkinTest() {
        EXPECT_TRUE(Skin::load());
        Skin::apply();
        frame.resize(1280, 800);
    }

    QAction* action(const QString& name, const QString& text, bool checked = false) {
        QAction* const made = GuiElementFactory::generateAction(&frame, "action-" + name, checked, checked);
        made->setText(text);
        return made;
    }

    static void showAndCheck(QWidget& window, const QString& name) {
        window.show();
        ASSERT_TRUE(QTest::qWaitForWindowExposed(&window));
        expectLegible(window, name);
        window.hide();
    }
};

/// With all its sections open, and with room for them.
void expectLegiblePanel(QWidget& panel, const QString& name) {
    panel.resize(266, 760);
    panel.show();
    ASSERT_TRUE(QTest::qWaitForWindowExposed(&panel));
    for (SectionHeader* const header : panel.findChildren<SectionHeader*>())
        header->setChecked(true);
    const auto unfolds = [](const BaseWidget* part) {
        return part->isVisible() && part->maximumHeight() < part->sizeHint().height();
    };
    EXPECT_TRUE(QTest::qWaitFor([&] {
        const auto parts = panel.findChildren<BaseWidget*>();
        return std::none_of(parts.begin(), parts.end(), unfolds);
    }));
    expectLegible(panel, name);
}

class SkinnedPanel : public testing::Test {
protected:
    SkinnedPanel() {
        EXPECT_TRUE(Skin::load());
        Skin::apply();
    }
};

} // namespace

TEST_F(SkinTest, TheMenuAndItsPages) {
    manager.addAction(action("new", "Neues Projekt"));
    manager.addAction(GuiElementFactory::generateSeparatorAction(&frame, {}));
    manager.addAction(action("export", "Als OBJ exportieren"));
    manager.addAction(action("options", "Einstellungen", true));

    auto* const general = new GeneralOptionWidget;
    general->setModelsSize(123'456'789);
    general->setCookiesSize(512);
    general->setMaxWebCacheSize(10000);
    general->setScreenshotPath("/home/anna/Bilder/brenlix");
    manager.addWidget("general", general, Manager::E_DS_MANAGEMENTVIEW, Manager::E_DA_COLUMN_1, true, false);
    expectLegible(frame, "general");

    auto* const graphics = new GraphicOptionWidget;
    graphics->setGraphicQualitySlider(1);
    graphics->setAntialiasingSliderValues({0, 4, 16}, 16);
    graphics->setInterpolationLabelEnabled(E_GTF_TRILINEAR);
    graphics->setShadowLabelEnabled(false);
    graphics->setAmbientOcclusionButton(true, false);
    graphics->setGlowButton(false, false);
    manager.addWidget("graphics", graphics, Manager::E_DS_MANAGEMENTVIEW, Manager::E_DA_COLUMN_1, true,
                      false);
    expectLegible(frame, "graphics");
}

TEST_F(SkinTest, The3DViewAndTheWebView) {
    auto* const bar = GuiElementFactory::generateTitledToolBar(&frame, Qt::TopToolBarArea, "bar");
    bar->setWindowTitle("Wände");
    bar->addAction(action("draw_walls", "Zeichnen", true));
    bar->addAction(action("delete_wall_point", "Wandpunkt löschen"));
    bar->addAction(action("snapping", "Einrasten"));
    bar->actions().last()->setEnabled(false);
    auto* const dock =
        GuiElementFactory::generateDockContainerWidget(&frame, true, Qt::RightDockWidgetArea, {});
    for (const char* name : {"wid_light_options", "wid_environment_settings"}) {
        auto* const page = new BaseWidget;
        page->setObjectName(name);
        dock->addWidget(name, page, true, false, {});
    }
    manager.addActionForRenderWidget(action("quick_save", "Speichern"));
    manager.addModeAction(action("walk", "Gehen", true), Manager::E_DS_RENDERVIEW);
    manager.addMode("Grundriss")->click();
    manager.addMode("Wände && Böden");
    manager.addWidget("bar", bar, Manager::E_DS_RENDERVIEW, Manager::E_DA_TOP_TOOLBAR, false, false);
    manager.addWidget("dock", dock, Manager::E_DS_RENDERVIEW, Manager::E_DA_RIGHT_DOCK, false, false);
    manager.setStateMessage(E_ST_INFO, "Zeichnen::Jeder Klick setzt einen Wandpunkt.", 0);
    expectLegible(frame, "3d");

    manager.showCompleteHelpTab();
    const auto* const help = static_cast<BrowserWidget*>(manager.getCurrentCentralWidget());
    ASSERT_TRUE(QTest::qWaitFor([&] { return !help->windowTitle().isEmpty(); }));
    expectLegible(frame, "web");
}

TEST_F(SkinTest, TheDialogs) {
    SplashScreen splash(Skin::splash());
    splash.showMessage("Ressourcen laden.");
    showAndCheck(splash, "splash");

    PasswordDialog password(ROZOZODOZERI::E_AT_PROXY, &frame, Qt::Dialog | Qt::FramelessWindowHint);
    password.setDescription("Der Proxy proxy.example.org verlangt eine Anmeldung.");
    password.setUser("anna");
    password.setDomain("büro");
    showAndCheck(password, "password");

    QMessageBox question(QMessageBox::Question, {}, "Das Projekt wurde geändert. Möchten Sie es speichern?",
                         QMessageBox::Save | QMessageBox::Discard | QMessageBox::Cancel);
    showAndCheck(question, "question");
    QFileDialog files(&frame, {}, Skin::fileName());
    files.setOption(QFileDialog::DontUseNativeDialog);
    showAndCheck(files, "files");

    LauncherWin launcher;
    for (int mode = LauncherWin::E_DM_START; mode <= LauncherWin::E_DM_MAINTENANCE; ++mode) {
        launcher.setMode(LauncherWin::E_DisplayMode(mode));
        showAndCheck(launcher, "launcher" + QString::number(mode));
    }

    BrenlixWaitingWidget& waiting = *BrenlixWaitingWidget::getInstance();
    StateHandler& handler = *StateHandler::getInstance();
    waiting.beginWaiting();
    handler.newProcess("Projekt laden", true, true);
    for (const char* step : {"Grundriss lesen", "Objekte laden", "Raum aufbauen"})
        handler.addProgressStep(step, ProgressStep::E_PGT_PERCENT, step, "Wohnzimmer", false,
                                ProgressStep::E_PGS_WAITING);
    handler.getStepData("Grundriss lesen")->setProgressStepState(ProgressStep::E_PGS_FINISHED);
    handler.getStepData("Objekte laden")->setProgressBarSteps(10);
    handler.getStepData("Objekte laden")->setCurrentProgressBarStep(4);
    handler.getStepData("Objekte laden")->setProgressStepState(ProgressStep::E_PGS_ACTIVE);
    expectLegible(waiting, "waiting");
    waiting.endWaiting();
}

TEST_F(SkinTest, AToolLooksDifferentInEachStateAndKeepsItsIcon) {
    ToolBar bar;
    QAction* const tool = action("snapping", {}, true);
    bar.addAction(tool);
    bar.show();
    auto* const button = static_cast<QToolButton*>(bar.widgetForAction(tool));
    QList<QImage> looks;
    const auto expectNewLook = [&](const char* state) {
        expectLegible(bar, state);
        EXPECT_FALSE(looks.contains(button->grab().toImage())) << state;
        looks << button->grab().toImage();
    };
    expectNewLook("checked");
    tool->setChecked(false);
    expectNewLook("plain");
    button->setDown(true);
    expectNewLook("pressed");
    button->setDown(false);
    tool->setEnabled(false);
    expectNewLook("disabled");
}

TEST_F(SkinnedPanel, OfAnObject) {
    ObjectPropertiesWidget panel(nullptr);
    for (const E_AxisType axis : {E_AT_WIDTH, E_AT_HEIGHT, E_AT_DEPTH})
        panel.setCurrentSize(1234.5, axis);
    panel.setCurrentRotation(135.5, E_RA_Z);
    panel.setRotationAxisState(E_RA_Z, true);
    panel.setCurrentDistance(-1500, E_DT_WEST);
    panel.setCurrentDistance(85, E_DT_NORTH);
    panel.setParentSize(1850, 1240.5);
    panel.setObjectSize(210, 95);
    panel.setCurrentObjectName("Sofa");
    panel.setParentName("Boden");
    expectLegiblePanel(panel, "floor");

    panel.setWallParent();
    panel.setObjectScaleable(false);
    panel.enableRotationWidget(false);
    expectLegible(panel, "wall");

    NoSelectionWidget nothing(nullptr);
    expectLegiblePanel(nothing, "nothing");
}

TEST_F(SkinnedPanel, OfTheFloorPlan) {
    FloorplanPropertiesWidget panel(nullptr);
    panel.getRoomPropertiesWidget()->setRoomHeightBounds(180, 1000);
    panel.getRoomPropertiesWidget()->setWallStrengthBounds(5, 100);
    panel.setOption(E_FO_ROOM_HEIGHT, {}, 250.0);
    expectLegiblePanel(panel, "room");

    panel.setOption(E_FO_SELECTION, {}, E_FS_WALL);
    panel.setOption(E_FO_WALL_ANGLE, {}, 270.5);
    panel.setOption(E_FO_WALL_POSITION, {}, QVector2D(-1500, 1500));
    expectLegible(panel, "wall");
}

TEST_F(SkinnedPanel, OfTheSun) {
    EnvironmentSettingsWidget panel;
    panel.updateThemes({{0, "Wiese"}});
    panel.setCurrentTheme(0);
    panel.setLatitude(35.5);
    panel.setLongitude(-179.5);
    panel.setLightColorPreview({255, 236, 200});
    expectLegiblePanel(panel, "sun");
}

TEST_F(SkinnedPanel, OfTheLights) {
    LightOptionWidget panel;
    expectLegiblePanel(panel, "none");

    panel.addLight("1", "Stehlampe", POINT);
    panel.addLight("2", "Strahler", SPOT);
    panel.addLight("3", "Deckenlampe", POINT);
    panel.setOption(E_LO_VISIBLE, "3", false);
    panel.setOption(E_LO_SELECTED, "2", true);
    panel.setOption(E_LO_FILTER_ENABLED, "2", true);
    panel.setOption(E_LO_FILTER_COLOR, "2", QColor(230, 150, 90));
    expectLegiblePanel(panel, "spot");
}

TEST_F(SkinnedPanel, AListStaysOpenHoweverLateItsClickEnds) {
    QComboBox box;
    box.addItems({"Morgen", "Mittag", "Abend"});
    box.show();
    ASSERT_TRUE(QTest::qWaitForWindowExposed(&box));
    const Hand hand;
    hand.moveTo(&box, box.rect().center());
    hand.press();
    QTest::qWait(QApplication::doubleClickInterval() + 100);
    hand.release();
    ASSERT_TRUE(box.view()->isVisible());
    Hand().click(box.view()->viewport(), box.view()->visualRect(box.model()->index(2, 0)).center());
    EXPECT_EQ(box.currentText(), "Abend");
    EXPECT_FALSE(box.view()->isVisible());
}

TEST(Skin, HasNoPicturesUntilItIsLoaded) {
    EXPECT_TRUE(Skin::splash().isNull() && Skin::programIcon().isNull() && Skin::icon("web-home").isNull());
    ASSERT_TRUE(Skin::load());
    EXPECT_FALSE(Skin::splash().isNull() || Skin::splash().hasAlpha() || Skin::programIcon().isNull());
    EXPECT_TRUE(OgreScene::save(Skin::watermark(), "watermark").hasAlphaChannel());
    EXPECT_TRUE(Skin::icon("no such action").isNull());
    EXPECT_FALSE(ConfigManager::getInstance()->addFontFamily("Open Sans", 0)) << "it has come with the skin";
}

} // namespace Brenlix::TESTS
