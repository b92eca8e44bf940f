#include "toolbox/OccWall.h"

#include <gp_Dir.hxx>

namespace Brenlix::TOOLBOX {

namespace {

/// The point beside the wall's construction line, on the floor.
OccEdgeConnectionVertex corner(const gp_Pnt& point, const gp_Dir& direction, double toTheLeft) {
    return OccEdgeConnectionVertex(
        {point.X() + toTheLeft * direction.Z(), 0.0, point.Z() - toTheLeft * direction.X()});
}

std::array<OccEdgeConnectionVertex, 6> outline(const gp_Pnt& start, const gp_Pnt& end, double left,
                                               double right) {
    const gp_Dir direction(end.X() - start.X(), 0.0, end.Z() - start.Z());
    return {OccEdgeConnectionVertex(start), OccEdgeConnectionVertex(end),   corner(start, direction, left),
            corner(end, direction, left),   corner(end, direction, -right), corner(start, direction, -right)};
}

/// What the box reaches beyond the corners, so that walls that only touch count as neighbours.
constexpr double BOX_GAP = 0.001;

} // namespace

OccWall::OccWall(const gp_Pnt& start, const gp_Pnt& end, double leftThickness, double rightThickness)
    : m_vertices(outline(start, end, leftThickness, rightThickness)),
      m_constructionEdge(getVertex(1), getVertex(2)), m_leftEdge(getVertex(3), getVertex(4)),
      m_endCap(getVertex(4), getVertex(5)), m_rightEdge(getVertex(5), getVertex(6)),
      m_startCap(getVertex(6), getVertex(3)), m_segment(&m_constructionEdge, &m_leftEdge, &m_rightEdge, this),
      m_capEdgeBegin(&m_startCap), m_capEdgeEnd(&m_endCap) {
    getVertex(1)->addNeighbour(&m_constructionEdge);
    getVertex(2)->addNeighbour(&m_constructionEdge);
    getVertex(3)->addNeighbours(&m_startCap, &m_leftEdge);
    getVertex(4)->addNeighbours(&m_leftEdge, &m_endCap);
    getVertex(5)->addNeighbours(&m_endCap, &m_rightEdge);
    getVertex(6)->addNeighbours(&m_rightEdge, &m_startCap);

    for (const int number : {3, 4, 5, 6})
        m_boundingBox.Add(getVertex(number)->getCoordinates());
    m_boundingBox.Enlarge(BOX_GAP);
}

OccEdgeConnectionVertex* OccWall::getVertex(int number) {
    if (number < 1 || number > 6) return new OccEdgeConnectionVertex(gp_Pnt());
    return &m_vertices[number - 1];
}

} // namespace Brenlix::TOOLBOX
