#pragma once

#include "base/math/Quaternion.h"
#include "base/scene/Geometry.h"
#include "base/scene/Pose.h"
#include "globals/Constants.h"
#include "globals/options/Lod.h"

#include <memory>
#include <optional>
#include <set>
#include <vector>

namespace Brenlix::BASE {

/// A place in the scene: moved, turned and stretched relative to its parent, with a geometry in two levels of
/// detail. The classes of the building are nodes besides being registered objects.
///
/// A node doesn't receive its parent's scaling unless it is told to. It then keeps its own size, and moves
/// along y by half the height that this costs its geometry.
///
/// Matrices and bounds are kept until something changes. A node is not told when the vertices of a geometry
/// change: call `refresh` then.
///
/// A node may be a child of several others. Its parent is the one that took it last, or none once any of them
/// has let it go.
class Node {
public:
    /// Level nodes are made by the node that they belong to.
    explicit Node(bool isLevelNode = false);
    Node(const Translation& translation, const Scaling& scaling, const Rotation& rotation,
         bool isLevelNode = false);
    virtual ~Node(); ///< its children stay, without a parent
    Node(const Node&) = delete;
    Node& operator=(const Node&) = delete;

    /// Back to a new node's state, except for visibility and axis order. Clears the children too, and their
    /// children, and leaves all of them detached.
    void clear();

    const Translation& getTranslation() const { return m_translation; }
    void setTranslation(const Translation& translation);
    const Rotation& getRotation() const { return m_rotation; }
    void setRotation(const Rotation& rotation);
    const Quaternion& getRotationQuaternion() const { return m_quaternion; }
    const Scaling& getScaling() const { return m_scaling; }
    void setScaling(const Scaling& scaling);
    void setOperationStatus(const Translation& translation, const Scaling& scaling, const Rotation& rotation);

    /// Relative to the parent's frame, in which its scaling may have to be undone.
    Translation getFullTranslation() const;
    Scaling getFullScaling() const;
    Rotation getFullRotation() const { return m_rotation; }

    const bool& getReceiveParentScaling() const { return m_receiveParentScaling; }
    /// Shows in matrices and bounds after the next change or `refresh`.
    void setReceiveParentScaling(const bool& receive) { m_receiveParentScaling = receive; }

    Matrix4x4 getNodeMatrix();  ///< from this node's frame to its parent's
    Matrix4x4 getWorldMatrix(); ///< from this node's frame to the world

    Pose getPose() const { return {m_parent, m_translation, m_rotation}; }
    Matrix4x4 getWorldMatrix(const Pose& pose) const; ///< as if it were there
    void refresh() { setMinMaxDirty(); }

    /// False for null, for level nodes, for a node that is a child already, and for one that this node lies
    /// below.
    bool attach(Node* child);
    bool detach(Node* child);
    Node* getParentNode() const { return m_parent; }

    // Level 1 is the geometry that counts: for bounds, and for all calls without a level.
    SmartPtr<Geometry> getGeometry() const { return getLodGeometry(FULL); }
    void setGeometry(SmartPtr<Geometry> geometry) { setLodGeometry(FULL, geometry); }
    void removeGeometry() { removeLodGeometry(FULL); }
    SmartPtr<Geometry> getLodGeometry(const E_Lod& level) const;
    void setLodGeometry(const E_Lod& level, SmartPtr<Geometry> geometry); ///< null changes nothing
    void removeLodGeometry(const E_Lod& level);

    /// The node that stands for a level's geometry, with this one as parent; null for other values.
    Node* getLodNode(const E_Lod& level) const;
    /// Shows one level and hides the other.
    void setLod(const E_Lod& level);
    const E_Lod& getLod() const { return m_lod; }
    const bool& getVisibility() const { return m_visible; }
    void setVisibility(const bool& visible) { m_visible = visible; }

    // Bounds of the geometry and of everything below this node. The minimum is infinite, and the maximum
    // minus infinite, when there is nothing to bound.
    Vector3 getMin(); ///< in this node's frame
    Vector3 getMax();
    Vector3 getNodeMin(); ///< in the parent's frame
    Vector3 getNodeMax();
    Vector3 getWorldMin();
    Vector3 getWorldMax();
    /// With `matrix` in place of this node's own. Extends `min` and `max`, or replaces them when this node
    /// has a geometry.
    void calculateMinMax(const Matrix4x4& matrix, Vector3& min, Vector3& max);

    /// How far the geometry's box lies above the middle of the parent's upper face, along the parent's y
    /// axis: its lowest corner, or the one nearest to that height.
    double getDistanceToParentWS(bool nearest);
    double getDistanceToParentWS(const Pose& pose, bool nearest) const; ///< as if it were there

protected:
    void calculateNodeMinMax(const Matrix4x4& matrix, Vector3& min, Vector3& max);
    void setParentNode(Node* parent);

    /// Forgets matrices and bounds of this node and of all below it, and the bounds of those above.
    void setMinMaxDirty();

private:
    struct Bounds {
        void extend(const Vector3& otherMin, const Vector3& otherMax) {
            min.setMinimum(otherMin);
            max.setMaximum(otherMax);
        }

        Vector3 min{FLOAT_INF, FLOAT_INF, FLOAT_INF};
        Vector3 max{FLOAT_NEG_INF, FLOAT_NEG_INF, FLOAT_NEG_INF};
    };

    /// What is computed from the rest when somebody asks.
    struct Cache {
        std::optional<Matrix4x4> nodeMatrix, worldMatrix;
        std::optional<Bounds> localBounds, nodeBounds, worldBounds;
    };
    template<typename T, typename Function>
    const T& cached(std::optional<T>& slot, Function compute);
    void noteCached();
    void forgetSubtree();
    void forgetBounds();
    void forgetBoundsUpwards();

    const Bounds& localBounds();
    const Bounds& nodeBounds();
    const Bounds& worldBounds();

    bool isBelow(const Node* other) const;
    /// Of a parent, the inverse of the scaling that this node doesn't receive.
    Scaling undoingFor(const Node* parent) const;
    Translation fullTranslationOn(const Node* parent, const Translation& translation) const;
    Matrix4x4 nodeMatrixOn(const Node* parent, const Translation& translation, const Quaternion& turn) const;
    double distanceTo(Node* parent, const Matrix4x4& worldMatrix, bool nearest) const;

    Translation m_translation;
    Scaling m_scaling;
    Rotation m_rotation;
    Quaternion m_quaternion; ///< the same as `m_rotation`
    bool m_receiveParentScaling = false;

    Node* m_parent = nullptr;
    std::set<Node*> m_children;
    std::set<Node*> m_listedBy; ///< all nodes that have this one as a child

    const bool m_isLevelNode;
    std::vector<std::unique_ptr<Node>> m_levelNodes; ///< empty on a level node
    SmartPtr<Geometry> m_geometry;                   ///< of a level node
    E_Lod m_lod = FULL;
    bool m_visible = true;

    Cache m_cache;
    bool m_nothingCached = true; ///< neither here nor in any node below
};

/// These throw an `Exception` when a node is null, or so flat that there is no way back from the world.
Vector3 transformNodeToWorldCoordinates(Node* node, const Vector3& point);
Vector3 transformWorldToNodeCoordinates(const Vector3& point, Node* node);
Vector3 transformNodeToNodeCoordinates(Node* source, Node* target, const Vector3& point);

} // namespace Brenlix::BASE
