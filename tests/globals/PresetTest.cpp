#include "globals/Exception.h"
#include "globals/files/DataFileCreator.h"
#include "globals/files/PassPhrase.h"
#include "globals/logging/Log.h"
#include "globals/logging/LogManager.h"
#include "globals/settings/PresetManager.h"

#include <QCoreApplication>
#include <QDir>
#include <QProcess>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Brenlix;
using testing::HasSubstr;

namespace {

struct Access : PresetManager {
    using PresetManager::setPreset;
};

/// As if the line stood in the file.
void set(const QString& line) {
    void (PresetManager::*const setPreset)(const QString&, const QVariant&) = &Access::setPreset;
    (PresetManager::getInstance()->*setPreset)(line.section('=', 0, 0), line.section('=', 1));
}

double number(const QString& key) {
    const E_PresetValue value = PresetManager::getInstance()->getKey(key);
    EXPECT_TRUE(PresetManager::hasPreset(value)) << key.toStdString();
    return PresetManager::getPreset(value).toDouble();
}

} // namespace

TEST(Presets, HaveTheirBuiltInValues) {
    const std::pair<const char*, QVariant> cases[] = {
        {"room_height", 270.0},
        {"max_cube_y", 2050.0f},
        {"sat_nav_y", 2050.0f},
        {"pers_nav_x", -550.0},
        {"pers_nav_y", 170.0},
        {"preview_image_aspect_ratio", 4.0f / 3.0f},
        {"min_construction_x", -1500},
        {"show_endstrips", true},
        {"env_min_sun_diffuse_temperatur", 6504.0},
        {"default_floor_material_id", 492},
    };
    for (const auto& [key, value] : cases)
        EXPECT_EQ(PresetManager::getPreset(PresetManager::getInstance()->getKey(key)), value) << key;

    for (int value = 1; value <= 106; ++value)
        EXPECT_TRUE(PresetManager::hasPreset(E_PresetValue(value))) << value;
    for (const int value : {-1, 0, 107}) {
        EXPECT_FALSE(PresetManager::hasPreset(E_PresetValue(value)));
        EXPECT_EQ(&PresetManager::getPreset(E_PresetValue(value)), &PresetManager::getPreset(E_PV_NONE));
    }
    EXPECT_FALSE(PresetManager::getPreset(E_PV_NONE).isValid());
    EXPECT_EQ(PresetManager::getInstance()->getKey("OBJ_export_write_single_file"), 106);
    EXPECT_EQ(PresetManager::getInstance()->getKey("room_height "), 0);
}

TEST(Presets, ActOnEachOther) {
    const struct {
        const char* line;
        std::vector<std::pair<const char*, double>> results;
    } steps[] = {
        // bounds only get closer, and push each other
        {"min_wall_strength=0.1", {{"min_wall_strength", 0.2}}},
        {"min_wall_strength=50", {{"min_wall_strength", 50}, {"wall_strength", 20}}},
        {"min_wall_strength=150", {{"max_wall_strength", 150}}},
        {"max_wall_strength=120", {{"max_wall_strength", 120}, {"min_wall_strength", 120}}},
        {"env_min_sun_specular_temperatur=7000", {{"env_max_sun_specular_temperatur", 7000}}},
        // what lies between them
        {"room_height=", {{"room_height", 100}}},
        {"ROOM_HEIGHT=300", {{"room_height", 300}}},
        {"room_height=nan", {{"room_height", 300}}},
        {"max_room_height=-inf", {{"max_room_height", 2000}, {"room_height", 300}}},
        {"env_ambient_attenuation_factor=2", {{"env_ambient_attenuation_factor", 1}}},
        {"pers_nav_fov=200", {{"pers_nav_fov", 120}}},
        {"flight_nav_pitch=-100", {{"flight_nav_pitch", -90}}},
        {"pers_moving_timer_period=0", {{"pers_moving_timer_period", 1}}},
        // the cube takes the cameras along
        {"min_cube_x=-100", {{"pers_nav_x", -100}, {"flight_nav_x", -100}, {"sat_nav_x", 0}}},
        {"max_cube_z=-600", {{"pers_nav_z", -600}, {"sat_nav_z", -600}}},
        // and stays above the highest room
        {"max_cube_y=2040", {{"max_cube_y", 2050}}},
        {"max_room_height=3000", {{"max_room_height", 2000}, {"max_cube_y", 3050}, {"sat_nav_y", 3050}}},
        {"max_cube_y=2500", {{"max_cube_y", 2500}, {"sat_nav_y", 2500}, {"flight_nav_y", 550}}},
        {"max_room_height=200", {{"max_room_height", 200}, {"room_height", 300}, {"max_cube_y", 2500}}},
        // ratios
        {"screenshot_aspect_ratio=16:9", {{"screenshot_aspect_ratio", 16.0f / 9.0f}}},
        {"screenshot_aspect_ratio=4:0", {{"screenshot_aspect_ratio", 16.0f / 9.0f}}},
        {"screenshot_aspect_ratio=0", {{"screenshot_aspect_ratio", 0}}},
        {"preview_image_aspect_ratio=1600:900", {{"preview_image_aspect_ratio", 4.0f / 3.0f}}},
        {"preview_image_aspect_ratio=0", {{"preview_image_aspect_ratio", 4.0f / 3.0f}}},
    };
    for (const auto& step : steps) {
        set(step.line);
        for (const auto& [key, result] : step.results)
            EXPECT_EQ(number(key), result) << key << " after " << step.line;
    }
}

TEST(Presets, WarnAboutAMalformedRatio) {
    Log log("presets", true);
    LogManager::getInstance()->setActiveLog(&log);
    set("preview_image_aspect_ratio=1600:900");
    ASSERT_EQ(log.getNumEntries(), 1u);
    EXPECT_EQ(log.getEntry(0)->getLevel(), E_LL_WARNING);
    EXPECT_EQ(
        log.getEntry(0)->getMessage(),
        "Preset value: 1600:900 for Preset: preview_image_aspect_ratio has the wrong format. Please use "
        "<max 3 digit number>:<max 3 digit number>");
}

TEST(Presets, CopiesLeaveTheOriginalInPlace) {
    const PresetManager* const original = PresetManager::getInstance();
    { const PresetManager copy(*original); }
    EXPECT_EQ(PresetManager::getInstance(), original);
}

TEST(Presets, ComeFromTheFileBesideTheProgram) {
    if (qEnvironmentVariableIsSet("PRINT_PRESETS")) {
        try {
            std::cerr << number("room_height") << std::endl;
        } catch (const Exception& exception) {
            EXPECT_TRUE(exception.exitApp());
            std::cerr << exception.getExceptionType() << ' ' << exception.getDescription() << std::endl;
        }
        return;
    }

    // A copy of this program in a folder of its own.
    const QDir programs = QCoreApplication::applicationDirPath();
    ASSERT_TRUE(QFile::copy(QCoreApplication::applicationFilePath(), "program"));
    ASSERT_TRUE(QFile::copy(programs.filePath("defaults.ini"), "defaults.ini"));
    qputenv("PRINT_PRESETS", "1");
    const auto result = [](const QByteArray& blob) {
        QFile file("presets.dat");
        if (file.open(QIODevice::WriteOnly)) file.write(blob);
        file.close();
        if (blob.isNull()) file.remove();
        QProcess program;
        program.start("./program", {"--gtest_filter=Presets.ComeFromTheFileBesideTheProgram"});
        program.waitForFinished();
        EXPECT_EQ(program.exitCode(), 0);
        return program.readAllStandardError().toStdString();
    };

    const std::pair<const char*, const char*> cases[] = {
        {"", "270\n"},
        {"# comment=\r\n\r\n  Room_Height=300  \r\n", "300\n"},
        {"room_height = 300", "2 The preset key room_height  is invalid\n"},
        {"room_height=300\na=b=c",
         "2 The preset entry a=b=c is invalid (The token '=' is handled as separator"},
    };
    const QString phrase = passPhrase(PassPhrase::PRESETS);
    for (const auto& [list, expected] : cases)
        EXPECT_THAT(result(DataFileCreator::encryptData(list, phrase)), HasSubstr(expected));
    EXPECT_THAT(result("PK\x05\x06" + QByteArray(18, 0)), HasSubstr("is an archive but single file was"));
    EXPECT_THAT(result(QByteArray()), AllOf(HasSubstr("3 File /"), HasSubstr("/presets.dat is missing\n")));
}
