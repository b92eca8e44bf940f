#include "toolbox/OccFloor.h"

#include <algorithm>
#include <cmath>
#include <gp_Dir.hxx>
#include <gp_Vec.hxx>

namespace Brenlix::TOOLBOX {

namespace {

/// Points that are at most this far apart are one corner. The rest makes up for rounding.
constexpr double CORNER_SIZE = 0.01 + 1e-9;

/// In radians. Walls that go on almost straight are not mitred.
constexpr double SMALLEST_ANGLE = 0.01;

gp_Dir directionOf(OccWall* wall) {
    return gp_Vec(wall->getVertex(1)->getCoordinates(), wall->getVertex(2)->getCoordinates());
}

bool areParallel(OccWall* a, OccWall* b) {
    const double angle = directionOf(a).Angle(directionOf(b));
    return angle <= SMALLEST_ANGLE || M_PI - angle <= SMALLEST_ANGLE;
}

bool meet(const OccEdgeConnectionVertex* a, const OccEdgeConnectionVertex* b) {
    return a->getCoordinates().Distance(b->getCoordinates()) <= CORNER_SIZE;
}

/// Where a line through each of the points crosses the other, in the plan. The lines follow the walls and not
/// their side edges: a short wall's inner side may shrink to nothing.
gp_Pnt crossing(const gp_Pnt& a, const gp_Dir& alongA, const gp_Pnt& b, const gp_Dir& alongB) {
    const auto cross = [](const gp_XYZ& v, const gp_XYZ& w) { return v.Z() * w.X() - v.X() * w.Z(); };
    const double distance = cross(b.XYZ() - a.XYZ(), alongB.XYZ()) / cross(alongA.XYZ(), alongB.XYZ());
    return a.Translated(gp_Vec(alongA) * distance);
}

void redraw(OccEdge* edge) {
    edge->setStartVertex(edge->getStartVertex());
}

} // namespace

bool OccFloor::addWall(OccWall* wall) {
    if (std::find(m_walls.begin(), m_walls.end(), wall) != m_walls.end()) return false;
    m_walls.push_back(wall);
    for (const OccSegment* segment : wall->getSegments())
        for (const BASE::E_EdgeType type : {BASE::E_EDGE_CONSTRUCTION, BASE::E_EDGE_LEFT, BASE::E_EDGE_RIGHT})
            m_edges.push_back(segment->getEdgeByType(type));
    for (OccEdge* cap : {wall->getCapEdgeBegin(), wall->getCapEdgeEnd()})
        if (cap) m_edges.push_back(cap);
    return true;
}

void OccFloor::removeWall(OccWall* wall) {
    const auto position = std::find(m_walls.begin(), m_walls.end(), wall);
    if (position != m_walls.end()) m_walls.erase(position);
}

void OccFloor::removeEdge(OccEdge* edge) {
    const auto position = std::find(m_edges.begin(), m_edges.end(), edge);
    if (position != m_edges.end()) m_edges.erase(position);
}

std::vector<OccWall*> OccFloor::connectWall(OccWall* wall) {
    std::vector<OccWall*> affected = findNeighbourWalls(wall);
    for (OccWall* neighbour : affected)
        connectIfTouching(neighbour, wall);
    affected.push_back(wall);
    return affected;
}

std::vector<OccWall*> OccFloor::findNeighbourWalls(OccWall* wall) const {
    const Bnd_Box box = wall->getBoundingBox();
    std::vector<OccWall*> neighbours;
    for (OccWall* other : m_walls)
        if (other != wall && !other->getBoundingBox().IsOut(box) && !areParallel(other, wall))
            neighbours.push_back(other);
    return neighbours;
}

void OccFloor::connectIfTouching(OccWall* a, OccWall* b) {
    if (meet(a->getVertex(2), b->getVertex(1)))
        joinWalls(a, b);
    else if (meet(b->getVertex(2), a->getVertex(1)))
        joinWalls(b, a);
}

void OccFloor::joinWalls(OccWall* first, OccWall* second) {
    const OccSegment* before = first->getSegments().back();
    const OccSegment* after = second->getSegments().front();
    OccEdgeConnectionVertex* end = first->getVertex(2);
    OccEdgeConnectionVertex* start = second->getVertex(1);
    if (end->getNeighbours().size() <= 2) end->addNeighbour(after->getEdgeByType(BASE::E_EDGE_CONSTRUCTION));
    if (start->getNeighbours().size() <= 1)
        start->addNeighbour(before->getEdgeByType(BASE::E_EDGE_CONSTRUCTION));

    OccEdge* endCap = first->getCapEdgeEnd();
    OccEdge* startCap = second->getCapEdgeBegin();
    const auto joinSide = [&](BASE::E_EdgeType side, OccEdgeConnectionVertex* endCorner,
                              OccEdgeConnectionVertex* startCorner) {
        const gp_Pnt corner = crossing(endCorner->getCoordinates(), directionOf(first),
                                       startCorner->getCoordinates(), directionOf(second));
        for (OccEdgeConnectionVertex* joint : {endCorner, startCorner})
            joint->setCoordinates(corner.X(), corner.Y(), corner.Z());
        for (const OccSegment* segment : {before, after})
            redraw(segment->getEdgeByType(side));

        endCorner->removeNeighbour(endCap);
        endCorner->addNeighbour(after->getEdgeByType(side));
        startCorner->removeNeighbour(startCap);
        startCorner->addNeighbour(before->getEdgeByType(side));
    };
    joinSide(BASE::E_EDGE_LEFT, first->getVertex(4), second->getVertex(3));
    joinSide(BASE::E_EDGE_RIGHT, first->getVertex(5), second->getVertex(6));

    removeEdge(endCap);
    removeEdge(startCap);
    first->setCapEdgeEnd(nullptr);
    second->setCapEdgeBegin(nullptr);
}

} // namespace Brenlix::TOOLBOX
