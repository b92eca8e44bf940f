#pragma once

#include "base/registry/AttributedBaseObject.h"
#include "model/Children.h"
#include "model/DescriptionIds.h"

namespace Brenlix::MODEL {

class Polygon;
class Room;

/// A part of a room within an outline. A room and its parts hold each other until the room is cleared.
class RoomPart : public BASE::AttributedBaseObject, public DescriptionIds {
    BRENLIX_OBJECT
    BRENLIX_REFERENCE(Room, Room)
    BRENLIX_REFERENCE(Polygon, Polygon)

public:
    RoomPart();
    ~RoomPart() override;

    void clear() override;
};

} // namespace Brenlix::MODEL
