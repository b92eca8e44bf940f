#include "wrapper/effects/EffectSchemes.h"

#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

EffectSchemes::EffectSchemes() {
    for (const char* scheme : {POSITION_SCHEME, DEPTH_SCHEME, GLOW_SCHEME, REFRACTION_SCHEME})
        Ogre::MaterialManager::getSingleton().addListener(this, scheme);
}

Ogre::Technique* EffectSchemes::handleSchemeNotFound(unsigned short, const Ogre::String&, Ogre::Material*,
                                                     unsigned short, const Ogre::Renderable*) {
    const Ogre::MaterialPtr hidden =
        Ogre::MaterialManager::getSingleton().getByName("Effects/Hidden", SCRIPT_GROUP);
    if (!hidden) return nullptr;
    hidden->load();
    return hidden->getTechnique(0);
}

} // namespace Brenlix::WRAPPER
