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
    lights.push_back(light);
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
    const auto light = std::find(lights.begin(), lights.end(), getLight(name));
    const bool isListed = light != lights.end();
    if (isListed) lights.erase(light);
    updateLightsBrightness();
    if (isListed) prepareShadows();
    return isListed;
}

void SceneRenderingManager::removeAllLight() {
    lights.clear();
}

Ogre::Light* SceneRenderingManager::getLight(unsigned int index) {
    return index < lights.size() ? lights[index] : nullptr;
}

Ogre::Light* SceneRenderingManager::getLight(std::string name) {
    const auto light = std::find_if(lights.begin(), lights.end(),
                                    [&name](const Ogre::Light* other) { return other->getName() == name; });
    return light == lights.end() ? nullptr : *light;
}

void SceneRenderingManager::setAmbientLight(BASE::Color color, bool apply) {
    ambientLight = toOgre(color);
    ambientLight.a = 1;
    if (apply) updateAmbientLightFactor(sunDerivedAmbientLightFactor);
}

BASE::Color SceneRenderingManager::getAmbientLight(bool effective) {
    const Ogre::ColourValue& colour = effective ? effectiveAmbientLight : ambientLight;
    return {colour.r, colour.g, colour.b, 1.0f};
}

void SceneRenderingManager::setSunDerivedAmbientLightFactor(double factor) {
    sunDerivedAmbientLightFactor = std::max(factor, 0.0);
    updateAmbientLightFactor(sunDerivedAmbientLightFactor);
}

void SceneRenderingManager::updateAmbientLightFactor(double factor) {
    effectiveAmbientLight = scaled(ambientLight, factor);
    sceneManager->setAmbientLight(asDaylight(effectiveAmbientLight));
}

void SceneRenderingManager::setSunDerivedLightFactor(double factor) {
    sunDerivedLightFactor = std::max(factor, 0.0);
    updateLightFactor(sunDerivedLightFactor);
}

void SceneRenderingManager::updateLightFactor(double factor) {
    forEachLamp(*sceneManager, lights, [factor](Ogre::Light& light, const BASE::Light& model) {
        light.setPowerScale(float(model.getPowerScale() * factor));
    });
}

void SceneRenderingManager::updateLightsBrightness() {
    updateLightFactor(sunDerivedLightFactor);
    forEachLamp(*sceneManager, lights, [](Ogre::Light& light, const BASE::Light& model) {
        const float glare = model.getGlare();
        const Ogre::ColourValue offset(glare, glare, glare, 0); // the sum may exceed 1
        light.setDiffuseColour(toOgre(model.getLightColor(false)) + offset);
        light.setSpecularColour(toOgre(model.getSpecularColor()) + offset);
    });
}

void SceneRenderingManager::scaleDiffuseLight() {
    for (BASE::BaseObject* const object :
         BASE::BaseRegistry::getInstance()->getObjectsByRTTI(BASE::Light::getRTTIst())) {
        const BASE::Light& model = *static_cast<BASE::Light*>(object);
        const std::string name = sceneLightName(model.getObjectId());
        if (!sceneManager->hasLight(name)) continue;
        BASE::Color color = model.getLightColor(false);
        color.setRedF(float(color.redF() * sunDerivedLightFactor));
        color.setGreenF(float(color.greenF() * sunDerivedLightFactor));
        color.setBlueF(float(color.blueF() * sunDerivedLightFactor));
        sceneManager->getLight(name)->setDiffuseColour(toOgre(color));
    }
}

void SceneRenderingManager::setupShadowTechnique() {
    if (!capabilities.useShaders() || !capabilities.useRenderToTexture() || !capabilities.useShadows())
        return;
    sceneManager->setShadowTechnique(Ogre::SHADOWTYPE_TEXTURE_ADDITIVE_INTEGRATED);
    sceneManager->setShadowTexturePixelFormat(capabilities.getOmniLightShadowPixelFormat());
    sceneManager->setShadowTextureSelfShadow(true);
    sceneManager->setShadowTextureSize(2048);
    if (const Ogre::MaterialPtr caster =
            Ogre::MaterialManager::getSingleton().getByName(SHADOW_CASTER_MATERIAL, SHADER_GROUP))
        sceneManager->setShadowTextureCasterMaterial(caster);
    sceneManager->setShadowCasterRenderBackFaces(false);
    sceneManager->setShadowTextureCountPerLightType(Ogre::Light::LT_POINT, 6);
    sceneManager->setShadowTextureCountPerLightType(Ogre::Light::LT_DIRECTIONAL, 1);
    sceneManager->setShadowTextureCountPerLightType(Ogre::Light::LT_SPOTLIGHT, 6);
}

void SceneRenderingManager::prepareShadows() {
    if (!capabilities.useShaders() || !capabilities.useRenderToTexture() || !capabilities.useShadows())
        return;
    const PECScopedPusher preparing(E_PEC_PREPARE_SHADOWS);
    const QScopedValueRollback<bool> pause(reconfiguring, true);

    const auto texture = [](unsigned int size, Ogre::PixelFormat format) {
        Ogre::ShadowTextureConfig config;
        config.width = config.height = size;
        config.format = format;
        config.fsaa = 0;
        config.depthBufferPoolId = 1;
        return config;
    };
    const Ogre::ShadowTextureConfig ofSun = texture(capabilities.getDirectionalLightShadowTextureSize(),
                                                    capabilities.getDirectionalLightShadowPixelFormat());
    const Ogre::ShadowTextureConfig ofLamp =
        texture(capabilities.getOmniLightShadowTextureSize(), capabilities.getOmniLightShadowPixelFormat());

    // The renderer gives the first textures to directional lights, wherever they are in the list.
    std::vector<Ogre::ShadowTextureConfig> textures;
    for (Ogre::Light* const light : lights) {
        if (!light->getCastShadows()) continue;
        if (!light->getCustomShadowCameraSetup()) addShadowCamera(*light);
        if (isSun(*light))
            textures.insert(textures.begin(), ofSun);
        else
            textures.insert(textures.end(), 6, ofLamp);
    }
    sceneManager->setShadowTextureCount(textures.size());
    for (size_t i = 0; i < textures.size(); ++i)
        sceneManager->setShadowTextureConfig(i, textures[i]);
}

void SceneRenderingManager::registerShadowCameraSetups() {
    for (Ogre::Light* const light : lights)
        addShadowCamera(*light);
}

void SceneRenderingManager::unregisterShadowCameraSetups() {
    for (Ogre::Light* const light : lights)
        light->resetCustomShadowCameraSetup();
}

} // namespace Brenlix::WRAPPER
