#include "gui/frame/KeyPlaces.h"

#include "gui/frame/nativeKey.h"

#include <QCoreApplication>
#include <QKeyEvent>
#include <QScreen>

namespace Brenlix::GUI {

KeyPlaces::KeyPlaces() {
    qApp->installNativeEventFilter(this);
}

bool KeyPlaces::nativeEventFilter(const QByteArray& type, void* message, long*) {
    const xcb_key_press_event_t* const key = nativeKey(type, message);
    if (key && key->state & XCB_BUTTON_MASK_1) m_places[key->time] = {key->root_x, key->root_y};
    return false;
}

std::optional<QPoint> KeyPlaces::take(const QKeyEvent& key, const QScreen& screen) {
    const auto found = m_places.find(key.timestamp());
    if (found == m_places.end()) return {};
    const QPoint corner = screen.geometry().topLeft();
    const QPoint place = corner + (found->second - corner) / screen.devicePixelRatio();
    m_places.erase(m_places.begin(), std::next(found));
    return place;
}

} // namespace Brenlix::GUI
