#include "globals/errorcodes/RuntimeStateManager.h"
#include "globals/settings/ConfigManager.h"
#include "tests/journeys/Journey.h"

#include <QCoreApplication>
#include <QDir>
#include <QUrl>

#include <csignal>

using namespace Brenlix;
using namespace TESTS::PLACES;

namespace {

constexpr QVector3D ON_THE_FLOOR(150, 0, -100), BESIDE_IT(-150, 0, -200);

struct Mishaps : TESTS::Journey {
    void buildAndSaveRoom() {
        drawRoom();
        chooseMode(FURNISHING_MODE);
        saveAs("Flur");
    }

    /// Port 0 is any free one.
    QUrl startServer(int port) {
        server.start(QCoreApplication::applicationDirPath() + "/brenlix-server",
                     {"--data", m_serverFolder, "--port", QString::number(port)});
        TESTS::waitFor("the server", [this] { return server.waitForReadyRead(0); });
        return QString(server.readLine().trimmed());
    }

    void killServer() {
        server.kill();
        server.waitForFinished();
    }

    ~Mishaps() override { killServer(); }

    QProcess server;
};

TEST_F(Mishaps, AfterAKillTheWorkIsBackAndCountsAsUnsaved) {
    start();
    buildAndSaveRoom();
    drop(SOFA, ON_THE_FLOOR);
    const QString user = savedProject().documentElement().firstChildElement("User").text();
    const QString autosave = ConfigManager::getInstance()->getAutosaveFilepath(user, false);
    waitUntil("the autosave", [&] {
        return QFile::exists(autosave) && ConfigManager::getInstance()->getAutosaveSessionState();
    });
    station("before the kill");
    kill();

    launch(m_program, {"newproject"}); // the user wants something else first
    answer("Fehlerbericht", "Return");
    waitForProject(SAVED);
    quit();

    launch(m_program);
    waitForDialog("Projekt wiederherstellen");
    station("the offer");
    m_desktop.key("Return");
    waitForProject(UNSAVED);
    station("restored");
    EXPECT_EQ(count(savedProject(), SOFA), 0);

    m_desktop.key("ctrl+s");
    m_desktop.key("ctrl+q"); // while it is sent, and for afterwards
    expectRegularEnd(m_program);
    EXPECT_EQ(count(savedProject(), SOFA), 1);
    EXPECT_FALSE(QFile::exists(autosave));
}

TEST_F(Mishaps, WorkOutlivesASessionThatEnds) {
    start();
    drawRoom();
    m_program.terminate();
    expectRegularEnd(m_program);

    launch(m_program);
    waitForDialog("Projekt wiederherstellen"); // and no question about a crash before it
    m_desktop.key("Return");
    waitForProject(UNSAVED);
    m_desktop.key("ctrl+q");
    waitForDialog("Ungespeicherte Änderungen");
    ::kill(pid_t(m_program.processId()), SIGHUP);
    expectRegularEnd(m_program);

    launch(m_program);
    waitForDialog("Projekt wiederherstellen");
    m_desktop.key("n"); // meant for another window
    m_desktop.key("Escape");
    waitForProject(SAVED);
    quit();
    launch(m_program);
    answer("Projekt wiederherstellen", "Return");
    waitForProject(UNSAVED);
    station("restored");
    saveAs("Flur");
    EXPECT_EQ(savedProject().elementsByTagName("WallPoint").size(), 6);
    quit();
}

TEST_F(Mishaps, WhatIsAskedForDuringADropOrASaveIsDoneAfterIt) {
    start();
    drawRoom();
    chooseMode(FURNISHING_MODE);
    m_desktop.click(SAVE);
    m_desktop.enter("Flur");
    waitForProject(SAVED);

    carry(SOFA, ON_THE_FLOOR);
    m_desktop.releaseAndGoOn({"ctrl+s"}, SURFACE_MODE);
    waitForMode(SURFACE_MODE);
    EXPECT_EQ(count(savedProject(), SOFA), 1);

    chooseMode(FURNISHING_MODE);
    carry(SOFA, ON_THE_FLOOR);
    m_desktop.releaseAndGoOn({"ctrl+z", "ctrl+s"}, SURFACE_MODE);
    waitForMode(SURFACE_MODE);
    EXPECT_EQ(count(savedProject(), SOFA), 1);

    chooseMode(FURNISHING_MODE);
    carry(TABLE, ON_THE_FLOOR);
    m_desktop.releaseAndGoOn({}, TABLE.tab());
    drop(TABLE, BESIDE_IT);
    const auto waitForTables = [this](int number) {
        waitUntil(QString("table %1").arg(number), [this, number] {
            m_desktop.key("ctrl+s");
            return count(savedProject(), TABLE) == number;
        });
    };
    waitForTables(2);

    // Escape gives a drag up, and Alt leaves a second table on the way.
    for (const char* const key : {"Escape", "alt"})
        m_desktop.dragWithKey(TABLE.tile(), toScreen(BESIDE_IT), key, toScreen(ON_THE_FLOOR));
    waitForTables(4);
}

TEST_F(Mishaps, SavingWaitsForAServerThatHasGoneAway) {
    m_serverFolder = QDir::current().filePath("server");
    const QUrl url = startServer(0);
    ConfigManager::getInstance()->setSetting("Server_Config", "url", url.toString());
    QFile password(m_serverFolder + "/password");
    ASSERT_TRUE(password.open(QIODevice::ReadOnly));

    launch(m_program);
    waitForDialog(QCoreApplication::applicationName());
    station("the password");
    m_desktop.enter("anna\t" + password.readLine().trimmed());
    waitForProject(SAVED);
    buildAndSaveRoom();
    drop(SOFA, ON_THE_FLOOR);

    killServer();
    m_desktop.key("ctrl+s");
    waitForDialog("Fehler beim Speichern");
    station("saving fails");
    m_desktop.key("Return");
    waitForProject(UNSAVED);
    EXPECT_EQ(count(savedProject(), SOFA), 0);

    startServer(url.port());
    ::kill(pid_t(server.processId()), SIGSTOP); // it keeps the program waiting
    m_desktop.key("ctrl+s");
    waitUntil("the waiting dialog", [this] { return m_desktop.frontTitle() == "Projekt speichern"; });
    m_desktop.click(VIEW.center());
    EXPECT_EQ(m_desktop.frontTitle(), "Projekt speichern") << "who waits has to see for what";
    station("waiting");
    ::kill(pid_t(server.processId()), SIGCONT);
    waitForProject(SAVED);
    station("saved");
    EXPECT_EQ(count(savedProject(), SOFA), 1);
    quit();
}

TEST_F(Mishaps, TheHomeIsThereAgainAfterARestartForTheGraphics) {
    start();
    buildAndSaveRoom();
    drop(SOFA, ON_THE_FLOOR);
    m_desktop.click(MENU);
    m_desktop.click(GRAPHICS);
    m_desktop.click(LOWEST_QUALITY);
    m_desktop.click(APPLY_GRAPHICS);
    answer("Neustart", "Return");
    answer("Ungespeicherte Änderungen", "Return");
    expectRegularEnd(m_program);

    TESTS::waitFor("the same room", [this] {
        const QImage window = m_desktop.picture();
        return m_desktop.activeTitle() == TESTS::Desktop::MAIN_TITLE && isEnabled(window, PHOTO) &&
               window.pixelColor(FURNISHING_MODE - QPoint(0, 11)).saturationF() > 0.5 &&
               showsPicture(QRect(SOFA.tile(), QSize(80, 30)));
    });
    station("restarted");
    EXPECT_EQ(count(savedProject(), SOFA), 1);
    m_desktop.key("ctrl+q");
    TESTS::waitFor("its end", [] {
        const auto runtime = ConfigManager::getInstance()->getRuntimeStateManager();
        return runtime->getLastRuntimeState() == E_RS_SHUTDOWN;
    });
}

TEST_F(Mishaps, ASecondStartHandsItsProjectToTheFirst) {
    start();
    buildAndSaveRoom();
    m_desktop.key("ctrl+n");
    waitForMode(PLAN_MODE);
    station("a new project");

    QProcess second;
    launch(second, {"loadproject", QFileInfo(projectFile()).dir().dirName()});
    expectRegularEnd(second);
    waitForMode(FURNISHING_MODE);
    waitForProject(SAVED);
    station("handed over");
    drop(SOFA, ON_THE_FLOOR);
    save(); // without a question for the name, and into the same file
    EXPECT_EQ(count(savedProject(), SOFA), 1);
    quit();
    EXPECT_EQ(loggedErrors().join('\n').toStdString(), "");
}

} // namespace
