#pragma once

#include <OgreResourceGroupManager.h>
#include <OgreSharedPtr.h>

#include <string>

namespace Brenlix::BASE {
class Material;
}

namespace Brenlix::WRAPPER {

/// Whether anybody holds the mesh or material besides the caller and OGRE's own lists.
template<typename Resource>
bool isInUse(const Ogre::SharedPtr<Resource>& resource) {
    return resource.use_count() > Ogre::ResourceGroupManager::RESOURCE_SYSTEM_NUM_REFERENCE_COUNTS + 1;
}

/// Puts the sky's material around everything, as it is now.
void showSky(Ogre::SceneManager& scene);

/// What the renderer needs to draw a mirror: the plane in which it reflects, on its node, and in the material
/// where the mirror is found.
void placeMirror(BASE::Material& material, Ogre::SceneNode& node, const std::string& mesh);

/// The mirror that `placeMirror` has placed for the material.
struct Mirror {
    Ogre::SceneNode* node = nullptr;
    const Ogre::MovablePlane* plane = nullptr; ///< null when there is none
    std::string mesh;
};
Mirror findMirror(BASE::Material& material, const Ogre::SceneManager& scene);

/// Takes down the camera, the texture and the listener that make the picture in a mirror of that material.
void removeMirror(const std::string& materialId);

} // namespace Brenlix::WRAPPER
