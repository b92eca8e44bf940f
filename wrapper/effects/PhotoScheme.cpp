#include "wrapper/effects/PhotoScheme.h"

#include "globals/Constants.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

PhotoScheme::PhotoScheme() {
    Ogre::MaterialManager::getSingleton().addListener(this, E_SceneStateNames[PHOTO_STATE - 1]);
}

Ogre::Technique* PhotoScheme::handleSchemeNotFound(unsigned short, const Ogre::String&,
                                                   Ogre::Material* material, unsigned short,
                                                   const Ogre::Renderable*) {
    for (Ogre::Technique* const technique : material->getSupportedTechniques())
        if (technique->getSchemeName() == E_SceneStateNames[STILL_STATE - 1]) return technique;
    return nullptr;
}

} // namespace Brenlix::WRAPPER
