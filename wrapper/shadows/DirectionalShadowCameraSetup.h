#pragma once

#include <OgreSharedPtr.h> // the next one needs it, and does not say so

#include <OgreShadowCameraSetup.h>

namespace Brenlix::WRAPPER {

/// Where the shadow of the sun is seen from: a camera in the sun that frames the windows and doors through
/// which it shines into the picture.
class DirectionalShadowCameraSetup : public Ogre::ShadowCameraSetup {
public:
    void getShadowCamera(const Ogre::SceneManager* scene, const Ogre::Camera* camera,
                         const Ogre::Viewport* viewport, const Ogre::Light* light,
                         Ogre::Camera* textureCamera, size_t iteration) const override;
};

} // namespace Brenlix::WRAPPER
