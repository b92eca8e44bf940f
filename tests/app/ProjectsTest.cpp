#include "app/JobQueue.h"
#include "globals/files/DataFileCreator.h"
#include "globals/files/DataFileReader.h"
#include "globals/files/PassPhrase.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/platform.h"
#include "gui/BrowserWidget.h"
#include "gui/frame/MainFrame.h"
#include "gui/panels/RoomPropertiesWidget.h"
#include "gui/widgetNames.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/Room.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/ProjectHandler.h"
#include "rozozodozeri/UrlManager.h"
#include "rozozodozeri/WebWidget.h"
#include "server/Storage.h"
#include "tests/app/Program.h"
#include "tests/support/TestServer.h"
#include "tests/support/Workbench.h"
#include "tests/support/files.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/commands/LoadObjectCmd.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/undo/RedoUndoManager.h"

#include <QDir>
#include <QDoubleSpinBox>
#include <QFileDialog>
#include <QSignalSpy>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTest>
#include <algorithm>
#include <gtest/gtest.h>
#include <sys/file.h>

using namespace Brenlix;
using namespace ROZOZODOZERI;
using TESTS::Workbench;
using WORKBENCH::WorkSpace;

namespace {

struct Projects : testing::Test, TESTS::Program {
    ConfigManager& config = *ConfigManager::getInstance();
    ApplicationStateHandler& session = *ConnectionManager::getInstance()->getStateHandler();
    const QString autosave = config.getAutosaveFilepath(session.getCurrentUser().getName().c_str(), false);

    bool isAutosaveOffered() const {
        projects().finishAutosave();
        return config.getAutosaveSessionState() && QFile::exists(autosave);
    }
    static QString id() { return QString::fromStdString(project().getProjectId()); }
    static void furnish(const char* file) {
        const Workbench::ObjectPtr own = Workbench::box({50, 50, 50});
        own->setFilename(file);
        const SmartPtr<MODEL::Ground> ground = project().getFloorplan(0)->getRooms().front()->getGround();
        COMMANDS::LoadObjectCmd(own, ground->getPlanesByType(MODEL::E_PLANE_GROUND).front()).redo();
    }
    static WORKBENCH::RedoUndoManager& history() { return *workSpace().getRedoUndoManager(); }
    static FLOORCONSTRUCT::FloorConstruct& plan() {
        return *WORKBENCH::ConstructionSpace::getInstance()->getFloorConstruct();
    }
};

/// The line to a server, on which the answers to what is stored can get lost.
struct Line : QTcpServer {
    explicit Line(const QUrl& server) {
        listen(QHostAddress::LocalHost);
        connect(this, &QTcpServer::newConnection, this, [this, server] {
            QTcpSocket* const near = nextPendingConnection();
            auto* const far = new QTcpSocket(near);
            far->connectToHost(server.host(), quint16(server.port()));
            const auto isStoring = std::make_shared<bool>(); // pages use other connections meanwhile
            connect(near, &QTcpSocket::readyRead, far, [near, far, isStoring] {
                const QByteArray data = near->readAll();
                if (data.contains(" HTTP/1.1\r\n")) *isStoring = data.startsWith("PUT ");
                far->write(data);
            });
            connect(far, &QTcpSocket::readyRead, near, [this, near, far, isStoring] {
                if (*isStoring && losesAnswers)
                    near->abort();
                else
                    near->write(far->readAll());
            });
        });
    }
    bool losesAnswers = false;
};

TEST_F(Projects, ASavedRoomComesBackAndAFailedLoadLeavesAnEmptyPlan) {
    EXPECT_FALSE(action(Actions::SAVE).isEnabled());
    buildRoom();
    projects().autosave();
    EXPECT_TRUE(isAutosaveOffered());

    action(Actions::SAVE).trigger();
    EXPECT_FALSE(project().isDirty(false));
    EXPECT_FALSE(action(Actions::SAVE).isEnabled());
    EXPECT_FALSE(config.getAutosaveSessionState() || QFile::exists(autosave));
    const QString saved = id();

    action(Actions::NEW_PROJECT).trigger();
    EXPECT_EQ(project().getNumRooms(), 0U);
    EXPECT_TRUE(action(Actions::DRAW_WALLS).isChecked());

    workplace.perform({{ActionType::LOAD, ActionTarget::PROJECT, saved}});
    EXPECT_EQ(project().getNumRooms(), 1U);
    EXPECT_EQ(id(), saved);
    EXPECT_EQ(project().getProjectFileName(), projectName);
    EXPECT_TRUE(project().hasFile());
    EXPECT_FALSE(project().isDirty(false));
    EXPECT_EQ(workSpace().getWorkingMode(), WorkSpace::E_WM_OBJECTS);
    EXPECT_EQ(messageBoxes.takeTitles(), QStringList());

    EXPECT_FALSE(projects().loadProject("0123456789abcdef"));
    EXPECT_EQ(messageBoxes.takeTitles(), QStringList("Fehler beim Laden"))
        << "with the server's reason in it";
    EXPECT_EQ(id(), "0") << "or a save would overwrite the stored project with nothing";
    EXPECT_EQ(workSpace().getWorkingMode(), WorkSpace::E_WM_FLOORPLAN);
    EXPECT_FALSE(workSpace().isLocked());
}

TEST_F(Projects, OneThatCannotBeReadIsReportedOnlyIfTheUserWishes) {
    buildRoom();
    ASSERT_TRUE(projects().save());
    const SERVER::Storage storage(ConfigManager::getPath(E_PT_CLIENT_DATA) + "server");
    const QString saved = id();
    QFile file(storage.projectFile(saved));
    ASSERT_TRUE(file.resize(file.size() / 2));
    const auto reports = [&storage] { return QDir(storage.reportsFolder()).entryList({"*-defect-*"}); };

    messageBoxes.answer({QMessageBox::No});
    EXPECT_FALSE(projects().loadProject(saved));
    EXPECT_EQ(messageBoxes.takeTitles(), QStringList("Fehler beim Laden"));
    EXPECT_EQ(reports(), QStringList());

    messageBoxes.answer({QMessageBox::Yes});
    EXPECT_FALSE(projects().loadProject(saved));
    EXPECT_EQ(messageBoxes.takeTitles(), QStringList("Fehler beim Laden"));
    ASSERT_EQ(reports().size(), 1);
    EXPECT_EQ(QFileInfo(storage.reportsFolder() + '/' + reports().first() + "/project.xml").size(),
              file.size());
}

TEST_F(Projects, AFolderThatWasCopiedByHandIsAProjectOfItsOwn) {
    buildRoom();
    ASSERT_TRUE(projects().save());
    const SERVER::Storage storage(ConfigManager::getPath(E_PT_CLIENT_DATA) + "server");
    const QString original = storage.projectFile(id()), copy = storage.projectFile("0123456789abcdef");
    ASSERT_TRUE(QDir().mkpath(QFileInfo(copy).path()));
    for (const QFileInfo& file : QFileInfo(original).dir().entryInfoList(QDir::Files))
        ASSERT_TRUE(QFile::copy(file.filePath(), QFileInfo(copy).dir().filePath(file.fileName())));
    const QByteArray stored = TESTS::readFile(original);

    ASSERT_TRUE(projects().loadProject("0123456789abcdef"));
    furnish("");
    ASSERT_TRUE(projects().save());
    EXPECT_TRUE(TESTS::readFile(original) == stored);
    EXPECT_FALSE(TESTS::readFile(copy) == stored);
}

TEST_F(Projects, ChangesStayUntilTheyAreSavedOrGivenUp) {
    drawRoom();
    projects().autosave();
    const auto expectKept = [&](const char* why) {
        EXPECT_EQ(plan().getNumConstructPoints(), 4U) << why;
        EXPECT_TRUE(project().isDirty(false)) << why;
        EXPECT_TRUE(isAutosaveOffered()) << why;
    };

    messageBoxes.answer({QMessageBox::Cancel});
    EXPECT_FALSE(projects().newProject());
    expectKept("cancelled");

    projectName.clear();
    messageBoxes.answer({QMessageBox::Save});
    EXPECT_FALSE(projects().newProject());
    expectKept("no name given");

    projectName = "Skizze";
    project().setProjectId("0123456789abcdef");
    const unsigned int version = project().getProjectVersion();
    ASSERT_TRUE(session.logout());
    messageBoxes.takeTitles();
    messageBoxes.answer({QMessageBox::Save});
    EXPECT_FALSE(projects().mayClose());
    expectKept("the server has refused it");
    EXPECT_EQ(project().getProjectVersion(), version);
    EXPECT_FALSE(project().hasFile());
    EXPECT_EQ(project().getProjectFileName(), projectName) << "to be offered for the next try";
    EXPECT_EQ(messageBoxes.takeTitles(), QStringList({"Ungespeicherte Änderungen", "Fehler beim Speichern"}));

    ASSERT_TRUE(session.login());
    ASSERT_TRUE(projects().rescue());
    projects().startEmptyProject();
    messageBoxes.answer({QMessageBox::Yes});
    projects().offerRestore();
    expectKept("restored");
    EXPECT_FALSE(project().hasFile()) << "or a save wouldn't ask for the name";

    messageBoxes.answer({QMessageBox::Discard});
    EXPECT_TRUE(projects().newProject());
    EXPECT_EQ(plan().getNumConstructPoints(), 0U);
    EXPECT_FALSE(config.getAutosaveSessionState() || QFile::exists(autosave));
}

TEST_F(Projects, AnAutosaveGoesWithTheChangesThatAreTakenBack) {
    click({-120, -90});
    ASSERT_TRUE(projects().save());
    click({120, -90});
    projects().autosave();
    EXPECT_TRUE(isAutosaveOffered());

    history().undo(0);
    EXPECT_TRUE(QTest::qWaitFor([this] { return !isAutosaveOffered(); }, 60000));
    history().redo(0);
    projects().autosave();
    EXPECT_TRUE(isAutosaveOffered());

    history().undo(0);
    EXPECT_FALSE(projects().rescue()) << "the session ends at once";
    EXPECT_FALSE(isAutosaveOffered());
}

TEST_F(Projects, AnAutosaveThatMeetsALockIsMadeSoonAfterIt) {
    drawRoom();
    auto lock = WORKBENCH::WorkSpaceLock::take(workSpace());
    projects().autosave();
    EXPECT_FALSE(isAutosaveOffered());
    lock.release();
    EXPECT_TRUE(QTest::qWaitFor([this] { return isAutosaveOffered(); }, 30000)) << "half an interval";
}

TEST_F(Projects, WorkKeptForLaterIsOfferedOnceTheUserIsSignedIn) {
    buildRoom();
    messageBoxes.answer({QMessageBox::Apply});
    ASSERT_TRUE(projects().mayClose());
    EXPECT_TRUE(isAutosaveOffered());

    projects().startEmptyProject();
    ASSERT_TRUE(session.logout());
    projects().offerRestore();
    EXPECT_EQ(project().getNumRooms(), 0U);

    messageBoxes.answer({QMessageBox::Yes});
    ASSERT_TRUE(session.login());
    ASSERT_TRUE(QTest::qWaitFor([] { return project().getNumRooms() == 1; }, 60000));
    EXPECT_TRUE(project().isDirty(false));
    EXPECT_FALSE(project().hasFile());
}

TEST_F(Projects, OnlyANoGivesTheOfferedWorkUp) {
    buildRoom();
    ASSERT_TRUE(project().forceWriteModel(autosave)); // as an earlier run has
    config.setAutosaveSessionState(true);
    projects().startEmptyProject();
    const std::deque<QMessageBox::StandardButton> escape, later{QMessageBox::Cancel}, no{QMessageBox::No};
    for (const auto& answer : {escape, later, no}) {
        messageBoxes.answer(answer);
        projects().offerRestore();
        EXPECT_EQ(messageBoxes.takeTitles(), QStringList("Projekt wiederherstellen"));
        EXPECT_TRUE(projects().mayClose());
        EXPECT_EQ(isAutosaveOffered(), answer != no);
    }
}

TEST_F(Projects, WorkIsOfferedToItsOwnerOnceItsProgramHasEnded) {
    drawRoom();
    ASSERT_TRUE(project().forceWriteModel(QString(autosave).replace(".avpk", "_1.avpk")));
    projects().startEmptyProject();
    const QString key = passPhrase(PassPhrase::PROJECT_ARCHIVE);
    const QByteArray foreign = "<Project><User>anna</User></Project>";
    ASSERT_TRUE(DataFileCreator().createArchivFromData({{WORKBENCH::ModelWriter::ARCHIVE_ENTRY, foreign}},
                                                       autosave, key));
    config.setAutosaveSessionState(true);

    QFile lockOfAnotherRun(QString(autosave).replace(".avpk", "_1.avpk.lock"));
    ASSERT_TRUE(lockOfAnotherRun.open(QIODevice::WriteOnly));
    ASSERT_EQ(flock(lockOfAnotherRun.handle(), LOCK_EX), 0);
    projects().offerRestore();
    EXPECT_EQ(messageBoxes.takeTitles(), QStringList());

    lockOfAnotherRun.close();
    messageBoxes.answer({QMessageBox::Yes});
    projects().offerRestore();
    EXPECT_EQ(messageBoxes.takeTitles(), QStringList("Projekt wiederherstellen"));
    EXPECT_EQ(plan().getNumConstructPoints(), 4U);
    ASSERT_TRUE(projects().save());
    EXPECT_EQ(QFileInfo(autosave).dir().entryList(QDir::Files), QStringList(QFileInfo(autosave).fileName()));
}

TEST_F(Projects, WorkThatCannotBeRestoredIsOfferedAgain) {
    buildRoom();
    projects().autosave();
    projects().finishAutosave();
    ASSERT_TRUE(isAutosaveOffered());
    projects().startEmptyProject();
    ASSERT_TRUE(QFile::resize(autosave, 100));

    messageBoxes.answer({QMessageBox::Yes});
    projects().offerRestore();
    QStringList titles;
    EXPECT_TRUE(QTest::qWaitFor(
        [&] { return (titles += messageBoxes.takeTitles()).contains("Fehler beim Laden"); }, 60000));

    buildRoom();
    projects().autosave();
    projects().finishAutosave();
    messageBoxes.answer({QMessageBox::Discard});
    EXPECT_TRUE(projects().mayClose());
    EXPECT_TRUE(isAutosaveOffered());
    EXPECT_EQ(QFileInfo(autosave).size(), 100) << "newer work goes elsewhere";
    EXPECT_EQ(QFileInfo(autosave).dir().entryList(QDir::Files).size(), 1);
}

TEST_F(Projects, WorkThatIsRestoredOnlyInPartStaysWhereItWas) {
    buildRoom();
    furnish("gone.3ds");
    projects().autosave();
    ASSERT_TRUE(isAutosaveOffered());
    projects().startEmptyProject();

    messageBoxes.answer({QMessageBox::Yes, QMessageBox::Discard});
    projects().offerRestore();
    ASSERT_TRUE(QTest::qWaitFor([] { return project().getNumRooms() == 1; }, 60000));
    EXPECT_FALSE(project().isWhole());
    EXPECT_TRUE(projects().mayClose());
    EXPECT_TRUE(isAutosaveOffered());
}

TEST_F(Projects, TheRoomIsSafeWhileItsPlanIsEdited) {
    buildRoom();
    furnish(""); // or nobody would be asked
    chooseMode(WorkSpace::E_WM_FLOORPLAN);
    action(Actions::DELETE_WALL_POINT).trigger();
    click({120, 90});
    plan().setWallThickness(40);
    for (const bool isFatal : {false, true}) {
        isFatal ? void(projects().rescue()) : projects().autosave();
        ASSERT_TRUE(isAutosaveOffered()) << isFatal;
        projects().startEmptyProject();
        messageBoxes.answer({QMessageBox::Yes});
        projects().offerRestore();
        ASSERT_TRUE(QTest::qWaitFor([] { return project().getNumRooms() == 1; }, 60000)) << isFatal;
        EXPECT_EQ(project().getNumWallPoints(), 4U);
        EXPECT_EQ(plan().getNumConstructPoints(), 3U) << "the changes are kept, too";
        EXPECT_EQ(workSpace().getWorkingMode(), WorkSpace::E_WM_FLOORPLAN);
    }

    const auto* const panel = window().getMainWidget()->findChild<GUI::RoomPropertiesWidget*>();
    const QDoubleSpinBox& wallThickness = *panel->findChildren<QDoubleSpinBox*>().at(1);
    EXPECT_EQ(wallThickness.value(), 40);
    messageBoxes.answer({QMessageBox::No});
    chooseMode(WorkSpace::E_WM_OBJECTS);
    EXPECT_EQ(plan().getNumConstructPoints(), 4U) << "and can be given up";
    EXPECT_EQ(wallThickness.value(), 20);
    history().redo(0);
    EXPECT_EQ(plan().getNumConstructPoints(), 3U) << "but not by a hasty answer";
    EXPECT_EQ(wallThickness.value(), 40);
    messageBoxes.answer({QMessageBox::Yes, QMessageBox::Yes});
    action(Actions::SAVE).trigger();
    ASSERT_TRUE(projects().loadProject(id()));
    EXPECT_EQ(project().getNumWallPoints(), 3U);
}

TEST_F(Projects, WhoDropsTheChangesToThePlanWhileSavingHasSaved) {
    buildRoom();
    furnish("");
    for (const auto& answers : {std::deque{QMessageBox::No}, {QMessageBox::Yes, QMessageBox::No}}) {
        chooseMode(WorkSpace::E_WM_FLOORPLAN);
        action(Actions::DELETE_WALL_POINT).trigger();
        click({120, 90});
        ASSERT_EQ(plan().getNumConstructPoints(), 3U);
        messageBoxes.answer(answers);
        action(Actions::SAVE).trigger();
        EXPECT_EQ(plan().getNumConstructPoints(), 4U);
        EXPECT_TRUE(project().hasFile());
        EXPECT_FALSE(project().isDirty(false));
        project().setDirty(true);
    }
}

TEST_F(Projects, WhoSavesAPlanThatMakesNoRoomLearnsThatNothingWasSavedAndHowToGoOn) {
    buildRoom();
    ASSERT_TRUE(projects().save());
    furnish("");
    chooseMode(WorkSpace::E_WM_FLOORPLAN);
    action(Actions::SELECT_WALL_POINT).trigger();
    QWidget* const view = window().getRenderWidget();
    const QPoint middle = view->rect().center(), corner = middle + QPoint(120, 90);
    QTest::mousePress(view, Qt::LeftButton, {}, corner);
    for (const QPoint& place : {corner - QPoint(30, 10), middle + QPoint(-200, 0)}) {
        QMouseEvent move(QEvent::MouseMove, place, Qt::NoButton, Qt::LeftButton, Qt::NoModifier);
        QCoreApplication::sendEvent(view, &move);
    }
    QTest::mouseRelease(view, Qt::LeftButton, {}, middle + QPoint(-200, 0));

    const auto expectAdvice = [this](const QStringList& titles) {
        EXPECT_EQ(messageBoxes.takeTitles(), titles);
        EXPECT_TRUE(messageBoxes.lastText().contains("nicht gespeichert. Strg+Z"));
    };
    EXPECT_FALSE(projects().save());
    expectAdvice({"Überschneidende Wände"});
    messageBoxes.answer({QMessageBox::Save});
    EXPECT_FALSE(projects().mayClose());
    expectAdvice({"Ungespeicherte Änderungen", "Überschneidende Wände"});
    chooseMode(WorkSpace::E_WM_OBJECTS);
    EXPECT_FALSE(messageBoxes.lastText().contains("gespeichert")) << "nobody wanted to save";

    history().undo(0);
    EXPECT_TRUE(projects().save());
}

TEST_F(Projects, AQuestionThatIsClosedCallsOffWhatHasAskedIt) {
    buildRoom();
    furnish("");
    chooseMode(WorkSpace::E_WM_FLOORPLAN);
    action(Actions::DELETE_WALL_POINT).trigger();
    click({120, 90});
    using Answers = std::deque<QMessageBox::StandardButton>;
    for (const Answers& answers : {Answers{QMessageBox::Save},
                                   {QMessageBox::Save, QMessageBox::Yes},
                                   {QMessageBox::Save, QMessageBox::Cancel}}) {
        messageBoxes.answer(answers);
        EXPECT_FALSE(projects().mayClose());
        messageBoxes.answer(answers);
        EXPECT_FALSE(projects().newProject());
        EXPECT_EQ(plan().getNumConstructPoints(), 3U);
        EXPECT_EQ(workSpace().getWorkingMode(), WorkSpace::E_WM_FLOORPLAN);
        EXPECT_TRUE(project().isDirty(false));
    }
}

TEST_F(Projects, ARestartOpensWhatWasOpenAsSoonAsTheUserIsSignedIn) {
    const auto resumedAfter = [this](const std::deque<QMessageBox::StandardButton>& answers) {
        messageBoxes.answer(answers);
        EXPECT_TRUE(workplace.mayClose());
        return workplace.getActionsToResume();
    };
    buildRoom();
    EXPECT_TRUE(resumedAfter({QMessageBox::Discard}).empty()) << "it was never saved";
    furnish("gone.3ds");
    ASSERT_TRUE(projects().save());
    const std::vector<Action> stored{{ActionType::LOAD, ActionTarget::PROJECT, id()}};
    EXPECT_TRUE(resumedAfter({}) == stored);
    project().setDirty(true);
    EXPECT_TRUE(resumedAfter({QMessageBox::Discard}) == stored);

    projects().startEmptyProject();
    EXPECT_TRUE(workplace.getActionsToResume().empty());
    ASSERT_TRUE(session.logout());
    messageBoxes.takeTitles();
    workplace.perform(stored);
    EXPECT_EQ(messageBoxes.takeTitles(), QStringList());
    ASSERT_TRUE(session.login());
    ASSERT_TRUE(QTest::qWaitFor([] { return project().getNumRooms() == 1; }, 60000));
    EXPECT_FALSE(project().isWhole());
    EXPECT_TRUE(workplace.getActionsToResume() == stored) << "also when it came in part";
    const QUrl help =
        UrlManager::getInstance()->getUrl(UrlManager::E_UT_HELP, QString::number(WorkSpace::E_WM_OBJECTS));
    EXPECT_TRUE(QTest::qWaitFor([&] {
        const auto pages = window().getMainWidget()->findChildren<WebWidget*>();
        return std::any_of(pages.begin(), pages.end(),
                           [&](const WebWidget* page) { return page->url() == help; });
    })) << "on furnishing, and not on drawing";

    project().setDirty(true);
    EXPECT_TRUE(resumedAfter({QMessageBox::Apply}).empty()) << "what is kept is offered";
}

TEST_F(Projects, AreWrittenAfterAFatalErrorBeforeADragIsEnded) {
    drawRoom();
    action(Actions::SELECT_WALL_POINT).trigger();
    QWidget* const view = window().getRenderWidget();
    const QPoint corner = view->rect().center() + QPoint(120, 90);
    QTest::mousePress(view, Qt::LeftButton, {}, corner);
    QMouseEvent move(QEvent::MouseMove, corner + QPoint(30, 0), Qt::NoButton, Qt::LeftButton, Qt::NoModifier);
    QCoreApplication::sendEvent(view, &move);
    ASSERT_TRUE(workSpace().isLocked());

    bool wasWritten = false;
    const ::QObject observer;
    ::QObject::connect(&workSpace(), &WorkSpace::lockReleased, &observer,
                       [&] { wasWritten = QFile::exists(autosave); });
    EXPECT_TRUE(workplace.rescue());
    EXPECT_TRUE(wasWritten) << "without a display, the end of the drag is that of the program";
}

TEST_F(Projects, WorkThatIsOlderThanItsProjectComesBackBesideIt) {
    buildRoom();
    ASSERT_TRUE(projects().save());
    const QString saved = id();
    project().setDirty(true);
    messageBoxes.answer({QMessageBox::Apply});
    ASSERT_TRUE(projects().mayClose());

    const QString key = passPhrase(PassPhrase::PROJECT_ARCHIVE);
    const char* const entry = WORKBENCH::ModelWriter::ARCHIVE_ENTRY;
    const QByteArray work = DataFileReader(autosave, key).getContentOfArchivedFile(entry);
    const QByteArray ofAnEarlierProgram = work.left(work.indexOf("<?known-states"));
    ASSERT_NE(work.size(), ofAnEarlierProgram.size());

    for (const bool isOlder : {false, true}) {
        projects().startEmptyProject();
        if (isOlder) {
            ASSERT_TRUE(projects().loadProject(saved));
            furnish("");
            project().setDirty(true);
            ASSERT_TRUE(projects().save());
        }
        for (const QByteArray& document : {work, ofAnEarlierProgram}) {
            projects().startEmptyProject();
            ASSERT_TRUE(DataFileCreator().createArchivFromData({{entry, document}}, autosave, key));
            messageBoxes.answer({QMessageBox::Yes});
            projects().offerRestore();
            EXPECT_EQ(project().getNumRooms(), 1U);
            EXPECT_EQ(project().getProjectFileName(), isOlder ? projectName + " (2)" : projectName);
            EXPECT_EQ(id(), isOlder ? "0" : saved);
            EXPECT_EQ(project().hasFile(), !isOlder) << "or a save would replace the newer work";
        }
    }
}

TEST_F(Projects, WorkThatTheServerHasIsNotOffered) {
    buildRoom();
    ASSERT_TRUE(projects().save());
    project().setDirty(true);
    ASSERT_TRUE(projects().rescue());
    ASSERT_TRUE(QFile::copy(autosave, "copy"));
    ASSERT_TRUE(projects().save());
    ASSERT_TRUE(QFile::copy("copy", autosave)); // as if the run had ended before the server's answer
    projects().startEmptyProject();
    projects().offerRestore();
    EXPECT_EQ(messageBoxes.takeTitles(), QStringList());
    EXPECT_FALSE(isAutosaveOffered());
}

TEST_F(Projects, WhatAnotherProgramHasSavedMeanwhileStaysAsItIs) {
    const SERVER::Storage storage(ConfigManager::getPath(E_PT_CLIENT_DATA) + "server");
    buildRoom();
    ASSERT_TRUE(projects().save());
    const auto change = [] { project().setDirty(true); };
    const std::pair<const char*, std::function<void()>> openings[] = {
        {"saved", [] {}},
        {"loaded", [this] { projects().loadProject(id()); }},
        {"restored",
         [&] {
             change();
             projects().rescue();
             projects().startEmptyProject();
             messageBoxes.answer({QMessageBox::Yes});
             projects().offerRestore();
         }},
    };
    for (const auto& [opening, open] : openings) {
        open();
        const QString shared = id();
        const QByteArray theirs = TESTS::readFile(storage.projectFile(shared)) + "<!-- theirs -->";
        ASSERT_TRUE(ProjectHandler().uploadProject({shared, "Wohnung", theirs, "<Statistics/>", {}}));
        messageBoxes.takeTitles();

        change();
        messageBoxes.answer({QMessageBox::Cancel});
        EXPECT_FALSE(projects().save()) << opening;
        EXPECT_TRUE(project().isDirty(false));
        EXPECT_EQ(id(), shared);

        const QString sharedName = project().getProjectFileName();
        projectName.clear();
        messageBoxes.answer({QMessageBox::Save});
        EXPECT_FALSE(projects().save()) << opening;
        EXPECT_EQ(project().getProjectFileName(), sharedName + " (2)") << "is offered";
        projectName = QString("Meine ") + opening;
        EXPECT_TRUE(projects().save()) << opening;
        EXPECT_EQ(messageBoxes.takeTitles(), QStringList({"Projekt speichern", "Projekt speichern"}));
        EXPECT_TRUE(TESTS::readFile(storage.projectFile(shared)) == theirs) << opening;
        EXPECT_NE(id(), shared);
        EXPECT_EQ(storage.describe(id()).name, projectName);

        change();
        EXPECT_TRUE(projects().save());
        EXPECT_EQ(messageBoxes.takeTitles(), QStringList()) << "nobody else has that one";
    }
}

TEST_F(Projects, WhoeverIsAloneSavesWithoutAQuestion) {
    const TESTS::TestServer server; // of another session of the same user
    Line line(server.getUrl());
    ConnectionManager::getInstance()->setServer(QString("http://127.0.0.1:%1").arg(line.serverPort()),
                                                server.getPassword());
    const SERVER::Storage storage(server.getDataFolder());
    const auto saves = [this] {
        project().setDirty(true);
        return projects().save();
    };
    for (const bool restarts : {true, false}) {
        projects().startEmptyProject();
        buildRoom();
        for (const char* time : {"first", "later"}) {
            line.losesAnswers = true;
            EXPECT_FALSE(saves()) << time;
            EXPECT_FALSE(saves()) << time;
            EXPECT_TRUE(storage.hasProject(id())) << "only the answer is missing";
            EXPECT_EQ(messageBoxes.takeTitles(),
                      QStringList({"Fehler beim Speichern", "Fehler beim Speichern"}));
            line.losesAnswers = false;
            if (restarts) {
                furnish("");
                messageBoxes.answer({QMessageBox::Apply, QMessageBox::Yes});
                ASSERT_TRUE(projects().mayClose());
                projects().startEmptyProject();
                projects().offerRestore();
                EXPECT_FALSE(messageBoxes.lastText().contains("eigenes Projekt")) << time;
                EXPECT_EQ(project().getProjectFileName(), projectName);
                messageBoxes.takeTitles();
            }
            EXPECT_TRUE(saves()) << time;
            EXPECT_TRUE(saves()) << time;
        }
        EXPECT_EQ(storage.listProjects().size(), restarts ? 1U : 2U);
    }
    ASSERT_TRUE(QDir(QFileInfo(storage.projectFile(id())).path()).removeRecursively());
    EXPECT_TRUE(saves()) << "the stored one is gone";
    EXPECT_TRUE(storage.hasProject(id()));
    EXPECT_EQ(storage.listProjects().size(), 2U);
    EXPECT_EQ(messageBoxes.takeTitles(), QStringList());
}

TEST_F(Projects, ALogoutEndsTheProjectOnlyOnceTheServerHasAnswered) {
    TESTS::TestServer server;
    buildRoom();
    projects().autosave();
    const ::QObject observer;
    ::QObject::connect(&session, &ApplicationStateHandler::userStateChanged, &observer, [] {
        EXPECT_TRUE(workSpace().isLocked()) << "or what is drawn meanwhile would be lost";
    });
    for (const bool isReachable : {false, true}) {
        isReachable ? void(server.start()) : server.stop();
        messageBoxes.answer({QMessageBox::Discard});
        Q_EMIT window().requestUserLogout();
        EXPECT_EQ(project().getNumRooms(), isReachable ? 0U : 1U);
        EXPECT_EQ(project().isDirty(false), !isReachable);
        EXPECT_EQ(isAutosaveOffered(), !isReachable);
        EXPECT_EQ(session.getCurrentUser().getState() == User::E_US_LOGGED_OUT, isReachable);
    }
    EXPECT_EQ(messageBoxes.takeTitles(),
              QStringList(
                  {"Ungespeicherte Änderungen", "Keine Verbindung zum Server", "Ungespeicherte Änderungen"}));
}

TEST_F(Projects, ASaveThatIsAskedForDuringAChangeIsMadeAfterIt) {
    buildRoom();
    ASSERT_TRUE(projects().save());
    for (const bool isChanged : {true, false}) {
        const unsigned int version = project().getProjectVersion();
        auto lock = WORKBENCH::WorkSpaceLock::take(workSpace());
        action(Actions::SAVE).trigger();
        if (isChanged) lock.markDirty();
        lock.release();
        bool isDone = false;
        JobQueue::getInstance()->add([&] { isDone = true; });
        EXPECT_TRUE(QTest::qWaitFor([&] { return isDone; }, 60000));
        EXPECT_FALSE(project().isDirty(false) || action(Actions::SAVE).isEnabled());
        EXPECT_EQ(project().getProjectVersion(), version + isChanged);
    }
}

TEST_F(Projects, JobsWaitForTheLockAndForEachOther) {
    JobQueue& jobs = *JobQueue::getInstance();
    QString order;
    auto lock = WORKBENCH::WorkSpaceLock::take(workSpace());
    EXPECT_FALSE(action(Actions::EXPORT_OBJ).isEnabled());
    jobs.add([&] {
        order += '(';
        jobs.add([&] { order += 'c'; });
        QTest::qWait(300);
        order += ')';
    });
    jobs.add([&] { order += 'b'; });
    QTest::qWait(300);
    EXPECT_EQ(order, "");

    lock.release();
    EXPECT_TRUE(action(Actions::EXPORT_OBJ).isEnabled());
    EXPECT_FALSE(action(Actions::SAVE).isEnabled()) << "as it was before the lock";
    EXPECT_TRUE(QTest::qWaitFor([&] { return order == "()bc"; }, 30000)) << order.toStdString();
}

TEST_F(Projects, TheirPicturesAreForgottenOnceTheMenuIsLeft) {
    const QString id = ProjectHandler().requestProjectId();
    QImage preview(4000, 3000, QImage::Format_RGB32);
    preview.fill(Qt::red);
    ASSERT_TRUE(ProjectHandler().uploadProject({id, "Haus", "<Plan/>", "<Statistics/>", preview}));

    auto& list = *static_cast<GUI::BrowserWidget*>(window().getWidget(GUI::PROJECT_LIST))->getWebWidget();
    const auto memoryAfterVisits = [&list](int number) {
        for (int visit = 0; visit < number; ++visit) {
            QSignalSpy loads(&list, &QWebView::loadFinished);
            window().switchState(GUI::WindowManager::E_DS_MANAGEMENTVIEW);
            EXPECT_TRUE(loads.wait());
            list.grab();
            window().switchState(GUI::WindowManager::E_DS_RENDERVIEW);
        }
        return platform().workingSet();
    };
    const qint64 before = memoryAfterVisits(2);
    EXPECT_LT(memoryAfterVisits(6), before + 3 * preview.sizeInBytes());
}

TEST_F(Projects, APhotoLandsInTheUsersFolderWhateverTheProjectIsCalled) {
    buildRoom();
    project().setProjectFileName("../Küche", false);
    action(Actions::PHOTO).trigger();

    const QFileInfoList photos =
        QDir(ConfigManager::getPath(E_PT_USER_SCREENSHOT)).entryInfoList({"*che*.png"});
    ASSERT_EQ(photos.size(), 1);
    const QImage photo(photos.first().filePath());
    ASSERT_FALSE(photo.isNull());
    EXPECT_NE(photo.pixel(photo.rect().center()), photo.pixel(0, 0)) << "the room is in the middle";
}

TEST_F(Projects, AnExportHasTheRoomAsItIsDrawn) {
    int numExports = 0;
    QTimer user;
    ::QObject::connect(&user, &QTimer::timeout, [&] {
        auto* const chooser = qobject_cast<QFileDialog*>(QApplication::activeModalWidget());
        if (!chooser) return;
        ++numExports;
        chooser->reject();
    });
    user.start(0);

    action(Actions::EXPORT_OBJ).trigger();
    EXPECT_TRUE(messageBoxes.lastText().contains("nicht exportiert"));
    drawRoom();
    action(Actions::EXPORT_OBJ).trigger();
    EXPECT_EQ(project().getNumRooms(), 1U);
    EXPECT_EQ(numExports, 1);

    furnish("");
    chooseMode(WorkSpace::E_WM_FLOORPLAN);
    action(Actions::DELETE_WALL_POINT).trigger();
    click({120, 90});
    messageBoxes.answer({QMessageBox::Cancel});
    action(Actions::EXPORT_OBJ).trigger();
    EXPECT_EQ(numExports, 1);
    messageBoxes.answer({QMessageBox::Yes, QMessageBox::Yes});
    action(Actions::EXPORT_OBJ).trigger();
    EXPECT_EQ(project().getNumWallPoints(), 3U);
    EXPECT_EQ(numExports, 2);
}

TEST_F(Projects, Each360DegreeViewIsShownInTheSamePage) {
    drawRoom();
    messageBoxes.answer({QMessageBox::Save});
    using GUI::WindowManager;
    const auto pages = [] {
        return window().getAllWidgets(WindowManager::E_DS_WEBVIEW, WindowManager::E_DA_CENTRAL);
    };
    const size_t numBefore = pages().size();
    for (int view = 0; view < 2; ++view) {
        action(Actions::PANORAMA).trigger();
        EXPECT_EQ(window().getCurrentState(), WindowManager::E_DS_WEBVIEW);
        EXPECT_EQ(pages().size(), numBefore + 1);
        window().switchState(WindowManager::E_DS_RENDERVIEW);
    }
}

} // namespace
