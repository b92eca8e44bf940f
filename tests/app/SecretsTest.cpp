#include "globals/files/DataFileReader.h"
#include "globals/files/PassPhrase.h"
#include "globals/settings/ConfigManager.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/UrlManager.h"
#include "tests/app/Program.h"

#include <QDirIterator>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QScopeGuard>
#include <gtest/gtest.h>

using namespace Brenlix;
using namespace ROZOZODOZERI;

namespace {

struct Secrets : testing::Test, TESTS::Program {
    /// By their names; archives are unpacked.
    static void collectFiles(const QString& folder, QMap<QString, QByteArray>& files) {
        for (QDirIterator each(folder, QDir::Files, QDirIterator::Subdirectories); each.hasNext();) {
            const QString path = each.next();
            bool isRead = false;
            files[path] = ConfigManager::readDataFromFile(path, isRead);
            if (!path.endsWith(".zip")) continue;
            const DataFileReader archive(path, {});
            for (const std::string& member : archive.getListOfArchivedFiles())
                files[path + '/' + member.c_str()] = archive.getContentOfArchivedFile(member);
        }
    }

    ConfigManager& config = *ConfigManager::getInstance();
    ConnectionManager& connection = *ConnectionManager::getInstance();
    ApplicationStateHandler& session = *connection.getStateHandler();
};

TEST_F(Secrets, NoneGetsIntoALogOrAReportEvenWhenItIsWhatFails) {
    Log file("session", false);
    LogManager::getInstance()->setActiveLog(&file);
    const auto restoreLog = qScopeGuard([] { LogManager::getInstance()->restorePreviousLog(); });

    QByteArrayList secrets = {"own-phrase", "other-phrase", "access-code", "wrong-password",
                              "in-the-address"};
    for (int use = 0; use <= int(PassPhrase::RESOURCES); ++use)
        secrets << installedPassPhrase(PassPhrase(use)).toUtf8();
    QByteArray login;
    ::QObject listener;
    ::QObject::connect(
        connection.getNetworkAccessManager(), &QNetworkAccessManager::finished, &listener,
        [&](const QNetworkReply* reply) { login = reply->request().rawHeader("Authorization"); });

    buildRoom();
    ASSERT_TRUE(projects().save());
    ASSERT_TRUE(login.startsWith("Basic "));
    const QByteArray password = QByteArray::fromBase64(login.split(' ').last()).split(':').last();
    secrets << login.split(' ').last() << password;

    // An autosave that can't be deciphered.
    config.setSetting("Application", "pass_phrase_project_archive", "own-phrase");
    project().setDirty(true);
    projects().autosave();
    projects().finishAutosave();
    config.setSetting("Application", "pass_phrase_project_archive", "other-phrase");
    projects().startEmptyProject();
    messageBoxes.answer({QMessageBox::Yes});
    projects().offerRestore();
    EXPECT_TRUE(messageBoxes.takeTitles().contains("Fehler beim Laden"));

    // A server that refuses us, and one that isn't there.
    const QUrl server = UrlManager::getInstance()->getServerUrl();
    connection.setServer(server, "wrong-password");
    EXPECT_FALSE(session.handshake("access-code"));
    connection.setServer(QUrl("http://user:in-the-address@127.0.0.1:1"));
    EXPECT_FALSE(session.handshake("access-code"));

    connection.setServer(server, password);
    ASSERT_TRUE(session.handshake("access-code"));
    ASSERT_TRUE(session.sendCrashReport("4006"));
    session.sendCloseReport();

    QMap<QString, QByteArray> files;
    collectFiles(ConfigManager::getPath(E_PT_CLIENT_DATA) + "server/reports", files);
    ASSERT_TRUE(files.values().join().contains("could not be loaded")) << "the report holds the log";
    collectFiles(ConfigManager::getPath(E_PT_LOGS), files);
    for (const std::string& line : log.takeTexts())
        files["the log of the start"] += line.c_str();
    for (const QString& name : files.keys())
        for (int index = 0; index < secrets.size(); ++index)
            EXPECT_FALSE(files[name].contains(secrets[index]))
                << "secret " << index << " in " << qPrintable(name);
}

} // namespace
