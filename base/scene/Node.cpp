#include "base/scene/Node.h"

#include "globals/Exception.h"

#include <algorithm>
#include <cmath>

namespace Brenlix::BASE {

namespace {

/// The inverse of a parent's scale factor, which may be close to 0.
double undone(double factor) {
    constexpr double SMALLEST_FACTOR = 1e-5;
    return 1.0 / std::copysign(std::max(std::abs(factor), SMALLEST_FACTOR), factor);
}

Scaling undone(const Scaling& scaling) {
    return {undone(scaling.xScale()), undone(scaling.yScale()), undone(scaling.zScale())};
}

float heightOf(const SmartPtr<Geometry>& geometry) {
    return geometry ? geometry->getMax().y() - geometry->getMin().y() : 0.0f;
}

} // namespace

Node::Node(bool isLevelNode) : m_quaternion(m_rotation), m_isLevelNode(isLevelNode) {
    if (isLevelNode) return;
    for (int level = 0; level < 2; ++level) {
        m_levelNodes.push_back(std::make_unique<Node>(true));
        m_levelNodes.back()->m_parent = this;
    }
}

Node::Node(const Translation& translation, const Scaling& scaling, const Rotation& rotation, bool isLevelNode)
    : Node(isLevelNode) {
    setOperationStatus(translation, scaling, rotation);
}

Node::~Node() {
    while (!m_listedBy.empty())
        (*m_listedBy.begin())->detach(this);
    removeGeometry();
    while (!m_children.empty())
        detach(*m_children.begin());
}

void Node::clear() {
    setOperationStatus(Translation(), Scaling(), Rotation(m_rotation.getAxisOrder(), 0, 0, 0));
    m_receiveParentScaling = false;
    removeLodGeometry(FULL);
    removeLodGeometry(LOD_MIN_CUBE);
    while (!m_children.empty()) {
        Node* const child = *m_children.begin();
        child->clear();
        detach(child);
    }
    setLod(FULL);
}

void Node::setTranslation(const Translation& translation) {
    m_translation = translation;
    setMinMaxDirty();
}

void Node::setScaling(const Scaling& scaling) {
    m_scaling = scaling;
    setMinMaxDirty();
}

void Node::setRotation(const Rotation& rotation) {
    m_rotation = rotation;
    m_quaternion = Quaternion(rotation);
    setMinMaxDirty();
}

void Node::setOperationStatus(const Translation& translation, const Scaling& scaling,
                              const Rotation& rotation) {
    m_translation = translation;
    m_scaling = scaling;
    setRotation(rotation);
}

Scaling Node::undoingFor(const Node* parent) const {
    return parent && !m_isLevelNode && !m_receiveParentScaling ? undone(parent->m_scaling) : Scaling();
}

Scaling Node::getFullScaling() const {
    const Scaling undoing = undoingFor(m_parent);
    return Scaling(m_scaling.xScale() * undoing.xScale(), m_scaling.yScale() * undoing.yScale(),
                   m_scaling.zScale() * undoing.zScale());
}

Translation Node::getFullTranslation() const {
    return fullTranslationOn(m_parent, m_translation);
}

Translation Node::fullTranslationOn(const Node* parent, const Translation& translation) const {
    const double present = m_scaling.yScale(), full = present * undoingFor(parent).yScale();
    if (present == full) return translation;
    return translation - Translation(0, heightOf(getGeometry()) * (present - full) / 2, 0);
}

template<typename T, typename Function>
const T& Node::cached(std::optional<T>& slot, Function compute) {
    if (!slot) {
        slot = compute();
        noteCached();
    }
    return *slot;
}

void Node::noteCached() {
    if (!m_nothingCached) return;
    m_nothingCached = false;
    for (Node* node : m_listedBy)
        node->noteCached();
}

void Node::forgetSubtree() {
    if (m_nothingCached) return;
    m_nothingCached = true;
    m_cache.nodeMatrix.reset();
    m_cache.worldMatrix.reset();
    forgetBounds();
    for (Node* child : m_children)
        child->forgetSubtree();
}

void Node::forgetBounds() {
    m_cache.localBounds.reset();
    m_cache.nodeBounds.reset();
    m_cache.worldBounds.reset();
}

void Node::forgetBoundsUpwards() {
    for (Node* node = this; node; node = node->m_parent)
        node->forgetBounds();
}

void Node::setMinMaxDirty() {
    forgetSubtree();
    forgetBoundsUpwards();
}

Matrix4x4 Node::getNodeMatrix() {
    return cached(m_cache.nodeMatrix, [this] { return nodeMatrixOn(m_parent, m_translation, m_quaternion); });
}

Matrix4x4 Node::nodeMatrixOn(const Node* parent, const Translation& translation,
                             const Quaternion& turn) const {
    // The parent stretches along its own axes, whichever way this node is turned. The renderer does without
    // this order: it multiplies the full scalings from node to node, past all rotations.
    return Matrix4x4(fullTranslationOn(parent, translation)) * Matrix4x4(undoingFor(parent)) *
           turn.toMatrix4x4() * Matrix4x4(m_scaling);
}

Matrix4x4 Node::getWorldMatrix(const Pose& pose) const {
    const Matrix4x4 matrix = nodeMatrixOn(pose.parent, pose.translation, Quaternion(pose.rotation));
    return pose.parent ? pose.parent->getWorldMatrix() * matrix : matrix;
}

Matrix4x4 Node::getWorldMatrix() {
    const auto compute = [this] {
        return m_parent ? m_parent->getWorldMatrix() * getNodeMatrix() : getNodeMatrix();
    };
    // A level node is not told when its parent moves.
    return m_isLevelNode ? compute() : cached(m_cache.worldMatrix, compute);
}

bool Node::attach(Node* child) {
    if (!child || child->m_isLevelNode || child == this || isBelow(child)) return false;
    if (!m_children.insert(child).second) return false;
    child->m_listedBy.insert(this);
    child->setParentNode(this);
    return true;
}

bool Node::detach(Node* child) {
    if (!child || !m_children.erase(child)) return false;
    child->m_listedBy.erase(this);
    child->setParentNode(nullptr);
    forgetBoundsUpwards();
    return true;
}

void Node::setParentNode(Node* parent) {
    m_parent = parent;
    setMinMaxDirty();
}

bool Node::isBelow(const Node* other) const {
    return std::any_of(m_listedBy.begin(), m_listedBy.end(),
                       [other](const Node* node) { return node == other || node->isBelow(other); });
}

Node* Node::getLodNode(const E_Lod& level) const {
    const bool exists = level >= FULL && static_cast<size_t>(level) <= m_levelNodes.size();
    return exists ? m_levelNodes[level - FULL].get() : nullptr;
}

SmartPtr<Geometry> Node::getLodGeometry(const E_Lod& level) const {
    const Node* const node = getLodNode(level);
    return node ? node->m_geometry : nullptr;
}

void Node::setLodGeometry(const E_Lod& level, SmartPtr<Geometry> geometry) {
    Node* const node = getLodNode(level);
    if (!node || !geometry) return;
    removeLodGeometry(level);
    node->m_geometry = geometry;
    if (level != FULL) return;
    geometry->setParentNode(this);
    setMinMaxDirty();
}

void Node::removeLodGeometry(const E_Lod& level) {
    const SmartPtr<Geometry> geometry = getLodGeometry(level);
    if (!geometry) return;
    getLodNode(level)->m_geometry = nullptr;
    if (level != FULL) return;
    if (geometry->getParentNode() == this) geometry->clearParentNode();
    setMinMaxDirty();
}

void Node::setLod(const E_Lod& level) {
    m_lod = level;
    for (const E_Lod each : {FULL, LOD_MIN_CUBE})
        if (Node* const node = getLodNode(each)) node->setVisibility(each == level);
}

Vector3 Node::getMin() {
    return localBounds().min;
}
Vector3 Node::getMax() {
    return localBounds().max;
}
Vector3 Node::getNodeMin() {
    return nodeBounds().min;
}
Vector3 Node::getNodeMax() {
    return nodeBounds().max;
}
Vector3 Node::getWorldMin() {
    return worldBounds().min;
}
Vector3 Node::getWorldMax() {
    return worldBounds().max;
}

const Node::Bounds& Node::localBounds() {
    return cached(m_cache.localBounds, [this] {
        Bounds bounds;
        for (Node* child : m_children)
            bounds.extend(child->getNodeMin(), child->getNodeMax());
        // A geometry without vertices counts as a point at the origin, but only when there is nothing else.
        const SmartPtr<Geometry> geometry = getGeometry();
        const bool nothingElse = bounds.min.x() > bounds.max.x();
        if (geometry && (nothingElse || geometry->getVertexDataRef().getNumVertices() > 0))
            bounds.extend(geometry->getMin(), geometry->getMax());
        return bounds;
    });
}

const Node::Bounds& Node::nodeBounds() {
    return cached(m_cache.nodeBounds, [this] {
        Bounds bounds;
        calculateNodeMinMax(Matrix4x4::IDENTITY, bounds.min, bounds.max);
        return bounds;
    });
}

const Node::Bounds& Node::worldBounds() {
    return cached(m_cache.worldBounds, [this] {
        Bounds bounds;
        if (const SmartPtr<Geometry> geometry = getGeometry())
            geometry->getTransformedMinMax(getWorldMatrix(), bounds.min, bounds.max);
        for (Node* child : m_children)
            bounds.extend(child->getWorldMin(), child->getWorldMax());
        return bounds;
    });
}

void Node::calculateMinMax(const Matrix4x4& matrix, Vector3& min, Vector3& max) {
    if (const SmartPtr<Geometry> geometry = getGeometry()) geometry->getTransformedMinMax(matrix, min, max);
    for (Node* child : m_children) {
        Bounds bounds;
        child->calculateNodeMinMax(matrix, bounds.min, bounds.max);
        min.setMinimum(bounds.min);
        max.setMaximum(bounds.max);
    }
}

void Node::calculateNodeMinMax(const Matrix4x4& matrix, Vector3& min, Vector3& max) {
    calculateMinMax(matrix * getNodeMatrix(), min, max);
}

double Node::getDistanceToParentWS(bool nearest) {
    return distanceTo(m_parent, getWorldMatrix(), nearest);
}

double Node::getDistanceToParentWS(const Pose& pose, bool nearest) const {
    return distanceTo(pose.parent, getWorldMatrix(pose), nearest);
}

double Node::distanceTo(Node* parent, const Matrix4x4& worldMatrix, bool nearest) const {
    const SmartPtr<Geometry> geometry = getGeometry();
    if (!parent || !geometry) return 0.0;

    const Matrix4x4 toParent = parent->getWorldMatrix().inverted() * worldMatrix;
    const double upperFace = heightOf(parent->getGeometry()) / 2;
    double result = DOUBLE_INF;
    for (unsigned int i = 0; i < 8; ++i) {
        const Vector3 corner = Geometry::boxCorner(geometry->getMin(), geometry->getMax(), i);
        const double distance = (toParent * corner).y() - upperFace;
        if (nearest ? std::abs(distance) < std::abs(result) : distance < result) result = distance;
    }
    return result * parent->getScaling().yScale();
}

Vector3 transformNodeToWorldCoordinates(Node* node, const Vector3& point) {
    if (!node) throw Exception(E_ET_UNEXPECTED_VALUE, "Node is NULL", false);
    return node->getWorldMatrix() * point;
}

Vector3 transformWorldToNodeCoordinates(const Vector3& point, Node* node) {
    if (!node) throw Exception(E_ET_UNEXPECTED_VALUE, "Node is NULL", false);
    Matrix4x4 matrix = node->getWorldMatrix();
    if (!matrix.invert()) throw Exception(E_ET_CALCULATION, "Could not invert the node matrix.", false);
    return matrix * point;
}

Vector3 transformNodeToNodeCoordinates(Node* source, Node* target, const Vector3& point) {
    if (!source || !target) throw Exception(E_ET_UNEXPECTED_VALUE, "Node is NULL", false);
    return transformWorldToNodeCoordinates(transformNodeToWorldCoordinates(source, point), target);
}

} // namespace Brenlix::BASE
