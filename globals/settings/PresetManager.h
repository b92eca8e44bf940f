#pragma once

#include <QMap>
#include <QString>
#include <QVariant>

namespace Brenlix {

/// The tunable values of the program. Lengths are in cm, angles in degrees, periods of timers in ms.
enum E_PresetValue : int {
    E_PV_NONE = 1, ///< an invalid value, which answers for everything unknown

    // floor plan
    E_PV_MIN_ROOM_HEIGHT = 2,
    E_PV_MAX_ROOM_HEIGHT = 3,
    E_PV_ROOM_HEIGHT = 4,
    E_PV_MIN_CONSTRUCTION_X = 5,
    E_PV_MAX_CONSTRUCTION_X = 6,
    E_PV_MIN_CONSTRUCTION_Y = 7,
    E_PV_MAX_CONSTRUCTION_Y = 8,
    E_PV_MIN_WALL_LENGTH = 9,
    E_PV_MIN_WALL_STRENGTH = 10,
    E_PV_MAX_WALL_STRENGTH = 11,
    E_PV_WALL_STRENGTH = 12,
    E_PV_MIN_ENDSTRIP_HEIGHT = 13,
    E_PV_MAX_ENDSTRIP_HEIGHT = 14,
    E_PV_ENDSTRIP_HEIGHT = 15,
    E_PV_MIN_ENDSTRIP_STRENGTH = 16,
    E_PV_MAX_ENDSTRIP_STRENGTH = 17,
    E_PV_ENDSTRIP_STRENGTH = 18,
    E_PV_SHOW_ENDSTRIPS = 19,
    E_PV_SHOW_TOP_PLANES = 20,

    // where the camera may be, and how it moves in the three ways to navigate: walk, flight, satellite
    E_PV_MIN_CUBE_X = 21,
    E_PV_MAX_CUBE_X = 22,
    E_PV_MIN_CUBE_Y = 23,
    E_PV_MAX_CUBE_Y = 24,
    E_PV_MIN_CUBE_Z = 25,
    E_PV_MAX_CUBE_Z = 26,
    E_PV_PERS_MOUSE_SENSITY = 27,
    E_PV_PERS_WHEEL_SENSITY = 28,
    E_PV_PERS_MOVING_STEP = 29,
    E_PV_PERS_MOVING_TIMER_PERIOD = 30,
    E_PV_PERS_TURNING_STEP = 31,
    E_PV_PERS_TURNING_TIMER_PERIOD = 32,
    E_PV_FLIGHT_MOUSE_SENSITY = 33,
    E_PV_FLIGHT_WHEEL_SENSITY = 34,
    E_PV_FLIGHT_MOVING_STEP = 35,
    E_PV_FLIGHT_MOVING_TIMER_PERIOD = 36,
    E_PV_FLIGHT_TURNING_STEP = 37,
    E_PV_FLIGHT_TURNING_TIMER_PERIOD = 38,
    E_PV_SAT_MOUSE_SENSITY = 39,
    E_PV_SAT_WHEEL_SENSITY = 40,
    E_PV_SAT_MOVING_STEP = 41,
    E_PV_SAT_MOVING_TIMER_PERIOD = 42,
    E_PV_SAT_TURNING_STEP = 43,
    E_PV_SAT_TURNING_TIMER_PERIOD = 44,
    E_PV_SAT_MAGNIFY_WHEEL_STEP = 45,
    E_PV_SAT_MAGNIFY_KEY_STEP = 46,
    E_PV_SAT_MAGNIFY_WHEEL_RAPID_FACTOR = 47,
    E_PV_SAT_MAGNIFY_KEY_RAPID_FACTOR = 48,
    E_PV_PERS_NAV_X = 49,
    E_PV_PERS_NAV_Y = 50,
    E_PV_PERS_NAV_Z = 51,
    E_PV_PERS_NAV_PITCH = 52,
    E_PV_PERS_NAV_YAW = 53,
    E_PV_PERS_NAV_LOCKED = 54,
    E_PV_PERS_NAV_FOV_MIN = 55,
    E_PV_PERS_NAV_FOV_MAX = 56,
    E_PV_PERS_NAV_FOV = 57,
    E_PV_FLIGHT_NAV_X = 58,
    E_PV_FLIGHT_NAV_Y = 59,
    E_PV_FLIGHT_NAV_Z = 60,
    E_PV_FLIGHT_NAV_PITCH = 61,
    E_PV_FLIGHT_NAV_YAW = 62,
    E_PV_FLIGHT_NAV_LOCKED = 63,
    E_PV_FLIGHT_NAV_FOV_MIN = 64,
    E_PV_FLIGHT_NAV_FOV_MAX = 65,
    E_PV_FLIGHT_NAV_FOV = 66,
    E_PV_SAT_NAV_X = 67,
    E_PV_SAT_NAV_Y = 68,
    E_PV_SAT_NAV_Z = 69,
    E_PV_SAT_NAV_PITCH = 70,
    E_PV_SAT_NAV_YAW = 71,
    E_PV_SAT_NAV_LOCKED = 72,
    E_PV_SAT_NAV_WIDTH_MIN = 73,
    E_PV_SAT_NAV_WIDTH_MAX = 74,
    E_PV_SAT_NAV_WIDTH = 75,
    E_PV_SAT_NAV_HEIGHT_MIN = 76,
    E_PV_SAT_NAV_HEIGHT_MAX = 77,
    E_PV_SAT_NAV_HEIGHT = 78,

    // what new parts of a building look like: ids of the catalogue
    E_PV_DEFAULT_FLOOR_MATERIAL_ID = 79,
    E_PV_DEFAULT_WALL_MATERIAL_ID = 80,
    E_PV_DEFAULT_OUTER_WALL_MATERIAL_ID = 81,
    E_PV_DEFAULT_CEILING_MATERIAL_ID = 82,
    E_PV_DEFAULT_TOP_WALL_MATERIAL_ID = 83,

    // pictures; a smallest size of 0 is none, a screenshot ratio of 0 takes the screen's
    E_PV_PREVIEW_IMAGE_ASPECT_RATIO = 84,
    E_PV_PREVIEW_IMAGE_MINIMUM_WIDTH = 85,
    E_PV_PREVIEW_IMAGE_MINIMUM_HEIGHT = 86,
    E_PV_SCREENSHOT_ASPECT_RATIO = 87,
    E_PV_SCREENSHOT_MINIMUM_WIDTH = 88,
    E_PV_SCREENSHOT_MINIMUM_HEIGHT = 89,

    // light; temperatures in kelvin
    E_PV_ENV_MIN_SUN_DIFFUSE_TEMPERATUR = 90,
    E_PV_ENV_MAX_SUN_DIFFUSE_TEMPERATUR = 91,
    E_PV_ENV_MIN_SUN_SPECULAR_TEMPERATUR = 92,
    E_PV_ENV_MAX_SUN_SPECULAR_TEMPERATUR = 93,
    E_PV_ENV_MIN_SUN_GUI_TEMPERATUR = 94,
    E_PV_ENV_MAX_SUN_GUI_TEMPERATUR = 95,
    E_PV_ENV_MIN_AMBIENT_ATTENUATION_FACTOR = 96,
    E_PV_ENV_MAX_AMBIENT_ATTENUATION_FACTOR = 97,
    E_PV_ENV_AMBIENT_ATTENUATION_FACTOR = 98,
    E_PV_LIGHT_CONSTANT_ATTENUATION = 99,
    E_PV_LIGHT_LINEAR_ATTENUATION = 100,
    E_PV_LIGHT_QUADRATIC_ATTENUATION = 101,

    // marks in the map of object ids
    E_PV_RENDER_CENTER_POINT = 102,
    E_PV_RENDER_CENTROID_POINT = 103,
    E_PV_RENDER_OBJECT_BOUNDS = 104,

    // export
    E_PV_OBJ_EXPORT_USE_TEXTURE_SUBFOLDER = 105,
    E_PV_OBJ_EXPORT_WRITE_SINGLE_FILE = 106
};

/// Holds the presets: the built-in ones, changed by the file "presets.dat" beside the program.
///
/// They are loaded by the first call, which throws an `Exception` when the file is missing or wrong, and
/// never change afterwards, so any thread may read them then. What comes from the file is text.
class PresetManager {
public:
    static PresetManager* getInstance();
    PresetManager(const PresetManager&) = default;
    PresetManager& operator=(const PresetManager&) = default;
    ~PresetManager();

    static const QVariant& getPreset(const E_PresetValue& value); ///< invalid when there is none
    static bool hasPreset(const E_PresetValue& value);

    /// In any letter case; 0 for an unknown key.
    E_PresetValue getKey(const QString& key) const;

protected:
    PresetManager();

    void init();
    void fillNameMap();
    void setInitialPresets();

    /// Keeps bounds and what lies between them consistent. A lower bound can only be raised and an upper
    /// one lowered; the bound at the other end gives way.
    void setPreset(const E_PresetValue& value, const QVariant& given);
    void setPreset(const QString& key, const QVariant& given);

    /// The partners are the bounds at the other end.
    void setMinBound(E_PresetValue value, const QVariant& given, E_PresetValue partner = {},
                     E_PresetValue secondPartner = {});
    void setMaxBound(E_PresetValue value, const QVariant& given, E_PresetValue partner = {},
                     E_PresetValue secondPartner = {});

    void setValue(E_PresetValue value, const QVariant& given);
    void setValue(E_PresetValue value, const QVariant& given, E_PresetValue lower, E_PresetValue upper);
    void setValue(E_PresetValue value, const QVariant& given, double lower, double upper);

private:
    void setAspectRatio(E_PresetValue value, const QString& text);

    static PresetManager* s_instance;

    QMap<E_PresetValue, QVariant> m_values;
    QMap<E_PresetValue, QString> m_names;
};

} // namespace Brenlix
