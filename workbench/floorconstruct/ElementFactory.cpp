#include "workbench/floorconstruct/ElementFactory.h"
#include "globals/units/MeasurementManager.h"
#include "toolbox/Triangulation.h"
#include "widgets/WidgetColors.h"
#include "widgets/WidgetFactory.h"
#include "workbench/floorconstruct/ConstructEdge.h"
#include "workbench/floorconstruct/ConstructPoint.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/placement.h"
#include "workbench/floorconstruct/widgetStates.h"
#include "workbench/scene/OverlayWidgetManager.h"
#include "workbench/scene/WidgetManager.h"

namespace Brenlix::FLOORCONSTRUCT {

using namespace WIDGETS;
using namespace WORKBENCH;

namespace {

constexpr float WALL_LINE_WIDTH = 10.0f;       // centimetres
constexpr unsigned int LABEL_CHAR_HEIGHT = 18; // pixels

template<typename W>
SmartPtr<W> createStrip(E_WidgetType type, bool visible) {
    const SmartPtr<W> strip = createGuide<W>(type);
    strip->setShape(ElementFactory::createWallShape(WALL_LINE_WIDTH));
    strip->setVisibility(visible);
    return strip;
}

template<typename L>
SmartPtr<L> createLabel(E_OverlayWidgetType type) {
    const SmartPtr<L> label = createOverlay<L>(type);
    label->setVisible(false);
    label->setBackgroundVisibility(1.0);
    label->setBackgroundColor(COLORS::WHITE);
    label->setTextColor(COLORS::BLACK);
    label->setCharHeight(LABEL_CHAR_HEIGHT);
    label->setFontName(MeasurementManager::getInstance()->getMeasurementFontName().toStdString());
    OverlayWidgetManager::getInstance()->addOverlayWidget(label, false);
    return label;
}

SmartPtr<WallPointWidget> createWallPointWidget(const BASE::Vector2& position) {
    const auto marker = createGuide<WallPointWidget>(E_WT_WALL_POINT);
    const double size =
        ConstructionSpace::getInstance()->getUpdateEventHandler()->getRelativeWallPointWidgetScale();
    marker->setTranslation(toScene(position));
    marker->setScaling({size, 1.0, size});
    return marker;
}

} // namespace

SmartPtr<ConstructPoint> ElementFactory::createConstructPoint(const BASE::Vector2& position) {
    TOOLBOX::Triangulation::getInstance(); // by the time that the ring is closed, its mesher is open
    const SmartPtr<MODEL::WallPoint> wallPoint = new MODEL::WallPoint;
    wallPoint->setPos(position);
    return new ConstructPoint(position, wallPoint, createWallPointWidget(position), createAngleOverlay());
}

SmartPtr<ConstructEdge> ElementFactory::createConstructEdge(const FloorConstruct& floorConstruct) {
    const bool isRoom = !floorConstruct.isSketch();
    const auto line = createStrip<WallWidget>(E_WT_WALL, !isRoom);
    const auto wall = createStrip<WallWidget>(E_WT_WALL, isRoom);
    const auto baseBoard =
        createStrip<BaseBoardWidget>(E_WT_BASE_BOARD, isRoom && floorConstruct.getBaseBoardsEnabled());
    const SmartPtr<WallLengthOverlayWidget> label = createWallLengthOverlay();
    show(label, true);
    return new ConstructEdge(new MODEL::Wall, line, wall, baseBoard, label);
}

void ElementFactory::addToScene(const ConstructPoint& point) {
    WidgetManager::getInstance()->addWidget(point.getWallPointWidget(), false);
}

void ElementFactory::addToScene(const ConstructEdge& edge) {
    WidgetManager::getInstance()->addWidget(edge.getWallLineWidget(), false);
    WidgetManager::getInstance()->addWidget(edge.getWallWidget(), false);
    WidgetManager::getInstance()->addWidget(edge.getBaseBoardWidget(), false);
}

void ElementFactory::removeFromScene(const ConstructPoint& point) {
    WidgetManager::getInstance()->removeWidget(point.getWallPointWidget());
    OverlayWidgetManager::getInstance()->removeOverlayWidget(point.getAngleOverlay());
}

void ElementFactory::removeFromScene(const ConstructEdge& edge) {
    WidgetManager::getInstance()->removeWidget(edge.getWallLineWidget());
    WidgetManager::getInstance()->removeWidget(edge.getWallWidget());
    WidgetManager::getInstance()->removeWidget(edge.getBaseBoardWidget());
    OverlayWidgetManager::getInstance()->removeOverlayWidget(edge.getLengthOverlay());
}

SmartPtr<AngleOverlayWidget> ElementFactory::createAngleOverlay() {
    return createLabel<AngleOverlayWidget>(E_OWT_ANGLE);
}

SmartPtr<WallLengthOverlayWidget> ElementFactory::createWallLengthOverlay() {
    return createLabel<WallLengthOverlayWidget>(E_OWT_WALL_LENGTH);
}

BASE::BoundingBox2 ElementFactory::createWallShape(float width) {
    const float half = width / 2.0f;
    return {{0.0f, half}, {1.0f, half}, {1.0f, -half}, {0.0f, -half}};
}

} // namespace Brenlix::FLOORCONSTRUCT
