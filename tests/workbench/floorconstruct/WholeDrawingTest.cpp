#include "model/Ground.h"
#include "tests/workbench/floorconstruct/DrawingTools.h"
#include "toolbox/MeasurementHandler.h"
#include "workbench/floorconstruct/FloorConstructBuilder.h"
#include "workbench/floorconstruct/panel/BaseboardStrengthGuiEditor.h"
#include "workbench/floorconstruct/panel/BaseboardToggleGuiEditor.h"
#include "workbench/floorconstruct/panel/WallThicknessGuiEditor.h"

#include <random>

using namespace Brenlix;
using namespace FLOORCONSTRUCT;
using BASE::Vector2;
using WORKBENCH::WorkSpace;

namespace {

struct WholeDrawing : TESTS::DrawingTools {
    /// The area of the room's floor; negative when there is no room.
    double build() {
        messageBoxes.answer({QMessageBox::Yes, QMessageBox::Yes});
        if (!workSpace.setWorkingMode(WorkSpace::E_WM_OBJECTS) || floorplan()->getRooms().empty()) return -1;
        const double area = TOOLBOX::MeasurementHandler::getInstance()->getPlaneArea(floor());
        EXPECT_TRUE(workSpace.setWorkingMode(WorkSpace::E_WM_FLOORPLAN));
        return area;
    }

    void saveAndLoad() {
        const auto saved = project().createModelData("plan", 0, false);
        ASSERT_FALSE(saved.error) << saved.message.toStdString();
        workSpace.clear(true, 0);
        const auto [isLoaded, message] = project().loadModel(saved.projectXml, false, 0, false);
        ASSERT_TRUE(isLoaded) << message.toStdString();
    }

    unsigned int below(unsigned int limit) { return random() % limit; }
    Vector2 offset(unsigned int reach) {
        const float x = float(below(2 * reach)) - float(reach);
        return {x, float(below(2 * reach)) - float(reach)};
    }

    /// False when there was nothing to do.
    bool editAtRandom() {
        const unsigned int count = construct().getNumConstructPoints(), i = below(count);
        const Vector2 here = point(i).getConstructionPoint();
        const Vector2 next = point(construct().step(i, 1)).getConstructionPoint();
        const bool isRoom = !construct().isSketch();
        switch (below(14)) {
        case 0:
        case 1:
            return moveCorner(i, here + offset(150)), true;
        case 2: // onto its neighbour, or along a wall, as snapping gives it
            return moveCorner(construct().step(i, -1), below(2) ? here : (here + next) / 2), true;
        case 3:
            return moveCorner(i, offset(400)), true;
        case 4:
            return moveWall(i, offset(100)), true;
        case 5:
            return isRoom && (insertCorner(i + 1, (here + next) / 2), true);
        case 6:
            return isRoom && count > 3 && (removeCorner(i), true);
        case 7:
            return isRoom ? (open(), true) : close();
        case 8:
            return set<WallThicknessGuiEditor>({5.0 + below(40)});
        case 9:
            return set<BaseboardStrengthGuiEditor>({1.0 + below(8)});
        case 10:
            return set<BaseboardToggleGuiEditor>({below(2) == 0});
        case 11:
            return select([i](SelectionEditor& click) { click.selectConstructPoint(i, true); }), true;
        case 12:
            if (edge(i).isSelected() || construct().isHiddenEdge(i)) return false;
            return select([i](SelectionEditor& click) { click.selectConstructEdge(i, true); }), true;
        default:
            unsigned int selected = 0;
            if (!construct().getSelectedEdgeIdx(&selected)) return !isRoom && close();
            return setReference(selected, E_ConstructEdgeReference(1 + below(3))), true;
        }
    }

    std::mt19937 random{14};
};

} // namespace

TEST_F(WholeDrawing, RoomsAreBuiltEditedAndBuiltAgainWithTheAreasThatPaperGives) {
    const Corners slanted = {{-300, -200}, {300, -200}, {200, 200}, {-200, 200}};
    const struct {
        Corners corners;
        double area;
        Vector2 corner; ///< where the first one goes
        double editedArea;
    } rooms[] = {{RECTANGLE, 120000, {-300, -150}, 135000},
                 {CLOCKWISE, 120000, {300, -150}, 135000},
                 {L_SHAPE, 180000, {-300, -300}, 210000},
                 {slanted, 200000, {-200, -200}, 180000}};
    for (const auto& test : rooms) {
        SCOPED_TRACE(&test - rooms);
        drawRoom(test.corners);
        const Corners corners = construct().getPositions();
        EXPECT_NEAR(build(), test.area, 2);
        moveCorner(0, test.corner);
        EXPECT_NEAR(shownArea(), test.editedArea, AREA_TOLERANCE);
        EXPECT_NEAR(build(), test.editedArea, 2);
        insertCorner(1, (test.corner + corners[1]) / 2);
        set<WallThicknessGuiEditor>({35.0});
        EXPECT_NEAR(build(), test.editedArea, 2);
        for (size_t i = 1; i < corners.size(); ++i)
            EXPECT_EQ(point(i + 1).getConstructionPoint(), corners[i]);
    }
}

TEST_F(WholeDrawing, RandomEditsAreUndoneAndRedoneExactly) {
    const auto state = [this] { return describe() + describeScene(); };
    for (const Corners& corners : {RECTANGLE, CLOCKWISE, L_SHAPE, TRIANGLE}) {
        drawRoom(corners);
        std::vector<std::string> states = {state()};
        while (states.size() <= 60) {
            undoManager.noteSaved();
            if (!editAtRandom()) continue;
            if (!undoManager.isSaved())
                states.push_back(state());
            else
                ASSERT_EQ(state(), states.back()) << "without a step";
        }

        for (size_t i = states.size() - 1; i-- > 0;) {
            undo();
            ASSERT_EQ(state(), states[i]) << "undone to " << i;
        }
        for (size_t i = 1; i < states.size(); ++i) {
            redo();
            ASSERT_EQ(state(), states[i]) << "redone to " << i;
        }
    }
}

TEST_F(WholeDrawing, EveryPlanThatIsAcceptedGivesARoom) {
    for (int built = 0; built < 20;) {
        if (below(4) == 0 || construct().getNumConstructPoints() == 0)
            drawRoom(below(2) ? L_SHAPE : CLOCKWISE);
        for (int edits = 0; edits < 4;)
            edits += editAtRandom();
        if (construct().isSketch() || !construct().isValid() || !construct().isDirty()) continue;
        const std::string plan = describe();
        const double area =
            TOOLBOX::MeasurementHandler::getInstance()->getPathArea(construct().getPositions());
        EXPECT_NEAR(build(), area, area * 0.002) << plan;
        ++built;
    }
}

TEST_F(WholeDrawing, ALoadedRoomIsTheOneThatWasDrawn) {
    for (const bool hasBoards : {true, false}) {
        drawRoom(L_SHAPE);
        set<WallThicknessGuiEditor>({33.0});
        set<BaseboardStrengthGuiEditor>({4.0});
        set<BaseboardToggleGuiEditor>({hasBoards});
        ASSERT_GT(build(), 0);
        const std::string drawn = describe();
        ASSERT_NO_FATAL_FAILURE(saveAndLoad());
        EXPECT_EQ(describe(), drawn);

        moveWall(0, {0, -100});
        EXPECT_NEAR(build(), 240000, 2);
    }
}

TEST_F(WholeDrawing, ALoadedSketchIsTheOneThatWasDrawn) {
    for (const unsigned int count : {1, 2, 3, 6}) {
        SCOPED_TRACE(count);
        workSpace.clear(true, 0);
        draw({L_SHAPE.begin(), L_SHAPE.begin() + count});
        moveCorner(0, {-300, -300});
        point(0).getWallPoint()->setPos({-300, -300}); // as saving will
        const std::string drawn = describe();
        point(0).getWallPoint()->setPos(L_SHAPE[0]);
        ASSERT_NO_FATAL_FAILURE(saveAndLoad());
        EXPECT_EQ(describe(), drawn);
    }
    EXPECT_EQ(edge(5).getWall()->getEndPoint(), point(0).getWallPoint());
    EXPECT_NEAR(build(), 210000, 2);
}

TEST_F(WholeDrawing, ARoomOfTwoWallPointsIsRefused) {
    const SmartPtr<MODEL::Floorplan> damaged = new MODEL::Floorplan;
    damaged->setWallPoints({new MODEL::WallPoint, new MODEL::WallPoint});
    Validator validator(&construct());
    const std::string before = describe();
    EXPECT_FALSE(FloorConstructBuilder(&construct(), damaged, &validator, false).build());
    EXPECT_EQ(describe(), before);
}
