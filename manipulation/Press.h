#pragma once

#include <QMouseEvent>
#include <vector>

namespace Brenlix::MANIPULATION {

/// What a hand may have meant that has just missed it, the nearest first.
std::vector<QPoint> pixelsAround(const QPoint& pixel);

/// A mouse button that went down in the 3D view. How long it is held, the events' own clock tells: they may
/// have waited for a slow frame.
class Press {
public:
    explicit Press(const QMouseEvent& event);

    Qt::MouseButton button() const { return m_event.button(); }
    bool isSecondOfDoubleClick() const { return m_event.type() == QEvent::MouseButtonDblClick; }

    qint64 heldUntil(const QMouseEvent& event) const; ///< milliseconds
    bool isShort(const QMouseEvent& end) const;       ///< as a click is
    /// A click trembles: nothing follows the mouse before it has left the press, or the press is no longer
    /// short.
    bool isClick(const QMouseEvent& event) const;

    /// By how far the picture has moved beneath the mouse, as it does when a panel unfolds.
    QPoint shiftOfPicture() const;
    QPoint position() const { return m_event.pos() + shiftOfPicture(); } ///< of what was pressed
    QMouseEvent asSinglePress() const;                                   ///< there

private:
    const QMouseEvent m_event;
    const QPoint m_centre; ///< of the picture
};

} // namespace Brenlix::MANIPULATION
