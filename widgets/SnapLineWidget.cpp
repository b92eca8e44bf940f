#include "widgets/SnapLineWidget.h"

#include <QObject>

namespace Brenlix::WIDGETS {

const BASE::ClassRecord SnapLineWidget::ms_kRTTI("SnapLineWidget", &LineWidget::ms_kRTTI);

SnapLineWidget::SnapLineWidget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry,
                               E_WidgetResourceType resourceType, SmartPtr<BASE::BaseObject> parent)
    : LineWidget(type, geometry, resourceType, parent) {
    registerAs(QObject::tr("Snap-Linien-Widget"));
    setLineHeight(2.0f); // above other lines
    setColor(BASE::Color(0.5f, 0.8046875f, 0.8984375f, 1.0f));
}

} // namespace Brenlix::WIDGETS
