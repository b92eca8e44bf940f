#include "gui/BrowserWidget.h"
#include "gui/DockContainerWidget.h"
#include "gui/GuiElementFactory.h"
#include "gui/WindowManager.h"
#include "gui/frame/MainFrame.h"
#include "rozozodozeri/WebWidget.h"
#include "tests/manipulation/Gestures.h"
#include "workbench/commands/ChangePlaneMaterialCmd.h"
#include "workbench/commands/CreateLightCmd.h"
#include "workbench/projectfile/catalogMaterial.h"

#include <QSignalSpy>
#include <QWebFrame>
#include <gmock/gmock.h>

namespace Brenlix::TESTS {
namespace {

struct Picking : testing::Test, Gestures {
    Picking() {
        buildRoom();
        table = putOnFloor(box({100, 70, 100}), {0, 0});
        vase = putOnTop(box({20, 30, 20}), table);
        lookFromAbove();
        useTool(WorkSpace::E_IU_SELECT_OBJECT);
    }

    std::vector<ObjectPtr> selection() const {
        std::vector<ObjectPtr> objects;
        for (const BASE::BaseObjectPtr& object : workSpace.getAllSelected())
            objects.emplace_back(static_cast<MODEL::Object*>(object.get()));
        return objects;
    }

    ObjectPtr table, vase;
};

TEST_F(Picking, AClickSelectsOneObjectOrWhatLiesBehindIt) {
    click(pixelOfPlan({0, 0}));
    EXPECT_EQ(selection(), std::vector{vase});

    pressKey(Qt::Key_Shift);
    click(pixelOfPlan({0, 0}));
    releaseKey(Qt::Key_Shift);
    EXPECT_EQ(selection(), std::vector{table});

    click(pixelOfPlan({150, 100}));
    EXPECT_TRUE(selection().empty());

    useTool(WorkSpace::E_IU_NONE);
    doubleClick(pixelOfPlan({40, 40}));
    EXPECT_EQ(selection(), std::vector{table});
    EXPECT_EQ(leftBehind(), "");
}

TEST_F(Picking, ClicksWithShiftGoThroughAllThatLiesBehindEachOther) {
    const ObjectPtr flower = putOnTop(box({10, 10, 10}), vase);
    pressKey(Qt::Key_Shift);
    for (const ObjectPtr& object : {flower, vase, table, flower}) {
        click(pixelOfPlan({0, 0}));
        EXPECT_EQ(selection(), std::vector{object});
    }
}

TEST_F(Picking, ADoubleClickShowsThePageOfWhatItHits) {
    GUI::WindowManager& windows = *GUI::WindowManager::getInstance(); // its own 3D view stays empty
    windows.init();
    auto* const dock = GUI::GuiElementFactory::generateDockContainerWidget(windows.getMainWidget(), true,
                                                                           Qt::RightDockWidgetArea, {});
    windows.addWidget("render_settings_dock_widget", dock, GUI::WindowManager::E_DS_RENDERVIEW,
                      GUI::WindowManager::E_DA_RIGHT_DOCK, false, false);
    auto* const browser = new GUI::BrowserWidget(true, nullptr, QUrl("intern_wait"));
    dock->addWidget("material_product_info_widget", browser, true, false, {});
    for (const char* page : {"floorplan-settings-widget", "object-properties-widget", "sun-option-dialog",
                             "light-option-dialog", "object_product_info_widget", "none"})
        dock->addWidget(page, new QWidget, true, false, {});
    const auto pageAt = [&](const BASE::Vector2& point) {
        dock->showWidget("none");
        doubleClick(pixelOfPlan(point));
        return dock->getActiveWidgetId().toStdString();
    };

    click(pixelOfPlan({0, 0}));
    EXPECT_EQ(dock->getActiveWidgetId(), "object_product_info_widget");
    EXPECT_EQ(pageAt({0, 0}), "object-properties-widget");
    EXPECT_EQ(pageAt({150, 100}), "none");
    EXPECT_EQ(pageAt({250, 0}), "sun-option-dialog");
    undoManager.pushUndoCommand(std::make_unique<COMMANDS::CreateLightCmd>(POINT, E_IT_BULB_200W),
                                0); // above the vase
    useTool(WorkSpace::E_IU_MOVE_LIGHT);
    EXPECT_EQ(pageAt({0, 0}), "light-option-dialog");

    workSpace.setWorkingMode(WorkSpace::E_WM_WALLS_AND_FLOORS);
    QSignalSpy loaded(browser->getWebWidget(), &QWebView::loadFinished);
    EXPECT_EQ(pageAt({150, 100}), "material_product_info_widget");
    ASSERT_TRUE(loaded.wait());
    EXPECT_EQ(browser->getWebWidget()->url().fileName().toStdString(),
              floor()->getGeometry()->getMaterial(0)->getCatalogId());

    undoManager.pushUndoCommand(std::make_unique<COMMANDS::ChangePlaneMaterialCmd>(
                                    floor()->getObjectId(), WORKBENCH::fetchCatalogMaterial("2002")),
                                0);
    useTool(WorkSpace::E_IU_REMOVE_TEXTURE);
    click(pixelOfPlan({150, 100}));
    useTool(WorkSpace::E_IU_NONE);
    doubleClick(pixelOfPlan({150, 100}));
    ASSERT_TRUE(loaded.wait());
    EXPECT_THAT(browser->getWebWidget()->page()->mainFrame()->toPlainText().toStdString(),
                testing::HasSubstr("Dazu steht nichts im Katalog"));

    workSpace.setWorkingMode(WorkSpace::E_WM_FLOORPLAN);
    useTool(WorkSpace::E_IU_SELECT_WALL_POINT); // its manipulator runs all the time
    EXPECT_EQ(pageAt({200, 150}), "floorplan-settings-widget");
    EXPECT_EQ(pageAt({0, 0}), "floorplan-settings-widget") << "inside the room";
}

} // namespace
} // namespace Brenlix::TESTS
