#include "toolbox/FaceBox.h"

#include "model/Object.h"

namespace Brenlix::TOOLBOX {

namespace {

BASE::BoundingBox2 makeBox(const BASE::Matrix4x4& toFace, BASE::Geometry& geometry) {
    const BASE::Vector3 min = toFace * geometry.getMin(), max = toFace * geometry.getMax();
    return BASE::BoundingBox2({min.x(), min.z()}, {max.x(), max.z()});
}

} // namespace

BASE::BoundingBox2 boxOnFace(MODEL::EndStrip& strip, MODEL::Plane& front) {
    // Not by way of the world: its rounding would add up when a board is divided and joined many times.
    return makeBox(strip.getNodeMatrix() * front.getNodeMatrix(), *front.getGeometry());
}

BASE::BoundingBox2 boxOnFace(MODEL::Object& door, const BASE::Pose& pose, MODEL::Plane& face) {
    return makeBox(face.getWorldMatrix().inverted() * door.getWorldMatrix(pose), *door.getGeometry());
}

std::optional<BASE::BoundingBox2> boxOnFace(MODEL::Breakthrough& opening, MODEL::Plane& face) {
    auto* const door = dynamic_cast<MODEL::Object*>(opening.getParent());
    const SmartPtr<BASE::Geometry> geometry = door ? door->getGeometry() : opening.getFrontHoleGeometry();
    if (!geometry) return {};
    return door ? boxOnFace(*door, door->getPose(), face)
                : makeBox(face.getWorldMatrix().inverted() * opening.getWorldMatrix(), *geometry);
}

} // namespace Brenlix::TOOLBOX
