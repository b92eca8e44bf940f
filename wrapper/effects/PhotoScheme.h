#pragma once

#include <OgreMaterialManager.h>

namespace Brenlix::WRAPPER {

/// Lets materials look through the photo camera as they do in the still picture. None has a technique of its
/// own for that, and OGRE would take the plain white one of the polygon view.
class PhotoScheme : public Ogre::MaterialManager::Listener {
public:
    PhotoScheme();

    Ogre::Technique* handleSchemeNotFound(unsigned short, const Ogre::String&, Ogre::Material* material,
                                          unsigned short, const Ogre::Renderable*) override;
};

} // namespace Brenlix::WRAPPER
