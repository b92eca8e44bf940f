#include "manipulation/objects/seatAtTable.h"

#include "manipulation/lookup.h"
#include "manipulation/objects/Carrier.h"
#include "model/Object.h"
#include "workbench/commands/Placement.h"
#include "workbench/commands/footing.h"
#include "wrapper/picking/BackwardMapping.h"

#include <algorithm>
#include <map>

namespace Brenlix::MANIPULATION {

using BASE::Vector3;

namespace {

using Objects = std::vector<SmartPtr<BASE::BaseObject>>;

// Centimetres.
constexpr float KNEE_ROOM = 55;
constexpr float BACKREST = 10; ///< with its slant
constexpr float TALLEST_CHAIR = 130;
constexpr float GAP = 1;

float heightOf(MODEL::Object& thing) {
    return thing.getWorldMax().y() - thing.getWorldMin().y();
}

Vector3 frontOf(MODEL::Object& thing) {
    const BASE::Matrix4x4 toScene = thing.getWorldMatrix();
    return (toScene * Vector3(0, 0, 1) - toScene * Vector3()).normalized();
}

/// Where it is taller than a seat, as points at the height of the knees: at its back, but all around for what
/// is no chair.
std::vector<Vector3> tallParts(MODEL::Object& thing) {
    const Vector3 min = thing.getGeometry()->getMin(), max = thing.getGeometry()->getMax();
    const BASE::Matrix4x4 toScene = thing.getWorldMatrix();
    const Vector3 ahead = toScene * Vector3(0, 0, max.z() - min.z()) - toScene * Vector3();
    const float depth = heightOf(thing) > TALLEST_CHAIR ? ahead.length() : std::min(BACKREST, ahead.length());
    std::vector<Vector3> parts;
    for (const float x : {min.x(), (min.x() + max.x()) / 2, max.x()}) {
        const Vector3 rear = toScene * Vector3(x, min.y(), min.z()) + Vector3(0, KNEE_ROOM, 0);
        parts.push_back(rear);
        parts.push_back(rear + ahead.normalized() * depth);
    }
    return parts;
}

/// Null when it sticks through none.
SmartPtr<MODEL::Object> tableAround(MODEL::Object& thing, const Objects& ignored) {
    for (const Vector3& part : tallParts(thing)) {
        const WRAPPER::S_RayCastResult top = WRAPPER::BackwardMapping::getInstance()->performRayCastFromScene(
            part, {0, 1, 0}, true, ignored, true, MODEL::Object::getRTTIst());
        if (top.hit && top.distance < heightOf(thing) - KNEE_ROOM) return lookUp<MODEL::Object>(top.objectId);
    }
    return nullptr;
}

/// Backwards, until no tall part is below the table any more.
Vector3 wayOut(MODEL::Object& thing, MODEL::Object& table) {
    const Carrier carrier(table, {}, {});
    const Vector3 back = frontOf(thing).negated();
    float way = 0;
    for (const Vector3& part : tallParts(thing))
        way = std::max(way, carrier.wayOut(part, back));
    return back * (way + GAP);
}

} // namespace

void seatAtTable(const SmartPtr<MODEL::Object>& chair, const Objects& ignored) {
    const SmartPtr<MODEL::Object> table = tableAround(*chair, ignored);
    if (!table) return;

    const WORKBENCH::Placement start(*chair);
    const auto turnBy = [&](double degrees) {
        start.restore(*chair);
        WORKBENCH::turnBy(*chair, degrees);
    };
    const auto isFree = [&] {
        const BASE::Translation place = chair->getTranslation();
        const bool hasRoom = WORKBENCH::settle(chair, false) == WORKBENCH::Footing::FREE;
        chair->setTranslation(place);
        return hasRoom && !tableAround(*chair, ignored);
    };

    std::multimap<float, double> turnsByWay;
    for (const double degrees : {180, 90, 270, 0}) {
        turnBy(degrees);
        if (isFree()) return;
        turnsByWay.emplace(wayOut(*chair, *table).length(), degrees);
    }
    for (const auto& [way, degrees] : turnsByWay) {
        turnBy(degrees);
        auto* const floor = dynamic_cast<BASE::Node*>(chair->getParent());
        const BASE::Matrix4x4 toFloor = floor->getWorldMatrix().inverted();
        chair->setTranslation(chair->getTranslation() +
                              (toFloor * wayOut(*chair, *table) - toFloor * Vector3()));
        if (isFree()) return;
    }
    start.restore(*chair);
}

} // namespace Brenlix::MANIPULATION
