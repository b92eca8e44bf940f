#include "workbench/scene/SceneStates.h"

#include "workbench/scene/ModelRegistry.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/picking/BackwardMapping.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <QFocusEvent>
#include <QMouseEvent>

namespace Brenlix::WORKBENCH {

using WRAPPER::SceneRenderingManager;
using WRAPPER::UpdateMapping;

namespace {

constexpr int QUIET_INTERVAL_MS = 2000;
constexpr int END_OF_MOVEMENT_MS = 300;

/// How many keys and right mouse buttons are held after the event.
int countHeldInput(int held, const QEvent& event) {
    const auto isRightButton = [&] {
        return static_cast<const QMouseEvent&>(event).button() == Qt::RightButton;
    };
    switch (event.type()) {
    case QEvent::KeyPress:
        return held + 1;
    case QEvent::KeyRelease:
        return held - 1;
    case QEvent::MouseButtonPress:
        return held + isRightButton();
    case QEvent::MouseButtonRelease:
        return held - isRightButton();
    case QEvent::FocusOut:
        return 0;
    default:
        return held;
    }
}

SceneRenderingManager& renderer() {
    return *SceneRenderingManager::getInstance();
}

UpdateMapping& mapping() {
    return *UpdateMapping::getInstance();
}

bool isMotion(const QEvent& event) {
    return event.type() == QEvent::MouseMove || event.type() == QEvent::Wheel ||
           event.type() == QEvent::HoverMove;
}

} // namespace

SceneStates::SceneStates(ModelRegistry& registry)
    : m_registry(registry), m_objectPriority(ModelRegistry::LOWEST_PRIORITY) {
    m_interactionTimer.setSingleShot(true);
    m_interactionTimer.setInterval(QUIET_INTERVAL_MS);
    connect(&m_interactionTimer, &QTimer::timeout, this, &SceneStates::interactionTimeUp);
    m_movementTimer.setSingleShot(true);
    m_movementTimer.setInterval(END_OF_MOVEMENT_MS);
    connect(&m_movementTimer, &QTimer::timeout, this, [this] {
        showBoxes(m_interactionCounter > 0);
        if (m_interactionCounter > 0) m_movementTimer.start();
    });
}

void SceneStates::connectRenderer() {
    connect(&renderer(), &SceneRenderingManager::requestHardwarePerformanceChange, this,
            &SceneStates::handleRequestHardwarePerformanceChange, Qt::UniqueConnection);
}

void SceneStates::setSceneState(E_SceneState state) {
    switch (state) {
    case MOVE_STATE:
        if (m_sceneState == MOVE_STATE && m_automaticRerendering) m_interactionTimer.start();
        break;
    case PHOTO_STATE:
    case STILL_STATE:
    case AO_STILL_STATE:
        showBoxes(false);
        break;
    case WALL_CONSTRUCTION_STATE:
        m_interactionTimer.stop();
        break;
    case POLYGON_VIEW_STATE:
        break;
    default:
        return;
    }
    if (state == m_sceneState) return;
    m_previousSceneState = std::exchange(m_sceneState, state);
    mapping().changeSceneState(state);
}

bool SceneStates::isStill() const {
    return m_sceneState == STILL_STATE || m_sceneState == AO_STILL_STATE;
}

void SceneStates::restartQuietInterval() {
    if (isStill() || m_sceneState == PHOTO_STATE) setSceneState(MOVE_STATE);
    m_interactionTimer.start();
}

void SceneStates::ensureQuietInterval() {
    if (!m_interactionTimer.isActive()) m_interactionTimer.start();
}

void SceneStates::handleInteraction(const QEvent& event) {
    const int heldBefore = m_interactionCounter;
    m_interactionCounter = std::max(0, countHeldInput(heldBefore, event));
    // The quiet begins with the release, or a picture would come between two steps of a walk.
    const bool moves = heldBefore > 0 || m_interactionCounter > 0 || isMotion(event);
    handleManipulation(moves);
    if (moves) noteMovement();
}

void SceneStates::noteMovement() {
    // A single event may be all, like a notch of the wheel: one frame can take its time.
    if (m_movementTimer.isActive()) showBoxes(true);
    m_movementTimer.start();
}

void SceneStates::showBoxes(bool show) {
    m_showsBoxes = show && m_sceneState == MOVE_STATE;
    if (m_showsBoxes)
        m_registry.restoreAllObjectPriorities(m_objectPriority, FULL);
    else
        m_registry.forceAllObjectsPriority(ModelRegistry::HIGHEST_PRIORITY);
}

void SceneStates::handleManipulation(bool started) {
    if (started)
        restartQuietInterval();
    else
        ensureQuietInterval();
}

void SceneStates::handleResize() {
    restartQuietInterval();
    // Their textures are as large as the window, and OGRE would make them anew at every step of its way. The
    // next still picture brings them back.
    renderer().removeGlowCompositor();
    renderer().removeSSAOCompositor();
}

void SceneStates::handleResized(QSize size) {
    ensureQuietInterval();
    renderer().renderWindowResized(size.width(), size.height());
}

void SceneStates::interactionTimeUp() {
    if (m_automaticSceneStateSwitch) quitMoveState();
}

void SceneStates::quitMoveState() {
    if (m_interactionCounter == 0 && m_sceneState == MOVE_STATE) setSceneState(STILL_STATE);
}

void SceneStates::enableWallConstructionMode(bool enable) {
    if (enable != isInWallConstructionMode())
        setSceneState(enable ? WALL_CONSTRUCTION_STATE : m_previousSceneState);
}

void SceneStates::enablePolygonMode(bool enable) {
    if (isInWallConstructionMode()) return;
    if (enable) m_interactionTimer.stop();
    setSceneState(enable ? POLYGON_VIEW_STATE : STILL_STATE);
}

void SceneStates::enableAutomaticSceneStateSwitch(bool enable) {
    m_automaticSceneStateSwitch = enable && m_automaticRerendering;
    if (m_automaticSceneStateSwitch) m_interactionTimer.start();
}

void SceneStates::enableAutomaticRerendering(bool enable) {
    m_interactionTimer.blockSignals(!enable);
    m_automaticRerendering = enable;
}

void SceneStates::triggerRendering() {
    if (isStill()) setSceneState(MOVE_STATE);
    renderer().triggerOneFrame();
}

void SceneStates::forceViewportUpdate() {
    renderer().triggerOneFrame();
}

void SceneStates::handleFocus(const QFocusEvent& event) {
    if (event.reason() == Qt::ActiveWindowFocusReason || event.reason() == Qt::OtherFocusReason)
        renderer().triggerOneFrame();
}

void SceneStates::renderFrame() {
    renderer().renderFrame(false);
    if (isStill() && std::exchange(m_firstStillFrame, false)) drawFirstStillFrame();
}

/// The effects of a still picture start from what the frame before has left, so there has to be one.
void SceneStates::drawFirstStillFrame() {
    const BASE::Vector3 position = WRAPPER::BackwardMapping::getInstance()->getCameraPosition();
    const BASE::Vector3 nudge(0.1f, 0.1f, 0.1f);

    mapping().changeSceneState(MOVE_STATE);
    mapping().updateMainCameraPosition(position + nudge);
    renderer().renderFrame(true);

    mapping().updateMainCameraPosition(position);
    mapping().changeSceneState(m_sceneState);
    renderer().renderFrame(true);
}

void SceneStates::resetObjectPriority() {
    m_objectPriority = ModelRegistry::LOWEST_PRIORITY;
}

void SceneStates::handleRequestHardwarePerformanceChange(bool decrease) {
    if (m_objectPriority == (decrease ? ModelRegistry::HIGHEST_PRIORITY : ModelRegistry::LOWEST_PRIORITY))
        return;
    m_objectPriority += decrease ? -1 : 1;
    if (m_showsBoxes) m_registry.updateObjectPriorityAndLod(m_objectPriority, FULL, !decrease);
}

QMap<E_GraphicOption, QVariant> SceneStates::getGraphicOptions() const {
    QMap<E_GraphicOption, QVariant> options = renderer().getGraphicOptions();
    options[E_GO_RENDER_TIME] = m_interactionTimer.interval();
    options[E_GO_AUTO_RENDER] = m_automaticRerendering;
    return options;
}

void SceneStates::setGraphicOptions(const QMap<E_GraphicOption, QVariant>& options) {
    bool isNumber = false;
    const int interval = options.value(E_GO_RENDER_TIME).toInt(&isNumber);
    if (isNumber && interval >= 0) m_interactionTimer.setInterval(interval);

    const bool automatic = options.value(E_GO_AUTO_RENDER, m_automaticRerendering).toBool();
    if (automatic != m_automaticRerendering) {
        enableAutomaticRerendering(automatic);
        enableAutomaticSceneStateSwitch(automatic);
    }
    renderer().setGraphicOptions(options);
}

} // namespace Brenlix::WORKBENCH
