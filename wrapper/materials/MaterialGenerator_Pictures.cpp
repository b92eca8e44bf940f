#include "base/materials/Material.h"
#include "base/scene/Geometry.h"
#include "globals/Constants.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/materials/MaterialParts.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

namespace {

constexpr const char* SYSTEM_GLOW = "System_Glow_Pass";

/// What tells something else of the object than how it looks.
Ogre::Pass& addPicture(Ogre::Material& material, const std::string& scheme) {
    Ogre::Pass& pass = *addTechnique(material, scheme).createPass();
    pass.setLightingEnabled(false);
    pass.setAmbient(Ogre::ColourValue::Black);
    return pass;
}

} // namespace

Ogre::GpuProgramPtr MaterialGenerator::loadShaders(const std::string& name, Ogre::Pass& pass) {
    loadShader(name + "_VP", &pass, Ogre::GPT_VERTEX_PROGRAM);
    return loadShader(name + "_FP", &pass, Ogre::GPT_FRAGMENT_PROGRAM);
}

// The scene in numbers

bool MaterialGenerator::createDepthTechnique() {
    loadShaders("Depth", addPicture(*m_ogreMaterial, DEPTH_SCHEME));
    loadShaders("Depth_Camera", addPicture(*m_ogreMaterial, CAMERA_DEPTH_SCHEME));
    return true;
}

bool MaterialGenerator::createNormalsTechnique() {
    Ogre::Pass& pass = addPicture(*m_ogreMaterial, NORMAL_SCHEME);
    const Ogre::GpuProgramPtr program = loadShaders(m_useNormalTexture ? "Normals_Tex_N" : "Normals", pass);
    if (!m_useNormalTexture) return true;
    if (program) fillShaderNormalTextureParameter(program, &pass);
    addMaterialTexture(pass, "NormalTexture", m_material->getNormalTexture());
    return true;
}

bool MaterialGenerator::createPositionTechnique() {
    loadShaders("Position", addPicture(*m_ogreMaterial, POSITION_SCHEME));
    return true;
}

bool MaterialGenerator::createIndexTechnique() {
    Ogre::Pass& pass = *addTechnique(*m_ogreMaterial, ID_SCHEME).createPass();
    pass.setMaxSimultaneousLights(1);
    pass.setShadingMode(Ogre::SO_FLAT);
    setOwnLight(pass, BASE::Color());
    return true;
}

bool MaterialGenerator::createDepthAndNormalTechnique(Ogre::MaterialPtr material) {
    loadShaders("Depth_And_Normals", addPicture(*material, "depth_and_normal"));
    loadShaders("Depth_And_Normals_Camera", addPicture(*material, "depth_and_normal_camera"));
    return true;
}

bool MaterialGenerator::createAlphaAndNormalTechnique(Ogre::MaterialPtr material, double alpha) {
    Ogre::Pass& pass = addPicture(*material, "alpha_and_normal");
    pass.setLightingEnabled(true); // else the programs aren't told the colours
    pass.setDiffuse(0, 0, 0, float(alpha));
    loadShaders("Alpha_And_Normals", pass);
    return true;
}

// What is seen through a clear body

bool MaterialGenerator::createRefractionTechnique() {
    Ogre::Pass& pass = addPicture(*m_ogreMaterial, REFRACTION_SCHEME);
    if (const Ogre::GpuProgramPtr program =
            loadShaders(m_useNormalTexture ? "Refraction_N" : "Refraction", pass)) {
        fillShaderRefractionParameter(program, &pass);
        if (m_useNormalTexture) fillShaderNormalTextureParameter(program, &pass);
    }
    addEffectTexture(pass, "RefractionCompositorRGBTexture", "refraction", "tex_background_rgb");
    addEffectTexture(pass, "RefractionCompositorDepthTexture", "refraction", "tex_background_depth");
    return true;
}

bool MaterialGenerator::createRefractionAndNormalTechnique(Ogre::MaterialPtr material, double) {
    Ogre::Pass& pass = addPicture(*material, "normal_and_refraction");
    if (const Ogre::GpuProgramPtr program = loadShaders("Refraction_And_Normals", pass))
        fillShaderRefractionParameter(program, &pass);
    return true;
}

// Light of its own

bool MaterialGenerator::createGlowTechnique() {
    Ogre::Pass& pass = *addTechnique(*m_ogreMaterial, GLOW_SCHEME).createPass();
    pass.setIteratePerLight(true, true, Ogre::Light::LT_DIRECTIONAL);
    pass.setMaxSimultaneousLights(1);
    setOwnLight(pass, m_useGlowColor ? m_material->getGlowColor() : BASE::Color(),
                m_useGlowColor ? m_material->getGlowFactor() : 0.0);
    if (!m_useGlowTexture) return true;

    pass.setDiffuse(Ogre::ColourValue::White);
    const float factor = float(m_material->getGlowFactor());
    Ogre::TextureUnitState& texture = addTextureUnit(pass, "GlowTexture");
    texture.setColourOperation(Ogre::LBO_REPLACE);
    createTexture(m_material->getGlowTexture(), &texture);
    addTextureUnit(pass, "GlowFactorTexture")
        .setColourOperationEx(Ogre::LBX_MODULATE, Ogre::LBS_MANUAL, Ogre::LBS_CURRENT,
                              Ogre::ColourValue(factor, factor, factor), Ogre::ColourValue::White);
    return true;
}

bool MaterialGenerator::updateGlowInMaterial() {
    if (!m_initialized || !m_material || !m_ogreMaterial) return false;
    updateGlowPass(m_material->getSystemGlowFactor(), m_material->getSystemGlowColor());
    return true;
}

bool MaterialGenerator::updateGlowInVertexMaterial(double factor, BASE::Color color) {
    if (!m_initialized || !m_geometry || !m_ogreMaterial) return false;
    updateGlowPass(factor, color);
    return true;
}

void MaterialGenerator::updateGlowPass(double factor, BASE::Color color) {
    if (!m_ogreMaterial) return;
    for (const E_SceneState state : {STILL_STATE, AO_STILL_STATE, MOVE_STATE}) {
        Ogre::Technique* const technique = m_ogreMaterial->getTechnique(E_SceneStateNames[state - 1]);
        if (!technique) continue;
        Ogre::Pass* pass = technique->getPass(SYSTEM_GLOW);
        if (pass && factor == 0.0) technique->removePass(pass->getIndex());
        if (factor <= 0.0) continue;
        if (!pass) {
            pass = technique->createPass();
            pass->setName(SYSTEM_GLOW);
            pass->setMaxSimultaneousLights(1);
            pass->setDepthWriteEnabled(false); // glass would hide what is drawn behind it later
            pass->setSeparateSceneBlending(Ogre::SBF_ONE, Ogre::SBF_ONE, Ogre::SBF_ZERO, Ogre::SBF_ONE);
        }
        setOwnLight(*pass, color, factor);
    }
}

} // namespace Brenlix::WRAPPER
