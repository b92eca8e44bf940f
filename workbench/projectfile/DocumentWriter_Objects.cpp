#include "workbench/projectfile/DocumentWriter.h"

#include "model/Breakthrough.h"
#include "model/Door.h"
#include "model/ExtrusionObject.h"
#include "model/Polygon.h"
#include "model/PolygonReferencePoint.h"
#include "model/PolygonWallPoint.h"
#include "model/ReferenceActionPoint.h"
#include "model/TextureArea.h"
#include "model/WallPoint.h"
#include "model/Window.h"

#include <QFileInfo>
#include <array>

namespace Brenlix::WORKBENCH {

using namespace MODEL;

namespace {

const char* tagOf(const Object& object) {
    if (dynamic_cast<const Door*>(&object)) return "Door";
    if (dynamic_cast<const Window*>(&object)) return "Window";
    return isOpening(object) ? "BreakthroughObject" : "Object";
}

std::array<float, 3> componentsOf(const BASE::Vector3& vector) {
    return {vector.x(), vector.y(), vector.z()};
}

} // namespace

void DocumentWriter::writeObjects(const QString& container, const List<Object>& objects, Owner owner) {
    writeChildren(container, objects, [&](const Object& object) { writeObject(object, owner); });
}

void DocumentWriter::writeObject(const Object& object, Owner owner) {
    const QString fileName = QFileInfo(QFile::decodeName(object.getFilename().c_str())).fileName();
    const bool fromFile = object.isLoadedFromFile() && !fileName.isEmpty();
    // On a plane only plain objects are read.
    const auto* const cutter =
        dynamic_cast<const Plane*>(&owner) ? nullptr : dynamic_cast<const BreakthroughObject*>(&object);

    const Element element(*this, cutter ? tagOf(*cutter) : "Object");
    writeName("name", object);
    writeName("parent-name", owner);
    writeAttribute("catalogID", object.getCatalogId());
    writeAttribute("catalog-name", object.getCatalogName());
    writeAttribute("fromfile", fromFile);
    if (fromFile) writeAttribute("filename", fileName);
    writeAttributeGroups(object);
    writeNode(object);
    writeDescriptions(object);
    writeActionPoints(object.getActionPoints());
    writeObjects("Objects", object.getObjects(), object);
    if (!fromFile) writeGeometry("Geometry", object.getGeometry());
    if (!cutter) return;

    List<Breakthrough> openings;
    for (const SmartPtr<Breakthrough>& opening : cutter->getBreakthroughs())
        if (opening && isWritten(opening->getFrontPlane())) openings.push_back(opening);
    writeChildren("Breakthroughs", openings,
                  [&](const Breakthrough& opening) { writeBreakthrough(opening, object); });
}

void DocumentWriter::writeBreakthrough(const Breakthrough& opening, Owner owner) {
    const Element element(*this, "Breakthrough");
    writeName("name", opening);
    writeName("parent-name", owner);
    writeName("front-name", *opening.getFrontPlane());
    if (isWritten(opening.getBackPlane())) writeName("back-name", *opening.getBackPlane());
    writeAttributeGroups(opening);
    writeNode(opening);
    writePlanes("FillPlanes", opening.getFillPlanes(), opening);
    writeGeometry("Front-Hole-Geometry", opening.getFrontHoleGeometry());
    writeGeometry("Back-Hole-Geometry", opening.getBackHoleGeometry());
}

void DocumentWriter::writeTextureAreas(const List<TextureArea>& areas, const Plane& plane) {
    writeChildren("TextureAreas", areas, [&](const TextureArea& area) {
        const Element element(*this, "TextureArea");
        writeName("name", area);
        writeName("parent-plane-name", plane);
        writeAttributeGroups(area);
        writeNode(area);
        writeDescriptions(area);
        writeActionPoints(area.getActionPoints());
        writeTextureAreas(area.getTextureAreas(), plane);
        writeGeometry("Geometry", area.getGeometry());
        writeNames("MaterialLayers", "MaterialLayerName", area.getMateriaLayer());
    });
}

void DocumentWriter::writeExtrusionObject(const ExtrusionObject& solid, const Plane& plane) {
    const Element element(*this, "ExtrusionObject");
    writeName("name", solid);
    writeName("plane-name", plane);
    writeAttribute("thickness", solid.getThickness());
    writeAttributeGroups(solid);
    writeValue("Direction", solid.getDirection());
    writePolygon(solid.getPolygon());
    writeNode(solid);
    writePlanes("Planes", solid.getPlanes(), solid);
}

void DocumentWriter::writeActionPoints(const List<ActionPoint>& points) {
    writeChildren("ActionPoints", points, [this](const ActionPoint& point) {
        const auto* const relative = dynamic_cast<const ReferenceActionPoint*>(&point);
        const Element element(*this, "ActionPoint");
        writeName("name", point);
        writeAttributeGroups(point);
        writeValue("Position", relative ? relative->getOffset() : point.getPosition());
        if (!relative) return;
        const Element reference(*this, "Reference");
        if (relative->getActionPoint()) writeValue("ActionPointName", nameOf(*relative->getActionPoint()));
    });
}

void DocumentWriter::writePolygon(const SmartPtr<Polygon>& polygon) {
    if (!polygon) return;
    const Element element(*this, "Polygon");
    writeName("name", *polygon);
    for (const SmartPtr<PolygonPoint>& point : polygon->getPolygonPoints())
        if (point) writePolygonPoint(*point);
}

void DocumentWriter::writePolygonPoint(const PolygonPoint& point) {
    const Element element(*this, "PolygonPoint");
    writeName("name", point);
    if (const auto* const relative = dynamic_cast<const PolygonReferencePoint*>(&point)) {
        writeAttribute("type", "reference");
        if (relative->getPolygonPoint()) writeName("reference", *relative->getPolygonPoint());
        writeValue("Position", relative->getOffset());
    } else if (const auto* const corner = dynamic_cast<const PolygonWallPoint*>(&point)) {
        writeAttribute("type", "wall");
        if (isWritten(corner->getWallPoint())) writeName("reference", *corner->getWallPoint());
        writeValue("Position", corner->getOffset());
    } else {
        writeAttribute("type", "free");
        writeValue("Position", point.getPosition());
    }
}

void DocumentWriter::writeGeometry(const QString& tag, const SmartPtr<BASE::Geometry>& geometry,
                                   bool withLayers, const QString& parentName) {
    if (!geometry) return;
    const QString name = takeNumberedName('g');
    const Element element(*this, tag);
    writeAttribute("name", name);
    if (!parentName.isEmpty()) writeAttribute("parent-name", parentName);
    writeValue("ShadowCaster", geometry->isShadowCaster());
    writeVertices(geometry->getVertexDataRef().getVertices());
    writeTriangles(geometry->getTriangleDataRef().getTriangles());

    List<BASE::MaterialLayer> layers;
    for (const SmartPtr<BASE::MaterialLayer>& layer : geometry->getAllMaterialLayer())
        if (withLayers && layer->getMaterial()) layers.push_back(layer);
    writeChildren("MaterialLayers", layers, [this](const BASE::MaterialLayer& layer) {
        m_written.insert(&layer);
        m_objectNames[&layer] = takeNumberedName('l');
        const Element layerElement(*this, "MaterialLayer");
        writeName("name", layer);
        writeAttribute("index", layer.getTextureCoordinateIndex());
        writeMaterial(*layer.getMaterial());
    });
    writeList("Geometries", geometry->getAllChildGeometries(),
              [&](const SmartPtr<BASE::Geometry>& child) { writeGeometry("Geometry", child, true, name); });
}

template<typename Items, typename Numbers>
void DocumentWriter::writeNumbers(const QString& tag, const Items& items, Numbers numbersOf) {
    std::string text;
    for (const auto& item : items)
        for (const auto number : numbersOf(item)) {
            if (!text.empty()) text += ' ';
            appendNumber(text, number);
        }
    m_xml.writeTextElement(tag, QString::fromStdString(text));
}

void DocumentWriter::writeVertices(const std::vector<BASE::Vertex>& vertices) {
    using BASE::Vertex;
    if (vertices.empty()) return;

    const Element element(*this, "Vertices");
    const Vertex& first = vertices.front(); // all carry the same
    writeNumbers("Positions", vertices, [](const Vertex& vertex) { return componentsOf(vertex.getPoint()); });
    if (first.hasNormal())
        writeNumbers("Normals", vertices,
                     [](const Vertex& vertex) { return componentsOf(vertex.getNormal()); });
    if (first.hasColor())
        writeNumbers("Colors", vertices, [](const Vertex& vertex) {
            const BASE::Color& color = vertex.getColor();
            return std::array{color.redF(), color.greenF(), color.blueF(), color.alphaF()};
        });
    for (unsigned int set = 0; set < first.getNumTexCoords(); ++set)
        writeNumbers("TextureCoordinates", vertices, [set](const Vertex& vertex) {
            return std::array{vertex.getTexCoord(set).x(), vertex.getTexCoord(set).y()};
        });
}

void DocumentWriter::writeTriangles(const std::vector<BASE::Triangle>& triangles) {
    using BASE::Triangle;
    if (triangles.empty()) return;

    const Element element(*this, "Faces");
    writeNumbers("Triangles", triangles, [](const Triangle& t) { return std::array{t[0], t[1], t[2]}; });
    writeValue("HasNormals", triangles.front().hasNormal());
    if (triangles.front().hasNormal())
        writeNumbers("Normals", triangles, [](const Triangle& t) { return componentsOf(t.getNormal()); });
}

} // namespace Brenlix::WORKBENCH
