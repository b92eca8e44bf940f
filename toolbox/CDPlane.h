#pragma once

#include "base/scene/Geometry.h"

#include <array>
#include <set>
#include <string>

namespace Brenlix::TOOLBOX {

/// A ground, ceiling or wall as furniture collides with it, or one face of a `CDBox`. All in world
/// coordinates.
struct CDPlane {
    explicit CDPlane(SmartPtr<BASE::Geometry> polygon = new BASE::Geometry) : geometry(polygon) {}

    BASE::Vector3 centre; ///< some point on the plane
    BASE::Vector3 normal; ///< of length 1, pointing to the front; zero until the plane is built
    BASE::Matrix4x4 worldMatrix;
    BASE::Matrix4x4 inverseWorldMatrix;
    BASE::Matrix4x4 worldNormalMatrix;
    BASE::Matrix4x4 inverseWorldNormalMatrix;
    std::array<BASE::Vector3, 4> corners; ///< round a wall or a box's face; a wall begins with the left side
    SmartPtr<BASE::Geometry> geometry;    ///< the polygon; empty for a box's face
    std::string planeId;                  ///< of the building's plane; empty for a box's face
    std::set<CDPlane*> neighbours;        ///< the other planes of its room; not owned
    bool innerWall = false;
};

} // namespace Brenlix::TOOLBOX
