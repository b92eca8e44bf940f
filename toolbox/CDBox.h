#pragma once

#include "toolbox/CDPlane.h"

namespace Brenlix::TOOLBOX {

/// The bounding box of a piece of furniture, turned and stretched as the object is, in world coordinates.
struct CDBox {
    CDBox() = default;
    CDBox(const CDBox&) = delete;
    CDBox& operator=(const CDBox&) = delete;

    std::array<BASE::Vector3, 8> corners; ///< round the lower side from (min x, max z), then the upper side
    std::array<CDPlane*, 6> faces{};      ///< +x, +y, +z, -x, -y, -z; the `CollisionHandler` destroys them
    BASE::Vector3 centre;
    BASE::Matrix4x4 worldMatrix;
    BASE::Matrix4x4 inverseWorldMatrix;
    BASE::Matrix4x4 worldNormalMatrix;
    BASE::Matrix4x4 inverseWorldNormalMatrix;

    // Of what the object stands on.
    BASE::Matrix4x4 parentWorldMatrix;
    BASE::Matrix4x4 parentInverseWorldMatrix;
    BASE::Matrix4x4 parentWorldNormalMatrix;
    BASE::Matrix4x4 parentInverseNormalMatrix; ///< turns directions of the world into the parent's frame
    BASE::Vector3 parentPlaneNormal;           ///< of the last plane that the object stood on
    bool onPlane = false;                      ///< not on another object

    std::string objectId;
};

} // namespace Brenlix::TOOLBOX
