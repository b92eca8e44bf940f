#include "globals/files/DataFileCreator.h"
#include "globals/files/DataFileReader.h"
#include "globals/files/PassPhrase.h"
#include "globals/files/TextureFiles.h"
#include "globals/logging/Log.h"
#include "globals/logging/LogManager.h"
#include "tests/support/FullDisk.h"
#include "tests/support/files.h"

#include <QCryptographicHash>
#include <QDir>
#include <QProcess>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Brenlix;
using testing::ElementsAre;
using TESTS::noise;
using TESTS::readFile;
using TESTS::writeFile;

namespace {

/// What another program prints.
QByteArray output(const QString& program, const QStringList& arguments) {
    QProcess process;
    process.start(program, arguments);
    EXPECT_TRUE(process.waitForFinished() && process.exitCode() == 0)
        << program.toStdString() << ": " << process.readAllStandardError().toStdString();
    return process.readAllStandardOutput();
}

} // namespace

TEST(DataFile, BlobsOpenWithOtherTools) {
    const struct {
        const char* passPhrase;
        const char* first; // the halves whose digests make the key
        const char* second;
        int size;
        int padding;
    } cases[] = {
        {"abcde", "ab", "cde", 1, 15},
        {"abcdef", "abc", "def", 16, 0},
        {"", "", "", 17, 15},
        {"größer", "gr\xc3\xb6",
         "\xc3\x9f"
         "er",
         9 << 20, 0},
        {"a", "", "a", (1 << 20) + 3, 13},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.passPhrase);
        const QByteArray plain = noise(test.size);
        const QByteArray blob = DataFileCreator::encryptData(plain, test.passPhrase);
        ASSERT_EQ(blob.size(), 17 + test.size + test.padding);
        EXPECT_EQ(blob[0], test.padding);
        EXPECT_NE(blob, DataFileCreator::encryptData(plain, test.passPhrase));
        EXPECT_EQ(DataFileReader::decryptData(blob, test.passPhrase), plain);

        const auto digest = [](const char* half) {
            return QCryptographicHash::hash(half, QCryptographicHash::Sha1);
        };
        const QByteArray key = (digest(test.second) + digest(test.first)).left(32);
        writeFile("enciphered", blob.mid(17));
        EXPECT_EQ(output("openssl", {"enc", "-d", "-aes-256-cbc", "-nopad", "-in", "enciphered", "-K",
                                     key.toHex(), "-iv", blob.mid(1, 16).toHex()}),
                  plain + QByteArray(test.padding, 0));
    }
}

TEST(DataFile, NothingBecomesABlobWithoutBlocks) {
    const QByteArray blob = DataFileCreator::encryptData("", "phrase");
    EXPECT_EQ(blob.size(), 17);
    EXPECT_EQ(blob[0], 0);
    EXPECT_EQ(DataFileReader::decryptData(blob, "phrase"), "");
}

TEST(DataFile, DamagedBlobsGiveNothing) {
    const QByteArray blob = DataFileCreator::encryptData("thirty-two bytes of plain content", "phrase");
    for (const int size : {0, 1, 16, 17, 18, 40, 64})
        EXPECT_EQ(DataFileReader::decryptData(blob.left(size), "phrase"), "") << size;
    for (const int padding : {16, 100, 127, 128, 255})
        EXPECT_EQ(DataFileReader::decryptData(char(padding) + blob.mid(1), "phrase"), "") << padding;
    EXPECT_EQ(DataFileReader::decryptData(char(5) + blob.mid(1, 16), "phrase"), "");
}

TEST(DataFile, SingleFilesArePlainWithoutAPassPhrase) {
    writeFile("plain", "content");
    writeFile("blob", DataFileCreator().encryptFile("plain", "phrase"));
    EXPECT_EQ(DataFileReader("blob", "phrase").getFileContent(), "content");
    EXPECT_EQ(DataFileReader("plain", "").getFileContent(), "content");
    EXPECT_FALSE(DataFileReader("blob", "phrase").isArchiv());
    EXPECT_EQ(DataFileReader("missing", "").getFileContent(), "");
    EXPECT_EQ(DataFileCreator().encryptFile("missing", "phrase"), "");
}

TEST(DataFile, AnEncipheredTextureMayBeginLikeAPlainImage) {
    QByteArray texture = noise(49);
    texture.replace(0, 3, "\2\1\3"); // as a TGA image does
    texture[16] = 11;
    writeFile("texture.jpg", texture);
    const QByteArray image = DataFileReader::decryptData(texture, passPhrase(PassPhrase::TEXTURES));
    EXPECT_EQ(image.size(), 30);
    EXPECT_EQ(TextureFiles::read("texture.jpg"), image);
}

TEST(DataFile, ArchivesOpenWithOtherTools) {
    const QByteArray large = noise(300000);
    const QMap<QString, QByteArray> members{
        {"a/same", "first"}, {"b/same", "second"}, {"project_data", large}};

    ASSERT_TRUE(DataFileCreator().createArchivFromData(members, "plain.zip", ""));
    EXPECT_EQ(output("unzip", {"-Z1", "plain.zip"}), "a/same\nb/same\nproject_data\n");
    EXPECT_EQ(output("unzip", {"-p", "plain.zip", "project_data"}), large);

    ASSERT_TRUE(DataFileCreator().createArchivFromData(members, "größe.vpk", "phrase"));
    const QByteArray blob = output("unzip", {"-p", "größe.vpk", "project_data"});
    EXPECT_EQ(DataFileReader::decryptData(blob, "phrase"), large);

    const DataFileReader reader("größe.vpk", "phrase");
    EXPECT_TRUE(reader.isArchiv());
    EXPECT_EQ(reader.getFilename(), "größe.vpk");
    EXPECT_EQ(reader.getFileContent(), "");
    EXPECT_THAT(reader.getListOfArchivedFiles(), ElementsAre("same", "same", "project_data"));
    EXPECT_EQ(reader.getContentOfArchivedFile("same"), "first");
    EXPECT_EQ(reader.getContentOfArchivedFile("PROJECT_data"), large);
    EXPECT_EQ(reader.getContentOfArchivedFile("project"), "");
}

TEST(DataFile, ReadsForeignArchives) {
    QDir().mkpath("textures");
    writeFile("doc.kml", QByteArray(100000, 'k'));
    writeFile("textures/" + QString(300, 'x').left(250), "long");
    writeFile("textures/stored", "as it is");
    output("zip", {"-r", "model.kmz", "doc.kml", "textures"});
    output("zip", {"-0", "model.kmz", "textures/stored"});

    const DataFileReader reader("model.kmz", "");
    EXPECT_EQ(reader.getListOfArchivedFiles().size(), 4u); // with the folder
    for (const std::string& name : reader.getListOfArchivedFiles())
        EXPECT_LE(name.size(), 255u);
    EXPECT_EQ(reader.getContentOfArchivedFile("doc.kml"), QByteArray(100000, 'k'));
    EXPECT_EQ(reader.getContentOfArchivedFile("textures/stored"), "as it is");

    writeFile("empty.zip", "PK\x05\x06" + QByteArray(18, 0));
    EXPECT_TRUE(DataFileReader("empty.zip", "").isArchiv());
    EXPECT_TRUE(DataFileReader("empty.zip", "").getListOfArchivedFiles().empty());
}

TEST(DataFile, TellsTheLogWhatIsWrong) {
    writeFile("blob", "not an archive");
    writeFile("empty", "PK\x05\x06" + QByteArray(18, 0));
    ASSERT_TRUE(DataFileCreator().createArchivFromData({{"member", "content"}}, "archive", ""));

    Log log("data files", true);
    LogManager::getInstance()->setActiveLog(&log);
    DataFileReader("blob", "").getContentOfArchivedFile("a");
    DataFileReader("blob", "").getListOfArchivedFiles();
    DataFileReader("empty", "").getContentOfArchivedFile("a");
    DataFileReader("empty", "").getListOfArchivedFiles();
    DataFileReader("archive", "phrase").getContentOfArchivedFile("member"); // plain, not a blob
    DataFileReader("archive", "phrase").getFileContent();                   // says nothing

    std::vector<std::string> messages;
    for (const LogEntry* entry : log.getEntries())
        messages.push_back(entry->getMessage());
    EXPECT_THAT(
        messages,
        ElementsAre("The archiv blob could not be opened. Please check whether the file exists.",
                    "The archiv blob could not be opened. Please check whether the file exists.",
                    "Could not locate a in the archiv empty.",
                    "The archiv empty seems to be empty. Could not go to first file.",
                    "Catched exception \"the enciphered data are cut off\" while opening a data file."));
}

TEST(DataFile, FailedRewritingKeepsTheOldArchive) {
    writeFile("log", "lines");
    ASSERT_TRUE(DataFileCreator().createArchivFromFiles({"log"}, "archive", ""));
    const QByteArray old = readFile("archive");
    const QStringList files = QDir().entryList();

    EXPECT_FALSE(DataFileCreator().createArchivFromData({}, "archive", ""));
    EXPECT_FALSE(DataFileCreator().createArchivFromFiles({"log", "missing"}, "archive", ""));
    EXPECT_FALSE(DataFileCreator().createArchivFromFiles({"log", "missing"}, "archive", "phrase"));

    // As on a full disk: at first in the middle of a member, then with the last bytes of the archive.
    const QMap<QString, QByteArray> members{{"project_data", noise(500000)}};
    ASSERT_TRUE(DataFileCreator().createArchivFromData(members, "measure", ""));
    const auto size = static_cast<rlim_t>(QFileInfo("measure").size());
    QFile::remove("measure");
    for (const rlim_t limit : {rlim_t(100000), size - 1}) {
        const TESTS::FullDisk full(limit);
        EXPECT_FALSE(DataFileCreator().createArchivFromData(members, "archive", ""));
    }
    EXPECT_EQ(readFile("archive"), old);
    EXPECT_EQ(QDir().entryList(), files);
}
