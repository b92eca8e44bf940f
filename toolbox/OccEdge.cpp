#include "toolbox/OccEdge.h"

#include "toolbox/OccEdgeConnectionVertex.h"
#include "toolbox/openMesher.h"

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
    m_from = m_start->getCoordinates();
    m_to = m_end->getCoordinates();
}

Handle(Geom_BSplineCurve) OccEdge::getCurve() const {
    return openMesher().makeLine(m_from, m_to);
}

} // namespace Brenlix::TOOLBOX
