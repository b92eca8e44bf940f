#pragma once

#include "base/math/BoundingBox2.h"
#include "widgets/Widget.h"

namespace Brenlix::WIDGETS {

/// A flat quadrilateral of one colour that lies at a height of its own: what walls, base boards and lines
/// are shown as in the floor plan.
class QuadWidget : public Widget {
public:
    /// The outline in the widget's own x and z.
    const BASE::BoundingBox2& getShape() const { return m_shape; }
    void setShape(const BASE::BoundingBox2& shape);

    const BASE::Color& getColor() const { return m_color; }
    void setColor(const BASE::Color& color);

    /// False when all corners lie on one line; the geometry then stays as it is.
    bool buildGeometry();

protected:
    QuadWidget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry, E_WidgetResourceType resourceType,
               SmartPtr<BASE::BaseObject> parent, float height, const BASE::Color& color);

    const float& getHeight() const { return m_height; }
    void setHeight(float height);

private:
    BASE::BoundingBox2 m_shape{{-1.0f, 1.0f}, {1.0f, 1.0f}, {1.0f, -1.0f}, {-1.0f, -1.0f}};
    BASE::Color m_color;
    SmartPtr<BASE::Material> m_material{new BASE::Material};
    SmartPtr<BASE::Geometry> m_geometry;
    float m_height;
};

} // namespace Brenlix::WIDGETS
