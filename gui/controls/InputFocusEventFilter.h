#pragma once

#include <QObject>

class QWidget;

namespace Brenlix::GUI {

/// Makes a line edit or spin box select its text when it gets the focus, so that typing replaces the value.
/// On Escape a line edit takes back what was typed since it was last entered, but in dialogs, which close.
class InputFocusEventFilter : public QObject {
    Q_OBJECT

public:
    explicit InputFocusEventFilter(QWidget* field);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;
};

} // namespace Brenlix::GUI
