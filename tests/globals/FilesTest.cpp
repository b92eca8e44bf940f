#include "globals/files/WholeFile.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/platform.h"
#include "tests/support/FullDisk.h"

#include <QDir>
#include <gtest/gtest.h>

using namespace Brenlix;

namespace {

/// A folder "inside" beside a file "outside/precious" that nobody may touch.
class Files : public testing::Test {
protected:
    Files() {
        write("outside/precious", "p");
        write("inside/sub/a.jpg", "a");
        write("inside/b.JPG", "b");
        write("inside/c", "c");
        QFile::link(QDir::currentPath() + "/outside", "inside/link");
    }

    static void write(const QString& file, const QByteArray& data) {
        QDir().mkpath(QFileInfo(file).path());
        ConfigManager::writeDataToFile(file, data, false);
    }

    static QByteArray read(const QString& file) {
        bool success = false;
        return ConfigManager::readDataFromFile(file, success);
    }

    ConfigManager* const config = ConfigManager::getInstance();
};

} // namespace

TEST_F(Files, DeletingAFolderRemovesLinksInsteadOfFollowingThem) {
    EXPECT_TRUE(config->deleteDirectory("inside"));
    EXPECT_TRUE(QDir("inside").exists());
    EXPECT_TRUE(QDir("inside").isEmpty());
    EXPECT_TRUE(config->deleteDirectory("missing"));

    write("inside/sub/.hidden", "h");
    EXPECT_FALSE(config->deleteDirectory("inside"));
    EXPECT_EQ(read("inside/sub/.hidden"), "h");
    EXPECT_EQ(read("outside/precious"), "p");
}

TEST_F(Files, CopyingKeepsSourceAndLinks) {
    QDir().mkdir("copy");
    EXPECT_TRUE(config->copyDirectory("inside", "copy", true, false, {}));
    EXPECT_EQ(read("copy/sub/a.jpg"), "a");
    EXPECT_EQ(read("inside/sub/a.jpg"), "a");
    EXPECT_TRUE(QFileInfo("copy/link").isSymLink());
    EXPECT_EQ(read("copy/link/precious"), "p");

    QDir().mkdir("jpg");
    EXPECT_TRUE(config->copyDirectory("inside", "jpg", true, true, {"jpg"}));
    EXPECT_EQ(QDir("jpg/sub").entryList(QDir::Files), QStringList("a.jpg"));
    EXPECT_FALSE(QFile::exists("jpg/b.JPG"));
    EXPECT_FALSE(QFile::exists("inside/sub/a.jpg")) << "it was moved";
    EXPECT_TRUE(QFile::exists("inside/b.JPG"));

    EXPECT_FALSE(config->copyDirectory("inside", "inside", true, true, {}));
    EXPECT_FALSE(config->copyDirectory("inside", "inside/sub", true, false, {}));
    EXPECT_EQ(read("inside/c"), "c");
}

TEST_F(Files, CopyingAsksBeforeItReplacesAFile) {
    write("copy/b.JPG", "old");
    write("copy/c", "old");
    platform().question = [](const QString&, const QString& text) { return text.contains("b.JPG"); };
    EXPECT_FALSE(config->copyDirectory("inside", "copy", false, false, {}));
    EXPECT_EQ(read("copy/b.JPG"), "b");
    EXPECT_EQ(read("copy/c"), "old");
    EXPECT_FALSE(QFile::exists("copy/sub"));
}

TEST_F(Files, SizesAddUpBeyondFourGigabytes) {
    EXPECT_EQ(config->getDirectoryContentSize("inside"), 3U);
    EXPECT_EQ(config->getDirectoryContentSize("inside/c"), 1U);
    EXPECT_EQ(config->getDirectoryContentSize("missing"), 0U);
    QFile large("inside/sub/large");
    ASSERT_TRUE(large.open(QIODevice::WriteOnly) && large.resize(Q_INT64_C(5) << 30));
    EXPECT_EQ(config->getDirectoryContentSize("inside"), 0xFFFFFFFF);
}

TEST_F(Files, WritingReportsWhatDidNotArrive) {
    EXPECT_FALSE(ConfigManager::writeDataToFile("/dev/full", "x", false));
    EXPECT_FALSE(ConfigManager::writeDataToFile("/dev/full", QByteArray(100000, 'x'), false));
    EXPECT_FALSE(ConfigManager::writeDataToFile("/dev/full", QByteArray(100000, 'x'), true));
    EXPECT_FALSE(ConfigManager::writeDataToFile("", "x", false));
    EXPECT_FALSE(ConfigManager::writeDataToFile("inside", "x", false));
    EXPECT_FALSE(ConfigManager::writeDataToFile("inside/c", "", false));
    EXPECT_EQ(read("inside/c"), "c");

    EXPECT_TRUE(ConfigManager::writeDataToFile("inside/c", "d", true));
    EXPECT_EQ(read("inside/c"), "cd");
    EXPECT_TRUE(ConfigManager::writeDataToFile("inside/c", "e", false));
    EXPECT_EQ(read("inside/c"), "e");

    bool success = true;
    ConfigManager::readDataFromFile("missing", success);
    EXPECT_FALSE(success);
}

TEST_F(Files, AFullDiskCostsNoFile) {
    const QByteArray old(5000, 'o'), fresh(6000, 'f');
    write("inside/c", old);
    const TESTS::FullDisk full(5500);
    EXPECT_FALSE(ConfigManager::writeDataToFile("inside/c", fresh, false));
    EXPECT_FALSE(WholeFile("inside/c").store(fresh));
    EXPECT_EQ(read("inside/c"), old);
}

TEST_F(Files, OldVersionsOfACatalogEntryGoWithoutTheirNeighbours) {
    const QString models = ConfigManager::getPath(E_PT_MODEL_CACHE);
    for (const char* file :
         {"chair.v1.vbx", "CHAIR.v2.vbx", "chairs.v1.vbx", "adds/chair/wood.jpg", "adds/oak/oak.jpg"})
        write(models + file, "x");
    QFile::link(QDir::currentPath() + "/outside", models + "adds/linked");
    EXPECT_EQ(config->getListOfObjectAddFiles("chair"), models + "adds/chair/wood.jpg\n");
    EXPECT_EQ(config->getListOfObjectAddFiles("../adds/chair"), "");

    for (const char* name : {"chair", "linked", "..", ".", "", "../adds/oak"})
        config->removeModelVersions(name);
    EXPECT_EQ(QDir(models).entryList(QDir::Files), QStringList("chairs.v1.vbx"));
    EXPECT_EQ(QDir(models + "adds").entryList(QDir::Dirs | QDir::NoDotAndDotDot), QStringList("oak"));
    EXPECT_EQ(read(models + "adds/oak/oak.jpg"), "x");
    EXPECT_EQ(read("outside/precious"), "p");
}
