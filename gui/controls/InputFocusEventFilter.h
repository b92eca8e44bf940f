#pragma once

#include <QObject>

namespace Brenlix::GUI {

/// Makes a line edit or spin box select its text when it gets the focus, so that typing replaces the value,
/// and leave undo and redo to the program while it has no typing to undo.
class InputFocusEventFilter : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;
};

} // namespace Brenlix::GUI
