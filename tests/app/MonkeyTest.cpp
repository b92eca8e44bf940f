// MONKEY_SEED and MONKEY_STEPS in the environment make other and longer runs.

#include "tests/app/Monkey.h"

#include "globals/errorcodes/RuntimeStateManager.h"
#include "globals/progress/StateHandler.h"
#include "globals/settings/ConfigManager.h"
#include "gui/frame/MainFrame.h"
#include "manipulation/plan/ConstructionEdit.h"
#include "rozozodozeri/ProjectHandler.h"
#include "tests/support/WorkbenchDescription.h"
#include "tests/support/fromEnvironment.h"
#include "workbench/environment/Environment.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/undo/RedoUndoManager.h"

#include <OgreRoot.h>
#include <QRegularExpression>
#include <QTest>
#include <QUndoView>
#include <gtest/gtest.h>

using namespace Brenlix;
using TESTS::fromEnvironment;
using TESTS::Monkey;
using WORKBENCH::WorkSpace;

namespace {

constexpr int USUAL_STEPS = 60;
constexpr int STEPS_PER_RUN = 30; ///< few enough for the undo limit
constexpr int PATIENCE_MS = 20000;

/// The program tells by the depth of the event loops whether it is waiting for something.
void inEventLoop(const std::function<void()>& work) {
    QEventLoop loop;
    QTimer::singleShot(0, &loop, [&] {
        work();
        loop.quit();
    });
    loop.exec();
}

/// Whether two lines differ in nothing but the rounding of their numbers. After loading, the corners of the
/// plan are found from the middle of the walls: where these run almost straight on, up to 0.04 cm away.
bool areAlike(const QString& first, const QString& second) {
    static const QRegularExpression GAP("[ (),]+");
    const QStringList these = first.split(GAP), those = second.split(GAP);
    return std::equal(
        these.begin(), these.end(), those.begin(), those.end(), [](const auto& a, const auto& b) {
            bool isNumber = false;
            const double number = a.toDouble(&isNumber);
            return a == b || (isNumber && std::abs(number - b.toDouble()) < 0.05 + std::abs(number) * 1e-5);
        });
}

std::string differences(QStringList actual, const QStringList& expected) {
    QStringList missing, report;
    for (const QString& line : expected)
        if (!actual.removeOne(line)) missing << line;
    for (const QString& line : missing) {
        const auto twin = std::find_if(actual.begin(), actual.end(),
                                       [&](const QString& each) { return areAlike(each, line); });
        if (twin != actual.end())
            actual.erase(twin);
        else
            report << "- " + line;
    }
    for (const QString& line : actual)
        report << "+ " + line;
    return report.join('\n').toStdString();
}

struct Abuse : testing::Test, TESTS::Program {
    Abuse() {
        QWidget& frame = *window().getMainWidget();
        frame.resize(1100, 640); // fewer pixels and fewer frames: more steps
        window().setAutoUpdate(true, 200);
        QTest::qWait(100);
        const auto note = [this] { hasLeftStep = true; };
        QAction::connect(history.getUndoAction(), &QAction::triggered, steps.get(), note);
        QAction::connect(history.getRedoAction(), &QAction::triggered, steps.get(), note);
        WorkSpace::connect(&workSpace(), &WorkSpace::workingModeChanged, steps.get(), note);
    }

    /// What has not been given back, once the gestures that end by a timer have had their time.
    std::string leftBehind() const {
        std::string left;
        const auto isSettled = [&] {
            left.clear();
            if (workSpace().isLocked()) left += " lock";
            if (QGuiApplication::overrideCursor()) left += " cursor";
            if (codes().getPECStack() != usualCodes)
                left += " codes " + codes().getPECStackString().toStdString();
            if (!StateHandler::getInstance()->getProcessName().isEmpty()) left += " process";
            return left.empty();
        };
        QCoreApplication::processEvents();
        return QTest::qWaitFor(isSettled, PATIENCE_MS) ? "" : left;
    }

    QStringList& beginning() { return beginnings[workSpace().getWorkingMode() == WorkSpace::E_WM_FLOORPLAN]; }

    static const RuntimeStateManager& codes() {
        return *ConfigManager::getInstance()->getRuntimeStateManager();
    }

    static QStringList describe() {
        const Ogre::SceneManager& scene = *Ogre::Root::getSingleton().getSceneManagers().begin()->second;
        // How a board's faces are cut into triangles hangs on the last digits of its length.
        static const QRegularExpression TRIANGLES(R"(^plane \w*strip.*, \K\d+ indices)");
        QStringList lines = TESTS::describeWorkSpace(workSpace(), scene).replaceInStrings(TRIANGLES, {});
        // Only the plan's steps change the background image.
        if (workSpace().getWorkingMode() != WorkSpace::E_WM_FLOORPLAN)
            lines.replaceInStrings(QRegularExpression("^plot.*"), {});
        const auto plan = WORKBENCH::ConstructionSpace::getInstance()->getFloorConstruct();
        QString outline = plan->isSketch() ? "sketch" : "outline";
        for (const BASE::Vector2& corner : plan->getPositions()) {
            lines << QString("corner (%1 %2)").arg(corner.x()).arg(corner.y());
            outline += ' ' + lines.last();
        }
        return lines << outline
                     << QString("height %1, walls %2, boards %3 of %4 by %5")
                            .arg(plan->getRoomHeight())
                            .arg(plan->getWallThickness())
                            .arg(plan->getBaseBoardsEnabled())
                            .arg(plan->getBaseBoardHeight())
                            .arg(plan->getBaseBoardThickness());
    }

    /// Of that, what a file keeps.
    static QStringList describeLasting() {
        static const QRegularExpression PASSING(
            R"(^(plot|sketch|outline|plane topwall).*)" // not saved; an outline may come back reversed
            R"(|^\S+ on \S+|Licht\d+|DEFAULT_\w+)"      // named anew
            R"(|\S+(?= -?90 \d+ \d (true|false)))");    // the longitude of a light that is upright
        return describe().replaceInStrings(PASSING, {});
    }

    void expectChangesToCountAsUnsaved() {
        if (project().isDirty(false)) return;
        const QStringList present = describeLasting();
        const auto file = std::pair(project().getProjectId(), project().getProjectVersion());
        if (std::exchange(cleanFile, file) == file) {
            EXPECT_EQ(differences(present, cleanState), "") << "and yet nothing is to be saved";
        }
        cleanState = present;
    }

    /// What a step of the history may have changed.
    static QStringList describeUndoable() {
        if (workSpace().getWorkingMode() != WorkSpace::E_WM_FLOORPLAN) {
            const WORKBENCH::Environment& sky = *workSpace().getEnvironment();
            return describe() << QString("sun %1 in %2, ambient light %3")
                                     .arg(sky.getSunVisibility())
                                     .arg(sky.getSunLongitude())
                                     .arg(sky.getAmbientAttenuation());
        }
        const auto plan = WORKBENCH::ConstructionSpace::getInstance()->getFloorConstruct();
        const auto selected = MANIPULATION::ConstructElement::selected();
        QString line = QString("selected %1 %2, references").arg(selected.type).arg(selected.index);
        for (const auto& wall : plan->getConstructEdges())
            line += ' ' + QString::number(wall->getReference());
        return describe() << line;
    }

    /// Empty while an edit in a panel may go on.
    QString describeSteps() const {
        if (history.getRedoUndoMacro(0)) return {};
        return QString("step %1 of %2, after '%3' and before '%4'")
            .arg(steps->stack()->index())
            .arg(steps->stack()->count())
            .arg(history.undoText(), history.redoText());
    }

    /// One that changes nothing leaves what can be undone and redone.
    void expectNoIdleStepAfter(const std::function<void()>& gesture) {
        const QStringList project = describeUndoable();
        const QString before = describeSteps();
        const int index = steps->stack()->index();
        const bool couldRedo = history.canRedo();
        hasLeftStep = false;
        gesture();
        const int way = steps->stack()->index() - index;
        // Who doesn't want the changes to a plan gets them taken back, and can redo them.
        const bool hasTakenBack = !couldRedo && history.canRedo();
        const bool mayBeBack = hasLeftStep || hasTakenBack || way > 1 || way < 0;
        const QString after = describeSteps();
        if (!mayBeBack && !before.isEmpty() && !after.isEmpty() && before != after) {
            EXPECT_FALSE(describeUndoable() == project)
                << "and yet from " << before.toStdString() << " to " << after.toStdString();
        }
    }

    void expectUndoAndRedoToLeadBackAndForth() {
        const QStringList end = describe();
        int steps = 0;
        for (; history.canUndo(); ++steps) {
            Monkey::note("  back: " + history.undoText());
            history.getUndoAction()->trigger();
        }
        EXPECT_EQ(differences(describe(), beginning()), "") << "after undoing all";
        for (; steps > 0; --steps)
            history.getRedoAction()->trigger();
        EXPECT_EQ(differences(describe(), end), "") << "after redoing all";
    }

    /// As the server has it, but for what counts the saves and for the view from above: until the user moves
    /// it, it follows the room and the window.
    QStringList saved() const {
        const QString id = QString::fromStdString(project().getProjectId());
        QString document = ROZOZODOZERI::ProjectHandler().downloadProject(id);
        EXPECT_FALSE(document.isEmpty());
        static const QRegularExpression PASSING(
            R"(<(ProjectVersion|LastModified)\b.*|<CameraAdjustment metapher="satellite"[^~]*?</CameraAdjustment>)");
        return document.remove(PASSING).split('\n');
    }

    /// Leaves the project as it is loaded, or a new one where the plan is no room that could be saved.
    void expectSavingAgainToChangeNothing() {
        messageBoxes.answer({QMessageBox::Yes, QMessageBox::Yes, QMessageBox::Yes});
        if (project().getNumRooms() > 0 && !projects().finishFloorPlan({})) return startAgain();
        ASSERT_TRUE(projects().save());
        const QStringList first = saved(), lasting = describeLasting();
        ASSERT_TRUE(projects().loadProject(QString::fromStdString(project().getProjectId())));
        EXPECT_EQ(differences(describeLasting(), lasting), "") << "after loading";
        ASSERT_TRUE(projects().save());
        const QStringList second = saved();
        const auto [before, after] = std::mismatch(first.begin(), first.end(), second.begin(), second.end());
        EXPECT_TRUE(first == second) << qPrintable(first.value(int(before - first.begin())).left(500)) << '\n'
                                     << qPrintable(second.value(int(after - second.begin())).left(500));
    }

    void startAgain() {
        Monkey::note("  new project");
        messageBoxes.answer({QMessageBox::Discard});
        ASSERT_TRUE(projects().newProject());
        beginning() = describe();
        cleanFile = {};
        if (monkey.oneIn(6)) return;
        action(Actions::DRAW_WALLS).trigger();
        drawRoom();
        BaseController::finishAllEditing();
        if (!monkey.oneIn(4)) chooseMode(WorkSpace::E_WM_OBJECTS);
    }

    const int seed = fromEnvironment("MONKEY_SEED", 1);
    const int numSteps = fromEnvironment("MONKEY_STEPS", USUAL_STEPS);
    const std::vector<E_PotentialErrorCode> usualCodes = codes().getPECStack();
    WORKBENCH::RedoUndoManager& history = *workSpace().getRedoUndoManager();
    const std::unique_ptr<QUndoView> steps{history.getUndoView()};
    bool hasLeftStep = false;                       ///< by undo, redo or another mode
    QStringList beginnings[2];                      ///< of the undo history and of the plan's own
    std::pair<std::string, unsigned int> cleanFile; ///< id and version
    QStringList cleanState;                         ///< as the project was when it last had nothing to save
    Monkey monkey{*this, unsigned(seed)};
};

TEST_F(Abuse, WhateverAMonkeyDoesEndsCleanlyAndCanBeUndoneRedoneAndSaved) {
    SCOPED_TRACE("MONKEY_SEED=" + std::to_string(seed));
    buildRoom();
    log.takeTexts();
    beginning() = describe();
    for (int step = 1; step <= numSteps && !HasFatalFailure(); ++step) {
        Monkey::note(QString("step %1 in mode %2").arg(step).arg(workSpace().getWorkingMode()));
        expectNoIdleStepAfter([&] {
            inEventLoop([&] { monkey.step(); });
            ASSERT_EQ(leftBehind(), "");
        });
        for (const std::string& line : log.takeTexts())
            if (line.rfind("Time in msec", 0) != 0) Monkey::note("  log: " + QString::fromStdString(line));
        if (!history.canUndo() && !history.canRedo()) beginning() = describe();
        expectChangesToCountAsUnsaved();
        if (step % STEPS_PER_RUN != 0 && step != numSteps) continue;

        Monkey::note("end of a run");
        inEventLoop([&] {
            BaseController::finishAllEditing();
            expectUndoAndRedoToLeadBackAndForth();
            expectSavingAgainToChangeNothing();
            if (monkey.oneIn(project().getNumRooms() > 0 ? 6 : 2)) startAgain();
            if (!history.canUndo()) beginning() = describe();
        });
        ASSERT_EQ(leftBehind(), "");
    }
}

} // namespace
