#include "wrapper/LightsInView.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

void LightsInView::giveTo(Ogre::MovableObject& object) {
    static auto* const listener = new LightsInView; // has to outlast every scene
    object.setListener(listener);
}

const Ogre::LightList* LightsInView::objectQueryLights(const Ogre::MovableObject* object) {
    const Ogre::SceneManager& scene = *object->_getManager();
    const Ogre::Viewport* const view = scene.getCurrentViewport();
    return view && view->getShadowsEnabled() ? &scene._getLightsAffectingFrustum() : nullptr;
}

} // namespace Brenlix::WRAPPER
