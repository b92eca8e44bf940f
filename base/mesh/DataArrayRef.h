#pragma once

#include "base/mesh/DataArray.h"

namespace Brenlix::BASE {

/// Streamed into a data handle, ends a fill: see `DataArrayRef::end`.
struct DataElementEnd {};

/// A handle on a whole `DataArray`, through which other libraries read and fill it.
///
/// It stays valid whatever happens to the data, until the array is destroyed. Then it equals nothing, not
/// even itself, and must not be used.
class DataArrayRef {
public:
    static constexpr DataElementEnd end{};

    virtual ~DataArrayRef() = default;

    virtual void clear() = 0; ///< removes all elements

    /// Gives back the room that the array took in advance while it was filled.
    void finalizeDataInitialisation() { m_array->shrinkData(); }

    /// What copies of the array share until one of them changes. It stays as it is for as long as it is held.
    SmartPtr<SmartObject> getContent() const { return m_array->m_content; }

    bool operator==(const DataArrayRef& other) const {
        return m_lifetime.isAlive() && other.m_lifetime.isAlive() && m_array == other.m_array;
    }
    bool operator!=(const DataArrayRef& other) const { return !(*this == other); }

protected:
    explicit DataArrayRef(DataArray* array) : m_array(array), m_lifetime(array->m_lifetime.stamp()) {}

    DataArray* m_array;

private:
    Lifetime::Stamp m_lifetime;
};

} // namespace Brenlix::BASE
