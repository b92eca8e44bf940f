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
constexpr float KNEE_ROOM = Carrier::KNEE_ROOM;
constexpr float BACKREST = 10; ///< with its slant
constexpr float TABLE_TOP = 5; ///< its thickness; what is only as high as that stands beside it, in a row
constexpr float TALLEST_CHAIR = 130, DEEPEST_CHAIR = 110;
constexpr float WIDEST_CHAIR = 1.25f; ///< in depths, unlike most cupboards
constexpr float GAP = .2f;            ///< so small that a row has no joints

/// A chair, or anything else, in a place that it could take.
class Seat {
public:
    Seat(MODEL::Object& thing, const BASE::Pose& pose, bool isChair)
        : m_geometry(*thing.getGeometry()), m_toScene(thing.getWorldMatrix(pose)), m_isChair(isChair) {}

    float height() const {
        Vector3 min, max;
        m_geometry.getTransformedMinMax(m_toScene, min, max);
        return max.y() - min.y();
    }
    Vector3 front() const { return along({0, 0, 1}).normalized(); }

    /// Before it has been loaded, only the size of a thing is known.
    bool hasSizeOfChair() const {
        const Vector3 size = m_geometry.getMax() - m_geometry.getMin();
        const float width = along({size.x(), 0, 0}).length(), depth = along({0, 0, size.z()}).length();
        return height() <= TALLEST_CHAIR && depth <= DEEPEST_CHAIR && width <= WIDEST_CHAIR * depth;
    }

    bool fitsUnder(MODEL::Object& table) const {
        return Carrier(table, {}, {}).hasKneeRoom((m_toScene * m_geometry.getMin()).y());
    }

    /// Where it is taller than a seat, as points at the height of the knees: at its back, but all around for
    /// what is no chair.
    std::vector<Vector3> tallParts() const {
        constexpr float TOUCHING = .1f; // what stands in front of a table isn't in it
        if (height() <= KNEE_ROOM) return {};
        const Vector3 min = m_geometry.getMin(), max = m_geometry.getMax();
        const Vector3 aside = along({(max.x() - min.x()) / 2, 0, 0}),
                      ahead = along({0, 0, max.z() - min.z()});
        const float depth = m_isChair ? std::min(BACKREST, ahead.length()) : ahead.length();
        const Vector3 rear =
            m_toScene * Vector3((min.x() + max.x()) / 2, min.y(), min.z()) + Vector3(0, KNEE_ROOM, 0);
        std::vector<float> ways{TOUCHING, depth - TOUCHING};
        if (!m_isChair) ways.push_back(depth / 2); // it may be deeper than its neighbour
        std::vector<Vector3> parts;
        for (const float side : {-1.0f, 0.0f, 1.0f})
            for (const float way : ways)
                parts.push_back(rear + aside.normalized() * (side * (aside.length() - TOUCHING)) +
                                ahead.normalized() * way);
        return parts;
    }

    /// The table that it sticks through, or for what is no chair, also the cupboard that it stands in; may be
    /// null.
    SmartPtr<MODEL::Object> tableAround(const Objects& ignored) const {
        for (const Vector3& part : tallParts()) {
            const WRAPPER::S_RayCastResult top =
                WRAPPER::BackwardMapping::getInstance()->performRayCastFromScene(
                    part, {0, 1, 0}, true, ignored, true, MODEL::Object::getRTTIst());
            const auto table = lookUp<MODEL::Object>(top.objectId);
            if (table &&
                (top.distance < height() - KNEE_ROOM - TABLE_TOP || (!m_isChair && !fitsUnder(*table))))
                return table;
        }
        return nullptr;
    }

    /// Whether it would stand in any other furniture, closed ones such as wardrobes among them.
    bool isInOthers(const Objects& ignored) const {
        constexpr float ABOVE = 1000;
        const std::vector<Vector3> parts = tallParts();
        return std::any_of(parts.begin(), parts.end(), [&](const Vector3& part) {
            const WRAPPER::S_RayCastResult below =
                WRAPPER::BackwardMapping::getInstance()->performRayCastFromScene(
                    part + Vector3(0, ABOVE, 0), {0, -1, 0}, true, ignored, true, MODEL::Object::getRTTIst());
            return below.hit && below.distance < ABOVE;
        });
    }

    /// In that direction, until no tall part is below the table any more.
    float wayOutOf(MODEL::Object& table, const Vector3& direction) const {
        const Carrier carrier(table, {}, {});
        float way = 0;
        for (const Vector3& part : tallParts())
            way = std::max(way, carrier.wayOut(part, direction));
        return way + GAP;
    }

private:
    Vector3 along(const Vector3& way) const { return m_toScene * way - m_toScene * Vector3(); }

    BASE::Geometry& m_geometry;
    const BASE::Matrix4x4 m_toScene;
    const bool m_isChair;
};

} // namespace

BASE::Pose seatAtTable(const SmartPtr<MODEL::Object>& thing, const BASE::Pose& pose, const Objects& ignored) {
    const Seat chair(*thing, pose, true);
    const bool hasSizeOfChair = chair.hasSizeOfChair();
    SmartPtr<MODEL::Object> table = hasSizeOfChair ? chair.tableAround(ignored) : nullptr;
    const bool isChair = table && chair.fitsUnder(*table);
    if (!isChair) table = Seat(*thing, pose, false).tableAround(ignored);
    if (!table) return pose;
    const bool isOpen = chair.fitsUnder(*table);
    if (isOpen && hasSizeOfChair && !isChair) return pose; // only the seat is below it

    const auto seatIn = [&](const BASE::Pose& place) { return Seat(*thing, place, isChair); };
    const auto isFree = [&](const BASE::Pose& place) {
        return WORKBENCH::findStand(thing, place, false).footing == WORKBENCH::Footing::FREE &&
               !(isChair ? bool(seatIn(place).tableAround(ignored)) : seatIn(place).isInOthers(ignored));
    };

    const BASE::Matrix4x4 toFloor = pose.parent->getWorldMatrix().inverted();
    std::multimap<float, BASE::Pose> placesByWay;
    for (const double degrees : {180, 90, 270, 0}) {
        BASE::Pose turned = pose;
        turned.rotation = WORKBENCH::turnedBy(pose.rotation, degrees);
        const Vector3 back = seatIn(turned).front().negated();
        BASE::Pose place = isChair ? turned : pose;
        if (isFree(place)) return place;
        const float way = seatIn(place).wayOutOf(*table, back);
        place.translation = place.translation + (toFloor * (back * way) - toFloor * Vector3());
        placesByWay.emplace(way, place);
    }
    for (const auto& [way, place] : placesByWay) {
        if (isFree(place)) return place;
        if (!isOpen) break; // what is a little too wide for a gap stays in its row
    }
    return pose;
}

} // namespace Brenlix::MANIPULATION
