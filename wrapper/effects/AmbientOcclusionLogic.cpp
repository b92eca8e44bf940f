#include "wrapper/effects/AmbientOcclusionLogic.h"

#include "wrapper/effects/AmbientOcclusionListener.h"

namespace Brenlix::WRAPPER {

Ogre::CompositorInstance::Listener*
AmbientOcclusionLogic::makeInstanceListener(Ogre::CompositorInstance* instance) {
    return new AmbientOcclusionListener(instance);
}

} // namespace Brenlix::WRAPPER
