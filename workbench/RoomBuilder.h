#pragma once

#include "globals/PresetManager.h"
#include "globals/SmartPtr.h"
#include "toolbox/FloorHandler.h"

#include <set>
#include <string>
#include <vector>

namespace Brenlix::BASE {
class Light;
class Material;
} // namespace Brenlix::BASE
namespace Brenlix::MODEL {
class Floorplan;
class Plane;
} // namespace Brenlix::MODEL
namespace Brenlix::WIDGETS {
class Widget;
}

namespace Brenlix::WORKBENCH {

/// Turns the closed ring of walls of a floor plan into a room in the scene: solid walls, ground, ceiling and
/// skirting boards in their standard materials, known to collision and measurement. It lives for one job.
class RoomBuilder {
public:
    /// Centimetres. The walls are built with their own thicknesses, which the caller has set to these.
    RoomBuilder(double leftThickness, double rightThickness, double baseBoardHeight,
                double baseBoardThickness);
    ~RoomBuilder();
    RoomBuilder(const RoomBuilder&) = delete;
    RoomBuilder& operator=(const RoomBuilder&) = delete;

    /// Takes the lock of the active workspace, and fails when it is held. A second call puts the room of the
    /// first back into the plan.
    bool buildRoom(SmartPtr<MODEL::Floorplan> floorplan);
};

} // namespace Brenlix::WORKBENCH
