#pragma once

#include "base/materials/Color.h"

namespace Brenlix::WIDGETS {

/// The content of a label as a box, and what surrounds it on every side: padding, border and margin, from
/// the inside out. All sizes are in pixels.
class LabelBox {
public:
    const unsigned int& getBorderWidth() const { return m_borderWidth; }
    void setBorderWidth(const unsigned int& width) { m_borderWidth = width; }
    const BASE::Color& getBorderColor() const { return m_borderColor; }
    void setBorderColor(const BASE::Color& color) { m_borderColor = color; }
    const unsigned int& getMargin() const { return m_margin; }
    void setMargin(const unsigned int& margin) { m_margin = margin; }
    const unsigned int& getPadding() const { return m_padding; }
    void setPadding(const unsigned int& padding) { m_padding = padding; }

protected:
    LabelBox(float width, float height) : m_width(width), m_height(height) {}

    float getFullWidth() const { return 2.0f * getFrameWidth() + m_width; }
    float getFullHeight() const { return 2.0f * getFrameWidth() + m_height; }

    float m_width; ///< of the content alone
    float m_height;

private:
    float getFrameWidth() const {
        return static_cast<float>(m_margin) + static_cast<float>(m_borderWidth) +
               static_cast<float>(m_padding);
    }

    unsigned int m_borderWidth = 0;
    BASE::Color m_borderColor{0.0f, 0.0f, 0.0f, 1.0f};
    unsigned int m_margin = 0;
    unsigned int m_padding = 0;
};

} // namespace Brenlix::WIDGETS
