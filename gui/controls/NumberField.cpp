#include "gui/controls/NumberField.h"

#include "gui/controls/InputFocusEventFilter.h"

#include <QEvent>
#include <cmath>

namespace Brenlix::GUI {

NumberField::NumberField(QWidget* parent) : QDoubleSpinBox(parent) {
    setButtonSymbols(NoButtons);
    setKeyboardTracking(false);
    installEventFilter(new InputFocusEventFilter(this));
}

void NumberField::showValue(double value) {
    if (std::abs(value - this->value()) < 0.5 * std::pow(0.1, decimals())) return;
    const QSignalBlocker quiet(this);
    setValue(value);
}

QValidator::State NumberField::validate(QString& text, int& position) const {
    const QChar sign = locale().decimalPoint();
    text.replace(',', sign).replace('.', sign);
    return QDoubleSpinBox::validate(text, position);
}

void NumberField::changeEvent(QEvent* event) {
    if (event->type() == QEvent::LanguageChange) setLocale(QLocale()); // a widget keeps the one of its birth
    QDoubleSpinBox::changeEvent(event);
}

} // namespace Brenlix::GUI
