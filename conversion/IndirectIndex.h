#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

namespace Brenlix::CONVERSION {

/// A table of a fixed size that tells where the vertices of a source have been stored, for code that splits
/// vertices. Only `AlreadyStoredVertex` checks its index.
class IndirectIndex {
public:
    static constexpr std::uint32_t UNSET = 0xFFFFFFFF;

    explicit IndirectIndex(std::uint32_t size = 10000) : m_table(size, UNSET) {}

    bool AlreadyStoredVertex(std::uint32_t source) const {
        return source < m_table.size() && m_table[source] != UNSET;
    }
    std::uint32_t getVertexStorageIndex(std::uint32_t source) const { return m_table[source]; }
    void setVertexStorageIndex(std::uint32_t storage, std::uint32_t source) { m_table[source] = storage; }
    void Clear() { std::fill(m_table.begin(), m_table.end(), UNSET); }

private:
    std::vector<std::uint32_t> m_table;
};

} // namespace Brenlix::CONVERSION
