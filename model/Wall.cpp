#include "model/Wall.h"

#include "base/math/BoundingBox3.h"
#include "base/math/Edge.h"
#include "model/Breakthrough.h"
#include "model/BreakthroughObject.h"
#include "model/Level.h"
#include "model/Plane.h"
#include "model/Segment.h"
#include "model/WallPoint.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord Wall::ms_kRTTI("Wall", &RoomStructure::ms_kRTTI);

BRENLIX_REFERENCE_OF(Wall, WallPoint, StartPoint)
BRENLIX_REFERENCE_OF(Wall, WallPoint, EndPoint)
BRENLIX_REFERENCE_OF(Wall, Level, TopLevel)
BRENLIX_REFERENCE_OF(Wall, Level, BottomLevel)
BRENLIX_REFERENCE_OF(Wall, BASE::Edge, CapEdgeBegin)
BRENLIX_REFERENCE_OF(Wall, BASE::Edge, CapEdgeEnd)

Wall::Wall() {
    registerAs(QObject::tr("Wand"));
}

Wall::Wall(SmartPtr<WallPoint> startPoint, SmartPtr<WallPoint> endPoint, SmartPtr<Level> bottomLevel,
           SmartPtr<Level> topLevel, double leftThickness, double rightThickness, double bottomLevelOffset,
           double topLevelOffset)
    : Wall() {
    setWall(startPoint, endPoint, topLevel, bottomLevel, leftThickness, rightThickness, topLevelOffset,
            bottomLevelOffset);
}

Wall::~Wall() {
    Wall::clear();
}

void Wall::setWall(SmartPtr<WallPoint> startPoint, SmartPtr<WallPoint> endPoint) {
    m_StartPoint = startPoint;
    m_EndPoint = endPoint;
}

void Wall::setWall(SmartPtr<WallPoint> startPoint, SmartPtr<WallPoint> endPoint, SmartPtr<Level> topLevel,
                   SmartPtr<Level> bottomLevel, double leftThickness, double rightThickness,
                   double topLevelOffset, double bottomLevelOffset) {
    setWall(startPoint, endPoint);
    setTopLevel(topLevel, topLevelOffset);
    setBottomLevel(bottomLevel, bottomLevelOffset);
    setThickness(leftThickness, rightThickness);
}

void Wall::invertWall() {
    std::swap(m_StartPoint, m_EndPoint);
}

void Wall::setThickness(double left, double right) {
    m_leftThickness = left;
    m_rightThickness = right;
}

void Wall::setTopLevel(const SmartPtr<Level>& level, double offset) {
    m_TopLevel = level;
    m_topLevelOffset = offset;
}

void Wall::setBottomLevel(const SmartPtr<Level>& level, double offset) {
    m_BottomLevel = level;
    m_bottomLevelOffset = offset;
}

void Wall::setSegments(const std::vector<SmartPtr<Segment>>& segments) {
    m_segments = segments;
}

SmartPtr<BASE::BoundingBox3> Wall::getBoundingBox() const {
    return m_boundingBox;
}

void Wall::setBoundingBox3(const SmartPtr<BASE::BoundingBox3>& box) {
    m_boundingBox = box;
}

std::vector<SmartPtr<BASE::Edge>> Wall::getOutlineEdges() const {
    std::vector<SmartPtr<BASE::Edge>> edges;
    for (const SmartPtr<Segment>& segment : m_segments)
        if (segment)
            for (const auto type : {BASE::E_EDGE_CONSTRUCTION, BASE::E_EDGE_LEFT, BASE::E_EDGE_RIGHT})
                edges.push_back(segment->getEdgeByType(type));
    edges.insert(edges.end(), {m_CapEdgeBegin, m_CapEdgeEnd});
    edges.erase(std::remove(edges.begin(), edges.end(), nullptr), edges.end());
    return edges;
}

void Wall::clearOutline() {
    // The vertices of an outline and the edges that meet in them hold each other.
    for (const SmartPtr<BASE::Edge>& edge : getOutlineEdges())
        for (const auto& vertex : {edge->getStartVertex(), edge->getEndVertex()})
            if (vertex) vertex->setNeighbours({});
    m_segments.clear();
    m_CapEdgeBegin = nullptr;
    m_CapEdgeEnd = nullptr;
}

void Wall::clear() {
    RoomStructure::clear();
    setWall(nullptr, nullptr, nullptr, nullptr, 0.0, 0.0, 0.0, 0.0);
    clearOutline();
    m_boundingBox = nullptr;
}

} // namespace Brenlix::MODEL
