#pragma once

#include "globals/SmartPtr.h"

#include <QTimer>
#include <array>
#include <functional>
#include <optional>

class QKeyEvent;

namespace Brenlix::MODEL {
class Object;
}

namespace Brenlix::MANIPULATION {

/// Turns held keys into a steady stream of steps on one object: one at the press, then one every 50 ms, for
/// each of the arrows, plus and minus by itself. A subclass says what a step does.
class KeyHelper {
public:
    enum Direction { UP, DOWN, LEFT, RIGHT, PLUS, MINUS, NUM_DIRECTIONS };

    /// Is given each repeated step to run, and may skip it.
    using TickRunner = std::function<void(const std::function<void()>&)>;

    /// With Shift held, plus and minus arrive as "*" and "_".
    static std::optional<Direction> directionOf(int key);

    /// Shift makes the steps larger, unless the keyboard has "+" only with it, as English ones do.
    static bool isFast(const QKeyEvent& event);

    virtual ~KeyHelper();

    void setTickRunner(TickRunner runner) { m_runTick = std::move(runner); }
    void setStep(bool fast) { m_fast = fast; }

    bool handleKeyPressEvent(const QKeyEvent* event); ///< false for any other key
    void handleKeyReleaseEvent(const QKeyEvent* event);
    int getNumPressedKeys() const;

protected:
    KeyHelper(const SmartPtr<MODEL::Object>& object, double step, double fastStep);

    virtual void doStep(Direction direction, double step) = 0;

    const SmartPtr<MODEL::Object> m_object;

private:
    void step(Direction direction) { doStep(direction, m_fast ? m_fastStep : m_step); }

    const double m_step;
    const double m_fastStep;
    bool m_fast = false;
    std::array<QTimer, NUM_DIRECTIONS> m_timers;
    TickRunner m_runTick = [](const std::function<void()>& tick) { tick(); };
};

} // namespace Brenlix::MANIPULATION
