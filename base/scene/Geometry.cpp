#include "base/scene/Geometry.h"

#include "base/scene/Node.h"
#include "globals/Constants.h"

#include <QObject>
#include <algorithm>
#include <cstdlib>
#include <ctime>
#include <utility>

namespace Brenlix::BASE {

namespace {

template<typename T>
SmartPtr<T> at(const std::vector<SmartPtr<T>>& list, unsigned int position) {
    return position < list.size() ? list[position] : nullptr;
}

template<typename List, typename Predicate>
bool removeFirst(List& list, Predicate predicate) {
    const auto found = std::find_if(list.begin(), list.end(), predicate);
    if (found == list.end()) return false;
    list.erase(found);
    return true;
}

template<typename T>
std::vector<SmartPtr<T>> withoutNulls(std::vector<SmartPtr<T>> list) {
    list.erase(std::remove(list.begin(), list.end(), nullptr), list.end());
    return list;
}

auto usesTextureCoordinates(unsigned int index) {
    return
        [index](const SmartPtr<MaterialLayer>& layer) { return layer->getTextureCoordinateIndex() == index; };
}

float randomTextureCoordinate() {
    return static_cast<float>(std::rand() % 100) / 100.0f;
}

} // namespace

// The record stands directly below `BaseObject`, unlike the class: tests by record depend on it.
const ClassRecord Geometry::ms_kRTTI("Geometry", &BaseObject::ms_kRTTI);

Geometry::Geometry(Geometry* parentGeometry) {
    m_vertices.setDataArrayListener(this);
    setParentGeometry(parentGeometry);
    registerAs(QObject::tr("Geometrie"));
}

Geometry::Geometry(const Geometry& source)
    : AttributedBaseObject(), DataArrayListener(), m_vertices(source.m_vertices),
      m_triangles(source.m_triangles), m_lines(source.m_lines), m_state(source.m_state) {
    m_vertices.setDataArrayListener(this);
    copyParts(source);
}

Geometry& Geometry::operator=(const Geometry& source) {
    m_vertices = source.m_vertices;
    m_triangles = source.m_triangles;
    m_lines = source.m_lines;
    m_state = source.m_state;
    copyParts(source);
    return *this;
}

void Geometry::copyParts(const Geometry& source) {
    std::vector<SmartPtr<Geometry>> children;
    for (const SmartPtr<Geometry>& child : source.m_children)
        children.push_back(child->createCopy());
    m_children = children;
    for (const SmartPtr<Geometry>& child : m_children)
        child->setParentGeometry(this);

    std::vector<SmartPtr<MaterialLayer>> layers;
    for (const SmartPtr<MaterialLayer>& layer : source.m_layers)
        layers.push_back(layer->createCopy());
    m_layers = layers;

    setAttributeGroups(source.getAllAttributeGroups());
}

void Geometry::clear() {
    m_vertices.clear();
    m_triangles.clear();
    m_lines.clear();
    setMinMaxCorrupt();
    setParentGeometry(nullptr);
    m_state = State();

    for (const SmartPtr<Geometry>& child : m_children)
        child->clear();
    m_children.clear();
    for (const SmartPtr<MaterialLayer>& layer : m_layers)
        if (layer->getRefCount() == 1) layer->clear(); // copies of a model wear the same ones
    m_layers.clear();

    // Last: the node may be the only holder.
    Node* const node = std::exchange(m_parentNode, nullptr);
    if (node && node->getGeometry() == this) node->removeGeometry();
}

Vector3 Geometry::getMin() {
    if (m_state.boundsOutdated) calcMinMax();
    return m_state.min;
}

Vector3 Geometry::getMax() {
    if (m_state.boundsOutdated) calcMinMax();
    return m_state.max;
}

void Geometry::calcMinMax() {
    Vector3& min = m_state.min;
    Vector3& max = m_state.max;
    m_state.boundsOutdated = false;
    min = max = Vector3();
    if (!hasBounds()) return;

    const VertexDataRef vertices = getVertexDataRef();
    min = max = vertices.getVertexRef(0).getPoint();
    for (unsigned int i = 1; i < vertices.getNumVertices(); ++i) {
        const Vector3 point = vertices.getVertexRef(i).getPoint();
        min.setMinimum(point);
        max.setMaximum(point);
    }
    for (const SmartPtr<Geometry>& child : m_children) {
        // Asked even when it has no bounds: an outdated child would not report its next change.
        const Vector3 childMin = child->getMin();
        if (!child->hasBounds()) continue;
        min.setMinimum(childMin);
        max.setMaximum(child->getMax());
    }
}

Vector3 Geometry::boxCorner(const Vector3& min, const Vector3& max, unsigned int position) {
    return Vector3((position & 1 ? max : min).x(), (position & 2 ? max : min).y(),
                   (position & 4 ? max : min).z());
}

std::vector<Vertex> Geometry::getBBVertices() const {
    std::vector<Vertex> corners;
    for (unsigned int i = 0; i < 8; ++i)
        corners.emplace_back(boxCorner(m_state.min, m_state.max, i));
    return corners;
}

void Geometry::getTransformedMinMax(const Matrix4x4& matrix, Vector3& min, Vector3& max) {
    min = Vector3(FLOAT_INF, FLOAT_INF, FLOAT_INF);
    max = min.negated();
    if (!hasBounds()) return;

    if (m_state.boundsOutdated) calcMinMax();
    for (unsigned int i = 0; i < 8; ++i) {
        const Vector3 point = matrix * boxCorner(m_state.min, m_state.max, i);
        min.setMinimum(point);
        max.setMaximum(point);
    }
    for (const SmartPtr<Geometry>& child : m_children) {
        Vector3 childMin, childMax;
        child->getTransformedMinMax(matrix, childMin, childMax);
        min.setMinimum(childMin);
        max.setMaximum(childMax);
    }
}

void Geometry::setMinMaxCorrupt() {
    // Above an outdated geometry all are.
    for (Geometry* geometry = this; geometry && !geometry->m_state.boundsOutdated;
         geometry = geometry->getParentGeometry())
        geometry->m_state.boundsOutdated = true;
}

void Geometry::onDataChanged() {
    m_state.integrityChecked = false;
    setMinMaxCorrupt();
}

void Geometry::transform(const Matrix4x4& matrix) {
    const Matrix4x4 normalMatrix = matrix.normalMatrix4x4();
    const auto turned = [&normalMatrix](const Vector3& normal) {
        return (normalMatrix * normal).normalized();
    };

    const VertexDataRef vertices = getVertexDataRef();
    for (unsigned int i = 0; i < vertices.getNumVertices(); ++i) {
        VertexRef vertex = vertices.getVertexRef(i);
        vertex.setPoint(matrix * vertex.getPoint());
        if (vertex.hasNormal()) vertex.setNormal(turned(vertex.getNormal()));
    }
    const TriangleDataRef triangles = getTriangleDataRef();
    for (unsigned int i = 0; i < triangles.getNumTriangles() && m_triangles.hasNormal(); ++i) {
        TriangleRef triangle = triangles.getTriangleRef(i);
        triangle.setNormal(turned(triangle.getNormal()));
    }
    for (const SmartPtr<Geometry>& child : m_children)
        child->transform(matrix);
    setMinMaxCorrupt();
}

unsigned int Geometry::getNumAllTriangles() const {
    unsigned int count = m_triangles.getNumTriangles();
    for (const SmartPtr<Geometry>& child : m_children)
        count += child->getNumAllTriangles();
    return count;
}

bool Geometry::hasTransparency() const {
    if (!hasBounds()) return false;
    if (m_vertices.hasColor() && m_vertices[0].getColor().alphaF() < 1.0f) return true;
    const SmartPtr<Material> material = getMaterial(0);
    if (!material) return false;
    return material->getDiffuseColor().alphaF() < 1.0f ||
           (material->getTransparencyTexture() && material->getTransparencyFactor() > 0.0);
}

void Geometry::checkGeometryIntegrity() {
    if (hasBounds() && (!m_vertices.hasNormal() || m_vertices.getNumTexCoords() == 0)) {
        std::srand(static_cast<unsigned int>(std::time(nullptr)));
        std::vector<Vertex> vertices = m_vertices.getVertices();
        for (Vertex& vertex : vertices) {
            if (!vertex.hasNormal()) vertex.setNormal(Vector3(0, 0, 1));
            if (vertex.getNumTexCoords() > 0) continue;
            const float u = randomTextureCoordinate();
            vertex.addTexCoord(Vector2(u, randomTextureCoordinate()));
        }
        m_vertices.setVertices(vertices);
    }
    for (const SmartPtr<Geometry>& child : m_children)
        child->checkGeometryIntegrity();
    m_state.integrityChecked = true;
}

void Geometry::addChildGeometry(SmartPtr<Geometry> child) {
    if (!child) return;
    m_children.push_back(child);
    setMinMaxCorrupt();
}

void Geometry::setChildGeometries(const std::vector<SmartPtr<Geometry>>& children) {
    m_children = withoutNulls(children);
    setMinMaxCorrupt();
}

SmartPtr<Geometry> Geometry::getChildGeometry(const unsigned int& position) const {
    return at(m_children, position);
}

bool Geometry::removeChildGeometryById(const std::string& id) {
    if (!removeFirst(m_children, [&id](const auto& child) { return child->getObjectId() == id; }))
        return false;
    setMinMaxCorrupt();
    return true;
}

bool Geometry::removeChildGeometryByName(const std::string& name) {
    if (!removeFirst(m_children, [&name](const auto& child) { return child->getName() == name; }))
        return false;
    setMinMaxCorrupt();
    return true;
}

bool Geometry::addMaterialLayer(SmartPtr<MaterialLayer> layer, const bool&) {
    if (!layer || !layer->getMaterial()) return false;
    m_layers.push_back(layer);
    return true;
}

void Geometry::setMaterialLayers(const std::vector<SmartPtr<MaterialLayer>>& layers) {
    m_layers = withoutNulls(layers);
}

SmartPtr<MaterialLayer> Geometry::getMaterialLayer(const unsigned int& textureCoordinateIndex) const {
    const auto found =
        std::find_if(m_layers.begin(), m_layers.end(), usesTextureCoordinates(textureCoordinateIndex));
    return found == m_layers.end() ? nullptr : *found;
}

bool Geometry::layerExists(const unsigned int& textureCoordinateIndex) const {
    return getMaterialLayer(textureCoordinateIndex) != nullptr;
}

bool Geometry::removeMaterialLayer(const unsigned int& textureCoordinateIndex) {
    return removeFirst(m_layers, usesTextureCoordinates(textureCoordinateIndex));
}

SmartPtr<Material> Geometry::getMaterial(const unsigned int& position) const {
    const SmartPtr<MaterialLayer> layer = at(m_layers, position);
    return layer ? layer->getMaterial() : nullptr;
}

void Geometry::setParentGeometry(Geometry* parent) {
    m_parentGeometry = parent;
    m_parentLifetime = parent ? parent->m_lifetime.stamp() : Lifetime::Stamp();
    if (parent) parent->setMinMaxCorrupt();
}

bool Geometry::setParentNode(Node* node) {
    m_parentNode = node;
    return true;
}

} // namespace Brenlix::BASE
