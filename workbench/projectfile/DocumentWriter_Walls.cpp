#include "workbench/projectfile/DocumentWriter.h"

#include "base/math/BoundingBox3.h"
#include "model/BaseBoard.h"
#include "model/Breakthrough.h"
#include "model/BreakthroughObject.h"
#include "model/CoverStrip.h"
#include "model/ExtrusionObject.h"
#include "model/Level.h"
#include "model/Room.h"
#include "model/Segment.h"
#include "model/Wall.h"
#include "model/WallPoint.h"
#include "workbench/projectfile/vocabulary.h"

#include <map>

namespace Brenlix::WORKBENCH {

using namespace MODEL;

void DocumentWriter::writeWallPoint(const WallPoint& point) {
    const Element element(*this, "WallPoint");
    writeName("name", point);
    writeValue("Position", point.getPos());
    writeNames("Levels", "LevelName", point.getLevels());
}

void DocumentWriter::writeWall(const Wall& wall) {
    const Element element(*this, "Wall");
    writeName("start", *wall.getStartPoint());
    writeName("end", *wall.getEndPoint());
    writeName("bottom-level", *wall.getBottomLevel());
    writeName("top-level", *wall.getTopLevel());
    writeAttribute("bottom-offset", wall.getBottomLevelOffset());
    writeAttribute("top-offset", wall.getTopLevelOffset());
    writeAttribute("left-width", wall.getLeftThickness());
    writeAttribute("right-width", wall.getRightThickness());
    writeStructureAttributes(wall);
    {
        const Element box(*this, "BoundingBox");
        int corner = BASE::E_BB3_BOTTOM_LOWER_LEFT;
        for (const char* tag : BOX_CORNER_TAGS)
            writeValue(tag, wall.getBoundingBox()->getVertex(BASE::E_BoundingBox3VertexType(corner++)));
    }
    writeChildren("Segments", wall.getSegments(), [&](const Segment& segment) {
        const Element segmentElement(*this, "Segment");
        writeAttribute("id", segment.getId());
        writeName("wall-name", wall);
        for (const auto& [tag, type] : SEGMENT_EDGES)
            writeEdge(tag, segment.getEdgeByType(type));
    });
    writeEdge("CapBegin", wall.getCapEdgeBegin());
    writeEdge("CapEnd", wall.getCapEdgeEnd());
    writeStructureChildren(wall);
}

void DocumentWriter::writeEdge(const QString& tag, const SmartPtr<BASE::Edge>& edge) {
    if (!edge || !edge->getStartVertex() || !edge->getEndVertex()) return;
    const Element element(*this, tag);
    writeAttribute("id", m_edgeIds.at(edge.get()));
    writeAttribute("degree", edge->getDegree());
    writeEdgeVertex("StartVertex", *edge->getStartVertex());
    writeEdgeVertex("EndVertex", *edge->getEndVertex());
    writeList("ControlPoints", edge->getControlPoints(),
              [this](const BASE::Vector3& point) { writeValue("Point", point); });
}

void DocumentWriter::writeEdgeVertex(const QString& tag, const BASE::EdgeConnectionVertex& vertex) {
    const Element element(*this, tag);
    writeAttribute("id", m_vertexIds.emplace(&vertex, m_vertexIds.size() + 1).first->second);
    writeValue("Position", vertex.getCoordinates());

    std::vector<unsigned int> neighbours;
    for (const SmartPtr<BASE::Edge>& edge : vertex.getNeighbours())
        if (const auto id = m_edgeIds.find(edge.get()); id != m_edgeIds.end())
            neighbours.push_back(id->second);
    writeList("Neighbours", neighbours, [this](unsigned int id) { writeValue("EdgeId", id); });
}

void DocumentWriter::writeStructureAttributes(const RoomStructure& structure) {
    writeName("name", structure);
    writeAttribute("ghost", structure.getGhost());
}

/// Openings stand below the objects that cut them and nowhere else, after the splits that name them.
void DocumentWriter::writeStructureChildren(const RoomStructure& structure) {
    for (const SmartPtr<BreakthroughObject>& object : structure.getBreakthroughObjects())
        for (const SmartPtr<Breakthrough>& opening :
             object ? object->getBreakthroughs() : List<Breakthrough>())
            if (opening && opening->getFrontPlane()) m_written.insert(opening.get());

    writeAttributeGroups(structure);
    writeNode(structure);
    writePlanes("Planes", structure.getPlanes(), structure);
    const auto& objects = structure.getBreakthroughObjects();
    writeObjects("BreakthroughObjects", {objects.begin(), objects.end()}, structure);
}

void DocumentWriter::writePlanes(const QString& container, const List<Plane>& planes, Owner owner) {
    writeChildren(container, planes, [&](const Plane& plane) { writePlane(plane, owner); });
}

void DocumentWriter::writePlane(const Plane& plane, Owner owner) {
    const E_PlaneType type = plane.getPlaneType();
    const auto ownersRoom = m_roomsOfStructures.find(&owner); // the reader goes by that
    const SmartPtr<Room> room =
        ownersRoom != m_roomsOfStructures.end() ? ownersRoom->second : plane.getRoom();
    m_written.insert(&plane);

    const Element element(*this, "Plane");
    writeName("name", plane);
    writeName("parent-name", owner);
    writeAttribute("type", E_PlaneTypeNames[type]);
    if (isWritten(room)) writeName("room-name", *room);
    writeAttribute("area", plane.getArea());
    writeAttribute("ghost", plane.getGhost());
    writeAttributeGroups(plane);
    writeNode(plane, type == E_PLANE_OUTERWALL); // whether these are shown is a matter of the view

    writeTextureAreas(plane.getTextureAreas(), plane);
    writeObjects("Objects", plane.getObjects(), plane);
    writeChildren("EndStrips", plane.getEndStrips(),
                  [&](const EndStrip& strip) { writeEndStrip(strip, plane); });
    writeSplits("BaseBoardSplit", "baseboard", plane.getBaseBoardSplits());
    writeSplits("CoverStripSplit", "coverstrip", plane.getCoverStripSplits());
    writeChildren("ExtrusionObjects", plane.getExtrusionObjects(),
                  [&](const ExtrusionObject& solid) { writeExtrusionObject(solid, plane); });
    writeActionPoints(plane.getActionPoints());
    writeGeometry("Geometry", plane.getGeometry(), type != E_PLANE_TOPWALL); // the reader coats the top
}

void DocumentWriter::writeEndStrip(const EndStrip& strip, const Plane& plane) {
    m_written.insert(&strip);
    const Element element(*this, dynamic_cast<const CoverStrip*>(&strip) ? "CoverStrip" : "BaseBoard");
    writeName("plane-name", plane);
    writeAttribute("height", strip.getHeight());
    writeAttribute("strength", strip.getStrength());
    writeStructureAttributes(strip);
    writeStructureChildren(strip);
}

template<typename Split>
void DocumentWriter::writeSplits(const QString& tag, const QString& stripWord,
                                 const Plane::SplitMap<Split>& splits) {
    std::map<QString, Split> byName; // the plane's map goes by addresses
    for (const auto& [opening, split] : splits)
        if (isWritten(opening)) byName.emplace(nameOf(*opening), split);

    writeList(tag + 's', byName, [&](const auto& entry) {
        const auto& [name, split] = entry;
        const Element element(*this, tag);
        writeAttribute("breakthrough-name", name);
        if (isWritten(split.left)) writeName("left-" + stripWord + "-name", *split.left);
        if (isWritten(split.right)) writeName("right-" + stripWord + "-name", *split.right);
    });
}

} // namespace Brenlix::WORKBENCH
