#include "gui/frame/TypedAhead.h"

#include <QApplication>
#include <QKeyEvent>
#include <QLineEdit>
#include <cstdlib>
#include <xcb/xcb.h>

namespace Brenlix::GUI {

TypedAhead::TypedAhead(QObject* parent) : QObject(parent) {
    m_afterThem.setSingleShot(true);
    connect(&m_afterThem, &QTimer::timeout, this, &TypedAhead::sendOn);
    qApp->installEventFilter(this);
    qApp->installNativeEventFilter(this);
}

bool TypedAhead::nativeEventFilter(const QByteArray& type, void* message, long*) {
    if (type != "xcb_generic_event_t") return false;
    const auto& key = *static_cast<const xcb_key_press_event_t*>(message);
    if (key.response_type != XCB_KEY_PRESS && key.response_type != XCB_KEY_RELEASE) return false;
    m_keys.push_back(key);
    m_afterThem.start(0);
    return false;
}

bool TypedAhead::eventFilter(QObject* watched, QEvent* event) {
    if (watched->isWindowType() && (event->type() == QEvent::KeyPress || event->type() == QEvent::KeyRelease))
        while (!m_keys.empty() && m_keys.front().time <= static_cast<QKeyEvent*>(event)->timestamp())
            m_keys.pop_front();
    return false;
}

/// Qt has dropped them, as the dialog blocks the window that they were for.
void TypedAhead::sendOn() {
    const QWidget* const dialog = QApplication::activeModalWidget();
    if (!m_keys.empty() && dialog && qobject_cast<QLineEdit*>(dialog->focusWidget())) {
        xcb_connection_t* const server = xcb_connect(nullptr, nullptr);
        for (xcb_key_press_event_t& key : m_keys) {
            key.event = xcb_window_t(dialog->winId());
            const xcb_void_cookie_t sent = xcb_send_event_checked(
                server, 0, key.event, XCB_EVENT_MASK_NO_EVENT, reinterpret_cast<char*>(&key));
            std::free(xcb_request_check(server, sent)); // waits, as disconnecting wouldn't
        }
        xcb_disconnect(server);
    }
    m_keys.clear();
}

} // namespace Brenlix::GUI
