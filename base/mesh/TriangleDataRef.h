#pragma once

#include "base/mesh/ElementDataRef.h"
#include "base/mesh/TriangleData.h"
#include "base/mesh/TriangleRef.h"

namespace Brenlix::BASE {

/// A handle on the triangles of a geometry; see `DataArrayRef` and `TriangleData`.
class TriangleDataRef : public ElementDataRef<TriangleDataRef, TriangleData, Triangle> {
public:
    unsigned int getNumTriangles() const { return store().getNumTriangles(); }
    bool addTriangle(const Triangle& triangle) { return store().addTriangle(triangle); }
    Triangle getTriangle(const unsigned int& index) const { return store().getTriangle(index); }
    std::vector<Triangle> getTriangles() const { return store().getTriangles(); }
    void setTriangles(const std::vector<Triangle>& triangles) { store().setTriangles(triangles); }

    /// The index is not checked.
    TriangleRef getTriangleRef(const unsigned int& index) const {
        return TriangleRef(m_array, index, store().hasNormal());
    }

private:
    friend class TriangleData;
    using ElementDataRef::ElementDataRef;
};

} // namespace Brenlix::BASE
