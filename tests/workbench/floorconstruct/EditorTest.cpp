#include "workbench/floorconstruct/editors/Editor.h"
#include "tests/support/printing.h"
#include "tests/workbench/floorconstruct/DrawingTools.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"
#include "workbench/scene/OverlayWidgetManager.h"

#include <QtMath>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::FLOORCONSTRUCT;
using BASE::Vector2;
using testing::UnorderedElementsAreArray;

namespace {

struct OpenEditor : Editor {
    explicit OpenEditor(FloorConstruct& construct) : Editor(&construct, nullptr) { updateWinding(true); }

    using Editor::openBaseBoardWidget;
    using Editor::openBaseBoardWidgetHalf;
    using Editor::openWallWidget;
    using Editor::openWallWidgetHalf;
};

Vector2 onPlan(const BASE::Vector3& point) {
    return {point.x(), point.z()};
}

struct EditingTheDrawing : TESTS::DrawingTools {};

} // namespace

TEST_F(EditingTheDrawing, OpenWallsLieOutsideAndOpenBoardsInsideInEitherWinding) {
    // Edge 1 is the one at x = 100 in both.
    for (const bool clockwise : {false, true}) {
        SCOPED_TRACE(clockwise);
        const float from = clockwise ? 100 : 0, to = 100 - from;
        drawRoom({{0, from}, {100, from}, {100, to}, {0, to}});
        WIDGETS::QuadWidget& wall = *construct().getConstructEdge(1)->getWallWidget();
        WIDGETS::QuadWidget& board = *construct().getConstructEdge(1)->getBaseBoardWidget();
        OpenEditor editor(construct());

        editor.openWallWidgetHalf(1, true);
        editor.openBaseBoardWidgetHalf(1, false);
        EXPECT_THAT(outlineOf(wall),
                    UnorderedElementsAreArray(Corners{{100, 0}, {120, -20}, {100, 100}, {120, 100}}));
        EXPECT_THAT(outlineOf(board),
                    UnorderedElementsAreArray(Corners{{100, 0}, {98, 0}, {100, 100}, {98, 98}}));

        editor.openWallWidget(1);
        editor.openBaseBoardWidget(1);
        EXPECT_THAT(outlineOf(wall),
                    UnorderedElementsAreArray(Corners{{100, 0}, {120, 0}, {100, 100}, {120, 100}}));
        EXPECT_THAT(outlineOf(board),
                    UnorderedElementsAreArray(Corners{{100, 0}, {98, 0}, {100, 100}, {98, 100}}));
    }
}

TEST_F(EditingTheDrawing, AnAngleLabelTouchesBothWallsAtEveryZoom) {
    const auto at = [](float degrees) {
        return Vector2(std::cos(qDegreesToRadians(degrees)), std::sin(qDegreesToRadians(degrees)));
    };
    const struct {
        Corners corners;
        unsigned int index;
        float angle;
        Vector2 offset; // in radii of the label
    } cases[] = {
        {{{0, 0}}, 0, 0, {0, 1}},
        {{{0, 0}, {100, 0}}, 0, 0, {0, 1}},
        {{{-100, 0}, {0, 0}}, 1, 0, {0, 1}},
        {{{0, 100}, {0, 0}, {100, 0}}, 1, 90, {1, 1}},
        {{{-100, 0}, {0, 0}, {0, -100}}, 1, 90, {-1, -1}},
        {{{-100, 0}, {0, 0}, {100, 0}}, 1, 180, {0, 1}},
        {{{100, 0}, {0, 0}, {50, 0}}, 1, 180, {0, -1}},
        {{at(0) * 500, {0, 0}, at(5) * 500}, 1, 5, at(2.5f) / at(7.5f).y()},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(testing::PrintToString(row.corners));
        workSpace.clear(true, 0);
        draw(row.corners);
        const SmartPtr<WIDGETS::AngleOverlayWidget> label =
            construct().getConstructPoint(row.index)->getAngleOverlay();
        for (const float centimetresPerPixel : {0.5f, 4.0f}) {
            WORKBENCH::ConstructionSpace::getInstance()
                ->getUpdateEventHandler()
                ->handleOrthographicSizeChanged(QVector2D(WIDTH, HEIGHT) * centimetresPerPixel);
            EXPECT_NEAR(label->getAngle(), row.angle, 0.001f);

            label->setAngle(std::max(row.angle, 15.0f));
            workSpace.getOverlayWidgetManager()->updateOverlayWidget(label);
            const float radius =
                Vector2(label->getWidth(), label->getHeight()).length() / 2 * centimetresPerPixel;
            EXPECT_LT(onPlan(label->getPosition()).distance(row.offset * radius), 0.01f);
        }
    }
}

TEST_F(EditingTheDrawing, ALengthLabelStandsToTheLeftOfItsWall) {
    draw({{0, 0}, {200, 0}, {200, -150}});
    const auto label = [this](unsigned int edge) {
        return construct().getConstructEdge(edge)->getLengthOverlay();
    };
    EXPECT_EQ(label(0)->getPosition(), BASE::Vector3(100, 0, 50));
    EXPECT_EQ(label(1)->getPosition(), BASE::Vector3(250, 0, -75));
    EXPECT_EQ(label(1)->getWallLength(), 150);
}
