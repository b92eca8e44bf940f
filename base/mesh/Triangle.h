#pragma once

#include "base/math/Vector3.h"

#include <utility>

namespace Brenlix::BASE {

/// Three vertices of a mesh by their indices, and perhaps a normal. Equality goes by the indices alone.
class Triangle {
public:
    Triangle() = default;
    Triangle(const unsigned int& index0, const unsigned int& index1, const unsigned int& index2)
        : m_indices{index0, index1, index2} {}
    Triangle(const unsigned int& index0, const unsigned int& index1, const unsigned int& index2,
             const Vector3& normal)
        : m_indices{index0, index1, index2}, m_normal(normal), m_hasNormal(true) {}

    /// The corner is not checked.
    const unsigned int& getIndex(const unsigned int& corner) const { return m_indices[corner]; }
    const unsigned int& operator[](const unsigned int& corner) const { return m_indices[corner]; }
    void setIndex(const unsigned int& corner, const unsigned int& index) { m_indices[corner] = index; }

    bool hasNormal() const { return m_hasNormal; }
    const Vector3& getNormal() const { return m_normal; }
    void setNormal(const Vector3& normal) {
        m_normal = normal;
        m_hasNormal = true;
    }

    void clear() { *this = Triangle(); }

    /// Turns the triangle's back to the front.
    void invert() {
        std::swap(m_indices[0], m_indices[2]);
        setNormal(m_normal * -1.0f);
    }

    bool operator==(const Triangle& other) const {
        return m_indices[0] == other.m_indices[0] && m_indices[1] == other.m_indices[1] &&
               m_indices[2] == other.m_indices[2];
    }
    bool operator!=(const Triangle& other) const { return !(*this == other); }

private:
    unsigned int m_indices[3] = {};
    Vector3 m_normal;
    bool m_hasNormal = false;
};

} // namespace Brenlix::BASE
