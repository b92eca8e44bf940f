#include "widgets/LineWidget.h"
#include "widgets/WidgetColors.h"

#include <QObject>

namespace Brenlix::WIDGETS {

const BASE::ClassRecord LineWidget::ms_kRTTI("LineWidget", &Widget::ms_kRTTI);

LineWidget::LineWidget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry,
                       E_WidgetResourceType resourceType, SmartPtr<BASE::BaseObject> parent)
    : QuadWidget(type, geometry, resourceType, parent, 0.0f, COLORS::GREY) {
    registerAs(QObject::tr("Linien-Widget"));
    setThickness(3.0f);
}

void LineWidget::setThickness(const float& thickness) {
    m_thickness = thickness;
    const float half = thickness / 2.0f;
    setShape({{0.0f, half}, {1.0f, half}, {1.0f, -half}, {0.0f, -half}});
}

} // namespace Brenlix::WIDGETS
