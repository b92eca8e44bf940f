#include "toolbox/OccSegment.h"

namespace Brenlix::TOOLBOX {

static unsigned int s_nextId = 0;

OccSegment::OccSegment(OccEdge* constructionEdge, OccEdge* leftEdge, OccEdge* rightEdge, OccWall* wall)
    : m_constructionEdge(constructionEdge), m_leftEdge(leftEdge), m_rightEdge(rightEdge), m_wall(wall),
      m_id(s_nextId++) {}

OccEdge* OccSegment::getEdgeByType(BASE::E_EdgeType type) const {
    switch (type) {
    case BASE::E_EDGE_LEFT:
        return m_leftEdge;
    case BASE::E_EDGE_RIGHT:
        return m_rightEdge;
    case BASE::E_EDGE_CONSTRUCTION:
        return m_constructionEdge;
    }
    return nullptr;
}

} // namespace Brenlix::TOOLBOX
