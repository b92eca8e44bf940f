#pragma once

#include "base/math/Circle2.h"
#include "widgets/Widget.h"

namespace Brenlix::WIDGETS {

/// A point where walls meet, in the floor plan: a disc upon a larger one, which shows as a ring.
///
/// Every change of the state brings back the standard circles and colours.
class WallPointWidget : public Widget {
    BRENLIX_OBJECT
public:
    const BASE::Circle2& getLowerCircle() const { return m_lower.circle; }
    const BASE::Circle2& getUpperCircle() const { return m_upper.circle; }
    void setLowerCircle(const BASE::Circle2& circle) { setCircle(m_lower, circle); }
    void setUpperCircle(const BASE::Circle2& circle) { setCircle(m_upper, circle); }

    const BASE::Color& getLowerCircleColor() const { return m_lower.color; }
    const BASE::Color& getUpperCircleColor() const { return m_upper.color; }
    void setLowerCircleColor(const BASE::Color& color) { m_lower.setColor(color); }
    void setUpperCircleColor(const BASE::Color& color) { m_upper.setColor(color); }

    const unsigned int& getCircleSegments() const { return m_circleSegments; }
    void setCircleSegments(const unsigned int& segments);

    /// False for a circle without extent, and for less than 3 or more than 256 segments; the geometry then
    /// stays as it is.
    bool buildGeometry();

protected:
    friend class WidgetFactory;
    WallPointWidget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry, E_WidgetResourceType resourceType,
                    SmartPtr<BASE::BaseObject> parent);

    void recolor() override;
    void buildCircleGeoemtry(SmartPtr<BASE::Geometry> geometry, const BASE::Circle2& circle,
                             unsigned int segments, float height);

private:
    struct Disc {
        Disc(SmartPtr<BASE::Geometry> shape, float heightOfDisc);
        void setColor(const BASE::Color& newColor);

        BASE::Circle2 circle;
        BASE::Color color;
        SmartPtr<BASE::Geometry> geometry;
        SmartPtr<BASE::Material> material{new BASE::Material};
        float height;
    };
    void setCircle(Disc& disc, const BASE::Circle2& circle);

    unsigned int m_circleSegments = 32;
    Disc m_lower; ///< its geometry is the parent of the upper disc's
    Disc m_upper;
};

} // namespace Brenlix::WIDGETS
