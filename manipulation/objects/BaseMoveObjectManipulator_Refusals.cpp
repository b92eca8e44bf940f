// Why an object can't go there, for the user.

#include "manipulation/objects/BaseMoveObjectManipulator.h"
#include "model/BreakthroughObject.h"
#include "model/GroundArea.h"
#include "model/Plane.h"

namespace Brenlix::MANIPULATION {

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
    if (m_isBreakthrough && target.isDerivedFromClass(MODEL::Object::getRTTIst()))
        return refusal(QObject::tr("Das ausgewählte Objekt darf nicht auf einem Objekt platziert werden."));
    if (target.isDerivedFromClass(MODEL::GroundArea::getRTTIst()))
        return refusal(
            QObject::tr("Das ausgewählte Objekt darf nicht auf der Grundfläche platziert werden."));
    return {};
}

QString BaseMoveObjectManipulator::refusalOfPlane(const MODEL::Plane& plane) const {
    const auto unlessAllowed = [this](E_ValidParent kind, const QString& detail) {
        return m_object->isParentValid(kind) ? QString() : refusal(detail);
    };
    switch (plane.getPlaneType()) {
    case MODEL::E_PLANE_GROUND:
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
