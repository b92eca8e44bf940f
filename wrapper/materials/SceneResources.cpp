#include "wrapper/materials/SceneResources.h"

#include "base/materials/Material.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

void showSky(Ogre::SceneManager& scene) {
    constexpr float DISTANCE = 1154;
    scene.setSkyBox(true, SKY_MATERIAL, DISTANCE, true, Ogre::Quaternion::IDENTITY, SCRIPT_GROUP);
}

void placeMirror(BASE::Material& material, Ogre::SceneNode& node, const std::string& mesh) {
    const std::string name = reflectionPlaneName(material.getObjectId());
    Ogre::MovablePlane* plane = nullptr;
    for (Ogre::MovableObject* const object : node.getAttachedObjects())
        if (object->getName() == name) plane = dynamic_cast<Ogre::MovablePlane*>(object);
    if (!plane) node.attachObject(plane = new Ogre::MovablePlane(name));
    plane->redefine(toOgre(material.getMirrorNormal()), toOgre(material.getMirrorPoint()));
    plane->setCastShadows(false);
    plane->setVisible(false);

    BASE::AttributeGroup information("OgreRenderInformation");
    information.setTransient();
    information.addAttribute(BASE::Attribute("ReflectionNodeName", node.getName(), true));
    information.addAttribute(BASE::Attribute("ReflectionMeshName", mesh, true));
    material.removeAttributeGroup(information.getName());
    material.addAttributeGroup(information);
}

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
