#pragma once

#include "base/math/Vector3.h"
#include "base/mesh/DataRef.h"

namespace Brenlix::BASE {

/// Reads and writes one stored triangle in place. A normal that it does not have reads as zero and is not
/// written.
class TriangleRef : public DataRef {
public:
    /// The corner, 0 to 2, is not checked.
    unsigned int getIndex(const unsigned int& corner) const { return get<unsigned int>(corner); }
    void setIndex(const unsigned int& corner, const unsigned int& index) { set(corner, index); }

    bool hasNormal() const { return m_hasNormal; }
    Vector3 getNormal() const { return m_hasNormal ? get<Vector3>(NORMAL) : Vector3(); }
    void setNormal(const Vector3& normal) {
        if (m_hasNormal) set(NORMAL, normal);
    }

private:
    friend class TriangleData;
    friend class TriangleDataRef;
    static constexpr unsigned int NORMAL = 3; ///< the component where it starts

    TriangleRef(DataArray* array, const unsigned int& index, bool hasNormal)
        : DataRef(array, index), m_hasNormal(hasNormal) {}

    bool m_hasNormal;
};

} // namespace Brenlix::BASE
