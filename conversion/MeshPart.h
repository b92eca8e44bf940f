#pragma once

#include "base/math/Vector2.h"
#include "base/math/Vector3.h"

#include <array>
#include <cstdint>
#include <vector>

namespace Brenlix::CONVERSION {

/// The triangles of a mesh that wear one material, in the frame of their file. Equal corners share a vertex.
class MeshPart {
public:
    struct Corner {
        BASE::Vector3 point;
        BASE::Vector3 normal;   ///< of any length; without one the triangle's own is taken
        BASE::Vector2 texCoord; ///< as files have it: v grows towards the top of the image
    };
    using Corners = std::array<Corner, 3>; ///< counter-clockwise, seen from the front
    using Vertices = std::array<std::uint32_t, 3>;

    /// Answers the vertices of the corners. It tries those of `likely` first, and is faster where they fit.
    Vertices addTriangle(Corners corners, const Vertices& likely = {});

    const std::vector<Corner>& vertices() const { return m_vertices; }
    const std::vector<std::uint32_t>& indices() const { return m_indices; } ///< three for each triangle

private:
    std::uint32_t vertexFor(const Corner& corner, std::uint32_t likely);
    std::uint32_t& slotOf(const Corner& corner);

    std::vector<Corner> m_vertices;
    std::vector<std::uint32_t> m_indices;
    std::vector<std::uint32_t> m_slots; ///< a hash table of the vertices, at most half full
};

/// The direction with length 1, however short it is given; the zero vector when there is none.
BASE::Vector3 directionOf(double x, double y, double z);

/// Of length 1; the zero vector for a triangle without area.
BASE::Vector3 faceNormal(const BASE::Vector3& a, const BASE::Vector3& b, const BASE::Vector3& c);

} // namespace Brenlix::CONVERSION
