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
        _modelRegistry->restoreAllObjectPriorities(_objectPriority, _objectLod);
        if (_sceneState == MOVE_STATE && _automaticRerendering) _interactionTimer.start();
        break;
    case PHOTO_STATE:
        _renderer->setupPhotoCamera(getProject()->getCamera(0));
        [[fallthrough]];
    case STILL_STATE:
    case AO_STILL_STATE:
        _modelRegistry->forceAllObjectsPriority(ModelRegistry::HIGHEST_PRIORITY);
        break;
    case WALL_CONSTRUCTION_STATE:
        _interactionTimer.stop();
        break;
    case POLYGON_VIEW_STATE:
        break;
    default:
        return;
    }
    if (state == _sceneState) return;
    _previousSceneState = std::exchange(_sceneState, state);
    _updateMapping->changeSceneState(state);
}

bool WorkSpace::isStill() const {
    return _sceneState == STILL_STATE || _sceneState == AO_STILL_STATE;
}

void WorkSpace::restartQuietInterval() {
    if (isStill() || _sceneState == PHOTO_STATE) setSceneState(MOVE_STATE);
    _interactionTimer.start();
}

void WorkSpace::ensureQuietInterval() {
    if (!_interactionTimer.isActive()) _interactionTimer.start();
}

void WorkSpace::handleInteraction(QEvent* event) {
    const int heldBefore = _interactionCounter;
    _interactionCounter = std::max(0, countHeldInput(heldBefore, *event));
    // The quiet begins with the release, or a picture would come between two steps of a walk.
    handleManipulation(heldBefore > 0 || _interactionCounter > 0 || isMotion(*event));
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
    _renderer->removeGlowCompositor();
    _renderer->removeSSAOCompositor();
}

void WorkSpace::handleResized(QSize size) {
    ensureQuietInterval();
    _renderer->renderWindowResized(size.width(), size.height());
}

void WorkSpace::interactionTimeUp() {
    if (_automaticSceneStateSwitch) quitMoveState();
}

void WorkSpace::quitMoveState() {
    if (_interactionCounter == 0 && _sceneState == MOVE_STATE) setSceneState(STILL_STATE);
}

void WorkSpace::enableWallConstructionMode(bool enable) {
    if (enable != isInWallConstructionMode())
        setSceneState(enable ? WALL_CONSTRUCTION_STATE : _previousSceneState);
}

void WorkSpace::enablePolygonMode(bool enable) {
    if (isInWallConstructionMode()) return;
    if (enable) _interactionTimer.stop();
    setSceneState(enable ? POLYGON_VIEW_STATE : STILL_STATE);
}

void WorkSpace::enableAutomaticSceneStateSwitch(bool enable) {
    _automaticSceneStateSwitch = enable && _automaticRerendering;
    if (_automaticSceneStateSwitch) _interactionTimer.start();
}

void WorkSpace::enableAutomaticRerendering(bool enable) {
    _interactionTimer.blockSignals(!enable);
    _automaticRerendering = enable;
}

void WorkSpace::triggerRendering() {
    if (isStill()) setSceneState(MOVE_STATE);
    _renderer->triggerOneFrame();
}

void WorkSpace::forceViewportUpdate() {
    _renderer->triggerOneFrame();
}

void WorkSpace::focusEvent(QFocusEvent* event) {
    if (event->reason() == Qt::ActiveWindowFocusReason || event->reason() == Qt::OtherFocusReason)
        _renderer->triggerOneFrame();
}

void WorkSpace::handleShowRequest() {
    if (_workingMode != E_WM_FLOORPLAN) _renderer->triggerOneFrame();
}

void WorkSpace::renderFrame() {
    _renderer->renderFrame(false);
    if (isStill() && std::exchange(_firstStillFrame, false)) drawFirstStillFrame();
}

/// The effects of a still picture start from what the frame before has left, so there has to be one.
void WorkSpace::drawFirstStillFrame() {
    const BASE::Vector3 position = WRAPPER::BackwardMapping::getInstance()->getCameraPosition();
    const BASE::Vector3 nudge(0.1f, 0.1f, 0.1f);

    _updateMapping->changeSceneState(MOVE_STATE);
    _updateMapping->updateMainCameraPosition(position + nudge);
    _renderer->renderFrame(true);

    _updateMapping->updateMainCameraPosition(position);
    _updateMapping->changeSceneState(_sceneState);
    _renderer->renderFrame(true);
}

void WorkSpace::startShaderedRendering() {
    _shaderedRenderingToken = lock(false);
}

void WorkSpace::finishShaderedRendering() {
    releaseLock(std::exchange(_shaderedRenderingToken, 0), false);
}

void WorkSpace::handleRequestHardwarePerformanceChange(bool decrease) {
    if (_objectPriority == (decrease ? ModelRegistry::HIGHEST_PRIORITY : ModelRegistry::LOWEST_PRIORITY))
        return;
    _objectPriority += decrease ? -1 : 1;
    _modelRegistry->updateObjectPriorityAndLod(_objectPriority, _objectLod, !decrease);
}

QMap<E_GraphicOption, QVariant> WorkSpace::getGraphicOptions() {
    QMap<E_GraphicOption, QVariant> options =
        WRAPPER::SceneRenderingManager::getInstance()->getGraphicOptions();
    options[E_GO_RENDER_TIME] = _interactionTimer.interval();
    options[E_GO_AUTO_RENDER] = _automaticRerendering;
    return options;
}

void WorkSpace::setGraphicOptions(const QMap<E_GraphicOption, QVariant>& options) {
    bool isNumber = false;
    const int interval = options.value(E_GO_RENDER_TIME).toInt(&isNumber);
    if (isNumber && interval >= 0) _interactionTimer.setInterval(interval);

    const bool automatic = options.value(E_GO_AUTO_RENDER, _automaticRerendering).toBool();
    if (automatic != _automaticRerendering) {
        enableAutomaticRerendering(automatic);
        enableAutomaticSceneStateSwitch(automatic);
    }
    WRAPPER::SceneRenderingManager::getInstance()->setGraphicOptions(options);
}

QImage WorkSpace::getScreenShot(E_SceneState state) {
    if (showsRooms(state)) return _renderer->getLastSceneImage();
    return state == WALL_CONSTRUCTION_STATE ? _renderer->getLastConstrucionImage() : QImage();
}

QImage WorkSpace::getScreenShot(bool byRenderedState) {
    const E_SceneState state = _renderer->getSceneState();
    if (byRenderedState && (showsRooms(state) || state == WALL_CONSTRUCTION_STATE))
        return getScreenShot(state);
    const QImage rooms = _renderer->getLastSceneImage();
    return rooms.isNull() ? _renderer->getLastConstrucionImage() : rooms;
}

void WorkSpace::clearScreenshotImages() {
    _renderer->clearRenderImages();
}

QByteArray WorkSpace::getHardwareHash() {
    return _renderer->getHardwareHash();
}

} // namespace Brenlix::WORKBENCH
