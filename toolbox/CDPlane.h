#pragma once

#include "base/scene/Geometry.h"

#include <array>
#include <set>
#include <string>

namespace Brenlix::TOOLBOX {

/// A ground, ceiling or wall as furniture collides with it, or one face of a `CDBox`. All in world
/// coordinates.
struct CDPlane {
    BASE::Vector3 centre; ///< some point on the plane
    BASE::Vector3 normal; ///< of length 1, pointing to the front; zero until the plane is built
    BASE::Matrix4x4 worldMatrix;
    BASE::Matrix4x4 inverseWorldMatrix;
    std::array<BASE::Vector3, 4> corners; ///< round a wall or a box's face; a wall begins with the left side
    SmartPtr<BASE::Geometry> geometry = new BASE::Geometry; ///< the polygon; empty for a box's face
    std::string planeId;           ///< of the building's plane; empty for a box's face
    std::set<CDPlane*> neighbours; ///< the other planes of its room; not owned
    bool innerWall = false;

    // Computed when they are asked for.
    BASE::Matrix4x4 worldNormalMatrix() const { return worldMatrix.normalMatrix4x4(); }
    BASE::Matrix4x4 inverseWorldNormalMatrix() const { return inverseWorldMatrix.normalMatrix4x4(); }
};

} // namespace Brenlix::TOOLBOX
