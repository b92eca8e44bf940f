#pragma once

#include <OgreShadowCameraSetup.h>

namespace Brenlix::WRAPPER {

/// Where the shadows of a lamp are seen from: six cameras in the lamp, one for each side of a cube.
class CubicShadowCameraSetup : public Ogre::ShadowCameraSetup {
public:
    // Between these distances from the lamp, in centimetres, its shadow maps hold something.
    static constexpr float NEAREST = 5;
    static constexpr float FARTHEST = 2000;

    void getShadowCamera(const Ogre::SceneManager* scene, const Ogre::Camera* camera,
                         const Ogre::Viewport* viewport, const Ogre::Light* light,
                         Ogre::Camera* textureCamera, size_t iteration) const override;
};

} // namespace Brenlix::WRAPPER
