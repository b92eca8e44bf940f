#pragma once

#include <OgreCompositorInstance.h>

namespace Brenlix::WRAPPER {

/// Hands the ambient-occlusion program its parameters before each pass.
class AmbientOcclusionListener : public Ogre::CompositorInstance::Listener {
public:
    /// How far from a point its surroundings can darken it, in parts of its distance from the eye. What is
    /// near would need to see much that is beyond the picture.
    static constexpr double REACH = 0.12;

    /// Without an instance the program doesn't learn of the camera.
    explicit AmbientOcclusionListener(Ogre::CompositorInstance* instance = nullptr) : m_instance(instance) {}

    void notifyMaterialRender(Ogre::uint32 pass_id, Ogre::MaterialPtr& material) override;

private:
    Ogre::CompositorInstance* m_instance;
};

} // namespace Brenlix::WRAPPER
