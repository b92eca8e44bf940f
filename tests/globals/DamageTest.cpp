// What the program finds on the disk after a crash, a bad sector or a broken download.

#include "tests/support/damage.h"
#include "globals/Exception.h"
#include "globals/errorcodes/RuntimeStateManager.h"
#include "globals/files/DataFileCreator.h"
#include "globals/files/DataFileReader.h"
#include "globals/files/PassPhrase.h"
#include "globals/settings/PresetManager.h"
#include "globals/units/MeasurementManager.h"
#include "tests/globals/restart.h"

#include <QColor>
#include <QCoreApplication>
#include <QDateTime>
#include <QDir>
#include <QElapsedTimer>
#include <QProcess>
#include <QSize>
#include <QTimeZone>
#include <csignal>
#include <gtest/gtest.h>
#include <set>
#include <sys/wait.h>
#include <unistd.h>

using namespace Brenlix;
using TESTS::forEachDamage;
using TESTS::noise;
using TESTS::readFile;
using TESTS::writeFile;

TEST(Damage, ArchivesGiveTheirContentOrNothing) {
    // Small, so that most of it is records with their sizes and offsets.
    const QByteArray content = QByteArray(100, 'c') + noise(40);
    for (const char* const phrase : {"", "phrase"}) {
        ASSERT_TRUE(
            DataFileCreator().createArchivFromData({{"a", "other"}, {"member", content}}, "archive", phrase));
        const DataFileReader reader("archive", phrase);
        forEachDamage("archive", 3000, [&] {
            const QByteArray found = reader.getContentOfArchivedFile("member");
            EXPECT_TRUE(found.isEmpty() || found == content);
            EXPECT_LE(reader.getListOfArchivedFiles().size(), 2u);
            reader.getFileContent();
        });
    }
}

TEST(Damage, BlobsGiveNothingUnlessTheyKeepTheirForm) {
    // They have no check sum: what is a header and whole blocks can't be told from the real thing.
    writeFile("blob", DataFileCreator::encryptData(noise(100), "phrase"));
    forEachDamage("blob", 2000, [] {
        const QByteArray blob = readFile("blob");
        const int blocks = blob.size() - 17, padding = blob.isEmpty() ? 0 : quint8(blob[0]);
        const bool hasForm = blocks > 0 && blocks % 16 == 0 && padding < 16;
        EXPECT_EQ(DataFileReader("blob", "phrase").getFileContent().size(), hasForm ? blocks - padding : 0);
    });
}

TEST(Damage, PresetsAreRefusedOrStayInTheirRanges) {
    // They lie beside the program, so a copy of it does the work.
    if (QDir(QCoreApplication::applicationDirPath()).exists("test-globals")) {
        ASSERT_TRUE(QFile::copy(QCoreApplication::applicationFilePath(), "program"));
        ASSERT_TRUE(QFile::copy(ConfigManager::getPath(E_PT_APPLICATION) + "defaults.ini", "defaults.ini"));
        EXPECT_EQ(QProcess::execute("./program", {"--gtest_filter=Damage.Presets*"}), 0);
        return;
    }
    const QString file = ConfigManager::getPath(E_PT_APPLICATION) + "presets.dat";
    writeFile(file,
              DataFileCreator::encryptData("max_room_height=900\nroom_height=250\nflight_moving_step=7.5\n"
                                           "preview_image_aspect_ratio=16:9\nflight_moving_timer_period=20",
                                           passPhrase(PassPhrase::PRESETS)));
    const auto preset = [](const char* key) {
        return PresetManager::getPreset(PresetManager::getInstance()->getKey(key)).toDouble();
    };
    forEachDamage(file, 2000, [&] {
        try {
            EXPECT_GT(preset("flight_moving_step"), 0);
            EXPECT_GE(preset("flight_moving_timer_period"), 1);
            EXPECT_GT(preset("preview_image_aspect_ratio"), 0);
            EXPECT_EQ(readFile(file).size() % 16, 1) << "a file that is cut off in a block has been taken";
            delete PresetManager::getInstance();
        } catch (const Exception& exception) {
            EXPECT_TRUE(exception.exitApp());
        }
    });
}

TEST(Damage, SettingsCanBeReadAndChanged) {
    ConfigManager* config = ConfigManager::getInstance();
    config->getRuntimeStateManager()->setRuntimeState(E_RS_STARTED);
    config->setPrefferedLang("en");
    config->setEnterpriseCustomer("Möbel & Söhne");
    config->setSetting("Window", "geometry", noise(20));
    config->setSetting("Window", "docks", QVariantMap{{"catalog", QVariantList{1, QSize(2, 3)}}});
    MeasurementManager::getInstance()->setPrefferedConstructionUnit(E_MU_FT);
    config->setSetting("Application", "last_life_time",
                       QDateTime({2026, 1, 2}, {3, 4})); // alike in every run
    config->setSetting("Window", "moved", QDateTime({2026, 1, 2}, {3, 4}, QTimeZone("Europe/Berlin")));
    qInstallMessageHandler([](QtMsgType, const QMessageLogContext&, const QString&) {}); // Qt complains much

    forEachDamage(ConfigManager::getPath(E_PT_SETTINGS) + "settings.ini", 2000, [&] {
        TESTS::restart();
        config = ConfigManager::getInstance();
        config->getLastLifeTime();
        config->getEnterpriseCustomer();
        config->getSetting("Window", "geometry");
        config->getSetting("Window", "docks");
        EXPECT_TRUE(config->getPrefferedLang() == "de" || config->getPrefferedLang() == "en");

        RuntimeStateManager& state = *config->getRuntimeStateManager();
        state.getLastRuntimeState();
        state.addPEC(E_PEC_ADD_LIGHT);      // stored with everything else
        state.setCurrentPEC(E_PEC_RUNNING); // written over the last one
        EXPECT_EQ(config->getSetting("Application", "pec"), state.getPECStackString());
    });
}

TEST(Damage, OnlyTheDamagedSettingIsLost) {
    const QVariant values[] = {
        QVariantMap{{"a \"b\"; c", QVariantList{1.5f, QStringList{"x, y", "ä"}, noise(300)}}},
        QVariantList{QVariantHash{{"when", QDateTime::currentDateTimeUtc()}}, QDate(2026, 1, 2), 0.25f},
        QDateTime::currentDateTime(),
        QColor(Qt::red),
        QString("@Variant(no)"),
        noise(300),
    };
    ConfigManager& config = *ConfigManager::getInstance();
    for (size_t i = 0; i < std::size(values); ++i)
        config.setSetting("Values", QString::number(i), values[i]);
    const QString file = ConfigManager::getPath(E_PT_SETTINGS) + "settings.ini";
    // A list that claims to have a billion entries.
    writeFile(file, readFile(file) + R"(list=@Variant(\0\0\0\t@\0\0\x1\0\0\0\x2\0\0\0\x5))");

    EXPECT_FALSE(config.hasSetting("Values", "list"));
    for (size_t i = 0; i < std::size(values); ++i)
        EXPECT_EQ(config.getSetting("Values", QString::number(i)), values[i]) << i;
}

TEST(Damage, AKilledWriterLeavesTheOldArchiveOrTheNew) {
    const QByteArray versions[] = {noise(200000, 1), noise(300000, 2)};
    const auto store = [](const QByteArray& content) {
        return DataFileCreator().createArchivFromData({{"first", content}, {"last", content}}, "archive",
                                                      "phrase");
    };
    QElapsedTimer time;
    time.start();
    ASSERT_TRUE(store(versions[1]) && store(versions[0]));
    const qint64 microsecondsForBoth = time.nsecsElapsed() / 1000;

    std::mt19937 random(1);
    std::set<QByteArray> found;
    // On a busy machine it can take many writers until one gets far enough.
    for (int round = 0; round < 100 || (found.size() < 2 && round < 2000); ++round) {
        const pid_t writer = fork();
        ASSERT_NE(writer, -1);
        if (writer == 0) {
            for (int version = round % 2; store(versions[version]); version = 1 - version) {
            }
            _exit(1);
        }
        usleep(useconds_t(random() % (2 * microsecondsForBoth)));
        kill(writer, SIGKILL);
        int status = 0;
        waitpid(writer, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status));

        const DataFileReader reader("archive", "phrase");
        const QByteArray content = reader.getContentOfArchivedFile("first");
        ASSERT_TRUE(content == versions[0] || content == versions[1]) << round;
        ASSERT_TRUE(reader.getContentOfArchivedFile("last") == content) << round;
        found.insert(content);
    }
    EXPECT_EQ(found.size(), 2u);
}
