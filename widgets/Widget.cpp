#include "widgets/Widget.h"

#include <QObject>

namespace Brenlix::WIDGETS {

const BASE::ClassRecord Widget::ms_kRTTI("Widget", &BaseObject::ms_kRTTI);

Widget::Widget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry, E_WidgetResourceType resourceType,
               SmartPtr<BASE::BaseObject> parent)
    : m_type(type), m_resourceType(resourceType) {
    if (resourceType < E_WRT_OWN_GEOMETRY || resourceType > E_WRT_INSTANCE)
        m_resourceType = E_WRT_STATIC_GEOMETRY;
    if (m_resourceType == E_WRT_INSTANCE) m_parent = parent;
    setGeometry(geometry);
    registerAs(QObject::tr("Widget"));
}

SmartPtr<BASE::BaseObject> Widget::getParent() const {
    return m_resourceType == E_WRT_INSTANCE ? m_parent : nullptr;
}

void Widget::clear() {
    Node::clear();
    m_parent = nullptr;
}

} // namespace Brenlix::WIDGETS
