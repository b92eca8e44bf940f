#include "workbench/WorkSpace.h"
#include "workbench/scene/ModelRegistry.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/picking/BackwardMapping.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <QFocusEvent>
#include <QMouseEvent>

namespace Brenlix::WORKBENCH {

namespace {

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

bool isMotion(const QEvent& event) {
    return event.type() == QEvent::MouseMove || event.type() == QEvent::Wheel ||
           event.type() == QEvent::HoverMove;
}

bool showsRooms(E_SceneState state) {
    return state == MOVE_STATE || state == STILL_STATE || state == AO_STILL_STATE;
}

} // namespace

void WorkSpace::setSceneState(E_SceneState state) {
    switch (state) {
    case MOVE_STATE:
        m_modelRegistry->restoreAllObjectPriorities(m_objectPriority, m_objectLod);
        if (m_sceneState == MOVE_STATE && m_automaticRerendering) m_interactionTimer.start();
        break;
    case PHOTO_STATE:
        m_renderer->setupPhotoCamera(getProject()->getCamera(0));
        [[fallthrough]];
    case STILL_STATE:
    case AO_STILL_STATE:
        m_modelRegistry->forceAllObjectsPriority(ModelRegistry::HIGHEST_PRIORITY);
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
    m_updateMapping->changeSceneState(state);
}

bool WorkSpace::isStill() const {
    return m_sceneState == STILL_STATE || m_sceneState == AO_STILL_STATE;
}

void WorkSpace::restartQuietInterval() {
    if (isStill() || m_sceneState == PHOTO_STATE) setSceneState(MOVE_STATE);
    m_interactionTimer.start();
}

void WorkSpace::ensureQuietInterval() {
    if (!m_interactionTimer.isActive()) m_interactionTimer.start();
}

void WorkSpace::handleInteraction(QEvent* event) {
    const int heldBefore = m_interactionCounter;
    m_interactionCounter = std::max(0, countHeldInput(heldBefore, *event));
    // The quiet begins with the release, or a picture would come between two steps of a walk.
    handleManipulation(heldBefore > 0 || m_interactionCounter > 0 || isMotion(*event));
}

void WorkSpace::handleManipulation(bool started) {
    if (started)
        restartQuietInterval();
    else
        ensureQuietInterval();
}

void WorkSpace::handleResize(QSize) {
    restartQuietInterval();
    // Their textures are as large as the window, and OGRE would make them anew at every step of its way. The
    // next still picture brings them back.
    m_renderer->removeGlowCompositor();
    m_renderer->removeSSAOCompositor();
}

void WorkSpace::handleResized(QSize size) {
    ensureQuietInterval();
    m_renderer->renderWindowResized(size.width(), size.height());
}

void WorkSpace::interactionTimeUp() {
    if (m_automaticSceneStateSwitch) quitMoveState();
}

void WorkSpace::quitMoveState() {
    if (m_interactionCounter == 0 && m_sceneState == MOVE_STATE) setSceneState(STILL_STATE);
}

void WorkSpace::enableWallConstructionMode(bool enable) {
    if (enable != isInWallConstructionMode())
        setSceneState(enable ? WALL_CONSTRUCTION_STATE : m_previousSceneState);
}

void WorkSpace::enablePolygonMode(bool enable) {
    if (isInWallConstructionMode()) return;
    if (enable) m_interactionTimer.stop();
    setSceneState(enable ? POLYGON_VIEW_STATE : STILL_STATE);
}

void WorkSpace::enableAutomaticSceneStateSwitch(bool enable) {
    m_automaticSceneStateSwitch = enable && m_automaticRerendering;
    if (m_automaticSceneStateSwitch) m_interactionTimer.start();
}

void WorkSpace::enableAutomaticRerendering(bool enable) {
    m_interactionTimer.blockSignals(!enable);
    m_automaticRerendering = enable;
}

void WorkSpace::triggerRendering() {
    if (isStill()) setSceneState(MOVE_STATE);
    m_renderer->triggerOneFrame();
}

void WorkSpace::forceViewportUpdate() {
    m_renderer->triggerOneFrame();
}

void WorkSpace::focusEvent(QFocusEvent* event) {
    if (event->reason() == Qt::ActiveWindowFocusReason || event->reason() == Qt::OtherFocusReason)
        m_renderer->triggerOneFrame();
}

void WorkSpace::handleShowRequest() {
    if (m_workingMode != E_WM_FLOORPLAN) m_renderer->triggerOneFrame();
}

void WorkSpace::renderFrame() {
    m_renderer->renderFrame(false);
    if (isStill() && std::exchange(m_firstStillFrame, false)) drawFirstStillFrame();
}

/// The effects of a still picture start from what the frame before has left, so there has to be one.
void WorkSpace::drawFirstStillFrame() {
    const BASE::Vector3 position = WRAPPER::BackwardMapping::getInstance()->getCameraPosition();
    const BASE::Vector3 nudge(0.1f, 0.1f, 0.1f);

    m_updateMapping->changeSceneState(MOVE_STATE);
    m_updateMapping->updateMainCameraPosition(position + nudge);
    m_renderer->renderFrame(true);

    m_updateMapping->updateMainCameraPosition(position);
    m_updateMapping->changeSceneState(m_sceneState);
    m_renderer->renderFrame(true);
}

void WorkSpace::startShaderedRendering() {
    m_shaderedRenderingToken = lock(false);
}

void WorkSpace::finishShaderedRendering() {
    releaseLock(std::exchange(m_shaderedRenderingToken, 0), false);
}

void WorkSpace::handleRequestHardwarePerformanceChange(bool decrease) {
    if (m_objectPriority == (decrease ? ModelRegistry::HIGHEST_PRIORITY : ModelRegistry::LOWEST_PRIORITY))
        return;
    m_objectPriority += decrease ? -1 : 1;
    m_modelRegistry->updateObjectPriorityAndLod(m_objectPriority, m_objectLod, !decrease);
}

QMap<E_GraphicOption, QVariant> WorkSpace::getGraphicOptions() {
    QMap<E_GraphicOption, QVariant> options =
        WRAPPER::SceneRenderingManager::getInstance()->getGraphicOptions();
    options[E_GO_RENDER_TIME] = m_interactionTimer.interval();
    options[E_GO_AUTO_RENDER] = m_automaticRerendering;
    return options;
}

void WorkSpace::setGraphicOptions(const QMap<E_GraphicOption, QVariant>& options) {
    bool isNumber = false;
    const int interval = options.value(E_GO_RENDER_TIME).toInt(&isNumber);
    if (isNumber && interval >= 0) m_interactionTimer.setInterval(interval);

    const bool automatic = options.value(E_GO_AUTO_RENDER, m_automaticRerendering).toBool();
    if (automatic != m_automaticRerendering) {
        enableAutomaticRerendering(automatic);
        enableAutomaticSceneStateSwitch(automatic);
    }
    WRAPPER::SceneRenderingManager::getInstance()->setGraphicOptions(options);
}

QImage WorkSpace::getScreenShot(E_SceneState state) {
    if (showsRooms(state)) return m_renderer->getLastSceneImage();
    return state == WALL_CONSTRUCTION_STATE ? m_renderer->getLastConstrucionImage() : QImage();
}

QImage WorkSpace::getScreenShot(bool byRenderedState) {
    const E_SceneState state = m_renderer->getSceneState();
    if (byRenderedState && (showsRooms(state) || state == WALL_CONSTRUCTION_STATE))
        return getScreenShot(state);
    const QImage rooms = m_renderer->getLastSceneImage();
    return rooms.isNull() ? m_renderer->getLastConstrucionImage() : rooms;
}

void WorkSpace::clearScreenshotImages() {
    m_renderer->clearRenderImages();
}

QByteArray WorkSpace::getHardwareHash() {
    return m_renderer->getHardwareHash();
}

} // namespace Brenlix::WORKBENCH
