// What an object can stand on, and why it can't, for the user.

#include "base/math/Quaternion.h"
#include "manipulation/lookup.h"
#include "manipulation/objects/BaseMoveObjectManipulator.h"
#include "model/BreakthroughObject.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/GroundArea.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "workbench/WorkSpace.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/picking/BackwardMapping.h"

namespace Brenlix::MANIPULATION {

using BASE::Vector3;
using WORKBENCH::ManipulationHelper;

namespace {

/// Whether the thing lies on the floor like a rug.
bool isFlat(MODEL::Object& thing) {
    constexpr float LOWEST_CARRIER = 3; // centimetres
    const auto* const plane = dynamic_cast<MODEL::Plane*>(thing.getParent());
    if (!plane || plane->getPlaneType() != MODEL::E_PLANE_GROUND || !thing.getGeometry()) return false;
    Vector3 min, max;
    thing.getGeometry()->getTransformedMinMax(thing.getWorldMatrix(), min, max);
    return max.y() - min.y() < LOWEST_CARRIER;
}

} // namespace

WRAPPER::S_RayCastResult
BaseMoveObjectManipulator::pickSurface(const QPoint& pixel, std::vector<BASE::BaseObjectPtr> ignored) const {
    WRAPPER::BackwardMapping& view = *WRAPPER::BackwardMapping::getInstance();
    const auto pick = [&] {
        return view.performRayCastFromScreen(pixel.x(), pixel.y(), ignored, true, nullptr);
    };
    WRAPPER::S_RayCastResult hit = pick();
    // Nothing stands on walls: whoever points at the top of the nearest one means the room behind it.
    const auto plane = lookUp<MODEL::Plane>(hit.objectId);
    if (plane && plane->getPlaneType() == MODEL::E_PLANE_TOPWALL) {
        ignored.push_back(plane);
        hit = pick();
    }

    const auto carrier = lookUp<MODEL::Object>(hit.objectId);
    const SmartPtr<MODEL::Floorplan> plan = m_workSpace->getProject()->getFloorplan(m_guard.token());
    if (!carrier || !plan || !fitsOn(E_VP_GROUND)) return hit;
    BASE::Geometry& geometry = *m_object->getGeometry();
    const double height = (geometry.getMax() - geometry.getMin()).y() * m_object->getScaling().yScale();
    const double ceiling = plan->getTranslation().yTrans() + ManipulationHelper::getRoomHeight(plan);
    if (!isFlat(*carrier) && hit.point.y() + height <= ceiling) return hit;

    std::vector<BASE::BaseObjectPtr> floors;
    for (const SmartPtr<MODEL::Room>& room : plan->getRooms())
        for (const SmartPtr<MODEL::Plane>& floor : room->getGround()->getPlanesByType(MODEL::E_PLANE_GROUND))
            floors.push_back(floor);
    const WRAPPER::S_RayCastResult below =
        view.performRayCastFromScene(hit.point, {0, -1, 0}, false, floors, true, nullptr);
    return below.hit ? below : hit;
}

void BaseMoveObjectManipulator::standOnFloor() {
    if (!m_parentObject || !isFlat(*m_parentObject)) return;
    const SmartPtr<BASE::BaseObject> floor = m_parentObject->getParent();
    const double clearance = ManipulationHelper::getClearance(m_object);
    const Vector3 place = m_object->getWorldMatrix() * Vector3();
    const BASE::Quaternion turn = m_parentObject->getRotationQuaternion() * m_object->getRotationQuaternion();

    leaveParent();
    WORKBENCH::attachObject(m_object, floor.get());
    updateParentParameter();
    m_object->setRotation(turn.getAxisRotation(E_AO_YXY));
    m_object->setTranslation(m_worldToParent * place);
    const double lift = clearance - ManipulationHelper::getClearance(m_object);
    m_object->setTranslation(m_object->getTranslation() + BASE::Translation(0, lift, 0));
    updateObjectDimension();
    WRAPPER::ForwardMapping::getInstance()->mapAndAddObject(m_object, floor);
}

bool BaseMoveObjectManipulator::fitsOn(E_ValidParent kind) const {
    return m_isBreakthrough ? kind == E_VP_WALL : m_object->isParentValid(kind);
}

QString BaseMoveObjectManipulator::refusal(const QString& detail) {
    const QString title = QObject::tr("Objekt kann hier nicht platziert werden.");
    return detail.isEmpty() ? title : title + "::" + detail;
}

QString BaseMoveObjectManipulator::refusalForSize() {
    return refusal(QObject::tr("Das ausgewählte Objekt ist zu groß für diesen Platz."));
}

QString BaseMoveObjectManipulator::refusalOf(const BASE::BaseObject& target) const {
    if (const auto* const plane = dynamic_cast<const MODEL::Plane*>(&target)) return refusalOfPlane(*plane);
    if (MODEL::isOpening(target))
        return refusal(QObject::tr(
            "Das ausgewählte Objekt darf nicht auf einem Fenster oder einer Tür platziert werden."));
    if (target.isDerivedFromClass(MODEL::Object::getRTTIst()))
        return fitsOn(E_VP_GROUND) ? QString()
                                   : refusal(QObject::tr("Das ausgewählte Objekt darf nicht auf einem Objekt "
                                                         "platziert werden."));
    if (target.isDerivedFromClass(MODEL::GroundArea::getRTTIst()))
        return refusal(
            QObject::tr("Das ausgewählte Objekt darf nicht auf der Grundfläche platziert werden."));
    return refusal();
}

QString BaseMoveObjectManipulator::refusalOfPlane(const MODEL::Plane& plane) const {
    const auto unlessAllowed = [this](E_ValidParent kind, const QString& detail) {
        return fitsOn(kind) ? QString() : refusal(detail);
    };
    switch (plane.getPlaneType()) {
    case MODEL::E_PLANE_GROUND:
        // The ceiling isn't there for whoever flies above it.
        if (!fitsOn(E_VP_GROUND) && fitsOn(E_VP_CEILING))
            return refusal(
                QObject::tr("Es hängt an der Decke: Gehen Sie in den Raum und blicken Sie nach oben."));
        return unlessAllowed(
            E_VP_GROUND, QObject::tr("Das ausgewählte Objekt darf nicht auf dem Boden platziert werden."));
    case MODEL::E_PLANE_BOTTOMCEILING:
        return unlessAllowed(E_VP_CEILING,
                             QObject::tr("Das ausgewählte Objekt darf nicht an der Decke platziert werden."));
    case MODEL::E_PLANE_INNERWALL:
        return unlessAllowed(E_VP_WALL,
                             QObject::tr("Das ausgewählte Objekt darf nicht an der Wand platziert werden."));
    case MODEL::E_PLANE_INNERBOTTOMEXT:
    case MODEL::E_PLANE_INNERTOPEXT:
    case MODEL::E_PLANE_INNERSIDEEXT:
        return refusal(QObject::tr("Das ausgewählte Objekt darf nicht in einem Fenster platziert werden."));
    default:
        return refusal();
    }
}

} // namespace Brenlix::MANIPULATION
