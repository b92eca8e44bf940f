#include "wrapper/shadows/CubicShadowCameraSetup.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "wrapper/shadows/ShadowCaster.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

namespace {

struct Side {
    Ogre::Vector3 direction, up, right;
};
const Side SIDES[] = {
    {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}},  {{-1, 0, 0}, {0, 1, 0}, {0, 0, -1}},
    {{0, 1, 0}, {-1, 0, 0}, {0, 0, 1}}, {{0, -1, 0}, {1, 0, 0}, {0, 0, 1}},
    {{0, 0, 1}, {0, 1, 0}, {-1, 0, 0}}, {{0, 0, -1}, {0, 1, 0}, {1, 0, 0}},
};

Ogre::Matrix4 projection() {
    Ogre::Frustum side;
    side.setAspectRatio(1);
    side.setFOVy(Ogre::Degree(90));
    side.setNearClipDistance(CubicShadowCameraSetup::NEAREST);
    side.setFarClipDistance(CubicShadowCameraSetup::FARTHEST);
    return side.getProjectionMatrix();
}

} // namespace

void CubicShadowCameraSetup::getShadowCamera(const Ogre::SceneManager*, const Ogre::Camera*,
                                             const Ogre::Viewport*, const Ogre::Light* light,
                                             Ogre::Camera* textureCamera, size_t iteration) const {
    const PECScopedPusher placing(E_PEC_LIGHT_SHADOW_CAMERA);
    if (iteration >= std::size(SIDES)) return;
    setShadowCasterRange(NEAREST, FARTHEST);

    const Ogre::Vector3& lamp = light->getDerivedPosition();
    const auto& [direction, up, right] = SIDES[iteration];
    textureCamera->setCustomViewMatrix(
        true, Ogre::Affine3(right.x, right.y, right.z, -right.dotProduct(lamp), //
                            up.x, up.y, up.z, -up.dotProduct(lamp),             //
                            -direction.x, -direction.y, -direction.z, direction.dotProduct(lamp)));
    static const Ogre::Matrix4 PROJECTION = projection();
    textureCamera->setCustomProjectionMatrix(true, PROJECTION);
}

} // namespace Brenlix::WRAPPER
