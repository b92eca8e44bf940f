#pragma once

#include "base/mesh/DataRef.h"
#include "base/mesh/VertexLayout.h"

namespace Brenlix::BASE {

/// Reads and writes one stored vertex in place.
///
/// A normal or colour that the vertex does not carry reads as its default and is not written.
class VertexRef : public DataRef {
public:
    float x() const { return get<float>(0); }
    float y() const { return get<float>(1); }
    float z() const { return get<float>(2); }
    void setX(const float& x) { set(0, x); }
    void setY(const float& y) { set(1, y); }
    void setZ(const float& z) { set(2, z); }
    Vector3 getPoint() const { return getVector3(VertexLayout::POINT); }
    void setPoint(const Vector3& point) { set(VertexLayout::POINT, point); }

    bool hasNormal() const { return m_layout.hasNormal; }
    Vector3 getNormal() const { return hasNormal() ? getVector3(VertexLayout::NORMAL) : Vector3(); }
    void setNormal(const Vector3& normal) {
        if (hasNormal()) set(VertexLayout::NORMAL, normal);
    }

    bool hasColor() const { return m_layout.hasColor; }
    Color getColor() const { return hasColor() ? get<Color>(m_layout.color()) : Color(); }
    void setColor(const Color& color) {
        if (hasColor()) set(m_layout.color(), color);
    }

    // The set is not checked.
    unsigned int getNumTexCoords() const { return m_layout.numTexCoords; }
    Vector2 getTexCoord(const unsigned char& texCoordSet) const {
        return get<Vector2>(m_layout.texCoord(texCoordSet));
    }
    void setTexCoord(const Vector2& texCoord, const unsigned char& texCoordSet) {
        set(m_layout.texCoord(texCoordSet), texCoord);
    }
    std::vector<Vector2> getTexCoords() const;
    void setTexCoords(const std::vector<Vector2>& texCoords); ///< one for each set

private:
    friend class VertexDataRef;
    VertexRef(DataArray* array, const unsigned int& index, const VertexLayout& layout)
        : DataRef(array, index), m_layout(layout) {}

    /// Number by number they go straight into registers; in one piece they would take the way over the stack.
    Vector3 getVector3(unsigned int first) const {
        return {get<float>(first), get<float>(first + 1), get<float>(first + 2)};
    }

    VertexLayout m_layout;
};

} // namespace Brenlix::BASE
