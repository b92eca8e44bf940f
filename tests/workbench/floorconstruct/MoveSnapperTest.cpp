#include "workbench/floorconstruct/snapping/MoveSnapper.h"
#include "tests/workbench/floorconstruct/DrawingTools.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"
#include "workbench/scene/WidgetManager.h"

using namespace Brenlix;
using namespace FLOORCONSTRUCT;
using BASE::Vector2;

namespace {

struct MoveSnapping : TESTS::DrawingTools {
    struct Case {
        Vector2 mouse;
        std::string how;
        Vector2 position;
    };

    MoveSnapping() { zoom(3); }

    static void zoom(float centimetresPerPixel) {
        WORKBENCH::ConstructionSpace::getInstance()->getUpdateEventHandler()->handleOrthographicSizeChanged(
            QVector2D(WIDTH, HEIGHT) * centimetresPerPixel);
    }

    void expectSnaps(const std::vector<Case>& cases, bool relative = false) {
        for (const Case& test : cases) {
            SCOPED_TRACE(testing::Message() << test.mouse.x() << ", " << test.mouse.y());
            const Snapper::SnapResult result = snapper->snap(test.mouse, relative);
            EXPECT_EQ(std::string(result.pointSnapped ? "start" : "") + (result.lineSnapped ? "line" : "") +
                          (result.crossingSnapped ? " crossing" : ""),
                      test.how);
            EXPECT_EQ(result.snapped, !test.how.empty());
            EXPECT_NEAR(result.position.x(), test.position.x(), 0.002);
            EXPECT_NEAR(result.position.y(), test.position.y(), 0.002);
        }
    }

    /// Start and end of each, one after the other.
    static Corners shownLines() {
        Corners ends;
        for (const auto& line :
             WORKBENCH::WidgetManager::getInstance()->getWidgetByType(WIDGETS::E_WT_SNAP_LINE))
            for (const float along : {0.0f, 1.0f}) {
                const BASE::Vector3 end = line->getNodeMatrix() * BASE::Vector3(along, 0, 0);
                if (line->getVisibility()) ends.emplace_back(std::round(end.x()), std::round(end.z()));
            }
        return ends;
    }

    const Corners kite = {{0, 0}, {400, 300}, {200, 700}, {-300, 400}};
    std::unique_ptr<MoveSnapper> snapper = std::make_unique<MoveSnapper>(&construct());
};

} // namespace

TEST_F(MoveSnapping, ACornerIsPulledBackOntoTheAxesOrIntoLineWithAnother) {
    draw(kite);
    snapper->initialize(&construct(), 0, true, false);
    expectSnaps({
        {{12, 16}, "start", {0, 0}},
        {{40, 30}, "line", {50, 0}}, // it keeps its distance
        {{-20, -48}, "line", {0, -52}},
        {{1000, 0.2f}, "line", {1000, 0}},
        {{390, 3}, "line crossing", {400, 0}},
        {{401, 25}, "line crossing", {400, 0}}, // the move line wins, though the other is nearer
        {{400 - 14, 300 - 48}, "line", {400, 250}},
        {{-200, 400.1f}, "line", {-200, 400}},
        {{100, 100}, "", {100, 100}},
        {{405, 500}, "", {405, 500}}, // beyond the corner
    });
    zoom(0.5f);
    expectSnaps({{{3, 4}, "start", {0, 0}}, {{12, 11}, "", {12, 11}}, {{60, 5}, "line", {60.208f, 0}}});
}

TEST_F(MoveSnapping, RelativeLinesRunAlongTheWalls) {
    draw(kite);
    snapper->initialize(&construct(), 0, true, false);
    snapper->updateSnapLines(true);
    EXPECT_EQ(snapper->getSnapingDirections(true), (Corners{{-0.6f, 0.8f}, {0.8f, 0.6f}}));
    expectSnaps({{{-60, -80}, "line", {-80, -60}},
                 {{100, 0}, "", {100, 0}},
                 {{470, 345}, "line crossing", {464, 348}}},
                true);

    startAnew();
    draw({{0, 0}, {300, 400}});
    for (const unsigned int corner : {0, 1}) {
        snapper->initialize(&construct(), corner, true, true);
        EXPECT_EQ(snapper->getSnapingDirections(true), (Corners{{0.6f, 0.8f}, {0.8f, -0.6f}}));
    }
}

TEST_F(MoveSnapping, AWallSnapsByItsMiddleAndNothingRemainsOfAnEarlierMove) {
    draw(kite);
    snapper->initialize(&construct(), 0, true, false);
    snapper->initialize(&construct(), 0, false, true);
    expectSnaps(
        {{{210, 150}, "start", {200, 150}}, {{280, 90}, "line", {260, 70}}, {{400, 100}, "", {400, 100}}},
        true);

    undo();
    undo();
    snapper->initialize(&construct(), 0, true, false);
    expectSnaps({{{200, 500}, "", {200, 500}}});
}

TEST_F(MoveSnapping, ShowsTheMoveLinesAndTheNearestAlignmentLine) {
    draw(kite);
    const std::string before = describe();
    snapper->initialize(&construct(), 0, true, false);
    EXPECT_EQ(shownLines(), Corners());

    snapper->showSnapLines(true);
    Corners lines = {{0, 0}, {10000, 0}, {0, 0}, {-10000, 0}, {0, 0}, {0, 10000}, {0, 0}, {0, -10000}};
    EXPECT_EQ(shownLines(), lines);
    snapper->snap({130, 100}, false);
    snapper->snap({340, 100}, false);
    lines.insert(lines.end(), {{400, 300}, {400, 0}});
    EXPECT_EQ(shownLines(), lines);

    snapper->finish();
    EXPECT_EQ(shownLines(), Corners());
    snapper.reset();
    EXPECT_EQ(describe(), before);
}
