#include "manipulation/objects/PlaceFinder.h"

#include "manipulation/lookup.h"
#include "manipulation/objects/Carrier.h"
#include "model/BreakthroughObject.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/GroundArea.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "model/planeKinds.h"
#include "toolbox/CollisionHandler.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/commands/footing.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QObject>
#include <QPoint>
#include <algorithm>
#include <map>

namespace Brenlix::MANIPULATION {

using BASE::Vector3;
using WORKBENCH::ManipulationHelper;

namespace {

constexpr float LOWEST_CARRIER = 3; ///< centimetres; lower things lie on the floor like a rug

bool isLevelFloor(const BASE::Node* surface) {
    const auto* const plane = dynamic_cast<const MODEL::Plane*>(surface);
    return plane && plane->getPlaneType() == MODEL::E_PLANE_GROUND;
}

/// The piece on the floor, or on a wall, that carries this one, perhaps with others between.
MODEL::Object& lowestBelow(MODEL::Object& thing) {
    auto* const carrier = dynamic_cast<MODEL::Object*>(thing.getParent());
    return carrier ? lowestBelow(*carrier) : thing;
}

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

PlaceFinder::PlaceFinder(const SmartPtr<MODEL::Object>& object, bool isOpening,
                         const SmartPtr<MODEL::Floorplan>& floorplan, StandFinder findStand)
    : m_object(object), m_isOpening(isOpening), m_floorplan(floorplan), m_findStand(std::move(findStand)),
      m_heightFromAbove((object->getWorldMatrix() * Vector3()).y()) {}

WRAPPER::S_RayCastResult PlaceFinder::pickSurface(const QPoint& pixel, Objects ignored) const {
    const bool isFurniture = fitsOn(E_VP_GROUND);
    WRAPPER::S_RayCastResult hit;
    std::optional<WRAPPER::S_RayCastResult> onWallBelow;
    for (;;) {
        hit = WRAPPER::BackwardMapping::getInstance()->performRayCastFromScreen(pixel.x(), pixel.y(), ignored,
                                                                                true, nullptr);
        const auto plane = lookUp<MODEL::Plane>(hit.objectId);
        if (!plane) break;
        // Nothing stands on walls: whoever points at the top of the nearest one means the room behind it. The
        // skirting stands for what it joins.
        const MODEL::E_PlaneType type = plane->getPlaneType();
        if (isFurniture && MODEL::isStripFace(type)) return floorBelow(hit.point).value_or(hit);
        if (type == MODEL::E_PLANE_INNERWALL) return hit;
        if (type != MODEL::E_PLANE_TOPWALL && !MODEL::isStripFace(type)) break;
        if (type == MODEL::E_PLANE_TOPWALL && !onWallBelow) onWallBelow = placeOnWallBelow(*plane, hit);
        ignored.push_back(plane);
    }
    // From above, that is all that can be seen of some walls.
    if (onWallBelow && !isFurniture && fitsOn(E_VP_WALL)) return *onWallBelow;
    const auto carrier = lookUp<MODEL::Object>(hit.objectId);
    if (!carrier || !carrier->getGeometry() || !isFurniture || MODEL::isOpening(*carrier)) return hit;
    return placeAt(*carrier, hit, ignored);
}

std::optional<WRAPPER::S_RayCastResult> PlaceFinder::placeOnWallBelow(const MODEL::Plane& top,
                                                                      WRAPPER::S_RayCastResult hit) const {
    const auto* const wall = dynamic_cast<MODEL::Wall*>(top.getParent());
    if (!wall || wall->getPlanesByType(MODEL::E_PLANE_INNERWALL).empty()) return {};
    const SmartPtr<MODEL::Plane> face = wall->getPlanesByType(MODEL::E_PLANE_INNERWALL).front();
    Vector3 place = face->getWorldMatrix().inverted() * hit.point;
    place.setY(0);
    hit.point = face->getWorldMatrix() * place;
    hit.point.setY(m_heightFromAbove);
    hit.objectId = face->getObjectId();
    return hit;
}

WRAPPER::S_RayCastResult PlaceFinder::placeAt(MODEL::Object& pointedAt, WRAPPER::S_RayCastResult hit,
                                              const Objects& ignored) const {
    std::optional<WRAPPER::S_RayCastResult> floor = floorBelow(hit.point);
    if (!floor) { // the back of what touches a wall may lie just beyond the floor
        hit.point = hit.point + (pointedAt.getWorldMatrix() * Vector3() - hit.point).normalized();
        floor = floorBelow(hit.point);
    }
    if (!floor || isRug(pointedAt)) return floor.value_or(hit);
    const Vector3 size = uprightSize();
    const Vector3 eye = WRAPPER::BackwardMapping::getInstance()->getCameraPosition();
    const double highest = floor->point.y() + ManipulationHelper::getRoomHeight(m_floorplan) - size.y();

    const Carrier carrier(pointedAt, size, ignored);
    const std::optional<Vector3> top = carrier.placeOnTop(hit.point);
    if (size.y() < LOWEST_CARRIER && !top) return *floor;
    const bool standsBeside = linesUpWith(pointedAt);
    if (!standsBeside && carrier.holdsMostOfIt() && carrier.isLevelAt(hit.point) &&
        hit.point.y() <= highest) {
        const bool isOnTop = top && std::abs(top->y() - hit.point.y()) < LOWEST_CARRIER;
        if (isOnTop) hit.point = *top;
        if (isOnTop || carrier.supportsItAt(hit.point)) return hit;
    }
    if (!standsBeside && top && top->y() < eye.y() && top->y() <= highest) {
        hit.point = *top;
        return hit;
    }

    const float foot = lowestBelow(pointedAt).getWorldMin().y();
    if (const std::optional<WRAPPER::S_RayCastResult> place = placeBelow(foot, hit.point, ignored))
        return *place;
    if (foot >= floor->point.y() + size.y()) return *floor;
    return floorInFront(pointedAt, hit.point, ignored).value_or(*floor);
}

std::optional<WRAPPER::S_RayCastResult> PlaceFinder::placeBelow(float foot, const Vector3& point,
                                                                const Objects& ignored) const {
    constexpr float GAP = 0.5f; // centimetres; the ray doesn't meet the underside from which it starts
    const Vector3 start(point.x(), std::min(foot, point.y()) - GAP, point.z());
    const WRAPPER::S_RayCastResult below = WRAPPER::BackwardMapping::getInstance()->performRayCastFromScene(
        start, {0, -1, 0}, true, ignored, true, MODEL::Object::getRTTIst());
    const auto piece = lookUp<MODEL::Object>(below.objectId);
    if (!piece || MODEL::isOpening(*piece)) return {};
    return placeAt(*piece, below, ignored);
}

std::optional<WRAPPER::S_RayCastResult>
PlaceFinder::floorInFront(MODEL::Object& pointedAt, const Vector3& point, const Objects& ignored) const {
    const Vector3 eye = WRAPPER::BackwardMapping::getInstance()->getCameraPosition();
    const std::optional<WRAPPER::S_RayCastResult> floor = floorBelow(point);
    if (!floor) return {};
    if (const auto atWall = placeInRowWith(pointedAt, *floor, ignored)) return atWall;
    Vector3 min, max;
    m_object->getGeometry()->getTransformedMinMax(m_object->getWorldMatrix(m_findStand(*floor)), min, max);
    const Vector3 size = max - min, turnedByWall(size.z(), size.y(), size.x());
    std::optional<WRAPPER::S_RayCastResult> nearest;
    for (const Vector3& viewer : {eye, point * 2 - eye}) // the other one sees the other two sides
        for (const Vector3& needed : {size, turnedByWall})
            for (const Vector3& place :
                 Carrier(lowestBelow(pointedAt), needed, ignored).placesInFront(point, viewer)) {
                const std::optional<WRAPPER::S_RayCastResult> front = floorBelow(place);
                if (!front || front->objectId != floor->objectId) continue; // behind a wall
                if (piecesIn(m_findStand(*front), ignored).empty()) return front;
                if (!nearest) nearest = front;
            }
    return nearest;
}

std::optional<WRAPPER::S_RayCastResult> PlaceFinder::placeInRowWith(MODEL::Object& pointedAt,
                                                                    WRAPPER::S_RayCastResult floor,
                                                                    const Objects& ignored) const {
    if (Carrier(pointedAt, {}, {}).hasKneeRoom(floor.point.y())) return {};
    const TOOLBOX::CollisionHandler& collisions = *TOOLBOX::CollisionHandler::getInstance();
    if (linesUpWith(pointedAt) && collisions.hasBackAtWall(&pointedAt, pointedAt.getPose())) {
        const BASE::Matrix4x4 toWorld = pointedAt.getWorldMatrix();
        Vector3 back = toWorld.inverted() * floor.point;
        back.setZ(pointedAt.getGeometry()->getMin().z());
        floor.point = toWorld * back;
    }
    const BASE::Pose wanted = m_findStand(floor);
    return placeInRow(wanted, ignored) ? std::optional(floor) : std::nullopt;
}

std::optional<BASE::Pose> PlaceFinder::placeInRow(const BASE::Pose& pose, const Objects& ignored) const {
    constexpr float ALIKE = .99f;    // a cosine; in a corner its neighbour faces another way
    constexpr double NEAR_WALL = 20; // centimetres
    if (!isLevelFloor(pose.parent) || isRug(*m_object, pose) ||
        !TOOLBOX::CollisionHandler::getInstance()->hasBackAtWall(m_object, pose, NEAR_WALL))
        return {};
    const BASE::Matrix4x4 toWorld = m_object->getWorldMatrix(pose);
    const Vector3 ownMin = m_object->getGeometry()->getMin(), ownMax = m_object->getGeometry()->getMax();
    const auto standsToo = [&](const SmartPtr<MODEL::Object>& piece) { // and doesn't hang at the wall
        return piece->getParentNode() == pose.parent;
    };
    std::multimap<float, Vector3> ways; // by length
    for (const SmartPtr<MODEL::Object>& neighbour : piecesIn(pose, ignored)) {
        const BASE::Matrix4x4 toOwn = toWorld.inverted() * neighbour->getWorldMatrix();
        Vector3 min, max;
        neighbour->getGeometry()->getTransformedMinMax(toOwn, min, max);
        const bool isInFront = min.z() > 0; // such as the table of a chair
        if (isInFront || !standsToo(neighbour)) continue;
        const bool facesAlike = (toOwn * Vector3(0, 0, 1) - toOwn * Vector3()).normalized().z() > ALIKE;
        const float ahead = facesAlike ? min.z() - ownMin.z() : 0;
        const float left = min.x() - ownMax.x(), right = max.x() - ownMin.x();
        // Beyond a neighbour that is all on one side, it would be far from the hand.
        if (max.x() > 0) ways.emplace(-left, Vector3(left, 0, ahead));
        if (min.x() < 0) ways.emplace(right, Vector3(right, 0, ahead));
    }
    const BASE::Matrix4x4 toFloor = pose.parent->getWorldMatrix().inverted() * toWorld;
    for (const auto& [length, way] : ways) {
        BASE::Pose place = pose;
        place.translation = place.translation + (toFloor * way - toFloor * Vector3());
        const Pieces others = piecesIn(place, ignored);
        if (WORKBENCH::findStand(m_object, place, false).footing == WORKBENCH::Footing::FREE &&
            std::none_of(others.begin(), others.end(), standsToo))
            return place;
    }
    return {};
}

auto PlaceFinder::piecesIn(const BASE::Pose& pose, const Objects& ignored) const -> Pieces {
    constexpr float PARTS[] = {.01f, .25f, .5f, .75f, .99f}; // of its size; what it only touches isn't met
    const BASE::Matrix4x4 toWorld = m_object->getWorldMatrix(pose);
    const Vector3 min = m_object->getGeometry()->getMin(), size = WORKBENCH::extentOf(*m_object);
    Pieces pieces;
    for (const float across : PARTS)
        for (const float along : PARTS)
            if (const auto piece =
                    pieceAt(toWorld * (min + Vector3(across * size.x(), 0, along * size.z())), ignored))
                pieces.insert(piece);
    return pieces;
}

SmartPtr<MODEL::Object> PlaceFinder::pieceAt(const Vector3& floor, Objects ignored) const {
    constexpr float INSIDE = 0.5f; // centimetres, the floor: the ray meets what stands on it
    const float height = uprightSize().y();
    for (;;) {
        const WRAPPER::S_RayCastResult above =
            WRAPPER::BackwardMapping::getInstance()->performRayCastFromScene(
                floor - Vector3(0, INSIDE, 0), {0, 1, 0}, true, ignored, true, MODEL::Object::getRTTIst());
        const auto piece = lookUp<MODEL::Object>(above.objectId);
        if (!piece || above.distance > height) return nullptr;
        if (!isRug(*piece)) return piece;
        ignored.push_back(piece);
    }
}

bool PlaceFinder::linesUpWith(const MODEL::Object& piece) const {
    constexpr float LOWEST = .75f, HIGHEST = 1.5f, SHALLOWEST = .9f; // parts of the piece; a sink has its tap
    constexpr float LOWEST_CUPBOARD = 40;                            // centimetres; boxes are stacked
    const Vector3 size = uprightSize();
    const Vector3 other = BASE::Matrix4x4(piece.getScaling()) * WORKBENCH::extentOf(piece);
    return size.y() > LOWEST_CUPBOARD && size.y() > LOWEST * other.y() && size.y() < HIGHEST * other.y() &&
           size.z() > SHALLOWEST * other.z();
}

Vector3 PlaceFinder::uprightSize() const {
    return BASE::Matrix4x4(m_object->getScaling()) * WORKBENCH::extentOf(*m_object);
}

std::optional<WRAPPER::S_RayCastResult> PlaceFinder::floorBelow(const Vector3& point) const {
    if (!m_floorplan) return {};
    Objects floors;
    for (const SmartPtr<MODEL::Room>& room : m_floorplan->getRooms())
        for (const SmartPtr<MODEL::Plane>& floor : room->getGround()->getPlanesByType(MODEL::E_PLANE_GROUND))
            floors.push_back(floor);
    const WRAPPER::S_RayCastResult below = WRAPPER::BackwardMapping::getInstance()->performRayCastFromScene(
        point, {0, -1, 0}, false, floors, true, nullptr);
    return below.hit ? std::optional(below) : std::nullopt;
}

std::optional<WRAPPER::S_RayCastResult> PlaceFinder::wallBefore(const Vector3& eye,
                                                                const Vector3& point) const {
    if (!m_floorplan || isSeenFromAbove()) return {};
    Objects faces;
    for (const SmartPtr<MODEL::Wall>& wall : m_floorplan->getWalls())
        for (const SmartPtr<MODEL::Plane>& face : wall->getPlanesByType(MODEL::E_PLANE_INNERWALL))
            faces.push_back(face);
    WRAPPER::BackwardMapping& scene = *WRAPPER::BackwardMapping::getInstance();
    for (const WRAPPER::S_RayCastResult& hit :
         {scene.performRayCastFromScene(eye, point - eye, false, faces, true, nullptr),
          scene.performRayCastFromScene(eye, point - eye, true, {}, true,
                                        MODEL::BreakthroughObject::getRTTIst())})
        if (hit.hit && hit.distance < 1) return hit;
    return {};
}

bool PlaceFinder::fitsOn(E_ValidParent kind) const {
    return m_isOpening ? kind == E_VP_WALL : m_object->isParentValid(kind);
}

bool PlaceFinder::isRug(MODEL::Object& thing) {
    return isRug(thing, thing.getPose());
}

bool PlaceFinder::isRug(MODEL::Object& thing, const BASE::Pose& pose) {
    if (!isLevelFloor(pose.parent) || !thing.getGeometry()) return false;
    Vector3 min, max;
    thing.getGeometry()->getTransformedMinMax(thing.getWorldMatrix(pose), min, max);
    return max.y() - min.y() < LOWEST_CARRIER;
}

// Refusals

QString PlaceFinder::refusalForPlace() const {
    if (m_isOpening) return refusalForSize();
    return refusal(QObject::tr(
        "Es ist zu groß für diesen Platz. Ohne „Kollisionen“ können Sie es ablegen und verkleinern."));
}

QString PlaceFinder::refusalForHeight() const {
    constexpr double ROUNDING = 0.01; // centimetres
    const bool isTooHigh = uprightSize().y() > ManipulationHelper::getRoomHeight(m_floorplan) + ROUNDING;
    return isTooHigh ? refusalForPlace() : QString();
}

QString PlaceFinder::refusalBeyondCarrier() {
    return refusal(QObject::tr("Mit „Umsetzen“ oder gedrückter Strg-Taste ziehen Sie es von dort herunter."));
}

QString PlaceFinder::adviceForLargeRug() {
    return QObject::tr("Das Objekt ist zu groß für den Raum.::Mit „Skalieren“ können Sie es verkleinern.");
}

bool PlaceFinder::isSeenFromAbove() const {
    const float eye = WRAPPER::BackwardMapping::getInstance()->getCameraPosition().y();
    return m_floorplan &&
           eye > m_floorplan->getTranslation().yTrans() + ManipulationHelper::getRoomHeight(m_floorplan);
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
