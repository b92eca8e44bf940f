#pragma once

#include <QMouseEvent>
#include <QScreen>
#include <QWidget>
#include <optional>

namespace Brenlix::GUI {

/// Lets a window without a title bar follow the mouse, but never above the top of the screen.
class WindowDrag {
public:
    explicit WindowDrag(QWidget* window) : m_window(window) {}

    /// The press tells where the window is: a window manager may have placed it without Qt's knowing.
    void begin(const QMouseEvent& press) { m_offset = press.windowPos().toPoint(); }
    void end() { m_offset.reset(); }

    void follow(const QMouseEvent& move) {
        if (!m_offset) return;
        const QPoint place = move.globalPos() - *m_offset;
        m_window->move(place.x(), std::max(place.y(), m_window->screen()->availableGeometry().top()));
    }

private:
    QWidget* const m_window;
    std::optional<QPoint> m_offset; ///< of the mouse in the window
};

} // namespace Brenlix::GUI
