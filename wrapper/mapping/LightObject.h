#pragma once

#include "globals/options/LightTypes.h"

#include <OgrePrerequisites.h>

namespace Brenlix::BASE {
class Light;
}

namespace Brenlix::WRAPPER {

/// Whether it is one of the types. A light may have any number instead.
inline bool isLightType(E_LightType type) {
    return type >= DIRECTIONAL && type <= FIRE;
}

/// Gives the light in the scene the type, the place, the direction and the cone of the other one. False, with
/// a line in the log, for a type that OGRE doesn't have.
bool placeLight(const BASE::Light& source, Ogre::Light& target);

/// Gives the light in the scene the colours of the sun.
void copySunColours(const BASE::Light& sun, Ogre::Light& target);

/// How it gets weaker with the distance.
void copyAttenuation(const BASE::Light& source, Ogre::Light& target);

} // namespace Brenlix::WRAPPER
