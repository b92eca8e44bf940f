#pragma once

#include "toolbox/CDPlane.h"

namespace Brenlix::TOOLBOX {

/// The bounding box of a piece of furniture, turned and stretched as the object is, in world coordinates.
struct CDBox {
    std::array<BASE::Vector3, 8> corners; ///< round the lower side from (min x, max z), then the upper side
    BASE::Vector3 centre;
    BASE::Matrix4x4 worldMatrix;
    BASE::Matrix4x4 parentWorldMatrix; ///< of what the object stands on
    bool onPlane = false;              ///< not on another object
    std::string objectId;

    // The box is built anew at every move of the mouse. These are computed only when they are asked for.

    std::array<CDPlane, 6> faces() const; ///< +x, +y, +z, -x, -y, -z
    BASE::Matrix4x4 inverseWorldMatrix() const { return worldMatrix.inverted(); }
    BASE::Matrix4x4 worldNormalMatrix() const { return worldMatrix.normalMatrix4x4(); }
    BASE::Matrix4x4 inverseWorldNormalMatrix() const { return inverseWorldMatrix().normalMatrix4x4(); }
    BASE::Matrix4x4 parentInverseWorldMatrix() const { return parentWorldMatrix.inverted(); }
    BASE::Matrix4x4 parentWorldNormalMatrix() const { return parentWorldMatrix.normalMatrix4x4(); }
    BASE::Matrix4x4 parentInverseNormalMatrix() const { return parentInverseWorldMatrix().normalMatrix4x4(); }
    BASE::Vector3 parentPlaneNormal() const; ///< zero when the object stands on another one
};

} // namespace Brenlix::TOOLBOX
