#include "globals/settings/ConfigManager.h"
#include "gui/DockContainerWidget.h"
#include "gui/frame/MainFrame.h"
#include "gui/options/GeneralOptionWidget.h"
#include "gui/panels/EnvironmentSettingsWidget.h"
#include "gui/panels/LightsManagementElement.h"
#include "gui/panels/ObjectPropertiesWidget.h"
#include "gui/panels/RoomPropertiesWidget.h"
#include "gui/panels/WallPropertiesWidget.h"
#include "gui/widgetNames.h"
#include "model/Floorplan.h"
#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "renderhost/OgreWidget.h"
#include "rozozodozeri/UrlManager.h"
#include "tests/app/Program.h"
#include "workbench/commands/GroundPlot.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/undo/RedoUndoManager.h"

#include <QComboBox>
#include <QDoubleSpinBox>
#include <QFileDialog>
#include <QLineEdit>
#include <QMimeData>
#include <QTest>
#include <QToolButton>
#include <gmock/gmock.h>

namespace Brenlix::TESTS {

namespace {

struct PropertyPanels : testing::Test, Program {
    PropertyPanels() {
        window().getMainWidget()->activateWindow();
        EXPECT_TRUE(QTest::qWaitForWindowActive(window().getMainWidget()));
    }

    template<typename Panel>
    static Panel& panel() {
        return *window().getMainWidget()->findChild<Panel*>();
    }
    template<typename Panel>
    static QDoubleSpinBox& field(int index) {
        return *panel<Panel>().template findChildren<QDoubleSpinBox*>().at(index);
    }
    static void type(QWidget& target, const QString& keys) {
        target.setFocus();
        QTest::keyClick(&target, Qt::Key_A, Qt::ControlModifier);
        QTest::keyClicks(&target, keys);
    }

    static void clickButton(Actions::Id id) {
        const auto buttons = window().getMainWidget()->findChildren<QToolButton*>();
        const auto found = std::find_if(buttons.begin(), buttons.end(), [id](const QToolButton* button) {
            return button->isVisible() && button->defaultAction() == &action(id);
        });
        ASSERT_NE(found, buttons.end());
        QTest::mouseClick(*found, Qt::LeftButton);
    }

    static void undo() { workSpace().getRedoUndoManager()->getUndoAction()->trigger(); }
    static FLOORCONSTRUCT::FloorConstruct& drawing() {
        return *WORKBENCH::ConstructionSpace::getInstance()->getFloorConstruct();
    }

    static void loadImage(const QString& path) {
        QTimer user;
        QTimer::connect(&user, &QTimer::timeout, [&] {
            auto* const dialog = qobject_cast<QFileDialog*>(QApplication::activeModalWidget());
            if (!dialog) return;
            dialog->findChild<QLineEdit*>("fileNameEdit")->setText(QFileInfo(path).absoluteFilePath());
            static_cast<QDialog*>(dialog)->accept();
        });
        user.start(10);
        action(Actions::LOAD_IMAGE).trigger();
    }

    /// Into the middle of the room, and selects it.
    static void dropSofa() {
        using ROZOZODOZERI::UrlManager;
        action(Actions::FROM_ABOVE).trigger();
        QMimeData data;
        data.setUrls({UrlManager::getInstance()->getUrl(UrlManager::E_UT_MODEL, "1001")});
        QWidget* const view = window().getRenderWidget();
        const QPoint middle = view->rect().center();
        QDragEnterEvent enter(middle, Qt::CopyAction, &data, Qt::LeftButton, {});
        QDragMoveEvent move(middle, Qt::CopyAction, &data, Qt::LeftButton, {});
        QDropEvent drop(middle, Qt::CopyAction, &data, Qt::LeftButton, {});
        for (QEvent* const event : std::initializer_list<QEvent*>{&enter, &move, &move, &drop})
            QCoreApplication::sendEvent(view, event);
        click({0, 0});
    }
};

} // namespace

TEST_F(PropertyPanels, AnEditOfTheDrawingIsOneStepAndLeavesTheNextFieldAlone) {
    using Room = GUI::RoomPropertiesWidget;
    using Wall = GUI::WallPropertiesWidget;
    const auto pause = [] { EXPECT_TRUE(QTest::qWaitFor([] { return !workSpace().isLocked(); })); };
    drawRoom();
    type(field<Room>(0), "3\r");
    QTest::keyClick(&field<Room>(0), Qt::Key_Up);
    pause();
    EXPECT_FLOAT_EQ(drawing().getRoomHeight(), 300.5f);
    undo();
    EXPECT_EQ(field<Room>(0).value(), 2.7);

    action(Actions::SELECT_WALL_POINT).trigger();
    click({0, -93});
    QDoubleSpinBox &length = field<Wall>(1), &x = field<Wall>(2);
    ASSERT_TRUE(length.isEnabled());
    type(length, "3\r");
    type(x, "0,");
    pause();
    EXPECT_TRUE(x.hasFocus());
    QTest::keyClicks(&x, "5\r");
    pause();
    const std::vector<BASE::Vector2> corners = drawing().getPositions();
    EXPECT_NEAR(corners[0].x(), -100, 0.1);
    EXPECT_NEAR(corners[1].x(), 200, 0.1);

    projects().startEmptyProject();
    EXPECT_EQ(x.value(), 0) << "shows a wall of the last project";
}

TEST_F(PropertyPanels, WhatIsTypedCountsBeforeAnythingElseIsDone) {
    drawRoom();
    QDoubleSpinBox& height = field<GUI::RoomPropertiesWidget>(0);
    type(height, "3");
    QTest::keyClick(&height, Qt::Key_S, Qt::ControlModifier);
    EXPECT_FLOAT_EQ(drawing().getRoomHeight(), 300);
    ASSERT_FALSE(project().isDirty(false));

    type(height, "3,1"); // and now there is nothing else to save
    clickButton(Actions::QUICK_SAVE);
    EXPECT_FLOAT_EQ(drawing().getRoomHeight(), 310);
    EXPECT_FALSE(project().isDirty(false));

    type(height, "3,2\r");
    QTest::keyClick(&height, Qt::Key_Z, Qt::ControlModifier);
    EXPECT_FLOAT_EQ(drawing().getRoomHeight(), 310) << "the edit was still open, and undo disabled";

    type(height, "3,3");
    clickButton(Actions::SELECT_WALL_POINT);
    EXPECT_TRUE(action(Actions::SELECT_WALL_POINT).isChecked()) << "disabled while the edit was open";
    click({0, -93});
    type(field<GUI::WallPropertiesWidget>(1), "3");
    click({0, 0});
    EXPECT_NEAR(drawing().getPositions()[0].distance(drawing().getPositions()[1]), 300, 0.1);
    EXPECT_TRUE(drawing().isSelected()) << "the click itself counts as well";

    type(height, "2,9\r");
    type(height, "5");
    QTest::keyClick(&height, Qt::Key_Escape);
    chooseMode(WORKBENCH::WorkSpace::E_WM_OBJECTS);
    EXPECT_EQ(project().getNumRooms(), 1u);
    EXPECT_FLOAT_EQ(drawing().getRoomHeight(), 290);
}

TEST_F(PropertyPanels, TheClickThatEndsATypedValueAlsoDrawsOrErases) {
    log.takeTexts();
    drawRoom();
    action(Actions::DELETE_WALL_POINT).trigger();
    type(field<GUI::RoomPropertiesWidget>(0), "3");
    click({0, -93});
    EXPECT_EQ(drawing().getPositions().size(), 2u);

    projects().startEmptyProject();
    action(Actions::DRAW_WALLS).trigger();
    click({-120, -90});
    click({120, -90});
    QDoubleSpinBox& length = field<GUI::WallPropertiesWidget>(1);
    type(length, "3");
    click({120, 90});
    ASSERT_EQ(drawing().getPositions().size(), 3u);
    EXPECT_NEAR(drawing().getPositions()[0].distance(drawing().getPositions()[1]), 300, 0.1);

    type(length, "4\r");
    QTest::keyClick(&length, Qt::Key_Up); // the edit stays open for further steps
    click({-120, 90});
    EXPECT_EQ(drawing().getPositions().size(), 4u);
    EXPECT_THAT(log.takeTexts(), testing::Not(testing::Contains(testing::HasSubstr("Could not pop"))));
}

TEST_F(PropertyPanels, AClickBesideTheFieldsLeavesTheKeysToThe3dView) {
    QWidget& frame = *window().getMainWidget();
    auto& section = panel<GUI::RoomPropertiesWidget>();
    for (QWidget* const target :
         {static_cast<QWidget*>(&section), section.findChild<QWidget*>("btn_switch_toggle")}) {
        field<GUI::RoomPropertiesWidget>(0).setFocus();
        QTest::mouseClick(frame.windowHandle(), Qt::LeftButton, {}, target->mapTo(&frame, QPoint(1, 1)));
        EXPECT_TRUE(window().getRenderWidget()->hasFocus()) << target->metaObject()->className();
    }
}

TEST_F(PropertyPanels, WhoeverHasChosenFromAListWalksOn) {
    using namespace ROZOZODOZERI;
    buildRoom();
    workplace.perform({{ActionType::OPEN, ActionTarget::DOCK, GUI::SUN_PAGE}});
    QComboBox& daytime = *panel<GUI::EnvironmentSettingsWidget>().findChild<QComboBox*>();
    const auto place = [] {
        return NAVIGATION::NavigationHandler::getInstance()->getCurrentNavigation()->getCameraPosition();
    };
    clickButton(Actions::WALK);
    const QVector3D start = place();

    daytime.setFocus(Qt::MouseFocusReason);
    QTest::keyClick(&daytime, Qt::Key_Down);
    EXPECT_TRUE(daytime.hasFocus());
    const int chosen = daytime.currentIndex();
    clickButton(Actions::WALK);
    QTest::keyPress(QApplication::focusWidget(), Qt::Key_S);
    EXPECT_TRUE(QTest::qWaitFor([&] { return place() != start; }));
    QTest::keyRelease(QApplication::focusWidget(), Qt::Key_S);
    EXPECT_EQ(daytime.currentIndex(), chosen);
}

TEST_F(PropertyPanels, AMoveByTheArrowsCountsBeforeAnythingElseIsDone) {
    buildRoom();
    dropSofa();
    action(Actions::MOVE_OBJECT).trigger();
    ASSERT_TRUE(projects().save());
    const auto place = [] {
        double x = 0, y = 0, z = 0;
        workSpace().getCenterOfSelection(x, y, z);
        return x;
    };
    QWidget& view = *window().getRenderWidget();
    view.setFocus();

    const double first = place();
    const unsigned int version = project().getProjectVersion();
    QTest::keyClick(&view, Qt::Key_Left); // the next arrow would go on with this step
    QTest::keyClick(&view, Qt::Key_S, Qt::ControlModifier);
    const double second = place();
    EXPECT_NE(second, first);
    EXPECT_EQ(project().getProjectVersion(), version + 1);

    QTest::keyClick(&view, Qt::Key_Left);
    EXPECT_NE(place(), second);
    QTest::keyClick(&view, Qt::Key_Z, Qt::ControlModifier);
    EXPECT_NEAR(place(), second, 0.01);
}

TEST_F(PropertyPanels, TheChainClosesAndOpensAndItsActionFollows) {
    QAction& chain = action(Actions::CHAIN);
    click({-120, -90});
    click({120, -90});
    chain.trigger();
    EXPECT_FALSE(chain.isChecked()) << "two corners are no room";

    click({120, 90});
    chain.trigger();
    EXPECT_TRUE(chain.isChecked() && !drawing().isSketch());
    chain.trigger();
    EXPECT_TRUE(!chain.isChecked() && drawing().isSketch());
    undo();
    EXPECT_TRUE(chain.isChecked() && !drawing().isSketch());
    EXPECT_FALSE(workSpace().isLocked());
}

TEST_F(PropertyPanels, TheServersPagesOpenThemAndThePagesOfTheMenuAtAnyTime) {
    using namespace ROZOZODOZERI;
    drawRoom();
    messageBoxes.answer({QMessageBox::Yes});
    workplace.perform({{ActionType::OPEN, ActionTarget::DOCK, GUI::SUN_PAGE}});
    EXPECT_TRUE(panel<GUI::EnvironmentSettingsWidget>().isVisible());
    workplace.perform({{ActionType::OPEN, ActionTarget::DIALOG, GUI::GENERAL_OPTIONS}});
    EXPECT_TRUE(panel<GUI::GeneralOptionWidget>().isVisible());
}

TEST_F(PropertyPanels, ABackgroundImageIsCopiedFittedAndTakenBack) {
    QImage plan(8192, 64, QImage::Format_ARGB32);
    plan.fill(Qt::transparent);
    ASSERT_TRUE(plan.save("plan.png") && plan.save("other.png", "xpm"));
    loadImage("other.png");
    EXPECT_EQ(messageBoxes.takeTitles(), QStringList{"Hintergrundbild laden"});
    EXPECT_FALSE(action(Actions::MOVE_IMAGE).isEnabled());

    loadImage("plan.png");
    const QImage copy(QDir(ConfigManager::getPath(E_PT_USER_PLOT_IMAGES))
                          .filePath(QString::fromStdString(COMMANDS::GroundPlot().read().fileName)));
    ASSERT_EQ(copy.size(), QSize(4096, 32));
    EXPECT_EQ(copy.pixelColor(0, 0), QColor(Qt::white));

    action(Actions::MOVE_IMAGE).trigger();
    EXPECT_EQ(workSpace().getInputUsageHint(), WORKBENCH::WorkSpace::E_IU_MOVE_GROUND_PLOT);
    undo();
    EXPECT_FALSE(action(Actions::MOVE_IMAGE).isEnabled());
    EXPECT_TRUE(action(Actions::DRAW_WALLS).isChecked());
}

TEST_F(PropertyPanels, TheObjectPanelEditsTheSelectionAndPutsBackWhatIsRefused) {
    using Panel = GUI::ObjectPropertiesWidget;
    buildRoom();
    dropSofa();
    ASSERT_EQ(workSpace().getNumAllSelected(), 1u);
    const auto sofa = [id = workSpace().getAllSelectedIds().front()] {
        return workSpace().getObjectProperties(id);
    };
    qobject_cast<GUI::DockContainerWidget*>(window().getWidget(GUI::RIGHT_DOCK))
        ->showWidget(GUI::OBJECT_PAGE);
    QDoubleSpinBox &width = field<Panel>(0), &height = field<Panel>(1), &depth = field<Panel>(2);
    ASSERT_TRUE(QTest::qWaitFor([&] { return width.isEnabled(); }));
    EXPECT_EQ(width.value(), 220);

    type(width, "200\r");
    type(width, "110\r");
    QCoreApplication::processEvents();
    EXPECT_TRUE(width.hasFocus());
    EXPECT_NEAR(sofa().sizeZ, 46, 0.1) << "it keeps its proportions";
    undo();
    EXPECT_EQ(width.value(), 220) << "both were one step";

    panel<Panel>().setTransformUniform(false);
    type(depth, "60\r");
    for (const char* const refused : {"900\r", "0\r"}) {
        type(height, refused);
        EXPECT_EQ(height.value(), 84.7);
    }
    EXPECT_NEAR(sofa().sizeZ, 60, 0.1);
    EXPECT_NEAR(sofa().sizeX, 220, 0.1);

    auto& name = *panel<Panel>().findChild<QLineEdit*>("edt_property_hidden");
    const std::string before = name.text().toStdString();
    for (const char* const refused : {" \r", "\b\r"}) {
        type(name, refused);
        EXPECT_EQ(name.text().toStdString(), before);
    }
    type(name, "Sofa\r");
    EXPECT_EQ(sofa().objectName, "Sofa");
    type(name, "Bett");
    QTest::keyClick(&name, Qt::Key_Escape);
    EXPECT_EQ(name.text(), "Sofa");
    QTest::keyClick(&name, Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(name.text().toStdString(), before);
    EXPECT_EQ(sofa().objectName, before);

    workSpace().deselectAll();
    EXPECT_TRUE(QTest::qWaitFor([&] { return !width.isEnabled(); }));
}

TEST_F(PropertyPanels, DeleteRemovesTheLightOrTheFurnitureThatWasChosenLast) {
    buildRoom();
    dropSofa();
    const std::string sofa = workSpace().getAllSelectedIds().front();
    const auto lights = [] { return project().getFloorplan(0)->getLights().size(); };
    QWidget& panel = *static_cast<GUI::DockContainerWidget*>(window().getWidget(GUI::RIGHT_DOCK))
                          ->getWidget(GUI::LIGHT_PAGE);
    QTest::mouseClick(panel.findChild<QAbstractButton*>("btn_light_omni_new"), Qt::LeftButton);
    ASSERT_EQ(lights(), 2u);
    action(Actions::DELETE_SELECTION).trigger();
    EXPECT_EQ(lights(), 1u);
    EXPECT_FALSE(action(Actions::DELETE_SELECTION).isEnabled());

    QTest::mouseClick(panel.findChild<GUI::LightsManagementElement*>(), Qt::LeftButton);
    EXPECT_TRUE(action(Actions::DELETE_SELECTION).isEnabled());
    click({0, 0});
    EXPECT_EQ(workSpace().getAllSelectedIds(), std::vector{sofa});
    EXPECT_EQ(workSpace().getSelectedLight(), "");
    action(Actions::DELETE_SELECTION).trigger();
    EXPECT_EQ(workSpace().getRedoUndoManager()->undoText(), "Ausgewählte Objekte löschen");
    EXPECT_EQ(lights(), 1u);
}

} // namespace Brenlix::TESTS
