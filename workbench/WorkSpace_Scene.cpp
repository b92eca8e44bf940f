#include "base/registry/BaseRegistry.h"
#include "base/scene/Light.h"
#include "model/Object.h"
#include "workbench/ObjectEdits.h"
#include "workbench/WorkSpace.h"
#include "workbench/commands/GroundPlot.h"
#include "workbench/scene/objectTree.h"
#include "workbench/undo/RedoUndoManager.h"
#include "wrapper/rendering/SceneRenderingManager.h"

namespace Brenlix::WORKBENCH {

namespace {

WRAPPER::SceneRenderingManager& renderer() {
    return *WRAPPER::SceneRenderingManager::getInstance();
}

bool showsRooms(E_SceneState state) {
    return state == MOVE_STATE || state == STILL_STATE || state == AO_STILL_STATE;
}

SmartPtr<BASE::Light> findLight(const std::string& id) {
    return dynamic_cast<BASE::Light*>(BASE::BaseRegistry::getInstance()->getObject(id).get());
}

} // namespace

void WorkSpace::setSceneState(E_SceneState state) {
    if (state == PHOTO_STATE) renderer().setupPhotoCamera(getProject()->getCamera(0));
    m_scene.states.setSceneState(state);
}

void WorkSpace::handleShowRequest() {
    if (m_workingMode != E_WM_FLOORPLAN) forceViewportUpdate();
}

QImage WorkSpace::getScreenShot(E_SceneState state) {
    if (showsRooms(state)) return renderer().getLastSceneImage();
    return state == WALL_CONSTRUCTION_STATE ? renderer().getLastConstrucionImage() : QImage();
}

QImage WorkSpace::getScreenShot(bool byRenderedState) {
    const E_SceneState state = renderer().getSceneState();
    if (byRenderedState && (showsRooms(state) || state == WALL_CONSTRUCTION_STATE))
        return getScreenShot(state);
    const QImage rooms = renderer().getLastSceneImage();
    return rooms.isNull() ? renderer().getLastConstrucionImage() : rooms;
}

void WorkSpace::clearScreenshotImages() {
    renderer().clearRenderImages();
}

QByteArray WorkSpace::getHardwareHash() {
    return renderer().getHardwareHash();
}

bool WorkSpace::select(const std::string& id) {
    return select(findObject(id));
}

bool WorkSpace::deselect(const std::string& id) {
    return deselect(findObject(id));
}

bool WorkSpace::isSelected(const std::string& id) const {
    return isSelected(findObject(id));
}

std::vector<BASE::BaseObjectPtr> WorkSpace::getAllSelected() const {
    return {selection().getObjects().begin(), selection().getObjects().end()};
}

std::vector<std::string> WorkSpace::getAllSelectedIds() const {
    std::vector<std::string> ids;
    for (const SmartPtr<MODEL::Object>& object : selection().getObjects())
        ids.push_back(object->getObjectId());
    return ids;
}

std::string WorkSpace::getFirstSelectedName() const {
    return getNumAllSelected() == 0 ? std::string() : selection().getObjects().front()->getName();
}

void WorkSpace::getCenterOfSelection(double& x, double& y, double& z) const {
    const BASE::Vector3 center = selection().getCenter();
    x = center.x();
    y = center.y();
    z = center.z();
}

void WorkSpace::selectLight(const std::string& id) {
    const SmartPtr<BASE::Light> light = findLight(id);
    if (light || id.empty()) selectLight(light);
}

void WorkSpace::deselectLight(const std::string& id) {
    deselectLight(findLight(id));
}

std::string WorkSpace::getSelectedLight() const {
    return selection().getLight() ? selection().getLight()->getObjectId() : std::string();
}

WorkSpace::S_ObjectProperties WorkSpace::getObjectProperties(const std::string& id) {
    return selection().getProperties(findObject(id));
}

ObjectEdits WorkSpace::edits() {
    return {*this, m_lockToken};
}

bool WorkSpace::rotateObject(const std::string& id, double first, double second, double third, bool keepOpen,
                             bool takeLock) {
    return edits().rotate(findObject(id), {E_AO_YXY, first, second, third}, keepOpen, takeLock) ==
           ObjectEdits::Outcome::DONE;
}

bool WorkSpace::scaleObject(const std::string& id, double x, double y, double z, bool keepOpen,
                            bool takeLock) {
    return edits().scale(findObject(id), {x, y, z}, keepOpen, takeLock) == ObjectEdits::Outcome::DONE;
}

bool WorkSpace::setObjectDist(E_DirectionType direction, double distance, bool keepOpen) {
    return edits().setDistance(direction, distance, keepOpen);
}

void WorkSpace::finishObjectChanges() {
    m_redoUndoManager->finishRedoUndoMacro();
    hideCollisionGlow(); // as at the end of a drag
}

void WorkSpace::resetAllSelectedObjects() {
    edits().resetSelected();
}

void WorkSpace::deleteAllSelectedObjects() {
    edits().removeSelected();
}

void WorkSpace::deleteObject(const std::string& id) {
    edits().remove(findObject(id));
}

void WorkSpace::setRotationAxisLocked(bool locked, E_RotAxisType axis) {
    RotationAxes& axes = m_scene.rotationAxes;
    if (axis == E_RA_X) axes.x = !locked;
    if (axis == E_RA_Y) axes.y = !locked;
    if (axis == E_RA_Z) axes.z = !locked;
    Q_EMIT rotationAxisSetupChanged();
}

void WorkSpace::resetRotationAxisSetup() {
    m_scene.rotationAxes = {false, true, false};
    Q_EMIT rotationAxisSetupChanged();
}

void WorkSpace::setObjectRelocation(bool relocation) {
    m_objectRelocation = relocation;
    Q_EMIT relocationStateChanged();
}

void WorkSpace::setCheckCollisionsState(bool state) {
    if (std::exchange(m_scene.checksCollisions, state) == state) return;
    if (state)
        updateCollisionGlow();
    else
        hideCollisionGlow();
    Q_EMIT collisionStateChanged();
}

void WorkSpace::clearGroundPlot() {
    COMMANDS::GroundPlot().write({"", {0, 0}, {0, 0}, 0});
}

} // namespace Brenlix::WORKBENCH
