#include "globals/settings/ConfigManager.h"
#include "globals/settings/platform.h"
#include "tests/globals/restart.h"
#include "tests/support/RecordedLog.h"

#include <QCoreApplication>
#include <QDir>
#include <gmock/gmock.h>

using namespace Brenlix;
using testing::ElementsAre;

namespace {

ConfigManager* config() {
    return ConfigManager::getInstance();
}

QString path(E_PathType type) {
    return ConfigManager::getPath(type);
}

void touch(const QString& file) {
    ASSERT_TRUE(QFile(file).open(QIODevice::WriteOnly)) << file.toStdString();
}

} // namespace

TEST(Paths, LieWhereTheyShould) {
    const QString home = QDir::homePath();
    const QString data = home + "/.local/share/brenlix/brenlix 3D-Reviziz/";
    const QString program = QCoreApplication::applicationDirPath();
    const QString work = QDir::currentPath();
    const QString user = home + "/brenlix 3D-Reviziz/";
    const QString pictures = home + "/Pictures/brenlix 3D-Reviziz/";
    const QString expected[] = {
        "", // 0 is no folder
        program + "/",
        data + "projects/",
        data,
        data,
        work + "/tmp/",
        data,
        work + "/",
        data + "data/",
        user,
        data + "data/environments/",
        program + "/media/fonts",
        work + "/installer",
        "",
        data + "data/kmz/",
        work + "/launcher",
        data + "logs/",
        data + "data/materials/adds/",
        data + "data/materials/",
        data + "data/model/adds/",
        data + "data/model/",
        program + "/media/objects",
        work + "/brenlix",
        program + "/media/scripts",
        data,
        program + "/media/shader",
        program + "/media/static",
        "/",
        program + "/media/textures",
        data + "data/tmp/",
        data + "applications/Downloads/",
        work + "/packages/",
        pictures,
        user + "Meine Modelle/adds/",
        user + "My models/",
        data + "data/userimages/",
        user + "Meine Projekte",
        pictures,
        home + "/.cache/brenlix/brenlix 3D-Reviziz/",
        "",
    };
    for (int type = 0; type < int(std::size(expected)); ++type)
        EXPECT_EQ(ConfigManager::findPath(static_cast<E_PathType>(type)), expected[type]) << type;
    EXPECT_FALSE(QFile::exists(user)) << "a look has made a folder";

    int type = 0;
    for (const QString& folder : expected) {
        EXPECT_EQ(path(static_cast<E_PathType>(type)), folder) << type;
        const bool created =
            folder.startsWith(home) || folder.endsWith("tmp/") || folder.endsWith("packages/");
        EXPECT_TRUE(!created || QFileInfo(folder).isDir()) << type;
        ++type;
    }

    const std::pair<E_PathType, const char*> names[] = {
        {E_PT_DATA, "data"},
        {E_PT_KMZ, "kmz"},
        {E_PT_MATERIAL_ADDS, "adds"},
        {E_PT_USER_ADDS, "adds"},
        {E_PT_USER_MODELS, "My models"},
        {E_PT_OBJECTS, "objects"},
        {E_PT_LOGS, ""},
        {E_PT_WEB_CACHE, "brenlix"},
    };
    for (const auto& [named, name] : names)
        EXPECT_EQ(ConfigManager::getDirName(named), name) << named;
}

TEST(Paths, FollowTheSystem) {
    platform().environment = [](const char* name) {
        const QMap<QString, QString> variables{{"PROGRAMFILES", "C:\\Program Files"},
                                               {"PROGRAMFILES(X86)", "C:\\Program Files (x86)"},
                                               {"PROCESSOR_ARCHITECTURE", "AMD64"}};
        return variables.value(name);
    };
    EXPECT_EQ(path(E_PT_SYSTEM_PROGRAMS), "C:/Program Files (x86)/");
    platform().installLocation = [] { return QString("D:/brenlix"); };
    EXPECT_EQ(path(E_PT_INSTALL_LOCATION), "D:/brenlix");

    platform().location = [](PlatformLocation) { return QDir::currentPath() + "/caches"; };
    EXPECT_EQ(path(E_PT_WEB_CACHE), QDir::currentPath() + "/caches/brenlix/");
}

TEST(Paths, CanBeMovedByTheUser) {
    const QString chosen = QDir::currentPath() + "/my/own";
    const QString standard = path(E_PT_USER_SCREENSHOT);
    for (const E_PathType type : {E_PT_DOWNLOAD, E_PT_UPLOAD, E_PT_DATA, E_PT_USER_SCREENSHOT})
        EXPECT_TRUE(config()->setPath(type, chosen));

    // Only data and screenshots are worth a new folder.
    EXPECT_EQ(path(E_PT_DOWNLOAD), QDir::homePath() + "/brenlix 3D-Reviziz/");
    EXPECT_FALSE(QFile::exists(chosen));
    EXPECT_EQ(path(E_PT_USER_SCREENSHOT), chosen + "/");
    EXPECT_TRUE(QFile::exists(chosen));
    EXPECT_EQ(path(E_PT_DOWNLOAD), chosen + "/");
    EXPECT_EQ(path(E_PT_TMP), chosen + "/tmp/");

    config()->resetPath(E_PT_UPLOAD);
    EXPECT_EQ(path(E_PT_UPLOAD), chosen + "/") << "the folder of the screenshots";
    config()->setPath(E_PT_USER_SCREENSHOT, "");
    EXPECT_EQ(path(E_PT_UPLOAD), standard);
    EXPECT_FALSE(config()->setPath(E_PT_LOGS, chosen));
}

TEST(Paths, AreNeverThoseOfTheParentWhenAFolderCannotBeEntered) {
    const QString data = path(E_PT_DATA);
    TESTS::RecordedLog log;
    for (const char* name : {"kmz", "tmp"})
        ASSERT_TRUE(QFile::link("/proc/nowhere", data + name));
    EXPECT_EQ(path(E_PT_KMZ), data + "kmz/");
    EXPECT_THAT(log.takeTexts(), ElementsAre("Could not create kmz cache directory",
                                             "Could not browse into kmz cache directory"));

    touch(data + "precious");
    const QString temporary = path(E_PT_TMP);
    EXPECT_TRUE(QFileInfo(temporary).isWritable()) << "or no room could be built";
    EXPECT_EQ(path(E_PT_TMP), temporary);
    config()->deleteDirectory(temporary);
    EXPECT_TRUE(QFile::exists(data + "precious"));

    QFile::remove(data + "tmp");
    ASSERT_TRUE(QFile::link(QDir::currentPath() + "/emptied/tmp", data + "tmp"));
    EXPECT_EQ(path(E_PT_TMP), data + "tmp/") << "what the link leads to is made anew";

    platform().location = [](PlatformLocation) { return QString("/proc/nowhere"); };
    log.takeTexts();
    EXPECT_EQ(path(E_PT_DATA), "/proc/nowhere/data/");
    EXPECT_THAT(log.takeTexts(),
                ElementsAre("Could not create storage path.", "Could not create data directory",
                            "Could not browse into data directory"));
}

TEST(Paths, AreTheStandardOnesWhileTheUsersDriveIsUnplugged) {
    const QString drive = QDir::currentPath() + "/drive", unplugged = "/proc/drive";
    for (const E_PathType type : {E_PT_DATA, E_PT_USER_SCREENSHOT}) {
        const QString standard = path(type);
        config()->setPath(type, unplugged);
        EXPECT_EQ(path(type), standard);
        EXPECT_EQ(config()->getLostPath(type), unplugged);
        config()->setPath(type, drive);
        EXPECT_EQ(path(type), drive + '/');
        EXPECT_EQ(config()->getLostPath(type), "");
    }
}

TEST(Autosave, BelongsToAUserOrToTheGuest) {
    const QString folder = path(E_PT_APP_PROJECTS);
    const std::pair<const char*, QString> names[] = {{"", folder + "guest.avpk"},
                                                     {"Gast", folder + "guest.avpk"},
                                                     {"Guest", folder + "guest.avpk"},
                                                     {"gast", folder + "gast.avpk"},
                                                     {"a.b", folder + "a.b.avpk"},
                                                     {"..", ""},
                                                     {"../x", ""},
                                                     {"a\\b", ""}};
    for (const auto& [name, file] : names)
        EXPECT_EQ(config()->getAutosaveFilepath(name, false), file) << name;

    EXPECT_EQ(config()->getAutosaveFilepath("anna", true), "");
    touch(folder + "anna_2.avpk");
    EXPECT_TRUE(config()->existAutoSave("anna"));
    EXPECT_FALSE(config()->existAutoSave("berta"));
    touch(folder + "guest.avpk");
    EXPECT_EQ(config()->getAutosaveFilepath("berta", true), folder + "guest.avpk");
    EXPECT_TRUE(config()->existAutoSave("berta"));
}

TEST(FormerInstallation, HandsItsDataOverOnce) {
    const QString settings = path(E_PT_SETTINGS);
    const QString former = QDir::cleanPath(settings + "../Brenlix 3D-Vorgaenger/");
    const auto install = [&] {
        QDir().mkpath(former + "/data/model");
        QDir().mkpath(former + "/cache");
        touch(former + "/data/model/chair.vbx");
        touch(former + "/cache/page");
        ConfigManager::writeDataToFile(former + "/settings.ini", "[Locale]\nLanguage=en\n", false);
    };
    install();
    EXPECT_EQ(config()->getSetting("Locale", "Language"), "en");
    EXPECT_TRUE(QFile::exists(settings + "data/model/chair.vbx"));
    EXPECT_FALSE(QFile::exists(settings + "cache/page"));
    EXPECT_FALSE(QFile::exists(former));

    install();
    TESTS::restart();
    EXPECT_EQ(config()->getSetting("Locale", "Language"), "en");
    EXPECT_TRUE(QFile::exists(former + "/cache/page")) << "there are settings already";
}
