#include "gui/controls/LengthField.h"

namespace Brenlix::GUI {

namespace {

const MeasurementManager& measures() {
    return *MeasurementManager::getInstance();
}

} // namespace

LengthField::LengthField(QWidget* parent) : NumberField(parent) {
    showAnew();
    connect(this, qOverload<double>(&LengthField::valueChanged), this, [this](double value) {
        m_length = measures().fromMeasurementUnit(E_MD_LINEAR, m_unit, value);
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

QString LengthField::describeRange() const {
    return measures().createMeasurementString(E_MD_LINEAR, m_unit, m_minimum, false) + '-' +
           measures().createMeasurementString(E_MD_LINEAR, m_unit, m_maximum, true);
}

std::optional<double> LengthField::convert(double number, const QString& unit) const {
    for (const E_MeasurementUnit each : {E_MU_MM, E_MU_CM, E_MU_M, E_MU_IN, E_MU_FT})
        if (unit.compare(measures().getMeasurementUnitAbbrevation(E_MD_LINEAR, each), Qt::CaseInsensitive) ==
            0)
            return toUnit(measures().fromMeasurementUnit(E_MD_LINEAR, each, number));
    return NumberField::convert(number, unit);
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
