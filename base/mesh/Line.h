#pragma once

#include "base/materials/Color.h"

namespace Brenlix::BASE {

/// Two vertices of a mesh by their indices, joined by a visible line.
class Line {
public:
    Line() = default; ///< white
    Line(const unsigned int& index0, const unsigned int& index1)
        : m_indices{index0, index1}, m_color(1.0f, 0.0f, 0.0f, 1.0f) {} ///< red

    /// The end, 0 or 1, is not checked.
    const unsigned int& getIndex(const unsigned int& end) const { return m_indices[end]; }
    const unsigned int& operator[](const unsigned int& end) const { return m_indices[end]; }
    void setIndex(const unsigned int& end, const unsigned int& index) { m_indices[end] = index; }

    const float& getLineThickness() const { return m_thickness; }
    void setLineThickness(const float& thickness) { m_thickness = thickness; }

    const Color& getColor() const { return m_color; }
    void setColor(const Color& color) { m_color = color; }

private:
    unsigned int m_indices[2] = {};
    float m_thickness = 1.0f;
    Color m_color;
};

} // namespace Brenlix::BASE
