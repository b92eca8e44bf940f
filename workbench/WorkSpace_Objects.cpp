#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/errorcodes/PECSetter.h"
#include "model/BreakthroughObject.h"
#include "model/Floorplan.h"
#include "model/Plane.h"
#include "model/Wall.h"
#include "toolbox/CollisionHandler.h"
#include "toolbox/MeasurementHandler.h"
#include "workbench/WorkSpace.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/commands/DeleteObjectBreakthroughCmd.h"
#include "workbench/commands/DeleteObjectCmd.h"
#include "workbench/commands/MoveObjectCmd.h"
#include "workbench/commands/objectTree.h"
#include "workbench/scene/ManipulationHelper.h"
#include "workbench/scene/UpdateHandler.h"
#include "workbench/undo/ObjectEdit.h"
#include "workbench/undo/RedoUndoManager.h"

#include <cmath>

namespace Brenlix::WORKBENCH {

using namespace COMMANDS;
using MODEL::isOpening, MODEL::Object;
using Helper = ManipulationHelper;

namespace {

bool areFinite(double a, double b, double c) {
    return std::isfinite(a) && std::isfinite(b) && std::isfinite(c);
}

/// Infinite where there is nothing to measure against.
double distanceOf(const WorkSpace::S_ObjectProperties& properties, E_DirectionType direction) {
    if (properties.objectId.empty() || direction < E_DT_NORTH || direction > E_DT_PARENT) return DOUBLE_INF;
    const double distances[] = {properties.distNorth, properties.distEast, properties.distSouth,
                                properties.distWest, properties.distParent};
    return distances[direction - E_DT_NORTH];
}

/// Pushes a door or window back where it reaches beyond its wall.
void keepInWall(const SmartPtr<Object>& object) {
    auto* wall = dynamic_cast<MODEL::Wall*>(object->getParent());
    const auto faces =
        wall ? wall->getPlanesByType(MODEL::E_PLANE_INNERWALL) : MODEL::Children<MODEL::Plane>();
    if (faces.empty()) return;
    UpdateHandler::getInstance()->updateCollision({object, E_UOT_UPDATE});

    double unused = 0;
    BASE::Vector3 shift;
    if (!TOOLBOX::CollisionHandler::getInstance()->keepObjectInPlane(object, faces.front(), unused, shift))
        return;
    const BASE::Matrix4x4 faceToWall = wall->getWorldMatrix().inverted() * faces.front()->getWorldMatrix();
    object->setTranslation(object->getTranslation() + (faceToWall * shift - faceToWall * BASE::Vector3()));
}

bool resize(ObjectEdit& edit, const SmartPtr<Object>& object, const BASE::Scaling& wanted, double roomHeight,
            bool keepOpen) {
    const BASE::Scaling scaling = Helper::checkDimensionTooSmall(object, wanted);
    const QString undoText = QStringLiteral("Objekt skalieren.");
    if (Helper::isObjectBiggerThanWallHeight(object, scaling, roomHeight)) {
        // Furniture would only get a step that undoes nothing.
        if (isOpening(*object) && edit.begin(undoText)) edit.giveUp();
        return false;
    }
    if (!edit.begin(undoText)) return false;
    // Each check mends one axis.
    Helper::turnAndResize(object, object->getRotation(), Helper::checkDimensionTooSmall(object, scaling));
    if (isOpening(*object)) keepInWall(object);
    return edit.end(keepOpen);
}

void moveToDistance(const SmartPtr<Object>& object, E_DirectionType direction, double distance) {
    TOOLBOX::MeasurementHandler::getInstance()->update(object);
    const BASE::Translation before = object->getTranslation();
    object->setTranslation(Helper::calculateTranslationByParam(object, direction, distance));
    if (Helper::settle(object, true) == Helper::Footing::NO_ROOM) object->setTranslation(before);
}

/// The command that has closed the wall; null when that fails.
std::unique_ptr<DeleteObjectBreakthroughCmd> closeOpening(const SmartPtr<Object>& object,
                                                          unsigned int token) {
    auto command = std::make_unique<DeleteObjectBreakthroughCmd>(object);
    if (!Helper::deleteObjectBreakthrough(object, command.get(), token, true)) return nullptr;
    return command;
}

} // namespace

bool WorkSpace::rotateObject(const std::string& id, double first, double second, double third, bool keepOpen,
                             bool takeLock) {
    const SmartPtr<Object> object = findObject(id);
    if (!object || !object->getParent() || !areFinite(first, second, third)) return false;
    const WorkSpaceLock lock = takeLock ? WorkSpaceLock::take(*this) : WorkSpaceLock();
    if (takeLock && !lock) return false;

    ObjectEdit edit(*m_redoUndoManager, object, ObjectEdit::Opening::STAYS, m_lockToken);
    edit.begin(tr("Objekt rotieren."));
    Helper::turnAndResize(object, {E_AO_YXY, first, second, third}, object->getScaling());
    edit.end(keepOpen);
    return true;
}

bool WorkSpace::scaleObject(const std::string& id, double x, double y, double z, bool keepOpen,
                            bool takeLock) {
    const SmartPtr<Object> object = findObject(id);
    if (!object || !object->getParent() || !areFinite(x, y, z) || !m_project->hasFloorplan()) return false;
    WorkSpaceLock lock = takeLock ? WorkSpaceLock::take(*this) : WorkSpaceLock();
    if (takeLock && !lock) return false;

    ObjectEdit edit(*m_redoUndoManager, object, ObjectEdit::Opening::IS_FITTED_AGAIN, m_lockToken);
    const bool isResized = resize(edit, object, {x, y, z},
                                  Helper::getRoomHeight(m_project->getFloorplan(m_lockToken)), keepOpen);
    lock.release();
    deselect(object);
    select(object);
    return isResized;
}

bool WorkSpace::setObjectDist(E_DirectionType direction, double distance, bool keepOpen) {
    if (m_selectedObjects.size() != 1 || !std::isfinite(distance)) return false;
    const SmartPtr<Object> object = m_selectedObjects.front();
    if (direction == E_DT_PARENT && isOpening(*object)) return false;
    if (!std::isfinite(distanceOf(getObjectProperties(object->getObjectId()), direction))) return false;
    WorkSpaceLock lock = WorkSpaceLock::takeOrShare(*this, m_lockToken);

    ObjectEdit edit(*m_redoUndoManager, object, ObjectEdit::Opening::IS_CUT_AGAIN, lock.token());
    if (!edit.begin(QStringLiteral("Objekt bewegen."))) return false;
    moveToDistance(object, direction, distance);
    if (!edit.end(keepOpen)) return false;
    lock.release();
    select(object);
    return true;
}

void WorkSpace::finishObjectChanges() {
    m_redoUndoManager->finishRedoUndoMacro();
}

void WorkSpace::resetAllSelectedObjects() {
    const PECScopedPusher resetting(E_PEC_RESET_SELECTED_OBJECTS);
    WorkSpaceLock lock = WorkSpaceLock::take(*this);
    if (!lock) return;
    if (!m_selectedObjects.empty()) {
        m_redoUndoManager->beginMacro(tr("Ausgewählte Objekte zurücksetzen"), lock.token());
        for (const SmartPtr<Object>& object : std::vector(m_selectedObjects))
            resetObject(object);
        m_redoUndoManager->endMacro(lock.token());
    }
    lock.release();
    restartQuietInterval();
}

void WorkSpace::resetObject(const SmartPtr<Object>& object) {
    const std::string id = object->getObjectId();
    if (!scaleObject(id, 1, 1, 1, false, false)) return;
    const BASE::Rotation original = Helper::getOriginalRotation(id);
    if (!rotateObject(id, original[0], original[1], original[2], false, false) || isOpening(*object)) return;

    auto putDown = std::make_unique<MoveObjectCmd>(object);
    putDown->setPreTranslation(object->getTranslation());
    putDown->setPreRotation(object->getRotation());
    moveToDistance(object, E_DT_PARENT, 0);
    putDown->setPostTranslation(object->getTranslation());
    putDown->setPostRotation(object->getRotation());
    m_redoUndoManager->pushUndoCommand(std::move(putDown), m_lockToken);
    UpdateHandler::getInstance()->updateObject({object, E_UOT_UPDATE}, true);
}

void WorkSpace::deleteAllSelectedObjects() {
    const PECScopedPusher deleting(E_PEC_DELETE_SELECTED_OBJECTS);
    unsigned int token = 0; // until the macro is open
    for (const SmartPtr<Object>& object : std::vector(m_selectedObjects)) {
        auto removal = std::make_unique<DeleteObjectCmd>(object->getObjectId());
        // What stood on a deleted object has gone with it.
        if (!removal->isValid() || !isSelected(object)) continue;
        std::unique_ptr<DeleteObjectBreakthroughCmd> closing;
        if (isOpening(*object)) {
            const PECSetter closingWall(E_PEC_DELETE_SELECTED_OPENING);
            closing = closeOpening(object, m_lockToken);
            if (!closing) continue;
        }
        if (token == 0) token = m_redoUndoManager->beginMacro(tr("Ausgewählte Objekte löschen"), m_lockToken);
        if (closing) m_redoUndoManager->pushUndoCommand(std::move(closing), token);
        m_redoUndoManager->pushUndoCommand(std::move(removal), token);
    }
    if (token != 0) m_redoUndoManager->endMacro(token);
    forceViewportUpdate();
}

void WorkSpace::deleteObject(const std::string& id) {
    const SmartPtr<Object> object = findObject(id);
    if (!object) return;
    deselectObjectTree(*this, object);
    DeleteObjectCmd removal(id);
    if (!removal.isValid() || (isOpening(*object) && !closeOpening(object, m_lockToken))) return;
    removal.redo();
    m_project->setDirty(true);
}

bool WorkSpace::isRotationAxisLocked(E_RotAxisType axis) const {
    return !((axis == E_RA_X && m_rotationAxisFree.x) || (axis == E_RA_Y && m_rotationAxisFree.y) ||
             (axis == E_RA_Z && m_rotationAxisFree.z));
}

void WorkSpace::setRotationAxisLocked(bool locked, E_RotAxisType axis) {
    if (axis == E_RA_X) m_rotationAxisFree.x = !locked;
    if (axis == E_RA_Y) m_rotationAxisFree.y = !locked;
    if (axis == E_RA_Z) m_rotationAxisFree.z = !locked;
    Q_EMIT rotationAxisSetupChanged();
}

void WorkSpace::resetRotationAxisSetup() {
    m_rotationAxisFree = {false, true, false};
    Q_EMIT rotationAxisSetupChanged();
}

void WorkSpace::setObjectRelocation(bool relocation) {
    m_objectRelocation = relocation;
    Q_EMIT relocationStateChanged();
}

} // namespace Brenlix::WORKBENCH
