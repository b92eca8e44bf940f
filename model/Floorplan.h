#pragma once

#include "base/registry/AttributedBaseObject.h"
#include "model/Children.h"

namespace Brenlix::BASE {
class Light;
}

namespace Brenlix::MODEL {

class Floor;
class Level;
class Room;
class Wall;
class WallPoint;

/// The root of a planned building.
///
/// Whoever builds keeps the lists consistent with each other; the floor plan only holds them. References up
/// the building form cycles that `clear` alone breaks: clear a floor plan before you drop it.
class Floorplan : public BASE::AttributedBaseObject, public BASE::Node {
    BRENLIX_OBJECT
    BRENLIX_CHILDREN(BASE::Light, Light, Lights)
    BRENLIX_CHILDREN(WallPoint, WallPoint, WallPoints)
    BRENLIX_CHILDREN(Level, Level, Levels)
    BRENLIX_CHILDREN(Wall, Wall, Walls)
    BRENLIX_CHILDREN(Floor, Floor, Floors)
    BRENLIX_CHILDREN(Room, Room, Rooms)
    BRENLIX_REFERENCE(Level, CurBaseLevel)

public:
    Floorplan();
    ~Floorplan() override;

    /// Tears the building down, for all who hold parts of it. The lights stay.
    void clear() override;
};

} // namespace Brenlix::MODEL
