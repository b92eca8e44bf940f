#include "wrapper/scene/OgreValues.h"

#include "base/scene/Node.h"
#include "globals/logging/logging.h"

#include <Ogre.h>
#include <algorithm>
#include <cmath>

namespace Brenlix::WRAPPER {

Ogre::ColourValue asDaylight(Ogre::ColourValue light) {
    light.g = std::max(light.g, std::min({light.r, light.b, 1.07f * light.g}));
    return light;
}

BASE::Matrix4x4 toBase(const Ogre::Matrix4& matrix) {
    BASE::Matrix4x4 result;
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column)
            result(row, column) = matrix[row][column];
    return result;
}

bool isFinite(const Ogre::Vector3& vector) {
    return std::isfinite(vector.x) && std::isfinite(vector.y) && std::isfinite(vector.z);
}

bool isFinite(const Ogre::Quaternion& quaternion) {
    return std::isfinite(quaternion.w) && std::isfinite(quaternion.x) && std::isfinite(quaternion.y) &&
           std::isfinite(quaternion.z);
}

bool copyPlacement(const BASE::Node& source, Ogre::Node& target) {
    const Ogre::Vector3 position = toOgre(source.getFullTranslation());
    const Ogre::Vector3 scale = toOgre(source.getFullScaling());
    const Ogre::Quaternion orientation = toOgre(source.getRotationQuaternion());
    if (!isFinite(position) || !isFinite(scale) || !isFinite(orientation)) {
        logError("The place of " + target.getName() + " in the scene is not finite.");
        return false;
    }
    target.setPosition(position);
    target.setScale(scale);
    target.setOrientation(orientation);
    return true;
}

} // namespace Brenlix::WRAPPER
