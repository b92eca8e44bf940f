#include "globals/settings/ConfigManager.h"
#include "gui/frame/MainFrame.h"
#include "gui/options/GeneralOptionWidget.h"
#include "tests/app/Program.h"
#include "tests/support/FullDisk.h"

#include <QAbstractButton>
#include <QComboBox>
#include <QDir>
#include <QScreen>
#include <QTest>
#include <gtest/gtest.h>

using namespace Brenlix;

namespace {

struct Options : testing::Test, TESTS::Program {
    Options() { action(Actions::OPTIONS).trigger(); }

    static void touch(const QString& path) {
        QDir().mkpath(QFileInfo(path).path());
        ConfigManager::writeDataToFile(path, "content", false);
    }

    GUI::GeneralOptionWidget& page = *window().getMainWidget()->findChild<GUI::GeneralOptionWidget*>();
};

TEST_F(Options, ANewDataFolderHasWhatWasInTheOldOneAndNeverCostsTheUserAFile) {
    const QString standard = ConfigManager::getPath(E_PT_DATA);
    page.setAppCachePath("relative");
    page.setConstructionUnit(E_MU_MM);
    Q_EMIT page.saveChanges();
    EXPECT_EQ(messageBoxes.takeTitles(), QStringList("Ungültiger Ordner"));
    EXPECT_EQ(ConfigManager::getPath(E_PT_DATA), standard);
    EXPECT_EQ(MeasurementManager::getInstance()->getPrefferedConstructionUnit(), E_MU_M);

    const QString own = QDir::home().filePath("model/house.txt");
    touch(own);
    touch(ConfigManager::getPath(E_PT_USER_PLOT_IMAGES) + "plan.png");
    touch(ConfigManager::getPath(E_PT_MODEL_ADDS) + "7/wood.jpg");
    touch(standard + "letters/1.txt");
    page.setAppCachePath(QDir::homePath());
    Q_EMIT page.saveChanges();
    const QString moved = ConfigManager::getPath(E_PT_DATA);
    EXPECT_NE(moved, standard);
    EXPECT_TRUE(QFile::exists(ConfigManager::getPath(E_PT_USER_PLOT_IMAGES) + "plan.png"));
    EXPECT_TRUE(QFile::exists(ConfigManager::getPath(E_PT_MODEL_ADDS) + "7/wood.jpg"));
    EXPECT_FALSE(QFile::exists(moved + "letters")) << "it isn't the program's";
    EXPECT_EQ(MeasurementManager::getInstance()->getPrefferedConstructionUnit(), E_MU_MM);

    const QString cached = ConfigManager::getPath(E_PT_MODEL_CACHE) + "1.v1.vbx";
    touch(cached);
    messageBoxes.answer({QMessageBox::Yes});
    Q_EMIT page.clearModels();
    EXPECT_FALSE(QFile::exists(cached));
    EXPECT_TRUE(QFile::exists(own));

    Q_EMIT page.resetSettingsToDefaults();
    EXPECT_EQ(ConfigManager::getPath(E_PT_DATA), standard);
    EXPECT_EQ(MeasurementManager::getInstance()->getPrefferedConstructionUnit(), E_MU_M);

    page.setAppCachePath(moved);
    Q_EMIT page.saveChanges();
    EXPECT_EQ(ConfigManager::getPath(E_PT_DATA), moved) << "it is known again";
}

TEST_F(Options, ADataFolderWithoutRoomForAllFilesGetsNoneAndIsNotUsed) {
    constexpr int LARGE = 1 << 20;
    const QString former = ConfigManager::getPath(E_PT_DATA);
    touch(ConfigManager::getPath(E_PT_ENVIRONMENTS) + "9v1/ground_diff.jpg");
    ConfigManager::writeDataToFile(ConfigManager::getPath(E_PT_USER_PLOT_IMAGES) + "plan.png",
                                   QByteArray(LARGE, 'p'), false);
    const QDir drive = QDir::home().filePath("drive");
    {
        const TESTS::FullDisk full(LARGE / 2);
        page.setAppCachePath(drive.path());
        Q_EMIT page.saveChanges();
    }
    EXPECT_EQ(messageBoxes.takeTitles(), QStringList("Einstellungen"));
    EXPECT_EQ(ConfigManager::getPath(E_PT_DATA), former);
    EXPECT_EQ(QDir(page.getAppCachePath()), QDir(former));
    EXPECT_EQ(drive.entryList(QDir::AllEntries | QDir::NoDotAndDotDot), QStringList());

    page.setAppCachePath(drive.path());
    Q_EMIT page.saveChanges();
    EXPECT_EQ(QDir(ConfigManager::getPath(E_PT_DATA)), drive);
    EXPECT_TRUE(drive.exists("userimages/plan.png"));
}

TEST_F(Options, KeepsWhatIsNotAppliedYetAndReleasesAButtonThatAsks) {
    page.findChild<QComboBox*>()->setCurrentIndex(0);
    action(Actions::GRAPHICS).trigger();
    action(Actions::OPTIONS).trigger();
    EXPECT_EQ(page.getConstructionUnit(), E_MU_MM);
    Q_EMIT page.resetChanges();
    EXPECT_EQ(page.getConstructionUnit(), E_MU_M);

    for (auto* const clear : page.findChildren<QAbstractButton*>("btn_clear")) {
        messageBoxes.answer({QMessageBox::No});
        QTest::mousePress(clear, Qt::LeftButton); // the question gets the release
        EXPECT_EQ(clear->isDown(), messageBoxes.takeTitles().isEmpty());
        QTest::mouseRelease(clear, Qt::LeftButton);
    }
}

TEST(Storage, FoldersAndSettingsThatCannotBeWrittenAreToldOnce) {
    ConfigManager& config = *ConfigManager::getInstance();
    config.setPath(E_PT_DATA, "/proc/drive");
    TESTS::Program program;
    const auto told = [&program] {
        QTest::qWait(300); // the queue of jobs tries again every 100 ms
        return program.messageBoxes.takeTitles();
    };
    EXPECT_EQ(told(), QStringList("Ordner nicht erreichbar"));

    const TESTS::FullDisk full(0);
    config.updateLifeTime();
    config.updateLifeTime();
    EXPECT_EQ(told(), QStringList("Einstellungen"));
}

TEST(Window, IsSeenWholeOnASmallerScreenThanTheLast) {
    const QRect screen = QGuiApplication::primaryScreen()->availableGeometry();
    const QRect last(QPoint(screen.width() / 4, screen.height() / 4), screen.size());
    ConfigManager::getInstance()->setSetting("Main_Window", "Geometry", last);
    const TESTS::Program program;
    EXPECT_EQ(program.window().getMainWidget()->geometry(), screen);
}

} // namespace
