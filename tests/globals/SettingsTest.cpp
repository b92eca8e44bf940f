#include "globals/settings/ConfigManager.h"
#include "tests/globals/restart.h"
#include "tests/support/FullDisk.h"
#include "tests/support/RecordedLog.h"

#include <QDir>
#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace Brenlix;
using TESTS::restart;

namespace {

ConfigManager* config() {
    return ConfigManager::getInstance();
}

/// Anew each time: a `QDir` goes on listing what it has seen once.
QDir settingsFolder() {
    return config()->getPath(E_PT_SETTINGS);
}

} // namespace

TEST(Settings, AreOnTheDiskAtOnce) {
    config()->setSetting("UserInfo", "name", "Jörg; \"Ö\"\n");
    config()->setSetting("UserInfo", "when", QDateTime::fromSecsSinceEpoch(5));
    config()->setSetting("UserInfo", "size", QByteArray("\0\xFF", 2));
    restart();
    EXPECT_EQ(config()->getSetting("UserInfo", "name").toString(), "Jörg; \"Ö\"\n");
    EXPECT_EQ(config()->getSetting("UserInfo", "when").toDateTime(), QDateTime::fromSecsSinceEpoch(5));
    EXPECT_EQ(config()->getSetting("UserInfo", "size").toByteArray(), QByteArray("\0\xFF", 2));
    EXPECT_FALSE(config()->getSetting("UserInfo", "other").isValid());
}

TEST(Settings, KeepGroupsApart) {
    config()->setSetting("Outer/inner", "key", 1);
    EXPECT_TRUE(config()->hasSettingGroup("Outer/inner"));
    EXPECT_FALSE(config()->hasSettingGroup("Outer")) << "it has only a sub-group";

    config()->setSetting("Proxy", "host", "a");
    config()->removeSetting("Proxy", "");
    EXPECT_TRUE(config()->hasSetting("Proxy", "host"));
    config()->removeSetting("Proxy", "host");
    EXPECT_FALSE(config()->hasSetting("Proxy", "host"));

    config()->removeSettingGroup("Outer");
    EXPECT_FALSE(config()->hasSettingGroup("Outer/inner"));
}

TEST(Settings, AreSharedWithASecondProgram) {
    constexpr int KEYS = 40;
    const auto write = [](const QString& group) {
        for (int i = 0; i < KEYS; ++i)
            config()->setSetting(group, QString::number(i), i);
    };
    config()->setSetting("Proxy", "port", 1);
    const pid_t other = fork();
    if (other == 0) {
        write("Other");
        _exit(0);
    }
    write("Own");
    int status = -1;
    waitpid(other, &status, 0);
    ASSERT_EQ(status, 0);
    for (const char* group : {"Own", "Other"})
        for (int i = 0; i < KEYS; ++i)
            EXPECT_EQ(config()->getSetting(group, QString::number(i)), i) << group;
}

TEST(Settings, NoticeAChangeOfTheSameLengthAtTheSameMoment) {
    QFile file(config()->getPath(E_PT_SETTINGS) + "settings.ini");
    for (int i = 0; i < 20; ++i) {
        config()->setSetting("Proxy", "host", "one");
        ASSERT_EQ(config()->getSetting("Proxy", "host"), "one") << i;
        ASSERT_TRUE(file.open(QIODevice::ReadWrite));
        const QByteArray changed = file.readAll().replace("one", "two");
        file.seek(0);
        file.write(changed);
        file.close();
        if (i % 2) restart();
        ASSERT_EQ(config()->getSetting("Proxy", "host"), "two") << i;
    }
}

TEST(Settings, AreNotLostWhenTheDiskIsFull) {
    config()->setSetting("UserInfo", "name", QString(1000, 'o'));
    config()->setSetting("Zoom", "level", 1);
    const QStringList files = settingsFolder().entryList();
    for (const rlim_t bytes : {10, 900, 1100, 1500}) { // no lock, no copy, no room for the change
        const TESTS::FullDisk full(bytes);
        config()->setSetting("Locale", "text", QString(1000, 'n'));
        EXPECT_EQ(config()->getSetting("UserInfo", "name").toString(), QString(1000, 'o')) << bytes;
        EXPECT_EQ(config()->getSetting("Zoom", "level"), 1) << bytes;
        EXPECT_FALSE(config()->hasSetting("Locale", "text")) << bytes;
    }
    EXPECT_EQ(settingsFolder().entryList(), files);
    config()->setSetting("Locale", "text", "n");
    EXPECT_EQ(config()->getSetting("Locale", "text"), "n");
}

TEST(Settings, RemoveOnlyWhatAKilledProgramHasLeft) {
    config()->setSetting("Zoom", "level", 1);
    for (const char* copy : {"settings.ini.backup", "settings.ini.2026-12-27", "settings.ini~"})
        ASSERT_TRUE(QFile::copy(settingsFolder().filePath("settings.ini"), settingsFolder().filePath(copy)));
    const QStringList files = settingsFolder().entryList();
    for (const char* leftover : {"settings.ini.writing-aBc123", "settings.ini.writing-aBc123.lock"})
        ASSERT_TRUE(
            QFile::copy(settingsFolder().filePath("settings.ini"), settingsFolder().filePath(leftover)));
    restart();
    EXPECT_EQ(settingsFolder().entryList(), files);
}

TEST(Settings, ThatCannotBeWrittenAreLoggedOnce) {
    const QString file = config()->getPath(E_PT_SETTINGS) + "settings.ini";
    QFile::remove(file);
    ASSERT_TRUE(QDir().mkdir(file)) << "not even root can write there";
    config()->setSetting("Proxy", "host", "before there is a log");

    TESTS::RecordedLog log;
    config()->setSetting("Proxy", "host", "one");
    config()->setSetting("Proxy", "host", "two");
    EXPECT_THAT(log.takeTexts(),
                testing::ElementsAre("The settings can't be written: " + file.toStdString()));
}

TEST(Settings, AfterAChangeOfTheQtVersionKeepOnlyWhatIsSafe) {
    for (const char* group : {"Application", "Server_Config", "EnvironmentSettings", "User_Pathes",
                              "MainWindow", "application", "Locale"})
        config()->setSetting(group, "Version", 1);
    config()->updateLifeTime();
    config()->handleQtVersionChanged();

    for (const char* group : {"Application", "Server_Config", "EnvironmentSettings", "User_Pathes"})
        EXPECT_TRUE(config()->hasSetting(group, "Version")) << group;
    for (const char* group : {"MainWindow", "application", "Locale"})
        EXPECT_FALSE(config()->hasSettingGroup(group)) << group;
    EXPECT_FALSE(config()->hasSetting("Application", "last_life_time"));
    EXPECT_FALSE(config()->hasSetting("Application", "time_sync"));
}
