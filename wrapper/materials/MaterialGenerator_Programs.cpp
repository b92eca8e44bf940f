#include "base/materials/Material.h"
#include "base/materials/Texture.h"
#include "base/scene/Geometry.h"
#include "globals/logging/logging.h"
#include "widgets/Widget.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/materials/ProgramNames.h"
#include "wrapper/scene/SceneNames.h"
#include "wrapper/shadows/CubicShadowCameraSetup.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

namespace {

/// The textures of the programs, in the order in which the passes bind those that they have.
constexpr const char* MAPS[] = {
    "diffuseMap", "normalMap",  "reflectionMap",   "specularMap", "occlusionMap",
    "shadowMap0", "shadowMap1", "shadowMap2",      "shadowMap3",  "shadowMap4",
    "shadowMap5", "background", "backgroundDepth",
};

/// What OGRE tells the programs about the light and the camera.
const struct {
    const char* name;
    Ogre::GpuProgramParameters::AutoConstantType value;
    size_t numLights = 0; ///< of a list
} SCENE_VALUES[] = {
    {"power", Ogre::GpuProgramParameters::ACT_LIGHT_POWER_SCALE},
    {"cone", Ogre::GpuProgramParameters::ACT_SPOTLIGHT_PARAMS},
    {"numLights", Ogre::GpuProgramParameters::ACT_LIGHT_COUNT},
    {"powers", Ogre::GpuProgramParameters::ACT_LIGHT_POWER_SCALE_ARRAY, OGRE_MAX_SIMULTANEOUS_LIGHTS},
    {"cones", Ogre::GpuProgramParameters::ACT_SPOTLIGHT_PARAMS_ARRAY, OGRE_MAX_SIMULTANEOUS_LIGHTS},
    {"castsShadows", Ogre::GpuProgramParameters::ACT_LIGHT_CASTS_SHADOWS},
    {"worldToSunMap", Ogre::GpuProgramParameters::ACT_TEXTURE_VIEWPROJ_MATRIX},
    {"cameraToWorld", Ogre::GpuProgramParameters::ACT_INVERSE_VIEW_MATRIX},
    {"nearest", Ogre::GpuProgramParameters::ACT_NEAR_CLIP_DISTANCE},
    {"farthest", Ogre::GpuProgramParameters::ACT_FAR_CLIP_DISTANCE},
};

template<class Value>
bool setIfDeclared(const Ogre::GpuProgramParametersSharedPtr& parameters, const std::string& name,
                   const Value& value) {
    if (!parameters->_findNamedConstantDefinition(name, false)) return false;
    parameters->setNamedConstant(name, value);
    return true;
}

template<class Value>
void setParameter(const Ogre::GpuProgramPtr& program, const Ogre::Pass* pass, const std::string& name,
                  const Value& value) {
    if (!setIfDeclared(pass->getFragmentProgramParameters(), name, value))
        logWarning("Could not find Parameter: " + name + " in program: " + program->getName());
}

/// In the declarations this would have OGRE compile all programs when the application starts.
void connectInputs(Ogre::GpuProgram& program) {
    if (program.hasDefaultParameters()) return;
    const Ogre::GpuProgramParametersSharedPtr& parameters = program.getDefaultParameters();
    int unit = 0;
    for (const char* map : MAPS)
        if (setIfDeclared(parameters, map, unit)) ++unit;
    for (const auto& [name, value, numLights] : SCENE_VALUES)
        if (parameters->_findNamedConstantDefinition(name, false))
            parameters->setNamedAutoConstant(name, value, numLights);
}

Ogre::Vector4 scaleAndOffset(const BASE::Texture& texture) {
    return {texture.getUScale(), texture.getVScale(), texture.getUOffset(), texture.getVOffset()};
}

} // namespace

// Programs

ProgramFeatures MaterialGenerator::programFeatures() const {
    ProgramFeatures features;
    features.vertexColour = !m_material;
    features.diffuseTexture = m_useDiffuseTexture;
    features.normalTexture = m_useNormalTexture;
    features.specularTexture = m_useSpecularTexture;
    features.ambientOcclusion = m_useAmbientOcclusion;
    features.shadows = m_receiveShadows;
    features.cookTorrance = m_material && m_material->getShadingModel() == BASE::COOKTORRANCE;
    return features;
}

Ogre::GpuProgramPtr MaterialGenerator::loadShader(std::string name, Ogre::Pass* pass,
                                                  Ogre::GpuProgramType type) {
    Ogre::GpuProgramManager& programs = Ogre::GpuProgramManager::getSingleton();
    const Ogre::GpuProgramPtr program = programs.getByName(name, SHADER_GROUP);
    if (!program) {
        logError("Materialgenerator: The Program with the Name: " + name + " for the pass " +
                 pass->getName() + " does not exists.");
        return {};
    }
    if (type != Ogre::GPT_VERTEX_PROGRAM && type != Ogre::GPT_FRAGMENT_PROGRAM) {
        logError("Materialgenerator: Programtype: " + std::to_string(type) + " for the pass " +
                 pass->getName() + " is not supported.");
        return {};
    }
    program->load();
    connectInputs(*program);
    pass->setGpuProgram(type, name, false);
    return program;
}

void MaterialGenerator::createVertexShader(Ogre::Pass* pass, bool directional) {
    if (!loadShader(lightVertexProgram(programFeatures()), pass, Ogre::GPT_VERTEX_PROGRAM)) return;
    const Ogre::GpuProgramParametersSharedPtr& parameters = pass->getVertexProgramParameters();
    setIfDeclared(parameters, "shadow_near", directional ? 0.0f : CubicShadowCameraSetup::NEAREST);
    setIfDeclared(parameters, "shadow_far", directional ? 0.0f : CubicShadowCameraSetup::FARTHEST);
}

void MaterialGenerator::createFragmentShader(Ogre::Pass* pass) {
    const ProgramFeatures features = programFeatures();
    const Ogre::GpuProgramPtr program =
        loadShader(lightFragmentProgram(features), pass, Ogre::GPT_FRAGMENT_PROGRAM);
    if (!program) return;

    // The shadow map of the sun doesn't show the ground around the building.
    fillShaderSunAttenuationFactor(program, pass, m_groundArea ? 0.0 : 1.0);
    if (!m_material) return;
    fillShaderDiffuseParameter(program, pass);
    if (features.diffuseTexture) fillShaderDiffuseTextureParameter(program, pass);
    fillShaderShininessParameter(program, pass);
    if (features.normalTexture) fillShaderNormalTextureParameter(program, pass);
    if (features.specularTexture) fillShaderSpecularTextureParameter(program, pass);
    if (features.shadows) fillShaderShadowTextureParameter(program, pass);
    if (features.cookTorrance) fillShaderRoughnessParameter(program, pass);
}

void MaterialGenerator::createAmbientVertexShader(Ogre::Pass* pass) {
    loadShader(ambientVertexProgram(programFeatures()), pass, Ogre::GPT_VERTEX_PROGRAM);
}

void MaterialGenerator::createAmbientFragmentShader(Ogre::Pass* pass) {
    const ProgramFeatures features = programFeatures();
    const Ogre::GpuProgramPtr program =
        loadShader(ambientFragmentProgram(features), pass, Ogre::GPT_FRAGMENT_PROGRAM);
    if (program && m_material && features.diffuseTexture) fillShaderDiffuseTextureParameter(program, pass);
}

void MaterialGenerator::createMovingShaders(Ogre::Pass* pass) {
    loadShader(MOVING_VERTEX_PROGRAM, pass, Ogre::GPT_VERTEX_PROGRAM);
    const ProgramFeatures features = programFeatures();
    const Ogre::GpuProgramPtr program =
        loadShader(movingFragmentProgram(features), pass, Ogre::GPT_FRAGMENT_PROGRAM);
    if (!program) return;
    setParameter(program, pass, "litByLamps", m_litByLamps ? 1.0f : 0.0f);
    if (!m_material) return;
    fillShaderDiffuseParameter(program, pass);
    if (features.diffuseTexture) fillShaderDiffuseTextureParameter(program, pass);
}

// Parameters

void MaterialGenerator::fillShaderDiffuseParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass) {
    setParameter(program, pass, "factor_D", float(m_material->getDiffuseFactor()));
}

void MaterialGenerator::fillShaderDiffuseTextureParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass) {
    setParameter(program, pass, "tex_scale_offset_D", scaleAndOffset(*m_material->getDiffuseTexture()));
}

void MaterialGenerator::fillShaderMirrorTextureParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass) {
    setParameter(program, pass, "factor_R", float(m_material->getMirroringFactor()));
}

void MaterialGenerator::fillShaderNormalTextureParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass) {
    setParameter(program, pass, "tex_scale_offset_N", scaleAndOffset(*m_material->getNormalTexture()));
    setParameter(program, pass, "factor_N", float(m_material->getNormalFactor()));
}

void MaterialGenerator::fillShaderRefractionParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass) {
    setParameter(program, pass, "refraction_index", float(m_material->getRefractionIndex()));
}

void MaterialGenerator::fillShaderRoughnessParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass) {
    setParameter(program, pass, "roughness", float(m_material->getRoughness()));
}

void MaterialGenerator::fillShaderShadowTextureParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass) {
    const RenderCapabilities& card = m_renderCapabilities;
    setParameter(program, pass, "shadow_texture_values",
                 Ogre::Vector4(1.0f / float(card.getDirectionalLightShadowTextureSize()),
                               1.0f / float(card.getOmniLightShadowTextureSize()),
                               card.getDirectionalLightShadowSampleOffset(),
                               card.getOmniLightShadowSampleOffset()));
}

void MaterialGenerator::fillShaderShininessParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass) {
    setParameter(program, pass, "factor_S", float(m_material->getSpecularFactor()));
    setParameter(program, pass, "shininess", float(m_material->getShininess()));
}

void MaterialGenerator::fillShaderSpecularTextureParameter(Ogre::GpuProgramPtr program, Ogre::Pass* pass) {
    setParameter(program, pass, "tex_scale_offset_S", scaleAndOffset(*m_material->getSpecularTexture()));
}

void MaterialGenerator::fillShaderSunAttenuationFactor(Ogre::GpuProgramPtr program, Ogre::Pass* pass,
                                                       double factor) {
    setParameter(program, pass, "factor_sun_att", float(factor));
}

} // namespace Brenlix::WRAPPER
