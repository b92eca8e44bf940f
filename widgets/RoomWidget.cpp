#include "widgets/RoomWidget.h"

#include <QObject>

namespace Brenlix::WIDGETS {

const BASE::ClassRecord RoomWidget::ms_kRTTI("RoomWidget", &Widget::ms_kRTTI);

static const BASE::Color TINT(0.85546875f, 0.9375f, 0.98046875f, 0.5f);
static const BASE::Color SELECTED_TINT(0.0f, 0.61961f, 0.8902f, 0.5f);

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
    setColor(hasState(E_WS_SELECTED) ? SELECTED_TINT : TINT);
}

void RoomWidget::adjustGeomHeight() {
    constexpr float HEIGHT = 1.0f;
    const BASE::VertexDataRef vertices = m_roomGeometry->getVertexDataRef();
    for (unsigned int i = 0; i < vertices.getNumVertices(); ++i)
        vertices.getVertexRef(i).setY(HEIGHT);
}

} // namespace Brenlix::WIDGETS
