#pragma once

#include "globals/SmartObject.h"
#include "globals/SmartPtr.h"
#include "manipulation/GestureGuard.h"
#include "manipulation/ManipulationState.h"

#include <QString>
#include <QTimer>
#include <functional>

class QEvent;

namespace Brenlix::MANIPULATION {

class ManipulatorDriver;

/// Turns the input of one interaction in the 3D view (a drag, a click, held keys, a drop) into an edit.
///
/// The driver calls the public operations. A manipulator ends by setting `E_MS_READY`, by starting its finish
/// timer, by `cancel`, or with the focus of the view. It ends once: after `finish` or `cancel`, `m_guard` is
/// released and neither `finishManipulation` nor `abort` is called again, so a finish that fails has to clean
/// up by itself.
class ManipulatorBase : public SmartObject {
public:
    // `init` and `handle` answer whether the event was used; the others whether they succeeded.
    bool init(QEvent* event);
    bool handle(QEvent* event);
    bool finish();
    bool finish(QEvent* event);
    bool cancel();

    void pause();  ///< after an undo or a redo
    void update(); ///< after the camera has changed
    bool valid();

    E_ManipulationState getCurrentState() const { return m_state; }
    QTimer* getFinishTimer() { return &m_finishTimer; } ///< single shot, 200 ms

    virtual QString getManipulationName() const = 0; ///< for the user

protected:
    ManipulatorBase();

    virtual bool initialiseManipulation(QEvent* event) = 0;
    virtual bool manipulate(QEvent* event) = 0;
    virtual bool finishManipulation() = 0;
    /// Who overrides only one of the two keeps the other in sight with `using`.
    virtual bool finishManipulation(QEvent*) { return finishManipulation(); }
    virtual void pauseManipulation() {}
    virtual bool abort() = 0; ///< takes back what the interaction has changed
    virtual bool isValid() const = 0;
    virtual void updateManipulation() {}

    void setManipulationState(E_ManipulationState state); ///< `E_MS_CANCELLED` runs `abort`

    /// Does what a timer asks for, like an event: not while another call is under way, and no longer after
    /// the end. The manipulator may be gone when this returns.
    void runTick(const std::function<void()>& tick);
    void connectTick(QTimer& timer, std::function<void()> tick); ///< `runTick` at each of its time-outs

    GestureGuard m_guard;

private:
    friend class ManipulatorDriver;

    template<typename Finish>
    bool finishBy(Finish finishing);
    bool abortOnce();
    bool followsOutsideChanges() const;

    QTimer m_finishTimer;
    E_ManipulationState m_state = E_MS_CREATED;
    bool m_ended = false;
    ManipulatorDriver* m_driver = nullptr; ///< while one holds it
};

using ManipulatorPtr = SmartPtr<ManipulatorBase>;

} // namespace Brenlix::MANIPULATION
