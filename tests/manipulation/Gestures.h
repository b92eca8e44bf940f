#pragma once

#include "globals/errorcodes/RuntimeStateManager.h"
#include "globals/progress/StateHandler.h"
#include "globals/settings/ConfigManager.h"
#include "manipulation/ManipulatorDriver.h"
#include "tests/support/Hand.h"
#include "tests/support/Workbench.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QEventLoop>
#include <QGuiApplication>
#include <QKeyEvent>
#include <QMimeData>
#include <QMouseEvent>
#include <optional>

namespace Brenlix::TESTS {

/// A user's hands on the workbench: Qt's events, as the 3D view gets them, given to the real driver. Pointer,
/// buttons and modifiers are remembered from call to call. Each call answers whether the event was used.
///
///     struct Moving : testing::Test, Gestures {};
///     useTool(WorkSpace::E_IU_MOVE_OBJECT);
///     drag(pixelOf({0, 90, 0}), pixelOf({100, 90, 0}));
///     EXPECT_EQ(leftBehind(), "");
class Gestures : public Workbench {
public:
    using WorkSpace = WORKBENCH::WorkSpace;

    Gestures() {
        QObject::connect(&driver, &MANIPULATION::ManipulatorDriver::manipulationEvent, &workSpace,
                         &WorkSpace::handleManipulation);
    }

    MANIPULATION::ManipulatorDriver driver;

    /// For how many milliseconds the next events of mouse and keys have waited, as behind a slow frame.
    int lateness = 0;

    void useTool(WorkSpace::E_InputUsage tool) {
        driver.dropManipulator();
        workSpace.setInputUsageHint(tool);
    }

    static QPoint pixelOf(const BASE::Vector3& worldPoint) {
        double x = 0, y = 0;
        WRAPPER::BackwardMapping::getInstance()->projectPointOnScreen(worldPoint, x, y);
        return {qRound(x), qRound(y)};
    }
    static QPoint pixelOfPlan(const BASE::Vector2& point) { return pixelOf({point.x(), 0, point.y()}); }

    /// Lets the timers run.
    static void wait(int milliseconds) {
        QEventLoop loop;
        QTimer::singleShot(milliseconds, Qt::PreciseTimer, &loop, &QEventLoop::quit);
        loop.exec();
    }

    // The mouse

    bool moveTo(const QPoint& pixel) {
        m_pointer = pixel;
        return sendMouse(QEvent::MouseMove, Qt::NoButton);
    }
    bool press(const QPoint& pixel, Qt::MouseButton button = Qt::LeftButton) {
        m_pointer = pixel;
        m_buttons |= button;
        return sendMouse(QEvent::MouseButtonPress, button);
    }
    bool release(Qt::MouseButton button = Qt::LeftButton) {
        m_buttons &= ~button;
        return sendMouse(QEvent::MouseButtonRelease, button);
    }
    /// A hand trembles until it lets go. That is soon, however long the program takes.
    void click(const QPoint& pixel) {
        constexpr int TREMBLE_MS = 25;
        moveTo(pixel);
        m_shortTime = Hand::now();
        press(pixel);
        for (const QPoint& tremble : {QPoint(-1, 2), QPoint(3, -3)}) {
            moveTo(pixel + tremble);
            wait(TREMBLE_MS);
        }
        release();
        m_shortTime.reset();
    }
    /// A click, and at once the next press.
    void clickAndPress(const QPoint& pixel) {
        click(pixel);
        m_pointer = pixel;
        m_buttons |= Qt::LeftButton;
        sendMouse(QEvent::MouseButtonDblClick, Qt::LeftButton);
    }
    void doubleClick(const QPoint& pixel) {
        clickAndPress(pixel);
        release();
    }

    /// Moves there in a few steps, with time for each to show; long enough not to pass for a click.
    void glideTo(const QPoint& pixel) {
        constexpr int STEPS = 4, STEP_MS = 70;
        const QPoint from = m_pointer;
        for (int step = 1; step <= STEPS; ++step) {
            moveTo(from + (pixel - from) * step / STEPS);
            wait(STEP_MS);
        }
    }
    void drag(const QPoint& from, const QPoint& to) {
        moveTo(from);
        press(from);
        glideTo(to);
        release();
    }

    // The keyboard. Shift, Control and Alt show in all events while they are down.

    bool pressKey(int key) { return sendKey(QEvent::KeyPress, key); }
    bool releaseKey(int key) { return sendKey(QEvent::KeyRelease, key); }
    /// As short as a click.
    void tapKey(int key) {
        m_shortTime = Hand::now();
        pressKey(key);
        releaseKey(key);
        m_shortTime.reset();
    }
    void holdKey(int key, int milliseconds) {
        pressKey(key);
        wait(milliseconds);
        releaseKey(key);
    }
    void escape() { tapKey(Qt::Key_Escape); }

    /// Waits for the end of a gesture of the keys, which comes a moment after the last release.
    void waitForEnd() {
        for (int round = 0; round < 500 && driver.isRunning(); ++round)
            wait(10);
    }

    // The window

    /// No release comes for what was held.
    bool loseFocus() {
        m_buttons = Qt::NoButton;
        m_modifiers = Qt::NoModifier;
        return send(QFocusEvent(QEvent::FocusOut, Qt::ActiveWindowFocusReason));
    }
    bool leaveView() { return send(QEvent(QEvent::Leave)); }

    // A drag from elsewhere. These answer whether it is accepted; the data has to outlive the drag.

    bool dragEnter(const QMimeData& data, const QPoint& pixel) {
        m_dragged = &data;
        return sendDrag<QDragEnterEvent>(pixel);
    }
    bool dragTo(const QPoint& pixel) { return sendDrag<QDragMoveEvent>(pixel); }
    bool dropAt(const QPoint& pixel) {
        const bool isAccepted = sendDrag<QDropEvent>(pixel);
        waitForEnd();
        return isAccepted;
    }
    void dragLeave() { send(QDragLeaveEvent()); }

    template<typename Event>
    bool send(Event&& event) {
        return driver.handleEvent(&event);
    }

    // What a gesture leaves

    /// Names what has not been given back; empty when all has.
    std::string leftBehind() const {
        std::string left;
        if (workSpace.isLocked()) left += " lock";
        if (QGuiApplication::overrideCursor()) left += " cursor";
        if (errorCodes() != m_errorCodes) left += " code";
        if (!StateHandler::getInstance()->getProcessName().isEmpty()) left += " process";
        return left;
    }

    static QString statusMessage() { return StateHandler::getInstance()->getCurrentMessage(); }

    // As the program does them.
    void undo() {
        undoManager.undo(0);
        driver.pause();
    }
    void redo() {
        undoManager.redo(0);
        driver.pause();
    }

private:
    static std::vector<E_PotentialErrorCode> errorCodes() {
        return ConfigManager::getInstance()->getRuntimeStateManager()->getPECStack();
    }

    bool sendMouse(QEvent::Type type, Qt::MouseButton button) {
        return sendInput(QMouseEvent(type, m_pointer, button, m_buttons, m_modifiers));
    }

    bool sendKey(QEvent::Type type, int key) {
        const Qt::KeyboardModifiers before = m_modifiers;
        const bool down = type == QEvent::KeyPress;
        if (key == Qt::Key_Shift) m_modifiers.setFlag(Qt::ShiftModifier, down);
        if (key == Qt::Key_Control) m_modifiers.setFlag(Qt::ControlModifier, down);
        if (key == Qt::Key_Alt) m_modifiers.setFlag(Qt::AltModifier, down);
        return sendInput(QKeyEvent(type, key, before)); // the event turns the bit of its own key
    }

    template<typename Event>
    bool sendInput(Event&& event) {
        event.setTimestamp(m_shortTime.value_or(Hand::now() - ulong(lateness)));
        return send(event);
    }

    template<typename Event>
    bool sendDrag(const QPoint& pixel) {
        Event event(pixel, Qt::CopyAction | Qt::MoveAction, m_dragged, Qt::LeftButton, m_modifiers);
        send(event);
        return event.isAccepted();
    }

    const std::vector<E_PotentialErrorCode> m_errorCodes = errorCodes();
    QPoint m_pointer;
    Qt::MouseButtons m_buttons;
    Qt::KeyboardModifiers m_modifiers;
    const QMimeData* m_dragged = nullptr;
    std::optional<ulong> m_shortTime; ///< of all events of a click or a tap
};

} // namespace Brenlix::TESTS
