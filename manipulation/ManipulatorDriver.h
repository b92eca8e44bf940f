#pragma once

#include "manipulation/ManipulatorBase.h"
#include "manipulation/ManipulatorFactory.h"
#include "manipulation/Press.h"

#include <QObject>
#include <deque>
#include <functional>
#include <map>
#include <optional>

class QKeyEvent;
class QMouseEvent;

namespace Brenlix::MANIPULATION {

/// Leads the input of the 3D view to the one manipulator that runs, or to the factory for a new one, and ends
/// that manipulator when its time has come. What a manipulator holds follows the mouse once that is no longer
/// a click; from there as if it had never been one.
///
/// A manipulator may wait with the event loop running. It is never entered again meanwhile: input is
/// swallowed, and requests are put off until the call has returned.
class ManipulatorDriver : public QObject {
    Q_OBJECT

public:
    explicit ManipulatorDriver(QObject* parent = nullptr) : QObject(parent) {}
    ~ManipulatorDriver() override;

    /// For every event of the view. False leaves it to the navigation. A release goes to whoever took the
    /// press; that of a key is rewritten to name the key of its press, whatever modifier has come since.
    bool handleEvent(QEvent* event);

    bool isRunning() const { return bool(m_manipulator); }

public Q_SLOTS:
    // The tools of the floor plan stay alive between gestures, so one of these is due before every change of
    // tool, mode or project.
    void dropManipulator();   ///< takes back the gesture under way, but nothing that has been let go
    void finishManipulator(); ///< ends it as it stands, as the loss of the keyboard does
    void update();            ///< after the camera has changed
    void pause();             ///< after an undo or a redo
    void handleTimedFinish();

Q_SIGNALS:
    void manipulationEvent(bool started);

private:
    friend class ManipulatorBase;

    struct HeldKey {
        int key;
        bool taken; ///< by a manipulator, not by the navigation
    };

    bool handleKeyPress(QKeyEvent* event);
    bool handleKeyRelease(QKeyEvent* event);
    bool handleMousePress(QMouseEvent* event);
    bool handleMouseMove(QMouseEvent* event);
    bool handleMouseRelease(QMouseEvent* event);
    void beginDrag();
    void handleEscape();

    bool deliver(QEvent* event);
    bool start(QEvent* event);
    bool feed(QEvent* event);
    void runTick(const std::function<void()>& tick);

    bool isDropped() const;     ///< into the view, and only waits for the end of Qt's drag
    void settle(QEvent* event); ///< ends a manipulator that has asked for it; the event may be null
    void finish(QEvent* event);
    void drop();

    /// Runs the action as the one call under way, and then what was put off meanwhile.
    void exclusively(const std::function<void()>& action);
    /// Runs it as soon as no call is under way, if there is a manipulator then.
    void request(std::function<void()> action);

    ManipulatorFactory m_factory;
    ManipulatorPtr m_manipulator;
    bool m_busy = false;
    std::deque<std::function<void()>> m_requests;
    std::map<qint64, HeldKey> m_heldKeys; ///< by their place on the keyboard
    std::optional<Press> m_press;         ///< of the left or the middle button
    std::optional<QPoint> m_drag;         ///< from the mouse to what it holds, once it is no longer a click
    bool m_rightButtonTaken = false;
};

} // namespace Brenlix::MANIPULATION
