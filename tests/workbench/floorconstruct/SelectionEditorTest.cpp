#include "tests/workbench/floorconstruct/DrawingTools.h"
#include "workbench/floorconstruct/editors/OverlayWidgetEditor.h"
#include "workbench/floorconstruct/panel/GuiStateEditor.h"

using namespace Brenlix;
using namespace FLOORCONSTRUCT;
using namespace WIDGETS;

namespace {

struct SelectingInThePlan : TESTS::DrawingTools {
    Indices cornersWhere(const std::function<bool(const ConstructPoint&)>& holds) const {
        Indices indices;
        for (unsigned int i = 0; i < construct().getNumConstructPoints(); ++i)
            if (holds(point(i))) indices.push_back(i);
        return indices;
    }
    Indices shownAngles() const {
        return cornersWhere(
            [](const ConstructPoint& corner) { return corner.getAngleOverlay()->isVisible(); });
    }
    Indices references() const {
        return cornersWhere([](const ConstructPoint& corner) {
            EXPECT_EQ(corner.getWallPointWidget()->hasState(E_WS_REFERENCED), corner.isReference());
            return corner.isReference();
        });
    }
    Indices shownLengths() const {
        return edgesWhere([](const ConstructEdge& wall) { return wall.getLengthOverlay()->isVisible(); });
    }

    SelectionEditor selection{&construct()};
    GuiStateEditor panel{&construct()};
};

} // namespace

TEST_F(SelectingInThePlan, APickedWidgetLeadsToItsElement) {
    draw(RECTANGLE);
    EXPECT_FALSE(construct().containsRoomWidget(""));
    ASSERT_TRUE(close());
    EXPECT_TRUE(construct().containsRoomWidget(construct().getRoomWidget()->getObjectId()));

    unsigned int index = 0;
    EXPECT_TRUE(construct().containsWallWidget(edge(2).getWallLineWidget()->getObjectId(), &index) &&
                index == 2);
    EXPECT_TRUE(construct().containsWallWidget(edge(1).getWallWidget()->getObjectId(), &index) && index == 1);
    EXPECT_TRUE(construct().containsWallWidget(edge(3).getBaseBoardWidget()->getObjectId(), &index) &&
                index == 3);
    const std::string marker = point(3).getWallPointWidget()->getObjectId();
    EXPECT_TRUE(!construct().containsWallWidget(marker, &index) && index == 3);
    EXPECT_TRUE(construct().containsWallPointWidget(marker, &index) && index == 3);
}

TEST_F(SelectingInThePlan, OneThingIsSelectedAtATime) {
    drawRoom(RECTANGLE);
    selection.selectConstructPoint(0, true);
    EXPECT_EQ(point(0).getWallPointWidget()->getState(), E_WS_SELECTED);
    EXPECT_EQ(shownAngles(), Indices{0});

    selection.selectConstructEdge(2, true);
    EXPECT_FALSE(point(0).isSelected());
    EXPECT_EQ(shownAngles(), Indices());
    EXPECT_EQ(edge(2).getWallWidget()->getState(), E_WS_SELECTED);
    EXPECT_EQ(edge(2).getLengthOverlay()->getState(), E_WS_SELECTED);

    selection.selectConstructRoom(true);
    EXPECT_FALSE(construct().getSelectedEdgeIdx(nullptr));
    EXPECT_EQ(construct().getRoomWidget()->getState(), E_WS_SELECTED);
    EXPECT_TRUE(selection.hasSelectionChange());

    selection.clear();
    selection.selectConstructRoom(true);
    EXPECT_FALSE(selection.hasSelectionChange());
}

TEST_F(SelectingInThePlan, ASketchHasNoRoomAndNoMeasuresAtItsOpenEnd) {
    draw(RECTANGLE);
    for (const unsigned int i : {0, 1, 3}) {
        selection.selectConstructPoint(i, true);
        EXPECT_EQ(shownAngles(), i == 1 ? Indices{1} : Indices());
    }
    selection.selectConstructRoom(true);
    EXPECT_FALSE(construct().isSelected() || construct().getSelectedPointIdx(nullptr));
    selection.selectConstructEdge(3, false);
    EXPECT_EQ(shownLengths(), (Indices{0, 1, 2}));

    selection.selectConstructPoint(2, true);
    OverlayWidgetEditor measures(&construct());
    for (const bool visible : {false, true}) {
        measures.showAngleOverlays(visible);
        measures.showLengthOverlays(visible);
        EXPECT_EQ(shownAngles(), visible ? Indices{2} : Indices());
        EXPECT_EQ(shownLengths(), visible ? (Indices{0, 1, 2}) : Indices());
    }
}

TEST_F(SelectingInThePlan, RestoreAndUndoBringBackTheAngleLabelAndLeaveRedMarksAlone) {
    drawRoom({{0, 0}, {400, 0}, {0, 300}, {300, 300}});
    edge(3).setReference(E_CER_LEFT);
    select([](SelectionEditor& click) { click.selectConstructPoint(1, true); });
    const std::string before = describe();

    selection.selectConstructEdge(3, true);
    EXPECT_EQ(redWalls(), (Indices{1, 3}));
    EXPECT_EQ(references(), Indices{3});
    selection.restore();
    EXPECT_EQ(describe(), before);

    select([](SelectionEditor& click) { click.selectConstructEdge(3, true); });
    undo();
    EXPECT_EQ(describe(), before);
}

TEST_F(SelectingInThePlan, TheMarkFollowsTheReferenceRoundTheRing) {
    drawRoom(RECTANGLE);
    selection.selectConstructEdge(3, true);
    setReference(3, E_CER_LEFT);
    setReference(3, E_CER_RIGHT);
    EXPECT_EQ(references(), Indices{0});
    setReference(3, E_CER_CENTER);
    EXPECT_EQ(references(), Indices());
    undo();
    undo();
    EXPECT_EQ(edge(3).getReference(), E_CER_LEFT);
    EXPECT_EQ(references(), Indices{3});
}

TEST_F(SelectingInThePlan, ThePanelMeasuresAWallFromItsReference) {
    const Corners ring = {{0, 0}, {0, 400}, {-300, 700}, {-300, 0}}, pair = {{0, 0}, {0, 400}};
    const struct {
        Corners corners;
        E_ConstructEdgeReference reference;
        std::string options;
    } cases[] = {{ring, E_CER_LEFT, "7=2 18=(0,0) 2=400 1=90 4=1"},
                 {ring, E_CER_CENTER, "7=2 18=(0,200) 2=400 1=270 4=2"},
                 {ring, E_CER_RIGHT, "7=2 18=(0,400) 2=400 1=135 4=3"},
                 {pair, E_CER_RIGHT, "7=2 18=(0,400) 2=400 1=270 4=3"}};
    for (const auto& test : cases) {
        startAnew();
        draw(test.corners);
        if (test.corners.size() > 2) close();
        edge(0).setReference(test.reference);
        takePanelOptions();
        panel.updateConstructionEdgeGuiParam(0);
        EXPECT_EQ(takePanelOptions(), test.options);
    }
    panel.updateConstructionEdgeGuiParam(0, {E_GSU_EDGE_LENGTH, E_GSU_EDGE_POSITION});
    EXPECT_EQ(takePanelOptions(), "7=2 1=270 4=3");
}

TEST_F(SelectingInThePlan, ThePanelFollowsUndoRedoAndRestore) {
    drawRoom(RECTANGLE);
    construct().setRoomHeight(270);
    construct().setBaseBoardHeight(6);
    construct().setTopPlanesEnabled(false);
    select([](SelectionEditor& click) { click.selectConstructEdge(0, true); });
    select([](SelectionEditor& click) { click.selectConstructPoint(2, true); });
    select([](SelectionEditor& click) { click.selectConstructRoom(true); });
    takePanelOptions();
    undo();
    EXPECT_EQ(takePanelOptions(), "7=1 7=3 17=(200,150)");
    undo();
    EXPECT_EQ(takePanelOptions(), "7=1 17=(200,150) 7=2 18=(0,-150) 1=0 2=400 4=2");
    redo();
    takePanelOptions();
    redo();
    EXPECT_EQ(takePanelOptions(), "7=1 17=(200,150) 7=4");

    panel.storePreState();
    selection.unselectAll();
    panel.restore();
    EXPECT_EQ(takePanelOptions(), "7=1 7=4 12=1 10=6 11=2 8=270 9=20 13=0");
}
