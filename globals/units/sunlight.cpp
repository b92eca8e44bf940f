#include "globals/units/sunlight.h"

#include "globals/settings/PresetManager.h"

#include <algorithm>

namespace Brenlix {

namespace {

/// How far the sun has risen between two elevations: from 0 to 1.
double risen(double elevation, double low, double high) {
    return (std::clamp(elevation, low, high) - low) / (high - low);
}

double blendPresets(E_PresetValue atNight, E_PresetValue byDay, double elevation) {
    return blendByDaylight(PresetManager::getPreset(atNight).toDouble(),
                           PresetManager::getPreset(byDay).toDouble(), elevation);
}

} // namespace

double blendByDaylight(double atNight, double byDay, double elevation) {
    constexpr double NIGHT_ELEVATION = -10, DAY_ELEVATION = 35;
    return atNight + (byDay - atNight) * risen(elevation, NIGHT_ELEVATION, DAY_ELEVATION);
}

double sunPowerAt(double elevation) {
    constexpr double TWILIGHT = 20; // degrees on each side of the horizon
    return risen(elevation, -TWILIGHT, TWILIGHT);
}

double sunDiffuseTemperatureAt(double elevation) {
    return blendPresets(E_PV_ENV_MAX_SUN_DIFFUSE_TEMPERATUR, E_PV_ENV_MIN_SUN_DIFFUSE_TEMPERATUR, elevation);
}

double sunSpecularTemperatureAt(double elevation) {
    return blendPresets(E_PV_ENV_MIN_SUN_SPECULAR_TEMPERATUR, E_PV_ENV_MAX_SUN_SPECULAR_TEMPERATUR,
                        elevation);
}

} // namespace Brenlix
