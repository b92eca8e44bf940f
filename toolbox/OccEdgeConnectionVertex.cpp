#include "toolbox/OccEdgeConnectionVertex.h"

#include <algorithm>

namespace Brenlix::TOOLBOX {

static unsigned int s_nextId = 0;

OccEdgeConnectionVertex::OccEdgeConnectionVertex(const gp_Pnt& coordinates)
    : m_coordinates(coordinates), m_id(s_nextId++) {}

bool OccEdgeConnectionVertex::addNeighbour(OccEdge* edge) {
    m_neighbours.push_back(edge);
    return true;
}

bool OccEdgeConnectionVertex::addNeighbours(OccEdge* first, OccEdge* second) {
    return addNeighbour(first) && addNeighbour(second);
}

bool OccEdgeConnectionVertex::removeNeighbour(OccEdge* edge) {
    const auto position = std::find(m_neighbours.begin(), m_neighbours.end(), edge);
    if (position == m_neighbours.end()) return false;
    m_neighbours.erase(position);
    return true;
}

} // namespace Brenlix::TOOLBOX
