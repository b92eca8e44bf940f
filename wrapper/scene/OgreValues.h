#pragma once

#include "base/materials/Color.h"
#include "base/math/Matrix4x4.h"
#include "base/math/Quaternion.h"
#include "base/math/Scaling.h"
#include "base/math/Translation.h"
#include "base/math/Vector3.h"

#include <OgreColourValue.h>
#include <OgreMatrix4.h>
#include <OgreQuaternion.h>
#include <OgreVector.h>

namespace Ogre {
class Node;
}
namespace Brenlix::BASE {
class Node;
}

namespace Brenlix::WRAPPER {

// The scene of OGRE has the same axes and the same unit as the building. It counts in floats.

inline Ogre::Vector3 toOgre(const BASE::Vector3& vector) {
    return {vector.x(), vector.y(), vector.z()};
}
inline Ogre::Vector3 toOgre(const BASE::Translation& translation) {
    return toOgre(translation.toVector3());
}
inline Ogre::Vector3 toOgre(const BASE::Scaling& scaling) {
    return {float(scaling.xScale()), float(scaling.yScale()), float(scaling.zScale())};
}
inline Ogre::Quaternion toOgre(const BASE::Quaternion& quaternion) {
    return {float(quaternion.getA()), float(quaternion.getB()), float(quaternion.getC()),
            float(quaternion.getD())};
}
inline Ogre::ColourValue toOgre(const BASE::Color& color) {
    return Ogre::ColourValue(color.redF(), color.greenF(), color.blueF(), color.alphaF());
}

/// The sky's light is given as the colour of a black body, which has less green than daylight: white walls
/// would look pink in it.
Ogre::ColourValue asDaylight(Ogre::ColourValue light);

inline BASE::Vector3 toBase(const Ogre::Vector3& vector) {
    return {vector.x, vector.y, vector.z};
}
BASE::Matrix4x4 toBase(const Ogre::Matrix4& matrix);

/// Whether all components are numbers. OGRE ends the program when a node gets a position, scale or
/// orientation that isn't.
bool isFinite(const Ogre::Vector3& vector);
bool isFinite(const Ogre::Quaternion& quaternion);

/// Moves, turns and stretches the scene node as the model node is, relative to its parent. A place that
/// isn't finite is logged and answered with false; the scene node stays as it was.
bool copyPlacement(const BASE::Node& source, Ogre::Node& target);

} // namespace Brenlix::WRAPPER
