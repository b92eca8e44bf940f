#include "app/options/GraphicSettings.h"
#include "app/run/CrashCheck.h"
#include "app/run/SingleInstance.h"
#include "globals/settings/ConfigManager.h"
#include "tests/globals/restart.h"
#include "tests/support/FullDisk.h"

#include <QStandardPaths>
#include <QTest>
#include <QtConcurrentRun>
#include <gtest/gtest.h>

using namespace Brenlix;
using namespace ROZOZODOZERI;

namespace {

const Action NEW{ActionType::NEW, ActionTarget::PROJECT, {}};
const Action LOAD{ActionType::LOAD, ActionTarget::PROJECT, "12ab"};

std::optional<CommandLine> parse(const QString& line) {
    return CommandLine::parse(line.split(' ', Qt::SkipEmptyParts));
}

/// In a thread of its own, as the first one has to answer meanwhile.
SingleInstance::Role startAgain(const CommandLine& commandLine) {
    const auto role = QtConcurrent::run([&] { return SingleInstance().claim(commandLine); });
    return QTest::qWaitFor([&] { return role.isFinished(); }, 60000) ? role.result() : SingleInstance::FIRST;
}

TEST(CommandLine, TakesAnAccessCodeAndThenActions) {
    const struct {
        const char* line;
        const char* code;
        std::vector<Action> actions;
    } cases[] = {
        {"", "", {}},
        {"secret", "secret", {}},
        {"newproject", "", {NEW}},
        {"secret loadproject 12ab", "secret", {LOAD}},
        {"newproject loadproject 12ab", "", {NEW, LOAD}},
        {"-session 10ad_17", "", {}},
    };
    for (const auto& [line, code, actions] : cases) {
        const auto parsed = parse(line);
        ASSERT_TRUE(parsed) << line;
        EXPECT_EQ(parsed->accessCode, code) << line;
        EXPECT_TRUE(parsed->actions == actions) << line;
    }
    for (const char* line : {"--help", "one two", "loadproject", "loadproject newproject", "loadproject ../x",
                             "newproject secret"})
        EXPECT_FALSE(parse(line)) << line;
}

TEST(SingleInstance, ALaterStartHandsItsActionsToTheFirstUntilThatEnds) {
    // What a killed run leaves.
    QFile stale(QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation) + "/brenlix");
    ASSERT_TRUE(stale.open(QIODevice::WriteOnly));

    SingleInstance first;
    ASSERT_EQ(first.claim({}), SingleInstance::FIRST);
    std::vector<std::vector<Action>> heard;
    QObject::connect(&first, &SingleInstance::startedAgain,
                     [&](const auto& actions) { heard.push_back(actions); });

    EXPECT_EQ(startAgain(*parse("secret newproject loadproject 12ab")), SingleInstance::HANDED_OVER);
    EXPECT_EQ(startAgain({}), SingleInstance::HANDED_OVER) << "the second has left the socket alone";
    EXPECT_TRUE(QTest::qWaitFor([&] { return heard.size() == 2; }));
    EXPECT_TRUE((heard == std::vector<std::vector<Action>>{{NEW, LOAD}, {}}));
    EXPECT_EQ(SingleInstance().claim({}), SingleInstance::UNREACHABLE) << "its event loop stands still";

    first.release();
    EXPECT_EQ(SingleInstance().claim({}), SingleInstance::FIRST);
}

TEST(CrashCheck, KnowsABadEndUnlessAnotherVersionHadIt) {
    ConfigManager& config = *ConfigManager::getInstance();
    EXPECT_FALSE(CrashCheck().endedBadly());
    CrashCheck::storeVersions();
    config.setSetting("GraphicOptions", "Quality", 0);

    const std::pair<E_RuntimeState, bool> ends[] = {{E_RS_SHUTDOWN, false},    {E_RS_RESTART, false},
                                                    {E_RS_INITIALIZING, true}, {E_RS_CLOSING, true},
                                                    {E_RS_CRASHING, true},     {E_RS_STARTED, true}};
    for (const auto& [state, isBad] : ends) {
        config.getRuntimeStateManager()->setRuntimeState(state);
        EXPECT_EQ(CrashCheck().endedBadly(), isBad) << state;
        EXPECT_FALSE(CrashCheck(true).endedBadly()) << state;
    }
    EXPECT_TRUE(config.hasSettingGroup("GraphicOptions"));

    config.setSetting("Application", "Version", "1.5.0.1");
    EXPECT_FALSE(CrashCheck().endedBadly());
    EXPECT_FALSE(config.hasSettingGroup("GraphicOptions"));
}

TEST(CrashCheck, KnowsTheEndOnAFullDisk) {
    const auto runtime = [] { return ConfigManager::getInstance()->getRuntimeStateManager(); };
    ConfigManager::getInstance()->setSetting("Other", "text", QString(1000, 'x'));
    for (const auto& [stored, last] :
         {std::pair(E_RS_STARTED, E_RS_SHUTDOWN), {E_RS_SHUTDOWN, E_RS_CRASHING}}) {
        runtime()->setRuntimeState(stored);
        {
            const TESTS::FullDisk lasting(1000); // not enough for all settings
            runtime()->setRuntimeState(last);
        }
        TESTS::restart();
        EXPECT_EQ(runtime()->getLastRuntimeState(), stored);
        EXPECT_EQ(CrashCheck().endedBadly(), last == E_RS_CRASHING);
    }
}

TEST(GraphicSettings, HoldOnlyForTheDeviceThatTheyWereStoredFor) {
    const QString software = "llvmpipe (LLVM 15.0.6, 256 bits)", card = "Some Card 9000";
    const auto load = [](const QString& device) {
        return GraphicSettings::load(device, GraphicSettings::standardFor(device));
    };
    GraphicSettings chosen = load(card);
    EXPECT_TRUE(chosen.getOptions()[E_GO_SHADOW].toBool());
    chosen.samples = 8;
    chosen.glow = false;
    chosen.quietInterval = 300;
    chosen.store(card);

    EXPECT_EQ(load(card).samples, 8);
    EXPECT_EQ(load(card).getOptions(), chosen.getOptions());
    EXPECT_EQ(load(software).samples, 0);
    EXPECT_FALSE(load(software).getOptions()[E_GO_SHADOW].toBool());

    chosen.store(software); // for the shadows; the best filter would freeze the program
    EXPECT_TRUE(load(software).getOptions()[E_GO_SHADOW].toBool());
    EXPECT_EQ(load(software).getOptions()[E_GO_INTERPOLATION], int(E_GTF_TRILINEAR));
}

} // namespace
