#pragma once

#include <QElapsedTimer>
#include <QKeyEvent>
#include <QTimer>
#include <algorithm>
#include <utility>

namespace Brenlix {

/// Ticks while a key is held, and tells how long it moves something: from its press to its release, as the
/// two events say, since the program may have been busy meanwhile. All times are milliseconds.
class KeyTimer : public QTimer {
public:
    void press(const QKeyEvent& event, int interval) {
        m_pressed = event.timestamp();
        m_moved = m_lastTick = 0;
        m_clock.start();
        start(interval);
    }

    /// The time to move for at a tick. It ends with the tick before, as the release may have come since then
    /// and wait behind a slow frame.
    qint64 tick() {
        const qint64 before = std::exchange(m_moved, m_lastTick);
        m_lastTick = m_clock.elapsed();
        return m_moved - before;
    }

    /// The time that is left.
    qint64 release(const QKeyEvent& event) {
        stop();
        return std::max<qint64>(0, qint64(event.timestamp() - m_pressed) - m_moved);
    }

private:
    ulong m_pressed = 0;
    QElapsedTimer m_clock; ///< since the program knows of the press
    qint64 m_lastTick = 0, m_moved = 0;
};

} // namespace Brenlix
