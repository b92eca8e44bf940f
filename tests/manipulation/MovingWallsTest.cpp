#include "tests/manipulation/PlanGestures.h"

#include "workbench/WorkSpaceLock.h"

namespace Brenlix::TESTS {
namespace {

using BASE::Vector2;

struct MovingWalls : PlanGestures {
    MovingWalls() { drawPlan(RECTANGLE, true); }

    void takeHand() { takeTool(WorkSpace::E_IU_SELECT_WALL_POINT); }
    void pull(const Vector2& from, const Vector2& to) {
        takeHand();
        press(pixelOfPlan(from));
        moveTo(pixelOfPlan((from + to) / 2));
        moveTo(pixelOfPlan(to));
    }
    void select(const Vector2& point) {
        takeHand();
        clickAt(point);
        project().setDirty(false);
    }

    /// How far the next tick of the keys takes the corner.
    Vector2 nextStepOf(unsigned int index) {
        const Vector2 from = corner(index);
        for (int round = 0; round < 5000 && corner(index) == from; ++round)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        return corner(index) - from;
    }

    std::string shownLengths() const {
        std::string shown;
        for (const auto& edge : construct().getConstructEdges())
            shown += edge->getLengthOverlay()->isVisible() ? 'x' : '-';
        return shown;
    }
    static WIDGETS::Widget& handle() { return *space().getStaticElements().markerWallPointWidget; }
};

TEST_F(MovingWalls, AClickSelectsInAStepOfItsOwn) {
    const struct {
        Vector2 click;
        const char *step, *selected;
    } clicks[] = {{{200, -150}, "Selektiere Wandpunkt", "corner 1"},
                  {{0, 155}, "Selektiere Wand", "wall 2"},
                  {{0, -150 + 3 * PIXEL}, "Selektiere Wand", "wall 0"}, // missed by a little
                  {{0, 0}, "Selektiere Raum", "room"},
                  {{500, 0}, "Lösche Selektion", ""}};
    space().enableSnapping(false); // or it would hide a little move
    for (const auto& [click, step, selected] : clicks) {
        const std::string before = look();
        takeHand();
        clickAt(click);
        EXPECT_EQ(selection(), selected);
        expectOneStep(step, before, false);

        const std::string after = look();
        clickAt(click);
        expectNoTrace(after);
    }
    expectCorners(RECTANGLE);
}

TEST_F(MovingWalls, ADraggedCornerSnapsAlongTheAxesOrTheWalls) {
    std::string before = look();
    pull({202.5f, 152.5f}, {302.5f, 162.5f});
    EXPECT_EQ(shownLengths(), "-xx-");
    EXPECT_TRUE(construct().getConstructPoint(2)->getWallPointWidget()->hasState(WIDGETS::E_WS_SNAPPED));
    EXPECT_FALSE(undoManager.canUndo());
    ogre.save("dragged corner");
    release();
    EXPECT_EQ(shownLengths(), "xxxx");
    expectCorners({{-200, -150}, {200, -150}, {300.5f, 150}, {-200, 150}}, 0.1f);
    expectOneStep("Bewege Wandpunkt", before);

    takeHand();
    press(pixelOfPlan(corner(2)));
    moveTo(pixelOfPlan({330, 200}));
    pressKey(Qt::Key_Control);
    moveTo(pixelOfPlan({360, 300}));
    release();
    releaseKey(Qt::Key_Control);
    const Vector2 wall = corner(2) - corner(1);
    EXPECT_NEAR(wall.x() / wall.y(), 100.5 / 300, 0.001);
    EXPECT_GT(wall.y(), 440);

    space().enableSnapping(false);
    pull(corner(0), {-300, -145});
    release();
    EXPECT_LT(corner(0).distance({-300, -145}), 0.1f);
}

TEST_F(MovingWalls, ADraggedWallTakesBothCornersAlong) {
    for (const bool closed : {true, false}) {
        drawPlan(RECTANGLE, closed);
        const std::string before = look();
        pull({202.5f, 50}, {302.5f, 60});
        EXPECT_TRUE(handle().getVisibility() && handle().hasState(WIDGETS::E_WS_SNAPPED));
        EXPECT_NEAR(handle().getTranslation().xTrans(), 300.5, 0.1);
        release();
        EXPECT_FALSE(handle().getVisibility() || handle().hasState(WIDGETS::E_WS_SNAPPED));
        expectCorners({{-200, -150}, {300.5f, -150}, {300.5f, 150}, {-200, 150}}, 0.1f);
        expectOneStep("Bewege Wand", before);
    }
}

TEST_F(MovingWalls, ADragAfterAClickMovesToo) {
    const std::string before = look();
    takeHand();
    clickAndPress(pixelOfPlan({205, 50}));
    moveTo(pixelOfPlan({305, 50}));
    release();
    expectCorners({{-200, -150}, {300, -150}, {300, 150}, {-200, 150}}, 1);
    undo();
    undo();
    EXPECT_EQ(look(), before);
}

TEST_F(MovingWalls, ArrowsMoveTheSelectionAlongTheAxesOrTheWalls) {
    drawPlan({{0, 0}, {400, 300}, {100, 700}}, true);
    takeHand();
    EXPECT_FALSE(pressKey(Qt::Key_Up)) << "with no corner or wall selected the view moves";
    releaseKey(Qt::Key_Up);

    select({400, 300});
    std::string before = look();
    pressKey(Qt::Key_Up);
    EXPECT_EQ(nextStepOf(1), Vector2(0, -2));
    EXPECT_FALSE(undoManager.canUndo());
    pressKey(Qt::Key_Right);
    pressKey(Qt::Key_Shift);
    EXPECT_EQ(nextStepOf(1), Vector2(4, -4));
    releaseKey(Qt::Key_Shift);
    releaseKey(Qt::Key_Up);
    EXPECT_EQ(nextStepOf(1), Vector2(2, 0));
    releaseKey(Qt::Key_Right);
    tapKey(Qt::Key_Right); // as some displays repeat a key that is held
    EXPECT_FALSE(undoManager.canUndo());
    wait(100); // the end comes a moment after the last release
    expectOneStep("Bewege Wandpunkt", before);

    undo();
    const Vector2 start = corner(1);
    tapKey(Qt::Key_Right);
    EXPECT_EQ(corner(1) - start, Vector2(2, 0));
    tapKey(Qt::Key_Left);
    EXPECT_EQ(corner(1), start);
    wait(100);
    select({200, 147.5f});
    before = look();
    pressKey(Qt::Key_Control);
    pressKey(Qt::Key_Left);
    EXPECT_EQ(nextStepOf(0), Vector2(-1.6f, -1.2f));
    pressKey(Qt::Key_Down);
    releaseKey(Qt::Key_Left);
    EXPECT_EQ(nextStepOf(1), Vector2(-1.2f, 1.6f));
    ogre.save("wall moved by keys");
    releaseKey(Qt::Key_Down);
    releaseKey(Qt::Key_Control);
    wait(100);
    expectOneStep("Bewege Wand", before);
}

TEST_F(MovingWalls, EscapeTakesAMoveBackAndALostFocusEndsIt) {
    const auto byKeys = [this] {
        pressKey(Qt::Key_Right);
        nextStepOf(1);
    };
    const struct {
        Vector2 selected;
        std::function<void()> begin;
        const char* step;
    } moves[] = {{{0, 0},
                  [this] {
                      pull({200, -150}, {300, -250});
                  },
                  "Bewege Wandpunkt"},
                 {{-200, 150},
                  [this] {
                      pull({205, 0}, {305, 0});
                  },
                  "Bewege Wand"},
                 {{200, -150}, byKeys, "Bewege Wandpunkt"},
                 {{205, 0}, byKeys, "Bewege Wand"}};
    for (const auto& [selected, begin, step] : moves) {
        drawPlan(RECTANGLE, true);
        select(selected);
        const std::string before = look();
        begin();
        escape();
        release();
        releaseKey(Qt::Key_Right);
        expectNoTrace(before);

        begin();
        loseFocus();
        EXPECT_EQ(leftBehind(), "");
        const Vector2 endedAt = corner(1);
        wait(80);
        moveTo({1, 1});
        EXPECT_EQ(corner(1), endedAt);
        expectOneStep(step, before);
    }
}

TEST_F(MovingWalls, RedMarksOutlastAClickAndGoWithTheirFault) {
    const auto isRed = [this] {
        return construct().getConstructEdge(0)->getWallWidget()->hasState(WIDGETS::E_WS_ERROR);
    };
    pull({200, 150}, {0, -300});
    release();
    ASSERT_TRUE(isRed());
    clickAt({-200, 150});
    EXPECT_TRUE(isRed());

    const std::string before = look();
    pull(corner(2), {200, 150});
    release();
    EXPECT_FALSE(isRed());
    expectOneStep("Bewege Wandpunkt", before);
}

TEST_F(MovingWalls, NothingStartsUnderAnotherLock) {
    select({200, 150});
    const std::string before = look();
    takeHand();
    {
        const auto lock = WORKBENCH::WorkSpaceLock::take(workSpace);
        press(pixelOfPlan({200, -150}));
        moveTo(pixelOfPlan({300, -250}));
        release();
        clickAt({0, 0});
        holdKey(Qt::Key_Left, 80);
        EXPECT_TRUE(workSpace.isLocked());
    }
    expectNoTrace(before);
}

} // namespace
} // namespace Brenlix::TESTS
