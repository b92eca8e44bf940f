#include "workbench/projectfile/ModelReaderCur.h"

#include "globals/logging/LogManager.h"
#include "globals/logging/logging.h"
#include "workbench/projectfile/MaterialReader.h"
#include "workbench/projectfile/vocabulary.h"

#include <QFile>
#include <charconv>
#include <limits>

namespace Brenlix::WORKBENCH {

using BASE::Geometry;

namespace {

/// Copies of copies double with every few lines of a file. The limit counts vertices and triangles.
constexpr size_t MOST_COPIED = 1000000;
constexpr size_t WEIGHT_OF_OBJECT = 100; ///< what a geometry or a layer takes, as many vertices as that
constexpr size_t MAX_TEXTURE_COORDINATES = 255; ///< of one vertex

/// The numbers between the blanks of an element's text; `unreadable` for a word that is none.
template<typename Number>
std::vector<Number> readNumbers(const QDomElement& element, Number unreadable) {
    const QByteArray text = element.text().toLatin1();
    const auto isBlank = [](char letter) { return static_cast<unsigned char>(letter) <= ' '; };

    std::vector<Number> numbers;
    for (const char* word = text.begin();
         (word = std::find_if_not(word, text.end(), isBlank)) != text.end();) {
        const char* const end = std::find_if(word, text.end(), isBlank);
        Number number = unreadable;
        const bool isNumber =
            std::from_chars(word, end, number).ptr == end && BaseXMLReader::isPlausible(number);
        numbers.push_back(isNumber ? number : unreadable);
        word = end;
    }
    return numbers;
}

/// Hands each item its `width` numbers of a list. False for a list of another length; none at all is right.
template<typename Item, typename Set>
bool distribute(const QDomElement& list, size_t width, std::vector<Item>& items, Set set) {
    const std::vector<float> numbers = readNumbers(list, 0.0f);
    if (numbers.empty()) return true;
    if (numbers.size() != width * items.size()) return false;
    for (size_t i = 0; i < items.size(); ++i)
        set(items[i], &numbers[width * i]);
    return true;
}

template<typename Item>
bool readNormals(const QDomElement& parent, std::vector<Item>& items) {
    return distribute(parent.firstChildElement("Normals"), 3, items, [](Item& item, const float* n) {
        item.setNormal({n[0], n[1], n[2]});
    });
}

bool readVertices(const QDomElement& element, std::vector<BASE::Vertex>& vertices) {
    const std::vector<float> positions = readNumbers(element.firstChildElement("Positions"), 0.0f);
    if (positions.size() % 3 != 0) return false;
    vertices.reserve(positions.size() / 3);
    for (size_t i = 0; i < positions.size(); i += 3)
        vertices.emplace_back(BASE::Vector3(positions[i], positions[i + 1], positions[i + 2]));

    const auto setColor = [](BASE::Vertex& vertex, const float* c) {
        vertex.setColor(BASE::Color(c[0], c[1], c[2], c[3]));
    };
    const auto addCoordinates = [](BASE::Vertex& vertex, const float* t) {
        vertex.addTexCoord({t[0], t[1]});
    };
    const BaseXMLReader::Elements sets = BaseXMLReader::childElements(element, "TextureCoordinates");
    return readNormals(element, vertices) &&
           distribute(element.firstChildElement("Colors"), 4, vertices, setColor) &&
           sets.size() <= MAX_TEXTURE_COORDINATES &&
           std::all_of(sets.begin(), sets.end(),
                       [&](const QDomElement& set) { return distribute(set, 2, vertices, addCoordinates); });
}

bool readTriangles(const QDomElement& element, std::vector<BASE::Triangle>& triangles) {
    const std::vector<unsigned int> indices =
        readNumbers(element.firstChildElement("Triangles"), std::numeric_limits<unsigned int>::max());
    if (indices.size() % 3 != 0) return false;
    triangles.reserve(indices.size() / 3);
    for (size_t i = 0; i < indices.size(); i += 3)
        triangles.emplace_back(indices[i], indices[i + 1], indices[i + 2]);
    return !BaseXMLReader::readBool(element.firstChildElement("HasNormals")) ||
           readNormals(element, triangles);
}

size_t weightOf(Geometry& geometry) {
    size_t weight = WEIGHT_OF_OBJECT * (1 + geometry.getNumMaterialLayer()) +
                    geometry.getVertexDataRef().getNumVertices() +
                    geometry.getTriangleDataRef().getNumTriangles();
    for (const SmartPtr<Geometry>& child : geometry.getAllChildGeometries())
        weight += weightOf(*child);
    return weight;
}

/// The standard floor, walls and ceiling used to be darker than the catalog's materials. Each surface wears a
/// copy, which only its image tells from other materials.
void brightenStandard(BASE::Material& material) {
    static const QStringList IMAGES = {"default_floor_diff.jpg", "default_wall_diff.jpg",
                                       "default_ceiling_diff.jpg"};
    const BASE::Color ambient(0.4f, 0.4f, 0.4f, 1.0f), diffuse(0.8f, 0.8f, 0.8f, 1.0f), white;
    const SmartPtr<BASE::Texture> texture = material.getDiffuseTexture();
    if (!texture || !IMAGES.contains(texture->getFileName().c_str(), Qt::CaseInsensitive)) return;
    if (!(material.getAmbientColor() == ambient && material.getDiffuseColor() == diffuse)) return;
    material.setAmbientColor(white);
    material.setDiffuseColor(white);
}

} // namespace

bool ModelReaderCur::readGeometryOf(const QDomElement& element, BASE::Node& node) {
    const QDomElement child = element.firstChildElement("Geometry");
    if (child.isNull()) return true;
    const SmartPtr<Geometry> geometry = readGeometry(child);
    node.setGeometry(geometry);
    return geometry != nullptr;
}

SmartPtr<Geometry> ModelReaderCur::readGeometry(const QDomElement& element) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<Geometry>(element, "Found a geometry with the given name."))
        return *known ? copyGeometry(*known) : nullptr;

    const SmartPtr<Geometry> geometry = new Geometry;
    readName(element, geometry);
    const QDomElement shadowCaster = element.firstChildElement("ShadowCaster");
    geometry->setShadowCaster(!shadowCaster.isNull() && readBool(shadowCaster));
    if (!readMesh(element, *geometry)) return discard(geometry);

    for (const QDomElement& child : listedElements(element, "MaterialLayers", "MaterialLayer")) {
        const SmartPtr<BASE::MaterialLayer> layer = readMaterialLayer(child);
        if (!layer) return discard(geometry);
        geometry->addMaterialLayer(layer);
    }
    for (const QDomElement& child : listedElements(element, "Geometries", "Geometry"))
        if (const SmartPtr<Geometry> part = readGeometry(child)) {
            geometry->addChildGeometry(part);
            part->setParentGeometry(geometry.get());
        }
    logStatus("Read the geometry successfully.");
    return geometry;
}

SmartPtr<Geometry> ModelReaderCur::copyGeometry(const SmartPtr<Geometry>& geometry) {
    if (m_copied <= MOST_COPIED) m_copied += weightOf(*geometry);
    if (m_copied > MOST_COPIED) return refuse("Too many geometries repeat a name.");
    return geometry->createCopy();
}

bool ModelReaderCur::readMesh(const QDomElement& element, Geometry& geometry) {
    std::vector<BASE::Vertex> vertices;
    std::vector<BASE::Triangle> triangles;
    if (!readVertices(element.firstChildElement("Vertices"), vertices) ||
        !readTriangles(element.firstChildElement("Faces"), triangles)) {
        logError("The lists of numbers of a geometry don't fit together.");
        return false;
    }
    geometry.getVertexDataRef().setVertices(vertices);
    setTriangles(geometry, std::move(triangles));
    return true;
}

void ModelReaderCur::setTriangles(Geometry& geometry, std::vector<BASE::Triangle> triangles) {
    const unsigned int numVertices = geometry.getVertexDataRef().getNumVertices();
    const auto end = std::remove_if(triangles.begin(), triangles.end(), [&](const BASE::Triangle& triangle) {
        return std::max({triangle[0], triangle[1], triangle[2]}) >= numVertices;
    });
    if (end != triangles.end()) logError("A geometry has faces with vertices that don't exist.");
    triangles.erase(end, triangles.end());
    geometry.getTriangleDataRef().setTriangles(triangles);
}

SmartPtr<BASE::MaterialLayer> ModelReaderCur::readMaterialLayer(const QDomElement& element) {
    if (!isPresent(element)) return nullptr;

    const SmartPtr<BASE::MaterialLayer> layer = new BASE::MaterialLayer;
    readName(element, layer);
    layer->setTextureCoordinateIndex(element.attribute("index").toUInt());
    if (const QDomElement child = element.firstChildElement("Material"); !child.isNull()) {
        SmartPtr<BASE::Material> material;
        readMaterial(child, material);
        layer->setMaterial(material);
    } else if (!element.firstChildElement().isNull()) {
        ++m_numLeftOut; // something else stands in its place
    }
    logStatus("Read material layer successfully.");
    return layer;
}

void ModelReaderCur::readMaterial(const QDomElement& element, SmartPtr<BASE::Material>& material) {
    if (!isPresent(element)) {
        material = nullptr;
        return;
    }
    if (!material) material = new BASE::Material;
    if (!MaterialFiles::isReference(element)) {
        readInlineMaterial(element, material);
        return brightenStandard(*material);
    }

    if (element.hasAttribute("name")) showProgress(element.attribute("name"));
    Log* const log = LogManager::getInstance()->getActiveLog();
    if (!m_materialFiles.read(element, material, log)) m_blankMaterials.insert(element.attribute("filename"));
}

void ModelReaderCur::readInlineMaterial(const QDomElement& element,
                                        const SmartPtr<BASE::Material>& material) {
    MaterialReader(element, false).readMaterial(material, false);
}

SmartPtr<BASE::Texture> ModelReaderCur::readTexture(const QDomElement& element) {
    if (!isPresent(element)) return nullptr;

    const SmartPtr<BASE::Texture> texture = new BASE::Texture;
    BaseXMLReader::readName(element, texture);
    MaterialReader::readProperties(element, *texture, LogManager::getInstance()->getActiveLog());
    const QString fileName = toLowerFileName(element.firstChildElement("FileName").text());
    texture->setFileName(QFile::encodeName(fileName).toStdString());
    logStatus("Read Texture successfully.");
    return texture;
}

} // namespace Brenlix::WORKBENCH
