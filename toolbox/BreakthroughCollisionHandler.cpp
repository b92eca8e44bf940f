#include "toolbox/BreakthroughCollisionHandler.h"

#include "base/BoundingBox2.h"
#include "globals/logging.h"
#include "model/Breakthrough.h"
#include "model/EndStrip.h"
#include "model/Ground.h"
#include "model/Object.h"

#include <algorithm>

namespace Brenlix::TOOLBOX {

using BASE::Vector2;
using BASE::Vector3;

namespace {

/// Where the opening lies on the front plane, in x and z of its frame.
SmartPtr<BASE::BoundingBox2> boxOf(MODEL::Breakthrough& breakthrough) {
    constexpr float MARGIN = 0.05f;
    BASE::Node* node = dynamic_cast<MODEL::Object*>(breakthrough.getParent());
    const SmartPtr<BASE::Geometry> geometry =
        node ? node->getGeometry() : breakthrough.getFrontHoleGeometry();
    if (!node) node = &breakthrough;
    if (!geometry) return nullptr;

    const BASE::Matrix4x4 toPlane = breakthrough.getFrontPlane()->getWorldMatrix().inverted();
    const BASE::Matrix4x4 toWorld = node->getWorldMatrix();
    const Vector3 min = toPlane * (toWorld * geometry->getMin());
    const Vector3 max = toPlane * (toWorld * geometry->getMax());
    return new BASE::BoundingBox2(Vector2(min.x() - MARGIN, min.z() - MARGIN),
                                  Vector2(max.x() + MARGIN, max.z() + MARGIN));
}

} // namespace

BreakthroughCollisionHandler::BreakthroughCollisionHandler() = default;
BreakthroughCollisionHandler::~BreakthroughCollisionHandler() = default;

BreakthroughCollisionHandler* BreakthroughCollisionHandler::getInstance() {
    static auto* const instance = new BreakthroughCollisionHandler;
    return instance;
}

void BreakthroughCollisionHandler::clear() {
    m_entries.clear();
}

bool BreakthroughCollisionHandler::collides(SmartPtr<BASE::BoundingBox2> a, SmartPtr<BASE::BoundingBox2> b) {
    constexpr double TOLERANCE = 0.01; // boxes that touch collide
    const auto overlap = [&](unsigned int axis) {
        const auto [low, high] = std::minmax({a->getMinimum()[axis], a->getMaximum()[axis]});
        const auto [otherLow, otherHigh] = std::minmax({b->getMinimum()[axis], b->getMaximum()[axis]});
        return low < otherHigh + TOLERANCE && otherLow < high + TOLERANCE;
    };
    return overlap(0) && overlap(1);
}

bool BreakthroughCollisionHandler::addBreakthrough(SmartPtr<MODEL::Breakthrough> breakthrough,
                                                   SmartPtr<MODEL::Ground> ground) {
    if (!breakthrough || !ground || !breakthrough->getFrontPlane() || !breakthrough->getParent())
        return false;
    const std::string id = breakthrough->getObjectId();
    const SmartPtr<BASE::BoundingBox2> box = boxOf(*breakthrough);
    if (!box || m_entries.count(id)) return false;

    const std::string planeId = breakthrough->getFrontPlane()->getObjectId();
    for (const auto& [otherId, entry] : m_entries)
        if (entry.planeId == planeId && collides(box, entry.box)) return true;
    m_entries[id] = {box, planeId};
    return false;
}

bool BreakthroughCollisionHandler::removeBreakthrough(SmartPtr<MODEL::Breakthrough> breakthrough,
                                                      SmartPtr<MODEL::Ground> ground) {
    if (!breakthrough || !ground) return false;
    if (m_entries.erase(breakthrough->getObjectId())) return true;
    logWarning("Could not find the breakthrough to delete in breakthroughcollisionhandler");
    return false;
}

} // namespace Brenlix::TOOLBOX
