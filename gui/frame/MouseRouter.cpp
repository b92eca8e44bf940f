#include "gui/frame/MouseRouter.h"

#include "gui/dialogs/BrenlixWaitingWidget.h"

#include <QApplication>
#include <QWidget>
#include <algorithm>
#include <chrono>
#include <utility>

namespace Brenlix::GUI {

namespace {

constexpr int UNNOTICED = 1000; ///< milliseconds

qint64 now() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
}

bool isPress(const QEvent& event) {
    return event.type() == QEvent::MouseButtonPress || event.type() == QEvent::MouseButtonDblClick;
}

/// As the second of a double click. Qt keeps it from the widgets, but counts it.
bool isMarked(const QMouseEvent& press) {
    return press.flags() & Qt::MouseEventCreatedDoubleClick;
}

bool isDragPicture(const QWindow& window) {
    return window.inherits("QShapedPixmapWindow");
}

bool isWaitingDialog(const QWidget* widget) {
    return qobject_cast<const BrenlixWaitingWidget*>(widget);
}

} // namespace

MouseRouter::MouseRouter(QWidget* frame) : QObject(frame), m_frame(frame) {
    constexpr int MOMENT = 10; // milliseconds: an action may go on, and disable the window again
    m_delivery.setSingleShot(true);
    m_delivery.setInterval(MOMENT);
    connect(&m_delivery, &QTimer::timeout, this, &MouseRouter::deliver);
    qApp->installEventFilter(this);
}

bool MouseRouter::eventFilter(QObject* watched, QEvent* event) {
    const QEvent::Type type = event->type();
    if (watched == m_frame && type == QEvent::EnabledChange) {
        m_disabled = now();
        m_delivery.start();
    }
    // The view asks the server about the piece then, and Qt's drag can't end before that has answered.
    if (type == QEvent::DragEnter) m_isDragEntering = true;
    if (type == QEvent::DragMove || type == QEvent::DragLeave) m_isDragEntering = false;
    if (type == QEvent::WindowBlocked) m_late.clear(); // there is a question first
    if (!watched->isWindowType() ||
        (!isPress(*event) && type != QEvent::MouseButtonRelease && type != QEvent::MouseMove))
        return false;

    auto& window = *static_cast<QWindow*>(watched);
    const auto& mouse = static_cast<const QMouseEvent&>(*event);
    if (mouse.spontaneous()) m_clockAhead = std::min(m_clockAhead, now() - qint64(mouse.timestamp()));
    const bool isOfClick = isPress(mouse) || !m_late.empty();
    if (isOfClick && mouse.spontaneous() && isKept(window, mouse)) {
        keep(window, mouse);
        return true;
    }
    if (!isPress(mouse) || isMarked(mouse)) return false;
    if (!m_frame->isEnabled()) m_late.clear(); // who has seen that it takes time has thought again
    // A popup also gets the presses beside it.
    const bool wasPopup = std::exchange(m_isPopupPressed, window.type() == Qt::Popup);
    const bool isElsewhere = m_pressed != &window && !wasPopup && !m_isPopupPressed;
    m_pressed = &window;
    return type == QEvent::MouseButtonDblClick && isElsewhere;
}

bool MouseRouter::isKept(QWindow& window, const QMouseEvent& event) const {
    if (isDragPicture(window)) return true; // Qt's drag has it until the drop has been answered
    const QWidget* const widget = window.handle() ? QWidget::find(window.winId()) : nullptr;
    const bool isDialog = isWaitingDialog(widget);
    if (!widget || (widget->window() != m_frame && !isDialog)) return false;
    if (!window.isVisible() && !isDialog) return true;
    if (m_frame->isEnabled()) return !m_late.empty();
    const bool isWithinClick = !m_late.empty() && m_late.back().event.buttons() != Qt::NoButton;
    return isWithinClick || qint64(event.timestamp()) + m_clockAhead < m_disabled + UNNOTICED;
}

void MouseRouter::keep(QWindow& window, const QMouseEvent& event) {
    Input input{&window, event};
    // Another tool bar may have come in its place, or the dialog in that of the view.
    if (isDragPicture(window) || !window.isVisible() || isWaitingDialog(QWidget::find(window.winId()))) {
        if (isMarked(event) || event.type() == QEvent::MouseButtonDblClick) return; // meant for the old one
        const ulong time = event.timestamp();
        input.window = m_frame->windowHandle();
        input.event = {event.type(),      m_frame->mapFromGlobal(event.globalPos()),
                       event.screenPos(), event.button(),
                       event.buttons(),   event.modifiers()};
        input.event.setTimestamp(time);
    }
    m_late.push_back(input);
    if (!m_delivery.isActive()) m_delivery.start(); // the mouse may go on without a pause
}

void MouseRouter::deliver() {
    if (QApplication::activeModalWidget()) m_late.clear();
    while (!m_late.empty() && m_frame->isEnabled()) {
        if (m_isDragEntering) return m_delivery.start();
        Input next = std::move(m_late.front());
        m_late.pop_front();
        if (!m_late.empty()) m_delivery.start(); // if this begins a drag, that gets the rest
        if (next.window && next.window->isVisible()) QCoreApplication::sendEvent(next.window, &next.event);
    }
}

} // namespace Brenlix::GUI
