#pragma once

#include "base/mesh/ElementStore.h"
#include "base/mesh/VertexLayout.h"

namespace Brenlix::BASE {

class VertexDataRef;

/// The vertices of a mesh. All of them carry the same things, and at most 255 texture coordinates each.
class VertexData : public ElementStore<VertexData, Vertex> {
public:
    bool hasNormal() const { return m_layout.hasNormal; }
    bool hasColor() const { return m_layout.hasColor; }
    unsigned char getNumTexCoords() const { return static_cast<unsigned char>(m_layout.numTexCoords); }

    /// Whether the vertex carries what the others carry.
    bool verifyVertexLayout(const Vertex& vertex) const { return fits(vertex); }

    unsigned int getNumVertices() const { return getNumElements(); }

    /// False when the vertex does not fit the others. The first one decides what all carry.
    bool addVertex(const Vertex& vertex) { return add(&vertex, 1); }
    /// Leaves no vertex when they do not fit together.
    void setVertices(const std::vector<Vertex>& vertices) { setAll(vertices); }
    Vertex getVertex(const unsigned int& index) const { return (*this)[index]; }
    std::vector<Vertex> getVertices() const { return getAll(); }

    VertexDataRef getVertexDataRef();

private:
    friend class ElementStore<VertexData, Vertex>;
    friend class VertexDataRef;

    void setLayout(const Vertex& vertex);
    bool fits(const Vertex& vertex) const;
    void pack(const Vertex& vertex, unsigned char* address);
    Vertex unpack(const unsigned char* address) const;

    VertexLayout m_layout;
};

} // namespace Brenlix::BASE

#include "base/mesh/VertexDataRef.h" // for those who call getVertexDataRef
