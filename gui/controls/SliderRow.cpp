#include "gui/controls/SliderRow.h"

#include "gui/controls/Gesture.h"
#include "gui/controls/InputFocusEventFilter.h"
#include "gui/controls/NumberField.h"
#include "gui/controls/layouts.h"

#include <QLabel>
#include <QSlider>
#include <algorithm>

namespace Brenlix::GUI {

SliderRow::SliderRow(QWidget* parent, Gesture& gesture, const Setup& setup)
    : QWidget(parent), m_precision(setup.precision), m_icon(makeNamed<QLabel>(this, setup.iconName, 30, 25)),
      m_slider(makeNamed<QSlider>(this, setup.sliderName, 155, 26)) {
    m_slider->setOrientation(Qt::Horizontal);
    m_slider->setRange(setup.minimum, setup.maximum);
    // The gesture is the receiver: a panel's members go before its children, which may still send then.
    connect(m_slider, &QSlider::valueChanged, &gesture, [this, &gesture](int value) {
        gesture.change(m_slider, [&] {
            setValue(value);
            Q_EMIT changed(value, true);
        });
    });

    if (m_precision == Precision::WHOLE)
        addField<QSpinBox, int>(gesture, setup, "spn_property_hidden");
    else
        addField<NumberField, double>(gesture, setup, "dsp_property_hidden");
    makeRow({m_icon, m_slider, 5, m_field, STRETCH}, this);
}

template<typename Field, typename Number>
void SliderRow::addField(Gesture& gesture, const Setup& setup, const char* name) {
    auto* const field = makeNamed<Field>(this, name, 50, 26);
    m_field = field;
    if constexpr (std::is_integral_v<Number>) {
        field->setButtonSymbols(QSpinBox::NoButtons);
        field->installEventFilter(new InputFocusEventFilter(field));
    } else {
        field->setDecimals(1);
        field->setSingleStep(0.5);
        field->setKeyboardTracking(true);
    }
    field->setRange(setup.minimum, setup.maximum);
    field->setSuffix(setup.suffix);
    connect(field, qOverload<Number>(&Field::valueChanged), &gesture, [this, &gesture](Number value) {
        gesture.change(m_field, [&] {
            setValue(value);
            Q_EMIT changed(value, false);
        });
    });
}

double SliderRow::value() const {
    if (m_precision == Precision::WHOLE) return static_cast<QSpinBox*>(m_field)->value();
    return static_cast<NumberField*>(m_field)->value();
}

void SliderRow::setValue(double value) {
    constexpr double HALF_A_TENTH = 0.05;
    value = std::clamp<double>(value, m_slider->minimum(), m_slider->maximum());
    // Writing the same number again would replace the text under the fingers of a user who is typing.
    if (std::abs(value - this->value()) >= HALF_A_TENTH) showInField(value);
    showOnSlider();
}

void SliderRow::showInField(double value) {
    const QSignalBlocker quiet(m_field);
    if (m_precision == Precision::WHOLE)
        static_cast<QSpinBox*>(m_field)->setValue(int(value));
    else
        static_cast<NumberField*>(m_field)->setValue(value);
}

void SliderRow::showOnSlider() {
    const double shown = value();
    const bool rounds = m_precision == Precision::TENTHS_ROUNDED && shown != int(shown);
    const QSignalBlocker quiet(m_slider);
    m_slider->setValue(int(rounds ? shown + 0.5 : shown));
}

} // namespace Brenlix::GUI
