#pragma once

#include "base/registry/AttributedBaseObject.h"
#include "model/Children.h"

namespace Brenlix::BASE {
class Geometry;
}

namespace Brenlix::MODEL {

class Plane;

/// The opening that a door or window cuts through a wall. The wall and the object both list it.
class Breakthrough : public BASE::AttributedBaseObject, public BASE::Node {
    BRENLIX_OBJECT
    BRENLIX_REFERENCE(Plane, FrontPlane) ///< the wall's face on which the object stands
    BRENLIX_REFERENCE(Plane, BackPlane)
    BRENLIX_REFERENCE(BASE::Geometry, FrontHoleGeometry) ///< the hole's outline on the front plane
    BRENLIX_REFERENCE(BASE::Geometry, BackHoleGeometry)
    BRENLIX_CHILDREN(Plane, FillPlane, FillPlanes) ///< the reveals: two sides, bottom, top

public:
    Breakthrough(BASE::BaseObject* parent, const SmartPtr<Plane>& frontPlane,
                 const SmartPtr<Plane>& backPlane);
    ~Breakthrough() override;

    /// The door or window; not kept alive.
    BASE::BaseObject* getParent() const { return m_parent; }
    void setParent(BASE::BaseObject* parent) { m_parent = parent; }

    void clear() override; ///< keeps the hole geometries

private:
    BASE::BaseObject* m_parent;
};

} // namespace Brenlix::MODEL
