#include "base/materials/Material.h"
#include "base/scene/Geometry.h"
#include "globals/Constants.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/materials/MaterialParts.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>
#include <QScopedValueRollback>

namespace Brenlix::WRAPPER {

namespace {

constexpr float SHININESS_OF_COLOURS = 10.0f; ///< of a mesh that has them instead of a material

/// By which the transparency of the whole mesh is told.
BASE::Color firstColour(const SmartPtr<BASE::Geometry>& geometry) {
    const bool hasVertices = geometry && geometry->getVertexDataRef().getNumVertices() > 0;
    return hasVertices ? geometry->getVertexDataRef().getVertexRef(0).getColor() : BASE::Color();
}

void addShadowMap(Ogre::Pass& pass, const std::string& name, bool smooth,
                  Ogre::TextureAddressingMode outside) {
    Ogre::TextureUnitState& map = addTextureUnit(pass, name);
    map.setContentType(Ogre::TextureUnitState::CONTENT_SHADOW);
    map.setTextureFiltering(smooth ? Ogre::TFO_BILINEAR : Ogre::TFO_NONE);
    map.setTextureAddressingMode(outside);
    map.setTextureBorderColour(Ogre::ColourValue::Black);
}

} // namespace

// The parts of all passes

void MaterialGenerator::setTransparency(bool transparent, bool firstPass, Ogre::Pass* pass) {
    pass->setDepthWriteEnabled(!transparent);
    if (!transparent) {
        pass->setSceneBlending(firstPass ? Ogre::SBT_REPLACE : Ogre::SBT_ADD);
        return;
    }
    pass->setSceneBlending(Ogre::SBF_SOURCE_ALPHA,
                           firstPass ? Ogre::SBF_ONE_MINUS_SOURCE_ALPHA : Ogre::SBF_ONE);
    pass->setCullingMode(Ogre::CULL_NONE);
    pass->setDepthBias(-1.0f, 0.0f);
}

Ogre::Pass& MaterialGenerator::addAmbientPass(Ogre::Technique& technique, bool vertexColour) {
    Ogre::Pass& pass = *technique.createPass();
    pass.setName("ambient");
    setTransparency(m_transparent, true, &pass);
    // No lamp may shine on this pass, so it can't have the opacity from the colours of the mesh.
    const BASE::Color opacity = vertexColour ? firstColour(m_geometry) : m_material->getDiffuseColor();
    const Ogre::ColourValue black(0, 0, 0, opacity.alphaF());
    pass.setDiffuse(black);
    pass.setSpecular(black);
    if (vertexColour)
        pass.setVertexColourTracking(Ogre::TVC_AMBIENT);
    else
        pass.setAmbient(toOgre(m_material->getAmbientColor()));
    return pass;
}

Ogre::Pass& MaterialGenerator::addLightPass(Ogre::Technique& technique, Ogre::Light::LightTypes type,
                                            bool vertexColour) {
    Ogre::Pass& pass = *technique.createPass();
    pass.setIteratePerLight(true, true, type);
    setTransparency(m_transparent, false, &pass);
    pass.setAmbient(Ogre::ColourValue::Black); // or each light would add the ambient one once more
    if (vertexColour) {
        pass.setVertexColourTracking(Ogre::TVC_DIFFUSE | Ogre::TVC_SPECULAR);
        pass.setShininess(SHININESS_OF_COLOURS);
    } else {
        pass.setDiffuse(toOgre(m_material->getDiffuseColor()));
    }
    return pass;
}

void MaterialGenerator::addMaterialTexture(Ogre::Pass& pass, const std::string& name,
                                           const SmartPtr<BASE::Texture>& texture) {
    createTexture(texture, &addTextureUnit(pass, name));
}

// The still picture

void MaterialGenerator::createStillStateTechnique(bool vertexColour) {
    const QScopedValueRollback<bool> asChosen(m_useAmbientOcclusion);
    for (const E_SceneState state : {AO_STILL_STATE, STILL_STATE}) {
        // Seen from outside a home has no outer walls, and its furniture would lay grey clouds on the land.
        m_useAmbientOcclusion = state == AO_STILL_STATE && !m_groundArea;
        Ogre::Technique* const technique = &addTechnique(*m_ogreMaterial, E_SceneStateNames[state - 1]);
        createStillStateAmbientPass(technique, vertexColour);
        if (m_litByLamps) createStillStateIlluminationPass(technique, SPOT, vertexColour);
        if (m_litByLamps) createStillStateIlluminationPass(technique, POINT, vertexColour);
        if (m_litBySun) createStillStateIlluminationPass(technique, DIRECTIONAL, vertexColour);
    }
}

void MaterialGenerator::createStillStateAmbientPass(Ogre::Technique* technique, bool vertexColour) {
    Ogre::Pass& pass = addAmbientPass(*technique, vertexColour);
    createAmbientVertexShader(&pass);
    createAmbientFragmentShader(&pass);
    if (m_useDiffuseTexture) addMaterialTexture(pass, "DiffuseTexture", m_material->getDiffuseTexture());
    if (m_useAmbientOcclusion) addEffectTexture(pass, "AOTexture", AO_COMPOSITOR, AO_TEXTURE);
}

void MaterialGenerator::createStillStateIlluminationPass(Ogre::Technique* technique, E_LightType type,
                                                         bool vertexColour) {
    const bool isSun = type == DIRECTIONAL, isSpot = type == SPOT;
    const Ogre::Light::LightTypes lights = isSun    ? Ogre::Light::LT_DIRECTIONAL
                                           : isSpot ? Ogre::Light::LT_SPOTLIGHT
                                                    : Ogre::Light::LT_POINT;
    Ogre::Pass& pass = addLightPass(*technique, lights, vertexColour);
    pass.setName(isSun ? "DirectionalLight" : isSpot ? "SpotLight" : "PointLight");
    pass.setSceneBlending(Ogre::SBF_ONE, Ogre::SBF_ONE_MINUS_SOURCE_COLOUR); // see Light.frag
    if (!vertexColour) {
        pass.setSpecular(toOgre(m_material->getSpecularColor()));
        pass.setShininess(float(m_material->getShininess()));
    }
    createVertexShader(&pass, isSun);
    createFragmentShader(&pass);

    // The programs expect the textures in this order.
    if (m_useDiffuseTexture) addMaterialTexture(pass, "DiffuseTexture", m_material->getDiffuseTexture());
    if (m_useNormalTexture) addMaterialTexture(pass, "NormalTexture", m_material->getNormalTexture());
    if (m_useSpecularTexture) addMaterialTexture(pass, "SpecularTexture", m_material->getSpecularTexture());
    if (m_useAmbientOcclusion) addEffectTexture(pass, "AOTexture", AO_COMPOSITOR, AO_TEXTURE);
    if (!m_capRenderTextures || !m_capShadows) return;
    const bool isSmooth = m_renderCapabilities.useTrilinearFiltering();
    if (isSun) addShadowMap(pass, "Directional_Shadow_Map", isSmooth, Ogre::TAM_BORDER);
    for (int side = 0; !isSun && side < 6; ++side)
        addShadowMap(pass, "ShadowTexture_" + std::to_string(side), isSmooth, Ogre::TAM_CLAMP);
}

void MaterialGenerator::createStillStateGlowPass(Ogre::Technique* technique, bool) {
    const BASE::Color& color = m_material->getGlowColor();
    if (m_material->getGlowFactor() == 0.0 || color.val() == 0.0f) return;
    Ogre::Pass& pass = *technique->createPass();
    pass.setName("GlowPass");
    pass.setMaxSimultaneousLights(1);
    pass.setSceneBlending(Ogre::SBT_ADD);
    setOwnLight(pass, color, m_material->getGlowFactor());
}

// The moving picture, which has to be fast

void MaterialGenerator::createMoveStateTechnique(bool vertexColour) {
    Ogre::Technique& technique = addTechnique(*m_ogreMaterial, E_SceneStateNames[MOVE_STATE - 1]);
    Ogre::Pass& pass = addAmbientPass(technique, vertexColour);
    if (!vertexColour && m_useMoveStateDiffuseTexture)
        addMaterialTexture(pass, "DiffuseTexture", m_material->getDiffuseTexture());

    const QScopedValueRollback<bool> occlusion(m_useAmbientOcclusion, false);
    const QScopedValueRollback<bool> texture(m_useDiffuseTexture, pass.getNumTextureUnitStates() > 0);
    if (m_litBySun || m_litByLamps) {
        if (!vertexColour) pass.setDiffuse(toOgre(m_material->getDiffuseColor()));
        createMovingShaders(&pass);
    } else {
        createAmbientVertexShader(&pass);
        createAmbientFragmentShader(&pass);
    }
}

// Without any state

bool MaterialGenerator::createPolygonViewTechnique() {
    Ogre::Pass& pass = *m_ogreMaterial->createTechnique()->createPass();
    setOwnLight(pass, BASE::Color());
    pass.setCullingMode(Ogre::CULL_NONE);
    return true;
}

// A card without programs

void MaterialGenerator::createNoShaderTechnique() {
    if (!takeMaterial()) return;
    for (const E_SceneState state : {MOVE_STATE, STILL_STATE}) {
        Ogre::Technique& technique = *m_ogreMaterial->createTechnique();
        technique.setSchemeName(E_SceneStateNames[state - 1]);
        Ogre::Pass& pass = *technique.createPass();
        if (m_material) {
            pass.setShininess(float(m_material->getShininess()));
            const BASE::Color diffuse = m_material->getDiffuseColor() * float(m_material->getDiffuseFactor());
            const BASE::Color specular =
                m_material->getSpecularColor() * float(m_material->getSpecularFactor());
            pass.setAmbient(toOgre(m_material->getAmbientColor()));
            pass.setDiffuse(diffuse.redF(), diffuse.greenF(), diffuse.blueF(), 1.0f);
            pass.setSpecular(specular.redF(), specular.greenF(), specular.blueF(), 1.0f);
        } else {
            pass.setVertexColourTracking(Ogre::TVC_AMBIENT | Ogre::TVC_DIFFUSE | Ogre::TVC_SPECULAR);
            pass.setShininess(SHININESS_OF_COLOURS);
        }
    }
    createPolygonViewTechnique();
}

} // namespace Brenlix::WRAPPER
