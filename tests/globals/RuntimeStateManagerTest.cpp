#include "globals/errorcodes/RuntimeStateManager.h"

#include "globals/errorcodes/PECPoper.h"
#include "globals/errorcodes/PECPusher.h"
#include "globals/errorcodes/PECSavePoper.h"
#include "globals/errorcodes/PECScopedPoper.h"
#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/errorcodes/PECScopedSavePoper.h"
#include "globals/errorcodes/PECSetter.h"
#include "globals/logging/Log.h"
#include "globals/logging/LogManager.h"
#include "tests/globals/restart.h"

#include <csignal>
#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace Brenlix;
using testing::ElementsAre;

namespace {

RuntimeStateManager* manager() {
    return ConfigManager::getInstance()->getRuntimeStateManager();
}

QString stored(const char* key) {
    return ConfigManager::getInstance()->getSetting("Application", key).toString();
}

} // namespace

TEST(RuntimeState, TellsWhereAKilledProcessWas) {
    const pid_t process = fork();
    if (process == 0) {
        manager()->setRuntimeState(E_RS_STARTED);
        const PECScopedPusher handling(E_PEC_HANDLE_DOWNLOAD);
        { const PECScopedPusher over(E_PEC_READ_IMAGE); }
        const PECScopedPusher downloading(E_PEC_DOWNLOAD_DATA);
        raise(SIGKILL);
    }
    int status = 0;
    waitpid(process, &status, 0);
    ASSERT_TRUE(WIFSIGNALED(status));

    EXPECT_EQ(manager()->getLastRuntimeState(), E_RS_STARTED);
    EXPECT_THAT(manager()->getPECStack(),
                ElementsAre(E_PEC_RUNNING, E_PEC_HANDLE_DOWNLOAD, E_PEC_DOWNLOAD_DATA));
    EXPECT_EQ(stored("pec"), "400;7001;7031");
    EXPECT_LT(
        qAbs(ConfigManager::getInstance()->getLastLifeTime().second.secsTo(QDateTime::currentDateTime())),
        10);

    manager()->setRuntimeState(E_RS_INITIALIZING);
    EXPECT_EQ(stored("pec"), "300");
}

TEST(RuntimeState, IsFoundByTheNextStart) {
    EXPECT_EQ(manager()->getLastRuntimeState(), E_RS_FIRSTSTART);
    EXPECT_THAT(manager()->getPECStack(), ElementsAre(E_PEC_NONE));

    const std::pair<int, const char*> codes[] = {{1, "300"}, {2, "400"}, {3, "500"}, {4, "600"}, {5, "0"},
                                                 {6, "0"},   {7, "0"},   {9, "0"},   {8, "0"}};
    for (const auto& [state, code] : codes) {
        manager()->setRuntimeState(static_cast<E_RuntimeState>(state));
        TESTS::restart();
        EXPECT_EQ(manager()->getLastRuntimeState(), state);
        EXPECT_EQ(manager()->getPECStackString(), code) << state;
    }
    EXPECT_FALSE(ConfigManager::getInstance()->hasSetting("Application", "last_runtime_state"));

    manager()->setRuntimeState(E_RS_STARTED);
    manager()->setRuntimeState(static_cast<E_RuntimeState>(10));
    EXPECT_EQ(manager()->getLastRuntimeState(), E_RS_STARTED);
    EXPECT_EQ(stored("pec"), "0");
}

TEST(RuntimeState, ReadsATrailThatWasEditedByHand) {
    ConfigManager::getInstance()->setSetting("Application", "pec", "400;;x;7031");
    ConfigManager::getInstance()->setSetting("Application", "last_runtime_state", "Crashed");
    TESTS::restart();
    EXPECT_EQ(manager()->getPECStackString(), "400;0;0;7031");
    EXPECT_EQ(manager()->getLastRuntimeState(), E_RS_CRASHED);
}

TEST(RuntimeState, ManyStepsLeaveOtherSettingsAlone) {
    ConfigManager* const config = ConfigManager::getInstance();
    manager()->setRuntimeState(E_RS_STARTED);
    for (int i = 0; i < 5; ++i) {
        const PECScopedPusher reading(E_PEC_READ_IMAGE);
        config->setSetting("A group before", "pec", i);
        {
            const PECScopedPusher downloading(E_PEC_DOWNLOAD_DATA);
            EXPECT_EQ(stored("pec"), "400;803;7031");
        }
        EXPECT_EQ(stored("pec"), "400;803");
        EXPECT_EQ(config->getSetting("A group before", "pec").toInt(), i);
    }
    EXPECT_EQ(stored("pec"), "400");
}

TEST(RuntimeState, BracketsPushAndPopTheirOwnCode) {
    Log log("pec", true);
    LogManager::getInstance()->setActiveLog(&log);
    const auto newMessages = [&] {
        std::vector<std::string> messages;
        for (const LogEntry* entry : log.getEntries())
            messages.push_back(entry->getMessage());
        log.resetLog(true);
        return messages;
    };
    manager()->setRuntimeState(E_RS_STARTED);

    PECPusher{E_PEC_MOVE_OBJECT_MOUSE};
    PECSetter{E_PEC_MOVE_OPENING_MOUSE};
    manager()->writeToLog();
    PECSavePoper{E_PEC_MOVE_OBJECT_MOUSE};
    EXPECT_THAT(newMessages(), ElementsAre("PEC stack: 400;412022",
                                           "Could not pop PEC becaus current PEC not equal given PEC."));
    {
        const PECScopedSavePoper poper(E_PEC_MOVE_OPENING_MOUSE);
        EXPECT_EQ(manager()->getCurrentPEC(), E_PEC_MOVE_OPENING_MOUSE);
    }
    EXPECT_THAT(manager()->getPECStack(), ElementsAre(E_PEC_RUNNING));
    EXPECT_THAT(newMessages(), ElementsAre());

    { const PECPoper poper; }
    { const PECScopedPoper poper; }
    PECSavePoper{E_PEC_RUNNING};
    EXPECT_THAT(manager()->getPECStack(), ElementsAre(E_PEC_RUNNING));
    EXPECT_THAT(newMessages(), ElementsAre("Could not pop PEC.", "Could not pop PEC.", "Could not pop PEC."));
}
