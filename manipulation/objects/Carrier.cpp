#include "manipulation/objects/Carrier.h"

#include "wrapper/picking/BackwardMapping.h"

#include <algorithm>
#include <utility>

namespace Brenlix::MANIPULATION {

using BASE::Vector3;
using WRAPPER::BackwardMapping;

namespace {

// Centimetres.
constexpr float UNEVEN = 3;    ///< cushions and blankets still count as level
constexpr float OVERHANG = 20; ///< on the left and on the right, as televisions have it
constexpr float INNER = .75f;  ///< of its depth has to rest
constexpr float INSIDE = .5;   ///< the surface, where a ray upwards meets what stands on it

} // namespace

Carrier::Carrier(MODEL::Object& carrier, const Vector3& size, Objects ignored)
    : m_carrier(carrier), m_size(size), m_ignored(std::move(ignored)),
      m_frame(frameOf(carrier, carrier.getPose())), m_box(carrier, carrier.getPose(), m_frame) {}

std::optional<float> Carrier::heightAt(const Vector3& place, float from) const {
    const WRAPPER::S_RayCastResult below = BackwardMapping::getInstance()->performRayCastFromScene(
        {place.x(), from, place.z()}, {0, -1, 0}, true, m_ignored, true, MODEL::Object::getRTTIst());
    return below.objectId == m_carrier.getObjectId() ? std::optional(below.point.y()) : std::nullopt;
}

bool Carrier::hasHeadroom(const Vector3& point) const {
    const auto isFree = [&](float start, bool excludesListed, const Objects& listed) {
        const WRAPPER::S_RayCastResult above = BackwardMapping::getInstance()->performRayCastFromScene(
            point + Vector3(0, start, 0), {0, 1, 0}, excludesListed, listed, true,
            MODEL::Object::getRTTIst());
        return !above.hit || above.point.y() > point.y() + m_size.y() - INSIDE;
    };
    // Of the piece itself only what is above counts: inside a thin top, the ray would meet its underside.
    Objects notInTheWay = m_ignored;
    notInTheWay.push_back(&m_carrier);
    return isFree(-INSIDE, true, notInTheWay) && isFree(INSIDE, false, {&m_carrier});
}

std::optional<Vector3> Carrier::placeFor(const Vector3& point) const {
    const std::optional<Vector3> there = placeBelow(point.y() + UNEVEN, point);
    return there ? there : placeBelow((m_frame * m_box.max).y() + INSIDE, point);
}

std::optional<Vector3> Carrier::placeBelow(float height, const Vector3& point) const {
    const Vector3 most = m_box.half() - m_size / 2, way = m_frame.inverted() * point - m_box.middle();
    const auto within = [](float length, float farthest) {
        return std::clamp(length, -std::max(0.0f, farthest), std::max(0.0f, farthest));
    };
    const Vector3 middle = m_box.middle() + Vector3(within(way.x(), most.x()), 0, within(way.z(), most.z()));
    Vector3 place = m_frame * middle;
    const std::optional<float> surface = heightAt(place, height);
    if (!surface) return {};
    place.setY(*surface);

    const float aside = std::max(0.0f, m_size.x() / 2 - OVERHANG), ahead = m_size.z() * INNER / 2;
    std::vector<Vector3> footprint{place};
    for (const float x : {-aside, aside})
        for (const float z : {-ahead, ahead})
            footprint.push_back(m_frame * (middle + Vector3(x, 0, z)));
    const bool isFree = std::all_of(footprint.begin(), footprint.end(), [&](const Vector3& foot) {
        const std::optional<float> found = heightAt(foot, *surface + UNEVEN);
        return found && *found > *surface - UNEVEN && hasHeadroom({foot.x(), *surface, foot.z()});
    });
    return isFree ? std::optional(place) : std::nullopt;
}

bool isTable(MODEL::Object& piece) {
    constexpr float KNEE_ROOM = 55, HIGHEST = 100; // centimetres; a plant is higher
    const BASE::Matrix4x4 frame = frameOf(piece, piece.getPose());
    const PieceBox box(piece, piece.getPose(), frame);
    if (2 * box.half().y() > HIGHEST) return false;
    // Between the legs, be they in the middle or at the corners.
    for (const float x : {-.5f, .5f})
        for (const float z : {-.5f, .5f}) {
            const Vector3 foot(x * box.half().x(), -box.half().y() - INSIDE, z * box.half().z());
            const WRAPPER::S_RayCastResult above = BackwardMapping::getInstance()->performRayCastFromScene(
                frame * (box.middle() + foot), {0, 1, 0}, false, {&piece}, true, nullptr);
            if (above.hit && above.distance > KNEE_ROOM) return true;
        }
    return false;
}

} // namespace Brenlix::MANIPULATION
