#include "base/scene/Light.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/LightObject.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

bool ForwardMapping::mapAndAddLight(SmartPtr<BASE::Light> light) {
    if (!light) return false;
    const LightKind kind = lightKind(*light);
    const std::string name = lightName(*light);
    Ogre::Light& sceneLight =
        m_layout.scene.hasLight(name) ? *m_layout.scene.getLight(name) : *m_layout.scene.createLight(name);

    const bool isSun = kind == LightKind::SUN;
    if (isSun) {
        copySunColours(*light, sceneLight);
    } else {
        const BASE::Color diffuse = light->getLightColor(false), specular = light->getSpecularColor();
        sceneLight.setDiffuseColour(diffuse.redF(), diffuse.greenF(), diffuse.blueF());
        sceneLight.setSpecularColour(specular.redF(), specular.greenF(), specular.blueF());
    }
    copyAttenuation(*light, sceneLight);
    sceneLight.setCastShadows(light->getCastShadow());
    placeLight(*light, sceneLight);
    if (!isLightType(light->getLightType())) return false;

    if (kind == LightKind::CONSTRUCTION) {
        takeNode(m_layout.wallConstruction, CONSTRUCTION_LIGHT_NODE);
        return true;
    }
    takeNode(m_layout.floorplan, SCENE_LIGHT_NODE);
    SceneRenderingManager::getInstance()->addLight(&sceneLight);
    if (isSun) UpdateMapping::getInstance()->updateSkyDayNightBlend(light->getPowerScale());
    return true;
}

} // namespace Brenlix::WRAPPER
