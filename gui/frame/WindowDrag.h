#pragma once

#include <QScreen>
#include <QWidget>
#include <optional>

namespace Brenlix::GUI {

/// Lets a window without a title bar follow the mouse, but never above the top of the screen.
/// Positions are global.
class WindowDrag {
public:
    explicit WindowDrag(QWidget* window) : m_window(window) {}

    void begin(const QPoint& cursor) { m_offset = m_window->pos() - cursor; }
    void end() { m_offset.reset(); }

    void follow(const QPoint& cursor) {
        if (!m_offset) return;
        const QPoint place = cursor + *m_offset;
        m_window->move(place.x(), std::max(place.y(), m_window->screen()->availableGeometry().top()));
    }

private:
    QWidget* const m_window;
    std::optional<QPoint> m_offset;
};

} // namespace Brenlix::GUI
