#pragma once

#include "widgets/Widget.h"

namespace Brenlix::WIDGETS {

/// The marker of a light: where it hangs, where it points and, by its colour, what light it gives.
///
/// Its class record does not derive from that of `Widget`; look for exactly this class.
class LightWidget : public Widget {
    BRENLIX_OBJECT
public:
    const BASE::Vector3& getDirection() const { return m_direction; }
    void setDirection(const BASE::Vector3& direction) { m_direction = direction; }

    void setLightColor(const BASE::Color& color) { m_lightColor = color; }

    /// The light's colour, dimmed unless the light is selected and brightened while it is on.
    BASE::Color getWidgetColor();

protected:
    friend class WidgetFactory;
    LightWidget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry, E_WidgetResourceType resourceType,
                SmartPtr<BASE::BaseObject> parent);

    void updateWidgetColor();

private:
    BASE::Color m_lightColor;
    BASE::Color m_widgetColor;
    BASE::Vector3 m_direction{0.0f, -1.0f, 0.0f};
};

} // namespace Brenlix::WIDGETS
