#pragma once

#include <OgreResourceGroupManager.h>

namespace Brenlix::RENDERHOST {

/// Opens the files of textures for OGRE.
class TextureOpener : public Ogre::ResourceLoadingListener {
public:
    Ogre::DataStreamPtr resourceLoading(const Ogre::String& name, const Ogre::String& group,
                                        Ogre::Resource* resource) override;
};

} // namespace Brenlix::RENDERHOST
