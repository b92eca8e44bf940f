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
    if (!m_initialized || !m_widget) return {};
    switch (m_widget->getWidgetType()) {
    case E_WT_OMNI_LIGHT:
    case E_WT_SPOT_LIGHT:
        // The colour is the lamp's, so a marker needs no material of its own.
        if (!m_material) m_materialName = materialName(m_widget->getObjectId());
        m_ogreMaterial = takeNamedMaterial(m_materialName).first;
        // All but the first one, which the material had from the start, are of an earlier colour.
        while (m_ogreMaterial->getNumTechniques() > 1)
            m_ogreMaterial->removeTechnique(1);
        for (const E_SceneState state : {AO_STILL_STATE, STILL_STATE, MOVE_STATE})
            createLightWidgetMaterial(E_SceneStateNames[state - 1]);
        return m_ogreMaterial;
    default:
        updateWidgetMaterial();
        return m_ogreMaterial;
    }
}

bool MaterialGenerator::updateWidgetMaterial() {
    if (!m_initialized || !m_widget) return false;
    if (!m_material) return true;
    switch (m_widget->getWidgetType()) {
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
    Ogre::Pass& pass = *addTechnique(*m_ogreMaterial, scheme).createPass();
    pass.setName("illumination");
    pass.setMaxSimultaneousLights(1);
    if (m_transparent) {
        pass.setSceneBlending(Ogre::SBF_SOURCE_ALPHA, Ogre::SBF_ONE);
        pass.setDepthWriteEnabled(false);
        pass.setCullingMode(Ogre::CULL_NONE);
    }
    if (auto* const light = dynamic_cast<LightWidget*>(m_widget.get()))
        setOwnLight(pass, light->getWidgetColor());
    if (m_material) {
        const Ogre::ColourValue black(0, 0, 0, m_material->getDiffuseColor().alphaF());
        pass.setDiffuse(black);
        pass.setSpecular(black);
        if (const SmartPtr<BASE::Texture> texture = m_material->getDiffuseTexture())
            createTexture(texture, pass.createTextureUnitState());
    }
    createGlowTechnique();
}

void MaterialGenerator::createWallWidgetMaterial() {
    m_ogreMaterial = takeNamedMaterial(m_materialName).first;
    colour(*m_ogreMaterial, m_material->getDiffuseColor(), 1.0f);
}

void MaterialGenerator::createRoomWidgetMaterial() {
    m_ogreMaterial = takeNamedMaterial(m_materialName).first;
    const BASE::Color& color = m_material->getDiffuseColor();
    setTransparency(m_transparent, true, &colour(*m_ogreMaterial, color, color.alphaF()));
}

void MaterialGenerator::createLineWidgetMaterial() {
    m_ogreMaterial = takeNamedMaterial(m_materialName).first;
    const BASE::Color& color = m_material->getDiffuseColor();
    Ogre::Pass& pass = colour(*m_ogreMaterial, color, color.alphaF());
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
    if (!m_initialized || !widget) return {};
    const std::string baseName = byName ? widget->getName() : widget->getObjectId();
    m_materialName = materialName(baseName);
    m_ogreMaterial =
        takeNamedMaterial(m_materialName, byName ? Ogre::RGN_DEFAULT : GENERATED_MATERIAL_GROUP).first;
    m_ogreMaterial->removeAllTechniques();
    Ogre::Pass& pass = *m_ogreMaterial->createTechnique()->createPass();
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
    m_ogreMaterial->load();
    return m_ogreMaterial;
}

bool MaterialGenerator::addImage(Ogre::Pass& pass, const SmartPtr<BASE::Texture>& image) {
    Ogre::TextureUnitState& unit = *pass.createTextureUnitState();
    createTexture(image, &unit);
    unit.setName(unit.getTextureName());
    const Ogre::TexturePtr texture = m_textureManager->getByName(unit.getName(), TEXTURE_GROUP);
    return texture && texture->isLoaded();
}

} // namespace Brenlix::WRAPPER
