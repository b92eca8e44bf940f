#pragma once

#include <OgreCompositorInstance.h>

namespace Brenlix::WRAPPER {

/// Hands the ambient-occlusion program its parameters before each pass.
class AmbientOcclusionListener : public Ogre::CompositorInstance::Listener {
public:
    void notifyMaterialRender(Ogre::uint32 pass_id, Ogre::MaterialPtr& material) override;
};

} // namespace Brenlix::WRAPPER
