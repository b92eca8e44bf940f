#include "globals/settings/ConfigManager.h"
#include "gui/BrowserWidget.h"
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
#include "model/ModelParser.h"
#include "model/Object.h"
#include "model/WallPoint.h"
#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "renderhost/OgreWidget.h"
#include "rozozodozeri/UrlManager.h"
#include "rozozodozeri/WebWidget.h"
#include "tests/app/Program.h"
#include "tests/gui/sliders.h"
#include "tests/support/Hand.h"
#include "workbench/commands/GroundPlot.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/scene/objectTree.h"
#include "workbench/undo/RedoUndoManager.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QComboBox>
#include <QDoubleSpinBox>
#include <QFileDialog>
#include <QLineEdit>
#include <QMimeData>
#include <QTest>
#include <QToolButton>
#include <array>
#include <cmath>
#include <gmock/gmock.h>

namespace Brenlix::TESTS {

using ROZOZODOZERI::UrlManager;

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
        Hand().click(*found);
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

    static void drop(const char* article, const QPoint& fromMiddle,
                     UrlManager::E_UrlType kind = UrlManager::E_UT_MODEL) {
        QMimeData data;
        data.setUrls({UrlManager::getInstance()->getUrl(kind, article)});
        QWidget* const view = window().getRenderWidget();
        const QPoint place = view->rect().center() + fromMiddle;
        QDragEnterEvent enter(place, Qt::CopyAction, &data, Qt::LeftButton, {});
        QDragMoveEvent move(place, Qt::CopyAction, &data, Qt::LeftButton, {});
        QDropEvent drop(place, Qt::CopyAction, &data, Qt::LeftButton, {});
        for (QEvent* const event : std::initializer_list<QEvent*>{&enter, &move, &move, &drop})
            QCoreApplication::sendEvent(view, event);
        QCoreApplication::processEvents(); // it comes once the drag is over
    }
    static void dropSofa() {
        action(Actions::FROM_ABOVE).trigger();
        drop("1001", {0, 0});
        click({0, 0});
    }

    static GUI::DockContainerWidget& rightDock() {
        return *qobject_cast<GUI::DockContainerWidget*>(window().getWidget(GUI::RIGHT_DOCK));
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

    type(length, "2,5");
    for (const char key : std::string("\t1\t-0,8\r")) // without a pause
        QTest::keyClick(QApplication::focusWidget(), key);
    pause();
    EXPECT_EQ(x.value(), 1);
    EXPECT_EQ(field<Wall>(3).value(), -0.8);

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

TEST_F(PropertyPanels, TheClickThatEndsATypedValueAlsoDrawsButErasesNothing) {
    log.takeTexts();
    drawRoom();
    action(Actions::DELETE_WALL_POINT).trigger();
    type(field<GUI::RoomPropertiesWidget>(0), "3");
    click({0, -93});
    EXPECT_FLOAT_EQ(drawing().getRoomHeight(), 300);
    EXPECT_EQ(drawing().getPositions().size(), 4u);
    for (const char* const changesNothing : {"2,52,7", "3"}) {
        type(field<GUI::RoomPropertiesWidget>(0), changesNothing);
        click({0, -93});
        EXPECT_EQ(drawing().getPositions().size(), 4u) << changesNothing;
    }
    field<GUI::RoomPropertiesWidget>(0).setFocus();
    click({0, -93});
    EXPECT_EQ(drawing().getPositions().size(), 2u) << "nothing was typed";
    QWidget& view = *window().getRenderWidget();
    QTest::keyClick(&view, Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(drawing().getPositions().size(), 4u);
    Hand().click(&view, view.rect().center() + QPoint(0, -93));
    EXPECT_EQ(drawing().getPositions().size(), 2u) << "the mouse hasn't moved since the undo";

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

TEST_F(PropertyPanels, TheClickThatEndsATypedValueLeavesFurnitureAndMaterialsAlone) {
    const auto lastStep = [] { return workSpace().getRedoUndoManager()->undoText().toStdString(); };
    buildRoom();
    dropSofa();
    rightDock().showWidget(GUI::OBJECT_PAGE);
    using Panel = GUI::ObjectPropertiesWidget;
    QDoubleSpinBox& width = field<Panel>(0);
    ASSERT_TRUE(QTest::qWaitFor([&] { return width.isVisible() && width.isEnabled(); }));
    action(Actions::DELETE_OBJECT).trigger();
    const std::pair<QWidget*, const char*> furniture[] = {
        {&width, "230"}, {panel<Panel>().findChild<QLineEdit*>("edt_property_hidden"), "Bett"}};
    for (const auto& [each, typed] : furniture) {
        type(*each, typed);
        click({0, 0});
        EXPECT_NE(lastStep(), "Entferne Objekt.") << typed;
    }
    type(width, "240\r");
    click({0, 0});
    EXPECT_EQ(lastStep(), "Entferne Objekt.") << "the value had been entered before";

    undo();
    action(Actions::SELECT_OBJECT).trigger();
    click({0, 0});
    action(Actions::DELETE_OBJECT).trigger();
    type(width, "250");
    Hand().click(window().getRenderWidget(), {20, 20}, Qt::RightButton);
    click({0, 0});
    EXPECT_EQ(lastStep(), "Entferne Objekt.") << "another click had ended it";

    chooseMode(WORKBENCH::WorkSpace::E_WM_WALLS_AND_FLOORS);
    drop("2002", {0, 0}, UrlManager::E_UT_MATERIAL);
    rightDock().showWidget(GUI::SUN_PAGE);
    action(Actions::REMOVE_MATERIAL).trigger();
    type(field<GUI::EnvironmentSettingsWidget>(0), "30");
    click({0, 0});
    const std::string typed = lastStep();
    click({0, 0});
    EXPECT_NE(lastStep(), typed);
}

TEST_F(PropertyPanels, AClickBesideTheFieldsLeavesTheKeysToThe3dView) {
    QWidget& frame = *window().getMainWidget();
    auto& section = panel<GUI::RoomPropertiesWidget>();
    for (QWidget* const target :
         {static_cast<QWidget*>(&section), section.findChild<QWidget*>("btn_switch_toggle")}) {
        field<GUI::RoomPropertiesWidget>(0).setFocus();
        Hand().click(&frame, target->mapTo(&frame, QPoint(1, 1)));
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

TEST_F(PropertyPanels, AWalkerKeepsHisPlaceUnlessFurnitureComesThere) {
    using namespace NAVIGATION;
    buildRoom();
    const auto walker = [] {
        action(Actions::WALK).trigger();
        const AdjustmentSettings view = NavigationHandler::getInstance()->getAdjustment(E_NM_WALK);
        return std::array{std::lround(view.x), std::lround(view.z), std::lround(view.yaw)};
    };
    const auto first = walker();
    for (const double wayToHim : {0.3, 1.0}) { // from the middle of the room
        action(Actions::FROM_ABOVE).trigger();
        const AdjustmentSettings above = NavigationHandler::getInstance()->getAdjustment(E_NM_SATELLITE);
        const double pixels = wayToHim * window().getRenderWidget()->height() / above.orthographicHeight;
        constexpr const char* FRIDGE = "1015";
        drop(FRIDGE, QPointF((first[0] - above.x) * pixels, (first[1] - above.z) * pixels).toPoint());
        EXPECT_EQ(walker() == first, wayToHim < 1);
    }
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
    rightDock().showWidget(GUI::OBJECT_PAGE);
    QDoubleSpinBox &width = field<Panel>(0), &height = field<Panel>(1), &depth = field<Panel>(2);
    ASSERT_TRUE(QTest::qWaitFor([&] { return width.isEnabled(); }));
    EXPECT_EQ(width.value(), 220);

    const auto tellsOfAnotherSize = [] {
        const QWebView& page =
            *static_cast<GUI::BrowserWidget*>(rightDock().getWidget(GUI::OBJECT_INFO_PAGE))->getWebWidget();
        return page.url().path().endsWith("/1001") && page.url().hasQuery();
    };
    type(width, "200\r");
    type(width, "110\r");
    QCoreApplication::processEvents();
    EXPECT_TRUE(width.hasFocus());
    EXPECT_NEAR(sofa().sizeZ, 46, 0.1) << "it keeps its proportions";
    EXPECT_TRUE(QTest::qWaitFor(tellsOfAnotherSize));
    undo();
    EXPECT_EQ(width.value(), 220) << "both were one step";
    EXPECT_TRUE(QTest::qWaitFor([&] { return !tellsOfAnotherSize(); }));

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
    QTest::keyClick(QApplication::focusWidget(), Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(name.text().toStdString(), before);
    EXPECT_EQ(sofa().objectName, before);

    workSpace().deselectAll();
    EXPECT_TRUE(QTest::qWaitFor([&] { return !width.isEnabled(); }));
}

TEST_F(PropertyPanels, TheLittlePlanShowsFurnitureFromItsFrontAndWallsAsTheyAre) {
    using Panel = GUI::ObjectPropertiesWidget;
    const auto put = [](const char* article) {
        drop(article, {0, 0});
        click({0, 0});
        return WORKBENCH::findObject(workSpace().getAllSelectedIds().at(0));
    };
    const auto align = [](const char* side) {
        Hand().click(
            panel<Panel>().findChild<QAbstractButton*>(QString("wid_object_settings-btn_snap_") + side));
    };
    buildRoom();
    action(Actions::FROM_ABOVE).trigger();
    const SmartPtr<MODEL::Object> table = put("1008"), lamp = put("1026");
    ASSERT_EQ(lamp->getParent(), table);
    const auto toBack = [&] { return lamp->getNodeMin().z() - table->getGeometry()->getMin().z(); };
    const auto toFront = [&] { return table->getGeometry()->getMax().z() - lamp->getNodeMax().z(); };

    QDoubleSpinBox &top = field<Panel>(7), &bottom = field<Panel>(8);
    const auto openPanel = [&top] { // the selection has shown the catalog's page
        rightDock().showWidget(GUI::OBJECT_PAGE);
        return QTest::qWaitFor([&] { return top.isVisible() && top.isEnabled(); });
    };
    ASSERT_TRUE(openPanel());
    for (const double turn : {0, 90, 180, 270}) {
        SCOPED_TRACE(turn);
        table->setRotation({E_AO_YXY, 0, 0, turn});
        type(top, "0\r");
        EXPECT_NEAR(toBack(), 0, 0.1);
        EXPECT_EQ(top.value(), 13) << "half of the lamp";
        type(bottom, "15\r");
        EXPECT_NEAR(toFront(), 2, 0.1);
        align("north");
        EXPECT_NEAR(toBack(), 0, 0.1);
        align("south");
        EXPECT_NEAR(toFront(), 0, 0.1);
    }

    action(Actions::WALK).trigger();
    const SmartPtr<MODEL::Object> picture = put("1030");
    ASSERT_TRUE(openPanel());
    const float height = picture->getWorldMax().y();
    align("north");
    EXPECT_GT(picture->getWorldMax().y(), height);
    EXPECT_EQ(top.value(), 0);
}

TEST_F(PropertyPanels, DeleteRemovesOnlyWhatTheUserSeesAsSelected) {
    using WORKBENCH::WorkSpace;
    const auto top = [] { // of a wall, as it is seen from above
        const float wall = project().getFloorplan(0)->getWallPoints().front()->getPos().y();
        double x = 0, y = 0;
        action(Actions::FROM_ABOVE).trigger();
        WRAPPER::BackwardMapping::getInstance()->projectPointOnScreen({0, 270, wall}, x, y);
        return QPoint(int(x), int(y)) - window().getRenderWidget()->rect().center();
    };
    const auto selectPane = [] {
        MODEL::ModelParser found(project().getFloorplan(0));
        found.parse();
        EXPECT_TRUE(workSpace().select(found.getFoundObjects().begin()->get()));
    };
    const auto chooseLight = [] {
        rightDock().showWidget(GUI::LIGHT_PAGE);
        const QWidget& page = *rightDock().getWidget(GUI::LIGHT_PAGE);
        unfoldAll(page);
        auto* const entry = page.findChild<GUI::LightsManagementElement*>();
        EXPECT_TRUE(QTest::qWaitFor([&] { return entry->isVisible(); })); // an undo has just brought it back
        if (!entry->isChecked()) Hand().click(entry);
    };
    const auto fold = [](bool folded) { window().setDockPanelVisible(Qt::RightDockWidgetArea, !folded); };

    const std::string nothing, light = "Entferne Licht.", furniture = "Ausgewählte Objekte löschen";
    const struct {
        const char* situation;
        std::function<void()> enter;
        std::string removed;
    } cases[] = {
        {"a window, selected while furnishing",
         [&] {
             drop("1033", top());
             selectPane();
         },
         furniture},
        {"the same on the other mode's page of the lights",
         [&] {
             selectPane();
             chooseMode(WorkSpace::E_WM_WALLS_AND_FLOORS);
             rightDock().showWidget(GUI::LIGHT_PAGE);
             EXPECT_EQ(workSpace().getNumAllSelected(), 1u);
         },
         nothing},
        {"a light there", chooseLight, light},
        {"a light on another page",
         [&] {
             chooseLight();
             rightDock().showWidget(GUI::SUN_PAGE);
         },
         nothing},
        {"its marker there, on another page",
         [&] {
             chooseLight();
             action(Actions::MOVE_LIGHT).trigger();
             rightDock().showWidget(GUI::SUN_PAGE);
         },
         light},
        {"a light in the list, while furnishing",
         [&] {
             chooseMode(WorkSpace::E_WM_OBJECTS);
             chooseLight();
         },
         light},
        {"its marker, on the furniture's page",
         [&] {
             chooseLight();
             action(Actions::MOVE_LIGHT).trigger();
             rightDock().showWidget(GUI::OBJECT_PAGE);
         },
         light},
        {"a light behind the folded dock",
         [&] {
             action(Actions::SELECT_OBJECT).trigger();
             chooseLight();
             fold(true);
         },
         nothing},
        {"a click on the floor, on the furniture's page",
         [&] {
             fold(false);
             rightDock().showWidget(GUI::OBJECT_PAGE);
             click({0, 0});
         },
         nothing},
        {"back on the page of the lights", [] { rightDock().showWidget(GUI::LIGHT_PAGE); }, nothing},
        {"a sofa, on the page of the lights",
         [&] {
             chooseLight();
             dropSofa();
             rightDock().showWidget(GUI::LIGHT_PAGE);
         },
         furniture},
        {"a light, and then a lamp was dropped on the sofa",
         [&] {
             chooseLight();
             drop("1026", {0, 0});
         },
         nothing},
        {"a light, and then a window was refused on the floor",
         [&] {
             chooseLight();
             drop("1033", {0, 120});
         },
         nothing},
        {"the light once more", chooseLight, light},
        {"a light in the drawing of the plan",
         [&] {
             chooseLight();
             chooseMode(WorkSpace::E_WM_FLOORPLAN);
         },
         nothing},
    };
    buildRoom();
    const auto lastStep = [] { return workSpace().getRedoUndoManager()->undoText().toStdString(); };
    for (const auto& [situation, enter, removed] : cases) {
        enter();
        const std::string before = lastStep();
        EXPECT_EQ(action(Actions::DELETE_SELECTION).isEnabled(), removed != nothing) << situation;
        window().getMainWidget()->activateWindow(); // loading has shown a dialog
        ASSERT_TRUE(QTest::qWaitFor([] { return QApplication::activeWindow() == window().getMainWidget(); }));
        QTest::keyClick(window().getRenderWidget(), Qt::Key_Delete);
        EXPECT_EQ(lastStep(), removed == nothing ? before : removed) << situation;
        if (lastStep() != before) undo();
    }
}

} // namespace Brenlix::TESTS
