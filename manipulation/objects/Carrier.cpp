#include "manipulation/objects/Carrier.h"

#include "model/Object.h"
#include "wrapper/picking/BackwardMapping.h"

#include <algorithm>
#include <cmath>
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
    : m_carrier(carrier), m_size(size), m_ignored(std::move(ignored)) {
    const BASE::Matrix4x4 toWorld = carrier.getWorldMatrix();
    const Vector3 min = carrier.getGeometry()->getMin(), max = carrier.getGeometry()->getMax();
    const auto sideAlong = [&](const Vector3& way) {
        const Vector3 whole = toWorld * way - toWorld * Vector3();
        return Side{whole.normalized(), whole.length() / 2};
    };
    m_middle = toWorld * ((min + max) / 2);
    m_width = sideAlong({max.x() - min.x(), 0, 0});
    m_depth = sideAlong({0, 0, max.z() - min.z()});
    Vector3 worldMin, worldMax;
    carrier.getGeometry()->getTransformedMinMax(toWorld, worldMin, worldMax);
    m_top = worldMax.y();
}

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
    return there ? there : placeBelow(m_top + INSIDE, point);
}

std::optional<Vector3> Carrier::placeBelow(float height, const Vector3& point) const {
    const Vector3 way = point - m_middle;
    const auto within = [&way](const Side& side, float size) {
        const float most = std::max(0.0f, side.half - size / 2);
        return side.direction * std::clamp(way * side.direction, -most, most);
    };
    Vector3 place = m_middle + within(m_width, m_size.x()) + within(m_depth, m_size.z());
    const std::optional<float> surface = heightAt(place, height);
    if (!surface) return {};
    place.setY(*surface);

    const Vector3 width = m_width.direction * std::max(0.0f, m_size.x() / 2 - OVERHANG);
    const Vector3 depth = m_depth.direction * (m_size.z() * INNER / 2);
    const Vector3 footprint[] = {place, place + width + depth, place + width - depth, place - width + depth,
                                 place - width - depth};
    const bool isFree = std::all_of(std::begin(footprint), std::end(footprint), [&](const Vector3& foot) {
        const std::optional<float> found = heightAt(foot, *surface + UNEVEN);
        return found && *found > *surface - UNEVEN && hasHeadroom(foot);
    });
    return isFree ? std::optional(place) : std::nullopt;
}

bool Carrier::isTable() const {
    constexpr float KNEE_ROOM = 55, HIGHEST = 100; // centimetres; a plant is higher
    const float floor = m_carrier.getWorldMin().y();
    if (m_top > floor + HIGHEST) return false;
    const Vector3 aside = m_width.direction * (m_width.half / 2),
                  ahead = m_depth.direction * (m_depth.half / 2);
    // Between the legs, be they in the middle or at the corners.
    for (Vector3 foot : {m_middle + aside + ahead, m_middle + aside - ahead, m_middle - aside + ahead,
                         m_middle - aside - ahead}) {
        foot.setY(floor - INSIDE);
        const WRAPPER::S_RayCastResult above = BackwardMapping::getInstance()->performRayCastFromScene(
            foot, {0, 1, 0}, false, {&m_carrier}, true, nullptr);
        if (above.hit && above.distance > KNEE_ROOM) return true;
    }
    return false;
}

} // namespace Brenlix::MANIPULATION
