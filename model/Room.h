#pragma once

#include "base/registry/AttributedBaseObject.h"
#include "model/Children.h"
#include "model/DescriptionIds.h"

namespace Brenlix::MODEL {

class Ceiling;
class Ground;
class RoomPart;
class Wall;

/// Walls, closed by a ground and a ceiling. A wall between two rooms is listed by both.
class Room : public BASE::AttributedBaseObject, public BASE::Node, public DescriptionIds {
    BRENLIX_OBJECT
    BRENLIX_CHILDREN(Wall, Wall, Walls)
    BRENLIX_CHILDREN(RoomPart, RoomPart, RoomParts)

public:
    Room();
    ~Room() override;

    using DescriptionIds::inList;

    /// The nodes of ground and ceiling hang below the room's.
    SmartPtr<Ground> getGround() const;
    void setGround(const SmartPtr<Ground>& ground);
    SmartPtr<Ceiling> getCeiling() const;
    void setCeiling(const SmartPtr<Ceiling>& ceiling);

    /// Tears down ground, ceiling and room parts. The walls are only let go; their nodes stay below the
    /// room's.
    void clear() override;

private:
    SmartPtr<Ground> m_ground;
    SmartPtr<Ceiling> m_ceiling;
};

} // namespace Brenlix::MODEL
