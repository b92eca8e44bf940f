#include "widgets/AngleOverlayWidget.h"
#include "globals/units/decimalText.h"

#include <QObject>

namespace Brenlix::WIDGETS {

const BASE::ClassRecord AngleOverlayWidget::ms_kRTTI("AngleOverlayWidget", &SceneTextWidget::ms_kRTTI);

AngleOverlayWidget::AngleOverlayWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType)
    : SceneTextWidget(type, resourceType) {
    setDynamicText(QObject::tr("%0°"));
    updateScreenText();
    setPadding(4);
}

void AngleOverlayWidget::setAngle(const float& angle) {
    m_angle = angle;
    updateScreenText();
}

void AngleOverlayWidget::updateScreenText() {
    setDynamicTextArguments({decimalText(static_cast<double>(m_angle), 2)});
}

} // namespace Brenlix::WIDGETS
