#include "wrapper/materials/SceneResources.h"

#include "base/materials/Material.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

namespace {

// The attributes of a material that tell where its mirror is.
constexpr const char* MIRROR_INFORMATION = "OgreRenderInformation"; ///< their group
constexpr const char* MIRROR_NODE = "ReflectionNodeName";
constexpr const char* MIRROR_MESH = "ReflectionMeshName";

Ogre::MovablePlane* findPlane(const Ogre::SceneNode& node, const BASE::Material& material) {
    const std::string name = reflectionPlaneName(material.getObjectId());
    for (Ogre::MovableObject* const object : node.getAttachedObjects())
        if (object->getName() == name) return dynamic_cast<Ogre::MovablePlane*>(object);
    return nullptr;
}

} // namespace

void showSky(Ogre::SceneManager& scene) {
    constexpr float DISTANCE = 1154;
    scene.setSkyBox(true, SKY_MATERIAL, DISTANCE, true, Ogre::Quaternion::IDENTITY, SCRIPT_GROUP);
}

void placeMirror(BASE::Material& material, Ogre::SceneNode& node, const std::string& mesh) {
    Ogre::MovablePlane* plane = findPlane(node, material);
    if (!plane)
        node.attachObject(plane = new Ogre::MovablePlane(reflectionPlaneName(material.getObjectId())));
    plane->redefine(toOgre(material.getMirrorNormal()), toOgre(material.getMirrorPoint()));
    plane->setCastShadows(false);
    plane->setVisible(false);

    BASE::AttributeGroup information(MIRROR_INFORMATION);
    information.setTransient();
    information.addAttribute(BASE::Attribute(MIRROR_NODE, node.getName(), true));
    information.addAttribute(BASE::Attribute(MIRROR_MESH, mesh, true));
    material.removeAttributeGroup(information.getName());
    material.addAttributeGroup(information);
}

Mirror findMirror(BASE::Material& material, const Ogre::SceneManager& scene) {
    if (!material.existAttributeGroup(MIRROR_INFORMATION)) return {};
    BASE::AttributeGroup& information = material.getAttributeGroup(MIRROR_INFORMATION);
    const auto text = [&](const char* name) {
        return information.existAttribute(name) ? information.getAttribute(name).getTextValue() : "";
    };
    const std::string nodeName = text(MIRROR_NODE);
    if (nodeName.empty() || !scene.hasSceneNode(nodeName)) return {};
    Ogre::SceneNode* const node = scene.getSceneNode(nodeName);
    return {node, findPlane(*node, material), text(MIRROR_MESH)};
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
