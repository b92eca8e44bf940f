#include "gui/controls/LengthField.h"

namespace Brenlix::GUI {

namespace {

const MeasurementManager& measures() {
    return *MeasurementManager::getInstance();
}

} // namespace

LengthField::LengthField(QWidget* parent) : NumberField(parent) {
    showAnew();
    connect(this, qOverload<double>(&LengthField::valueChanged), this, [this] {
        m_length = getShownLength();
        Q_EMIT lengthEdited(m_length);
    });
}

void LengthField::setUnit(E_MeasurementUnit unit) {
    m_unit = unit;
    showAnew();
}

void LengthField::setLengthRange(double minimum, double maximum) {
    m_minimum = minimum;
    m_maximum = maximum;
    showAnew();
}

void LengthField::setLength(double length) {
    m_length = length;
    showValue(toUnit(length));
}

double LengthField::getShownLength() const {
    return measures().fromMeasurementUnit(E_MD_LINEAR, m_unit, value());
}

QString LengthField::describeRange() const {
    return measures().createMeasurementString(E_MD_LINEAR, m_unit, m_minimum, false) + '-' +
           measures().createMeasurementString(E_MD_LINEAR, m_unit, m_maximum, true);
}

std::optional<double> LengthField::parse(const QString& text) const {
    const std::optional<double> length = measures().readLength(text, m_unit);
    return length ? toUnit(*length) : length;
}

double LengthField::toUnit(double length) const {
    return measures().toMeasurementUnit(E_MD_LINEAR, m_unit, length);
}

void LengthField::showAnew() {
    const QSignalBlocker quiet(this);
    setDecimals(measures().getMeasurementUnitPrecision(E_MD_LINEAR, m_unit));
    setSingleStep(measures().getMeasurementUnitStep(E_MD_LINEAR, m_unit));
    setUnitText(measures().getMeasurementUnitAbbrevation(E_MD_LINEAR, m_unit));
    setRange(toUnit(m_minimum), toUnit(m_maximum));
    setValue(toUnit(m_length));
}

} // namespace Brenlix::GUI
