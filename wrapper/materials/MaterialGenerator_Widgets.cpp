#include "base/materials/Material.h"
#include "base/materials/Texture.h"
#include "base/scene/Geometry.h"
#include "globals/Constants.h"
#include "globals/logging/logging.h"
#include "widgets/ImageWidget.h"
#include "widgets/LightWidget.h"
#include "widgets/OverlayWidget.h"
#include "widgets/TextWidget.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/materials/MaterialParts.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

using namespace WIDGETS;

namespace {

/// The first pass of the guide's material, lit and in that colour.
Ogre::Pass& colour(Ogre::Material& material, const BASE::Color& color, float opacity) {
    Ogre::Pass& pass = *material.getTechnique(0)->getPass(0);
    pass.setLightingEnabled(true);
    pass.setMaxSimultaneousLights(1);
    setOwnLight(pass, BASE::Color(), 0.0);
    pass.setDiffuse(color.redF(), color.greenF(), color.blueF(), opacity);
    return pass;
}

} // namespace

// Guides in the scene

Ogre::MaterialPtr MaterialGenerator::createWidgetMaterial() {
    if (!mInitialized || !mWidget) return {};
    switch (mWidget->getWidgetType()) {
    case E_WT_OMNI_LIGHT:
    case E_WT_SPOT_LIGHT:
        // The colour is the lamp's, so a marker needs no material of its own.
        if (!mMaterial) mMaterialName = materialName(mWidget->getObjectId());
        mOgreMaterial = takeNamedMaterial(mMaterialName).first;
        // All but the first one, which the material had from the start, are of an earlier colour.
        while (mOgreMaterial->getNumTechniques() > 1)
            mOgreMaterial->removeTechnique(1);
        for (const E_SceneState state : {AO_STILL_STATE, STILL_STATE, MOVE_STATE})
            createLightWidgetMaterial(E_SceneStateNames[state - 1]);
        return mOgreMaterial;
    default:
        updateWidgetMaterial();
        return mOgreMaterial;
    }
}

bool MaterialGenerator::updateWidgetMaterial() {
    if (!mInitialized || !mWidget) return false;
    if (!mMaterial) return true;
    switch (mWidget->getWidgetType()) {
    case E_WT_WALL_POINT:
    case E_WT_WALL:
    case E_WT_BASE_BOARD:
        return updateWallWidgetMaterial();
    case E_WT_ROOM:
        return updateRoomWidgetMaterial();
    case E_WT_LINE:
    case E_WT_SNAP_LINE:
        return updateLineWidgetMaterial();
    default:
        return true;
    }
}

void MaterialGenerator::createLightWidgetMaterial(std::string scheme) {
    Ogre::Pass& pass = *addTechnique(*mOgreMaterial, scheme).createPass();
    pass.setName("illumination");
    pass.setMaxSimultaneousLights(1);
    if (mTransparent) {
        pass.setSceneBlending(Ogre::SBF_SOURCE_ALPHA, Ogre::SBF_ONE);
        pass.setDepthWriteEnabled(false);
        pass.setCullingMode(Ogre::CULL_NONE);
    }
    if (auto* const light = dynamic_cast<LightWidget*>(mWidget.get()))
        setOwnLight(pass, light->getWidgetColor());
    if (mMaterial) {
        const Ogre::ColourValue black(0, 0, 0, mMaterial->getDiffuseColor().alphaF());
        pass.setDiffuse(black);
        pass.setSpecular(black);
        if (const SmartPtr<BASE::Texture> texture = mMaterial->getDiffuseTexture())
            createTexture(texture, pass.createTextureUnitState());
    }
    createGlowTechnique();
}

void MaterialGenerator::createWallWidgetMaterial() {
    mOgreMaterial = takeNamedMaterial(mMaterialName).first;
    colour(*mOgreMaterial, mMaterial->getDiffuseColor(), 1.0f);
}

void MaterialGenerator::createRoomWidgetMaterial() {
    mOgreMaterial = takeNamedMaterial(mMaterialName).first;
    const BASE::Color& color = mMaterial->getDiffuseColor();
    setTransparency(mTransparent, true, &colour(*mOgreMaterial, color, color.alphaF()));
}

void MaterialGenerator::createLineWidgetMaterial() {
    mOgreMaterial = takeNamedMaterial(mMaterialName).first;
    const BASE::Color& color = mMaterial->getDiffuseColor();
    Ogre::Pass& pass = colour(*mOgreMaterial, color, color.alphaF());
    if (color.alphaF() < 1.0f) pass.setSceneBlending(Ogre::SBT_TRANSPARENT_ALPHA);
}

void MaterialGenerator::createWallPointWidgetMaterial() {
    createWallWidgetMaterial();
}

void MaterialGenerator::createBaseBoardWidgetMaterial() {
    createWallWidgetMaterial();
}

bool MaterialGenerator::updateWallWidgetMaterial() {
    createWallWidgetMaterial();
    return true;
}

bool MaterialGenerator::updateWallPointWidgetMaterial() {
    return updateWallWidgetMaterial();
}

bool MaterialGenerator::updateBaseBoardWidgetMaterial() {
    return updateWallWidgetMaterial();
}

bool MaterialGenerator::updateRoomWidgetMaterial() {
    createRoomWidgetMaterial();
    return true;
}

bool MaterialGenerator::updateLineWidgetMaterial() {
    createLineWidgetMaterial();
    return true;
}

// Labels

Ogre::MaterialPtr MaterialGenerator::createOverlayMaterial(SmartPtr<OverlayWidget> widget, bool byName) {
    if (!mInitialized || !widget) return {};
    const std::string baseName = byName ? widget->getName() : widget->getObjectId();
    mMaterialName = materialName(baseName);
    mOgreMaterial =
        takeNamedMaterial(mMaterialName, byName ? Ogre::RGN_DEFAULT : GENERATED_MATERIAL_GROUP).first;
    mOgreMaterial->removeAllTechniques();
    Ogre::Pass& pass = *mOgreMaterial->createTechnique()->createPass();
    pass.setAmbient(Ogre::ColourValue::Black);
    pass.setDiffuse(Ogre::ColourValue::White);
    pass.setSpecular(Ogre::ColourValue::Black);
    pass.setDepthCheckEnabled(false);
    pass.setLightingEnabled(false); // no lamp shines on a label

    if (const auto* const text = dynamic_cast<const TextWidget*>(widget.get())) {
        const auto opacity = float(text->getBackgroundVisibility());
        Ogre::ColourValue background = toOgre(text->getBackgroundColor());
        background.a = opacity;
        pass.setSceneBlending(opacity < 1.0f ? Ogre::SBT_TRANSPARENT_ALPHA : Ogre::SBT_REPLACE);
        Ogre::TextureUnitState& unit = addTextureUnit(pass, "ColorTexture");
        unit.setColourOperationEx(Ogre::LBX_SOURCE1, Ogre::LBS_MANUAL, Ogre::LBS_CURRENT, background,
                                  Ogre::ColourValue::White);
        unit.setAlphaOperation(Ogre::LBX_SOURCE1, Ogre::LBS_MANUAL, Ogre::LBS_CURRENT, opacity, 1.0f);
    } else if (const auto* const picture = dynamic_cast<const ImageWidget*>(widget.get())) {
        const SmartPtr<BASE::Texture> image = picture->getImage();
        if (image && addImage(pass, image)) {
            pass.setDiffuse(1.0f, 1.0f, 1.0f, 0.5f);
            pass.setSceneBlending(Ogre::SBT_TRANSPARENT_ALPHA);
        } else {
            logError("Could not generate Image from Overlay Image Widget: " + baseName +
                     " Texture: " + (image ? image->getName() : ""));
            pass.removeAllTextureUnitStates();
        }
    }
    mOgreMaterial->load();
    return mOgreMaterial;
}

bool MaterialGenerator::addImage(Ogre::Pass& pass, const SmartPtr<BASE::Texture>& image) {
    Ogre::TextureUnitState& unit = *pass.createTextureUnitState();
    createTexture(image, &unit);
    unit.setName(unit.getTextureName());
    const Ogre::TexturePtr texture = mTextureManager->getByName(unit.getName(), TEXTURE_GROUP);
    return texture && texture->isLoaded();
}

} // namespace Brenlix::WRAPPER
