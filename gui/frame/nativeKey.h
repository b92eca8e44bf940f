#pragma once

#include <QByteArray>
#include <xcb/xproto.h>

namespace Brenlix::GUI {

constexpr uint8_t SENT_BY_PROGRAM = 0x80; ///< marks the kind of an X11 event

/// A key that goes down or up, as X11 tells it to Qt; null if the event is another one.
inline const xcb_key_press_event_t* nativeKey(const QByteArray& type, const void* event) {
    if (type != "xcb_generic_event_t") return nullptr;
    const auto* const key = static_cast<const xcb_key_press_event_t*>(event);
    const int kind = key->response_type & ~SENT_BY_PROGRAM;
    return kind == XCB_KEY_PRESS || kind == XCB_KEY_RELEASE ? key : nullptr;
}

} // namespace Brenlix::GUI
