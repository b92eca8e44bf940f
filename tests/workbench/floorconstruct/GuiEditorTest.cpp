#include "tests/workbench/floorconstruct/DrawingTools.h"
#include "workbench/floorconstruct/panel/BaseboardHeightGuiEditor.h"
#include "workbench/floorconstruct/panel/BaseboardStrengthGuiEditor.h"
#include "workbench/floorconstruct/panel/BaseboardToggleGuiEditor.h"
#include "workbench/floorconstruct/panel/RoomHeightGuiEditor.h"
#include "workbench/floorconstruct/panel/TopplanesToggleGuiEditor.h"
#include "workbench/floorconstruct/panel/WallThicknessGuiEditor.h"

using namespace Brenlix;
using namespace FLOORCONSTRUCT;
using BASE::Vector2;

namespace {

struct RoomSettings : TESTS::DrawingTools {
    struct Setting {
        bool (DrawingTools::*set)(const QVariantList&);
        QVariant before, after;
        std::string undone, redone; ///< in the panel
    };
    const std::vector<Setting> settings = {
        {&DrawingTools::set<RoomHeightGuiEditor>, 270.0, 250.0, "8=270", "8=250"},
        {&DrawingTools::set<WallThicknessGuiEditor>, 20.0, 30.0, "9=20", "9=30"},
        {&DrawingTools::set<BaseboardHeightGuiEditor>, 6.0, 9.5, "10=6", "10=9.5"},
        {&DrawingTools::set<BaseboardStrengthGuiEditor>, 2.0, 3.0, "11=2", "11=3"},
        {&DrawingTools::set<BaseboardToggleGuiEditor>, true, false, "12=1", "12=0"},
        {&DrawingTools::set<TopplanesToggleGuiEditor>, true, false, "13=1", "13=0"}};

    void expectEachIsOneStepOrNone() {
        construct().setRoomHeight(270);
        construct().setBaseBoardHeight(6);
        construct().setTopPlanesEnabled(true);
        construct().setDirty(false);
        const std::string before = describe();
        for (const Setting& setting : settings) {
            SCOPED_TRACE(setting.redone);
            EXPECT_FALSE((this->*setting.set)({}));
            EXPECT_FALSE((this->*setting.set)({setting.after, setting.before}));
            EXPECT_EQ(describe(), before);

            ASSERT_TRUE((this->*setting.set)({setting.after}));
            EXPECT_TRUE(construct().isDirty());
            const std::string after = describe();
            takePanelOptions();
            undo();
            EXPECT_EQ(describe(), before);
            EXPECT_EQ(takePanelOptions(), setting.undone);
            redo();
            EXPECT_EQ(describe(), after);
            EXPECT_EQ(takePanelOptions(), setting.redone);
            undo();
        }
    }
};

} // namespace

TEST_F(RoomSettings, EachChangeIsOneStepAndNoChangeLeavesNoTrace) {
    for (const Vector2& corner : L_SHAPE) {
        SCOPED_TRACE(construct().getNumConstructPoints());
        expectEachIsOneStepOrNone();
        draw({corner});
    }
    ASSERT_TRUE(close());
    expectEachIsOneStepOrNone();

    moveCorner(3, {0, -300});
    ASSERT_FALSE(redWalls().empty());
    expectEachIsOneStepOrNone();
}

TEST_F(RoomSettings, AThicknessShowsAtOnceAndGetsItsMitresAtTheEnd) {
    drawRoom(RECTANGLE);
    WallThicknessGuiEditor editor(&construct());
    editor.beginEdit();
    editor.edit(30.0);
    EXPECT_EQ(outlineOf(*edge(0).getWallWidget()),
              (Corners{{-200, -150}, {200, -150}, {200, -180}, {-200, -180}}));
    editor.endEdit();
    EXPECT_EQ(outlineOf(*edge(0).getWallWidget()),
              (Corners{{-200, -150}, {200, -150}, {230, -180}, {-230, -180}}));
    EXPECT_EQ(point(2).getWallPoint()->getPos(), Vector2(215, 165));

    set<BaseboardStrengthGuiEditor>({5.0});
    EXPECT_EQ(outlineOf(*edge(0).getBaseBoardWidget()),
              (Corners{{-195, -145}, {195, -145}, {200, -150}, {-200, -150}}));
}

TEST_F(RoomSettings, WhatCrossesThroughASettingMakesTheRoomInvalid) {
    // A slot of 50 outside, and a waist of 10 inside.
    drawRoom({{0, 0}, {450, 0}, {450, 300}, {250, 300}, {250, 10}, {200, 10}, {200, 300}, {0, 300}});
    ASSERT_TRUE(construct().isValid());
    set<WallThicknessGuiEditor>({30.0});
    EXPECT_FALSE(construct().isValid());
    EXPECT_FALSE(redWalls().empty());
    undo();
    EXPECT_TRUE(construct().isValid());
    EXPECT_EQ(redWalls(), Indices());

    set<BaseboardStrengthGuiEditor>({6.0});
    EXPECT_FALSE(construct().isValid());
    set<BaseboardToggleGuiEditor>({false});
    EXPECT_TRUE(construct().isValid());
    EXPECT_EQ(shownBaseBoards(), Indices());
}

TEST_F(RoomSettings, ThinnerWallsBringBackFloorAreaAndBaseBoards) {
    drawRoom({{0, 0}, {450, 0}, {450, 300}, {250, 300}, {250, 100}, {200, 100}, {200, 300}, {0, 300}});
    const std::string sound = describe();
    set<WallThicknessGuiEditor>({30.0});
    moveCorner(0, {0, 0});
    ASSERT_LT(shownArea(), 0);
    set<WallThicknessGuiEditor>({20.0});
    EXPECT_EQ(describe(), sound);
}
