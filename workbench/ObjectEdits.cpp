#include "workbench/ObjectEdits.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/errorcodes/PECSetter.h"
#include "model/BreakthroughObject.h"
#include "model/Floorplan.h"
#include "model/Plane.h"
#include "model/Wall.h"
#include "toolbox/BuildBreakthroughHelper.h"
#include "toolbox/MeasurementHandler.h"
#include "workbench/WorkSpace.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/commands/DeleteObjectBreakthroughCmd.h"
#include "workbench/commands/DeleteObjectCmd.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/commands/MoveObjectCmd.h"
#include "workbench/commands/ObjectEdit.h"
#include "workbench/commands/footing.h"
#include "workbench/scene/UpdateHandler.h"
#include "workbench/scene/collisionGlow.h"
#include "workbench/scene/objectTree.h"
#include "workbench/undo/RedoUndoManager.h"

#include <cmath>

namespace Brenlix::WORKBENCH {

using namespace COMMANDS;
using MODEL::isOpening, MODEL::Object;
using Outcome = ObjectEdits::Outcome;
using Helper = ManipulationHelper;

namespace {

bool areFinite(double a, double b, double c) {
    return std::isfinite(a) && std::isfinite(b) && std::isfinite(c);
}

/// Infinite where there is nothing to measure against.
double distanceOf(const ObjectProperties& properties, E_DirectionType direction) {
    if (properties.objectId.empty() || direction < E_DT_NORTH || direction > E_DT_PARENT) return DOUBLE_INF;
    const double distances[] = {properties.distNorth, properties.distEast, properties.distSouth,
                                properties.distWest, properties.distParent};
    return distances[direction - E_DT_NORTH];
}

/// Takes a door or window back where it reaches beyond its wall.
void keepInWall(const SmartPtr<Object>& object) {
    auto* wall = dynamic_cast<MODEL::Wall*>(object->getParent());
    const auto faces =
        wall ? wall->getPlanesByType(MODEL::E_PLANE_INNERWALL) : MODEL::Children<MODEL::Plane>();
    if (faces.empty()) return;
    const std::optional<BASE::Vector3> way =
        TOOLBOX::BuildBreakthroughHelper::findWayIntoWall(*object, object->getPose(), faces.front());
    if (!way) return;
    const BASE::Matrix4x4 faceToWall = wall->getWorldMatrix().inverted() * faces.front()->getWorldMatrix();
    object->setTranslation(object->getTranslation() + (faceToWall * *way - faceToWall * BASE::Vector3()));
}

Outcome resize(ObjectEdit& edit, const SmartPtr<Object>& object, const BASE::Scaling& wanted,
               double roomHeight, bool keepOpen) {
    const BASE::Scaling scaling = Helper::checkDimensionTooSmall(object, wanted);
    const QString undoText = QObject::tr("Objekt skalieren.");
    if (Helper::isObjectBiggerThanWallHeight(object, scaling, roomHeight)) {
        // Furniture would only get a step that undoes nothing.
        if (isOpening(*object) && edit.begin(undoText)) edit.giveUp();
        return Outcome::FAILED;
    }
    if (!edit.begin(undoText)) return Outcome::FAILED;
    // Each check mends one axis.
    const bool hasRoom = turnAndResize(object, edit.start(), object->getRotation(),
                                       Helper::checkDimensionTooSmall(object, scaling));
    if (isOpening(*object)) keepInWall(object);
    if (!edit.end(keepOpen)) return Outcome::FAILED;
    return hasRoom ? Outcome::DONE : Outcome::NO_ROOM;
}

void moveToDistance(const SmartPtr<Object>& object, E_DirectionType direction, double distance) {
    TOOLBOX::MeasurementHandler::getInstance()->update(object);
    const BASE::Translation before = object->getTranslation();
    object->setTranslation(Helper::calculateTranslationByParam(object, direction, distance));
    if (settle(object, true) == Footing::NO_ROOM) object->setTranslation(before);
}

/// The command that has closed the wall; null when that fails.
std::unique_ptr<DeleteObjectBreakthroughCmd> closeOpening(const SmartPtr<Object>& object,
                                                          unsigned int token) {
    auto command = std::make_unique<DeleteObjectBreakthroughCmd>(object);
    if (!Helper::deleteObjectBreakthrough(object, command.get(), token, true)) return nullptr;
    return command;
}

} // namespace

ObjectEdits::ObjectEdits(WorkSpace& workSpace, unsigned int token)
    : m_workSpace(workSpace), m_steps(*workSpace.getRedoUndoManager()),
      m_selection(workSpace.getScene().selection), m_token(token) {}

auto ObjectEdits::rotate(const SmartPtr<Object>& object, const BASE::Rotation& rotation, bool keepOpen,
                         bool takeLock) -> Outcome {
    if (!object || !object->getParent() || !areFinite(rotation[0], rotation[1], rotation[2]))
        return Outcome::FAILED;
    const WorkSpaceLock lock = takeLock ? WorkSpaceLock::take(m_workSpace) : WorkSpaceLock();
    if (takeLock && !lock) return Outcome::FAILED;

    ObjectEdit edit(m_steps, object, ObjectEdit::Opening::STAYS, takeLock ? lock.token() : m_token);
    edit.begin(WorkSpace::tr("Objekt rotieren."));
    const bool hasRoom = turnAndResize(object, edit.start(), rotation, object->getScaling());
    edit.end(keepOpen);
    return hasRoom ? Outcome::DONE : Outcome::NO_ROOM;
}

auto ObjectEdits::scale(const SmartPtr<Object>& object, const BASE::Scaling& scaling, bool keepOpen,
                        bool takeLock) -> Outcome {
    const SmartPtr<Project> project = m_workSpace.getProject();
    if (!object || !object->getParent() || !areFinite(scaling[0], scaling[1], scaling[2]) ||
        !project->hasFloorplan())
        return Outcome::FAILED;
    WorkSpaceLock lock = takeLock ? WorkSpaceLock::take(m_workSpace) : WorkSpaceLock();
    if (takeLock && !lock) return Outcome::FAILED;

    const unsigned int token = takeLock ? lock.token() : m_token;
    ObjectEdit edit(m_steps, object, ObjectEdit::Opening::IS_FITTED_AGAIN, token);
    const Outcome outcome =
        resize(edit, object, scaling, Helper::getRoomHeight(project->getFloorplan(token)), keepOpen);
    lock.release();
    m_selection.deselect(object);
    m_selection.select(object);
    return outcome;
}

bool ObjectEdits::setDistance(E_DirectionType direction, double distance, bool keepOpen) {
    if (m_selection.getObjects().size() != 1 || !std::isfinite(distance)) return false;
    const SmartPtr<Object> object = m_selection.getObjects().front();
    if (direction == E_DT_PARENT && isOpening(*object)) return false;
    if (!std::isfinite(distanceOf(m_selection.getProperties(object), direction))) return false;
    WorkSpaceLock lock = WorkSpaceLock::takeOrShare(m_workSpace, m_token);

    ObjectEdit edit(m_steps, object, ObjectEdit::Opening::IS_CUT_AGAIN, lock.token());
    if (!edit.begin(QObject::tr("Objekt bewegen."))) return false;
    moveToDistance(object, direction, distance);
    edit.startFromHere();
    if (!edit.end(keepOpen)) return false;
    lock.release();
    m_selection.select(object);
    return true;
}

void ObjectEdits::resetSelected() {
    const PECScopedPusher resetting(E_PEC_RESET_SELECTED_OBJECTS);
    WorkSpaceLock lock = WorkSpaceLock::take(m_workSpace);
    if (!lock) return;
    m_token = lock.token();
    if (!m_selection.getObjects().empty()) {
        m_steps.beginMacro(WorkSpace::tr("Ausgewählte Objekte zurücksetzen"), m_token);
        for (const SmartPtr<Object>& object : std::vector(m_selection.getObjects()))
            reset(object);
        m_steps.endMacro(m_token);
    }
    hideCollisionGlow();
    lock.release();
    m_workSpace.getScene().states.restartQuietInterval();
}

void ObjectEdits::reset(const SmartPtr<Object>& object) {
    // What has no room for one of these still gets the others.
    if (scale(object, {1, 1, 1}, false, false) == Outcome::FAILED) return;
    const BASE::Rotation rotation = Helper::getOriginalRotation(object->getObjectId());
    if (rotate(object, rotation, false, false) == Outcome::FAILED || isOpening(*object)) return;

    auto putDown = std::make_unique<MoveObjectCmd>(object);
    putDown->setPreTranslation(object->getTranslation());
    putDown->setPreRotation(object->getRotation());
    moveToDistance(object, E_DT_PARENT, 0);
    putDown->setPostTranslation(object->getTranslation());
    putDown->setPostRotation(object->getRotation());
    m_steps.pushUndoCommand(std::move(putDown), m_token);
    UpdateHandler::getInstance()->updateObject({object, E_UOT_UPDATE}, true);
}

void ObjectEdits::removeSelected() {
    const PECScopedPusher deleting(E_PEC_DELETE_SELECTED_OBJECTS);
    bool isOpen = false; // the macro, under whose lock the rest goes
    for (const SmartPtr<Object>& object : std::vector(m_selection.getObjects())) {
        auto removal = std::make_unique<DeleteObjectCmd>(object->getObjectId());
        // What stood on a deleted object has gone with it.
        if (!removal->isValid() || !m_selection.isSelected(object)) continue;
        std::unique_ptr<DeleteObjectBreakthroughCmd> closing;
        if (isOpening(*object)) {
            const PECSetter closingWall(E_PEC_DELETE_SELECTED_OPENING);
            closing = closeOpening(object, m_token);
            if (!closing) continue;
        }
        if (!std::exchange(isOpen, true))
            m_token = m_steps.beginMacro(WorkSpace::tr("Ausgewählte Objekte löschen"), m_token);
        if (closing) m_steps.pushUndoCommand(std::move(closing), m_token);
        m_steps.pushUndoCommand(std::move(removal), m_token);
    }
    if (isOpen) m_steps.endMacro(m_token);
    m_workSpace.getScene().states.forceViewportUpdate();
}

void ObjectEdits::remove(const SmartPtr<Object>& object) {
    if (!object) return;
    deselectObjectTree(m_selection, object);
    DeleteObjectCmd removal(object->getObjectId());
    if (!removal.isValid() || (isOpening(*object) && !closeOpening(object, m_token))) return;
    removal.redo();
    m_workSpace.getProject()->setDirty(true);
}

} // namespace Brenlix::WORKBENCH
