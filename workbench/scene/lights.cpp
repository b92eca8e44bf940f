#include "workbench/scene/lights.h"

#include "base/registry/BaseRegistry.h"
#include "base/scene/Light.h"
#include "globals/settings/PresetManager.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/WidgetManager.h"
#include "workbench/toQColor.h"
#include "wrapper/mapping/ForwardMapping.h"

#include <QObject>
#include <algorithm>

namespace Brenlix::WORKBENCH {

namespace {

/// Counts the user's lights only, unlike the number that each light gets by itself.
std::string nameForLamp() {
    const auto isTaken = [](int number) {
        return std::any_of(std::begin(LIGHT_NAMES), std::end(LIGHT_NAMES), [number](const char* name) {
            return !BASE::BaseRegistry::getInstance()->checkName(name + std::to_string(number));
        });
    };
    int number = 1;
    while (isTaken(number))
        ++number;
    return QObject::tr("Licht").toStdString() + std::to_string(number);
}

} // namespace

void presetAttenuation(BASE::Light& light) {
    light.setConstAttenuation(PresetManager::getPreset(E_PV_LIGHT_CONSTANT_ATTENUATION).toFloat());
    light.setLinearAttenuation(PresetManager::getPreset(E_PV_LIGHT_LINEAR_ATTENUATION).toFloat());
    light.setQuadraticAttenuation(PresetManager::getPreset(E_PV_LIGHT_QUADRATIC_ATTENUATION).toFloat());
}

SmartPtr<BASE::Light> createLamp(E_LightType type, const BASE::Vector3& position,
                                 E_IlluminantType illuminant) {
    const std::string name = nameForLamp(); // first: the light takes one, too
    const SmartPtr<BASE::Light> lamp = new BASE::Light;
    lamp->setName(name);
    lamp->setLightType(type);
    lamp->setFilterColor(BASE::Color(), true);
    lamp->setPosition(position);
    presetAttenuation(*lamp);
    lamp->setIlluminant(illuminant);
    return lamp;
}

bool showLight(const Scene& scene, const SmartPtr<BASE::Light>& light) {
    if (!WRAPPER::ForwardMapping::getInstance()->mapAndAddLight(light)) return false;
    if (scene.showsLightMarkers) WidgetManager::getInstance()->createLightWidgets({light});
    return true;
}

bool hideLight(const SmartPtr<BASE::Light>& light) {
    const bool wasLit = WRAPPER::ForwardMapping::getInstance()->removeLight(light->getObjectId());
    const bool wasMarked = WidgetManager::getInstance()->removeLightWidget(light);
    return wasLit || wasMarked;
}

LightOptions listLightOptions(const Scene& scene, const BASE::Light& light) {
    return {
        {E_LO_CREATE, int(light.getLightType())},
        {E_LO_NAME, QString::fromStdString(light.getName())},
        {E_LO_VISIBLE, light.isVisible()},
        {E_LO_CAST_SHADOW, light.getCastShadow()},
        {E_LO_SELECTED, scene.selection.getLight() == &light},
        {E_LO_ILLUMINANT, int(light.getIlluminant())},
        {E_LO_POWER_SCALE, light.getPower()},
        {E_LO_INNER_ANGLE, light.getInnerAngle()},
        {E_LO_OUTER_ANGLE, light.getOuterAngle()},
        {E_LO_LONGITUDE, light.getLongitude()},
        {E_LO_LATITUDE, light.getLatitude()},
        {E_LO_TEMPERATURE, light.getTemperature()},
        {E_LO_FALLOFF, int(light.getFalloff())},
        {E_LO_FILTER_ENABLED, light.getFilterColorEnable()},
        {E_LO_FILTER_COLOR, toQColor(light.getFilterColor())},
    };
}

} // namespace Brenlix::WORKBENCH
