#pragma once

#include <QDoubleSpinBox>

namespace Brenlix::GUI {

/// The field for every number with decimals. Both comma and point are its decimal sign: Qt would skip the
/// foreign one as a group separator and read "2,5" as 25.
///
/// It has no arrow buttons, selects its text on getting the focus, and reports typed text once it is
/// committed.
class NumberField : public QDoubleSpinBox {
    Q_OBJECT

public:
    explicit NumberField(QWidget* parent);

    /// Without a signal. The value that it has already leaves alone what the user is typing.
    void showValue(double value);

    QValidator::State validate(QString& text, int& position) const override;

protected:
    void changeEvent(QEvent* event) override;
};

} // namespace Brenlix::GUI
