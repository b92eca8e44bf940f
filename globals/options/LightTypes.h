#pragma once

#include "globals/options/EnumNames.h"

#include <QMetaType>
#include <array>
#include <iterator>

namespace Brenlix {

enum E_LightType : int { DIRECTIONAL = 1, POINT, SPOT, AREA, PROJECTIVE, FIRE }; ///< the last 3 aren't drawn

/// With a number, what a light is called until somebody names it. It keeps that name when the program changes
/// its language, and takes it along in the project.
constexpr const char* LIGHT_NAMES[] = {"Licht", "Light"};

/// Lamps that the user chooses by name instead of setting temperature and power.
///
/// Their numbers stand in project files, so a new lamp comes last. Its line in `ILLUMINANTS` and the English
/// of its name are all else it needs.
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
    E_IT_DAYLIGHT,
    E_IT_END ///< none, but how many there are
};

struct Illuminant {
    E_IlluminantType type;
    const char* name; ///< for the user, once it is translated
    int temperature;  ///< kelvin, 1500 to 8000
    double intensity; ///< 1 lights a room as strongly as colours go
};

constexpr Illuminant ILLUMINANTS[] = {
    {E_IT_USER_DEFINED, QT_TRANSLATE_NOOP("QObject", "Benutzerdefiniert"), -1, -1.0},
    {E_IT_CANDLE, QT_TRANSLATE_NOOP("QObject", "Kerze"), 3800, 0.3},
    {E_IT_BULB_40W, QT_TRANSLATE_NOOP("QObject", "Glühlampe 40W"), 4000, 0.5},
    {E_IT_BULB_60W, QT_TRANSLATE_NOOP("QObject", "Glühlampe 60W"), 4200, 0.6},
    {E_IT_BULB_100W, QT_TRANSLATE_NOOP("QObject", "Glühlampe 100W"), 4800, 0.7},
    {E_IT_BULB_200W, QT_TRANSLATE_NOOP("QObject", "Glühlampe 200W"), 5400, 0.8},
    {E_IT_HALOGEN, QT_TRANSLATE_NOOP("QObject", "Halogen Lampe"), 5500, 0.9},
    {E_IT_FLUORESCENT, QT_TRANSLATE_NOOP("QObject", "Leuchtstoffröhre"), 6200, 1.0},
    {E_IT_XENON, QT_TRANSLATE_NOOP("QObject", "Xenonlampe"), 6504, 1.2},
    {E_IT_DAYLIGHT, QT_TRANSLATE_NOOP("QObject", "Tageslichtlampe"), 6900, 1.4},
};

/// One column of the table, by `E_IlluminantType`. Doesn't compile while a lamp has no line.
template<class Value>
constexpr std::array<Value, E_IT_END> columnOfIlluminants(Value Illuminant::*column) {
    static_assert(std::size(ILLUMINANTS) == E_IT_END);
    std::array<Value, E_IT_END> values{};
    for (const Illuminant& lamp : ILLUMINANTS)
        values[lamp.type] = lamp.*column;
    return values;
}
constexpr auto IlluminantTemperatures = columnOfIlluminants(&Illuminant::temperature);
constexpr auto IlluminantIntensities = columnOfIlluminants(&Illuminant::intensity);

/// Whether the number, which may come from a file, is a lamp of the list.
constexpr bool isLamp(int illuminant) {
    return illuminant > E_IT_USER_DEFINED && illuminant < E_IT_END;
}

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
