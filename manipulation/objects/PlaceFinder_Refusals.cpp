// Why an object can't stand somewhere, for the user.

#include "manipulation/objects/PlaceFinder.h"

#include "model/BreakthroughObject.h"
#include "model/Floorplan.h"
#include "model/GroundArea.h"
#include "model/Plane.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/scene/Scene.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QObject>
#include <cmath>

namespace Brenlix::MANIPULATION {

using WORKBENCH::ManipulationHelper;

namespace {

/// Whether it is that object, or stands on it.
bool belongsTo(const MODEL::Object& object, const BASE::BaseObject* thing) {
    const auto* const part = dynamic_cast<const MODEL::Object*>(thing);
    return part && (part == &object || belongsTo(object, part->getParent()));
}

QString refusal(const QString& detail = {}) {
    const QString title = QObject::tr("Objekt kann hier nicht platziert werden.");
    return detail.isEmpty() ? title : title + "::" + detail;
}

QString refusalForSize() {
    return refusal(QObject::tr("Das ausgewählte Objekt ist zu groß für diesen Platz."));
}

} // namespace

QString PlaceFinder::refusalForPlace() const {
    if (m_isOpening) return refusalForSize();
    return refusal(QObject::tr(
        "Es ist zu groß für diesen Platz. Ohne „Kollisionen“ können Sie es ablegen und verkleinern."));
}

QString PlaceFinder::refusalForHeight() const {
    constexpr double ROUNDING = 0.01; // centimetres
    if (!m_isOpening && !WORKBENCH::Scene::getActive()->checksCollisions) return {};
    const bool isTooHigh = size().y() > ManipulationHelper::getRoomHeight(m_floorplan) + ROUNDING;
    return isTooHigh ? refusalForPlace() : QString();
}

QString PlaceFinder::refusalBeyondCarrier() {
    return refusal(QObject::tr("Mit „Umsetzen“ oder gedrückter Strg-Taste ziehen Sie es von dort herunter."));
}

QString PlaceFinder::adviceForLargeRug() {
    return QObject::tr("Das Objekt ist zu groß für den Raum.::Mit „Skalieren“ können Sie es verkleinern.");
}

double PlaceFinder::ceilingLevel() const {
    if (!m_floorplan) return INFINITY;
    return m_floorplan->getTranslation().yTrans() + ManipulationHelper::getRoomHeight(m_floorplan);
}

bool PlaceFinder::isSeenFromAbove() const {
    return WRAPPER::BackwardMapping::getInstance()->getCameraPosition().y() > ceilingLevel();
}

bool PlaceFinder::fitsOn(E_ValidParent kind) const {
    return m_isOpening ? kind == E_VP_WALL : m_object->isParentValid(kind);
}

QString PlaceFinder::whereItBelongs() const {
    // From above, ceilings and most walls can't be pointed at.
    if (fitsOn(E_VP_CEILING))
        return isSeenFromAbove()
                   ? QObject::tr("Es hängt an der Decke: Gehen Sie in den Raum und blicken Sie nach oben.")
                   : QObject::tr("Es hängt an der Decke: Blicken Sie nach oben.");
    return isSeenFromAbove()
               ? QObject::tr(
                     "Es gehört an eine Wand: Zeigen Sie auf deren Oberseite, oder gehen Sie in den Raum.")
               : QObject::tr("Es gehört an eine Wand.");
}

QString PlaceFinder::refusalBelow(const QString& detail) const {
    if (fitsOn(E_VP_GROUND)) return refusal(detail);
    // In a window of 1280 pixels there is room for so much behind the reason.
    QString advice;
    if (fitsOn(E_VP_CEILING))
        advice = isSeenFromAbove() ? QObject::tr("Blicken Sie im Raum nach oben.")
                                   : QObject::tr("Blicken Sie nach oben.");
    else
        advice = isSeenFromAbove() ? QObject::tr("Zeigen Sie oben auf eine Wand.")
                                   : QObject::tr("Es gehört an eine Wand.");
    return refusal(detail + ' ' + advice);
}

QString PlaceFinder::refusalOf(const BASE::BaseObject* target) const {
    if (!target) return refusal();
    if (const auto* const plane = dynamic_cast<const MODEL::Plane*>(target)) return refusalOfPlane(*plane);
    if (belongsTo(*m_object, target))
        return refusal(
            QObject::tr("Das ausgewählte Objekt darf nicht auf einem seiner Kindobjekte platziert werden."));
    if (MODEL::isOpening(*target))
        return refusal(QObject::tr(
            "Das ausgewählte Objekt darf nicht auf einem Fenster oder einer Tür platziert werden."));
    if (target->isDerivedFromClass(MODEL::Object::getRTTIst())) {
        if (fitsOn(E_VP_GROUND)) return {};
        if (!m_isOpening) return refusal(whereItBelongs());
        return refusalBelow(
            QObject::tr("Das ausgewählte Objekt darf nicht auf einem Objekt platziert werden."));
    }
    if (target->isDerivedFromClass(MODEL::GroundArea::getRTTIst()))
        return refusalBelow(
            QObject::tr("Das ausgewählte Objekt darf nicht auf der Grundfläche platziert werden."));
    return refusal();
}

QString PlaceFinder::refusalOfPlane(const MODEL::Plane& plane) const {
    const auto unlessAllowed = [this](E_ValidParent kind, const QString& detail) {
        return fitsOn(kind) ? QString() : refusal(detail);
    };
    switch (plane.getPlaneType()) {
    case MODEL::E_PLANE_GROUND:
        if (fitsOn(E_VP_GROUND)) return {};
        return refusalBelow(QObject::tr("Das ausgewählte Objekt darf nicht auf dem Boden platziert werden."));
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
