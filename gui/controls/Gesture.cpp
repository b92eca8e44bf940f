#include "gui/controls/Gesture.h"

#include <QAbstractSlider>
#include <QAbstractSpinBox>
#include <QEvent>
#include <QLineEdit>
#include <QScopedValueRollback>

namespace Brenlix::GUI {

QPointer<Gesture> Gesture::s_open;

Gesture::Gesture(int pauseMs) : m_pauseMs(pauseMs) {
    m_pause.setSingleShot(true);
    connect(&m_pause, &QTimer::timeout, this, &Gesture::finishUnlessHeld);
}

void Gesture::start(QWidget* control) {
    finishOpen();
    s_open = this;
    m_control = control;
    if (control) control->installEventFilter(this);
    if (auto* const slider = qobject_cast<QAbstractSlider*>(control))
        m_ending = connect(slider, &QAbstractSlider::sliderReleased, this, &Gesture::finish);
    else if (auto* const spinBox = qobject_cast<QAbstractSpinBox*>(control))
        m_ending = connect(spinBox, &QAbstractSpinBox::editingFinished, this, &Gesture::finish);
    else if (auto* const edit = qobject_cast<QLineEdit*>(control))
        m_ending = connect(edit, &QLineEdit::editingFinished, this, &Gesture::finish);
    Q_EMIT started();
}

void Gesture::startPause() {
    const auto* const edit = qobject_cast<QLineEdit*>(m_control);
    const QLineEdit* const text = edit || !m_control ? edit : m_control->findChild<QLineEdit*>();
    m_pause.start(text && text->isModified() ? TYPING_PAUSE_MS : m_pauseMs);
}

bool Gesture::isOpenFor(const QWidget* control) const {
    return isOpen() && m_control == control;
}

void Gesture::finish() {
    if (!isOpen()) return;
    s_open = nullptr;
    m_pause.stop();
    disconnect(m_ending);
    if (m_control) m_control->removeEventFilter(this);
    m_control = nullptr;
    Q_EMIT finished();
}

void Gesture::takeBack() {
    const QScopedValueRollback takenBack(s_isTakenBack, true);
    finish();
}

void Gesture::finishOpen() {
    if (s_open) s_open->finish();
}

void Gesture::finishUnlessHeld() {
    const auto* const slider = qobject_cast<QAbstractSlider*>(m_control);
    if (!slider || !slider->isSliderDown()) finish();
}

bool Gesture::eventFilter(QObject* watched, QEvent* event) {
    // A field that loses the focus has yet to enter its text, and tells when it has.
    const bool endsByItself = qobject_cast<QAbstractSpinBox*>(watched);
    if ((event->type() == QEvent::FocusOut && !endsByItself) || event->type() == QEvent::Hide) finish();
    return false;
}

} // namespace Brenlix::GUI
