#include "wrapper/OgreCompat.h"

#include "wrapper/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

Ogre::Viewport* findViewport(const Ogre::Camera& camera) {
    Ogre::RenderTarget* const window = Ogre::Root::getSingleton().getRenderTarget(RENDER_WINDOW);
    if (!window) return nullptr;
    for (unsigned short i = 0; i < window->getNumViewports(); ++i)
        if (window->getViewport(i)->getCamera() == &camera) return window->getViewport(i);
    return nullptr;
}

Ogre::SceneNode& nodeOf(const Ogre::Camera& camera) {
    return *camera.getParentSceneNode();
}

} // namespace Brenlix::WRAPPER
