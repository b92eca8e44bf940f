#include "toolbox/OccEdge.h"

#include "toolbox/OccEdgeConnectionVertex.h"

#include <GeomConvert.hxx>
#include <Geom_BezierCurve.hxx>

namespace Brenlix::TOOLBOX {

static unsigned int s_nextId = 0;

OccEdge::OccEdge(OccEdgeConnectionVertex* start, OccEdgeConnectionVertex* end)
    : m_start(start), m_end(end), m_id(s_nextId++) {
    draw();
}

void OccEdge::setStartVertex(OccEdgeConnectionVertex* start) {
    m_start = start;
    draw();
}

void OccEdge::setEndVertex(OccEdgeConnectionVertex* end) {
    m_end = end;
    draw();
}

void OccEdge::draw() {
    TColgp_Array1OfPnt poles(1, 2);
    poles(1) = m_start->getCoordinates();
    poles(2) = m_end->getCoordinates();
    m_curve = GeomConvert::CurveToBSplineCurve(new Geom_BezierCurve(poles));
}

} // namespace Brenlix::TOOLBOX
