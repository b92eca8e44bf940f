#include "wrapper/materials/MaterialGenerator.h"

#include "base/materials/Material.h"
#include "base/scene/Geometry.h"
#include "widgets/Widget.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneLayout.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

MaterialGenerator::MaterialGenerator(bool transparent) : mTransparent(transparent) {
    init();
    if (!mInitialized) return;

    mCapShaders = mRenderCapabilities.useShaders();
    mCapDiffuseTextures = mRenderCapabilities.useDiffuseTextures();
    mCapMoveStateTextures = mRenderCapabilities.useMoveStateTextures();
    mCapSpecularTextures = mRenderCapabilities.useSpecularTextures();
    mCapNormalTextures = mRenderCapabilities.useNormalTextures();
    mCapRenderTextures = mRenderCapabilities.useRenderToTexture();
    mCapMirroring = mRenderCapabilities.useMirrors();
    mCapAmbientOcclusion = mRenderCapabilities.useAmbientOcclusion();
    mCapShadows = mRenderCapabilities.useShadows();
    mCapGlow = mRenderCapabilities.useGlow();

    mUseAmbientOcclusion = mCapRenderTextures && mCapAmbientOcclusion;
    mStillDirectionalLightPass = mStillPointLightPass = mStillSpotLightPass = true;
    mMovePointLightPass = mMoveSpotLightPass = true;
    mReceiveShadows = mCapShadows && mCapRenderTextures;
}

MaterialGenerator::MaterialGenerator(SmartPtr<BASE::Material> material, bool transparent)
    : MaterialGenerator(transparent) {
    if (!mInitialized || !material) return;
    mMaterial = material;
    mMaterialName = materialName(material->getObjectId());
    mOgreMaterial = mMaterialManager->getByName(mMaterialName, GENERATED_MATERIAL_GROUP);
    readMaterial();
    mReceiveShadows = mReceiveShadows && material->getReceiveSunShadow() && material->getReceiveLightShadow();
    mStillDirectionalLightPass = mReceiveShadows; // without shadows the sun would shine through the walls
}

MaterialGenerator::MaterialGenerator(SmartPtr<BASE::Geometry> geometry, bool transparent)
    : MaterialGenerator(transparent) {
    if (!mInitialized || !geometry) return;
    const GroundKind ground = groundKind(*geometry);
    const bool isGround = ground != GroundKind::NONE;
    mGeometry = geometry;
    if (isGround) mMaterial = geometry->getMaterial(0);
    mMaterialName = materialName(geometry->getObjectId());
    mOgreMaterial =
        mMaterialManager->getByName(mMaterialName, isGround ? Ogre::RGN_DEFAULT : GENERATED_MATERIAL_GROUP);
    if (ground != GroundKind::AREA) return;
    if (mMaterial) readMaterial();
    // No lamp and no sun: the land goes on in the picture of the sky, and is shown as brightly as that.
    mStillDirectionalLightPass = mStillPointLightPass = mStillSpotLightPass = false;
    mMoveDirectionalLightPass = mMovePointLightPass = mMoveSpotLightPass = false;
    mGroundArea = true;
}

MaterialGenerator::MaterialGenerator(SmartPtr<WIDGETS::Widget> widget, bool transparent,
                                     SmartPtr<BASE::Geometry> geometry)
    : MaterialGenerator(transparent) {
    if (!mInitialized || !widget) return;
    mWidget = widget;
    mGeometry = geometry ? geometry : widget->getGeometry();
    if (mGeometry) mMaterial = mGeometry->getMaterial(0);
    if (mMaterial) mMaterialName = materialName(mMaterial->getObjectId());
}

MaterialGenerator::MaterialGenerator(const MaterialGenerator& other) = default;
MaterialGenerator& MaterialGenerator::operator=(const MaterialGenerator& other) = default;
MaterialGenerator::~MaterialGenerator() = default;

void MaterialGenerator::init() {
    mRoot = Ogre::Root::getSingletonPtr();
    if (!mRoot || !mRoot->hasSceneManager(SCENE_MANAGER)) return;

    const SceneLayout layout;
    mSceneManager = &layout.scene;
    mRootSceneNode = &layout.root;
    mGroundAreaSceneNode = &layout.groundArea;
    mFloorplanSceneNode = &layout.floorplan;
    mWallConstructionSceneNode = &layout.wallConstruction;
    mMeshManager = Ogre::MeshManager::getSingletonPtr();
    mMaterialManager = Ogre::MaterialManager::getSingletonPtr();
    mTextureManager = Ogre::TextureManager::getSingletonPtr();
    mSceneRenderingManager = SceneRenderingManager::getInstance();
    mRenderCapabilities = mSceneRenderingManager->getRenderCapabilities();
    mInitialized = mTextureManager;
}

void MaterialGenerator::readMaterial() {
    const BASE::Material& source = *mMaterial;
    const SmartPtr<BASE::Texture> normalTexture = source.getNormalTexture();
    mHasDiffuseTexture = source.getDiffuseTexture() != nullptr;
    mHasSpecularTexture = source.getSpecularTexture() != nullptr;
    mHasNormalTexture = normalTexture != nullptr;
    mHasGlowTexture = source.getGlowTexture() != nullptr;
    mHasNormalMappingFeature = source.getObjectFeatures() & BASE::NORMALMAPPING;
    mHasMirroringFeature = source.isMirroring();
    mHasNormalFactor = source.getNormalFactor() != 0.0;
    mHasMirroringFactor = source.getMirroringFactor() != 0.0;
    mHasGlowFactor = source.getGlowFactor() > 0.0;

    mUseDiffuseTexture = mHasDiffuseTexture && mCapDiffuseTextures;
    mUseMoveStateDiffuseTexture = mHasDiffuseTexture && mCapMoveStateTextures;
    mUseSpecularTexture = mHasSpecularTexture && mCapSpecularTextures;
    mUseNormalTexture =
        mHasNormalTexture && mHasNormalMappingFeature && mHasNormalFactor && mCapNormalTextures;
    mUseMirroring = mHasMirroringFeature && mHasMirroringFactor && mCapRenderTextures && mCapMirroring;
    mUseRefraction =
        source.getDiffuseColor().alphaF() < 1.0f && source.getRefractionIndex() > 1.0 && mCapRenderTextures;
    mUseGlowTexture = mHasGlowTexture && mHasGlowFactor && mCapGlow;
    mUseGlowColor = source.getGlowColor().val() > 0.0f && mHasGlowFactor && mCapGlow;
    if (mUseNormalTexture) mNormalTexturePurpose = normalTexture->getPurpose();
}

void MaterialGenerator::lightBySunOnly() {
    mStillDirectionalLightPass = mMoveDirectionalLightPass = true;
    mStillPointLightPass = mStillSpotLightPass = false;
    mMovePointLightPass = mMoveSpotLightPass = false;
}

} // namespace Brenlix::WRAPPER
