#pragma once

#include "widgets/QuadWidget.h"

namespace Brenlix::WIDGETS {

/// A line of length 1 along the widget's own x; the node stretches and turns it.
class LineWidget : public QuadWidget {
    BRENLIX_OBJECT
public:
    const float& getThickness() const { return m_thickness; }
    void setThickness(const float& thickness);
    const float& getLineHeight() const { return getHeight(); }
    void setLineHeight(const float& height) { setHeight(height); }

protected:
    friend class WidgetFactory;
    LineWidget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry, E_WidgetResourceType resourceType,
               SmartPtr<BASE::BaseObject> parent);

private:
    float m_thickness;
};

} // namespace Brenlix::WIDGETS
