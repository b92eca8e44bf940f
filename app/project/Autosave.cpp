#include "app/project/Autosave.h"

#include "app/JobQueue.h"
#include "app/project/noId.h"
#include "app/server/ServerController.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "gui/WindowManager.h"
#include "gui/frame/MainFrame.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/HeldBackError.h"
#include "rozozodozeri/ProjectHandler.h"
#include "workbench/WorkSpace.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/undo/RedoUndoManager.h"

#include <QFileInfo>
#include <QMessageBox>
#include <QPushButton>
#include <QtConcurrentRun>

namespace Brenlix::PROJECTMANAGER {

using GUI::WindowManager;
using namespace WORKBENCH;

namespace {

constexpr int RETRY_MS = 1000;

QByteArray downloadStored(const QString& id) {
    if (id.isEmpty() || id == NO_ID) return {};
    const WorkSpaceLock untilAnswered = WorkSpaceLock::take(*WorkSpace::getActiveWorkspace());
    const ROZOZODOZERI::HeldBackError unasked;
    return ROZOZODOZERI::ProjectHandler().downloadProject(id);
}

/// English is spoken in many countries, and the system knows in which one: "12/28/26" or "28/12/2026".
QLocale dateLocale() {
    const QLocale chosen;
    return chosen.language() == QLocale::English ? QLocale::system() : chosen;
}

QString offerOf(const Autosave::Remains& remains) {
    const QString name =
        remains.work.name.isEmpty() ? ConfigManager::getInstance()->getStdProjectName() : remains.work.name;
    const QDateTime time = QFileInfo(remains.path).lastModified();
    QString text =
        Autosave::tr("Es gibt ungespeicherte Änderungen an „%1“ vom %2. Sollen sie wiederhergestellt werden?")
            .arg(name, dateLocale().toString(time, QLocale::ShortFormat));
    if (remains.isOutrun())
        text += "\n\n" + Autosave::tr("Das Projekt wurde seitdem gespeichert und bleibt, wie es ist. "
                                      "Die Änderungen kommen als eigenes Projekt zurück.");
    return text;
}

} // namespace

bool Autosave::Remains::continuesStored() const {
    if (stored.id.isEmpty()) return false;
    if (work.knownStates.isEmpty()) return stored.version < work.version; // an earlier program has left it
    return work.knownStates.contains(fingerprintOf(storedDocument));
}

Autosave::Autosave(Restorer restorer) : BaseController(nullptr), m_restorer(std::move(restorer)) {}

Autosave::~Autosave() {
    finish();
}

void Autosave::initGui() {
    const ConfigManager* const config = ConfigManager::getInstance();
    connect(&m_timer, &QTimer::timeout, this, &Autosave::update);
    connect(config, &ConfigManager::autosaveIntervalChanged, this,
            [this](unsigned int interval) { m_timer.start(int(interval)); });
    m_timer.start(int(config->getAutosaveInterval()));
    m_retry.setSingleShot(true);
    m_retry.setInterval(RETRY_MS);
    connect(&m_retry, &QTimer::timeout, this, &Autosave::update);
    connect(workSpace().getRedoUndoManager(), &RedoUndoManager::stepsChanged, this, [this] {
        if (isObsolete()) m_retry.start(); // not at once: a redo may follow
    });

    connect(ROZOZODOZERI::ConnectionManager::getInstance()->getStateHandler(),
            &ROZOZODOZERI::ApplicationStateHandler::userStateChanged, this, [this] {
                if (m_isRestorePending) offerRestore();
            });
}

// The archive of this run

void Autosave::update() {
    const ProjectPtr project = workSpace().getProject();
    const bool hasToGo = isObsolete();
    if (!hasToGo && !(project->isDirty(true) && project->isDirty(false))) return;
    if (JobQueue::getInstance()->isBusy() || workSpace().isLocked() || m_archiving.isRunning())
        return m_retry.start();
    if (hasToGo) return drop();

    const std::shared_ptr<ModelWriter> writer = project->beginAutosave(getPath());
    if (!writer) return;
    m_archiving = QtConcurrent::run([this, writer] {
        const ModelWriter::S_ProjectData data = writer->getProjectData();
        if (data.error || data.projectXml.isEmpty())
            QMetaObject::invokeMethod(this, &Autosave::handleFailure, Qt::QueuedConnection);
        else
            ConfigManager::getInstance()->setAutosaveSessionState(true);
    });
}

void Autosave::finish() {
    m_archiving.waitForFinished();
}

void Autosave::handleFailure() {
    const ProjectPtr project = workSpace().getProject();
    if (!project->isDirty(false)) return; // it has been saved meanwhile
    project->noteFailedAutosave();
    if (project->wasWritingFailureReported()) return;
    project->setWritingFailureReported();
    logError("The autosave has failed.");
    JobQueue::getInstance()->add([] {
        WindowManager::showMessageBox(
            tr("Automatische Sicherung"),
            tr("Die automatische Sicherung ist fehlgeschlagen. Bitte speichern Sie Ihr "
               "Projekt selbst."),
            E_LL_WARNING);
    });
}

bool Autosave::force() {
    finish(); // or the older one would be there last
    const ProjectPtr project = workSpace().getProject();
    if (!project->forceWriteModel(getPath())) return false;
    project->setValidAutosave();
    ConfigManager::getInstance()->setAutosaveSessionState(true);
    return true;
}

bool Autosave::isObsolete() const {
    return m_archive && !workSpace().getProject()->isDirty(false);
}

QString Autosave::getPath() {
    if (!m_archive) m_archive = AutosaveArchive::create(ServerController::getUserName());
    return m_archive.path();
}

void Autosave::leave() {
    finish();
    m_archive = AutosaveArchive();
}

void Autosave::drop() {
    finish();
    m_archive.remove();
    ConfigManager::getInstance()->setAutosaveSessionState(AutosaveArchive::exist());
}

// Those of earlier runs

void Autosave::offerRestore() {
    m_isRestorePending = AutosaveArchive::exist();
    if (m_isRestorePending && ServerController::isSignedIn())
        JobQueue::getInstance()->add([this] { askToRestore(); });
}

void Autosave::askToRestore() {
    if (!m_isRestorePending || workSpace().getProject()->isDirty(false))
        return; // a later start offers it, as this is newer
    AutosaveArchive archive = AutosaveArchive::findLeftBehind(ServerController::getUserName());
    if (!archive) return; // it may be another user's
    m_isRestorePending = false;

    const QByteArray document = archive.readDocument();
    const ProjectHeader work(document);
    const QByteArray storedDocument = downloadStored(work.id);
    const Remains remains{archive.path(), work, storedDocument, ProjectHeader(storedDocument)};
    // The run has ended before it knew of its save. Behind the document stands the note of an archive.
    if (!storedDocument.isEmpty() && document.startsWith(storedDocument)) {
        m_archive = std::move(archive);
        drop();
        return offerRestore(); // of what others have left
    }

    QMessageBox box(QMessageBox::Question, tr("Projekt wiederherstellen"), offerOf(remains),
                    QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel,
                    windowManager().getMainWidget());
    box.button(QMessageBox::No)->setText(tr("Verwerfen")); // without a letter, which would press it unasked
    box.button(QMessageBox::Cancel)->setText(tr("Später"));
    box.setDefaultButton(QMessageBox::Yes);
    const int answer = box.exec();
    if (answer == QMessageBox::No) {
        m_archive = std::move(archive);
        drop();
    }
    if (answer != QMessageBox::Yes) return;                  // a later start offers it again
    if (m_restorer(remains)) m_archive = std::move(archive); // it may go now; any other is offered again
}

} // namespace Brenlix::PROJECTMANAGER
