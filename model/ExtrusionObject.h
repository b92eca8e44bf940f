#pragma once

#include "base/math/Vector3.h"
#include "base/registry/AttributedBaseObject.h"
#include "model/Children.h"

namespace Brenlix::MODEL {

class Plane;
class Polygon;

/// A solid on a plane: an outline, pushed along a direction.
class ExtrusionObject : public BASE::AttributedBaseObject, public BASE::Node {
    BRENLIX_OBJECT
    BRENLIX_REFERENCE(Polygon, Polygon)
    BRENLIX_CHILDREN(Plane, Plane, Planes) ///< the faces of the solid

public:
    ExtrusionObject();
    ~ExtrusionObject() override;

    /// The plane that it lies on; not kept alive.
    Plane* getParent() const { return m_parent; }
    void setParent(Plane* parent) { m_parent = parent; }

    BASE::Vector3 getDirection() const { return m_direction; }
    void setDirection(BASE::Vector3 direction) { m_direction = direction; }
    double getThickness() const { return m_thickness; } ///< how far the outline is pushed, in centimetres
    void setThickness(double thickness) { m_thickness = thickness; }

    void clear() override;

private:
    Plane* m_parent = nullptr;
    BASE::Vector3 m_direction;
    double m_thickness = 0.0;
};

} // namespace Brenlix::MODEL
