#include "widgets/AreaOverlayWidget.h"
#include "globals/units/MeasurementManager.h"

namespace Brenlix::WIDGETS {

const BASE::ClassRecord AreaOverlayWidget::ms_kRTTI("AreaOverlayWidget", &ScreenTextWidget::ms_kRTTI);

AreaOverlayWidget::AreaOverlayWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType)
    : ScreenTextWidget(type, resourceType) {
    registerAs(QObject::tr("Flächen-Bildschirm-Text-Widget"));
    setDynamicText(QObject::tr("Grundfläche: %0"));
    updateScreenText();
}

void AreaOverlayWidget::setArea(const float& area) {
    m_area = area;
    updateScreenText();
}

void AreaOverlayWidget::setShowArea(const bool& show) {
    m_showArea = show;
    updateScreenText();
}

void AreaOverlayWidget::updateScreenText() {
    const MeasurementManager& units = *MeasurementManager::getInstance();
    setDynamicTextArguments(
        {m_showArea ? units.createMeasurementString(E_MD_SQUARED, units.getPrefferedConstructionUnit(),
                                                    static_cast<double>(m_area), 1, true)
                    : "-"});
}

} // namespace Brenlix::WIDGETS
