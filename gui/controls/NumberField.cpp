#include "gui/controls/NumberField.h"

#include "globals/progress/StateHandler.h"
#include "globals/units/decimalText.h"
#include "gui/controls/InputFocusEventFilter.h"

#include <QKeyEvent>
#include <QLineEdit>
#include <cmath>
#include <utility>

namespace Brenlix::GUI {

NumberField::NumberField(QWidget* parent) : QDoubleSpinBox(parent) {
    setButtonSymbols(NoButtons);
    setKeyboardTracking(false);
    installEventFilter(new InputFocusEventFilter(this));
    connect(this, &NumberField::editingFinished, this, [this] {
        if (std::exchange(m_isTyped, false)) StateHandler::getInstance()->withdrawMessage(s_lastRefusal);
    });
    connect(lineEdit(), &QLineEdit::textEdited, this, [this](const QString& text) {
        m_isTyped = true;
        if (const std::optional<double> number = read(text)) Q_EMIT typed(*number);
    });
}

void NumberField::showValue(double value) {
    if (std::abs(value - this->value()) < 0.5 * std::pow(0.1, decimals())) return;
    const QSignalBlocker quiet(this);
    const bool isSelected = lineEdit()->selectedText() == text();
    setValue(value);
    if (isSelected) selectAll(); // Qt keeps the selection for the first change only
}

void NumberField::setUnitText(const QString& unit) {
    m_unitText = unit;
    setSuffix({}); // writes the text anew
}

QString NumberField::textFromValue(double value) const {
    return QDoubleSpinBox::textFromValue(value) + m_unitText;
}

QValidator::State NumberField::validate(QString& text, int&) const {
    return read(text) ? QValidator::Acceptable : QValidator::Intermediate;
}

double NumberField::valueFromText(const QString& text) const {
    return read(text).value_or(value());
}

void NumberField::fixup(QString& text) const {
    constexpr int DURATION_MS = 5000;
    const QString advice =
        parse(text) ? tr("Nicht übernommen::Möglich sind %1 bis %2.")
                          .arg(textFromValue(minimum()), textFromValue(maximum()))
                    : tr("Nicht übernommen::Geben Sie zum Beispiel %1 ein.").arg(textFromValue(value()));
    m_isTyped = false;
    s_lastRefusal = advice;
    StateHandler::getInstance()->newStatusMessage(advice, E_ST_ERROR, DURATION_MS);
}

std::optional<double> NumberField::read(const QString& text) const {
    constexpr double TURN = 360;
    std::optional<double> number = parse(text);
    if (!number) return {};

    const double digits = std::pow(10, decimals());
    *number = std::round(*number * digits) / digits + 0.0; // never "-0"
    if (wrapping() && (*number < minimum() || *number > maximum())) {
        *number = std::fmod(*number, TURN);
        if (*number < minimum()) *number += TURN;
        if (*number > maximum()) *number -= TURN;
    }
    if (*number < minimum() || *number > maximum()) return {};
    return number;
}

std::optional<double> NumberField::parse(const QString& text) const {
    const QString typed = text.trimmed();
    const bool hasUnit = typed.endsWith(m_unitText, Qt::CaseInsensitive);
    return readDecimal(typed.chopped(hasUnit ? m_unitText.size() : 0), decimals());
}

void NumberField::changeEvent(QEvent* event) {
    if (event->type() == QEvent::LanguageChange) setLocale(QLocale()); // a widget keeps the one of its birth
    QDoubleSpinBox::changeEvent(event);
}

void NumberField::keyPressEvent(QKeyEvent* event) {
    const QString entered = textFromValue(value());
    if (event->key() != Qt::Key_Escape || text() == entered) return QDoubleSpinBox::keyPressEvent(event);
    lineEdit()->setText(entered);
    Q_EMIT editingFinished();
    selectAll();
}

} // namespace Brenlix::GUI
