#pragma once

#include <Geom_BSplineCurve.hxx>
#include <gp_Pnt.hxx>

namespace Brenlix::TOOLBOX {

class OccEdgeConnectionVertex;

/// A straight edge of the wall outlines, from one joint to another.
class OccEdge {
public:
    OccEdge(OccEdgeConnectionVertex* start, OccEdgeConnectionVertex* end);
    OccEdge(const OccEdge&) = delete;
    OccEdge& operator=(const OccEdge&) = delete;

    unsigned int getId() const { return m_id; } ///< unique in this run of the program
    OccEdgeConnectionVertex* getStartVertex() const { return m_start; }
    OccEdgeConnectionVertex* getEndVertex() const { return m_end; }

    /// Both draw the edge anew between its joints, also when the joint is the one that it has.
    void setStartVertex(OccEdgeConnectionVertex* start);
    void setEndVertex(OccEdgeConnectionVertex* end);

    /// The edge as it was last drawn.
    Handle(Geom_BSplineCurve) getCurve() const;

private:
    void draw();

    OccEdgeConnectionVertex* m_start;
    OccEdgeConnectionVertex* m_end;
    gp_Pnt m_from;
    gp_Pnt m_to;
    unsigned int m_id;
};

} // namespace Brenlix::TOOLBOX
