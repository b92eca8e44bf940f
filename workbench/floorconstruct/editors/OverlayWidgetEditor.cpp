#include "workbench/floorconstruct/editors/OverlayWidgetEditor.h"
#include "workbench/floorconstruct/ConstructEdge.h"
#include "workbench/floorconstruct/ConstructPoint.h"
#include "workbench/floorconstruct/widgetStates.h"
#include "workbench/scene/OverlayWidgetManager.h"

namespace Brenlix::FLOORCONSTRUCT {

using WORKBENCH::OverlayWidgetManager;

OverlayWidgetEditor::OverlayWidgetEditor(SmartPtr<FloorConstruct> floorConstruct)
    : m_floorConstruct(std::move(floorConstruct)) {}

void OverlayWidgetEditor::showAngleOverlays(bool visible) {
    for (const SmartPtr<ConstructPoint>& point : m_floorConstruct->getConstructPoints())
        if (!visible || point->isSelected()) show(point->getAngleOverlay(), visible);
}

void OverlayWidgetEditor::showLengthOverlays(bool visible) {
    for (unsigned int i = 0; i < m_floorConstruct->getNumConstructEdges(); ++i)
        if (!m_floorConstruct->isHiddenEdge(i))
            show(m_floorConstruct->getConstructEdge(i)->getLengthOverlay(), visible);
}

void OverlayWidgetEditor::showAreaOverlay(bool visible) {
    OverlayWidgetManager::getInstance()->showOverlayWidget(OverlayWidgetManager::AREA_LABEL, visible);
}

void OverlayWidgetEditor::showMeasurementOverlay(bool visible) {
    OverlayWidgetManager::getInstance()->showOverlayWidget(OverlayWidgetManager::UNIT_LABEL, visible);
}

} // namespace Brenlix::FLOORCONSTRUCT
