#include "toolbox/WallHandler.h"

#include "base/math/BoundingBox3.h"
#include "globals/logging/logging.h"
#include "model/Level.h"
#include "model/Plane.h"
#include "model/Segment.h"
#include "model/Wall.h"
#include "model/WallPoint.h"
#include "toolbox/GeometryToolbox.h"
#include "toolbox/MeasurementHandler.h"
#include "toolbox/OccWall.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace Brenlix::TOOLBOX {

using BASE::Edge;
using BASE::EdgeConnectionVertex;

namespace {

constexpr BASE::E_EdgeType EDGE_TYPES[] = {BASE::E_EDGE_CONSTRUCTION, BASE::E_EDGE_LEFT, BASE::E_EDGE_RIGHT};

/// In centimetres. What is shorter or thinner has no outline.
constexpr double SMALLEST_SIZE = 0.001;

bool isSolid(const MODEL::Wall& wall) {
    if (!wall.getStartPoint() || !wall.getEndPoint() || !wall.getBottomLevel() || !wall.getTopLevel())
        return false;
    const double length = wall.getStartPoint()->getPos().distance(wall.getEndPoint()->getPos());
    const double thickness = wall.getLeftThickness() + wall.getRightThickness();
    return length >= SMALLEST_SIZE && std::isfinite(length) && thickness >= SMALLEST_SIZE &&
           std::isfinite(thickness);
}

SmartPtr<BASE::BoundingBox3> createBoundingBox3(OccWall& outline, const MODEL::Wall& wall) {
    const auto corner = [&outline](int number, const SmartPtr<MODEL::Level>& level) {
        return makeVector3FromOccPointAtHeight(outline.getVertex(number)->getCoordinates(),
                                               level->getHeight());
    };
    const SmartPtr<MODEL::Level> bottom = wall.getBottomLevel(), top = wall.getTopLevel();
    return new BASE::BoundingBox3(corner(6, bottom), corner(5, bottom), corner(5, top), corner(6, top),
                                  corner(3, bottom), corner(4, bottom), corner(4, top), corner(3, top));
}

/// Gives the wall edges of its own like those of the outline, and lists them.
void mirrorEdges(OccWall& outline, const SmartPtr<MODEL::Wall>& wall, EdgeList& edges) {
    std::array<SmartPtr<EdgeConnectionVertex>, 7> vertices; // by number
    for (int number = 1; number <= 6; ++number) {
        const OccEdgeConnectionVertex* vertex = outline.getVertex(number);
        vertices[number] =
            new EdgeConnectionVertex(vertex->getId(), makeVector3FromOccPoint(vertex->getCoordinates()));
    }
    const auto mirror = [&](const OccEdge* edge, int start, int end) {
        edges.push_back(new Edge(edge->getId(), vertices[start], vertices[end], 1));
        return edges.back();
    };
    const OccSegment* segment = outline.getSegments().front();
    const SmartPtr<Edge> construction = mirror(segment->getEdgeByType(BASE::E_EDGE_CONSTRUCTION), 1, 2);
    const SmartPtr<Edge> capBegin = mirror(outline.getCapEdgeBegin(), 6, 3);
    const SmartPtr<Edge> left = mirror(segment->getEdgeByType(BASE::E_EDGE_LEFT), 3, 4);
    const SmartPtr<Edge> capEnd = mirror(outline.getCapEdgeEnd(), 4, 5);
    const SmartPtr<Edge> right = mirror(segment->getEdgeByType(BASE::E_EDGE_RIGHT), 5, 6);

    vertices[1]->addNeighbour(construction);
    vertices[2]->addNeighbour(construction);
    vertices[3]->addNeighbours(capBegin, left);
    vertices[4]->addNeighbours(left, capEnd);
    vertices[5]->addNeighbours(capEnd, right);
    vertices[6]->addNeighbours(right, capBegin);

    wall->setCapEdgeBegin(capBegin);
    wall->setCapEdgeEnd(capEnd);
    wall->setSegments({new MODEL::Segment(construction, left, right, wall, segment->getId())});
}

/// Null when it is not listed. Of several it is the newest: edges that came with a project may have any id.
SmartPtr<Edge> findEdge(const EdgeList& edges, unsigned int id) {
    const auto edge = std::find_if(edges.rbegin(), edges.rend(),
                                   [id](const SmartPtr<Edge>& listed) { return listed->getId() == id; });
    return edge == edges.rend() ? nullptr : *edge;
}

EdgeList sideEdgesOf(const MODEL::Wall& wall) {
    EdgeList edges;
    for (const SmartPtr<MODEL::Segment>& segment : wall.getSegments())
        for (const BASE::E_EdgeType type : EDGE_TYPES)
            edges.push_back(segment->getEdgeByType(type));
    return edges;
}

void removeEdges(EdgeList& edges, const EdgeList& removed) {
    const auto isRemoved = [&removed](const SmartPtr<Edge>& edge) {
        return std::find(removed.begin(), removed.end(), edge) != removed.end();
    };
    edges.erase(std::remove_if(edges.begin(), edges.end(), isRemoved), edges.end());
}

/// A vertex gains neighbours and never loses any. Ends at the first edge that is not listed.
void adaptNeighbours(EdgeConnectionVertex& vertex, const OccEdgeConnectionVertex& original,
                     const EdgeList& edges) {
    for (const OccEdge* neighbour : original.getNeighbours()) {
        if (findEdge(vertex.getNeighbours(), neighbour->getId())) continue;
        const SmartPtr<Edge> edge = findEdge(edges, neighbour->getId());
        if (!edge) return;
        vertex.addNeighbour(edge);
    }
}

bool isSameBox(const SmartPtr<BASE::BoundingBox3>& a, const SmartPtr<BASE::BoundingBox3>& b) {
    if (!a || !b) return a == b;
    for (int corner = BASE::E_BB3_BOTTOM_LOWER_LEFT; corner <= BASE::E_BB3_TOP_UPPER_LEFT; ++corner) {
        const auto type = static_cast<BASE::E_BoundingBox3VertexType>(corner);
        if (a->getVertex(type) != b->getVertex(type)) return false;
    }
    return true;
}

/// False when the wall isn't listed.
bool remove(std::vector<SmartPtr<MODEL::Wall>>& walls, const SmartPtr<MODEL::Wall>& wall) {
    const auto position = std::find(walls.begin(), walls.end(), wall);
    if (position == walls.end()) return false;
    walls.erase(position);
    return true;
}

} // namespace

WallHandler::WallHandler() = default;

WallHandler::~WallHandler() = default;

void WallHandler::clear() {
    m_walls.clear();
    m_wallsByOutline.clear();
    m_outlines.clear();
    m_expectedWalls.clear();
    m_staleWalls.clear();
}

SmartPtr<MODEL::WallPoint> WallHandler::createWallPoint(double x, double y, double) {
    const SmartPtr<MODEL::WallPoint> point = new MODEL::WallPoint;
    point->setPos(BASE::Vector2(static_cast<float>(x), static_cast<float>(y)));
    return point;
}

SmartPtr<MODEL::Wall> WallHandler::createWall(EdgeList& edges, SmartPtr<MODEL::WallPoint> startPoint,
                                              SmartPtr<MODEL::WallPoint> endPoint,
                                              SmartPtr<MODEL::Level> bottomLevel,
                                              SmartPtr<MODEL::Level> topLevel, double leftThickness,
                                              double rightThickness, double bottomLevelOffset,
                                              double topLevelOffset) {
    if (!startPoint->inLevel(bottomLevel) || !endPoint->inLevel(bottomLevel)) return nullptr;
    const SmartPtr<MODEL::Wall> wall =
        new MODEL::Wall(startPoint, endPoint, bottomLevel, topLevel, leftThickness, rightThickness,
                        bottomLevelOffset, topLevelOffset);
    return createOccWall(edges, wall) ? wall : nullptr;
}

bool WallHandler::createOccWall(EdgeList& edges, SmartPtr<MODEL::Wall> wall) {
    if (!isSolid(*wall)) {
        logError("A wall without length, thickness or levels can't be built");
        wall->setBoundingBox3(nullptr); // of an earlier build: no room shall be made of it
        giveUpWall(wall);
        return false;
    }
    forget(wall);
    const double height = wall->getBottomLevel()->getHeight();
    m_outlines.push_back(std::make_unique<OccWall>(makeOccPointFromWallPoint(wall->getStartPoint(), height),
                                                   makeOccPointFromWallPoint(wall->getEndPoint(), height),
                                                   wall->getLeftThickness(), wall->getRightThickness()));
    OccWall* outline = m_outlines.back().get();
    wall->setBoundingBox3(createBoundingBox3(*outline, *wall));
    removeEdges(edges, sideEdgesOf(*wall));
    removeEdges(edges, {wall->getCapEdgeBegin(), wall->getCapEdgeEnd()});
    wall->clearOutline();
    mirrorEdges(*outline, wall, edges);
    createAllPlanes(wall);
    m_walls[wall].outline = outline;
    m_wallsByOutline[outline] = wall;
    return true;
}

void WallHandler::deleteWall(EdgeList& edges, SmartPtr<MODEL::Wall> wall) {
    removeEdges(edges, sideEdgesOf(*wall));
    forget(wall);
    giveUpWall(wall);
}

/// The outline stays until `clear`: others may still refer to its edges.
void WallHandler::forget(const SmartPtr<MODEL::Wall>& wall) {
    m_wallsByOutline.erase(getCorrespondingOCCWall(wall));
    m_walls.erase(wall);
    remove(m_staleWalls, wall);
}

SmartPtr<MODEL::Wall> WallHandler::getCorrespondingModelWall(OccWall* occWall) const {
    const auto entry = m_wallsByOutline.find(occWall);
    return entry == m_wallsByOutline.end() ? nullptr : entry->second;
}

OccWall* WallHandler::getCorrespondingOCCWall(SmartPtr<MODEL::Wall> wall) const {
    const auto entry = m_walls.find(wall);
    return entry == m_walls.end() ? nullptr : entry->second.outline;
}

void WallHandler::changeWallModel(std::vector<OccWall*> occWalls, EdgeList edges,
                                  std::vector<OccEdge*> occEdges) {
    for (OccWall* outline : occWalls) {
        const SmartPtr<MODEL::Wall> wall = getCorrespondingModelWall(outline);
        if (!wall) continue;
        for (const OccSegment* segment : outline->getSegments())
            for (const BASE::E_EdgeType type : EDGE_TYPES)
                changeEdgeConnectionVertexData(segment->getEdgeByType(type), segment->getId(), type, wall,
                                               edges, occEdges);
        wall->setBoundingBox3(createBoundingBox3(*outline, *wall));
        remove(m_expectedWalls, wall);
        remove(m_staleWalls, wall);
        if (!isSameBox(wall->getBoundingBox(), m_walls[wall].meshedBox)) m_staleWalls.push_back(wall);
    }
    meshStaleWalls();
}

void WallHandler::expectWall(const SmartPtr<MODEL::Wall>& wall) {
    if (!getCorrespondingOCCWall(wall)) m_expectedWalls.push_back(wall);
}

void WallHandler::giveUpWall(const SmartPtr<MODEL::Wall>& wall) {
    if (remove(m_expectedWalls, wall)) meshStaleWalls();
}

void WallHandler::meshStaleWalls() {
    const auto waits = [this](const SmartPtr<MODEL::Wall>& wall) {
        return std::any_of(m_expectedWalls.begin(), m_expectedWalls.end(), [&](const auto& expected) {
            return expected->getStartPoint() == wall->getEndPoint() ||
                   expected->getEndPoint() == wall->getStartPoint();
        });
    };
    const auto ready = std::stable_partition(m_staleWalls.begin(), m_staleWalls.end(), waits);
    const std::vector<SmartPtr<MODEL::Wall>> walls(ready, m_staleWalls.end());
    m_staleWalls.erase(ready, m_staleWalls.end());
    for (const SmartPtr<MODEL::Wall>& wall : walls)
        updateAllPlanes(wall);
}

void WallHandler::changeEdgeConnectionVertexData(OccEdge* occEdge, unsigned int segmentId,
                                                 BASE::E_EdgeType type, SmartPtr<MODEL::Wall> wall,
                                                 const EdgeList& edges, const std::vector<OccEdge*>&) {
    for (const SmartPtr<MODEL::Segment>& segment : wall->getSegments()) {
        if (static_cast<unsigned int>(segment->getId()) != segmentId) continue;
        const SmartPtr<Edge> edge = segment->getEdgeByType(type);
        const auto adapt = [&edges](EdgeConnectionVertex& vertex, const OccEdgeConnectionVertex& original) {
            vertex.setCoordinates(makeVector3FromOccPoint(original.getCoordinates()));
            adaptNeighbours(vertex, original, edges);
        };
        adapt(*edge->getStartVertex(), *occEdge->getStartVertex());
        adapt(*edge->getEndVertex(), *occEdge->getEndVertex());
        return;
    }
}

} // namespace Brenlix::TOOLBOX
