#pragma once

#include <gp_Pnt.hxx>
#include <vector>

namespace Brenlix::TOOLBOX {

class OccEdge;

/// A joint of the wall outlines, and the edges that meet there. Walls that meet in a corner keep a joint
/// each.
class OccEdgeConnectionVertex {
public:
    explicit OccEdgeConnectionVertex(const gp_Pnt& coordinates);
    OccEdgeConnectionVertex(const OccEdgeConnectionVertex&) = delete;
    OccEdgeConnectionVertex& operator=(const OccEdgeConnectionVertex&) = delete;

    unsigned int getId() const { return m_id; } ///< unique in this run of the program

    gp_Pnt getCoordinates() const { return m_coordinates; }
    /// Edges that end here follow when the joint is set on them again.
    void setCoordinates(double x, double y, double z) { m_coordinates.SetCoord(x, y, z); }

    std::vector<OccEdge*> getNeighbours() const { return m_neighbours; }
    bool addNeighbour(OccEdge* edge); ///< may be listed more than once
    bool addNeighbours(OccEdge* first, OccEdge* second);
    bool removeNeighbour(OccEdge* edge); ///< once; false when it is not listed

private:
    gp_Pnt m_coordinates;
    std::vector<OccEdge*> m_neighbours;
    unsigned int m_id;
};

} // namespace Brenlix::TOOLBOX
