// What goes wrong around the program: it is killed, the disk is full, its folders can't be written.
// KILLS and KILLS_SEED in the environment make more and other kills.

#include "app/run/SingleInstance.h"
#include "globals/settings/ConfigManager.h"
#include "server/Storage.h"
#include "tests/app/Program.h"
#include "tests/support/FullDisk.h"
#include "tests/support/fromEnvironment.h"
#include "workbench/environment/Environment.h"
#include "workbench/floorconstruct/ConstructPoint.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/modelcommands/ConstructPointCmd.h"
#include "workbench/floorconstruct/modelcommands/FloorConstructCmd.h"
#include "workbench/undo/RedoUndoManager.h"

#include <QDir>
#include <QFileSystemWatcher>
#include <QProcess>
#include <QRandomGenerator>
#include <QScopeGuard>
#include <QStandardPaths>
#include <QTest>
#include <gmock/gmock.h>

#include <iostream>
#include <linux/capability.h>
#include <sys/syscall.h>
#include <unistd.h>

using namespace Brenlix;
using testing::AnyOf;
using testing::Contains;
using TESTS::fromEnvironment;
using TESTS::FullDisk;
using TESTS::Program;

namespace {

constexpr int PATIENCE_MS = 240000;

// The states of a project are told apart by a number, which is where its sun stands. While its plan is
// edited, a corner stands there, too.
constexpr int NUM_STATES = 170;

bool isInPlan() {
    return Program::workSpace().getWorkingMode() == WORKBENCH::WorkSpace::E_WM_FLOORPLAN;
}

SmartPtr<FLOORCONSTRUCT::FloorConstruct> plan() {
    return WORKBENCH::ConstructionSpace::getInstance()->getFloorConstruct();
}

int stateOfProject() {
    return qRound(Program::workSpace().getEnvironment()->getSunLongitude());
}

void changeProjectTo(int state) {
    Program::workSpace().getEnvironment()->setSunLongitude(float(state));
    Program::project().setDirty(true);
    if (!isInPlan()) return;
    const SmartPtr<FLOORCONSTRUCT::ConstructPoint> corner = plan()->getConstructPoint(0);
    const BASE::Vector2 place(-1000.0f - float(state), corner->getConstructionPoint().y());
    auto move = std::make_unique<MODELCOMMANDS::ConstructPointCmd>(corner);
    move->setPostConstructPointPos(place);
    corner->setConstructionPoint(place);
    auto mark = std::make_unique<MODELCOMMANDS::FloorConstructCmd>(plan());
    mark->setPostDirty(true);
    plan()->setDirty(true);
    WORKBENCH::RedoUndoManager& history = *Program::workSpace().getRedoUndoManager();
    history.pushUndoCommand(std::move(move), 0);
    history.pushUndoCommand(std::move(mark), 0);
}

QString serverFolder() {
    return ConfigManager::getPath(E_PT_CLIENT_DATA) + "server";
}

/// Until it is on the disk, or the user has been told that it isn't.
void autosave(Program& program) {
    program.projects().autosave();
    program.projects().finishAutosave();
    QCoreApplication::processEvents();
}

/// Of the project that was saved last: what is restored may have become one of its own. Gives up all changes.
int stateOfSaved(Program& program) {
    const auto list = SERVER::Storage(serverFolder()).listProjects();
    program.projects().startEmptyProject();
    const bool isWhole = !list.empty() && program.projects().loadProject(list[0].id);
    return isWhole && Program::project().getNumRooms() == 1 ? stateOfProject() : -1;
}

/// Accepts what is offered, if anything is.
int stateAfterRestoring(Program& program) {
    program.messageBoxes.answer({QMessageBox::Yes});
    program.projects().offerRestore();
    const int state = Program::project().getNumRooms() == 1 ? stateOfProject() : -1;
    const bool fits = !isInPlan() || qRound(plan()->getPositions().at(0).x()) == -1000 - state;
    return fits ? state : -1;
}

/// Without what was changed in the plan.
void changeMode(Program& program, bool toPlan) {
    if (toPlan == isInPlan()) return;
    program.messageBoxes.answer({QMessageBox::Yes, QMessageBox::No});
    Program::chooseMode(toPlan ? WORKBENCH::WorkSpace::E_WM_FLOORPLAN : WORKBENCH::WorkSpace::E_WM_OBJECTS);
}

// Kills

constexpr const char* VICTIM = "BRENLIX_VICTIM_OF";
constexpr const char* SEED = "KILLS_SEED";

/// Says what it finds of its forerunner's work, then saves and autosaves until it is killed.
void liveAsVictim(const QString& home) {
    qputenv("HOME", QFile::encodeName(home));
    for (const char* variable : {"XDG_DATA_HOME", "XDG_CONFIG_HOME", "XDG_CACHE_HOME"})
        qunsetenv(variable);
    const bool isFirst = !QFile::exists(serverFolder());

    Program program; // declines the offer
    if (isFirst) {
        Program::buildRoom();
        changeProjectTo(0);
        ASSERT_TRUE(program.projects().save());
    }
    const int saved = stateOfSaved(program);
    int state = stateAfterRestoring(program);
    std::cout << "found " << saved << ' ' << state << std::endl;

    QRandomGenerator random(unsigned(qEnvironmentVariableIntValue(SEED)));
    for (const QDeadlineTimer abandoned(PATIENCE_MS); !abandoned.hasExpired();) {
        const bool saves = random.bounded(3) == 0;
        changeMode(program, !saves && random.bounded(2) == 0);
        changeProjectTo(state = (state + 1) % NUM_STATES);
        std::cout << (saves ? "saving " : "autosaving ") << state << std::endl;
        if (saves)
            program.projects().save();
        else
            autosave(program);
        ASSERT_FALSE(Program::project().isDirty(!saves));
        std::cout << "done" << std::endl;
    }
}

/// A state that was reported as written, and the one that was on its way.
struct Promise {
    int kept = 0;
    int coming = 0;
};

/// Most of the time goes into preparing what is written. So every other kill waits for a file to be touched.
void waitForMomentToKill(bool waitsForFile, QRandomGenerator& random) {
    QTest::qWait(random.bounded(1000));
    if (!waitsForFile) return;
    const SERVER::Storage storage(serverFolder());
    QFileSystemWatcher watcher({random.bounded(2)
                                    ? ConfigManager::getPath(E_PT_APP_PROJECTS)
                                    : storage.projectsFolder() + '/' + storage.listProjects().at(0).id});
    QEventLoop loop;
    QObject::connect(&watcher, &QFileSystemWatcher::directoryChanged, &loop, &QEventLoop::quit);
    QTimer::singleShot(PATIENCE_MS / 10, &loop, &QEventLoop::quit);
    loop.exec();
}

TEST(Disaster, AKillWhileSavingLeavesTheOldOrTheNewProjectAndAProgramThatStarts) {
    if (qEnvironmentVariableIsSet(VICTIM)) return liveAsVictim(qEnvironmentVariable(VICTIM));
    qputenv(VICTIM, qgetenv("HOME"));
    const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
    const int kills = fromEnvironment("KILLS", 3), seed = fromEnvironment(SEED, 1);
    SCOPED_TRACE(std::string(SEED) + '=' + std::to_string(seed));
    QRandomGenerator random{unsigned(seed)};

    Promise saved, latest;
    for (int round = 0; round <= kills && !HasFailure(); ++round) {
        QProcess victim;
        victim.setProcessChannelMode(QProcess::ForwardedErrorChannel);
        qputenv(SEED, QByteArray::number(seed + round)); // a victim's own
        victim.start(QCoreApplication::applicationFilePath(),
                     {QString("--gtest_filter=%1.%2").arg(test.test_suite_name(), test.name())});
        QByteArrayList words;
        for (QByteArray said; words.value(0) != "found"; said += words.join(' ') + '\n') {
            while (!victim.canReadLine())
                ASSERT_TRUE(victim.waitForReadyRead(PATIENCE_MS))
                    << "no start after kill " << round << ": " << qPrintable(victim.errorString()) << '\n'
                    << said.data();
            words = victim.readLine().trimmed().split(' ');
        }
        EXPECT_THAT(words.at(1).toInt(), AnyOf(saved.kept, saved.coming)) << "after kill " << round;
        EXPECT_THAT(words.at(2).toInt(), AnyOf(latest.kept, latest.coming)) << "after kill " << round;
        saved.kept = saved.coming = words.at(1).toInt();
        latest.kept = latest.coming = words.at(2).toInt();

        if (round < kills) waitForMomentToKill(round % 2 == 0, random);
        EXPECT_EQ(victim.state(), QProcess::Running) << victim.readAll().toStdString();
        victim.kill();
        victim.waitForFinished();
        while (victim.canReadLine()) {
            words = victim.readLine().trimmed().split(' ');
            if (words[0] == "saving") saved.coming = words.at(1).toInt();
            if (words[0].endsWith("saving")) latest.coming = words.at(1).toInt();
            if (words[0] != "done") continue;
            saved.kept = saved.coming;
            latest.kept = latest.coming;
        }
    }
}

// Disks that take nothing

/// Even for root, in the threads that are started from now on.
void obeyPermissions() {
    __user_cap_header_struct header{_LINUX_CAPABILITY_VERSION_3, 0};
    __user_cap_data_struct sets[_LINUX_CAPABILITY_U32S_3]{};
    ASSERT_EQ(syscall(SYS_capget, &header, sets), 0);
    sets[0].effective &= ~(1U << CAP_DAC_OVERRIDE);
    ASSERT_EQ(syscall(SYS_capset, &header, sets), 0);
}

/// While it lives, nothing in the user's home can be written.
auto protectHome() {
    const auto change = [](const char* mode) { QProcess::execute("chmod", {"-R", mode, QDir::homePath()}); };
    change("a-w");
    return qScopeGuard([change] { change("u+w"); });
}

/// Works on under that trouble, which lasts as long as what it answers.
template<typename Trouble>
void expectMessagesAndNoLoss(Trouble trouble) {
    constexpr int SAVED = 10, AUTOSAVED = 20, IN_TROUBLE = 30;
    Program program;
    PROJECTMANAGER::WorkSpaceManager& projects = program.projects();
    Program::buildRoom();
    changeProjectTo(SAVED);
    ASSERT_TRUE(projects.save());
    changeProjectTo(AUTOSAVED);
    autosave(program);
    changeProjectTo(IN_TROUBLE);

    std::map<std::string, QStringList> told; // the test can't write a complaint either
    bool isSaved = false, mayClose = false;
    {
        const auto lasting = trouble();
        autosave(program);
        told["autosave"] = program.messageBoxes.takeTitles();
        isSaved = projects.save();
        told["save"] = program.messageBoxes.takeTitles();
        program.messageBoxes.answer({QMessageBox::Apply});
        mayClose = projects.mayClose();
        told["keep for later"] = program.messageBoxes.takeTitles();
        Program::action(Actions::PHOTO).trigger();
        told["photo"] = program.messageBoxes.takeTitles();
    }
    EXPECT_THAT(told["autosave"], Contains("Automatische Sicherung"));
    EXPECT_THAT(told["save"], Contains("Fehler beim Speichern"));
    EXPECT_THAT(told["keep for later"], Contains("Fehler beim Speichern"));
    EXPECT_EQ(told["photo"].size(), 1);
    EXPECT_FALSE(isSaved || mayClose);
    EXPECT_EQ(stateOfProject(), IN_TROUBLE);
    EXPECT_TRUE(Program::project().isDirty(false));

    EXPECT_EQ(stateOfSaved(program), SAVED);
    EXPECT_EQ(stateAfterRestoring(program), AUTOSAVED);
    EXPECT_TRUE(projects.save());
    EXPECT_EQ(stateOfSaved(program), AUTOSAVED);
}

TEST(Disaster, AFullDiskIsToldAndCostsNothingThatWasSaved) {
    expectMessagesAndNoLoss([] { return FullDisk(0); });
}

TEST(Disaster, NorDoesOneThatFillsUpInTheMiddleOfAFile) {
    expectMessagesAndNoLoss([] { return FullDisk(1000); });
}

TEST(Disaster, NorDoFoldersThatCannotBeWritten) {
    obeyPermissions();
    expectMessagesAndNoLoss(protectHome);
}

TEST(Disaster, AFullDiskIsNotTakenForAnotherRun) {
    const auto claim = [] {
        const FullDisk lasting(0);
        return SingleInstance().claim({});
    };
    EXPECT_EQ(claim(), SingleInstance::FIRST);

    QLockFile silentRun(QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation) + "/brenlix.lock");
    ASSERT_TRUE(silentRun.tryLock());
    EXPECT_EQ(claim(), SingleInstance::UNREACHABLE);
}

TEST(Disaster, AFirstStartInAHomeThatCannotBeWrittenSaysSo) {
    obeyPermissions();
    const auto lasting = protectHome();
    TESTS::MessageBoxes messageBoxes;
    EXPECT_FALSE(Workplace().connectToServer({}));
    EXPECT_EQ(messageBoxes.takeTitles(), QStringList("Start nicht möglich"));
}

} // namespace
