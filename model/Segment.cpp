#include "model/Segment.h"

#include "model/Wall.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord Segment::ms_kRTTI("Segment", &BASE::BaseObject::ms_kRTTI);

BRENLIX_REFERENCE_OF(Segment, Wall, ParentWall)

Segment::Segment(SmartPtr<BASE::Edge> constructionEdge, SmartPtr<BASE::Edge> leftEdge,
                 SmartPtr<BASE::Edge> rightEdge, SmartPtr<Wall> parentWall, int id)
    : m_ParentWall(std::move(parentWall)), m_constructionEdge(std::move(constructionEdge)),
      m_leftEdge(std::move(leftEdge)), m_rightEdge(std::move(rightEdge)), m_id(id) {
    registerAs(QObject::tr("Segment"));
}

Segment::~Segment() = default;

SmartPtr<BASE::Edge> Segment::getEdgeByType(BASE::E_EdgeType type) const {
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

void Segment::setEdgeByType(SmartPtr<BASE::Edge> edge, BASE::E_EdgeType type) {
    switch (type) {
    case BASE::E_EDGE_LEFT:
        m_leftEdge = edge;
        break;
    case BASE::E_EDGE_RIGHT:
        m_rightEdge = edge;
        break;
    case BASE::E_EDGE_CONSTRUCTION:
        m_constructionEdge = edge;
        break;
    }
}

} // namespace Brenlix::MODEL
