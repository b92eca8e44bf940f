#include "widgets/BaseBoardWidget.h"
#include "widgets/WidgetColors.h"

#include <QObject>

namespace Brenlix::WIDGETS {

const BASE::ClassRecord BaseBoardWidget::ms_kRTTI("BaseBoardWidget", &Widget::ms_kRTTI);

static const BASE::Color BOARD_GREY(0.33f, 0.33f, 0.33f, 1.0f);

BaseBoardWidget::BaseBoardWidget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry,
                                 E_WidgetResourceType resourceType, SmartPtr<BASE::BaseObject> parent)
    : QuadWidget(type, geometry, resourceType, parent, 4.0f, BOARD_GREY) {
    registerAs(QObject::tr("Sockelleisten-Widget"));
}

void BaseBoardWidget::recolor() {
    setColor(hasState(E_WS_ERROR) ? COLORS::INVALID : BOARD_GREY);
}

} // namespace Brenlix::WIDGETS
