#pragma once

#include "wrapper/scene/SceneNames.h"

#include <OgrePrerequisites.h>
#include <string>
#include <utility>

/// What the materials of the scene are put together from.
namespace Brenlix::WRAPPER {

/// The material of that name, and whether it was made just now, with the one plain pass of all new ones.
std::pair<Ogre::MaterialPtr, bool> takeNamedMaterial(const std::string& name,
                                                     const std::string& group = GENERATED_MATERIAL_GROUP);

/// An empty technique for the scene state or the picture of that name.
Ogre::Technique& addTechnique(Ogre::Material& material, const std::string& scheme);

Ogre::TextureUnitState& addTextureUnit(Ogre::Pass& pass, const std::string& name);

/// With what an effect has drawn before.
void addEffectTexture(Ogre::Pass& pass, const std::string& name, const std::string& effect,
                      const std::string& texture);

/// Has the pass show `color`, `factor` times as bright, whatever light falls on it.
void setOwnLight(Ogre::Pass& pass, const BASE::Color& color, double factor = 1.0);

} // namespace Brenlix::WRAPPER
