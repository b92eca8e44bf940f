#include "widgets/WallLengthOverlayWidget.h"
#include "globals/units/MeasurementManager.h"

namespace Brenlix::WIDGETS {

const BASE::ClassRecord WallLengthOverlayWidget::ms_kRTTI("WallLengthOverlayWidget",
                                                          &SceneTextWidget::ms_kRTTI);

WallLengthOverlayWidget::WallLengthOverlayWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType)
    : SceneTextWidget(type, resourceType) {
    registerAs(QObject::tr("Wand-Längen-Text-Widget"));
    setDynamicText("%0");
    updateScreenText();
    setPadding(4);
}

void WallLengthOverlayWidget::setWallLength(const float& length) {
    m_wallLength = length;
    updateScreenText();
}

void WallLengthOverlayWidget::updateScreenText() {
    const MeasurementManager& units = *MeasurementManager::getInstance();
    setDynamicTextArguments({units.createMeasurementString(E_MD_LINEAR, units.getPrefferedConstructionUnit(),
                                                           static_cast<double>(m_wallLength), 2, false)});
}

} // namespace Brenlix::WIDGETS
