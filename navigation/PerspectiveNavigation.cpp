#include "navigation/PerspectiveNavigation.h"

#include <Ogre.h>
#include <cmath>

namespace Brenlix::NAVIGATION {

void PerspectiveNavigation::resetCamera(AdjustmentSettings adjustment) {
    m_pitch = 0;
    m_camera->setPosition(Ogre::Vector3::ZERO);
    m_camera->setOrientation(Ogre::Quaternion::IDENTITY);
    m_camera->setProjectionType(Ogre::PT_PERSPECTIVE);
    m_camera->setFOVy(Ogre::Degree(float(adjustment.fieldOfView)));
    node().resetOrientation();
    node().setPosition(float(adjustment.x), float(adjustment.y), float(adjustment.z));
    performLeftRightTurn(float(adjustment.yaw));
    performUpDownTurn(float(adjustment.pitch));
    setLocked(adjustment.locked);
    Q_EMIT cameraPositionChanged(getCameraPosition());
}

void PerspectiveNavigation::centerViewToPoint(double x, double y, double z) {
    const Ogre::Vector3 way = Ogre::Vector3(float(x), float(y), float(z)) - m_camera->getDerivedPosition();
    const float horizontalWay = std::hypot(way.x, way.z);
    if (horizontalWay > 0) {
        const Ogre::Radian yaw(std::atan2(way.x, -way.z));
        performLeftRightTurn(yaw.valueDegrees() - float(getAdjustmentSettings().yaw));
    }
    if (!way.isZeroLength())
        performUpDownTurn(m_pitch - Ogre::Radian(std::atan2(way.y, horizontalWay)).valueDegrees());
}

void PerspectiveNavigation::activte() {
    if (Ogre::Viewport* const view = findView()) view->setSkiesEnabled(true);
}

bool PerspectiveNavigation::handleMouseMove(QMouseEvent* event) {
    if (!isNavigating(*event)) return false;
    const QPointF turn = QPointF(takeMouseWay(*event)) * m_settings.mouseSensitivity * m_settings.turningStep;
    performLeftRightTurn(float(turn.x()));
    performUpDownTurn(float(turn.y()));
    return true;
}

void PerspectiveNavigation::performUpDownTurn(float degrees) {
    const float target = std::clamp(m_pitch - degrees, -90.0f, 90.0f);
    pitch(target - std::exchange(m_pitch, target));
}

void PerspectiveNavigation::step(bool wheel, float x, float y, float z) {
    const double steps = wheel ? 1 : m_timeToMove / m_settings.movingTimerPeriod;
    performMovement(Ogre::Vector3(x, y, z) * float(steps * m_settings.movingStep));
    Q_EMIT cameraPositionChanged(getCameraPosition());
}

void PerspectiveNavigation::turn(bool wheel, float direction) {
    const int period = m_settings.turningTimerPeriod;
    const double steps = wheel ? period : m_timeToMove / period;
    performLeftRightTurn(direction * float(steps * m_settings.turningStep));
}

void PerspectiveNavigation::stepForward(bool wheel) {
    step(wheel, 0, 0, -1);
}
void PerspectiveNavigation::stepLeft(bool wheel) {
    step(wheel, -1, 0, 0);
}
void PerspectiveNavigation::stepRight(bool wheel) {
    step(wheel, 1, 0, 0);
}
void PerspectiveNavigation::stepBackward(bool wheel) {
    step(wheel, 0, 0, 1);
}
void PerspectiveNavigation::stepUp(bool wheel) {
    step(wheel, 0, 1, 0);
}
void PerspectiveNavigation::stepDown(bool wheel) {
    step(wheel, 0, -1, 0);
}
void PerspectiveNavigation::turnLeft(bool wheel) {
    turn(wheel, -1);
}
void PerspectiveNavigation::turnRight(bool wheel) {
    turn(wheel, 1);
}
void PerspectiveNavigation::turnUp() {
    performUpDownTurn(-float(m_settings.turningStep));
}
void PerspectiveNavigation::turnDown() {
    performUpDownTurn(float(m_settings.turningStep));
}

} // namespace Brenlix::NAVIGATION
