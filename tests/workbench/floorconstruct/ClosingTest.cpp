#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "tests/support/printing.h"
#include "tests/workbench/floorconstruct/DrawingTools.h"
#include "toolbox/Toolboxhelpers.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/floorconstruct/CmdPusher.h"
#include "workbench/floorconstruct/editors/CloseEditor.h"
#include "wrapper/picking/BackwardMapping.h"

#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::FLOORCONSTRUCT;
using BASE::Vector2;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

struct ClosingTheChain : TESTS::DrawingTools {
    static inline const Corners SLANTED = {{-300, -150}, {200, -200}, {320, 100}, {0, 220}, {-220, 120}};
    static inline const Corners FIGURE_OF_EIGHT = {{-200, -150}, {200, -150}, {-200, 150}, {300, 150}};

    QImage lookAt(const Vector2& centre, double width, const QString& name) {
        NAVIGATION::NavigationHandler& navigation = *NAVIGATION::NavigationHandler::getInstance();
        NAVIGATION::AdjustmentSettings view = navigation.getAdjustment(NAVIGATION::E_NM_SATELLITE);
        view.x = centre.x();
        view.z = centre.y();
        view.orthographicWidth = width;
        view.orthographicHeight = width * HEIGHT / WIDTH;
        navigation.getCurrentNavigation()->resetCamera(view);
        return ogre.save(name);
    }

    static bool showsWallAt(const QImage& picture, const Vector2& point) {
        double x = 0, y = 0;
        WRAPPER::BackwardMapping::getInstance()->projectPointOnScreen({point.x(), 0, point.y()}, x, y);
        return picture.pixelColor(int(x), int(y)).lightness() < 80;
    }
};

} // namespace

TEST_F(ClosingTheChain, GivesARoomWithTheAreaThatPaperGives) {
    const struct {
        const char* name;
        Corners corners;
        float area;
    } plans[] = {{"rectangle", RECTANGLE, 120000},
                 {"l", L_SHAPE, 180000},
                 {"slanted", SLANTED, 180900},
                 {"clockwise", CLOCKWISE, 120000}};
    for (const auto& plan : plans) {
        SCOPED_TRACE(plan.name);
        drawRoom(plan.corners);
        EXPECT_NEAR(shownArea(), plan.area, 10); // the toolbox counts in tenths of a millimetre
        EXPECT_EQ(construct().getArea(), shownArea());

        const QImage picture = lookAt({}, 900, plan.name);
        const float outwards = TOOLBOX::Toolboxhelpers::getPolygonArea(plan.corners) > 0 ? -10 : 10;
        for (unsigned int i = 0; i < plan.corners.size(); ++i) {
            const Vector2 way = plan.corners[construct().step(i, 1)] - plan.corners[i];
            const Vector2 onWall = plan.corners[i] + way / 4,
                          across = way.normalized().getOrthogonal() * outwards;
            EXPECT_TRUE(showsWallAt(picture, onWall + across)) << "wall " << i;
            EXPECT_FALSE(showsWallAt(picture, onWall - across)) << "wall " << i;
        }

        ASSERT_TRUE(workSpace.setWorkingMode(WORKBENCH::WorkSpace::E_WM_OBJECTS));
        EXPECT_THAT(room()->getWalls(), SizeIs(plan.corners.size()));
        EXPECT_NEAR(floor()->getArea(), plan.area, 2);
    }
}

TEST_F(ClosingTheChain, KeepsItsCornersCleanAtEveryZoom) {
    drawRoom(L_SHAPE);
    select([](SelectionEditor& selection) { selection.selectConstructPoint(2, true); });
    for (const int width : {250, 1000, 3000}) {
        const QImage picture = lookAt({width < 1000 ? 250.0f : 0.0f, 0}, width, QString::number(width));
        if (width == 3000) continue; // the markers cover the corners then
        EXPECT_TRUE(showsWallAt(picture, {317, 17})) << width;
        EXPECT_FALSE(showsWallAt(picture, {324, 24})) << width;
    }
}

TEST_F(ClosingTheChain, AndOpeningItAreOneStepEach) {
    draw(L_SHAPE);
    const QImage sketch = lookAt({}, 900, "sketch");
    const std::string open = describe();
    takePanelOptions();
    ASSERT_TRUE(close());
    EXPECT_EQ(takePanelOptions(), "20=0");
    const QImage room = ogre.picture();
    const std::string closed = describe();

    undo();
    EXPECT_EQ(takePanelOptions(), "20=1");
    EXPECT_EQ(describe(), open);
    EXPECT_TRUE(ogre.picture() == sketch);
    redo();
    EXPECT_EQ(describe(), closed);
    EXPECT_TRUE(ogre.picture() == room);

    DrawingTools::open();
    EXPECT_TRUE(construct().isSketch() && !construct().getRoomWidget());
    EXPECT_TRUE(ogre.picture() == sketch);
    undo();
    EXPECT_EQ(describe(), closed);
    EXPECT_TRUE(ogre.picture() == room);
}

TEST_F(ClosingTheChain, IsRefusedForWhatHasNoOutlineButNotForWallsThatCross) {
    for (const Corners& corners : {Corners{{0, 0}, {300, 0}}, Corners{{0, 0}, {300, 0}, {300, 300}, {2, 2}},
                                   Corners{{0, 0}, {300, 0}, {100, 0}, {100, 200}}}) {
        startAnew();
        draw(corners);
        const std::string before = describe();
        EXPECT_FALSE(close());
        EXPECT_EQ(describe(), before);
    }
    drawRoom(FIGURE_OF_EIGHT);
    EXPECT_FALSE(construct().isValid());
    EXPECT_EQ(redWalls(), (Indices{1, 3}));
    EXPECT_THAT(shownBaseBoards(), IsEmpty());
    EXPECT_LT(shownArea(), 0);
}

TEST_F(ClosingTheChain, LeavesNoStepUnderAnotherOnesLock) {
    draw(RECTANGLE);
    const QString lastStep = undoManager.undoText();
    const WORKBENCH::WorkSpaceLock lock = WORKBENCH::WorkSpaceLock::take(workSpace);
    Validator validator(&construct());
    CloseEditor editor(&construct(), &validator);
    editor.closeFloorConstruct();

    CmdPusher pusher(&workSpace);
    pusher.beginEditing("closing", lock.token() + 1);
    pusher.pushEditorCommands(&editor);
    pusher.endEditing();
    EXPECT_EQ(undoManager.undoText(), lastStep);
}

TEST_F(ClosingTheChain, RecordsTheRedMarksOfAValidatorOnce) {
    draw(FIGURE_OF_EIGHT);
    Validator validator(&construct());
    validator.validate();
    for (int click = 0; click < 2; ++click) {
        Editor editor(&construct(), &validator);
        CmdPusher pusher(&workSpace);
        pusher.beginEditing("click", 0);
        pusher.pushEditorCommands(&editor);
        pusher.endEditing();
    }
    EXPECT_THAT(redWalls(), SizeIs(2));
    undo();
    EXPECT_THAT(redWalls(), IsEmpty());
}

using RemovingACorner = ClosingTheChain;

TEST_F(RemovingACorner, SoThatWallsCrossIsUndoneWithItsVerdict) {
    drawRoom({{0, 0}, {600, 0}, {600, 600}, {300, 100}, {0, 600}});
    const std::string before = describe();
    removeCorner(1);
    EXPECT_FALSE(construct().isValid());
    EXPECT_THAT(redWalls(), testing::Not(IsEmpty()));
    EXPECT_LT(shownArea(), 0);
    undo();
    EXPECT_TRUE(construct().isValid());
    EXPECT_EQ(describe(), before);
}

TEST_F(RemovingACorner, GivesWhatDrawingWithoutItGives) {
    const struct {
        Corners corners;
        unsigned int index;
    } cases[] = {
        {L_SHAPE, 3},
        {CLOCKWISE, 0},
        {{{-200, -150}, {200, -150}, {-300, 100}, {200, 150}, {-200, 150}}, 2},   // walls crossed before
        {{{-400, 0}, {-200, 150}, {0, 200}, {200, 150}, {400, 0}, {0, 700}}, 5}}; // the winding turns
    for (auto [corners, index] : cases) {
        SCOPED_TRACE(testing::PrintToString(corners));
        drawRoom(corners);
        corners = construct().getPositions();
        removeCorner(index);
        const std::string edited = describe();
        corners.erase(corners.begin() + index);
        drawRoom(corners);
        EXPECT_EQ(edited, describe());
    }
}

TEST_F(RemovingACorner, CutsSharpWallsSquareWhereTheyMeetTheNewOne) {
    // Without corner 1, the new wall from (0, 0) to (500, 0) is followed by one that runs nearly back on it.
    drawRoom({{0, 0}, {250, -200}, {500, 0}, {200, 10}, {200, 300}, {0, 300}});
    const Corners before = outlineOf(*edge(2).getWallWidget());
    removeCorner(1);
    EXPECT_EQ(outlineOf(*edge(0).getWallWidget()), (Corners{{0, 0}, {500, 0}, {500, -20}, {0, -20}}));
    const Corners after = outlineOf(*edge(1).getWallWidget());
    EXPECT_NEAR(after[3].distance({500, 0}), 20, 0.01);
    EXPECT_EQ(after[2], before[2]);
}
