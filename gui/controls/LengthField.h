#pragma once

#include "globals/units/MeasurementManager.h"
#include "gui/controls/NumberField.h"

namespace Brenlix::GUI {

/// A length that the user reads and types in his unit, while the program speaks centimetres.
/// No setter emits a signal, and the length outlasts a change of the unit.
class LengthField : public NumberField {
    Q_OBJECT

public:
    explicit LengthField(QWidget* parent);

    void setUnit(E_MeasurementUnit unit);
    void setLengthRange(double minimum, double maximum);
    void setLength(double length);

    /// As it was set, or else as it was typed: more exact than what is shown.
    double getLength() const { return m_length; }
    double getShownLength() const; ///< as exact as its text

    /// "1-20 m"
    QString describeRange() const;

Q_SIGNALS:
    void lengthEdited(double length);

protected:
    /// Knows every unit for lengths.
    std::optional<double> parse(const QString& text) const override;

private:
    double toUnit(double length) const;
    void showAnew();

    E_MeasurementUnit m_unit = E_MU_CM;
    double m_length = 0, m_minimum = 0, m_maximum = 0;
};

} // namespace Brenlix::GUI
