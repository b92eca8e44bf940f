#include "manipulation/objects/seatAtTable.h"

#include "manipulation/lookup.h"
#include "manipulation/objects/Carrier.h"
#include "model/Object.h"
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

/// A chair, or anything else, in a place that it could take.
class Seat {
public:
    Seat(MODEL::Object& thing, const BASE::Pose& pose)
        : m_geometry(*thing.getGeometry()), m_toScene(thing.getWorldMatrix(pose)) {}

    float height() const {
        Vector3 min, max;
        m_geometry.getTransformedMinMax(m_toScene, min, max);
        return max.y() - min.y();
    }
    Vector3 front() const { return (m_toScene * Vector3(0, 0, 1) - m_toScene * Vector3()).normalized(); }

    /// Where it is taller than a seat, as points at the height of the knees: at its back, but all around for
    /// what is no chair.
    std::vector<Vector3> tallParts() const {
        const Vector3 min = m_geometry.getMin(), max = m_geometry.getMax();
        const Vector3 ahead = m_toScene * Vector3(0, 0, max.z() - min.z()) - m_toScene * Vector3();
        const float depth = height() > TALLEST_CHAIR ? ahead.length() : std::min(BACKREST, ahead.length());
        std::vector<Vector3> parts;
        for (const float x : {min.x(), (min.x() + max.x()) / 2, max.x()}) {
            const Vector3 rear = m_toScene * Vector3(x, min.y(), min.z()) + Vector3(0, KNEE_ROOM, 0);
            parts.push_back(rear);
            parts.push_back(rear + ahead.normalized() * depth);
        }
        return parts;
    }

    /// Null when it sticks through none.
    SmartPtr<MODEL::Object> tableAround(const Objects& ignored) const {
        for (const Vector3& part : tallParts()) {
            const WRAPPER::S_RayCastResult top =
                WRAPPER::BackwardMapping::getInstance()->performRayCastFromScene(
                    part, {0, 1, 0}, true, ignored, true, MODEL::Object::getRTTIst());
            if (top.hit && top.distance < height() - KNEE_ROOM) return lookUp<MODEL::Object>(top.objectId);
        }
        return nullptr;
    }

    /// Backwards, until no tall part is below the table any more.
    Vector3 wayOutOf(MODEL::Object& table) const {
        const Carrier carrier(table, {}, {});
        const Vector3 back = front().negated();
        float way = 0;
        for (const Vector3& part : tallParts())
            way = std::max(way, carrier.wayOut(part, back));
        return back * (way + GAP);
    }

private:
    BASE::Geometry& m_geometry;
    const BASE::Matrix4x4 m_toScene;
};

} // namespace

BASE::Pose seatAtTable(const SmartPtr<MODEL::Object>& chair, const BASE::Pose& pose, const Objects& ignored) {
    const SmartPtr<MODEL::Object> table = Seat(*chair, pose).tableAround(ignored);
    if (!table) return pose;
    const auto isFree = [&](const BASE::Pose& place) {
        return WORKBENCH::findStand(chair, place, false).footing == WORKBENCH::Footing::FREE &&
               !Seat(*chair, place).tableAround(ignored);
    };

    std::multimap<float, BASE::Pose> placesByWay;
    for (const double degrees : {180, 90, 270, 0}) {
        BASE::Pose turned = pose;
        turned.rotation = WORKBENCH::turnedBy(pose.rotation, degrees);
        if (isFree(turned)) return turned;
        placesByWay.emplace(Seat(*chair, turned).wayOutOf(*table).length(), turned);
    }
    const BASE::Matrix4x4 toFloor = pose.parent->getWorldMatrix().inverted();
    for (auto [way, place] : placesByWay) {
        place.translation =
            place.translation + (toFloor * Seat(*chair, place).wayOutOf(*table) - toFloor * Vector3());
        if (isFree(place)) return place;
    }
    return pose;
}

} // namespace Brenlix::MANIPULATION
