#pragma once

#include "base/math/Edge.h"
#include "model/Plane.h"
#include "workbench/projectfile/MaterialWriter.h"

#include <QDate>
#include <unordered_map>
#include <unordered_set>

namespace Brenlix::BASE {
class Light;
}

namespace Brenlix::MODEL {
class DescriptionIds;
class Floor;
class Floorplan;
class Level;
class Polygon;
class PolygonPoint;
class RoomStructure;
class TopBottomStructure;
class Wall;
class WallPoint;
} // namespace Brenlix::MODEL

namespace Brenlix::WORKBENCH {

class Environment;

/// Makes the XML of one project for `ModelWriter`.
///
/// Reading a document and writing it again gives the same bytes. So nothing is written that the reader makes
/// anew or could not resolve, and whatever changes its name or number on the way is numbered here.
class DocumentWriter : public MaterialWriter {
public:
    struct Header {
        QString projectName;
        std::string projectId;
        unsigned int projectVersion;
        QDate created;
    };

    explicit DocumentWriter(const SmartPtr<MODEL::Floorplan>& floorplan);
    ~DocumentWriter() override;

    /// To be called once. Empty, with an error in the log, for a floor plan that could not be read back.
    QByteArray write(const Header& header, const Environment* environment);

private:
    template<typename T>
    using List = std::vector<SmartPtr<T>>;
    using Owner = const BASE::BaseObject&;

    // DocumentWriter.cpp
    bool collectParts();
    void writeHeader(const Header& header);
    void writeCameras();
    void writeEnvironment(const Environment& environment);
    void writeFloorplan(const QString& name);
    void writeLight(const BASE::Light& light);
    void writeRoom(const MODEL::Room& room);
    void writeTopBottomStructure(const QString& tag, const MODEL::TopBottomStructure& structure);
    void writeFloor(const MODEL::Floor& floor);
    void writeNode(const BASE::Node& node, bool hidden = false);
    void writeDescriptions(const MODEL::DescriptionIds& ids);

    // DocumentWriter_Walls.cpp
    void writeWallPoint(const MODEL::WallPoint& point);
    void writeWall(const MODEL::Wall& wall);
    void writeEdge(const QString& tag, const SmartPtr<BASE::Edge>& edge);
    void writeEdgeVertex(const QString& tag, const BASE::EdgeConnectionVertex& vertex);
    void writeStructureAttributes(const MODEL::RoomStructure& structure);
    void writeStructureChildren(const MODEL::RoomStructure& structure);
    void writePlanes(const QString& container, const List<MODEL::Plane>& planes, Owner owner);
    void writePlane(const MODEL::Plane& plane, Owner owner);
    void writeEndStrip(const MODEL::EndStrip& strip, const MODEL::Plane& plane);
    template<typename Split>
    void writeSplits(const QString& tag, const QString& stripWord,
                     const MODEL::Plane::SplitMap<Split>& splits);

    // DocumentWriter_Objects.cpp
    void writeObjects(const QString& container, const List<MODEL::Object>& objects, Owner owner);
    void writeObject(const MODEL::Object& object, Owner owner);
    void writeBreakthrough(const MODEL::Breakthrough& opening, Owner owner);
    void writeTextureAreas(const List<MODEL::TextureArea>& areas, const MODEL::Plane& plane);
    void writeExtrusionObject(const MODEL::ExtrusionObject& solid, const MODEL::Plane& plane);
    void writeActionPoints(const List<MODEL::ActionPoint>& points);
    void writePolygon(const SmartPtr<MODEL::Polygon>& polygon);
    void writePolygonPoint(const MODEL::PolygonPoint& point);
    void writeGeometry(const QString& tag, const SmartPtr<BASE::Geometry>& geometry, bool withLayers = true,
                       const QString& parentName = {});
    void writeVertices(const std::vector<BASE::Vertex>& vertices);
    void writeTriangles(const std::vector<BASE::Triangle>& triangles);
    template<typename Items, typename Numbers>
    void writeNumbers(const QString& tag, const Items& items, Numbers numbersOf);

    /// The object's name in the document: given at its first mention, and no other object's.
    QString nameOf(const BASE::BaseObject& object);
    void writeName(const QString& attribute, const BASE::BaseObject& object);

    /// Whether it is a part of the document, so that a reference to it can be resolved.
    template<typename T>
    bool isWritten(const SmartPtr<T>& object) const {
        return m_written.count(object.get()) > 0;
    }
    /// A list of references, to those of the objects that are written.
    template<typename T>
    void writeNames(const QString& container, const QString& tag, const List<T>& objects) {
        QStringList names;
        for (const SmartPtr<T>& object : objects)
            if (isWritten(object)) names.append(nameOf(*object));
        writeList(container, names, [&](const QString& name) { writeValue(tag, name); });
    }
    /// Lists of the building may hold nulls.
    template<typename T, typename Write>
    void writeChildren(const QString& container, List<T> children, Write write) {
        children.erase(std::remove(children.begin(), children.end(), nullptr), children.end());
        writeList(container, children, [&](const SmartPtr<T>& child) { write(*child); });
    }

    const SmartPtr<MODEL::Floorplan> m_floorplan;
    BASE::AttributeGroup m_refusedNames;

    // The floor plan's lists, completed by what their members refer to.
    List<MODEL::Level> m_levels;
    List<MODEL::WallPoint> m_wallPoints;
    List<MODEL::Wall> m_walls;

    std::unordered_set<const BASE::BaseObject*> m_written;
    std::unordered_map<const BASE::BaseObject*, QString> m_objectNames;
    std::unordered_map<const BASE::BaseObject*, SmartPtr<MODEL::Room>> m_roomsOfStructures;
    std::unordered_map<const BASE::Edge*, unsigned int> m_edgeIds;
    std::unordered_map<const BASE::EdgeConnectionVertex*, unsigned int> m_vertexIds;
};

} // namespace Brenlix::WORKBENCH
