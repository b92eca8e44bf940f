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
    : m_floorConstruct(construct), m_staticElementsRef(staticElements) {}

ConstructionSpaceUpdateEventHandler::~ConstructionSpaceUpdateEventHandler() = default;

void ConstructionSpaceUpdateEventHandler::handleResized(QSize size) {
    if (size.width() <= 0) return;
    m_viewportSize = size;
    recalculate();
}

void ConstructionSpaceUpdateEventHandler::handleOrthographicSizeChanged(QVector2D size) {
    m_orthographicSize = size;
    recalculate();
}

void ConstructionSpaceUpdateEventHandler::recalculate() {
    calculateScreenPixelUnitRatio();
    calculateWallPointWidgetScale();
    calculateSnapLineStrength();
    applySizes();
}

void ConstructionSpaceUpdateEventHandler::calculateScreenPixelUnitRatio() {
    m_screenPixelUnitRatio = m_orthographicSize.x() / float(m_viewportSize.width());
}

void ConstructionSpaceUpdateEventHandler::calculateWallPointWidgetScale() {
    constexpr float PIXELS = 10.0f, LEAST_CM = 10.0f, MOST_CM = 50.0f;
    m_wallPointWidgetScale = std::clamp(m_screenPixelUnitRatio * PIXELS, LEAST_CM, MOST_CM);
}

void ConstructionSpaceUpdateEventHandler::calculateSnapLineStrength() {
    constexpr float PIXELS = 1.5f, LEAST_CM = 0.1f, MOST_CM = 5.0f;
    m_snapLineStrength = std::clamp(m_screenPixelUnitRatio * PIXELS, LEAST_CM, MOST_CM);
}

void ConstructionSpaceUpdateEventHandler::undoRedoTriggered() {
    if (m_floorConstruct->isSketch()) Validator(m_floorConstruct).clearWidgetErrorStates();
    applySizes();
}

void ConstructionSpaceUpdateEventHandler::applySizes() {
    updateWallPointWidgetScale();
    updateAngleOverlayDistance();
    updateSnapLineStrength();
}

void ConstructionSpaceUpdateEventHandler::updateWallPointWidgetScale() {
    const BASE::Scaling scaling(m_wallPointWidgetScale, 1.0, m_wallPointWidgetScale);
    const auto scale = [&scaling](const SmartPtr<WIDGETS::WallPointWidget>& widget) {
        if (!widget) return;
        widget->setScaling(scaling);
        WidgetManager::getInstance()->updateWidget(widget, false);
    };
    for (const SmartPtr<ConstructPoint>& point : m_floorConstruct->getConstructPoints())
        scale(point->getWallPointWidget());
    if (m_staticElementsRef.previewPoint) scale(m_staticElementsRef.previewPoint->getWallPointWidget());
    scale(m_staticElementsRef.markerWallPointWidget);
}

void ConstructionSpaceUpdateEventHandler::updateAngleOverlayDistance() {
    Editor editor(m_floorConstruct, nullptr);
    const unsigned int count = m_floorConstruct->getNumConstructPoints();
    for (unsigned int i = 0; i < count; ++i)
        editor.updateAngleOverlay(i, false);
    if (count > 1 && m_staticElementsRef.previewAnglePoint)
        editor.updateAngleOverlay(m_staticElementsRef.previewAnglePoint,
                                  m_floorConstruct->getConstructPoint(count - 2),
                                  m_staticElementsRef.previewPoint);
}

void ConstructionSpaceUpdateEventHandler::updateSnapLineStrength() {
    WidgetManager& widgets = *WidgetManager::getInstance();
    for (const SmartPtr<WIDGETS::Widget>& line :
         widgets.getWidgetByType(WIDGETS::SnapLineWidget::getRTTIst())) {
        static_cast<WIDGETS::SnapLineWidget&>(*line).setThickness(m_snapLineStrength);
        widgets.updateWidget(line, true);
    }
}

} // namespace Brenlix::WORKBENCH
