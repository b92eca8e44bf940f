#pragma once

#include <QObject>

namespace Brenlix::WORKBENCH {

/// Tells menus and tool tips which steps undo and redo would take next.
class RedoUndoProxy : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

Q_SIGNALS:
    void undoTextChanged(const QString& text);
    void redoTextChanged(const QString& text);
};

} // namespace Brenlix::WORKBENCH
