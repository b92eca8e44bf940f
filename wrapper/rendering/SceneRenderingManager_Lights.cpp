#include "base/registry/BaseRegistry.h"
#include "base/scene/Light.h"
#include "globals/errorcodes/PECScopedPusher.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/OgreValues.h"
#include "wrapper/scene/SceneNames.h"
#include "wrapper/shadows/CubicShadowCameraSetup.h"
#include "wrapper/shadows/DirectionalShadowCameraSetup.h"
#include "wrapper/shadows/ShadowCaster.h"

#include <Ogre.h>
#include <QScopedValueRollback>

namespace Brenlix::WRAPPER {

namespace {

bool isSun(const Ogre::Light& light) {
    return light.getType() == Ogre::Light::LT_DIRECTIONAL;
}

/// The light of the building that it stands for; null for the sun and other lights of the program.
SmartPtr<BASE::Light> findModel(const Ogre::Light& light) {
    const std::string& name = light.getName();
    const std::string prefix = sceneLightName("");
    if (name.find(prefix) == std::string::npos) return nullptr;
    const SmartPtr<BASE::BaseObject> object =
        BASE::BaseRegistry::getInstance()->getObject(name.substr(prefix.size()));
    return dynamic_cast<BASE::Light*>(object.get());
}

/// Calls `change` with each light that still is in the scene and its light in the building.
template<typename Change>
void forEachLamp(const Ogre::SceneManager& scene, const std::vector<Ogre::Light*>& lights, Change change) {
    for (Ogre::Light* const light : lights)
        if (const SmartPtr<BASE::Light> model = findModel(*light); model && scene.hasLight(light->getName()))
            change(*light, *model);
}

void addShadowCamera(Ogre::Light& light) {
    if (isSun(light))
        light.setCustomShadowCameraSetup(std::make_shared<DirectionalShadowCameraSetup>());
    else
        light.setCustomShadowCameraSetup(std::make_shared<CubicShadowCameraSetup>());
}

Ogre::ColourValue scaled(const Ogre::ColourValue& colour, double factor) {
    Ogre::ColourValue result = colour * float(factor);
    result.a = 1;
    return result;
}

} // namespace

bool SceneRenderingManager::addLight(Ogre::Light* light) {
    if (!light || getLight(light->getName())) return false;
    const PECScopedPusher adding(E_PEC_ADD_LIGHT);
    if (!isSun(*light) && !findModel(*light)) return false;
    m_lights.push_back(light);
    if (!isSun(*light)) updateLightsBrightness();
    prepareShadows();
    return true;
}

bool SceneRenderingManager::removeLight(Ogre::Light* light) {
    const PECScopedPusher removing(E_PEC_REMOVE_LIGHT);
    return light && removeLight(light->getName());
}

bool SceneRenderingManager::removeLight(std::string name) {
    const PECScopedPusher removing(E_PEC_REMOVE_LIGHT_BY_NAME);
    const auto light = std::find(m_lights.begin(), m_lights.end(), getLight(name));
    const bool isListed = light != m_lights.end();
    if (isListed) m_lights.erase(light);
    updateLightsBrightness();
    if (isListed) prepareShadows();
    return isListed;
}

void SceneRenderingManager::removeAllLight() {
    m_lights.clear();
}

Ogre::Light* SceneRenderingManager::getLight(unsigned int index) {
    return index < m_lights.size() ? m_lights[index] : nullptr;
}

Ogre::Light* SceneRenderingManager::getLight(std::string name) {
    const auto light = std::find_if(m_lights.begin(), m_lights.end(),
                                    [&name](const Ogre::Light* other) { return other->getName() == name; });
    return light == m_lights.end() ? nullptr : *light;
}

void SceneRenderingManager::setAmbientLight(BASE::Color color, bool apply) {
    m_ambientLight = toOgre(color);
    m_ambientLight.a = 1;
    if (apply) updateAmbientLightFactor(m_sunDerivedAmbientLightFactor);
}

BASE::Color SceneRenderingManager::getAmbientLight(bool effective) {
    const Ogre::ColourValue& colour = effective ? m_effectiveAmbientLight : m_ambientLight;
    return {colour.r, colour.g, colour.b, 1.0f};
}

void SceneRenderingManager::setSunDerivedAmbientLightFactor(double factor) {
    m_sunDerivedAmbientLightFactor = std::max(factor, 0.0);
    updateAmbientLightFactor(m_sunDerivedAmbientLightFactor);
}

void SceneRenderingManager::updateAmbientLightFactor(double factor) {
    m_effectiveAmbientLight = scaled(m_ambientLight, factor);
    m_sceneManager->setAmbientLight(asDaylight(m_effectiveAmbientLight));
}

void SceneRenderingManager::setSunDerivedLightFactor(double factor) {
    m_sunDerivedLightFactor = std::max(factor, 0.0);
    updateLightsBrightness();
}

void SceneRenderingManager::updateLightFactor(double factor) {
    forEachLamp(*m_sceneManager, m_lights, [factor](Ogre::Light& light, const BASE::Light& model) {
        light.setPowerScale(float(model.getPowerScale() * factor));
    });
}

void SceneRenderingManager::updateLightsBrightness() {
    updateLightFactor(m_sunDerivedLightFactor);
    // Only programs look at the power scale.
    const float power = m_capabilities.useShaders() ? 1.0f : float(m_sunDerivedLightFactor);
    forEachLamp(*m_sceneManager, m_lights, [power](Ogre::Light& light, const BASE::Light& model) {
        const float glare = model.getGlare();
        const Ogre::ColourValue offset(glare, glare, glare, 0); // the sum may exceed 1
        light.setDiffuseColour(power * (toOgre(model.getLightColor(false)) + offset));
        light.setSpecularColour(power * (toOgre(model.getSpecularColor()) + offset));
    });
}

void SceneRenderingManager::scaleDiffuseLight() {
    for (BASE::BaseObject* const object :
         BASE::BaseRegistry::getInstance()->getObjectsByRTTI(BASE::Light::getRTTIst())) {
        const BASE::Light& model = *static_cast<BASE::Light*>(object);
        const std::string name = sceneLightName(model.getObjectId());
        if (!m_sceneManager->hasLight(name)) continue;
        BASE::Color color = model.getLightColor(false);
        color.setRedF(float(color.redF() * m_sunDerivedLightFactor));
        color.setGreenF(float(color.greenF() * m_sunDerivedLightFactor));
        color.setBlueF(float(color.blueF() * m_sunDerivedLightFactor));
        m_sceneManager->getLight(name)->setDiffuseColour(toOgre(color));
    }
}

void SceneRenderingManager::setupShadowTechnique() {
    if (!m_capabilities.useShaders() || !m_capabilities.useRenderToTexture() || !m_capabilities.useShadows())
        return;
    m_sceneManager->setShadowTechnique(Ogre::SHADOWTYPE_TEXTURE_ADDITIVE_INTEGRATED);
    m_sceneManager->setShadowTexturePixelFormat(m_capabilities.getOmniLightShadowPixelFormat());
    m_sceneManager->setShadowTextureSelfShadow(true);
    m_sceneManager->setShadowTextureSize(2048);
    if (const Ogre::MaterialPtr caster =
            Ogre::MaterialManager::getSingleton().getByName(SHADOW_CASTER_MATERIAL, SHADER_GROUP))
        m_sceneManager->setShadowTextureCasterMaterial(caster);
    m_sceneManager->setShadowCasterRenderBackFaces(false);
    m_sceneManager->setShadowTextureCountPerLightType(Ogre::Light::LT_POINT, 6);
    m_sceneManager->setShadowTextureCountPerLightType(Ogre::Light::LT_DIRECTIONAL, 1);
    m_sceneManager->setShadowTextureCountPerLightType(Ogre::Light::LT_SPOTLIGHT, 6);
}

void SceneRenderingManager::prepareShadows() {
    if (!m_capabilities.useShaders() || !m_capabilities.useRenderToTexture() || !m_capabilities.useShadows())
        return;
    const PECScopedPusher preparing(E_PEC_PREPARE_SHADOWS);
    const QScopedValueRollback<bool> pause(m_reconfiguring, true);

    const auto texture = [](unsigned int size, Ogre::PixelFormat format) {
        Ogre::ShadowTextureConfig config;
        config.width = config.height = size;
        config.format = format;
        config.fsaa = 0;
        config.depthBufferPoolId = 1;
        return config;
    };
    const Ogre::ShadowTextureConfig ofSun = texture(m_capabilities.getDirectionalLightShadowTextureSize(),
                                                    m_capabilities.getDirectionalLightShadowPixelFormat());
    const Ogre::ShadowTextureConfig ofLamp = texture(m_capabilities.getOmniLightShadowTextureSize(),
                                                     m_capabilities.getOmniLightShadowPixelFormat());

    // The renderer gives the first textures to directional lights, wherever they are in the list.
    std::vector<Ogre::ShadowTextureConfig> textures;
    for (Ogre::Light* const light : m_lights) {
        if (!light->getCastShadows()) continue;
        if (!light->getCustomShadowCameraSetup()) addShadowCamera(*light);
        if (isSun(*light))
            textures.insert(textures.begin(), ofSun);
        else
            textures.insert(textures.end(), 6, ofLamp);
    }
    m_sceneManager->setShadowTextureCount(textures.size());
    for (size_t i = 0; i < textures.size(); ++i)
        m_sceneManager->setShadowTextureConfig(i, textures[i]);
}

void SceneRenderingManager::registerShadowCameraSetups() {
    for (Ogre::Light* const light : m_lights)
        addShadowCamera(*light);
}

void SceneRenderingManager::unregisterShadowCameraSetups() {
    for (Ogre::Light* const light : m_lights)
        light->resetCustomShadowCameraSetup();
}

} // namespace Brenlix::WRAPPER
