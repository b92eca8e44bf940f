#include "gui/controls/SliderRow.h"

#include "gui/controls/Gesture.h"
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
    : QWidget(parent), m_gesture(gesture), m_precision(setup.precision),
      m_icon(makeNamed<QLabel>(this, setup.iconName, 30, 25)),
      m_slider(makeNamed<QSlider>(this, setup.sliderName, 155, 26)),
      m_field(makeNamed<NumberField>(
          this, setup.precision == Precision::WHOLE ? "spn_property_hidden" : "dsp_property_hidden", 50,
          26)) {
    m_slider->setOrientation(Qt::Horizontal);
    m_slider->setRange(setup.minimum, setup.maximum);
    // The gesture is the receiver: a panel's members go before its children, which may still send then.
    connect(m_slider, &QSlider::valueChanged, &gesture, [this, &gesture](int value) {
        gesture.change(m_slider, [&] {
            setValue(value);
            Q_EMIT changed(value, true);
        });
    });

    const bool isWhole = m_precision == Precision::WHOLE;
    m_field->setDecimals(isWhole ? 0 : 1);
    m_field->setSingleStep(isWhole ? 1 : 0.5);
    m_field->setRange(setup.minimum, setup.maximum);
    m_field->setUnitText(setup.suffix);
    m_field->setWrapping(setup.isTurn);
    m_value = m_field->value();
    connect(m_field, &NumberField::typed, &gesture, [this](double value) { take(value); });
    connect(m_field, qOverload<double>(&NumberField::valueChanged), &gesture,
            [this](double value) { take(value); });
    connect(m_field, &NumberField::editingFinished, &gesture, [this] { endTyping(); });
    makeRow({m_icon, m_slider, 5, m_field, STRETCH}, this);
}

void SliderRow::take(double value) {
    if (value == m_value) return; // entered as it was typed
    if (!m_gesture.isOpenFor(m_field)) m_valueBefore = m_value;
    m_gesture.change(m_field, [&] {
        note(value);
        Q_EMIT changed(value, false);
    });
    if (value == m_valueBefore) m_gesture.takeBack(); // what has changed along isn't wanted either
}

void SliderRow::endTyping() {
    const double entered = m_field->value();
    if (entered == m_value) return;
    take(entered);
    m_gesture.finish();
}

void SliderRow::setValue(double value) {
    const double before = m_value;
    note(value);
    if (m_value != before) m_field->showValue(m_value); // or else the user may still be typing it
}

void SliderRow::note(double value) {
    const double stepsPerUnit = m_precision == Precision::WHOLE ? 1 : 10;
    m_value = std::round(qBound<double>(m_slider->minimum(), value, m_slider->maximum()) * stepsPerUnit) /
              stepsPerUnit;
    const bool rounds = m_precision == Precision::TENTHS_ROUNDED && m_value != int(m_value);
    showIn(m_slider, int(rounds ? m_value + 0.5 : m_value));
}

} // namespace Brenlix::GUI
