#pragma once

#include <OgreMaterialManager.h>

namespace Brenlix::WRAPPER {

/// Effects draw the scene in material schemes of their own. A material that has nothing to say there hides
/// what is behind it and is not seen itself; OGRE would draw it in its usual colours.
class EffectSchemes : public Ogre::MaterialManager::Listener {
public:
    EffectSchemes();

    Ogre::Technique* handleSchemeNotFound(unsigned short, const Ogre::String&, Ogre::Material*,
                                          unsigned short, const Ogre::Renderable*) override;
};

} // namespace Brenlix::WRAPPER
