#include "gui/controls/InputFocusEventFilter.h"

#include <QAbstractSpinBox>
#include <QFocusEvent>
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

} // namespace

bool InputFocusEventFilter::eventFilter(QObject* watched, QEvent* event) {
    if (event->type() != QEvent::FocusIn) return false;
    const Qt::FocusReason reason = static_cast<QFocusEvent*>(event)->reason();
    if (auto* const spinBox = qobject_cast<QAbstractSpinBox*>(watched))
        selectText(spinBox, reason);
    else if (auto* const edit = qobject_cast<QLineEdit*>(watched))
        selectText(edit, reason);
    return false;
}

} // namespace Brenlix::GUI
