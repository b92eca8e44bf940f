#pragma once

#include "base/materials/MaterialLayer.h"
#include "base/math/Matrix4x4.h"
#include "base/mesh/DataArrayListener.h"
#include "base/mesh/LineDataRef.h"
#include "base/mesh/TriangleDataRef.h"
#include "base/mesh/VertexDataRef.h"
#include "base/registry/AttributedBaseObject.h"
#include "base/registry/Lifetime.h"

#include <string>
#include <vector>

namespace Brenlix::BASE {

class Node;

/// A mesh of the scene: vertices, triangles and lines, the materials that it wears, and child geometries.
///
/// Bounds are axis-aligned, computed when somebody asks, and include the children's. Only vertices give
/// bounds: a geometry without any has none, whatever its children hold.
///
/// Copies share their mesh until one of them changes; any number of threads may copy one geometry at the
/// same time.
class Geometry : public AttributedBaseObject, public DataArrayListener {
    BRENLIX_OBJECT
public:
    explicit Geometry(Geometry* parentGeometry = nullptr);
    Geometry(const Geometry& source); ///< with copies of the children and the layers; without parents
    SmartPtr<Geometry> createCopy() const { return new Geometry(*this); }
    /// Keeps its own parents, id and name.
    Geometry& operator=(const Geometry& source);

    /// Empties the geometry, its children and its layers, and takes it from its node, which may have been its
    /// last holder. Attributes stay.
    void clear() override;

    VertexDataRef getVertexDataRef() { return m_vertices.getVertexDataRef(); }
    TriangleDataRef getTriangleDataRef() { return m_triangles.getTriangleDataRef(); }
    LineDataRef getLineDataRef() { return m_lines.getLineDataRef(); }

    /// (0, 0, 0) for a geometry without vertices.
    Vector3 getMin();
    Vector3 getMax();
    /// The bounds of the box as `matrix` turns it; the minimum is infinite when there are no vertices, and
    /// the maximum minus infinite.
    void getTransformedMinMax(const Matrix4x4& matrix, Vector3& min, Vector3& max);
    /// The corners of the bounds as they were last computed, ordered like those of `boxCorner`.
    std::vector<Vertex> getBBVertices() const;

    /// Moves the mesh and the children.
    void transform(const Matrix4x4& matrix);

    unsigned int getNumAllTriangles() const; ///< with those of the children
    /// Judged by the first vertex and the first layer.
    bool hasTransparency() const;

    /// Gives vertices without normal or texture coordinates some, also those of the children.
    void checkGeometryIntegrity();
    const bool& isIntegrityChecked() const { return m_state.integrityChecked; } ///< false after every change
    void setIntegrityChecked(const bool& checked) { m_state.integrityChecked = checked; }

    const bool& isShadowCaster() const { return m_state.shadowCaster; }
    void setShadowCaster(const bool& caster) { m_state.shadowCaster = caster; }
    const bool& getShowLines() const { return m_state.showLines; }
    void setShowLines(const bool& show) { m_state.showLines = show; }

    // Children. None of these touches the child's own pointer to its parent: see `setParentGeometry`.
    void addChildGeometry(SmartPtr<Geometry> child); ///< null is ignored
    void setChildGeometries(const std::vector<SmartPtr<Geometry>>& children);
    SmartPtr<Geometry> getChildGeometry(const unsigned int& position) const; ///< or null
    const std::vector<SmartPtr<Geometry>>& getAllChildGeometries() const { return m_children; }
    unsigned int getNumChildGeometries() const { return static_cast<unsigned int>(m_children.size()); }
    bool hasChildGeometries() const { return !m_children.empty(); }
    bool removeChildGeometryById(const std::string& id);
    bool removeChildGeometryByName(const std::string& name);

    // Material layers. They are told apart by the texture coordinates that they use.
    /// Refuses a layer without material. The flag makes no difference.
    bool addMaterialLayer(SmartPtr<MaterialLayer> layer, const bool& = false);
    void setMaterialLayers(const std::vector<SmartPtr<MaterialLayer>>& layers);
    SmartPtr<MaterialLayer> getMaterialLayer(const unsigned int& textureCoordinateIndex) const; ///< or null
    bool layerExists(const unsigned int& textureCoordinateIndex) const;
    bool removeMaterialLayer(const unsigned int& textureCoordinateIndex);
    const std::vector<SmartPtr<MaterialLayer>>& getAllMaterialLayer() const { return m_layers; }
    unsigned int getNumMaterialLayer() const { return static_cast<unsigned int>(m_layers.size()); }
    /// Of the layer at a position in the list, or null.
    SmartPtr<Material> getMaterial(const unsigned int& position) const;

    /// The geometry whose bounds follow this one's; null when there is none any more.
    Geometry* getParentGeometry() const { return m_parentLifetime.isAlive() ? m_parentGeometry : nullptr; }
    void setParentGeometry(Geometry* parent);

    /// The node that shows this geometry; nodes set it themselves.
    Node* getParentNode() const { return m_parentNode; }
    bool setParentNode(Node* node);
    void clearParentNode() { m_parentNode = nullptr; }

protected:
    void calcMinMax();
    void setMinMaxCorrupt(); ///< also on all parents
    void onDataChanged() override;

private:
    friend class Node;

    /// Bits 0, 1 and 2 of the position, 0 to 7, tell whether x, y and z are those of the maximum.
    static Vector3 boxCorner(const Vector3& min, const Vector3& max, unsigned int position);

    /// What copies take over as it is.
    struct State {
        Vector3 min;
        Vector3 max;
        bool boundsOutdated = true;
        bool integrityChecked = false;
        bool shadowCaster = true;
        bool showLines = false;
    };

    bool hasBounds() const { return m_vertices.getNumVertices() > 0; }
    void copyParts(const Geometry& source);

    Node* m_parentNode = nullptr;
    Geometry* m_parentGeometry = nullptr;
    Lifetime::Stamp m_parentLifetime; ///< a parent may end before its children
    Lifetime m_lifetime;

    VertexData m_vertices;
    TriangleData m_triangles;
    LineData m_lines;
    std::vector<SmartPtr<Geometry>> m_children;
    std::vector<SmartPtr<MaterialLayer>> m_layers;
    State m_state;
};

} // namespace Brenlix::BASE
