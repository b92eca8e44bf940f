#pragma once

#include "widgets/LabelBox.h"
#include "widgets/WidgetEnums.h"

#include <QString>
#include <QStringList>
#include <string>

namespace Brenlix::WIDGETS {

/// The text part of a label. Texts are UTF-8.
class TextWidget : public LabelBox {
public:
    static constexpr E_OverlayMediaType MEDIA_TYPE = E_OMT_TEXT;

    TextWidget() : LabelBox(100.0f, 10.0f) {}

    const std::string& getText() const { return m_text; }
    void setText(const std::string& text) { m_text = text; }

    /// A text with places for values: "Grundfläche: %0". Each argument takes the place with the lowest number
    /// that is still free. Either setter replaces the text.
    const QString& getDynamicText() const { return m_dynamicText; }
    void setDynamicText(const QString& pattern);
    const QStringList& getDynamicTextArguments() const { return m_dynamicTextArguments; }
    void setDynamicTextArguments(const QStringList& arguments);

    /// The size of the text as it is drawn; whoever draws the label measures and sets it.
    const float& getTextWidth() const { return m_width; }
    void setTextWidth(const float& width) { m_width = width; }
    const float& getTextHeight() const { return m_height; }
    void setTextHeight(const float& height) { m_height = height; }

    const std::string& getFontName() const { return m_fontName; }
    void setFontName(const std::string& name) { m_fontName = name; }
    const unsigned int& getCharHeight() const { return m_charHeight; }
    void setCharHeight(const unsigned int& height) { ///< in pixels; 0 is ignored
        if (height > 0) m_charHeight = height;
    }

    const BASE::Color& getTextColor() const { return m_textColor; }
    void setTextColor(const BASE::Color& color) { m_textColor = color; }
    const BASE::Color& getBackgroundColor() const { return m_backgroundColor; }
    void setBackgroundColor(const BASE::Color& color) { m_backgroundColor = color; }

    const bool& isTextVisible() const { return m_isTextVisible; }
    void setTextVisible(const bool& visible) { m_isTextVisible = visible; }
    const bool& isBackgroundVisible() const { return m_isBackgroundVisible; }
    void setBackgroundVisible(const bool& visible) { m_isBackgroundVisible = visible; }

    /// Opacities, from 0 to 1.
    const double& getTextVisibility() const { return m_textVisibility; }
    void setTextVisibility(const double& visibility);
    const double& getBackgroundVisibility() const { return m_backgroundVisibility; }
    void setBackgroundVisibility(const double& visibility);

protected:
    void updateDynamicText();

    /// White on the colour of all selected things, or black on white.
    void showSelected(bool selected);

private:
    std::string m_text;
    QString m_dynamicText;
    QStringList m_dynamicTextArguments;
    std::string m_fontName = "Arial";
    unsigned int m_charHeight = 8;
    BASE::Color m_textColor{0.0f, 0.0f, 0.0f, 1.0f};
    BASE::Color m_backgroundColor;
    bool m_isTextVisible = true;
    double m_textVisibility = 1.0;
    bool m_isBackgroundVisible = true;
    double m_backgroundVisibility = 1.0;
};

} // namespace Brenlix::WIDGETS
