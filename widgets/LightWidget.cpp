#include "widgets/LightWidget.h"

#include <QObject>

namespace Brenlix::WIDGETS {

const BASE::ClassRecord LightWidget::ms_kRTTI("LightWidget", &BaseObject::ms_kRTTI);

LightWidget::LightWidget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry,
                         E_WidgetResourceType resourceType, SmartPtr<BASE::BaseObject> parent)
    : Widget(type, geometry, resourceType, parent) {
    registerAs(QObject::tr("Licht-Widget"));
}

BASE::Color LightWidget::getWidgetColor() {
    updateWidgetColor();
    return m_widgetColor;
}

void LightWidget::updateWidgetColor() {
    m_widgetColor = m_lightColor;
    if (!hasState(E_WS_SELECTED)) m_widgetColor *= 0.25f;
    if (hasState(E_WS_ACTIVE)) m_widgetColor *= 1.5f;
}

} // namespace Brenlix::WIDGETS
