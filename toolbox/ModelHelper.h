#pragma once

#include "base/math/Vector3.h"
#include "globals/SmartPtr.h"

#include <set>

namespace Brenlix::MODEL {
class Floorplan;
class Plane;
} // namespace Brenlix::MODEL

namespace Brenlix::TOOLBOX {

/// What the view asks about the building as a whole while the camera moves.
class ModelHelper {
public:
    /// Whether the position lies between the lowest and the highest level, and within the ring of walls.
    static bool isCameraInsideFloorplan(SmartPtr<MODEL::Floorplan> floorplan, BASE::Vector3 position);

    /// Shows or hides the outer faces of all walls. Returns those that changed.
    static std::set<SmartPtr<MODEL::Plane>, Compare<MODEL::Plane>>
    setFloorplanOuterWallsVisible(SmartPtr<MODEL::Floorplan> floorplan, bool visible);
};

} // namespace Brenlix::TOOLBOX
