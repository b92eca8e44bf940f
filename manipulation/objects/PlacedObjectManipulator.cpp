#include "manipulation/objects/PlacedObjectManipulator.h"

#include "manipulation/objects/LiftedOpening.h"
#include "manipulation/refusals.h"
#include "model/Door.h"
#include "model/Floorplan.h"
#include "model/Plane.h"
#include "toolbox/CollisionHandler.h"
#include "toolbox/MeasurementHandler.h"
#include "workbench/WorkSpace.h"
#include "workbench/commands/MoveObjectCmd.h"
#include "workbench/commands/footing.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/mapping/UpdateMapping.h"

#include <utility>

namespace Brenlix::MANIPULATION {

using WRAPPER::UpdateMapping;

PlacedObjectManipulator::PlacedObjectManipulator(const std::string& objectId)
    : BaseMoveObjectManipulator(objectId) {
    if (m_valid && dynamic_cast<MODEL::Door*>(m_object.get()) && WORKBENCH::standsOnFloor(m_object))
        m_height = (m_object->getWorldMatrix() * BASE::Vector3()).y();
}

PlacedObjectManipulator::~PlacedObjectManipulator() = default;

QString PlacedObjectManipulator::getManipulationName() const {
    return QObject::tr("Objekt verschieben.");
}

void PlacedObjectManipulator::selectAlone() {
    m_workSpace->deselectAll();
    m_workSpace->select(m_object);
}

void PlacedObjectManipulator::saveInitialState() {
    m_initialTranslation = m_object->getTranslation();
    m_initialRotation = m_object->getRotation();
    m_initialParent = m_object->getParent();
}

bool PlacedObjectManipulator::pickUp() {
    saveInitialState();
    if (m_isBreakthrough) {
        m_opening = LiftedOpening::lift(m_object, m_guard);
        if (!m_opening) return false;
        updateParentParameter();
    }
    standOnFloor();
    m_places.emplace(m_object, m_isBreakthrough, m_workSpace->getProject()->getFloorplan(m_guard.token()),
                     m_height);
    m_guard.keepSceneMoving();
    return true;
}

void PlacedObjectManipulator::slideTo(const BASE::Vector3& point) {
    slideTo(m_places->placeOn(*m_object->getParentNode(), point));
}

void PlacedObjectManipulator::slideTo(const Stand& place) {
    if (m_places->staysOnCarrier(place.pose))
        moveTo(place);
    else
        refuse(PlaceFinder::refusalBeyondCarrier());
}

void PlacedObjectManipulator::moveTo(const Stand& place) {
    putTo(place);
    m_objection = place.refusal;
    if (m_objection.isEmpty())
        withdrawRefusal();
    else
        refuse(m_objection);
    showMeasures();
}

void PlacedObjectManipulator::refuse(const QString& reason) {
    m_refusal = reason;
    showRefusal(reason);
}

void PlacedObjectManipulator::withdrawRefusal() {
    StateHandler::getInstance()->withdrawMessage(std::exchange(m_refusal, {}));
}

void PlacedObjectManipulator::showMeasures() {
    TOOLBOX::MeasurementHandler::getInstance()->update(m_object);
    m_workSpace->updateMoveOverlayWidget(true);
}

PlacedObjectManipulator::Outcome PlacedObjectManipulator::putDown() {
    const Outcome outcome = recordMove();
    if (outcome == Outcome::MOVED)
        finalizeManipiulation();
    else
        resetToInitialState();
    return outcome;
}

PlacedObjectManipulator::Outcome PlacedObjectManipulator::recordMove() {
    if (m_opening && !m_opening->lower()) return Outcome::NO_WALL;

    BASE::Translation from = m_initialTranslation, to = m_object->getTranslation();
    if (m_opening) { // how deep it sits in the wall is up to its opening
        from.setZ(0);
        to.setZ(0);
    }
    // The way through the frames of world and parent leaves rounding errors, which are no move.
    if (from.toVector3() == to.toVector3()) to = from;

    auto move = std::make_unique<COMMANDS::MoveObjectCmd>(m_object);
    move->setPreTranslation(from);
    move->setPreParent(m_initialParent.get());
    move->setPreRotation(m_initialRotation);
    move->setPostTranslation(to);
    move->setPostParent(m_object->getParent());
    move->setPostRotation(m_object->getRotation());
    if (!move->isValid()) return Outcome::UNCHANGED;

    if (!m_opening)
        m_guard.push(std::move(move));
    else if (m_opening->cut())
        m_opening->record(QObject::tr("Objekt bewegen."), std::move(move));
    else
        return Outcome::NO_ROOM_FOR_OPENING;
    return Outcome::MOVED;
}

void PlacedObjectManipulator::resetToInitialState() {
    if (!m_initialParent) return;
    if (m_opening) {
        m_opening->restore();
    } else {
        const bool hasOtherParent = m_object->getParent() != m_initialParent;
        if (hasOtherParent) {
            m_workSpace->deselect(m_object); // what carries it now glows with it
            WORKBENCH::detachObject(m_object, m_object->getParent());
            WORKBENCH::attachObject(m_object, m_initialParent.get());
        }
        m_object->setTranslation(m_initialTranslation);
        m_object->setRotation(m_initialRotation);
        UpdateMapping::getInstance()->updateObject(m_object, hasOtherParent);
    }
    finalizeManipiulation();
}

void PlacedObjectManipulator::finalizeManipiulation() {
    m_initialParent = nullptr;
    m_workSpace->select(m_object);
    TOOLBOX::CollisionHandler::getInstance()->updateObject(m_object);
    m_workSpace->clearCollisionVisualisation();
    if (!m_objection.isEmpty()) refuse(m_objection); // again: the pointer may have rested there for long
    showMeasures();
    m_workSpace->updateSelectedObjectProperties();
}

bool PlacedObjectManipulator::abort() {
    resetToInitialState();
    return true;
}

} // namespace Brenlix::MANIPULATION
