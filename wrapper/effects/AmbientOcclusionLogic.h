#pragma once

#include "wrapper/effects/ListenerFactoryLogic.h"

namespace Brenlix::WRAPPER {

/// Named by the compositor script of the ambient occlusion.
class AmbientOcclusionLogic : public ListenerFactoryLogic {
protected:
    Ogre::CompositorInstance::Listener* makeInstanceListener(Ogre::CompositorInstance* instance) override;
};

} // namespace Brenlix::WRAPPER
