#include "gui/controls/InputFocusEventFilter.h"

#include <QAbstractSpinBox>
#include <QDialog>
#include <QKeyEvent>
#include <QLineEdit>
#include <QTimer>

namespace Brenlix::GUI {

namespace {

template<typename Field>
void selectText(Field* field, Qt::FocusReason reason) {
    // The click that brings the focus would put the caret in place of the selection. Keys must not wait:
    // those that are queued behind a Tab would be selected, and overwritten by the next.
    if (reason == Qt::MouseFocusReason)
        QTimer::singleShot(0, field, &Field::selectAll);
    else
        field->selectAll();
}

bool takeTypingBack(QLineEdit* edit) {
    const bool closesDialog = edit && qobject_cast<QDialog*>(edit->window());
    if (!edit || !edit->isUndoAvailable() || closesDialog) return false;
    while (edit->isUndoAvailable())
        edit->undo(); // tells those who follow every letter
    Q_EMIT edit->editingFinished();
    edit->selectAll();
    return true;
}

} // namespace

InputFocusEventFilter::InputFocusEventFilter(QWidget* field) : QObject(field) {
    if (auto* const edit = qobject_cast<QLineEdit*>(field))
        connect(edit, &QLineEdit::editingFinished, this, [edit] {
            edit->setText(edit->text()); // forgets the typing
        });
}

bool InputFocusEventFilter::eventFilter(QObject* watched, QEvent* event) {
    if (event->type() == QEvent::KeyPress && static_cast<QKeyEvent*>(event)->key() == Qt::Key_Escape) {
        const bool isTaken = takeTypingBack(qobject_cast<QLineEdit*>(watched));
        event->setAccepted(!isTaken); // the window has to know that the typing has ended
        return isTaken;
    }
    if (event->type() != QEvent::FocusIn) return false;
    const Qt::FocusReason reason = static_cast<QFocusEvent*>(event)->reason();
    if (auto* const spinBox = qobject_cast<QAbstractSpinBox*>(watched))
        selectText(spinBox, reason);
    else if (auto* const edit = qobject_cast<QLineEdit*>(watched))
        selectText(edit, reason);
    return false;
}

} // namespace Brenlix::GUI
