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
PENDING bool MaterialGenerator::createTexture(SmartPtr<BASE::Texture>, Ogre::TextureUnitState*) {
    return {};
}
PENDING void MaterialGenerator::removeNormalTexture() {}
PENDING void MaterialGenerator::convertBumpTextureToNormalTexture() {}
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
