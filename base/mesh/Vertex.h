#pragma once

#include "base/materials/Color.h"
#include "base/math/Vector2.h"
#include "base/math/Vector3.h"

#include <vector>

namespace Brenlix::BASE {

class Matrix4x4;

/// A point of a mesh with what it may carry: a normal, a colour and any number of texture coordinates.
class Vertex {
public:
    Vertex() = default;
    explicit Vertex(const Vector3& point) : m_point(point) {}
    Vertex(const Vector3& point, const Vector3& normal) : m_point(point) { setNormal(normal); }
    Vertex(const Vector3& point, const Vector3& normal, const Color& color) : Vertex(point, normal) {
        setColor(color);
    }
    Vertex(const Vector3& point, const Vector3& normal, const Color& color,
           const std::vector<Vector2>& textureCoordinates)
        : Vertex(point, normal, color) {
        setTextureCoordinates(textureCoordinates);
    }

    const Vector3& getPoint() const { return m_point; }
    void setPoint(const Vector3& point) { m_point = point; }

    bool hasNormal() const { return m_hasNormal; }
    const Vector3& getNormal() const { return m_normal; }
    void setNormal(const Vector3& normal) {
        m_normal = normal;
        m_hasNormal = true;
    }

    bool hasColor() const { return m_hasColor; }
    const Color& getColor() const { return m_color; }
    void setColor(const Color& color) {
        m_color = color;
        m_hasColor = true;
    }

    const std::vector<Vector2>& getTextureCoordinates() const { return m_textureCoordinates; }
    void setTextureCoordinates(const std::vector<Vector2>& coordinates) {
        m_textureCoordinates = coordinates;
    }
    unsigned int getNumTexCoords() const { return static_cast<unsigned int>(m_textureCoordinates.size()); }
    const Vector2& getTexCoord(const unsigned int& set) const { return m_textureCoordinates[set]; }
    void addTexCoord(const Vector2& coordinate) { m_textureCoordinates.push_back(coordinate); }
    void removeTexCoord(const unsigned int& set) {
        if (set < getNumTexCoords()) m_textureCoordinates.erase(m_textureCoordinates.begin() + set);
    }

    void clear() {
        m_point = Vector3();
        clearNormal();
        clearColor();
        clearTexCoords();
    }
    void clearNormal() {
        m_normal = Vector3();
        m_hasNormal = false;
    }
    void clearColor() { ///< to opaque white
        m_color = Color();
        m_hasColor = false;
    }
    void clearTexCoords() { m_textureCoordinates.clear(); }

    void transform(const Matrix4x4& matrix);
    void transform(const Matrix4x4& matrix, const Matrix4x4& normalMatrix);

    /// Normal and colour count even where the vertex does not carry them.
    bool operator==(const Vertex& other) const {
        return m_point == other.m_point && m_hasNormal == other.m_hasNormal && m_normal == other.m_normal &&
               m_hasColor == other.m_hasColor && m_color == other.m_color &&
               m_textureCoordinates == other.m_textureCoordinates;
    }
    bool operator!=(const Vertex& other) const { return !(*this == other); }

private:
    Vector3 m_point;
    Vector3 m_normal;
    Color m_color{0.0f, 0.0f, 0.0f, 1.0f};
    std::vector<Vector2> m_textureCoordinates;
    bool m_hasColor = false;
    bool m_hasNormal = false;
};

} // namespace Brenlix::BASE
