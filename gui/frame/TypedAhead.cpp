#include "gui/frame/TypedAhead.h"

#include "gui/frame/nativeKey.h"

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
    const xcb_key_press_event_t* const key = nativeKey(type, message);
    if (!key) return false;
    if (key->response_type & SENT_BY_PROGRAM) {
        if (m_numSent > 0) --m_numSent;
        return false;
    }
    m_keys.push_back(*key);
    m_afterThem.start(0);
    if (m_numSent == 0) return false;
    m_keys.back().event = XCB_NONE; // or it would overtake those that are under way
    return true;
}

bool TypedAhead::eventFilter(QObject* watched, QEvent* event) {
    if (!watched->isWindowType() ||
        (event->type() != QEvent::KeyPress && event->type() != QEvent::KeyRelease))
        return false;
    const ulong time = static_cast<QKeyEvent*>(event)->timestamp();
    if (!m_keys.empty() && m_keys.front().time < time && dialogForThem()) return true; // it comes after them
    while (!m_keys.empty() && m_keys.front().time <= time)
        m_keys.pop_front();
    return false;
}

QWidget* TypedAhead::textDialog() {
    QWidget* const dialog = QApplication::activeModalWidget();
    return dialog && qobject_cast<QLineEdit*>(dialog->focusWidget()) ? dialog : nullptr;
}

/// Qt drops keys for a window that a dialog blocks. Null if they were for the dialog itself.
QWidget* TypedAhead::dialogForThem() const {
    QWidget* const dialog = textDialog();
    return dialog && m_keys.front().event != dialog->winId() ? dialog : nullptr;
}

void TypedAhead::sendOn() {
    constexpr int MOMENT = 10; // milliseconds
    if (const QWidget* const dialog = m_keys.empty() ? nullptr : dialogForThem()) {
        // Until then, Qt gives all keys to the window that had the focus before.
        if (m_numSent > 0 || !dialog->isActiveWindow()) return m_afterThem.start(MOMENT);
        xcb_connection_t* const server = xcb_connect(nullptr, nullptr);
        for (xcb_key_press_event_t& key : m_keys) {
            key.event = xcb_window_t(dialog->winId());
            const xcb_void_cookie_t sent = xcb_send_event_checked(
                server, 0, key.event, XCB_EVENT_MASK_NO_EVENT, reinterpret_cast<char*>(&key));
            xcb_generic_error_t* const error = xcb_request_check(server, sent);
            if (!error) ++m_numSent;
            std::free(error);
        }
        xcb_disconnect(server);
    }
    m_keys.clear();
}

} // namespace Brenlix::GUI
