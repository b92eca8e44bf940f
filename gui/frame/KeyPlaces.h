#pragma once

#include <QAbstractNativeEventFilter>
#include <QPoint>

#include <map>
#include <optional>

class QKeyEvent;
class QScreen;

namespace Brenlix::GUI {

/// Where the mouse was when a key changed during a drag. Of several moves Qt tells only the last, also if a
/// key was pressed between them.
class KeyPlaces : private QAbstractNativeEventFilter {
public:
    KeyPlaces();

    /// On that screen, in its coordinates. None without a drag, and for a key that was asked for before.
    std::optional<QPoint> take(const QKeyEvent& key, const QScreen& screen);

private:
    bool nativeEventFilter(const QByteArray& type, void* message, long* result) override;

    std::map<ulong, QPoint> m_places; ///< in pixels, by the times of the keys
};

} // namespace Brenlix::GUI
