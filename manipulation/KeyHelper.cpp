#include "manipulation/KeyHelper.h"

#include "model/Object.h"

#include <QKeyEvent>
#include <algorithm>

namespace Brenlix::MANIPULATION {

namespace {

constexpr int REPEAT_MS = 50;

} // namespace

std::optional<KeyHelper::Direction> KeyHelper::directionOf(int key) {
    switch (key) {
    case Qt::Key_Up:
        return UP;
    case Qt::Key_Down:
        return DOWN;
    case Qt::Key_Left:
        return LEFT;
    case Qt::Key_Right:
        return RIGHT;
    case Qt::Key_Plus:
    case Qt::Key_Asterisk:
        return PLUS;
    case Qt::Key_Minus:
    case Qt::Key_Underscore:
        return MINUS;
    default:
        return std::nullopt;
    }
}

bool KeyHelper::isFast(const QKeyEvent& event) {
    const bool isNeeded = event.key() == Qt::Key_Plus && !event.modifiers().testFlag(Qt::KeypadModifier);
    return event.modifiers().testFlag(Qt::ShiftModifier) && !isNeeded;
}

KeyHelper::KeyHelper(const SmartPtr<MODEL::Object>& object, double step, double fastStep)
    : m_object(object), m_step(step), m_fastStep(fastStep) {
    for (const Direction direction : {UP, DOWN, LEFT, RIGHT, PLUS, MINUS})
        m_timers[direction].callOnTimeout([this, direction] {
            const TickRunner run = m_runTick; // the helper may not outlive the tick
            run([this, direction] { this->step(direction); });
        });
}

KeyHelper::~KeyHelper() = default;

bool KeyHelper::handleKeyPressEvent(const QKeyEvent* event) {
    const std::optional<Direction> direction = directionOf(event->key());
    if (direction && !m_timers[*direction].isActive()) {
        step(*direction);
        m_timers[*direction].start(REPEAT_MS);
    }
    return direction.has_value();
}

void KeyHelper::handleKeyReleaseEvent(const QKeyEvent* event) {
    if (const std::optional<Direction> direction = directionOf(event->key())) m_timers[*direction].stop();
}

int KeyHelper::getNumPressedKeys() const {
    return static_cast<int>(std::count_if(m_timers.begin(), m_timers.end(),
                                          [](const QTimer& timer) { return timer.isActive(); }));
}

} // namespace Brenlix::MANIPULATION
