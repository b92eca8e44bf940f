#pragma once

#include "globals/tremble.h"
#include "gui/frame/desktop.h"

#include <QMouseEvent>
#include <QScreen>
#include <QWidget>
#include <optional>

namespace Brenlix::GUI {

/// Lets a window without a title bar follow the mouse, but never above the top of the screen.
class WindowDrag {
public:
    explicit WindowDrag(QWidget* window) : m_window(window) {}

    /// `grip` is where the mouse holds the window, counted from its corner. The window's own place says less:
    /// a window manager may have put it there without Qt's knowing.
    void begin(const QPoint& grip, const QPoint& press) {
        m_grip = grip;
        m_press = press;
        m_isTiled = DESKTOP::isTiled(*m_window);
    }
    void end() { m_grip.reset(); }

    void follow(const QMouseEvent& move) {
        if (m_press && isTremble(move.globalPos() - *m_press)) return;
        m_press.reset();
        if (!m_grip || (m_isTiled && DESKTOP::takeDrag(*m_window, DESKTOP::MOVE))) return;
        const QPoint place = move.globalPos() - *m_grip;
        m_window->move(place.x(), std::max(place.y(), m_window->screen()->availableGeometry().top()));
    }

private:
    QWidget* const m_window;
    std::optional<QPoint> m_grip;  ///< while the button is held
    std::optional<QPoint> m_press; ///< on the screen, until the mouse has left it
    bool m_isTiled = false;
};

} // namespace Brenlix::GUI
