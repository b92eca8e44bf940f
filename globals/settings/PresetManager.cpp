#include "globals/settings/PresetManager.h"

#include "globals/Exception.h"
#include "globals/files/DataFileReader.h"
#include "globals/files/PassPhrase.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"

#include <QFile>
#include <QRegularExpression>
#include <cmath>

namespace Brenlix {

namespace {

/// What a value has to keep to.
struct Rule {
    enum { ANYTHING, LOWER_BOUND, UPPER_BOUND, BETWEEN, RANGE, ASPECT_RATIO } kind = ANYTHING;
    E_PresetValue lower{}; ///< presets that it has to keep between
    E_PresetValue upper{};
    double least = 0;
    double most = 0;
};

Rule lowerBound(E_PresetValue upper = {}) {
    return {Rule::LOWER_BOUND, {}, upper};
}
Rule upperBound(E_PresetValue lower = {}) {
    return {Rule::UPPER_BOUND, lower};
}
Rule between(E_PresetValue lower, E_PresetValue upper) {
    return {Rule::BETWEEN, lower, upper};
}
Rule range(double least, double most) {
    return {Rule::RANGE, {}, {}, least, most};
}
Rule aspectRatio() {
    return {Rule::ASPECT_RATIO};
}

struct Preset {
    const char* key;
    QVariant standard; ///< the two without one follow the highest room
    Rule rule{};
};

/// In the order of `E_PresetValue`, from `FIRST` on.
const Preset PRESETS[] = {
    {"min_room_height", 100.0, lowerBound()},
    {"max_room_height", 2000.0, upperBound()},
    {"room_height", 270.0, between(E_PV_MIN_ROOM_HEIGHT, E_PV_MAX_ROOM_HEIGHT)},
    {"min_construction_x", -1500, lowerBound(E_PV_MAX_CONSTRUCTION_X)},
    {"max_construction_x", 1500, upperBound(E_PV_MIN_CONSTRUCTION_X)},
    {"min_construction_y", -1500, lowerBound(E_PV_MAX_CONSTRUCTION_Y)},
    {"max_construction_y", 1500, upperBound(E_PV_MIN_CONSTRUCTION_Y)},
    {"min_wall_length", 5, lowerBound()},
    {"min_wall_strength", 0.2, lowerBound(E_PV_MAX_WALL_STRENGTH)},
    {"max_wall_strength", 100.0, upperBound(E_PV_MIN_WALL_STRENGTH)},
    {"wall_strength", 20.0, between(E_PV_MIN_WALL_STRENGTH, E_PV_MAX_WALL_STRENGTH)},
    {"min_endstrip_height", 1.0, lowerBound(E_PV_MAX_ENDSTRIP_HEIGHT)},
    {"max_endstrip_height", 50.0, upperBound(E_PV_MIN_ENDSTRIP_HEIGHT)},
    {"endstrip_height", 15.0, between(E_PV_MIN_ENDSTRIP_HEIGHT, E_PV_MAX_ENDSTRIP_HEIGHT)},
    {"min_endstrip_strength", 0.1, lowerBound(E_PV_MAX_ENDSTRIP_STRENGTH)},
    {"max_endstrip_strength", 50.0, upperBound(E_PV_MIN_ENDSTRIP_STRENGTH)},
    {"endstrip_strength", 1.0, between(E_PV_MIN_ENDSTRIP_STRENGTH, E_PV_MAX_ENDSTRIP_STRENGTH)},
    {"show_endstrips", true},
    {"show_top_planes", true},
    {"min_cube_x", -2000.0, lowerBound(E_PV_MAX_CUBE_X)},
    {"max_cube_x", 2000.0, upperBound(E_PV_MIN_CUBE_X)},
    {"min_cube_y", 7.0, lowerBound(E_PV_MAX_CUBE_Y)},
    {"max_cube_y", {}, upperBound(E_PV_MIN_CUBE_Y)},
    {"min_cube_z", -2000.0, lowerBound(E_PV_MAX_CUBE_Z)},
    {"max_cube_z", 2000.0, upperBound(E_PV_MIN_CUBE_Z)},
    {"pers_mouse_sensity", 0.1, range(0.01, 2)},
    {"pers_wheel_sensity", 0.1, range(0.01, 2)},
    {"pers_moving_step", 5.0, range(0.01, 1000)},
    {"pers_moving_timer_period", 25.0, range(1, 1000000)},
    {"pers_turning_step", 1.0, range(0.01, 1000)},
    {"pers_turning_timer_period", 25.0, range(1, 1000000)},
    {"flight_mouse_sensity", 0.1, range(0.01, 2)},
    {"flight_wheel_sensity", 0.1, range(0.01, 2)},
    {"flight_moving_step", 5.0, range(0.01, 1000)},
    {"flight_moving_timer_period", 25.0, range(1, 1000000)},
    {"flight_turning_step", 1.0, range(0.01, 1000)},
    {"flight_turning_timer_period", 25.0, range(1, 1000000)},
    {"sat_mouse_sensity", 0.1, range(0.01, 2)},
    {"sat_wheel_sensity", 0.1, range(0.01, 2)},
    {"sat_moving_step", 5.0, range(0.01, 1000)},
    {"sat_moving_timer_period", 25.0, range(1, 1000000)},
    {"sat_turning_step", 1.0, range(0.01, 1000)},
    {"sat_turning_timer_period", 25.0, range(1, 1000000)},
    {"sat_magnify_wheel_step", 0.005, range(0, 1)},
    {"sat_magnify_key_step", 0.5, range(0, 1)},
    {"sat_magnify_wheel_rapid_factor", 4.5, range(1, 10)},
    {"sat_magnify_key_rapid_factor", 3.0, range(1, 10)},
    {"pers_nav_x", -550.0, between(E_PV_MIN_CUBE_X, E_PV_MAX_CUBE_X)},
    {"pers_nav_y", 170.0, between(E_PV_MIN_CUBE_Y, E_PV_MAX_CUBE_Y)},
    {"pers_nav_z", -550.0, between(E_PV_MIN_CUBE_Z, E_PV_MAX_CUBE_Z)},
    {"pers_nav_pitch", 5.0},
    {"pers_nav_yaw", 135.0},
    {"pers_nav_locked", false},
    {"pers_nav_fov_min", 20.0},
    {"pers_nav_fov_max", 120.0},
    {"pers_nav_fov", 45.0, between(E_PV_PERS_NAV_FOV_MIN, E_PV_PERS_NAV_FOV_MAX)},
    {"flight_nav_x", -550.0, between(E_PV_MIN_CUBE_X, E_PV_MAX_CUBE_X)},
    {"flight_nav_y", 550.0, between(E_PV_MIN_CUBE_Y, E_PV_MAX_CUBE_Y)},
    {"flight_nav_z", -550.0, between(E_PV_MIN_CUBE_Z, E_PV_MAX_CUBE_Z)},
    {"flight_nav_pitch", 5.0, range(-90, 90)},
    {"flight_nav_yaw", 135.0},
    {"flight_nav_locked", false},
    {"flight_nav_fov_min", 20.0},
    {"flight_nav_fov_max", 120.0},
    {"flight_nav_fov", 45.0, between(E_PV_FLIGHT_NAV_FOV_MIN, E_PV_FLIGHT_NAV_FOV_MAX)},
    {"sat_nav_x", 0.0, between(E_PV_MIN_CUBE_X, E_PV_MAX_CUBE_X)},
    {"sat_nav_y", {}, between(E_PV_MIN_CUBE_Y, E_PV_MAX_CUBE_Y)},
    {"sat_nav_z", 0.0, between(E_PV_MIN_CUBE_Z, E_PV_MAX_CUBE_Z)},
    {"sat_nav_pitch", 0.0, range(-90, 90)},
    {"sat_nav_yaw", 0.0},
    {"sat_nav_locked", false},
    {"sat_nav_width_min", 10.0},
    {"sat_nav_width_max", 10000.0},
    {"sat_nav_width", 1100.0, between(E_PV_SAT_NAV_WIDTH_MIN, E_PV_SAT_NAV_WIDTH_MAX)},
    {"sat_nav_height_min", 10.0},
    {"sat_nav_height_max", 10000.0},
    {"sat_nav_height", 1100.0, between(E_PV_SAT_NAV_HEIGHT_MIN, E_PV_SAT_NAV_HEIGHT_MAX)},
    {"default_floor_material_id", 492},
    {"default_wall_material_id", 491},
    {"default_outer_wall_material_id", 418},
    {"default_ceiling_material_id", 302},
    {"default_top_wall_material_id", 253},
    {"preview_image_aspect_ratio", "4:3", aspectRatio()},
    {"preview_image_minimum_width", 0},
    {"preview_image_minimum_height", 0},
    {"screenshot_aspect_ratio", "4:3", aspectRatio()},
    {"screenshot_minimum_width", 0},
    {"screenshot_minimum_height", 0},
    {"env_min_sun_diffuse_temperatur", 6504.0, lowerBound(E_PV_ENV_MAX_SUN_DIFFUSE_TEMPERATUR)},
    {"env_max_sun_diffuse_temperatur", 7000.0, upperBound(E_PV_ENV_MIN_SUN_DIFFUSE_TEMPERATUR)},
    {"env_min_sun_specular_temperatur", 6000.0f, lowerBound(E_PV_ENV_MAX_SUN_SPECULAR_TEMPERATUR)},
    {"env_max_sun_specular_temperatur", 6504.0f, upperBound(E_PV_ENV_MIN_SUN_SPECULAR_TEMPERATUR)},
    {"env_min_sun_gui_temperatur", 4504.0f, lowerBound(E_PV_ENV_MAX_SUN_GUI_TEMPERATUR)},
    {"env_max_sun_gui_temperatur", 8504.0f, upperBound(E_PV_ENV_MIN_SUN_GUI_TEMPERATUR)},
    {"env_min_ambient_attenuation_factor", 0, lowerBound(E_PV_ENV_MAX_AMBIENT_ATTENUATION_FACTOR)},
    {"env_max_ambient_attenuation_factor", 1, upperBound(E_PV_ENV_MIN_AMBIENT_ATTENUATION_FACTOR)},
    {"env_ambient_attenuation_factor", 1.0 / 3,
     between(E_PV_ENV_MIN_AMBIENT_ATTENUATION_FACTOR, E_PV_ENV_MAX_AMBIENT_ATTENUATION_FACTOR)},
    {"light_constant_attenuation", 0.5f},
    {"light_linear_attenuation", 0.0022f},
    {"light_quadratic_attenuation", 0.000021f},
    {"render_center_point", false},
    {"render_centroid_point", false},
    {"render_object_bounds", false},
    {"obj_export_use_texture_subfolder", true},
    {"obj_export_write_single_file", false},
};
constexpr int FIRST = E_PV_MIN_ROOM_HEIGHT;

constexpr float HEADROOM = 50; ///< from the highest room to the highest camera

} // namespace

PresetManager* PresetManager::s_instance = nullptr;

PresetManager* PresetManager::getInstance() {
    if (!s_instance) s_instance = new PresetManager;
    return s_instance;
}

PresetManager::PresetManager() {
    init();
}

PresetManager::~PresetManager() {
    if (s_instance == this) s_instance = nullptr;
}

const QVariant& PresetManager::getPreset(const E_PresetValue& value) {
    const auto& values = getInstance()->m_values;
    const auto found = values.find(value);
    return found != values.end() ? *found : *values.find(E_PV_NONE);
}

bool PresetManager::hasPreset(const E_PresetValue& value) {
    return getInstance()->m_values.contains(value);
}

E_PresetValue PresetManager::getKey(const QString& key) const {
    return m_names.key(key.toLower(), E_PresetValue());
}

void PresetManager::init() {
    if (s_instance) return;
    fillNameMap();
    setInitialPresets();

    const QString path = ConfigManager::getPath(E_PT_APPLICATION) + "presets.dat";
    const auto fail = [](E_ExceptionType type, const QString& description) {
        throw Exception(type, description.toStdString(), true);
    };
    if (!QFile::exists(path)) fail(E_ET_MISSING_DATA, QString("File %1 is missing").arg(path));
    const DataFileReader reader(path, passPhrase(PassPhrase::PRESETS));
    if (reader.isArchiv())
        fail(E_ET_FATAL, QString("File %1 is an archive but single file was expected").arg(path));

    const QByteArray content = reader.getFileContent();
    if (content.isNull()) fail(E_ET_FATAL, QString("File %1 is damaged").arg(path));

    for (const QString& line : QString::fromUtf8(content).split('\n')) {
        const QString entry = line.trimmed();
        if (entry.isEmpty() || entry.startsWith('#')) continue;
        const QStringList parts = entry.split('=');
        if (parts.size() != 2)
            fail(E_ET_FATAL, QString("The preset entry %1 is invalid (The token '=' is handled as separator "
                                     "and not valid as part of key or value)")
                                 .arg(line));
        setPreset(parts[0], parts[1]);
    }
}

void PresetManager::fillNameMap() {
    int value = FIRST;
    for (const Preset& preset : PRESETS)
        m_names[E_PresetValue(value++)] = preset.key;
}

void PresetManager::setInitialPresets() {
    setValue(E_PV_NONE, {});
    int value = FIRST;
    for (const Preset& preset : PRESETS) {
        if (preset.standard.isValid()) setPreset(E_PresetValue(value), preset.standard);
        ++value;
    }
}

void PresetManager::setPreset(const QString& key, const QVariant& given) {
    const E_PresetValue value = getKey(key);
    if (!value)
        throw Exception(E_ET_FATAL, QString("The preset key %1 is invalid").arg(key).toStdString(), true);
    setPreset(value, given);
}

void PresetManager::setPreset(const E_PresetValue& value, const QVariant& given) {
    if (!std::isfinite(given.toDouble())) return; // "nan" and "inf" are numbers to Qt
    const bool isAboveRooms = value == E_PV_MAX_CUBE_Y || value == E_PV_SAT_NAV_Y;
    const float highestRoom = m_values.value(E_PV_MAX_ROOM_HEIGHT).toFloat();
    if (isAboveRooms && given.toFloat() < highestRoom + HEADROOM) return;

    const Rule& rule = PRESETS[value - FIRST].rule;
    switch (rule.kind) {
    case Rule::ANYTHING:
        return setValue(value, given);
    case Rule::BETWEEN:
        return setValue(value, given, rule.lower, rule.upper);
    case Rule::RANGE:
        return setValue(value, given, rule.least, rule.most);
    case Rule::ASPECT_RATIO:
        return setAspectRatio(value, given.toString());
    case Rule::LOWER_BOUND:
        setMinBound(value, given, rule.upper);
        break;
    case Rule::UPPER_BOUND:
        setMaxBound(value, given, rule.lower);
        break;
    }

    if (value == E_PV_MAX_ROOM_HEIGHT)
        for (const E_PresetValue high : {E_PV_MAX_CUBE_Y, E_PV_SAT_NAV_Y})
            if (!m_values.contains(high) || given.toFloat() > m_values[high].toFloat() + HEADROOM)
                setValue(high, given.toFloat() + HEADROOM);

    // The cameras follow the cube that they have to stay in. Other values keep what they have.
    if (value < E_PV_MIN_CUBE_X || value > E_PV_MAX_CUBE_Z) return;
    for (int i = 0; i < int(std::size(PRESETS)); ++i) {
        const auto inside = E_PresetValue(FIRST + i);
        if (PRESETS[i].rule.kind == Rule::BETWEEN &&
            (PRESETS[i].rule.lower == value || PRESETS[i].rule.upper == value))
            setPreset(inside, m_values.value(inside, given));
    }
}

void PresetManager::setMinBound(E_PresetValue value, const QVariant& given, E_PresetValue partner,
                                E_PresetValue secondPartner) {
    if (!m_values.contains(value) || given.toDouble() > m_values[value].toDouble()) setValue(value, given);
    for (const E_PresetValue upper : {partner, secondPartner})
        if (m_values.contains(upper) && m_values[upper].toDouble() < given.toDouble()) setValue(upper, given);
}

void PresetManager::setMaxBound(E_PresetValue value, const QVariant& given, E_PresetValue partner,
                                E_PresetValue secondPartner) {
    if (!m_values.contains(value) || given.toDouble() < m_values[value].toDouble()) setValue(value, given);
    for (const E_PresetValue lower : {partner, secondPartner})
        if (m_values.contains(lower) && m_values[lower].toDouble() > given.toDouble()) setValue(lower, given);
}

void PresetManager::setValue(E_PresetValue value, const QVariant& given) {
    m_values[value] = given;
}

void PresetManager::setValue(E_PresetValue value, const QVariant& given, E_PresetValue lower,
                             E_PresetValue upper) {
    QVariant kept = given;
    if (m_values.contains(lower) && m_values[lower].toDouble() > given.toDouble()) kept = m_values[lower];
    if (m_values.contains(upper) && m_values[upper].toDouble() < given.toDouble()) kept = m_values[upper];
    setValue(value, kept);
}

void PresetManager::setValue(E_PresetValue value, const QVariant& given, double lower, double upper) {
    const double number = given.toDouble();
    setValue(value, number < lower ? lower : number > upper ? upper : given);
}

void PresetManager::setAspectRatio(E_PresetValue value, const QString& text) {
    const bool mayBeTheScreens = value == E_PV_SCREENSHOT_ASPECT_RATIO;
    if (mayBeTheScreens && text == "0") return setValue(value, 0.0f);

    const auto ratio = QRegularExpression("^(\\d{1,3}):(\\d{1,3})$").match(text);
    if (ratio.hasMatch() && ratio.captured(2).toInt() != 0)
        return setValue(value, ratio.captured(1).toFloat() / ratio.captured(2).toFloat());

    QString warning = "Preset value: " + text + " for Preset: " + m_names[value] +
                      " has the wrong format. Please use <max 3 digit number>:<max 3 digit number>";
    if (mayBeTheScreens) warning += " to specify a aspect ratio or 0 to take the current screen aspect ratio";
    logWarning(warning);
}

} // namespace Brenlix
