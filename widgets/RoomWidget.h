#pragma once

#include "widgets/Widget.h"

namespace Brenlix::WIDGETS {

/// The translucent floor of a closed room in the floor plan.
class RoomWidget : public Widget {
    BRENLIX_OBJECT
public:
    SmartPtr<BASE::Geometry> getRoomGeometry() const { return m_roomGeometry; }
    /// Takes the geometry over: paints it and moves it to the widget's height. Null changes nothing.
    void setRoomGeometry(SmartPtr<BASE::Geometry> geometry);

    void setColor(const BASE::Color& color);

protected:
    friend class WidgetFactory;
    RoomWidget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry, E_WidgetResourceType resourceType,
               SmartPtr<BASE::BaseObject> parent);

    void recolor() override;
    void adjustGeomHeight();

private:
    SmartPtr<BASE::Material> m_material{new BASE::Material};
    SmartPtr<BASE::Geometry> m_roomGeometry;
};

} // namespace Brenlix::WIDGETS
