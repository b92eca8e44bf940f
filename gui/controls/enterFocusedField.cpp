#include "gui/controls/enterFocusedField.h"

#include <QAbstractSpinBox>
#include <QApplication>
#include <QLineEdit>

namespace Brenlix::GUI {

void enterFocusedField() {
    QWidget* const focused = QApplication::focusWidget();
    if (auto* const field = qobject_cast<QAbstractSpinBox*>(focused)) {
        field->interpretText();
        Q_EMIT field->editingFinished();
    } else if (auto* const edit = qobject_cast<QLineEdit*>(focused); edit && edit->hasAcceptableInput()) {
        Q_EMIT edit->editingFinished();
    }
}

} // namespace Brenlix::GUI
