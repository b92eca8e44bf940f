#include "wrapper/SceneResources.h"

#include "wrapper/SceneNames.h"
#include "wrapper/SceneRenderingManager.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

void removeMirror(const std::string& materialId) {
    Ogre::TextureManager& textures = Ogre::TextureManager::getSingleton();
    const Ogre::TexturePtr texture =
        textures.getByName(reflectionTextureName(materialId), EFFECT_TEXTURE_GROUP);
    if (texture) {
        Ogre::RenderTarget& target = *texture->getBuffer()->getRenderTarget();
        target.removeAllListeners();
        target.removeAllViewports();
    }
    SceneRenderingManager::getInstance()->removeListener(reflectionListenerName(materialId));

    Ogre::SceneManager& scene = *Ogre::Root::getSingleton().getSceneManager(SCENE_MANAGER);
    const std::string cameraName = reflectionCameraName(materialId);
    if (scene.hasCamera(cameraName)) {
        scene.getCamera(cameraName)->detachFromParent();
        scene.destroyCamera(cameraName);
    }
    if (texture) {
        texture->unload();
        textures.remove(texture);
    }
}

} // namespace Brenlix::WRAPPER
