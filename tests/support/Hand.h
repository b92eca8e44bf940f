#pragma once

#include <QEvent>
#include <QWidget>

namespace Brenlix::TESTS {

/// The mouse in a person's hand, for tests in the program's own process: it glides to its place, and while it
/// presses, time passes and it trembles. Its events come through the window, with their time in milliseconds,
/// as those of the screen do: so focus, grabs and double clicks follow by themselves.
///
/// There is one mouse: each hand goes on where the last one has left it.
///
///     Hand().click(button);
///     Hand(Qt::ControlModifier).drag(&view, {100, 100}, {160, 120});
class Hand {
public:
    static constexpr int PRESS_MS = 100;

    /// `keys` are held by the other hand. A shorter press is for the hundreds of clicks on the way to a
    /// state.
    explicit Hand(Qt::KeyboardModifiers keys = {}, int pressMs = PRESS_MS)
        : m_keys(keys), m_pressMs(pressMs) {}

    // Places count in the widget's own pixels; without one, it's the middle. What lies further down is
    // scrolled to. Of two clicks at one place, the second waits until it is no double click.
    void click(QWidget* target, QPoint place, Qt::MouseButton button = Qt::LeftButton) const;
    void click(QWidget* target) const { click(target, target->rect().center()); }
    void doubleClick(QWidget* target, QPoint place) const;
    void doubleClick(QWidget* target) const { doubleClick(target, target->rect().center()); }
    void drag(QWidget* target, QPoint from, QPoint to, Qt::MouseButton button = Qt::LeftButton) const;

    // The parts, for what comes between them. While a button is down, the window where it went down gets all.
    void moveTo(QWidget* target, QPoint place) const;
    void press(Qt::MouseButton button = Qt::LeftButton) const;
    void hold() const; ///< as long as a click does, with its trembling
    void release(Qt::MouseButton button = Qt::LeftButton) const;
    static void letSlip(); ///< another program's window takes the releases

    static ulong now(); ///< as events tell it

private:
    void send(QEvent::Type type, Qt::MouseButton button) const;

    Qt::KeyboardModifiers m_keys;
    int m_pressMs;
};

} // namespace Brenlix::TESTS
