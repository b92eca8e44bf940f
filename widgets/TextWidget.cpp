#include "widgets/TextWidget.h"
#include "widgets/WidgetColors.h"

namespace Brenlix::WIDGETS {

void TextWidget::setDynamicText(const QString& pattern) {
    m_dynamicText = pattern;
    updateDynamicText();
}

void TextWidget::setDynamicTextArguments(const QStringList& arguments) {
    m_dynamicTextArguments = arguments;
    updateDynamicText();
}

void TextWidget::setTextVisibility(const double& visibility) {
    m_textVisibility = std::clamp(visibility, 0.0, 1.0);
}

void TextWidget::setBackgroundVisibility(const double& visibility) {
    m_backgroundVisibility = std::clamp(visibility, 0.0, 1.0);
}

void TextWidget::updateDynamicText() {
    QString text = m_dynamicText;
    for (const QString& argument : qAsConst(m_dynamicTextArguments))
        text = text.arg(argument);
    m_text = text.toStdString();
}

void TextWidget::showSelected(bool selected) {
    m_textColor = selected ? COLORS::WHITE : COLORS::BLACK;
    m_backgroundColor = selected ? COLORS::SELECTED : COLORS::WHITE;
}

} // namespace Brenlix::WIDGETS
