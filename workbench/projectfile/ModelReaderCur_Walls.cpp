#include "workbench/projectfile/ModelReaderCur.h"

#include "globals/logging/logging.h"
#include "model/BreakthroughObject.h"
#include "model/Level.h"
#include "model/Segment.h"
#include "model/Wall.h"
#include "model/WallPoint.h"
#include "workbench/projectfile/vocabulary.h"

namespace Brenlix::WORKBENCH {

using namespace MODEL;

SmartPtr<WallPoint> ModelReaderCur::readWallPoint(const QDomElement& element) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<WallPoint>(element, "Found a wall point with the given name."))
        return *known;
    const QDomElement position = element.firstChildElement("Position");
    if (position.isNull()) return refuse("The required element 'Position' is missing.");

    const SmartPtr<WallPoint> point = new WallPoint;
    readName(element, point);
    point->setPos(readVector2(position));
    for (const QDomElement& name : listedElements(element, "Levels", "LevelName"))
        point->addLevel(findLevel(name.text()));
    return point;
}

SmartPtr<Wall> ModelReaderCur::readWall(const QDomElement& element) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<Wall>(element, "Found a wall with the given name.")) return *known;
    for (const char* attribute : {"start", "end", "bottom-level", "top-level"})
        if (!element.hasAttribute(attribute)) return refuse("At least one required attribute is missing.");

    const SmartPtr<WallPoint> start = findReference<WallPoint>(element.attribute("start"));
    const SmartPtr<WallPoint> end = findReference<WallPoint>(element.attribute("end"));
    const SmartPtr<Level> bottom = findLevel(element.attribute("bottom-level"));
    const SmartPtr<Level> top = findLevel(element.attribute("top-level"));
    if (!start || !end || !bottom || !top)
        return refuse("At least one required element of the wall construction could not be found.");

    const QDomElement boxElement = element.firstChildElement("BoundingBox");
    if (boxElement.isNull()) return refuse("Bounding Box is missing.");
    const SmartPtr<BASE::BoundingBox3> box = readBoundingBox3(boxElement);
    if (!box) return refuse("Bounding Box is Null.");

    const auto length = [&](const char* attribute) { return toDouble(element.attribute(attribute)); };
    const SmartPtr<Wall> wall = new Wall(start, end, bottom, top, length("left-width"), length("right-width"),
                                         length("bottom-offset"), length("top-offset"));
    wall->setBoundingBox3(box);
    readOutline(element, *wall);
    if (!readRoomStructure(element, wall) || !finishWall(element, wall)) return discard(wall);
    m_lateReferences.push_back([this, wall] { connectOutline(*wall); });
    logStatus("Read the wall successfully.");
    return wall;
}

void ModelReaderCur::readOutline(const QDomElement& element, Wall& wall) {
    std::vector<SmartPtr<Segment>> segments;
    for (const QDomElement& child : listedElements(element, "Segments", "Segment"))
        if (const SmartPtr<Segment> segment = readSegment(child)) segments.push_back(segment);
    wall.setSegments(segments);

    if (const QDomElement cap = element.firstChildElement("CapBegin"); !cap.isNull())
        wall.setCapEdgeBegin(readEdge(cap));
    if (const QDomElement cap = element.firstChildElement("CapEnd"); !cap.isNull())
        wall.setCapEdgeEnd(readEdge(cap));
}

bool ModelReaderCur::finishWall(const QDomElement&, const SmartPtr<Wall>& wall) {
    const std::vector<SmartPtr<Plane>> inner = wall->getPlanesByType(E_PLANE_INNERWALL);
    const std::vector<SmartPtr<Plane>> outer = wall->getPlanesByType(E_PLANE_OUTERWALL);
    if (inner.empty() || outer.empty()) {
        logError("Inner or outer plane not found.");
        return false;
    }
    for (const SmartPtr<Object>& object : inner.back()->getObjects())
        if (auto* const cutter = dynamic_cast<BreakthroughObject*>(object.get()))
            for (const SmartPtr<Breakthrough>& opening : cutter->getBreakthroughs())
                opening->setBackPlane(outer.back());
    removeStrayOpenings(*wall);
    return true;
}

void ModelReaderCur::removeStrayOpenings(Wall& wall) {
    for (const SmartPtr<Breakthrough>& opening : std::vector(wall.getBreakthroughs())) {
        if (dynamic_cast<Object*>(opening->getParent())) continue;
        logWarning("The opening " + opening->getName() + " belongs to no object and is left out.");
        wall.removeBreakthrough(opening);
    }
}

SmartPtr<BASE::BoundingBox3> ModelReaderCur::readBoundingBox3(const QDomElement& element) {
    std::vector<BASE::Vector3> corners;
    for (const char* tag : BOX_CORNER_TAGS) {
        const QDomElement corner = element.firstChildElement(tag);
        if (!isPresent(corner)) return nullptr;
        corners.push_back(readVector3(corner));
    }
    return new BASE::BoundingBox3(corners[0], corners[1], corners[2], corners[3], corners[4], corners[5],
                                  corners[6], corners[7]);
}

SmartPtr<Segment> ModelReaderCur::readSegment(const QDomElement& element) {
    const SmartPtr<Segment> segment =
        new Segment(nullptr, nullptr, nullptr, nullptr, element.attribute("id").toInt());
    for (const auto& [tag, type] : SEGMENT_EDGES) {
        segment->setEdgeByType(readEdge(element.firstChildElement(tag)), type);
        if (!segment->getEdgeByType(type)) return nullptr;
    }
    return segment;
}

SmartPtr<BASE::Edge> ModelReaderCur::readEdge(const QDomElement& element) {
    if (!isPresent(element) || !hasRequired(element, "id")) return nullptr;
    const unsigned int id = element.attribute("id").toUInt();
    if (const auto known = m_edges.find(id); known != m_edges.end()) return known->second;

    const auto start = readEdgeConnectionVertex(element.firstChildElement("StartVertex"));
    const auto end = readEdgeConnectionVertex(element.firstChildElement("EndVertex"));
    if (!start || !end) return nullptr;

    std::vector<BASE::Vector3> controlPoints;
    for (const QDomElement& point : listedElements(element, "ControlPoints", "Point"))
        controlPoints.push_back(readVector3(point));
    const SmartPtr<BASE::Edge> edge = new BASE::Edge(id, start, end, element.attribute("degree").toInt());
    edge->setControlPoints(controlPoints);
    return m_edges[id] = edge;
}

SmartPtr<BASE::EdgeConnectionVertex> ModelReaderCur::readEdgeConnectionVertex(const QDomElement& element) {
    if (!isPresent(element) || !hasRequired(element, "id")) return nullptr;
    const unsigned int id = element.attribute("id").toUInt();
    EdgeVertex& entry = m_edgeVertices[id];
    if (entry.vertex) return entry.vertex;

    entry.vertex = new BASE::EdgeConnectionVertex(id, readVector3(element.firstChildElement("Position")));
    for (const QDomElement& neighbour : listedElements(element, "Neighbours", "EdgeId"))
        entry.neighbourIds.push_back(neighbour.text().toUInt());
    return entry.vertex;
}

/// From then on vertices and edges hold each other, until the wall lets go of its outline.
void ModelReaderCur::connectOutline(const Wall& wall) {
    for (const SmartPtr<BASE::Edge>& edge : wall.getOutlineEdges())
        for (const auto& vertex : {edge->getStartVertex(), edge->getEndVertex()})
            for (const unsigned int id : std::exchange(m_edgeVertices[vertex->getId()].neighbourIds, {}))
                if (const auto neighbour = m_edges.find(id); neighbour != m_edges.end())
                    vertex->addNeighbour(neighbour->second);
}

} // namespace Brenlix::WORKBENCH
