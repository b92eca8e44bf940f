#include "gui/frame/MouseRouter.h"

#include <QApplication>
#include <QWebView>
#include <QWidget>

namespace Brenlix::GUI {

namespace {

constexpr int UNNOTICED = 1000; ///< milliseconds

bool isPress(const QEvent& event) {
    return event.type() == QEvent::MouseButtonPress || event.type() == QEvent::MouseButtonDblClick;
}

bool isDragPicture(const QWindow& window) {
    return window.inherits("QShapedPixmapWindow");
}

} // namespace

MouseRouter::MouseRouter(QWidget* frame) : QObject(frame), m_frame(frame) {
    m_delivery.setSingleShot(true);
    connect(&m_delivery, &QTimer::timeout, this, &MouseRouter::deliver);
    qApp->installEventFilter(this);
}

bool MouseRouter::eventFilter(QObject* watched, QEvent* event) {
    const QEvent::Type type = event->type();
    if (watched == m_frame && type == QEvent::EnabledChange) m_sinceDisabled.start();
    if (!watched->isWindowType() ||
        (!isPress(*event) && type != QEvent::MouseButtonRelease && type != QEvent::MouseMove))
        return false;

    auto& window = *static_cast<QWindow*>(watched);
    const auto& mouse = static_cast<const QMouseEvent&>(*event);
    if (mouse.flags() & Qt::MouseEventCreatedDoubleClick) return false; // no widget gets that press
    if (event->spontaneous() && isKept(window)) {
        keep(window, mouse);
        return true;
    }
    if (!isPress(*event)) return false;
    const bool isElsewhere = m_pressed != &window && window.type() != Qt::Popup;
    m_pressed = &window;
    const QPoint place = m_frame->mapFromGlobal(mouse.globalPos());
    m_isPageHeld = qobject_cast<QWebView*>(m_frame->childAt(place));
    return type == QEvent::MouseButtonDblClick && isElsewhere;
}

bool MouseRouter::isKept(QWindow& window) const {
    if (isDragPicture(window)) return true; // Qt's drag has it until the drop has been answered
    const QWidget* const widget = window.handle() ? QWidget::find(window.winId()) : nullptr;
    if (!widget || widget->window() != m_frame) return false;
    return !window.isVisible() || !m_late.empty() ||
           (!m_frame->isEnabled() && !m_sinceDisabled.hasExpired(UNNOTICED));
}

void MouseRouter::keep(QWindow& window, const QMouseEvent& event) {
    Input input{&window, event};
    if (isDragPicture(window) || !window.isVisible()) { // another tool bar may have come in its place
        const ulong time = event.timestamp();
        input.window = m_frame->windowHandle();
        input.event = {event.type(),      m_frame->mapFromGlobal(event.globalPos()),
                       event.screenPos(), event.button(),
                       event.buttons(),   event.modifiers()};
        input.event.setTimestamp(time);
    }
    m_late.push_back(input);
    if (!m_delivery.isActive()) m_delivery.start(0);
}

void MouseRouter::deliver() {
    constexpr int AGAIN = 10;                              // milliseconds
    if (QApplication::activeModalWidget()) m_late.clear(); // the action has gone on to a question
    while (!m_late.empty()) {
        if (!m_frame->isEnabled()) return m_delivery.start(AGAIN);
        Input next = std::move(m_late.front());
        m_late.pop_front();
        // A page would begin a drag, and Qt bears none but those that follow the mouse itself.
        const bool isDragging = m_isPageHeld && next.event.type() == QEvent::MouseMove;
        if (next.window && next.window->isVisible() && !isDragging)
            QCoreApplication::sendEvent(next.window, &next.event);
    }
}

} // namespace Brenlix::GUI
