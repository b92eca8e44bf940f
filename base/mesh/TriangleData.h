#pragma once

#include "base/mesh/ElementStore.h"
#include "base/mesh/Triangle.h"

namespace Brenlix::BASE {

class TriangleDataRef;

/// The triangles of a mesh. All of them have a normal, or none has.
class TriangleData : public ElementStore<TriangleData, Triangle> {
public:
    bool hasNormal() const { return m_hasNormal; }
    bool verifyTriangleLayout(const Triangle& triangle) const { return fits(triangle); }

    unsigned int getNumTriangles() const { return getNumElements(); }

    /// False when the triangle does not fit the others. The first one decides about the normals.
    bool addTriangle(const Triangle& triangle) { return add(&triangle, 1); }
    /// Leaves no triangle when they do not fit together.
    void setTriangles(const std::vector<Triangle>& triangles) { setAll(triangles); }
    Triangle getTriangle(const unsigned int& index) const { return (*this)[index]; }
    std::vector<Triangle> getTriangles() const { return getAll(); }

    TriangleDataRef getTriangleDataRef();

private:
    friend class ElementStore<TriangleData, Triangle>;

    void setLayout(const Triangle& triangle);
    bool fits(const Triangle& triangle) const { return triangle.hasNormal() == m_hasNormal; }
    void pack(const Triangle& triangle, unsigned char* address);
    Triangle unpack(const unsigned char* address) const;

    bool m_hasNormal = false;
};

} // namespace Brenlix::BASE

#include "base/mesh/TriangleDataRef.h" // for those who call getTriangleDataRef
