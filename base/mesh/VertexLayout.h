#pragma once

#include "base/mesh/Vertex.h"

namespace Brenlix::BASE {

/// What every vertex of a mesh carries, and at which of its components each value starts.
struct VertexLayout {
    VertexLayout() = default;
    explicit VertexLayout(const Vertex& vertex)
        : hasNormal(vertex.hasNormal()), hasColor(vertex.hasColor()), numTexCoords(vertex.getNumTexCoords()) {
    }

    bool operator==(const VertexLayout& other) const {
        return hasNormal == other.hasNormal && hasColor == other.hasColor &&
               numTexCoords == other.numTexCoords;
    }

    static constexpr unsigned int POINT = 0;
    static constexpr unsigned int NORMAL = 3;
    unsigned int color() const { return hasNormal ? 6 : 3; }
    unsigned int texCoord(unsigned int set) const { return color() + (hasColor ? 4 : 0) + 2 * set; }

    bool hasNormal = false;
    bool hasColor = false;
    unsigned int numTexCoords = 0;
};

} // namespace Brenlix::BASE
