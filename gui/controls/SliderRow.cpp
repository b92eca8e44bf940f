#include "gui/controls/SliderRow.h"

#include "gui/controls/Gesture.h"
#include "gui/controls/InputFocusEventFilter.h"
#include "gui/controls/NumberField.h"
#include "gui/controls/layouts.h"

#include <QLabel>
#include <QSlider>
#include <cmath>

namespace Brenlix::GUI {

namespace {

template<typename Control, typename Number>
void showIn(Control* control, Number value) {
    // Writing the same number again would replace the text under the fingers of a user who is typing.
    if (control->value() == value) return;
    const QSignalBlocker quiet(control);
    control->setValue(value);
}

} // namespace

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
    setValue(0);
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
        if (value == m_value) return; // the return key repeats it
        gesture.change(m_field, [&] {
            setValue(value);
            Q_EMIT changed(value, false);
        });
    });
}

void SliderRow::setValue(double value) {
    const double stepsPerUnit = m_precision == Precision::WHOLE ? 1 : 10;
    m_value = std::round(qBound<double>(m_slider->minimum(), value, m_slider->maximum()) * stepsPerUnit) /
              stepsPerUnit;
    if (m_precision == Precision::WHOLE)
        showIn(static_cast<QSpinBox*>(m_field), int(m_value));
    else
        showIn(static_cast<NumberField*>(m_field), m_value);
    const bool rounds = m_precision == Precision::TENTHS_ROUNDED && m_value != int(m_value);
    showIn(m_slider, int(rounds ? m_value + 0.5 : m_value));
}

} // namespace Brenlix::GUI
