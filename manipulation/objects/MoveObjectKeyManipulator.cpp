#include "manipulation/objects/MoveObjectKeyManipulator.h"

#include "manipulation/refusals.h"
#include "model/Object.h"
#include "model/Plane.h"
#include "workbench/commands/footing.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QKeyEvent>

namespace Brenlix::MANIPULATION {

using BASE::Vector3;

namespace {

constexpr int TICK_MS = 33;
constexpr qint64 FIRST_STEP_MS = 50;
constexpr float SPEED = 50, FAST_SPEED = 100; // centimetres per second

} // namespace

MoveObjectKeyManipulator::MoveObjectKeyManipulator(const std::string& objectId)
    : PlacedObjectManipulator(objectId) {
    connectTick(m_keyTimer, [this] { glideFor(m_keyTimer.tick()); });
}

bool MoveObjectKeyManipulator::initialiseManipulation(QEvent* event) {
    m_guard.setCode(m_isBreakthrough ? E_PEC_MOVE_OPENING_KEY : E_PEC_MOVE_OBJECT_KEY);
    const auto& press = static_cast<const QKeyEvent&>(*event);
    if (!m_valid || !updateKeyState(press) || !pickUp()) {
        cancel();
        return false;
    }
    calulateMoveAxis();
    selectAlone();
    glideFor(FIRST_STEP_MS);
    m_keyTimer.press(press, TICK_MS);
    return true;
}

bool MoveObjectKeyManipulator::manipulate(QEvent* event) {
    const auto* const key = dynamic_cast<QKeyEvent*>(event);
    const bool isGliding = m_held.any();
    if (!key) return !isGliding;

    if (isGliding) glideFor(m_keyTimer.release(*key)); // as the keys were held so far
    const bool used = updateKeyState(*key);
    if (m_held.none()) {
        if (!getFinishTimer()->isActive()) getFinishTimer()->start();
        return true;
    }
    getFinishTimer()->stop();
    if (!isGliding) glideFor(FIRST_STEP_MS);
    m_keyTimer.press(*key, TICK_MS);
    return used;
}

bool MoveObjectKeyManipulator::finishManipulation() {
    const Outcome outcome = putDown();
    return outcome == Outcome::MOVED || outcome == Outcome::UNCHANGED;
}

bool MoveObjectKeyManipulator::updateKeyState(const QKeyEvent& event) {
    const bool isPress = event.type() == QEvent::KeyPress;
    if (event.key() == Qt::Key_Shift) {
        m_fast = isPress;
        return true;
    }

    const std::optional<KeyHelper::Direction> direction = KeyHelper::directionOf(event.key());
    if (!direction) return false;
    const bool isSideways = direction == KeyHelper::LEFT || direction == KeyHelper::RIGHT;
    const bool leavesWall = direction == KeyHelper::PLUS || direction == KeyHelper::MINUS;
    if (m_height ? !isSideways : m_isBreakthrough && leavesWall) {
        showRefusal(QObject::tr("Fenster und Türen können nicht in diese Richtung bewegt werden."));
        return false;
    }
    m_fast = KeyHelper::isFast(event);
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

void MoveObjectKeyManipulator::glideFor(qint64 milliseconds) {
    Vector3 heading;
    for (size_t direction = 0; direction < m_axes.size(); ++direction)
        if (m_held[direction]) heading += m_axes[direction];
    heading.normalize();
    const float length = (m_fast ? FAST_SPEED : SPEED) * static_cast<float>(milliseconds) / 1000;
    if (heading.length() * length == 0) return; // opposite keys, or no time yet

    const auto clearance = static_cast<float>(WORKBENCH::getClearance(m_object));
    slideTo(calculateObjectCenterOnParent() + parentNormal() * clearance + heading * length);
}

} // namespace Brenlix::MANIPULATION
