#include "base/materials/Material.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/materials/SceneResources.h"
#include "wrapper/rendering/ReflectionTargetListener.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

namespace {

constexpr Ogre::uint32 MIRROR_SIZE = 1024; ///< of the picture, in pixels

} // namespace

void MaterialGenerator::createOgreMirroringEnvironement() {
    const std::string id = m_material->getObjectId();
    const std::string cameraName = reflectionCameraName(id);
    Ogre::Camera* const mainCamera = m_sceneManager->getCamera(MAIN_CAMERA);
    const bool isNew = !m_sceneManager->hasCamera(cameraName);
    Ogre::Camera* const camera =
        isNew ? m_sceneManager->createCamera(cameraName) : m_sceneManager->getCamera(cameraName);
    camera->setNearClipDistance(mainCamera->getNearClipDistance());
    camera->setFarClipDistance(mainCamera->getFarClipDistance());
    camera->setAspectRatio(mainCamera->getAspectRatio());
    if (!isNew) return;
    m_sceneManager->getSceneNode(MAIN_CAMERA_NODE)->attachObject(camera);

    const Ogre::TexturePtr picture =
        m_textureManager->createManual(reflectionTextureName(id), EFFECT_TEXTURE_GROUP, Ogre::TEX_TYPE_2D,
                                       MIRROR_SIZE, MIRROR_SIZE, 0, Ogre::PF_R8G8B8A8, Ogre::TU_RENDERTARGET);
    const Mirror mirror = findMirror(*m_material, *m_sceneManager);
    if (!mirror.plane) return;
    camera->enableReflection(mirror.plane);
    if (mirror.mesh.empty()) return;

    Ogre::RenderTarget& target = *picture->getBuffer()->getRenderTarget();
    Ogre::Viewport& view = *target.addViewport(camera);
    view.setClearEveryFrame(true);
    view.setBackgroundColour(Ogre::ColourValue::Black);
    view.setOverlaysEnabled(false);
    target.setPriority(1); // before the window, which shows it
    target.setActive(m_sceneRenderingManager->getSceneState() != WALL_CONSTRUCTION_STATE);
    ReflectionTargetListener* const listener =
        m_sceneRenderingManager->createNewReflectionListener(reflectionListenerName(id));
    listener->initialize(mirror.node, camera, mainCamera, mirror.mesh);
    target.addListener(listener);
}

Ogre::MaterialPtr MaterialGenerator::createCubeMapMaterial() {
    const Ogre::MaterialPtr material =
        Ogre::MaterialManager::getSingleton().create(SKY_MATERIAL, SCRIPT_GROUP);
    material->removeAllTechniques();

    Ogre::Technique* const sky = material->createTechnique();
    sky->setName("DEFAULTTECH");
    Ogre::Pass* const pass = sky->createPass();
    pass->setName("DEFAULTPASS");
    pass->setLightingEnabled(false);
    pass->setDepthWriteEnabled(false);
    Ogre::TextureUnitState* const image = pass->createTextureUnitState();
    image->setName("CubeMapTexture");
    image->setTextureName("name.jpg", Ogre::TEX_TYPE_CUBE_MAP);
    image->setNumMipmaps(0);
    image->setTextureFiltering(Ogre::TFO_BILINEAR);
    // Night falls by the factor of this unit, which is found by its place.
    Ogre::TextureUnitState* const night = pass->createTextureUnitState("black.jpg");
    night->setName("BlendTexture");
    night->setNumMipmaps(0);
    night->setTextureAddressingMode(Ogre::TAM_CLAMP);
    night->setColourOperationEx(Ogre::LBX_BLEND_MANUAL, Ogre::LBS_CURRENT, Ogre::LBS_TEXTURE,
                                Ogre::ColourValue::Black, Ogre::ColourValue::Black, 0.5f);

    Ogre::Technique* const glow = material->createTechnique();
    glow->setName(GLOW_SCHEME);
    glow->setSchemeName(GLOW_SCHEME);
    Ogre::Pass* const dark = glow->createPass();
    dark->setIteratePerLight(true, true, Ogre::Light::LT_DIRECTIONAL);
    dark->setMaxSimultaneousLights(1);
    dark->setAmbient(Ogre::ColourValue::Black);
    dark->setDiffuse(Ogre::ColourValue::Black);
    dark->setSpecular(Ogre::ColourValue::Black);
    return material;
}

bool MaterialGenerator::updateCubeMapMaterial(std::string fileName, bool) {
    preloadTextures(fileName, BASE::TEXTURES::CUBE, false, true); // OGRE by itself would add mipmaps
    Ogre::MaterialPtr material = Ogre::MaterialManager::getSingleton().getByName(SKY_MATERIAL, SCRIPT_GROUP);
    if (!material) material = createCubeMapMaterial();
    material->getTechnique("DEFAULTTECH")
        ->getPass("DEFAULTPASS")
        ->getTextureUnitState("CubeMapTexture")
        ->setTextureName(fileName, Ogre::TEX_TYPE_CUBE_MAP);
    material->load();
    showSky(*Ogre::Root::getSingleton().getSceneManager(SCENE_MANAGER));
    return true;
}

} // namespace Brenlix::WRAPPER
