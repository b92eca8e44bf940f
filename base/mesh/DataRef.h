#pragma once

#include "base/mesh/DataArray.h"

namespace Brenlix::BASE {

/// Refers to one element of a `DataArray`, and stays with it when the array grows or stops sharing its bytes.
///
/// It becomes invalid when the array is cleared or destroyed; then it equals nothing, not even itself, and
/// must not be read or written.
class DataRef {
public:
    bool operator==(const DataRef& other) const {
        return isValid() && other.isValid() && m_index == other.m_index && m_array == other.m_array;
    }
    bool operator!=(const DataRef& other) const { return !(*this == other); }

protected:
    DataRef(DataArray* array, const unsigned int& index)
        : m_array(array), m_index(index), m_replacement(array->m_numReplacements),
          m_arrayLifetime(array->m_lifetime.stamp()) {}

    template<typename Value>
    Value get(const unsigned int& component) const {
        return m_array->read<Value>(m_array->getElementPtr(m_index), component);
    }
    template<typename Value>
    void set(const unsigned int& component, const Value& value) {
        suggestDataManipulation();
        m_array->write(value, m_array->getElementPtr(m_index), component);
    }

    /// Gives the array bytes of its own and tells its listener; comes before every write.
    void suggestDataManipulation() {
        m_array->acquireOwnDataContext();
        m_array->informOnDataChangeListener();
    }

    DataArray* m_array;

private:
    bool isValid() const { return m_arrayLifetime.isAlive() && m_replacement == m_array->m_numReplacements; }

    unsigned int m_index;
    unsigned int m_replacement; ///< the one that brought the element
    Lifetime::Stamp m_arrayLifetime;
};

} // namespace Brenlix::BASE
