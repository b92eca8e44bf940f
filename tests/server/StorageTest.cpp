#include "server/Storage.h"

#include "tests/server/RawClient.h"
#include "tests/support/FullDisk.h"
#include "tests/support/SmallCatalog.h"

#include <QProcess>
#include <QThread>
#include <gmock/gmock.h>

using namespace Brenlix::SERVER;
using namespace Brenlix::TESTS;
using testing::ElementsAre;

namespace {

constexpr char ID[] = "0123456789abcdef";

QByteArray plan(char filling) {
    return "<Plan>" + QByteArray(4 << 20, filling) + "</Plan>";
}

/// The server as a program of its own.
struct ServerProgram {
    explicit ServerProgram(const QString& folder) {
        process.start(QCoreApplication::applicationDirPath() + "/brenlix-server",
                      {"--data", folder, "--port", "0"});
        EXPECT_TRUE(process.waitForReadyRead());
        client = {QUrl(process.readLine().trimmed()), contentOf(folder + "/password").trimmed()};
    }

    QProcess process;
    RawClient client;
};

} // namespace

TEST(Storage, AServerThatIsKilledWhileItStoresLeavesTheOldOrTheNewProject) {
    const QTemporaryDir data;
    const QByteArray path = QByteArray("/cl/project/") + ID;
    const QDir folder(data.filePath("projects/") + ID);
    QByteArray stored;
    int interrupted = 0;
    for (char round = 'a'; round < 'm'; ++round) {
        ServerProgram server(data.path());
        if (stored.isEmpty())
            server.client.send(server.client.form("PUT " + path, "project", stored = plan('0')));
        const QByteArray found = server.client.ask("GET " + path).body();
        ASSERT_TRUE(found == stored || found == plan(char(round - 1)));
        interrupted += found == stored && round > 'a';
        stored = found;

        QTcpSocket socket;
        server.client.connect(socket);
        for (socket.write(server.client.form("PUT " + path, "project", plan(round)));
             socket.waitForBytesWritten();) {
        }
        // The new files have no name while they are written: the moment is found by trying ever later ones.
        QThread::msleep(ulong(round - 'a') * ulong(round - 'a') * 2);
        server.process.kill();
        server.process.waitForFinished();
    }
    EXPECT_GT(interrupted, 0);

    ServerProgram server(data.path());
    EXPECT_EQ(server.client.send(server.client.form("PUT " + path, "project", "<Plan/>")).status(), 200);
    EXPECT_THAT(QDir(folder.path()).entryList(QDir::Files),
                ElementsAre("info.xml", "project.xml", "statistics.xml"));
    EXPECT_FALSE(QFile::permissions(data.filePath("password")) & (QFile::ReadGroup | QFile::ReadOther));
    server.process.terminate();
    EXPECT_TRUE(server.process.waitForFinished());
    EXPECT_EQ(server.process.exitStatus(), QProcess::NormalExit);
}

TEST(Storage, AFullDiskIsAnErrorAndChangesNothing) {
    const QTemporaryDir data;
    Storage storage(data.path());
    ASSERT_EQ(storage.storeProject(ID, {"Old", "<Old/>", {}, "old picture"}), "");

    {
        const FullDisk full(1 << 20);
        EXPECT_NE(storage.storeProject(ID, {"New", plan('n'), {}, "new picture"}), "");
        EXPECT_NE(storage.storeProject(Storage::createId(), {"Another", plan('n'), {}, {}}), "");
    }
    ASSERT_EQ(storage.listProjects().size(), 1u);
    EXPECT_EQ(storage.listProjects()[0].name, "Old");
    EXPECT_EQ(contentOf(storage.projectFile(ID)), "<Old/>");
    EXPECT_EQ(contentOf(storage.previewFile(ID)), "old picture");
}

TEST(Storage, AServerThatIsKilledAtAnyMomentLeavesNoMixtureOfTwoSaves) {
    const struct {
        const char* folder; ///< that it has left
        QStringList moved;  ///< out of there
        QString name;       ///< of the project that counts
    } moments[] = {{"incomplete", {}, "Old"}, {"stored", {}, "New"}, {"stored", {"info.xml"}, "New"}};
    for (const auto& moment : moments) {
        const QTemporaryDir data;
        const QString folder = data.filePath("projects/") + ID + '/';
        const auto store = [](const QString& path, const QByteArray& name) {
            EXPECT_EQ(Storage(path).storeProject(ID, {name, "<" + name + "/>", {}, name}), "");
        };
        store(data.path(), "Old");
        store(data.filePath("other"), "New");
        ASSERT_TRUE(QDir().rename(data.filePath("other/projects/") + ID, folder + moment.folder));
        for (const QString& file : moment.moved) {
            QFile::remove(folder + file);
            ASSERT_TRUE(QFile::rename(folder + moment.folder + '/' + file, folder + file));
        }

        const Storage next(data.path());
        EXPECT_EQ(next.describe(ID).name, moment.name);
        EXPECT_EQ(contentOf(next.projectFile(ID)), '<' + moment.name.toLatin1() + "/>");
        EXPECT_EQ(contentOf(next.previewFile(ID)), moment.name.toLatin1());
        store(data.path(), "Another");
        EXPECT_EQ(next.describe(ID).name, "Another");
        EXPECT_EQ(QDir(folder).entryList(QDir::Dirs | QDir::NoDotAndDotDot), QStringList());
    }
}

TEST(Storage, NoNameAndNoDamagedDescriptionHidesAProject) {
    const QTemporaryDir data;
    Storage storage(data.path());
    storage.storeProject(ID, {"a\x01<\">&ü", "<Plan/>", {}, {}});
    EXPECT_EQ(storage.listProjects().at(0).name, "a <\">&ü");
    QFile::resize(storage.projectsFolder() + '/' + ID + "/info.xml", 9);
    EXPECT_TRUE(storage.listProjects().at(0).saved.isValid());
}

TEST(Storage, KeepsTheNewestFiftyReports) {
    const QTemporaryDir data;
    Storage storage(data.path());
    const QDir reports(storage.reportsFolder());
    for (int i = 10; i < 60; ++i)
        reports.mkpath(QString("20000101-0000%1-000-close-0000").arg(i));
    EXPECT_EQ(storage.storeReport("crash", {{"report.xml", "<Report/>"}}), "");
    const QStringList kept = reports.entryList(QDir::Dirs | QDir::NoDotAndDotDot);
    ASSERT_EQ(kept.size(), 50);
    EXPECT_TRUE(kept.first().contains("000011") && kept.last().contains("crash"));
}
