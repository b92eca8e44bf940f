#include "workbench/projectfile/converters/ModelConverter_1_4_To_1_4_3.h"

#include "base/materials/Material.h"
#include "base/registry/BaseRegistry.h"
#include "base/scene/Light.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/PresetManager.h"
#include "workbench/environment/Environment.h"
#include "workbench/projectfile/converters/converting.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/StaticNames.h"
#include "workbench/scene/lights.h"

namespace Brenlix::WORKBENCH {

namespace {

void presetAmbientAttenuation(Environment& environment) {
    environment.setAmbientAttenuation(
        PresetManager::getPreset(E_PV_ENV_AMBIENT_ATTENUATION_FACTOR).toDouble());
    environment.updateGui();
}

/// Once they gave back less than half of the light around. Each plane has a copy, which only its image tells
/// from other materials.
void brightenInnerMaterials() {
    for (const char* const name : {DEFAULT_FLOOR_MATERIAL, DEFAULT_CEILING_MATERIAL, DEFAULT_WALL_MATERIAL}) {
        const SmartPtr<BASE::Material> standard = CONVERTING::findStandardMaterial(name);
        if (!standard) continue;
        const QString image = standard->getDiffuseTexture()->getFileName().c_str();
        for (BASE::BaseObject* const object :
             BASE::BaseRegistry::getInstance()->getObjectsByRTTI(BASE::Material::getRTTIst())) {
            BASE::Material& material = *static_cast<BASE::Material*>(object);
            const SmartPtr<BASE::Texture> texture = material.getDiffuseTexture();
            if (texture && !image.compare(texture->getFileName().c_str(), Qt::CaseInsensitive))
                material.setAmbientColor(standard->getAmbientColor());
        }
    }
}

} // namespace

ModelConverter_1_4_To_1_4_3::ModelConverter_1_4_To_1_4_3()
    : ModelConverterBase("1.4.0", ConfigManager::getCurrentVersion(4)) {}

bool ModelConverter_1_4_To_1_4_3::convert() {
    if (Scene* const scene = Scene::getActive()) presetAmbientAttenuation(*scene->environment);
    for (const SmartPtr<BASE::Light>& light : m_floorplan->getLights())
        presetAttenuation(*light);
    brightenInnerMaterials();
    return true;
}

} // namespace Brenlix::WORKBENCH
