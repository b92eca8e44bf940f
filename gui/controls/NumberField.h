#pragma once

#include <QDoubleSpinBox>

#include <optional>

namespace Brenlix::GUI {

/// The field for every number. What the user types stands in it as it was typed, until it is entered; then
/// it counts as a whole, or else the old value comes back, as it does on Escape.
///
/// It has no arrow buttons, and selects its text on getting the focus. With `setWrapping` it is an angle: any
/// number of turns is taken off.
class NumberField : public QDoubleSpinBox {
    Q_OBJECT

public:
    explicit NumberField(QWidget* parent);

    /// Without a signal. The value that it has already leaves alone what the user is typing.
    void showValue(double value);

    /// Stands behind the number and may be typed with it. Qt's own suffix can't be overwritten: it would turn
    /// a typed "450 c" into centimetres in a field in metres.
    void setUnitText(const QString& unit);

    bool isTyped() const { return m_isTyped; } ///< and neither entered nor refused yet

    QValidator::State validate(QString& text, int& position) const override;
    double valueFromText(const QString& text) const override;
    QString textFromValue(double value) const override;
    void fixup(QString& text) const override; ///< only says what would be taken in place of the text

Q_SIGNALS:
    /// What the text would count as if it were entered now. `editingFinished` comes in any case at the end;
    /// `value` then tells whether the text was taken.
    void typed(double value);

protected:
    /// The number that a typed text means in this field, whether it takes it or not.
    virtual std::optional<double> parse(const QString& text) const;

    void changeEvent(QEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

private:
    std::optional<double> read(const QString& text) const;

    QString m_unitText;
    mutable bool m_isTyped = false;
    static inline QString s_lastRefusal;
};

} // namespace Brenlix::GUI
