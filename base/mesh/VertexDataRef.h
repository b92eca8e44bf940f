#pragma once

#include "base/mesh/ElementDataRef.h"
#include "base/mesh/VertexData.h"
#include "base/mesh/VertexRef.h"

namespace Brenlix::BASE {

/// A handle on the vertices of a geometry; see `DataArrayRef` and `VertexData`.
class VertexDataRef : public ElementDataRef<VertexDataRef, VertexData, Vertex> {
public:
    unsigned int getNumVertices() const { return store().getNumVertices(); }
    void addVertex(const Vertex& vertex) { store().addVertex(vertex); }
    Vertex getVertex(const unsigned int& index) const { return store().getVertex(index); }
    std::vector<Vertex> getVertices() const { return store().getVertices(); }
    void setVertices(const std::vector<Vertex>& vertices) { store().setVertices(vertices); }

    /// The index is not checked.
    VertexRef getVertexRef(const unsigned int& index) const {
        return VertexRef(m_array, index, store().m_layout);
    }

private:
    friend class VertexData;
    using ElementDataRef::ElementDataRef;
};

} // namespace Brenlix::BASE
