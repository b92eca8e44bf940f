#pragma once

#include <algorithm>
#include <vector>

namespace Brenlix::CONVERSION {

/// A set of a few elements, searched one by one and kept in the order of their arrival.
template<typename T>
class SmallSet {
public:
    bool Exists(const T& element) const { return std::find(begin(), end(), element) != end(); }

    /// False when it is there already.
    bool Insert(const T& element) {
        if (Exists(element)) return false;
        m_elements.push_back(element);
        return true;
    }

    /// False when it is not there.
    bool Remove(const T& element) {
        const auto found = std::find(begin(), end(), element);
        if (found == end()) return false;
        m_elements.erase(found);
        return true;
    }

    int GetSize() const { return static_cast<int>(m_elements.size()); }
    const T& operator[](int index) const { return m_elements[index]; }
    auto begin() const { return m_elements.begin(); }
    auto end() const { return m_elements.end(); }

private:
    std::vector<T> m_elements;
};

} // namespace Brenlix::CONVERSION
