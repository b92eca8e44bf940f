#include "wrapper/materials/MaterialGenerator.h"

#include "base/materials/Material.h"
#include "base/scene/Geometry.h"
#include "widgets/Widget.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneLayout.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

MaterialGenerator::MaterialGenerator(bool transparent) : m_transparent(transparent) {
    init();
    if (!m_initialized) return;

    m_capShaders = m_renderCapabilities.useShaders();
    m_capDiffuseTextures = m_renderCapabilities.useDiffuseTextures();
    m_capMoveStateTextures = m_renderCapabilities.useMoveStateTextures();
    m_capSpecularTextures = m_renderCapabilities.useSpecularTextures();
    m_capNormalTextures = m_renderCapabilities.useNormalTextures();
    m_capRenderTextures = m_renderCapabilities.useRenderToTexture();
    m_capMirroring = m_renderCapabilities.useMirrors();
    m_capAmbientOcclusion = m_renderCapabilities.useAmbientOcclusion();
    m_capShadows = m_renderCapabilities.useShadows();
    m_capGlow = m_renderCapabilities.useGlow();

    m_useAmbientOcclusion = m_capRenderTextures && m_capAmbientOcclusion;
    m_litBySun = m_litByLamps = true;
    m_receiveShadows = m_capShadows && m_capRenderTextures;
}

MaterialGenerator::MaterialGenerator(SmartPtr<BASE::Material> material, bool transparent)
    : MaterialGenerator(transparent) {
    if (!m_initialized || !material) return;
    m_material = material;
    m_materialName = materialName(material->getObjectId());
    m_ogreMaterial = m_materialManager->getByName(m_materialName, GENERATED_MATERIAL_GROUP);
    readMaterial();
    m_receiveShadows =
        m_receiveShadows && material->getReceiveSunShadow() && material->getReceiveLightShadow();
    m_litBySun = m_receiveShadows; // without shadows the sun would shine through the walls
}

MaterialGenerator::MaterialGenerator(SmartPtr<BASE::Geometry> geometry, bool transparent)
    : MaterialGenerator(transparent) {
    if (!m_initialized || !geometry) return;
    const GroundKind ground = groundKind(*geometry);
    const bool isGround = ground != GroundKind::NONE;
    m_geometry = geometry;
    if (isGround) m_material = geometry->getMaterial(0);
    m_materialName = materialName(geometry->getObjectId());
    m_ogreMaterial =
        m_materialManager->getByName(m_materialName, isGround ? Ogre::RGN_DEFAULT : GENERATED_MATERIAL_GROUP);
    if (ground != GroundKind::AREA) return;
    if (m_material) readMaterial();
    // No lamp and no sun: the land goes on in the picture of the sky, and is shown as brightly as that.
    m_litBySun = m_litByLamps = false;
    m_groundArea = true;
}

MaterialGenerator::MaterialGenerator(SmartPtr<WIDGETS::Widget> widget, bool transparent,
                                     SmartPtr<BASE::Geometry> geometry)
    : MaterialGenerator(transparent) {
    if (!m_initialized || !widget) return;
    m_widget = widget;
    m_geometry = geometry ? geometry : widget->getGeometry();
    if (m_geometry) m_material = m_geometry->getMaterial(0);
    if (m_material) m_materialName = materialName(m_material->getObjectId());
}

MaterialGenerator::MaterialGenerator(const MaterialGenerator& other) = default;
MaterialGenerator& MaterialGenerator::operator=(const MaterialGenerator& other) = default;
MaterialGenerator::~MaterialGenerator() = default;

void MaterialGenerator::init() {
    const Ogre::Root* const root = Ogre::Root::getSingletonPtr();
    if (!root || !root->hasSceneManager(SCENE_MANAGER)) return;

    m_sceneManager = &SceneLayout().scene;
    m_materialManager = Ogre::MaterialManager::getSingletonPtr();
    m_textureManager = Ogre::TextureManager::getSingletonPtr();
    m_sceneRenderingManager = SceneRenderingManager::getInstance();
    m_renderCapabilities = m_sceneRenderingManager->getRenderCapabilities();
    m_initialized = m_textureManager;
}

void MaterialGenerator::readMaterial() {
    const BASE::Material& source = *m_material;
    const SmartPtr<BASE::Texture> normalTexture = source.getNormalTexture();
    m_hasDiffuseTexture = source.getDiffuseTexture() != nullptr;
    m_hasSpecularTexture = source.getSpecularTexture() != nullptr;
    m_hasNormalTexture = normalTexture != nullptr;
    m_hasGlowTexture = source.getGlowTexture() != nullptr;
    m_hasNormalMappingFeature = source.getObjectFeatures() & BASE::NORMALMAPPING;
    m_hasMirroringFeature = source.isMirroring();
    m_hasNormalFactor = source.getNormalFactor() != 0.0;
    m_hasMirroringFactor = source.getMirroringFactor() != 0.0;
    m_hasGlowFactor = source.getGlowFactor() > 0.0;

    m_useDiffuseTexture = m_hasDiffuseTexture && m_capDiffuseTextures;
    m_useMoveStateDiffuseTexture = m_hasDiffuseTexture && m_capMoveStateTextures;
    m_useSpecularTexture = m_hasSpecularTexture && m_capSpecularTextures;
    m_useNormalTexture =
        m_hasNormalTexture && m_hasNormalMappingFeature && m_hasNormalFactor && m_capNormalTextures;
    m_useMirroring = m_hasMirroringFeature && m_hasMirroringFactor && m_capRenderTextures && m_capMirroring;
    m_useRefraction =
        source.getDiffuseColor().alphaF() < 1.0f && source.getRefractionIndex() > 1.0 && m_capRenderTextures;
    m_useGlowTexture = m_hasGlowTexture && m_hasGlowFactor && m_capGlow;
    m_useGlowColor = source.getGlowColor().val() > 0.0f && m_hasGlowFactor && m_capGlow;
    if (m_useNormalTexture) m_normalTexturePurpose = normalTexture->getPurpose();
}

void MaterialGenerator::lightBySunOnly() {
    m_litBySun = true;
    m_litByLamps = false;
}

} // namespace Brenlix::WRAPPER
