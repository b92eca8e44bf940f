#include "workbench/projectfile/legacy/ModelReaderTo1_2.h"

#include "globals/logging/logging.h"
#include "workbench/projectfile/MaterialReader.h"
#include "workbench/projectfile/vocabulary.h"

#include <QFile>

namespace Brenlix::WORKBENCH {

using BASE::Triangle;
using BASE::Vertex;

namespace {

/// All that the renderer can use. Each vertex gets as many as the first, however few the file gives it.
constexpr unsigned int MAX_TEXTURE_COORDINATES = 8;

/// A mesh takes only vertices that carry the same as its first, and one left out would shift all indices.
void fitToFirst(std::vector<Vertex>& vertices) {
    if (vertices.empty()) return;
    BASE::VertexLayout layout(vertices.front());
    layout.numTexCoords = std::min(layout.numTexCoords, MAX_TEXTURE_COORDINATES);

    for (Vertex& vertex : vertices) {
        if (BASE::VertexLayout(vertex) == layout) continue;
        Vertex fitted(vertex.getPoint());
        if (layout.hasNormal) fitted.setNormal(vertex.getNormal());
        if (layout.hasColor) fitted.setColor(vertex.hasColor() ? vertex.getColor() : BASE::Color());
        for (unsigned int set = 0; set < layout.numTexCoords; ++set)
            fitted.addTexCoord(set < vertex.getNumTexCoords() ? vertex.getTexCoord(set) : BASE::Vector2());
        vertex = fitted;
    }
}

void fitToFirst(std::vector<Triangle>& triangles) {
    for (Triangle& triangle : triangles) {
        if (triangles.front().hasNormal())
            triangle.setNormal(triangle.getNormal());
        else
            triangle = Triangle(triangle[0], triangle[1], triangle[2]);
    }
}

} // namespace

bool ModelReaderTo1_2::readMesh(const QDomElement& element, BASE::Geometry& geometry) {
    std::vector<Vertex> vertices;
    for (const QDomElement& child : listedElements(element, "Vertices", "Vertex"))
        vertices.push_back(readVertex(child));
    fitToFirst(vertices);
    geometry.getVertexDataRef().setVertices(vertices);

    const auto exists = [&vertices](const Triangle& triangle) {
        return std::max({triangle[0], triangle[1], triangle[2]}) < vertices.size();
    };
    std::vector<Triangle> triangles;
    bool isComplete = true;
    for (const QDomElement& child : listedElements(element, "Faces", "Face")) {
        bool ok = false;
        const std::vector<Triangle> face = readFace(child, ok);
        if (std::all_of(face.begin(), face.end(), exists))
            triangles.insert(triangles.end(), face.begin(), face.end());
        else
            isComplete = false;
    }
    if (!isComplete) logError("A geometry has faces with vertices that don't exist.");
    fitToFirst(triangles);
    geometry.getTriangleDataRef().setTriangles(triangles);
    return true;
}

Vertex ModelReaderTo1_2::readVertex(const QDomElement& element) {
    if (!isPresent(element)) return {};
    const QDomElement position = element.firstChildElement(QStringLiteral("Position"));
    if (position.isNull()) {
        logError("The required element 'Position' is missing.");
        return {};
    }

    Vertex vertex(readVector3(position));
    const QDomElement normal = element.firstChildElement(QStringLiteral("Normal"));
    if (readFlag(element, QStringLiteral("has-normal"), !normal.isNull()))
        vertex.setNormal(normal.isNull() ? BASE::Vector3() : readVector3(normal));
    const QDomElement color = element.firstChildElement(QStringLiteral("Color"));
    if (readFlag(element, QStringLiteral("has-color"), !color.isNull()))
        vertex.setColor(color.isNull() ? BASE::Color() : readColor(color));
    for (const QDomElement& coordinate :
         listedElements(element, QStringLiteral("TextureCoordinates"), QStringLiteral("TextureCoordinate")))
        vertex.addTexCoord(readVector2(coordinate));
    return vertex;
}

std::vector<Triangle> ModelReaderTo1_2::readFace(const QDomElement& element, bool& ok) {
    ok = false;
    if (!isPresent(element)) return {};
    std::vector<unsigned int> indices;
    for (const QDomElement& index :
         listedElements(element, QStringLiteral("Indices"), QStringLiteral("Index")))
        indices.push_back(static_cast<unsigned int>(index.text().toInt()));
    if (indices.size() < 3) {
        logError("Found less than 3 indices.");
        return {};
    }

    std::vector<Triangle> triangles = {{indices[0], indices[1], indices[2]}};
    if (indices.size() > 3)
        triangles = {{indices[0], indices[1], indices[3]}, {indices[3], indices[1], indices[2]}};
    const QDomElement normal = element.firstChildElement(QStringLiteral("Normal"));
    if (!normal.isNull() && readFlag(element, QStringLiteral("has-normal"), true))
        for (Triangle& triangle : triangles)
            triangle.setNormal(readVector3(normal));
    ok = true;
    return triangles;
}

void ModelReaderTo1_2::readInlineMaterial(const QDomElement& element,
                                          const SmartPtr<BASE::Material>& material) {
    if (element.hasAttribute("name")) showProgress(element.attribute("name"));
    MaterialReader::readProperties(element, *material, m_generateNames,
                                   [this](const QDomElement& texture) { return readTexture(texture); });
    logStatus("Read the material successfully.");
}

SmartPtr<BASE::Texture> ModelReaderTo1_2::readTexture(const QDomElement& element) {
    const SmartPtr<BASE::Texture> texture = ModelReaderCur::readTexture(element);
    const QString fileName = toUpperFileName(element.firstChildElement("FileName").text());
    if (texture) texture->setFileName(QFile::encodeName(fileName).toStdString());
    return texture;
}

} // namespace Brenlix::WORKBENCH
