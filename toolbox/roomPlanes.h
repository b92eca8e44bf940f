#pragma once

#include "model/Plane.h"

#include <optional>

namespace Brenlix::MODEL {
class Ceiling;
class Wall;
} // namespace Brenlix::MODEL

// The planes of grounds and ceilings: for new rooms, and for those of old projects, which lack some.

namespace Brenlix::TOOLBOX {

/// A plane with this outline, which lies in its own frame. Null when the outline encloses no surface.
SmartPtr<MODEL::Plane> createPlane(const SmartPtr<BASE::BaseObject>& parent, MODEL::E_PlaneType type,
                                   const std::vector<BASE::Vector3>& outline, BASE::Rotation rotation);

/// The mesh for a node that is turned by half a turn about z, so that it is seen from below.
SmartPtr<BASE::Geometry> turnedOver(BASE::Geometry& top);

struct CeilingEdge {
    SmartPtr<MODEL::Plane> side;     ///< the slab's edge, on the wall's left side
    SmartPtr<MODEL::Plane> overhang; ///< its underside over the wall
};

/// Closes the ceiling above a wall that has its box. Nothing, and a line in the log, when that fails.
std::optional<CeilingEdge> addEdgeAbove(MODEL::Wall& wall, const SmartPtr<MODEL::Ceiling>& ceiling,
                                        double thickness);

} // namespace Brenlix::TOOLBOX
