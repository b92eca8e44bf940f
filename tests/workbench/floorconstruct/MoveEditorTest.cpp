#include "tests/workbench/floorconstruct/DrawingTools.h"
#include "workbench/floorconstruct/editors/MoveCompositionEditor.h"
#include "workbench/floorconstruct/panel/BaseboardToggleGuiEditor.h"

using namespace Brenlix;
using namespace FLOORCONSTRUCT;
using BASE::Vector2;

namespace {

struct MovingInThePlan : TESTS::DrawingTools {
    /// The move has to give what drawing the result anew gives, and to be one step.
    void expectLikeDrawnAnew(const std::function<void()>& move, const Corners& result) {
        const std::string before = describe();
        move();
        const std::string after = describe();
        undo();
        EXPECT_EQ(describe(), before);
        redo();
        EXPECT_EQ(describe(), after);
        drawRoom(result);
        EXPECT_EQ(after, describe());
    }

    const Corners slanted = {{-300, -200}, {200, -250}, {350, 0},  {150, 200},
                             {0, 120},     {-150, 220}, {-350, 50}};
};

} // namespace

TEST_F(MovingInThePlan, EveryCornerAndWallEndsAsIfItWasDrawnThere) {
    const Vector2 offset(30, -20);
    for (const Corners& corners : {TRIANGLE, RECTANGLE, CLOCKWISE, slanted})
        for (unsigned int i = 0; i < corners.size(); ++i) {
            SCOPED_TRACE(testing::Message() << i << " of " << corners.size());
            drawRoom(corners);
            Corners moved = construct().getPositions();
            moved[i] += offset;
            expectLikeDrawnAnew([&] { moveCorner(i, moved[i]); }, moved);

            moved[i] += offset;
            moved[(i + 1) % moved.size()] += offset;
            expectLikeDrawnAnew([&] { moveWall(i, offset); }, moved);
        }
}

TEST_F(MovingInThePlan, ARingThatTurnsOverGetsAllItsWallsOnTheOtherSide) {
    Corners fan = {{0, 300}, {200, 0}, {100, 0}, {0, 0}, {-100, 0}, {-200, 0}};
    drawRoom(fan);
    fan = construct().getPositions();
    fan[5] = {0, -300};
    expectLikeDrawnAnew([&] { moveCorner(5, fan[5]); }, fan);
}

TEST_F(MovingInThePlan, WhileTheyMoveWallsAreRectanglesAndTheModelWaits) {
    drawRoom(RECTANGLE);
    Validator validator(&construct());
    MoveCompositionEditor editor(&construct(), &validator);
    editor.beginMoveConstructEdge(3);
    editor.moveConstructEdge({-250, 150}, {-250, -150});

    EXPECT_EQ(outlineOf(*edge(3).getWallWidget()),
              (Corners{{-250, 150}, {-250, -150}, {-270, -150}, {-270, 150}}));
    EXPECT_EQ(outlineOf(*edge(1).getWallWidget()),
              (Corners{{200, -150}, {200, 150}, {220, 150}, {220, -150}}));
    EXPECT_EQ(edge(0).getLengthOverlay()->getWallLength(), 450);
    EXPECT_EQ(point(0).getWallPoint()->getPos(), Vector2(-210, -160));
    EXPECT_NEAR(shownArea(), 400 * 300, AREA_TOLERANCE);
}

TEST_F(MovingInThePlan, WallsThatCrossAreKeptInRedWithoutBoardsAndAreaUntilTheyPart) {
    drawRoom(L_SHAPE);
    const std::string sound = describe();
    moveCorner(3, {0, -300});
    EXPECT_FALSE(construct().isValid());
    EXPECT_EQ(redWalls(), (Indices{0, 2, 3}));
    EXPECT_EQ(shownBaseBoards(), Indices());
    EXPECT_LT(shownArea(), 0);

    const std::string crossed = describe();
    moveCorner(3, L_SHAPE[3]);
    EXPECT_EQ(describe(), sound);
    undo();
    EXPECT_EQ(describe(), crossed);

    set<BaseboardToggleGuiEditor>({false});
    moveCorner(3, L_SHAPE[3]);
    EXPECT_EQ(shownBaseBoards(), Indices());
}

TEST_F(MovingInThePlan, NoMitreShootsOutOfASharpJoint) {
    drawRoom(L_SHAPE);
    moveCorner(2, {0, -195}); // folds wall 1 back onto wall 0
    EXPECT_EQ(redWalls(), (Indices{0, 1}));
    EXPECT_EQ(outlineOf(*edge(0).getWallWidget()),
              (Corners{{-300, -200}, {300, -200}, {300, -220}, {-320, -220}}));
    for (const Vector2& corner : outlineOf(*edge(1).getWallWidget()))
        EXPECT_LT(std::min(corner.distance({300, -200}), corner.distance({0, -195})), 20.01);
}

TEST_F(MovingInThePlan, CancellingBringsBackShapesValuesAndRedMarks) {
    drawRoom({{0, 0}, {400, 0}, {0, 300}, {300, 300}});
    select([](SelectionEditor& selection) { selection.selectConstructPoint(1, true); });
    ASSERT_FALSE(redWalls().empty());
    const std::string before = describe() + describeScene();
    cancelMove([](MoveEditor& editor) {
        editor.beginMoveConstructEdge(0);
        editor.moveConstructEdge({0, 0}, {700, -90});
    });
    EXPECT_EQ(describe() + describeScene(), before);
    EXPECT_EQ(edge(0).getLengthOverlay()->getWallLength(), 400);
}

TEST_F(MovingInThePlan, ASketchOfAnyLengthMovesWithoutItsWallPoints) {
    for (unsigned int count = 1; count <= 5; ++count) {
        SCOPED_TRACE(count);
        startAnew();
        draw({L_SHAPE.begin(), L_SHAPE.begin() + count});
        const std::string before = describe();
        moveCorner(0, {-100, -200});
        if (count > 1) {
            moveWall(0, {0, -50});
            EXPECT_EQ(outlineOf(*edge(0).getWallLineWidget()),
                      (Corners{{-100, -245}, {300, -245}, {300, -255}, {-100, -255}}));
            EXPECT_EQ(edge(0).getLengthOverlay()->getWallLength(), 400);
            undo();
        }
        EXPECT_EQ(point(0).getWallPointWidget()->getTranslation().toVector3(), BASE::Vector3(-100, 0, -200));
        EXPECT_EQ(point(0).getWallPoint()->getPos(), L_SHAPE[0]);
        undo();
        EXPECT_EQ(describe(), before);
    }
}
