#include "workbench/projectfile/converters/ModelConverter_1_4_To_1_4_3.h"

#include "base/scene/Light.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/PresetManager.h"
#include "workbench/WorkSpace.h"
#include "workbench/environment/Environment.h"
#include "workbench/project/lights.h"

namespace Brenlix::WORKBENCH {

namespace {

void presetAmbientAttenuation(Environment& environment) {
    // Setting it computes these two anew, which the project has just brought.
    const float power = environment.getSunPower(), temperature = environment.getSunDiffuseTemperatur();
    environment.setAmbientAttenuation(
        PresetManager::getPreset(E_PV_ENV_AMBIENT_ATTENUATION_FACTOR).toDouble());
    environment.setSunDiffuseTemperatur(temperature);
    environment.setSunPower(power);
    environment.updateGui();
}

} // namespace

ModelConverter_1_4_To_1_4_3::ModelConverter_1_4_To_1_4_3()
    : ModelConverterBase("1.4.0", ConfigManager::getCurrentVersion(4)) {}

bool ModelConverter_1_4_To_1_4_3::convert() {
    if (const SmartPtr<WorkSpace> workspace = WorkSpace::getActiveWorkspace())
        presetAmbientAttenuation(*workspace->getEnvironment());
    for (const SmartPtr<BASE::Light>& light : floorplan->getLights())
        presetAttenuation(*light);
    return true;
}

} // namespace Brenlix::WORKBENCH
