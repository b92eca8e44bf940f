#pragma once

#include "globals/options/EnumNames.h"

namespace Brenlix {

/// Sun positions that the user chooses by name.
enum E_DaytimePreset : int {
    E_DP_USER_DEFINED = 0, ///< no position of the list
    E_DP_NIGHT,
    E_DP_SUNRISE,
    E_DP_MORNING,
    E_DP_NOON,
    E_DP_AFTERNOON,
    E_DP_EVENING,
    E_DP_SUNSET
};

/// What the environment and its panel tell each other about sun, sky and ground.
/// The comment names the type of the value that goes with it.
enum E_EnvironmentOption : int {
    E_EO_SUN_ENABLED = 1,         ///< bool
    E_EO_SUN_LATITUDE = 2,        ///< number, degrees above the horizon
    E_EO_SUN_LONGITUDE = 3,       ///< number, degrees of the compass
    E_EO_SUN_TEMPERATURE = 4,     ///< number, kelvin
    E_EO_SUN_POWER = 5,           ///< number, 0 to 1
    E_EO_AMBIENT_ATTENUATION = 6, ///< number
    E_EO_GROUND_VISIBLE = 8,      ///< bool
    E_EO_GROUND_TRANSPARENT = 9,  ///< bool
    E_EO_THEME = 10,              ///< int, the theme's id
    E_EO_FORCE_VISIBLE = 11       ///< bool, the surroundings are always shown
};

} // namespace Brenlix
