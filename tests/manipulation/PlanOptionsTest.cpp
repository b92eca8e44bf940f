#include "tests/manipulation/PlanGestures.h"

#include "manipulation/plan/ConstructEdgeGuiManipulator.h"
#include "manipulation/plan/ConstructPointGuiManipulator.h"
#include "manipulation/plan/FloorPlanGuiManipulator.h"

#include <QVector2D>

namespace Brenlix::TESTS {
namespace {

using BASE::Vector2;

struct PlanOptions : PlanGestures {
    void select(const Vector2& point) {
        takeTool(WorkSpace::E_IU_SELECT_WALL_POINT);
        clickAt(point);
        project().setDirty(false);
    }

    template<typename Editor>
    void edit(Editor& editor, E_FloorplanOption option, const QVariantList& values) {
        editor.startOption(option, {});
        EXPECT_TRUE(workSpace.isLocked());
        for (const QVariant& value : values)
            editor.setOption(value);
        editor.finishOption();
    }

    MANIPULATION::FloorPlanGuiManipulator roomEditor;
    MANIPULATION::ConstructEdgeGuiManipulator wallEditor;
    MANIPULATION::ConstructPointGuiManipulator cornerEditor;
};

TEST_F(PlanOptions, AWallChangesAroundItsReference) {
    const Corners wall = {{0, 0}, {300, 0}}, room = {{0, 0}, {300, 0}, {300, 200}, {0, 200}};
    const struct {
        Corners before;
        E_ConstructEdgeReference reference;
        E_FloorplanOption option;
        QVariant value;
        Corners after;
    } cases[] = {{wall, E_CER_LEFT, E_FO_WALL_LENGTH, 500, {{0, 0}, {500, 0}}},
                 {wall, E_CER_CENTER, E_FO_WALL_LENGTH, 500, {{-100, 0}, {400, 0}}},
                 {room, E_CER_RIGHT, E_FO_WALL_LENGTH, 500, {{-200, 0}, {300, 0}, {300, 200}, {0, 200}}},
                 {wall, E_CER_LEFT, E_FO_WALL_ANGLE, 30, {{0, 0}, {259.81f, -150}}},
                 {wall, E_CER_CENTER, E_FO_WALL_ANGLE, 30, {{20.1f, 75}, {279.9f, -75}}},
                 {wall, E_CER_RIGHT, E_FO_WALL_ANGLE, 30, {{40.19f, 150}, {300, 0}}},
                 {room, E_CER_LEFT, E_FO_WALL_ANGLE, 120, {{0, 0}, {300, 0}, {300, 200}, {-100, 173.21f}}},
                 {room, E_CER_RIGHT, E_FO_WALL_ANGLE, 120, {{0, 0}, {300, 0}, {400, 173.21f}, {0, 200}}},
                 {wall, E_CER_LEFT, E_FO_WALL_POSITION, QVector2D(10, -50), {{10, -50}, {300, 0}}},
                 {room,
                  E_CER_CENTER,
                  E_FO_WALL_POSITION,
                  QVector2D(160, -50),
                  {{10, -50}, {310, -50}, {300, 200}, {0, 200}}},
                 {wall, E_CER_RIGHT, E_FO_WALL_POSITION, QVector2D(400, -50), {{0, 0}, {400, -50}}}};
    const std::map<E_FloorplanOption, std::string> steps = {
        {E_FO_WALL_LENGTH, "Ändere Wandlänge"},
        {E_FO_WALL_ANGLE, "Ändere Wandwinkel"},
        {E_FO_WALL_POSITION, "Bewege Wand Referenzpunkt"}};
    for (const auto& [corners, reference, option, value, after] : cases) {
        SCOPED_TRACE(testing::Message() << "option " << option << ", reference " << reference);
        drawPlan(corners, corners.size() > 2);
        select({150, -2.5f});
        std::string before = look();
        wallEditor.setOption(E_FO_WALL_REFERENCE, {}, int(reference));
        if (reference == E_CER_CENTER)
            expectNoTrace(before);
        else
            expectOneStep("Ändere Wandpunktreferenz", before, false);

        before = look();
        edit(wallEditor, option,
             {option == E_FO_WALL_POSITION ? QVariant(QVector2D(5, 5)) : QVariant(77), value});
        expectCorners(after);
        expectOneStep(steps.at(option), before);
    }
}

TEST_F(PlanOptions, ARoomReadsTheSameWhicheverWayItWasDrawn) {
    const Corners rooms[] = {PENTAGON, {PENTAGON.rbegin(), PENTAGON.rend()}};
    std::vector<std::string> shown;
    for (const Corners& corners : rooms) {
        drawPlan(corners, true);
        select({0, -202.5f});
        takePanelOptions();
        wallEditor.setOption(E_FO_WALL_REFERENCE, {}, int(E_CER_LEFT));
        shown.push_back(takePanelOptions());
        edit(wallEditor, E_FO_WALL_ANGLE, {90});
        EXPECT_TRUE(construct().isValid());
    }
    EXPECT_EQ(shown[0], shown[1]);
    EXPECT_NE(shown[0].find("18=(-300,-200) 2=600 1=108.435 4=1"), std::string::npos) << shown[0];
}

TEST_F(PlanOptions, AnOpenChainHasNoInsideAndNothingBeyondItsEnds) {
    const Corners chain = {{0, 0}, {300, 0}, {300, -200}, {100, -200}};
    const struct {
        Vector2 wall;
        E_ConstructEdgeReference reference;
        float angle; ///< in the panel
        float newAngle;
        Corners after;
    } cases[] = {
        {{150, 0}, E_CER_LEFT, 0, 30, {{0, 0}, {259.81f, -150}, {300, -200}, {100, -200}}},
        {{300, -100}, E_CER_LEFT, 90, 120, {{40.19f, 150}, {300, 0}, {300, -200}, {100, -200}}},
        {{300, -100}, E_CER_RIGHT, 90, 120, {{0, 0}, {300, 0}, {300, -200}, {126.79f, -300}}},
        {{200, -200}, E_CER_RIGHT, 180, 90, {{0, 0}, {300, 0}, {100, 0}, {100, -200}}},
    };
    for (const auto& [wall, reference, angle, newAngle, after] : cases) {
        SCOPED_TRACE(testing::Message() << "wall at " << wall.x() << ", reference " << reference);
        drawPlan(chain, false);
        select(wall);
        takePanelOptions();
        wallEditor.setOption(E_FO_WALL_REFERENCE, {}, int(reference));
        const std::string shown = takePanelOptions();
        EXPECT_NE(shown.find(" 1=" + QString::number(angle).toStdString() + " 4="), std::string::npos)
            << shown;
        edit(wallEditor, E_FO_WALL_ANGLE, {newAngle});
        expectCorners(after);
    }
}

TEST_F(PlanOptions, ThePanelHearsOfAllButWhatIsBeingTyped) {
    drawPlan({{0, 0}, {300, 0}}, false);
    select({150, 0});
    wallEditor.startOption(E_FO_WALL_LENGTH, {});
    takePanelOptions();
    wallEditor.setOption(400);
    EXPECT_EQ(takePanelOptions(), "7=2 18=(150,0) 1=0 4=2");

    // Nothing else gets in between.
    wallEditor.setOption(E_FO_WALL_REFERENCE, {}, int(E_CER_LEFT));
    wallEditor.startOption(E_FO_WALL_ANGLE, {});
    roomEditor.startOption(E_FO_ROOM_HEIGHT, {});
    roomEditor.finishOption();
    undo();
    wallEditor.setOption(500);
    wallEditor.finishOption();
    expectCorners({{-100, 0}, {400, 0}});
    EXPECT_EQ(construct().getConstructEdge(0)->getReference(), E_CER_CENTER);
    EXPECT_EQ(leftBehind(), "");
}

TEST_F(PlanOptions, AnEditThatEndsWhereItBeganLeavesNoTrace) {
    drawPlan(RECTANGLE, true);
    select({0, -155});
    std::string before = look();
    edit(wallEditor, E_FO_WALL_LENGTH, {});
    edit(wallEditor, E_FO_WALL_LENGTH, {500, 400});
    edit(wallEditor, E_FO_WALL_ANGLE, {20, 0});
    edit(wallEditor, E_FO_WALL_POSITION, {QVector2D(9, 9), QVector2D(0, -150)});
    edit(roomEditor, E_FO_WALL_THICKNESS, {55, construct().getWallThickness()});
    expectNoTrace(before);

    select({200, 150});
    before = look();
    edit(cornerEditor, E_FO_WALL_POINT_POSITION, {QVector2D(9, 9), QVector2D(200, 150)});
    wallEditor.startOption(E_FO_WALL_LENGTH, {});
    roomEditor.startOption(E_FO_SELECTION, {});
    expectNoTrace(before);

    edit(cornerEditor, E_FO_WALL_POINT_POSITION, {QVector2D(100, 50), QVector2D(120, 50)});
    EXPECT_EQ(corner(2), Vector2(120, 50));
    expectOneStep("Bewege Wandpunkt", before);
}

TEST_F(PlanOptions, TheSelectionGoesRoundAndSkipsTheMissingWall) {
    const struct {
        bool closed, wall;
        const char* previous;
    } cases[] = {{true, true, "wall 4"}, {false, true, "wall 3"}, {false, false, "corner 4"}};
    for (const auto& [closed, wall, previous] : cases) {
        const auto cycle = [this, wall = wall](E_CycleDirectionType direction) {
            if (wall)
                wallEditor.setOption(E_FO_CYCLE_WALL, {}, int(direction));
            else
                cornerEditor.setOption(E_FO_CYCLE_WALL_POINT, {}, int(direction));
        };
        drawPlan(PENTAGON, closed);
        select(wall ? Vector2(0, -202.5f) : corner(0));
        const std::string before = look();
        cycle(E_CD_PREVIOUS);
        EXPECT_EQ(selection(), previous);
        expectOneStep(wall ? "Selektiere Wand" : "Selektiere Wandpunkt", before, false);
        cycle(E_CD_NEXT);
        EXPECT_EQ(look(), before);
    }
}

TEST_F(PlanOptions, EachSettingOfTheRoomIsOneStep) {
    const struct {
        E_FloorplanOption option;
        QVariant value;
        const char *step, *shows;
    } cases[] = {{E_FO_ROOM_HEIGHT, 333, "Verändere Raumhöhe", " by 333 boards"},
                 {E_FO_WALL_THICKNESS, 33, "Verändere Wandstärke", "walls 33 by"},
                 {E_FO_BASE_BOARD_HEIGHT, 13, "Verändere Sockelleistenhöhe", " by 13 on"},
                 {E_FO_BASE_BOARD_THICKNESS, 3, "Verändere Sockelleistendicke", "boards 3 by"},
                 {E_FO_BASE_BOARDS_ENABLED, false, "Schalte Sockelleisten ein/aus", " on 0"},
                 {E_FO_TOP_PLANES_ENABLED, false, "Schalte Deckenflächen ein/aus", "tops 0"}};
    drawPlan(RECTANGLE, true);
    for (const auto& [option, value, step, shows] : cases) {
        const std::string before = look();
        edit(roomEditor, option, {value});
        EXPECT_NE(describe().find(shows), std::string::npos) << shows;
        expectOneStep(step, before);
    }
}

} // namespace
} // namespace Brenlix::TESTS
