#include "navigation/SatelliteNavigation.h"

#include "globals/settings/PresetManager.h"

#include <Ogre.h>
#include <QMouseEvent>

namespace Brenlix::NAVIGATION {

void SatelliteNavigation::resetCamera(AdjustmentSettings adjustment) {
    m_camera->setPosition(Ogre::Vector3::ZERO);
    m_camera->setOrientation(Ogre::Quaternion::IDENTITY);
    m_camera->setProjectionType(Ogre::PT_ORTHOGRAPHIC);
    m_camera->pitch(Ogre::Degree(-90));
    node().setPosition(float(adjustment.x), float(adjustment.y), float(adjustment.z));
    node().resetOrientation();
    m_pitch = 0;
    performLeftRightTurn(float(adjustment.yaw));
    setLocked(adjustment.locked);

    // An adjustment of another navigation has no size.
    const auto sizeOr = [](double size, E_PresetValue preset) {
        return float(size > 0 ? size : PresetManager::getPreset(preset).toDouble());
    };
    // A preset is square, and all of it is to be seen. What has been seen before has the height that the
    // camera keeps while the view changes its shape.
    const bool isPreset = adjustment.orthographicWidth == adjustment.orthographicHeight;
    const Ogre::Viewport* const view = findView();
    if (isPreset && !(view && view->getActualHeight() < view->getActualWidth()))
        m_camera->setOrthoWindowWidth(sizeOr(adjustment.orthographicWidth, E_PV_SAT_NAV_WIDTH));
    else
        m_camera->setOrthoWindowHeight(sizeOr(adjustment.orthographicHeight, E_PV_SAT_NAV_HEIGHT));
    Q_EMIT cameraPositionChanged(getCameraPosition());
    Q_EMIT cameraOrthographicSizeChanged(getCameraOrthoSize());
}

void SatelliteNavigation::centerViewToPoint(double x, double, double z) {
    node().setPosition(float(x), node().getPosition().y, float(z));
    Q_EMIT cameraPositionChanged(getCameraPosition());
}

AdjustmentSettings SatelliteNavigation::getAdjustmentSettings() const {
    AdjustmentSettings result = Navigation::getAdjustmentSettings();
    result.orthographicWidth = m_camera->getOrthoWindowWidth();
    result.orthographicHeight = m_camera->getOrthoWindowHeight();
    return result;
}

void SatelliteNavigation::resized(QSize) {
    Q_EMIT cameraOrthographicSizeChanged(getCameraOrthoSize());
}

void SatelliteNavigation::activte() {
    if (Ogre::Viewport* const view = findView()) view->setSkiesEnabled(false);
}

bool SatelliteNavigation::handleWheel(QWheelEvent* event) {
    return performWheel(*event, {{&Navigation::stepForward, 1},
                                 {&Navigation::stepBackward, 1},
                                 {&Navigation::stepDown, 2},
                                 {&Navigation::stepUp, 1},
                                 {&Navigation::turnLeft, 1},
                                 {&Navigation::turnRight, 1}});
}

bool SatelliteNavigation::handleMouseMove(QMouseEvent* event) {
    if (!isNavigating(*event)) return false;
    updateMouseMoveStepSizes();
    const QPoint way = takeMouseWay(*event);
    performMovement({float(-way.x() * m_mouseStep.x()), 0, float(-way.y() * m_mouseStep.y())});
    Q_EMIT cameraPositionChanged(getCameraPosition());
    return true;
}

void SatelliteNavigation::updateMouseMoveStepSizes() {
    if (const QSizeF view = viewSize(); !view.isEmpty())
        m_mouseStep = {double(m_camera->getOrthoWindowWidth()) / view.width(),
                       double(m_camera->getOrthoWindowHeight()) / view.height()};
}

void SatelliteNavigation::setMinMaxOrthoDimension(double minWidth, double maxWidth, double, double) {
    m_minWidth = minWidth;
    m_maxWidth = maxWidth;
}

void SatelliteNavigation::adjustCameraZoom(bool zoomIn, bool wheel) {
    const double width = m_camera->getOrthoWindowWidth();
    // The camera keeps its height, and rounds the width. A view that was made to fit may lie beyond the
    // bounds.
    constexpr double ROUNDING = 1e-6;
    if (zoomIn ? width <= m_minWidth * (1 + ROUNDING) : width >= m_maxWidth * (1 - ROUNDING)) return;

    double change = wheel ? m_settings.magnifyWheelStep : m_settings.magnifyKeyStep * m_timeToMove / 1000;
    if (m_rapid) change *= wheel ? m_settings.magnifyWheelRapidFactor : m_settings.magnifyKeyRapidFactor;
    const double newWidth =
        zoomIn ? std::max(width / (1 + change), m_minWidth) : std::min(width * (1 + change), m_maxWidth);
    if (wheel && m_mouseInside) zoomAtMouse(float(width / newWidth));
    m_camera->setOrthoWindowWidth(float(newWidth));
    Q_EMIT cameraOrthographicSizeChanged(getCameraOrthoSize());
}

/// Keeps what is under the mouse there.
void SatelliteNavigation::zoomAtMouse(float magnification) {
    const QSizeF view = viewSize();
    const QPointF mouse = m_localMousePosition;
    if (!QRect({}, view.toSize()).contains(m_localMousePosition)) return;
    const Ogre::Ray ray =
        m_camera->getCameraToViewportRay(float(mouse.x() / view.width()), float(mouse.y() / view.height()));
    Ogre::Vector3 offset = ray.getOrigin() - node().getPosition();
    offset.y = 0;
    node().translate(offset * (magnification - 1), Ogre::Node::TS_WORLD);
    Q_EMIT cameraPositionChanged(getCameraPosition());
}

void SatelliteNavigation::step(bool wheel, float x, float z, double stepsOfWheel) {
    const double steps = wheel ? stepsOfWheel : m_timeToMove / m_settings.movingTimerPeriod;
    performMovement(Ogre::Vector3(x, 0, z) * float(2 * steps * m_settings.movingStep));
    Q_EMIT cameraPositionChanged(getCameraPosition());
}

void SatelliteNavigation::turn(bool wheel, float direction) {
    const double steps = wheel ? 1 : m_timeToMove / m_settings.turningTimerPeriod;
    performLeftRightTurn(direction * float(steps * m_settings.turningStep));
}

void SatelliteNavigation::stepForward(bool wheel) {
    step(wheel, 0, -1);
}
void SatelliteNavigation::stepBackward(bool wheel) {
    step(wheel, 0, 1);
}
void SatelliteNavigation::turnLeft(bool wheel) {
    step(wheel, -1, 0, m_settings.movingTimerPeriod);
}
void SatelliteNavigation::turnRight(bool wheel) {
    step(wheel, 1, 0, m_settings.movingTimerPeriod);
}
void SatelliteNavigation::stepLeft(bool wheel) {
    turn(wheel, -1);
}
void SatelliteNavigation::stepRight(bool wheel) {
    turn(wheel, 1);
}
void SatelliteNavigation::stepUp(bool wheel) {
    adjustCameraZoom(false, wheel);
}
void SatelliteNavigation::stepDown(bool wheel) {
    adjustCameraZoom(true, wheel);
}

} // namespace Brenlix::NAVIGATION
