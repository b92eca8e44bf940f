#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"

#include "widgets/SnapLineWidget.h"
#include "workbench/floorconstruct/ConstructioSpaceStaticElements.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/Editor.h"
#include "workbench/scene/WidgetManager.h"

#include <algorithm>

namespace Brenlix::WORKBENCH {

using namespace FLOORCONSTRUCT;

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
    calculateScreenPixelUnitRatio();
    calculateWallPointWidgetScale();
    calculateSnapLineStrength();
    applySizes();
}

void ConstructionSpaceUpdateEventHandler::calculateScreenPixelUnitRatio() {
    _screenPixelUnitRatio = _orthographicSize.x() / float(_viewportSize.width());
}

void ConstructionSpaceUpdateEventHandler::calculateWallPointWidgetScale() {
    constexpr float PIXELS = 10.0f, LEAST_CM = 10.0f, MOST_CM = 50.0f;
    _wallPointWidgetScale = std::clamp(_screenPixelUnitRatio * PIXELS, LEAST_CM, MOST_CM);
}

void ConstructionSpaceUpdateEventHandler::calculateSnapLineStrength() {
    constexpr float PIXELS = 1.5f, LEAST_CM = 0.1f, MOST_CM = 5.0f;
    _snapLineStrength = std::clamp(_screenPixelUnitRatio * PIXELS, LEAST_CM, MOST_CM);
}

void ConstructionSpaceUpdateEventHandler::undoRedoTriggered() {
    if (_floorConstruct->isSketch()) Validator(_floorConstruct).clearWidgetErrorStates();
    applySizes();
}

void ConstructionSpaceUpdateEventHandler::applySizes() {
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
