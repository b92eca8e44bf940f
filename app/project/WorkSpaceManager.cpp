#include "app/project/WorkSpaceManager.h"

#include "app/JobQueue.h"
#include "app/project/PhotoController.h"
#include "app/project/Waiting.h"
#include "app/project/noId.h"
#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "globals/settings/ConfigManager.h"
#include "gui/WindowManager.h"
#include "gui/frame/MainFrame.h"
#include "model/Floorplan.h"
#include "navigation/NavigationHandler.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/HeldBackError.h"
#include "rozozodozeri/ProjectHandler.h"
#include "workbench/ProgressProcess.h"
#include "workbench/WorkSpace.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/progressSteps.h"
#include "workbench/project/changedPlan.h"
#include "workbench/undo/RedoUndoManager.h"
#include "wrapper/rendering/RenderingPause.h"

#include <QCoreApplication>
#include <QInputDialog>
#include <QMessageBox>
#include <QPushButton>
#include <QScopeGuard>
#include <QScopedValueRollback>

namespace Brenlix::PROJECTMANAGER {

using GUI::WindowManager;
using ROZOZODOZERI::HeldBackError;
using ROZOZODOZERI::ProjectHandler;
using namespace WORKBENCH;

namespace {

constexpr int UNDO_LIMIT = 100;
constexpr int MESSAGE_MS = 5000;
constexpr const char* DOWNLOAD_STEP = "step_download_project";

bool isBuiltAsDrawn(const Project& project) {
    return project.getNumRooms() > 0 && !ConstructionSpace::getInstance()->getFloorConstruct()->isDirty();
}

/// Those that the loader and its helpers report to.
void addLoadingSteps(ProgressProcess& process, bool isDownload) {
    if (isDownload)
        process.addStep(DOWNLOAD_STEP, ProgressStep::E_PGT_TRANSFER,
                        WorkSpaceManager::tr("Projekt herunterladen."));
    process.addStep(READ_FLOORPLAN_STEP, ProgressStep::E_PGT_TEXT,
                    WorkSpaceManager::tr("Raumstruktur lesen."));
    process.addStep(LOAD_OBJECTS_STEP, ProgressStep::E_PGT_TEXT, WorkSpaceManager::tr("Objekte laden."));
    process.addStep(DOWNLOAD_ENVIRONMENT_STEP, ProgressStep::E_PGT_TRANSFER,
                    WorkSpaceManager::tr("Umgebung herunterladen."));
    process.addStep(LOAD_TEXTURES_STEP, ProgressStep::E_PGT_STEPS, WorkSpaceManager::tr("Texturen laden."));
    if (isDownload)
        process
            .addStep(CONVERT_PROJECT_STEP, ProgressStep::E_PGT_STEPS,
                     WorkSpaceManager::tr("Projekt konvertieren."))
            ->setVisible(false);
    process.addStep(CREATE_SCENE_STEP, ProgressStep::E_PGT_STEPS,
                    WorkSpaceManager::tr("3D-Szene erstellen."));
}

/// Empty when the user cancels.
QString askForName(QWidget* parent, const QString& proposal) {
    QInputDialog dialog(parent);
    dialog.setWindowTitle(WorkSpaceManager::tr("Projekt speichern"));
    dialog.setLabelText(WorkSpaceManager::tr("Name des Projekts:"));
    dialog.setTextValue(proposal);
    while (dialog.exec())
        if (const QString name = dialog.textValue().simplified(); !name.isEmpty()) return name;
    return {};
}

/// The stored project keeps its name, and what is saved beside it can be told from it.
void renameBesideStored(Project& project) {
    project.setProjectFileName(project.getProjectFileName() + " (2)", false);
}

QString notLoaded() {
    return WorkSpaceManager::tr("Das Projekt konnte nicht geladen werden.");
}

/// For a project that has arrived and can't be read.
void offerReport(QWidget* parent, const QByteArray& document, const QString& defect) {
    const auto answer = QMessageBox::question(
        parent, WorkSpaceManager::tr("Fehler beim Laden"),
        notLoaded() + '\n' + WorkSpaceManager::tr("Soll es zur Fehlersuche an den Server gesendet werden?"),
        QMessageBox::Yes | QMessageBox::No, QMessageBox::No);
    if (answer == QMessageBox::Yes)
        ROZOZODOZERI::ConnectionManager::getInstance()->getStateHandler()->sendDefectReport(document, defect);
}

/// While nothing is drawn, the view would keep what stood before it: the menu, a question, or the dialog
/// where it was before it grew.
void uncoverView() {
    QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
    WRAPPER::SceneRenderingManager::getInstance()->renderFrame(true);
}

} // namespace

WorkSpaceManager::WorkSpaceManager(QObject* parent)
    : BaseController(parent), m_workSpace(new WorkSpace),
      m_autosave([this](const Autosave::Remains& remains) { return restore(remains); }) {
    m_workSpace->setActive(true, 0);
    m_workSpace->getRedoUndoManager()->setUndoLimit(UNDO_LIMIT, 0);
    m_workSpace->initData();
}

WorkSpaceManager::~WorkSpaceManager() = default;

void WorkSpaceManager::initGui() {
    connectJob(Actions::NEW_PROJECT, [this] { newProject(); });
    for (const Actions::Id id : {Actions::SAVE, Actions::QUICK_SAVE})
        connectJob(id, [this] {
            if (m_workSpace->getProject()->isDirty(false))
                save(); // what came before may have left nothing to do
        });
    connectJob(Actions::EXPORT_OBJ, [this] {
        if (finishFloorPlan(tr("Das Projekt wurde nicht exportiert."))) m_workSpace->exportToObj();
    });
}

// Unsaved changes

bool WorkSpaceManager::settleChanges(bool mayKeep) {
    if (!m_workSpace->getProject()->isDirty(false)) return true;

    QMessageBox box(QMessageBox::Question, tr("Ungespeicherte Änderungen"),
                    tr("Das Projekt wurde geändert. Sollen die Änderungen gespeichert werden?"),
                    QMessageBox::Save | QMessageBox::Discard | QMessageBox::Cancel,
                    windowManager().getMainWidget());
    box.button(QMessageBox::Discard)->setText(tr("Verwerfen"));
    if (mayKeep) box.addButton(QMessageBox::Apply)->setText(tr("Für später behalten"));
    box.setDefaultButton(QMessageBox::Save);

    switch (box.exec()) {
    case QMessageBox::Save:
        return save();
    case QMessageBox::Discard:
        return true; // the autosave goes with the project
    case QMessageBox::Apply:
        if (m_autosave.force()) {
            m_autosave.leave();
            return m_isWorkKept = true;
        }
        WindowManager::showMessageBox(tr("Fehler beim Speichern"),
                                      tr("Das Projekt konnte nicht gespeichert werden."), E_LL_ERROR);
        return false;
    default:
        return false;
    }
}

bool WorkSpaceManager::mayClose() {
    if (!settleChanges(true)) return false;
    m_autosave.stop();
    m_autosave.drop();
    return true;
}

QString WorkSpaceManager::getIdToResume() const {
    const ProjectPtr project = m_workSpace->getProject();
    if (m_isWorkKept) return {};
    return project->hasFile() ? QString::fromStdString(project->getProjectId()) : m_loadedId;
}

bool WorkSpaceManager::finishFloorPlan(const QString& consequence) {
    const Project& project = *m_workSpace->getProject();
    if (isBuiltAsDrawn(project)) return true;
    windowManager().switchState(WindowManager::E_DS_RENDERVIEW); // the questions are about what it shows
    m_workSpace->setWorkingMode(WorkSpace::E_WM_OBJECTS, "\n\n" + consequence);
    return isBuiltAsDrawn(project); // also when the user stays
}

// New and load

bool WorkSpaceManager::newProject() {
    return closeProject() && windowManager().switchState(WindowManager::E_DS_RENDERVIEW);
}

bool WorkSpaceManager::closeProject(const std::function<bool()>& leave) {
    if (!settleChanges(false)) return false;
    if (leave) {
        const WorkSpaceLock noNewChanges = WorkSpaceLock::take(*m_workSpace); // nobody is asked about those
        if (!noNewChanges || !leave()) return false;
    }
    m_autosave.drop(); // the next project may be another user's
    return replaceProject({}, false).first;
}

void WorkSpaceManager::startEmptyProject() {
    m_autosave.leave();
    replaceProject({}, false);
}

bool WorkSpaceManager::loadProject(const QString& id) {
    // The view is switched first: afterwards that would wipe the message of the load.
    if (!settleChanges(false) || !windowManager().switchState(WindowManager::E_DS_RENDERVIEW)) return false;
    m_autosave.drop();
    QByteArray document;
    QString complaint = notLoaded();
    const auto download = [&](unsigned int token) -> Result {
        StateHandler& progress = *StateHandler::getInstance();
        progress.setProgressStepState(DOWNLOAD_STEP, ProgressStep::E_PGS_ACTIVE);
        const HeldBackError reason;
        document = ProjectHandler().downloadProject(id, progress.getStepData(DOWNLOAD_STEP));
        complaint = reason.explain(complaint);
        progress.setProgressStepState(DOWNLOAD_STEP, ProgressStep::E_PGS_FINISHED);
        if (document.isEmpty()) return {false, "The download has failed."};
        const ProjectPtr project = m_workSpace->getProject();
        const Result result = project->loadModel(document, false, token, false);
        // A project that was copied by hand still holds the id of its original, and would replace that.
        if (result.first && project->isWhole()) project->setProjectId(id.toStdString());
        project->setKnownStates({fingerprintOf(document)});
        return result;
    };
    const auto [isLoaded, defect] = replaceProject(download, true);
    if (isLoaded) m_loadedId = id;
    if (defect.isEmpty()) return isLoaded;
    if (document.isEmpty())
        WindowManager::showMessageBox(tr("Fehler beim Laden"), complaint, E_LL_ERROR);
    else
        offerReport(windowManager().getMainWidget(), document, defect);
    return false;
}

WorkSpaceManager::Result WorkSpaceManager::replaceProject(const Reader& reader, bool isDownload) {
    Result result{false, {}};
    m_loadedId.clear();
    if (const WorkSpaceLock lock = WorkSpaceLock::take(*m_workSpace)) {
        clear(lock.token());
        result = reader ? read(reader, isDownload, lock.token()) : Result(true, {});
    }
    {
        const WRAPPER::RenderingPause untilEverybodyKnows;
        tellAll(&BaseController::projectReplaced);
        if (m_workSpace->getProject()->getNumRooms() == 0) return result;
        m_workSpace->setWorkingMode(WorkSpace::E_WM_OBJECTS);
    }
    // Before the panels come: the plan would stand among them until the event loop asks for a frame.
    WRAPPER::SceneRenderingManager::getInstance()->renderFrame(true);
    return result;
}

void WorkSpaceManager::clear(unsigned int token) {
    const WRAPPER::RenderingPause pause;
    m_workSpace->clear(true, token);
    m_workSpace->clearGroundPlot();
    m_workSpace->clearScreenshotImages();
    m_workSpace->checkRemainingObjects({});
    NAVIGATION::NavigationHandler::getInstance()->resetAll();
}

WorkSpaceManager::Result WorkSpaceManager::read(const Reader& reader, bool isDownload, unsigned int token) {
    Result result;
    bool wasAborted = false;
    {
        const QScopedValueRollback loading(m_isLoading, true);
        ProgressProcess process(tr("Projekt laden"), true, true);
        addLoadingSteps(process, isDownload);
        uncoverView();
        const WRAPPER::RenderingPause pause;
        try {
            result = reader(token);
        } catch (const std::exception& exception) {
            result = {false, exception.what()};
        }
        wasAborted = StateHandler::getInstance()->isAborted();
        // While the progress still shows: the plan will be in view until the room is drawn.
        if (result.first) WRAPPER::SceneRenderingManager::getInstance()->prepareScene();
    }

    const ProjectPtr project = m_workSpace->getProject();
    if (result.first) {
        project->setFile(project->getProjectId() != NO_ID);
        if (!isDownload) project->setDirty(true); // or the restored work would be closed unasked
        return {true, {}};
    }
    clear(token);
    if (wasAborted) return {false, {}};
    if (result.second.isEmpty()) result.second = "The reason is unknown."; // or it would pass for an abort
    logError("The project could not be loaded: " + result.second);
    return result;
}

// Save

bool WorkSpaceManager::save() {
    const ProjectPtr project = m_workSpace->getProject();
    if (project->getNumRooms() > 0 &&
        !finishFloorPlan(tr("Das Projekt wurde nicht gespeichert. Strg+Z nimmt die letzte Änderung zurück.")))
        return false;
    if (!project->hasFile()) {
        const QString name = askForName(windowManager().getMainWidget(), project->getProjectFileName());
        if (name.isEmpty()) return false;
        project->setProjectFileName(name, false); // also for the next try, if this one fails
        uncoverView();
    }

    const HeldBackError reason;
    const Upload result = upload(reason);
    Q_EMIT saveFinished();
    if (result == Upload::OUTRUN) return saveBesideNewer();
    if (result == Upload::FAILED) {
        WindowManager::showMessageBox(tr("Fehler beim Speichern"),
                                      reason.explain(tr("Das Projekt konnte nicht gespeichert werden.")),
                                      E_LL_ERROR);
        return false;
    }
    m_autosave.drop();
    StateHandler::getInstance()->newStatusMessage(tr("Projekt gespeichert."), E_ST_DONE, MESSAGE_MS);
    return true;
}

bool WorkSpaceManager::saveBesideNewer() {
    const auto answer = QMessageBox::question(
        windowManager().getMainWidget(), tr("Projekt speichern"),
        tr("Das Projekt wurde inzwischen auch woanders geändert und gespeichert. Dieser Stand bleibt, wie er "
           "ist. Sollen Ihre Änderungen als eigenes Projekt gespeichert werden?"),
        QMessageBox::Save | QMessageBox::Cancel, QMessageBox::Save);
    if (answer != QMessageBox::Save) return false;
    const ProjectPtr project = m_workSpace->getProject();
    project->setProjectId(NO_ID);
    project->setFile(false);
    renameBesideStored(*project);
    return save(); // which asks for a name
}

WorkSpaceManager::Upload WorkSpaceManager::upload(const HeldBackError& reason) {
    Waiting waiting(tr("Projekt speichern"));
    waiting.beginStep(PhotoController::tr("Bild berechnen."), ProgressStep::E_PGT_TEXT);
    const QImage preview = PhotoController::takePreview();
    const WorkSpaceLock lock = WorkSpaceLock::take(*m_workSpace);
    if (!lock) return Upload::FAILED;
    const QPointer<ProgressStep> step =
        waiting.beginStep(tr("Projekt hochladen."), ProgressStep::E_PGT_TRANSFER);

    const ProjectPtr project = m_workSpace->getProject();
    const PECScopedPusher writing(E_PEC_UPLOAD_MODEL_FIRST);
    if (project->getProjectId() == NO_ID) { // first: the document holds it
        const QString id = ProjectHandler().requestProjectId();
        if (id.isEmpty()) return Upload::FAILED;
        project->setProjectId(id.toStdString());
        project->setKnownStates({});
    }

    const ModelWriter::S_ProjectData data =
        project->createModelData(project->getProjectFileName(), lock.token(), false);
    if (data.error) {
        logError("The project could not be written: " + data.message);
        return Upload::FAILED;
    }

    const PECScopedPusher sending(E_PEC_UPLOAD_MODEL_SECOND);
    const QString id = QString::fromStdString(project->getProjectId());
    auto undoSave = qScopeGuard([&project] {
        // Only the id stays: the server may have the project nevertheless. The next autosave says so.
        project->noteFailedSave();
        project->noteFailedAutosave();
    });
    const QByteArrayList knownStates = project->getKnownStates();
    if (!knownStates.isEmpty()) {
        const QByteArray stored = ProjectHandler().downloadProject(id);
        if (!stored.isEmpty() && !knownStates.contains(fingerprintOf(stored))) return Upload::OUTRUN;
        if (stored.isEmpty() && reason.isServerDead())
            return Upload::FAILED; // the wait for another answer would be as long
    }
    const QByteArray sent = fingerprintOf(data.projectXml);
    project->setKnownStates(knownStates + QByteArrayList{sent});
    if (!ProjectHandler().uploadProject(
            {id, project->getProjectFileName(), data.projectXml, data.statisticsXml, preview}, step))
        return Upload::FAILED;
    undoSave.dismiss();
    project->setKnownStates({sent});
    project->noteSaved();
    return Upload::STORED;
}

// Unsaved work

bool WorkSpaceManager::hasUnsavedWork() const {
    return !m_isLoading && m_workSpace->getProject()->isDirty(false);
}

bool WorkSpaceManager::rescue() {
    if (hasUnsavedWork()) return m_autosave.force();
    if (!m_isLoading) m_autosave.drop();
    return false;
}

bool WorkSpaceManager::restore(const Autosave::Remains& remains) {
    windowManager().switchState(WindowManager::E_DS_RENDERVIEW);
    const Result result = replaceProject(
        [&](unsigned int token) {
            Project& project = *m_workSpace->getProject();
            const Result loaded = project.loadModel(remains.path, true, token, false);
            project.setProjectVersion(unsigned(remains.work.version) - 1); // it was to become the next one
            project.setKnownStates(remains.work.knownStates +
                                   QByteArrayList{fingerprintOf(remains.storedDocument)});
            if (!remains.continuesStored()) project.setProjectId(NO_ID);
            if (remains.isOutrun()) renameBesideStored(project);
            return loaded;
        },
        false);
    const bool isWhole = result.first && m_workSpace->getProject()->isWhole();
    if (result.first) redrawChangedPlan(*m_workSpace);
    if (!result.second.isEmpty())
        WindowManager::showMessageBox(tr("Fehler beim Laden"), notLoaded(), E_LL_ERROR);
    return isWhole;
}

} // namespace Brenlix::PROJECTMANAGER
