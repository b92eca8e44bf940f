#include "gui/controls/InputFocusEventFilter.h"

#include "globals/tremble.h"

#include <QAbstractSpinBox>
#include <QDialog>
#include <QKeyEvent>
#include <QLineEdit>
#include <utility>

namespace Brenlix::GUI {

namespace {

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
    else
        field->findChild<QLineEdit*>()->installEventFilter(this); // gets the clicks into a spin box
}

bool InputFocusEventFilter::eventFilter(QObject* watched, QEvent* event) {
    if (event->type() == QEvent::KeyPress && static_cast<QKeyEvent*>(event)->key() == Qt::Key_Escape) {
        const bool isTaken = takeTypingBack(qobject_cast<QLineEdit*>(watched));
        event->setAccepted(!isTaken); // the window has to know that the typing has ended
        return isTaken;
    }
    if (event->type() == QEvent::FocusIn) {
        m_isNewlyClicked = static_cast<QFocusEvent*>(event)->reason() == Qt::MouseFocusReason;
        selectAll();
        return false;
    }
    const auto* const text = qobject_cast<QLineEdit*>(watched);
    const auto* const mouse = dynamic_cast<const QMouseEvent*>(event);
    return text && text->isEnabled() && mouse && followClick(*text, *mouse);
}

void InputFocusEventFilter::selectAll() const {
    if (auto* const spinBox = qobject_cast<QAbstractSpinBox*>(parent()))
        spinBox->selectAll();
    else
        static_cast<QLineEdit*>(parent())->selectAll();
}

/// True for a tremble of the hand, of which the text mustn't hear: it would select a part of itself.
bool InputFocusEventFilter::followClick(const QLineEdit& text, const QMouseEvent& event) {
    if (event.type() == QEvent::MouseMove) {
        m_selectsAll = m_selectsAll && isTremble({event.x() - m_pressX, 0});
        return m_selectsAll;
    }
    if (event.type() == QEvent::MouseButtonRelease) {
        if (std::exchange(m_selectsAll, false)) selectAll();
        return false;
    }
    const bool isWaitingValue = text.validator() && !text.isUndoAvailable();
    m_selectsAll = (std::exchange(m_isNewlyClicked, false) || isWaitingValue) &&
                   event.button() == Qt::LeftButton && event.modifiers() == Qt::NoModifier;
    m_pressX = event.x();
    return false;
}

} // namespace Brenlix::GUI
