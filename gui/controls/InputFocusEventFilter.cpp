#include "gui/controls/InputFocusEventFilter.h"

#include <QAbstractSpinBox>
#include <QEvent>
#include <QLineEdit>
#include <QTimer>

namespace Brenlix::GUI {

bool InputFocusEventFilter::eventFilter(QObject* watched, QEvent* event) {
    if (event->type() != QEvent::FocusIn) return false;
    // Later, or the click that brought the focus would put the caret in place of the selection.
    if (auto* const spinBox = qobject_cast<QAbstractSpinBox*>(watched))
        QTimer::singleShot(0, spinBox, &QAbstractSpinBox::selectAll);
    else if (auto* const edit = qobject_cast<QLineEdit*>(watched))
        QTimer::singleShot(0, edit, &QLineEdit::selectAll);
    return false;
}

} // namespace Brenlix::GUI
