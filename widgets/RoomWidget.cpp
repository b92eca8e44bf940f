#include "widgets/RoomWidget.h"

#include "widgets/WidgetColors.h"

#include <QObject>

namespace Brenlix::WIDGETS {

const BASE::ClassRecord RoomWidget::ms_kRTTI("RoomWidget", &Widget::ms_kRTTI);

static const BASE::Color TINT(0.85546875f, 0.9375f, 0.98046875f, 0.5f);

RoomWidget::RoomWidget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry,
                       E_WidgetResourceType resourceType, SmartPtr<BASE::BaseObject> parent)
    : Widget(type, geometry, resourceType, parent) {
    registerAs(QObject::tr("Raum-Widget"));
    setColor(TINT);
    setRoomGeometry(geometry);
}

void RoomWidget::setRoomGeometry(SmartPtr<BASE::Geometry> geometry) {
    if (!geometry) return;
    m_roomGeometry = geometry;
    setGeometry(geometry);
    geometry->setMaterialLayers({new BASE::MaterialLayer(m_material, 0)});
    adjustGeomHeight();
}

void RoomWidget::setColor(const BASE::Color& color) {
    m_material->setDiffuseColor(color);
}

void RoomWidget::recolor() {
    BASE::Color color = hasState(E_WS_SELECTED) ? COLORS::SELECTED : TINT;
    color.setAlpha(TINT.alpha());
    setColor(color);
}

void RoomWidget::adjustGeomHeight() {
    constexpr float HEIGHT = 1.0f;
    const BASE::VertexDataRef vertices = m_roomGeometry->getVertexDataRef();
    for (unsigned int i = 0; i < vertices.getNumVertices(); ++i)
        vertices.getVertexRef(i).setY(HEIGHT);
}

} // namespace Brenlix::WIDGETS
