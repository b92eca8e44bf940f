#pragma once

#include "toolbox/OccEdge.h"
#include "toolbox/OccEdgeConnectionVertex.h"
#include "toolbox/OccSegment.h"

#include <Bnd_Box.hxx>
#include <array>
#include <vector>

namespace Brenlix::TOOLBOX {

/// The outline of one wall in the plan: x and z span the plan, y is the height. The corners lie at height 0,
/// whatever the height of the construction line.
///
/// Seen from above, with x to the right and z downwards, the left side is on the left of the way from start
/// to end. The wall owns its joints, edges and segment; a floor moves the corners where walls meet.
class OccWall {
public:
    /// The two points must differ in the plan.
    OccWall(const gp_Pnt& start, const gp_Pnt& end, double leftThickness, double rightThickness);
    OccWall(const OccWall&) = delete;
    OccWall& operator=(const OccWall&) = delete;

    /// 1 start and 2 end of the construction line; the corners 3 start left, 4 end left, 5 end right,
    /// 6 start right. Any other number gives a new joint, which the caller has to delete.
    OccEdgeConnectionVertex* getVertex(int number);

    std::vector<OccSegment*> getSegments() { return {&m_segment}; }

    /// The edges that close the outline at its ends. Null where the wall goes over into another one.
    OccEdge* getCapEdgeBegin() const { return m_capEdgeBegin; }
    OccEdge* getCapEdgeEnd() const { return m_capEdgeEnd; }
    void setCapEdgeBegin(OccEdge* edge) { m_capEdgeBegin = edge; }
    void setCapEdgeEnd(OccEdge* edge) { m_capEdgeEnd = edge; }

    Bnd_Box getBoundingBox() const { return m_boundingBox; } ///< of the outline before it met others

private:
    std::array<OccEdgeConnectionVertex, 6> m_vertices;
    OccEdge m_constructionEdge;
    OccEdge m_leftEdge;
    OccEdge m_endCap;
    OccEdge m_rightEdge;
    OccEdge m_startCap;
    OccSegment m_segment;
    OccEdge* m_capEdgeBegin;
    OccEdge* m_capEdgeEnd;
    Bnd_Box m_boundingBox;
};

} // namespace Brenlix::TOOLBOX
