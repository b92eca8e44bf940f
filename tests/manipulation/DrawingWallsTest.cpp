#include "tests/manipulation/PlanGestures.h"

#include "manipulation/plan/ConstructEdgeGuiManipulator.h"
#include "workbench/WorkSpaceLock.h"

#include <QCursor>

namespace Brenlix::TESTS {
namespace {

using BASE::Vector2;

struct DrawingWalls : PlanGestures {
    void takePen() { takeTool(WorkSpace::E_IU_CREATE_WALL_POINT); }

    static const WORKBENCH::ConstructioSpaceStaticElements& preview() { return space().getStaticElements(); }
    static Vector2 previewAt() { return preview().previewPoint->getConstructionPoint(); }
    static std::string previewShows() {
        const QCursor* const cursor = QGuiApplication::overrideCursor();
        std::string parts = cursor && cursor->shape() == Qt::BlankCursor ? "" : " pointer";
        if (preview().previewPoint->getWallPointWidget()->getVisibility()) parts += " corner";
        if (preview().previewEdge->getWallLineWidget()->getVisibility()) parts += " wall";
        if (preview().previewEdge->getLengthOverlay()->isVisible()) parts += " length";
        if (preview().previewAnglePoint->getAngleOverlay()->isVisible()) parts += " angle";
        return parts;
    }
};

TEST_F(DrawingWalls, EachClickIsOneStepUpToARoomThatCanBeBuilt) {
    const struct {
        Vector2 click;
        const char *step, *selected;
    } clicks[] = {
        {{-200, -150}, "Wandpunkt einfügen", "corner 0"}, {{200, -140}, "Wandpunkt einfügen", "wall 0"},
        {{210, 150}, "Wandpunkt einfügen", "wall 1"},     {{-190, 160}, "Wandpunkt einfügen", "wall 2"},
        {{0, -160}, "Wandpunkt einfügen", "corner 1"},    {{-195, -140}, "Wandkette schließen", "room"},
        {{-210, 0}, "Wandpunkt einfügen", "corner 5"}};
    for (const auto& [click, step, selected] : clicks) {
        SCOPED_TRACE(selected);
        const std::string before = look();
        takePen();
        clickAt(click);
        EXPECT_EQ(selection(), selected);
        expectOneStep(step, before);
    }
    expectCorners({{-200, -150}, {0, -150}, {200, -150}, {200, 150}, {-200, 150}, {-200, 0}}, 0.5f);
    EXPECT_NEAR(shownArea(), 120000, 300);
    clickAt({0, 0});
    EXPECT_TRUE(statusMessage().startsWith("Der Raum ist geschlossen."));
    ogre.save("drawn room");
    buildRoom({});
    EXPECT_EQ(floorplan()->getWalls().size(), 6u);
}

TEST_F(DrawingWalls, ThePreviewGrowsWithTheChainAndSnaps) {
    takePen();
    moveTo(pixelOfPlan({0, 0}));
    EXPECT_EQ(previewShows(), " corner");
    EXPECT_FALSE(pressKey(Qt::Key_Control));
    releaseKey(Qt::Key_Control);

    clickAt({0, 0});
    moveTo(pixelOfPlan({210, 190}));
    EXPECT_EQ(previewShows(), " corner wall length");
    EXPECT_NEAR(previewAt().x(), previewAt().y(), 0.01);
    EXPECT_TRUE(preview().previewPoint->getWallPointWidget()->hasState(WIDGETS::E_WS_SNAPPED));

    clickAt({300, 100});
    moveTo(pixelOfPlan({300, 300}));
    EXPECT_TRUE(pressKey(Qt::Key_Control));
    moveTo(pixelOfPlan({210, 400}));
    EXPECT_EQ(previewShows(), " corner wall length angle");
    EXPECT_NEAR(preview().previewAnglePoint->getAngleOverlay()->getAngle(), 90, 0.01);
    ogre.save("preview");
    releaseKey(Qt::Key_Control);

    moveTo(pixelOfPlan({150, 60}));
    EXPECT_EQ(previewShows(), " corner") << "the click would split the wall";

    space().enableSnapping(false);
    moveTo(pixelOfPlan({150, 60}));
    EXPECT_LT(previewAt().distance({150, 60}), 0.1f);
    moveTo(pixelOfPlan({10, -10}));
    EXPECT_EQ(previewAt(), corner(0));

    moveTo(pixelOfPlan({100, 200}));
    ogre.camera.setOrthoWindow(WIDTH * PIXEL * 2, HEIGHT * PIXEL * 2);
    driver.update();
    EXPECT_LT(previewAt().distance({200, 400}), 0.1f);
}

TEST_F(DrawingWalls, BesideShortWallsTheAngleLeavesTheirLengthsReadable) {
    for (const float length : {150.0f, 600.0f}) {
        drawPlan({{-length, 0}, {0, 0}}, false);
        takePen();
        moveTo(pixelOfPlan({0, length}));
        const BASE::Vector3 label = preview().previewAnglePoint->getAngleOverlay()->getPosition();
        EXPECT_EQ(label.x() < 0 && label.z() > 0, length == 600) << "inside the corner, as the lengths";
        ogre.save(length == 600 ? "long walls" : "short walls");
    }
}

TEST_F(DrawingWalls, EveryEndingTakesThePreviewAwayAndGivesThePointerBack) {
    drawPlan({{0, 0}, {300, 0}}, false);
    const std::string before = look();
    const std::function<void()> endings[] = {[this] { escape(); }, [this] { loseFocus(); },
                                             [this] { leaveView(); }};
    for (const auto& end : endings) {
        takePen();
        moveTo(pixelOfPlan({300, 200}));
        end();
        EXPECT_FALSE(driver.isRunning());
        EXPECT_EQ(previewShows(), " pointer");
        expectNoTrace(before);
    }
}

TEST_F(DrawingWalls, AClickTakesTheDrawingAsItIsNow) {
    drawPlan(PENTAGON, false);
    takePen();
    const QPoint onLastWall = pixelOfPlan({-200, 200});
    moveTo(onLastWall);
    undo();
    undo();
    press(onLastWall);
    release();
    EXPECT_EQ(selection(), "wall 2");
    EXPECT_EQ(construct().getNumConstructPoints(), 4u);

    press(onLastWall);
    release();
    EXPECT_EQ(construct().getNumConstructPoints(), 4u) << "no wall without length";

    clickAt(corner(0));
    EXPECT_EQ(previewShows(), " pointer");
    clickAt({0, 0});
    EXPECT_EQ(lastStep(), "Wandkette schließen");
    moveTo(pixelOfPlan((corner(3) + corner(0)) / 2));
    EXPECT_EQ(previewShows(), " corner") << "the closing wall takes a corner too";
}

TEST_F(DrawingWalls, NoCornerIsDrawnOnAnother) {
    drawPlan(RECTANGLE, true);
    takePen();
    clickAt(corner(1));
    clickAt(corner(1) + Vector2(-PIXEL, 0));
    EXPECT_EQ(previewShows(), " pointer");
    EXPECT_EQ(construct().getNumConstructPoints(), 4u);

    // The second corner snaps away from the pointer, which rests there.
    startAnew();
    takePen();
    clickAt({0, 0});
    for (int i = 0; i < 3; ++i)
        clickAt({300, 25});
    EXPECT_EQ(construct().getNumConstructPoints(), 2u);
    undo();
    clickAt({300, 25});
    EXPECT_EQ(construct().getNumConstructPoints(), 2u);
}

TEST_F(DrawingWalls, ARefusedClickMakesNoStep) {
    drawPlan({{0, 0}, {300, 0}, {500, 10}}, false);
    takePen();
    {
        const auto lock = WORKBENCH::WorkSpaceLock::take(workSpace);
        clickAt({0, 300});
    }
    clickAt({0, 0});
    EXPECT_TRUE(construct().isSketch());
    EXPECT_EQ(construct().getNumConstructPoints(), 3u);
    EXPECT_TRUE(construct().getConstructEdge(0)->getWallLineWidget()->hasState(WIDGETS::E_WS_ERROR));
    EXPECT_FALSE(project().isDirty(false));
    EXPECT_EQ(messageBoxes.takeTitles(), QStringList());

    undo();
    space().getUpdateEventHandler()->undoRedoTriggered();
    EXPECT_FALSE(construct().getConstructEdge(0)->getWallLineWidget()->hasState(WIDGETS::E_WS_ERROR));
}

TEST_F(DrawingWalls, TheReferenceMarkGoesWithTheSelectionOfItsWall) {
    takePen();
    clickAt({0, 0});
    clickAt({300, 0});
    MANIPULATION::ConstructEdgeGuiManipulator().setOption(E_FO_WALL_REFERENCE, {}, int(E_CER_RIGHT));
    const SmartPtr<FLOORCONSTRUCT::ConstructPoint> end = construct().getConstructPoint(1);
    ASSERT_TRUE(end->isReference());

    const std::string before = look();
    takePen();
    clickAt({150, 0});
    EXPECT_FALSE(end->isReference());
    expectOneStep("Wandpunkt einfügen", before);
}

struct Erasing : PlanGestures {
    /// Every wall that shows runs between its corners and says so.
    void expectWallsBetweenCorners() {
        for (unsigned int i = 0; i < construct().getNumConstructEdges(); ++i) {
            SCOPED_TRACE(i);
            const FLOORCONSTRUCT::ConstructEdge& edge = *construct().getConstructEdge(i);
            const bool shows = !construct().isHiddenEdge(i), isSketch = construct().isSketch();
            EXPECT_EQ(edge.getWallLineWidget()->getVisibility(), shows && isSketch);
            EXPECT_EQ(edge.getWallWidget()->getVisibility(), !isSketch);
            EXPECT_EQ(edge.getLengthOverlay()->isVisible(), shows);

            const Vector2 start = corner(i), end = corner(construct().step(i, 1));
            EXPECT_NEAR(edge.getLengthOverlay()->getWallLength(), start.distance(end), 0.01);
            const Corners outline = outlineOf(isSketch ? *edge.getWallLineWidget() : *edge.getWallWidget());
            const Vector2 middle = isSketch ? (outline[0] + outline[2]) / 2 : (outline[0] + outline[1]) / 2;
            EXPECT_LT(middle.distance((start + end) / 2), 0.1f);
        }
    }

    void expectErased(const Corners& corners, bool closed, bool wall, unsigned int index) {
        SCOPED_TRACE(testing::Message() << (wall ? "wall " : "corner ") << index << " of " << corners.size()
                                        << (closed ? ", closed" : ""));
        drawPlan(corners, closed);
        const std::string before = look();
        const Vector2 first = corner(index), second = corner(construct().step(index, wall ? 1 : 0));
        takeTool(WorkSpace::E_IU_DELETE_WALL_POINT);
        const Vector2 intoWall = wall ? (first - second).normalized().getOrthogonal() * PIXEL : Vector2();
        clickAt((first + second) / 2 + intoWall);

        const Corners left = construct().getPositions();
        EXPECT_EQ(left.size(), corners.size() - (wall ? 2 : 1));
        EXPECT_EQ(std::count(left.begin(), left.end(), first) + std::count(left.begin(), left.end(), second),
                  0);
        const bool isRoom = closed && left.size() >= 3;
        EXPECT_EQ(construct().isSketch(), !isRoom);
        EXPECT_EQ(shownArea() > 0, isRoom);
        EXPECT_EQ(selection(), isRoom ? "room" : "");
        expectWallsBetweenCorners();
        expectOneStep(wall ? "Entferne Wand" : "Entferne Wandpunkt", before);
    }
};

TEST_F(Erasing, EveryCornerAndWallOfAChain) {
    for (unsigned int count = 1; count <= PENTAGON.size(); ++count) {
        const Corners corners(PENTAGON.begin(), PENTAGON.begin() + count);
        for (unsigned int index = 0; index < count; ++index) {
            expectErased(corners, false, false, index);
            if (index + 1 < count) expectErased(corners, false, true, index);
        }
    }
}

TEST_F(Erasing, EveryCornerAndWallOfARoom) {
    for (unsigned int count = 3; count <= PENTAGON.size(); ++count)
        for (unsigned int index = 0; index < count; ++index)
            for (const bool wall : {false, true})
                expectErased({PENTAGON.begin(), PENTAGON.begin() + count}, true, wall, index);
}

TEST_F(Erasing, ASelectedWallStaysSelectedAsLongAsItShows) {
    drawPlan(PENTAGON, false);
    takeTool(WorkSpace::E_IU_SELECT_WALL_POINT);
    clickAt({200, 200});
    MANIPULATION::ConstructEdgeGuiManipulator().setOption(E_FO_WALL_REFERENCE, {}, int(E_CER_RIGHT));

    std::string before = look();
    takeTool(WorkSpace::E_IU_DELETE_WALL_POINT);
    clickAt({0, 0});
    takePanelOptions();
    clickAt(corner(3));
    EXPECT_EQ(selection(), "wall 2");
    EXPECT_TRUE(construct().getConstructPoint(3)->isReference());
    const std::string told = takePanelOptions();
    EXPECT_NE(told.find("7=2 18=(-400,100)", told.rfind("7=1")), std::string::npos) << told;
    expectOneStep("Entferne Wandpunkt", before);

    before = look();
    takeTool(WorkSpace::E_IU_DELETE_WALL_POINT);
    clickAt(corner(3));
    EXPECT_EQ(selection(), "");
    expectOneStep("Entferne Wandpunkt", before);
}

} // namespace
} // namespace Brenlix::TESTS
