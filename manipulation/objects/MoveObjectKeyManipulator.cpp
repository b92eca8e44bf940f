#include "manipulation/objects/MoveObjectKeyManipulator.h"

#include "manipulation/refusals.h"
#include "model/Object.h"
#include "model/Plane.h"
#include "workbench/commands/footing.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QKeyEvent>
#include <utility>

namespace Brenlix::MANIPULATION {

using BASE::Vector3;

namespace {

constexpr int TICK_MS = 33;
constexpr qint64 FIRST_STEP_MS = 50;
constexpr float SPEED = 50, FAST_SPEED = 100; // centimetres per second

} // namespace

MoveObjectKeyManipulator::MoveObjectKeyManipulator(const std::string& objectId)
    : PlacedObjectManipulator(objectId) {
    connectTick(m_moveTimer, [this] { handleMoveTimer(); });
}

bool MoveObjectKeyManipulator::initialiseManipulation(QEvent* event) {
    m_guard.setCode(m_isBreakthrough ? E_PEC_MOVE_OPENING_KEY : E_PEC_MOVE_OBJECT_KEY);
    if (!m_valid || !updateKeyState(event) || !pickUp()) {
        cancel();
        return false;
    }
    calulateMoveAxis();
    selectAlone();
    glideUntil(static_cast<QKeyEvent*>(event)->timestamp());
    startGliding();
    return true;
}

bool MoveObjectKeyManipulator::manipulate(QEvent* event) {
    if (const auto* const key = dynamic_cast<QKeyEvent*>(event)) glideUntil(key->timestamp());
    const bool used = updateKeyState(event);
    if (m_held.any()) {
        getFinishTimer()->stop();
        if (!m_moveTimer.isActive()) startGliding();
        return used;
    }
    m_moveTimer.stop();
    if (!getFinishTimer()->isActive()) getFinishTimer()->start();
    return true;
}

bool MoveObjectKeyManipulator::finishManipulation() {
    const Outcome outcome = putDown();
    return outcome == Outcome::MOVED || outcome == Outcome::UNCHANGED;
}

bool MoveObjectKeyManipulator::updateKeyState(const QEvent* event) {
    const auto* const key = dynamic_cast<const QKeyEvent*>(event);
    if (!key) return false;
    const bool isPress = key->type() == QEvent::KeyPress;
    if (key->key() == Qt::Key_Shift) {
        m_fast = isPress;
        return true;
    }

    const std::optional<KeyHelper::Direction> direction = KeyHelper::directionOf(key->key());
    if (!direction) return false;
    const bool isSideways = direction == KeyHelper::LEFT || direction == KeyHelper::RIGHT;
    const bool leavesWall = direction == KeyHelper::PLUS || direction == KeyHelper::MINUS;
    if (m_height ? !isSideways : m_isBreakthrough && leavesWall) {
        showRefusal(QObject::tr("Fenster und Türen können nicht in diese Richtung bewegt werden."));
        return false;
    }
    m_fast = KeyHelper::isFast(*key);
    m_held[*direction] = isPress;
    return true;
}

void MoveObjectKeyManipulator::calulateMoveAxis() {
    const Vector3 vertical(0, 1, 0), normal = parentNormal();
    Vector3 left, up;
    if (!m_parentPlane) {
        left = toWorld({1, 0, 0});
        up = toWorld({0, 0, 1});
    } else if (m_parentPlane->getPlaneType() == MODEL::E_PLANE_INNERWALL) {
        left = normal.cross(vertical).normalized();
        up = left.cross(normal).normalized();
    } else {
        WRAPPER::BackwardMapping& view = *WRAPPER::BackwardMapping::getInstance();
        left = view.getCameraRealUp().cross(view.getCameraDirection()).normalized();
        up = left.cross(vertical).normalized();
    }
    m_axes[KeyHelper::UP] = up;
    m_axes[KeyHelper::DOWN] = up.negated();
    m_axes[KeyHelper::LEFT] = left;
    m_axes[KeyHelper::RIGHT] = left.negated();
    m_axes[KeyHelper::PLUS] = normal;
    m_axes[KeyHelper::MINUS] = normal.negated();
}

void MoveObjectKeyManipulator::startGliding() {
    glideFor(FIRST_STEP_MS);
    m_moveTimer.start(TICK_MS);
}

/// Makes good the time before the last tick: a release in the time since may still wait behind a slow frame.
void MoveObjectKeyManipulator::handleMoveTimer() {
    const qint64 due = std::exchange(m_due, m_tickClock.restart());
    m_glided += due;
    glideFor(due);
}

/// The keys count for as long as they were held, whenever their events are handled.
void MoveObjectKeyManipulator::glideUntil(ulong time) {
    if (m_moveTimer.isActive()) glideFor(qint64(time - m_keyTime) - m_glided);
    m_keyTime = time;
    m_glided = m_due = 0;
    m_tickClock.start();
}

void MoveObjectKeyManipulator::glideFor(qint64 milliseconds) {
    Vector3 heading;
    for (size_t direction = 0; direction < m_axes.size(); ++direction)
        if (m_held[direction]) heading += m_axes[direction];
    heading.normalize();
    if (heading.length() == 0 || milliseconds <= 0) return; // opposite keys

    const float length = (m_fast ? FAST_SPEED : SPEED) * static_cast<float>(milliseconds) / 1000;
    const auto clearance = static_cast<float>(WORKBENCH::getClearance(m_object));
    slideTo(calculateObjectCenterOnParent() + parentNormal() * clearance + heading * length);
}

} // namespace Brenlix::MANIPULATION
