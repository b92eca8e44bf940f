#include "gui/controls/Gesture.h"

#include <QAbstractSlider>
#include <QAbstractSpinBox>
#include <QEvent>
#include <QLineEdit>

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
    m_pause.start(qobject_cast<QLineEdit*>(m_control) ? TYPING_PAUSE_MS : m_pauseMs);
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

void Gesture::finishOpen() {
    if (s_open) s_open->finish();
}

void Gesture::finishUnlessHeld() {
    const auto* const slider = qobject_cast<QAbstractSlider*>(m_control);
    if (!slider || !slider->isSliderDown()) finish();
}

bool Gesture::eventFilter(QObject*, QEvent* event) {
    if (event->type() == QEvent::FocusOut || event->type() == QEvent::Hide) finish();
    return false;
}

} // namespace Brenlix::GUI
