#include "base/Geometry.h"
#include "base/Material.h"
#include "base/Texture.h"
#include "widgets/OverlayWidget.h"
#include "widgets/Widget.h"
#include "wrapper/MaterialGenerator.h"
#include "wrapper/OgreValues.h"
#include "wrapper/SceneNames.h"

#include <Ogre.h>

// Bodies of what isn't built yet, so that everybody can link. They are weak: the real body, in another source
// file, wins. Whoever builds an operation takes its line out here.
#define PENDING __attribute__((weak))

namespace Brenlix::WRAPPER {

namespace {

/// One that shines in its colour, so that what is mapped can be seen and tested until the real ones are here.
Ogre::MaterialPtr plainMaterial(const std::string& id, const BASE::Color& color) {
    const auto [resource, isNew] =
        Ogre::MaterialManager::getSingleton().createOrRetrieve(materialName(id), GENERATED_MATERIAL_GROUP);
    const Ogre::MaterialPtr material = Ogre::static_pointer_cast<Ogre::Material>(resource);
    if (isNew) material->getTechnique(0)->getPass(0)->setSelfIllumination(toOgre(color));
    return material;
}

} // namespace

PENDING MaterialGenerator::MaterialGenerator(SmartPtr<BASE::Geometry> geometry, bool) : mGeometry(geometry) {}
PENDING MaterialGenerator::MaterialGenerator(SmartPtr<BASE::Material> material, bool) : mMaterial(material) {}
PENDING MaterialGenerator::MaterialGenerator(SmartPtr<WIDGETS::Widget>, bool,
                                             SmartPtr<BASE::Geometry> geometry)
    : mMaterial(geometry->getMaterial(0)) {}
PENDING MaterialGenerator::MaterialGenerator(bool) {}
PENDING MaterialGenerator::~MaterialGenerator() {}
PENDING Ogre::MaterialPtr MaterialGenerator::createMaterial(bool) {
    return plainMaterial(mMaterial->getObjectId(), mMaterial->getDiffuseColor());
}
PENDING bool MaterialGenerator::updateMaterial() {
    return {};
}
PENDING bool MaterialGenerator::updateGlowInMaterial() {
    return {};
}
PENDING bool MaterialGenerator::updateGlowInVertexMaterial(double, BASE::Color) {
    return {};
}
PENDING bool MaterialGenerator::isTextureInCache(std::string, BASE::E_TextureType) {
    return {};
}
PENDING bool MaterialGenerator::preloadTextures(SmartPtr<BASE::Geometry>, bool, bool) {
    return {};
}
PENDING bool MaterialGenerator::preloadTextures(SmartPtr<BASE::Material>, bool, bool) {
    return {};
}
PENDING bool MaterialGenerator::preloadTextures(std::string, BASE::E_TextureType, bool, bool) {
    return {};
}
PENDING bool MaterialGenerator::updateCubeMapMaterial(std::string, bool) {
    return {};
}
PENDING Ogre::MaterialPtr MaterialGenerator::createConstructionPlaneMaterial() {
    return plainMaterial(mGeometry->getObjectId(), BASE::Color());
}
PENDING bool MaterialGenerator::updateConstructionPlaneMaterial() {
    return {};
}
PENDING Ogre::MaterialPtr MaterialGenerator::createGroundPlaneMaterial() {
    return plainMaterial(mGeometry->getObjectId(), BASE::Color());
}
PENDING Ogre::MaterialPtr MaterialGenerator::createMaterialFromColor(std::string, BASE::Color) {
    return {};
}
PENDING Ogre::MaterialPtr MaterialGenerator::createGlowMaterialFromColor(std::string name,
                                                                         BASE::Color color) {
    return plainMaterial(name, color);
}
PENDING Ogre::MaterialPtr MaterialGenerator::createMaterialFromFixedName(std::string) {
    return {};
}
PENDING Ogre::MaterialPtr MaterialGenerator::createMaterialFromVertexColor() {
    return plainMaterial(mGeometry->getObjectId(), BASE::Color());
}
PENDING bool MaterialGenerator::updateObjectIndexColor(SmartPtr<BASE::Geometry>, BASE::Color) {
    return {};
}
PENDING Ogre::MaterialPtr MaterialGenerator::createWidgetMaterial() {
    return mMaterial ? plainMaterial(mMaterial->getObjectId(), mMaterial->getDiffuseColor()) : nullptr;
}
PENDING bool MaterialGenerator::updateWidgetMaterial() {
    return {};
}
PENDING Ogre::MaterialPtr MaterialGenerator::createOverlayMaterial(SmartPtr<WIDGETS::OverlayWidget>, bool) {
    return {};
}
PENDING void MaterialGenerator::init() {}
PENDING void MaterialGenerator::createStillStateTechnique(bool) {}
PENDING void MaterialGenerator::createMoveStateTechnique(bool) {}
PENDING void MaterialGenerator::createNoShaderTechnique() {}
PENDING bool MaterialGenerator::createPolygonViewTechnique() {
    return {};
}
PENDING void MaterialGenerator::createStillStateAmbientPass(Ogre::Technique*, bool) {}
PENDING void MaterialGenerator::createStillStateGlowPass(Ogre::Technique*, bool) {}
PENDING void MaterialGenerator::createStillStateIlluminationPass(Ogre::Technique*, E_LightType, bool) {}
PENDING void MaterialGenerator::setTransparency(bool, bool, Ogre::Pass*) {}
PENDING bool MaterialGenerator::testMaterialSupported(Ogre::MaterialPtr) {
    return {};
}
PENDING bool MaterialGenerator::createDepthTechnique() {
    return {};
}
PENDING bool MaterialGenerator::createNormalsTechnique() {
    return {};
}
PENDING bool MaterialGenerator::createPositionTechnique() {
    return {};
}
PENDING bool MaterialGenerator::createIndexTechnique() {
    return {};
}
PENDING bool MaterialGenerator::createRefractionTechnique() {
    return {};
}
PENDING bool MaterialGenerator::createGlowTechnique() {
    return {};
}
PENDING bool MaterialGenerator::createDepthAndNormalTechnique(Ogre::MaterialPtr) {
    return {};
}
PENDING bool MaterialGenerator::createRefractionAndNormalTechnique(Ogre::MaterialPtr, double) {
    return {};
}
PENDING bool MaterialGenerator::createAlphaAndNormalTechnique(Ogre::MaterialPtr, double) {
    return {};
}
PENDING void MaterialGenerator::updateGlowPass(double, BASE::Color) {}
PENDING bool MaterialGenerator::createTexture(SmartPtr<BASE::Texture>, Ogre::TextureUnitState*) {
    return {};
}
PENDING void MaterialGenerator::removeNormalTexture() {}
PENDING void MaterialGenerator::convertBumpTextureToNormalTexture() {}
PENDING void MaterialGenerator::createOgreMirroringEnvironement() {}
PENDING Ogre::MaterialPtr MaterialGenerator::createCubeMapMaterial() {
    return {};
}
PENDING void MaterialGenerator::createLightWidgetMaterial(std::string) {}
PENDING void MaterialGenerator::createLineWidgetMaterial() {}
PENDING void MaterialGenerator::createRoomWidgetMaterial() {}
PENDING void MaterialGenerator::createWallWidgetMaterial() {}
PENDING void MaterialGenerator::createWallPointWidgetMaterial() {}
PENDING void MaterialGenerator::createBaseBoardWidgetMaterial() {}
PENDING bool MaterialGenerator::updateLineWidgetMaterial() {
    return {};
}
PENDING bool MaterialGenerator::updateRoomWidgetMaterial() {
    return {};
}
PENDING bool MaterialGenerator::updateWallWidgetMaterial() {
    return {};
}
PENDING bool MaterialGenerator::updateWallPointWidgetMaterial() {
    return {};
}
PENDING bool MaterialGenerator::updateBaseBoardWidgetMaterial() {
    return {};
}

} // namespace Brenlix::WRAPPER
