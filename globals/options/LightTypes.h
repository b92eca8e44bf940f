#pragma once

#include "globals/options/EnumNames.h"

#include <QMetaType>

namespace Brenlix {

enum E_LightType : int { DIRECTIONAL = 1, POINT, SPOT, AREA, PROJECTIVE, FIRE }; ///< the last 3 aren't drawn

/// Lamps that the user chooses by name instead of setting temperature and power.
enum E_IlluminantType : int {
    E_IT_USER_DEFINED = 0, ///< no lamp of the list
    E_IT_CANDLE,
    E_IT_BULB_40W,
    E_IT_BULB_60W,
    E_IT_BULB_100W,
    E_IT_BULB_200W,
    E_IT_HALOGEN,
    E_IT_FLUORESCENT,
    E_IT_XENON,
    E_IT_DAYLIGHT
};

// What the lamps of `E_IlluminantType` shine like; the user-defined one has no values.
constexpr int IlluminantTemperatures[] = {-1,   3800, 4000, 4200, 4800,
                                          5400, 5500, 6200, 6504, 6900}; ///< kelvin
constexpr double IlluminantIntensities[] = {-1.0, 0.3, 0.5, 0.6, 0.7, 0.8, 0.9, 1.0, 1.2, 1.4};

/// Stored with a light and in project files; any number may stand there.
enum E_LightFalloffType : int { E_LF_DEFAULT = 1 };

/// What the light panel, the light commands and the workspace tell each other about one light.
/// The comment names the type of the value that goes with it.
enum E_LightOption : int {
    E_LO_NAME = 2,            ///< QString
    E_LO_CREATE = 3,          ///< int, an `E_LightType`: wanted by the panel, or done by a command
    E_LO_VISIBLE = 4,         ///< bool, switched on
    E_LO_CAST_SHADOW = 5,     ///< bool
    E_LO_EDIT = 6,            ///< bool, the lights are shown as objects that can be moved
    E_LO_SELECTED = 7,        ///< bool
    E_LO_CENTER_CAMERA = 8,   ///< nothing
    E_LO_REMOVE = 9,          ///< nothing: wanted by the panel, or done by a command
    E_LO_ILLUMINANT = 10,     ///< int, an `E_IlluminantType`
    E_LO_POWER_SCALE = 11,    ///< number, 0 to 1
    E_LO_INNER_ANGLE = 12,    ///< number, degrees
    E_LO_OUTER_ANGLE = 13,    ///< number, degrees
    E_LO_LONGITUDE = 14,      ///< number, degrees
    E_LO_LATITUDE = 15,       ///< number, degrees
    E_LO_TEMPERATURE = 16,    ///< int, kelvin
    E_LO_FALLOFF = 17,        ///< int, an `E_LightFalloffType`
    E_LO_FILTER_ENABLED = 18, ///< bool
    E_LO_FILTER_COLOR = 19,   ///< QColor
    E_LO_TYPE = 20            ///< int, an `E_LightType`
};

} // namespace Brenlix

Q_DECLARE_METATYPE(Brenlix::E_LightOption)
