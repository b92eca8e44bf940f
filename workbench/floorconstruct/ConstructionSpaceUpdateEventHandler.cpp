#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"

#include "widgets/SnapLineWidget.h"
#include "workbench/floorconstruct/ConstructioSpaceStaticElements.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/editors/Editor.h"
#include "workbench/scene/WidgetManager.h"

#include <algorithm>

namespace Brenlix::WORKBENCH {

using namespace FLOORCONSTRUCT;

namespace {

/// A size on the screen, which holds while it is between two sizes on the plan.
struct ScreenSize {
    float pixels, least, most;

    float at(float centimetresPerPixel) const {
        return std::clamp(centimetresPerPixel * pixels, least, most);
    }
};

constexpr ScreenSize WALL_POINT_SCALE{10.0f, 10.0f, 50.0f};
constexpr ScreenSize SNAP_LINE_STRENGTH{1.5f, 0.1f, 5.0f};

} // namespace

ConstructionSpaceUpdateEventHandler::ConstructionSpaceUpdateEventHandler(
    const ConstructioSpaceStaticElements& staticElements, SmartPtr<FloorConstruct> construct)
    : _floorConstruct(construct), _staticElementsRef(staticElements) {}

ConstructionSpaceUpdateEventHandler::~ConstructionSpaceUpdateEventHandler() = default;

void ConstructionSpaceUpdateEventHandler::handleResized(QSize size) {
    if (size.width() <= 0) return;
    _viewportSize = size;
    recalculate();
}

void ConstructionSpaceUpdateEventHandler::handleOrthographicSizeChanged(QVector2D size) {
    _orthographicSize = size;
    recalculate();
}

void ConstructionSpaceUpdateEventHandler::recalculate() {
    _screenPixelUnitRatio = _orthographicSize.x() / float(_viewportSize.width());
    _wallPointWidgetScale = WALL_POINT_SCALE.at(_screenPixelUnitRatio);
    _snapLineStrength = SNAP_LINE_STRENGTH.at(_screenPixelUnitRatio);
    undoRedoTriggered();
}

void ConstructionSpaceUpdateEventHandler::undoRedoTriggered() {
    updateWallPointWidgetScale();
    updateAngleOverlayDistance();
    updateSnapLineStrength();
}

void ConstructionSpaceUpdateEventHandler::updateWallPointWidgetScale() {
    const BASE::Scaling scaling(_wallPointWidgetScale, 1.0, _wallPointWidgetScale);
    const auto scale = [&scaling](const SmartPtr<WIDGETS::WallPointWidget>& widget) {
        if (!widget) return;
        widget->setScaling(scaling);
        WidgetManager::getInstance()->updateWidget(widget, false);
    };
    for (const SmartPtr<ConstructPoint>& point : _floorConstruct->getConstructPoints())
        scale(point->getWallPointWidget());
    if (_staticElementsRef.previewPoint) scale(_staticElementsRef.previewPoint->getWallPointWidget());
    scale(_staticElementsRef.markerWallPointWidget);
}

void ConstructionSpaceUpdateEventHandler::updateAngleOverlayDistance() {
    Editor editor(_floorConstruct, nullptr, false);
    const unsigned int count = _floorConstruct->getNumConstructPoints();
    for (unsigned int i = 0; i < count; ++i)
        editor.updateAngleOverlay(i, true, false);
    if (count > 1 && _staticElementsRef.previewAnglePoint)
        editor.updateAngleOverlay(_staticElementsRef.previewAnglePoint,
                                  _floorConstruct->getConstructPoint(count - 2),
                                  _staticElementsRef.previewPoint, true, false);
}

void ConstructionSpaceUpdateEventHandler::updateSnapLineStrength() {
    WidgetManager& widgets = *WidgetManager::getInstance();
    for (const SmartPtr<WIDGETS::Widget>& line :
         widgets.getWidgetByType(WIDGETS::SnapLineWidget::getRTTIst())) {
        static_cast<WIDGETS::SnapLineWidget&>(*line).setThickness(_snapLineStrength);
        widgets.updateWidget(line, true);
    }
}

} // namespace Brenlix::WORKBENCH
