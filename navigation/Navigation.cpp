#include "navigation/Navigation.h"

#include "globals/progress/StateHandler.h"
#include "globals/sceneNames.h"
#include "globals/settings/ConfigManager.h"

#include <Ogre.h>
#include <OgreOverlayManager.h>
#include <QCursor>
#include <QMouseEvent>
#include <cmath>

namespace Brenlix::NAVIGATION {

namespace {

QVector3D toQt(const Ogre::Vector3& vector) {
    return {vector.x, vector.y, vector.z};
}

Ogre::Vector3 toOgre(const QVector3D& vector) {
    return {vector.x(), vector.y(), vector.z()};
}

/// Some systems turn the wheel sideways while Alt is held.
bool isHorizontal(const QWheelEvent& event) {
    return std::abs(event.angleDelta().x()) > std::abs(event.angleDelta().y());
}

/// In eighths of a degree.
int turnOf(const QWheelEvent& event) {
    return isHorizontal(event) ? event.angleDelta().x() : event.angleDelta().y();
}

/// In the order of `Movement`.
constexpr void (Navigation::*STEPS[])(bool) = {
    &Navigation::stepForward, &Navigation::stepLeft, &Navigation::stepRight, &Navigation::stepBackward,
    &Navigation::stepUp,      &Navigation::stepDown, &Navigation::turnLeft,  &Navigation::turnRight,
};

} // namespace

Navigation::Navigation(S_NavigationSettings settings) : m_settings(settings) {
    Ogre::SceneManager& scene = *Ogre::Root::getSingleton().getSceneManager(SCENE_MANAGER);
    m_camera = scene.hasCamera(MAIN_CAMERA) ? scene.getCamera(MAIN_CAMERA) : scene.createCamera(MAIN_CAMERA);
    if (!m_camera->isAttached()) {
        Ogre::SceneNode* const node = scene.hasSceneNode(MAIN_CAMERA_NODE)
                                          ? scene.getSceneNode(MAIN_CAMERA_NODE)
                                          : scene.getRootSceneNode()->createChildSceneNode(MAIN_CAMERA_NODE);
        node->attachObject(m_camera);
    }

    for (int i = 0; i < NUM_MOVEMENTS; ++i)
        connect(&m_keys[i], &QTimer::timeout, this, [this, i] { moveFor(m_keys[i].tick(), Movement(i)); });
}

Navigation::~Navigation() = default;

// Input

const Navigation::KeyBinding* Navigation::findBinding(int key) {
    // With Shift, a German keyboard gives colon and semicolon for period and comma.
    static const KeyBinding BINDINGS[] = {
        {Qt::Key_W, FORWARD, {}},        {Qt::Key_Up, FORWARD, {}},          {Qt::Key_S, BACKWARD, {}},
        {Qt::Key_Down, BACKWARD, {}},    {Qt::Key_A, LEFT, TURN_LEFT},       {Qt::Key_D, RIGHT, TURN_RIGHT},
        {Qt::Key_Left, TURN_LEFT, LEFT}, {Qt::Key_Right, TURN_RIGHT, RIGHT}, {Qt::Key_Comma, UP, {}},
        {Qt::Key_Semicolon, UP, {}},     {Qt::Key_PageUp, UP, {}},           {Qt::Key_Period, DOWN, {}},
        {Qt::Key_Colon, DOWN, {}},       {Qt::Key_PageDown, DOWN, {}},
    };
    const auto* const binding = std::find_if(std::begin(BINDINGS), std::end(BINDINGS),
                                             [key](const KeyBinding& entry) { return entry.key == key; });
    return binding == std::end(BINDINGS) ? nullptr : binding;
}

bool Navigation::refusesInput() {
    if (m_enabled && m_locked)
        StateHandler::getInstance()->newStatusMessage(
            tr("Die aktuelle Navigation ist gesperrt.::x - zum Entsperren der Navigation"), E_ST_ABORT, 1500);
    return !m_enabled || m_locked;
}

bool Navigation::onKeyPress(QKeyEvent* event) {
    if (m_enabled && event->key() == Qt::Key_X && event->modifiers() == Qt::NoModifier) {
        if (!event->isAutoRepeat()) m_locked = !m_locked;
        return true;
    }
    if (refusesInput()) return false;

    m_rapid = event->modifiers() & Qt::ShiftModifier;
    const KeyBinding* const binding = findBinding(event->key());
    if (!binding || event->isAutoRepeat()) return false;
    const std::optional<Movement> movement =
        event->modifiers() == Qt::ControlModifier ? binding->withControl : binding->movement;
    if (!movement) return false;
    if (!m_keys[*movement].isActive()) {
        m_keys[*movement].press(*event, *movement < TURN_LEFT ? m_settings.movingTimerPeriod
                                                              : m_settings.turningTimerPeriod);
        Q_EMIT interactionEvent(event);
    }
    return true;
}

bool Navigation::onKeyRelease(QKeyEvent* event) {
    if (event->isAutoRepeat()) return false;
    if (event->key() == Qt::Key_Escape) stopNavigation();
    if (event->key() == Qt::Key_Shift) m_rapid = false;

    const KeyBinding* const binding = findBinding(event->key());
    if (!binding) return event->key() == Qt::Key_Shift;
    // Control may have been pressed or released in the meantime.
    endMovement(binding->movement, *event);
    if (binding->withControl) endMovement(*binding->withControl, *event);
    Q_EMIT interactionEvent(event); // once, like the press: listeners count the keys that are held
    return true;
}

void Navigation::endMovement(Movement movement, const QKeyEvent& release) {
    if (m_keys[movement].isActive()) moveFor(m_keys[movement].release(release), movement);
}

void Navigation::moveFor(qint64 milliseconds, Movement movement) {
    m_timeToMove = double(milliseconds);
    (this->*STEPS[movement])(false);
}

bool Navigation::onMousePress(QMouseEvent* event) {
    if (refusesInput() || event->button() != Qt::RightButton) return false;
    if (m_mouseState == IDLE) {
        m_mousePosition = event->globalPos();
        m_mouseState = DRAGGING;
    }
    Q_EMIT interactionEvent(event);
    return true;
}

bool Navigation::onMouseRelease(QMouseEvent* event) {
    if (event->button() == Qt::RightButton && m_mouseState == DRAGGING) m_mouseState = IDLE;
    Q_EMIT interactionEvent(event);
    return false;
}

bool Navigation::onMouseMove(QMouseEvent* event) {
    if (refusesInput()) return false;
    m_localMousePosition = event->pos();
    const bool isDragged = event->buttons() & Qt::RightButton;
    if (m_mouseState == IDLE && (isDragged || m_freeLook)) {
        m_mousePosition = event->globalPos();
        m_mouseState = isDragged ? DRAGGING : FREE_LOOK;
    }
    if (isNavigating(*event)) Q_EMIT interactionEvent(event);
    return handleMouseMove(event);
}

bool Navigation::onWheel(QWheelEvent* event) {
    if (refusesInput()) return false;
    m_localMousePosition = event->position().toPoint(); // a gesture may have kept the moves to itself
    Q_EMIT interactionEvent(event);
    constexpr Qt::KeyboardModifiers ZOOM = Qt::ControlModifier | Qt::AltModifier;
    if ((event->modifiers() & ZOOM) != ZOOM) return handleWheel(event);
    if (getMetapher() == E_NM_SATELLITE) return false;
    const int notches = turnOf(*event) / 8 / 15;
    const double fov = std::max(std::min(getCameraFov() - notches, m_maxFov), m_minFov);
    m_camera->setFOVy(Ogre::Degree(float(fov)));
    return true;
}

bool Navigation::onEnterLeaveEvent(QEvent* event) {
    if (event->type() == QEvent::Enter) m_mouseInside = true;
    if (event->type() == QEvent::Leave) m_mouseInside = false;
    return false;
}

bool Navigation::onFocusEvent(QFocusEvent* event) {
    if (event->type() == QEvent::FocusOut) abort(event);
    return false;
}

void Navigation::abort(QEvent* event) {
    m_rapid = false;
    if (m_mouseState == DRAGGING) m_mouseState = IDLE;
    for (KeyTimer& key : m_keys)
        if (key.isActive()) {
            key.stop();
            Q_EMIT interactionEvent(event);
        }
}

void Navigation::init() {
    m_freeLook = true;
    if (m_mouseState != IDLE) return;
    m_mousePosition = QCursor::pos();
    m_mouseState = FREE_LOOK;
}

void Navigation::release() {
    m_freeLook = false;
    if (m_mouseState == FREE_LOOK) m_mouseState = IDLE;
    stopNavigation();
}

void Navigation::stopNavigation() {
    for (KeyTimer& key : m_keys)
        key.stop();
}

// Movement

bool Navigation::isNavigating(const QMouseEvent& event) {
    return event.buttons() == Qt::RightButton || event.buttons() == (Qt::LeftButton | Qt::RightButton) ||
           ConfigManager::getInstance()->forceNavigation();
}

QPoint Navigation::takeMouseWay(const QMouseEvent& event) {
    return event.globalPos() - std::exchange(m_mousePosition, event.globalPos());
}

bool Navigation::performWheel(const QWheelEvent& event, const WheelActions& actions) {
    const double sizeOfStep = 1 / m_settings.wheelSensitivity; // in degrees
    const int turn = turnOf(event) + m_wheelRemainder;
    const int steps = int(turn / 8 / sizeOfStep);
    const bool isForward = steps > 0;
    const WheelAction& action = event.modifiers() == Qt::AltModifier
                                    ? (isForward ? actions.forwardWithAlt : actions.backWithAlt)
                                : isHorizontal(event) ? (isForward ? actions.left : actions.right)
                                                      : (isForward ? actions.forward : actions.back);
    for (int i = 0; i < std::abs(steps) * action.repeats; ++i)
        (this->*action.step)(true);
    m_wheelRemainder = int(turn - sizeOfStep * steps * 8);
    return true;
}

void Navigation::performMovement(Ogre::Vector3 way) {
    node().translate(m_rapid ? way * 2 : way, Ogre::Node::TS_LOCAL);
    Ogre::Vector3 position = node()._getDerivedPosition();
    position.makeFloor(toOgre(m_cubeMax));
    position.makeCeil(toOgre(m_cubeMin));
    node().setPosition(position);
}

void Navigation::performLeftRightTurn(float degrees) {
    node().yaw(Ogre::Degree(-degrees), Ogre::Node::TS_WORLD);
}

// The camera

void Navigation::setMinMaxFov(double min, double max) {
    m_minFov = min;
    m_maxFov = max;
}

void Navigation::setNavigationCube(double minX, double minY, double minZ, double maxX, double maxY,
                                   double maxZ) {
    m_cubeMin = {float(minX), float(minY), float(minZ)};
    m_cubeMax = {float(maxX), float(maxY), float(maxZ)};
}

Ogre::SceneNode& Navigation::node() const {
    return *m_camera->getParentSceneNode();
}

Ogre::Viewport* Navigation::findView() {
    Ogre::RenderTarget* const window = Ogre::Root::getSingleton().getRenderTarget(RENDER_WINDOW);
    return window && window->hasViewportWithZOrder(MAIN_VIEWPORT) ? window->getViewportByZOrder(MAIN_VIEWPORT)
                                                                  : nullptr;
}

QSizeF Navigation::viewSize() {
    const Ogre::Viewport* const view = findView();
    return view ? QSizeF(view->getActualWidth(), view->getActualHeight()) /
                      double(Ogre::OverlayManager::getSingleton().getPixelRatio())
                : QSizeF();
}

AdjustmentSettings Navigation::getAdjustmentSettings() const {
    AdjustmentSettings result;
    const Ogre::Vector3& position = m_camera->getDerivedPosition();
    result.x = position.x;
    result.y = position.y;
    result.z = position.z;
    // Wherever the camera looks, this axis stays level.
    const Ogre::Vector3 right = node().getOrientation().xAxis();
    result.yaw = Ogre::Radian(std::atan2(right.z, right.x)).valueDegrees();
    result.pitch = -m_pitch;
    result.locked = m_locked;
    result.fieldOfView = getCameraFov();
    return result;
}

QVector3D Navigation::getCameraPosition() const {
    return toQt(m_camera->getDerivedPosition());
}

QVector3D Navigation::getCameraDirection() const {
    return toQt(m_camera->getDerivedDirection());
}

QVector3D Navigation::getCameraUp() const {
    return toQt(m_camera->getDerivedUp());
}

double Navigation::getCameraFov() const {
    return m_camera->getFOVy().valueDegrees();
}

QVector2D Navigation::getCameraOrthoSize() const {
    return {m_camera->getOrthoWindowWidth(), m_camera->getOrthoWindowHeight()};
}

} // namespace Brenlix::NAVIGATION
