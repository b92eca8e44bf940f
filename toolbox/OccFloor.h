#pragma once

#include "toolbox/OccWall.h"

#include <vector>

namespace Brenlix::TOOLBOX {

/// The wall outlines of one floor, and the place where they are joined. Refers to walls that others own.
class OccFloor {
public:
    OccFloor() = default;
    OccFloor(const OccFloor&) = delete;
    OccFloor& operator=(const OccFloor&) = delete;

    bool addWall(OccWall* wall); ///< false when it is listed already
    /// Its edges stay listed, and what it was joined with keeps its corners.
    void removeWall(OccWall* wall);

    std::vector<OccEdge*> getAllEdges() const { return m_edges; } ///< without caps that joins have dropped

    /// Mitres the wall with every wall that it meets head to tail at an angle. Gives all walls that came into
    /// question, whether they meet or not, and then the wall itself.
    std::vector<OccWall*> connectWall(OccWall* wall);

private:
    std::vector<OccWall*> findNeighbourWalls(OccWall* wall) const;
    void connectIfTouching(OccWall* a, OccWall* b);
    void joinWalls(OccWall* first, OccWall* second);
    void removeEdge(OccEdge* edge);

    std::vector<OccWall*> m_walls;
    std::vector<OccEdge*> m_edges;
};

} // namespace Brenlix::TOOLBOX
