#include "conversion/MeshPart.h"

#include <QHash>
#include <cstring>

namespace Brenlix::CONVERSION {

namespace {

constexpr std::uint32_t FREE = UINT32_MAX;
constexpr size_t FIRST_TABLE_SIZE = 16; ///< it doubles, so it is always a power of two

static_assert(sizeof(MeshPart::Corner) == 8 * sizeof(float), "corners are compared as bytes");

bool areEqual(const MeshPart::Corner& a, const MeshPart::Corner& b) {
    return std::memcmp(&a, &b, sizeof a) == 0;
}

} // namespace

MeshPart::Vertices MeshPart::addTriangle(Corners corners, const Vertices& likely) {
    Vertices vertices;
    for (size_t k = 0; k < corners.size(); ++k) {
        Corner& corner = corners[k];
        if (!std::isnormal(corner.normal.squared()))
            corner.normal = faceNormal(corners[0].point, corners[1].point, corners[2].point);
        if (!std::isfinite(corner.texCoord.squared())) corner.texCoord = {};
        // Adding zero turns -0 into 0, whose bytes differ.
        vertices[k] = vertexFor({corner.point + BASE::Vector3(), corner.normal + BASE::Vector3(),
                                 corner.texCoord + BASE::Vector2()},
                                likely[k]);
    }
    m_indices.insert(m_indices.end(), vertices.begin(), vertices.end());
    return vertices;
}

std::uint32_t MeshPart::vertexFor(const Corner& corner, std::uint32_t likely) {
    if (likely < m_vertices.size() && areEqual(m_vertices[likely], corner)) return likely;
    if (2 * m_vertices.size() >= m_slots.size()) {
        m_slots.assign(std::max(FIRST_TABLE_SIZE, 2 * m_slots.size()), FREE);
        for (std::uint32_t i = 0; i < m_vertices.size(); ++i)
            slotOf(m_vertices[i]) = i;
    }
    std::uint32_t& slot = slotOf(corner);
    if (slot == FREE) {
        slot = static_cast<std::uint32_t>(m_vertices.size());
        m_vertices.push_back(corner);
    }
    return slot;
}

std::uint32_t& MeshPart::slotOf(const Corner& corner) {
    constexpr uint SEED = 1; // with a seed, Qt hashes by the processor's check sum
    const size_t mask = m_slots.size() - 1;
    size_t slot = qHashBits(&corner, sizeof corner, SEED) & mask;
    while (m_slots[slot] != FREE && !areEqual(m_vertices[m_slots[slot]], corner))
        slot = (slot + 1) & mask;
    return m_slots[slot];
}

BASE::Vector3 directionOf(double x, double y, double z) {
    const double length = std::sqrt(x * x + y * y + z * z);
    if (!std::isnormal(length)) return {};
    const double factor = 1.0 / length;
    return {float(x * factor), float(y * factor), float(z * factor)};
}

BASE::Vector3 faceNormal(const BASE::Vector3& a, const BASE::Vector3& b, const BASE::Vector3& c) {
    const BASE::Vector3 normal = (b - a).cross(c - a);
    return directionOf(normal.x(), normal.y(), normal.z());
}

} // namespace Brenlix::CONVERSION
