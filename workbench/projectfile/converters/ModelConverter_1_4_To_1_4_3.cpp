#include "workbench/projectfile/converters/ModelConverter_1_4_To_1_4_3.h"

#include "base/scene/Light.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/PresetManager.h"
#include "workbench/environment/Environment.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/lights.h"

namespace Brenlix::WORKBENCH {

namespace {

void presetAmbientAttenuation(Environment& environment) {
    environment.setAmbientAttenuation(
        PresetManager::getPreset(E_PV_ENV_AMBIENT_ATTENUATION_FACTOR).toDouble());
    environment.updateGui();
}

} // namespace

ModelConverter_1_4_To_1_4_3::ModelConverter_1_4_To_1_4_3()
    : ModelConverterBase("1.4.0", ConfigManager::getCurrentVersion(4)) {}

bool ModelConverter_1_4_To_1_4_3::convert() {
    if (Scene* const scene = Scene::getActive()) presetAmbientAttenuation(*scene->environment);
    for (const SmartPtr<BASE::Light>& light : m_floorplan->getLights())
        presetAttenuation(*light);
    return true;
}

} // namespace Brenlix::WORKBENCH
