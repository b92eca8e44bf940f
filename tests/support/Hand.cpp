#include "tests/support/Hand.h"

#include <QGuiApplication>
#include <QPointer>
#include <QScrollArea>
#include <QStyleHints>
#include <QWindow>
#include <QtCore/qtestsupport_core.h>
#include <gtest/gtest.h>

#include <chrono>

// Qt's own way for tests, as <QTest> has it.
Q_GUI_EXPORT void qt_handleMouseEvent(QWindow* window, const QPointF& local, const QPointF& global,
                                      Qt::MouseButtons state, Qt::MouseButton button, QEvent::Type type,
                                      Qt::KeyboardModifiers mods, int timestamp);

namespace Brenlix::TESTS {

namespace {

struct Mouse {
    QPoint place = QCursor::pos(); ///< on the screen, as the next
    QPoint pressPlace;
    ulong pressTime = 0;
    Qt::MouseButtons buttons;
    QPointer<QWindow> window; ///< may go while it is clicked
};

Mouse& mouse() {
    static Mouse theOnlyOne;
    return theOnlyOne;
}

/// Null outside the frame. What is seen there may have a window of its own within the frame's.
QWindow* windowAt(const QWidget* frame, QPoint screenPlace) {
    const QPoint place = frame->mapFromGlobal(screenPlace);
    if (!frame->rect().contains(place)) return nullptr;
    const QWidget* const seen = frame->childAt(place);
    if (!seen) return frame->windowHandle();
    return seen->windowHandle() ? seen->windowHandle() : seen->nativeParentWidget()->windowHandle();
}

void bringIntoView(QWidget* target, QPoint place) {
    EXPECT_TRUE(target->isVisible()) << target->objectName().toStdString() << " can't be clicked";
    for (QWidget* around = target->parentWidget(); around; around = around->parentWidget())
        if (auto* const area = qobject_cast<QScrollArea*>(around)) {
            const QPoint spot = target->mapTo(area->widget(), place);
            area->ensureVisible(spot.x(), spot.y());
        }
}

/// As Qt does when the screen tells of a press.
void bringUp(QWindow* window) {
    while (window->parent())
        window = window->parent();
    if (window != QGuiApplication::focusWindow() && window->type() != Qt::Popup) window->requestActivate();
}

} // namespace

void Hand::click(QWidget* target, QPoint place, Qt::MouseButton button) const {
    const QStyleHints& hints = *QGuiApplication::styleHints();
    moveTo(target, place);
    const QPoint way = mouse().place - mouse().pressPlace;
    if (std::max(std::abs(way.x()), std::abs(way.y())) <= hints.mouseDoubleClickDistance())
        while (now() - mouse().pressTime <= ulong(hints.mouseDoubleClickInterval()))
            QTest::qWait(10);
    press(button);
    hold();
    release(button);
}

void Hand::doubleClick(QWidget* target, QPoint place) const {
    click(target, place);
    QTest::qWait(m_pressMs / 2);
    press();
    hold();
    release();
}

void Hand::drag(QWidget* target, QPoint from, QPoint to, Qt::MouseButton button) const {
    moveTo(target, from);
    press(button);
    QTest::qWait(m_pressMs);
    moveTo(target, to);
    QTest::qWait(m_pressMs);
    release(button);
}

void Hand::moveTo(QWidget* target, QPoint place) const {
    constexpr int STEPS = 5;
    const bool isLeading = mouse().buttons;
    const int stepMs = isLeading ? m_pressMs / 2 : 5; // a thing is led with more care
    if (!isLeading) bringIntoView(target, place);
    const QPoint from = mouse().place, to = target->mapToGlobal(place);
    for (int step = 1; step <= STEPS; ++step) {
        mouse().place = from + (to - from) * step / STEPS;
        if (!isLeading) mouse().window = windowAt(target->window(), mouse().place);
        if (mouse().window) send(QEvent::MouseMove, Qt::NoButton);
        QTest::qWait(stepMs);
    }
    if (!isLeading && target->mapToGlobal(place) != to) moveTo(target, place); // it is still unfolding
}

void Hand::press(Qt::MouseButton button) const {
    mouse().buttons |= button;
    mouse().pressPlace = mouse().place;
    mouse().pressTime = now();
    send(QEvent::MouseButtonPress, button);
}

void Hand::hold() const {
    QTest::qWait(m_pressMs / 2);
    for (const QPoint& tremble : {QPoint(1, 0), QPoint(0, 1)}) {
        mouse().place += tremble;
        send(QEvent::MouseMove, Qt::NoButton);
        QTest::qWait(m_pressMs / 4);
    }
}

void Hand::release(Qt::MouseButton button) const {
    mouse().buttons &= ~button;
    send(QEvent::MouseButtonRelease, button);
}

void Hand::letSlip() {
    mouse().buttons = {};
}

ulong Hand::now() {
    using namespace std::chrono;
    return ulong(duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count());
}

void Hand::send(QEvent::Type type, Qt::MouseButton button) const {
    QWindow* const window = mouse().window;
    const QPoint place = mouse().place;
    if (type == QEvent::MouseButtonPress && window) bringUp(window);
    qt_handleMouseEvent(window, window ? window->mapFromGlobal(place) : place, place, mouse().buttons, button,
                        type, m_keys, int(now()));
    QCoreApplication::processEvents();
}

} // namespace Brenlix::TESTS
