#include "globals/errorcodes/RuntimeStateManager.h"
#include "globals/settings/ConfigManager.h"
#include "tests/support/TestHome.h"

#include <QCoreApplication>
#include <QDir>
#include <QProcess>
#include <QTest>
#include <gtest/gtest.h>

using namespace Brenlix;

namespace {

constexpr int PATIENCE = 240000; // milliseconds

/// The program as a user starts it, in the test's home and on a screen that no other test types on.
struct RealProgram : testing::Test {
    RealProgram() {
        qunsetenv("DISPLAY");
        screen.emplace();
        config.setPrefferedLang("de");
    }

    static void start(QProcess& process, const QStringList& arguments = {}) {
        process.start(QCoreApplication::applicationDirPath() + "/brenlix", arguments);
    }

    static int exitCodeOf(QProcess& process) {
        process.waitForFinished(PATIENCE);
        return process.state() == QProcess::NotRunning && process.exitStatus() == QProcess::NormalExit
                   ? process.exitCode()
                   : -1;
    }

    /// Waits for a window of that title, and presses the key in it.
    bool press(const QString& title, const QString& key) {
        bool isPressed = false;
        return QTest::qWaitFor(
                   [&] {
                       isPressed =
                           isPressed ||
                           QProcess::execute("xdotool", {"sleep", "0.5", "search", "--onlyvisible", "--name",
                                                         '^' + title + '$', "windowfocus", "sleep", "0.5",
                                                         "key", "--window", "0", key}) == 0;
                       return isPressed || program.state() == QProcess::NotRunning;
                   },
                   PATIENCE) &&
               isPressed;
    }

    E_RuntimeState state() const { return config.getRuntimeStateManager()->getLastRuntimeState(); }
    bool waitUntilStarted() {
        return QTest::qWaitFor(
                   [&] { return state() == E_RS_STARTED || program.state() == QProcess::NotRunning; },
                   PATIENCE) &&
               state() == E_RS_STARTED;
    }

    static QString logs() {
        QString text;
        bool read = false;
        for (const QFileInfo& file : QDir(ConfigManager::getPath(E_PT_LOGS)).entryInfoList(QDir::Files))
            text += ConfigManager::readDataFromFile(file.filePath(), read);
        return text;
    }

    ConfigManager& config = *ConfigManager::getInstance();
    std::optional<TESTS::TestScreen> screen;
    QProcess program, second;
};

TEST_F(RealProgram, ShowsItsWindowTakesOverASecondStartAndEndsWithoutAnError) {
    start(program, {"access-code", "newproject"});
    ASSERT_TRUE(waitUntilStarted()) << logs().toStdString();
    QFile words(QString("/proc/%1/cmdline").arg(program.processId()));
    ASSERT_TRUE(words.open(QIODevice::ReadOnly));
    EXPECT_FALSE(words.readAll().contains("access-code")) << "every account can read it";
    EXPECT_FALSE(QFile::permissions(config.getPath(E_PT_SETTINGS)) & (QFile::ExeGroup | QFile::ExeOther));

    start(second, {"newproject"});
    EXPECT_EQ(exitCodeOf(second), 0);
    EXPECT_EQ(state(), E_RS_STARTED);

    ASSERT_TRUE(press("brenlix", "ctrl+q"));
    EXPECT_EQ(exitCodeOf(program), 0) << program.readAllStandardError().toStdString();
    EXPECT_EQ(state(), E_RS_SHUTDOWN);
    EXPECT_TRUE(logs().contains("The program has ended."));
    EXPECT_FALSE(logs().contains("ERROR")) << logs().toStdString();
}

TEST_F(RealProgram, LeavesTheTemporaryFilesToAnotherOneWithTheSameHome) {
    start(program);
    ASSERT_TRUE(waitUntilStarted()) << logs().toStdString();
    QTemporaryDir otherComputer;
    qputenv("XDG_RUNTIME_DIR", otherComputer.path().toLocal8Bit());
    start(second);
    ASSERT_TRUE(QTest::qWaitFor([&] { return state() != E_RS_STARTED; }, PATIENCE));
    ASSERT_TRUE(waitUntilStarted()) << logs().toStdString();

    QFile package(ConfigManager::getPath(E_PT_TMP) + "package.zip");
    ASSERT_TRUE(package.open(QIODevice::WriteOnly));
    program.terminate();
    EXPECT_EQ(exitCodeOf(program), 0);
    EXPECT_TRUE(package.exists());
    second.terminate();
    EXPECT_EQ(exitCodeOf(second), 0);
    EXPECT_FALSE(package.exists());
}

TEST_F(RealProgram, KeepsUnsavedWorkWhenItsDisplayGoes) {
    start(program);
    ASSERT_TRUE(waitUntilStarted()) << logs().toStdString();
    ASSERT_TRUE(press("brenlix", "F5"));                                     // it takes input
    QProcess::execute("xdotool", {"mousemove", "640", "512", "click", "1"}); // a corner in the plan
    QTest::qWait(2000);
    screen.reset();
    EXPECT_EQ(exitCodeOf(program), 1);

    qunsetenv("DISPLAY");
    screen.emplace();
    start(program);
    EXPECT_TRUE(press("Projekt wiederherstellen", "Return")) << "and no question about a crash before it";
    program.terminate();
    EXPECT_EQ(exitCodeOf(program), 0);
}

TEST_F(RealProgram, SaysWhyItCannotStart) {
    start(program, {"loadproject"});
    EXPECT_EQ(exitCodeOf(program), 2);
    EXPECT_TRUE(program.readAllStandardError().startsWith("usage: brenlix"));
    start(program, {"--help"});
    EXPECT_EQ(exitCodeOf(program), 0);
    EXPECT_TRUE(program.readAllStandardOutput().startsWith("usage: brenlix"));

    const QByteArray display = qgetenv("DISPLAY");
    qputenv("DISPLAY", ":99999");
    start(program);
    qputenv("DISPLAY", display);
    EXPECT_EQ(exitCodeOf(program), 1);
    EXPECT_EQ(program.readAllStandardError(),
              "brenlix needs an X11 display, and the one that DISPLAY names (:99999) doesn't answer.\n");

    for (const auto& [variable, value] :
         {std::pair{"LIBGL_DRIVERS_PATH", "/nowhere"}, {"MESA_GL_VERSION_OVERRIDE", "1.5"}}) {
        qputenv(variable, value);
        start(program);
        qunsetenv(variable);
        ASSERT_TRUE(press("Start nicht möglich", "Return")) << variable;
        EXPECT_EQ(exitCodeOf(program), 1) << variable;
        EXPECT_EQ(state(), E_RS_SHUTDOWN) << variable;
    }

    config.setSetting("Server_Config", "url", "http://127.0.0.1:1");
    start(program);
    ASSERT_TRUE(press("Keine Verbindung zum Server", "Return"));
    EXPECT_EQ(exitCodeOf(program), 1);
    EXPECT_EQ(state(), E_RS_SHUTDOWN);
}

} // namespace
