#include "globals/logging/Log.h"

#include "globals/logging/LogManager.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"

#include <QDir>
#include <gmock/gmock.h>
#include <thread>

using namespace Brenlix;
using testing::ElementsAre;

namespace {

QString logPath(const char* name) {
    return ConfigManager::getPath(E_PT_LOGS) + name + ".log";
}

QByteArray content(const QString& path) {
    QFile file(path);
    file.open(QIODevice::ReadOnly);
    return file.readAll();
}

/// What a log wrote, line by line without the time.
std::vector<std::string> messages(const QString& path) {
    std::vector<std::string> result;
    for (const QByteArray& line : content(path).split('\n'))
        if (!line.isEmpty()) result.push_back(line.mid(9 + 19 + 2).trimmed().toStdString());
    return result;
}

} // namespace

TEST(Log, WritesEachLineInItsExactForm) {
    Log log("exact", true);
    log.logDebugMessage("a", "source.cpp", 7);
    log.logStatusMessage("Gr\xC3\xB6\xC3\x9F"
                         "e\nzwei",
                         "", 0);
    log.logWarningMessage("", "", 0);
    log.logErrorMessage("\xFF raw", "", 0);

    QByteArray expected;
    const char* const tags[] = {"DEBUG    ", "INFO     ", "WARNING  ", "ERROR    "};
    for (unsigned int i = 0; i < 4; ++i) {
        const LogEntry* entry = log.getEntry(i);
        EXPECT_TRUE(entry->isWritten());
        expected += tags[i] + entry->getTimeStamp().toString("dd.MM.yyyy HH:mm:ss").toLatin1() + "  " +
                    entry->getMessage().c_str() + "\r\n";
    }
    EXPECT_EQ(content(logPath("exact")), expected); // while the log is still open
}

TEST(Log, KeepsOrEmptiesAnEarlierFile) {
    { Log("old", true).logStatusMessage("first", "", 0); }
    { Log("old", false).logStatusMessage("second", "", 0); }
    EXPECT_THAT(messages(logPath("old")), ElementsAre("first", "second"));

    Log log("old", true);
    EXPECT_THAT(messages(logPath("old")), ElementsAre("first", "second")) << "nothing was logged yet";
    log.logStatusMessage("third", "", 0);
    EXPECT_THAT(messages(logPath("old")), ElementsAre("third"));

    log.resetLog(false);
    EXPECT_EQ(log.getNumEntries(), 0U);
    log.logStatusMessage("fourth", "", 0);
    log.resetLog(true);
    log.logStatusMessage("fifth", "", 0);
    EXPECT_THAT(messages(logPath("old")), ElementsAre("fifth"));
}

TEST(Log, TakesItsFileAlongToANewName) {
    Log log("before", true);
    log.logStatusMessage("one", "", 0);
    LogManager::getInstance()->updateLogName("after", &log);
    log.logStatusMessage("two", "", 0);

    EXPECT_EQ(log.getLogName(), "after");
    EXPECT_FALSE(QFile::exists(logPath("before")));
    EXPECT_THAT(messages(logPath("after")), ElementsAre("one", "two"));
    EXPECT_THAT(LogManager::getInstance()->getAllLogs(), ElementsAre(&log));
}

TEST(Log, SurvivesALogsFolderThatCannotBeMade) {
    Log log("main", true);
    LogManager::getInstance()->setActiveLog(&log);
    QDir(ConfigManager::getPath(E_PT_LOGS)).removeRecursively();
    QFile(ConfigManager::getPath(E_PT_SETTINGS) + "logs").open(QIODevice::WriteOnly);

    log.setLogName("renamed", false); // reports the missing folder to itself
    EXPECT_EQ(log.getEntry(0)->getMessage(), "Could not browse into logs directory");
    EXPECT_EQ(log.getLogName(), "renamed");
}

TEST(Log, StaysInItsFolderWhateverItsName) {
    QDir(ConfigManager::getPath(E_PT_LOGS)).mkdir("id");
    Log("id/../../x", true).logStatusMessage("here", "", 0);
    EXPECT_THAT(messages(logPath("id_.._.._x")), ElementsAre("here"));
}

TEST(Log, AnswersAnIndexPastTheEndWithAWarning) {
    const Log log("short", true);
    const std::unique_ptr<LogEntry> entry(log.getEntry(0));
    EXPECT_EQ(entry->getMessage(), "Index out of range.");
    EXPECT_EQ(entry->getLevel(), E_LL_WARNING);
    EXPECT_EQ(log.getNumEntries(), 0U);
}

TEST(Log, KeepsTheLinesOfManyThreadsWhole) {
    constexpr int THREADS = 8;
    constexpr int LINES = 500;
    auto log = std::make_unique<Log>("threads", true);
    LogManager::getInstance()->setActiveLog(log.get());
    std::vector<std::thread> threads;
    for (int t = 0; t < THREADS; ++t)
        threads.emplace_back([t, &log] {
            for (int i = 0; i < LINES; ++i) {
                logStatus(std::to_string(t) + ":" + std::to_string(i));
                EXPECT_GT(log->getNumEntries(), 0U);
            }
        });
    for (int i = 0; i < 20; ++i)
        log->setLogName("threads" + std::to_string(i), false);
    for (std::thread& thread : threads)
        thread.join();

    std::vector<int> next(THREADS, 0);
    for (const std::string& message : messages(logPath("threads19"))) {
        const size_t colon = message.find(':');
        ASSERT_NE(colon, std::string::npos) << message;
        EXPECT_EQ(std::stoi(message.substr(colon + 1)), next.at(std::stoul(message))++);
    }
    EXPECT_EQ(next, std::vector<int>(THREADS, LINES));
}

TEST(LogManager, WritesToTheLogThatWasMadeActiveLast) {
    LogManager* manager = LogManager::getInstance();
    Log a("a", true);
    auto b = std::make_unique<Log>("b", true);
    logError("dropped");
    for (Log* log : {&a, b.get(), &a, b.get()})
        manager->setActiveLog(log);
    EXPECT_EQ(manager->getActiveLog(), b.get());

    b.reset(); // wherever it was active
    EXPECT_EQ(manager->getActiveLog(), &a);
    manager->restorePreviousLog();
    EXPECT_EQ(manager->getActiveLog(), &a);
    manager->restorePreviousLog();
    manager->restorePreviousLog();
    EXPECT_EQ(manager->getActiveLog(), nullptr);
}

TEST(LogManager, KeepsTheLaterOfTwoLogsWithOneName) {
    auto first = std::make_unique<Log>("same", true);
    const Log second("same", true);
    first.reset();
    EXPECT_THAT(LogManager::getInstance()->getAllLogs(), ElementsAre(&second));
}

TEST(LogManager, DeletesTheLogsThatAreLeft) {
    int deleted = 0;
    for (const char* name : {"x", "y"})
        QObject::connect(new Log(name, true), &QObject::destroyed, [&] { ++deleted; });
    delete LogManager::getInstance();
    EXPECT_EQ(deleted, 2);
    EXPECT_THAT(LogManager::getInstance()->getAllLogs(), ElementsAre());
}
