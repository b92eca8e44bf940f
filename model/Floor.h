#pragma once

#include "base/registry/AttributedBaseObject.h"
#include "model/Children.h"
#include "model/DescriptionIds.h"

namespace Brenlix::BASE {
class Edge;
}

namespace Brenlix::MODEL {

class Level;
class Room;
class Wall;

/// One storey: its rooms and contour walls between a bottom and a top level.
class Floor : public BASE::AttributedBaseObject, public DescriptionIds {
    BRENLIX_OBJECT
    BRENLIX_REFERENCE(Level, BottomLevel)
    BRENLIX_REFERENCE(Level, TopLevel)
    BRENLIX_CHILDREN(Room, Room, Rooms)
    BRENLIX_CHILDREN(Wall, ContourWall, ContourWalls)

public:
    Floor();
    ~Floor() override;

    using DescriptionIds::inList;

    /// The edges of the storey's wall graph, as the geometry toolbox computed them.
    const std::vector<SmartPtr<BASE::Edge>>& getAllEdges() const { return m_allEdges; }
    void setAllEdges(const std::vector<SmartPtr<BASE::Edge>>& edges);

    void clear() override; ///< keeps the edges

private:
    std::vector<SmartPtr<BASE::Edge>> m_allEdges;
};

} // namespace Brenlix::MODEL
