#include "widgets/WallWidget.h"
#include "widgets/WidgetColors.h"

#include <QObject>

namespace Brenlix::WIDGETS {

const BASE::ClassRecord WallWidget::ms_kRTTI("WallWidget", &Widget::ms_kRTTI);

WallWidget::WallWidget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry,
                       E_WidgetResourceType resourceType, SmartPtr<BASE::BaseObject> parent)
    : QuadWidget(type, geometry, resourceType, parent, 3.0f, COLORS::BLACK) {
    registerAs(QObject::tr("Wand-Widget"));
}

void WallWidget::recolor() {
    if (hasState(E_WS_ERROR))
        setColor(COLORS::INVALID);
    else if (hasState(E_WS_SELECTED))
        setColor(COLORS::SELECTED);
    else
        setColor(COLORS::TRANSPARENT);
}

} // namespace Brenlix::WIDGETS
