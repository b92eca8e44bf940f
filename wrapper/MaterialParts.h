#pragma once

#include "base/Color.h"

#include <OgrePrerequisites.h>
#include <string>

/// What the materials of the scene are put together from.
namespace Brenlix::WRAPPER {

/// An empty technique for the scene state or the picture of that name.
Ogre::Technique& addTechnique(Ogre::Material& material, const std::string& scheme);

Ogre::TextureUnitState& addTextureUnit(Ogre::Pass& pass, const std::string& name);

/// With what an effect has drawn before.
void addEffectTexture(Ogre::Pass& pass, const std::string& name, const std::string& effect,
                      const std::string& texture);

/// Has the pass show `color`, `factor` times as bright, whatever light falls on it.
void setOwnLight(Ogre::Pass& pass, const BASE::Color& color, double factor = 1.0);

} // namespace Brenlix::WRAPPER
