#include "workbench/project/Project.h"

#include "base/scene/Light.h"
#include "globals/files/DataFileReader.h"
#include "globals/files/PassPhrase.h"
#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "model/Floorplan.h"
#include "model/Level.h"
#include "model/ModelParser.h"
#include "model/Object.h"
#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/ProjectHandler.h"
#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/CollisionHandler.h"
#include "toolbox/MeasurementHandler.h"
#include "toolbox/ModelHelper.h"
#include "workbench/WorkSpace.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/environment/Environment.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/progressSteps.h"
#include "workbench/project/ProjectLoader.h"
#include "workbench/project/changedPlan.h"
#include "workbench/projectfile/ModelWriter.h"
#include "workbench/scene/ModelRegistry.h"
#include "workbench/scene/WidgetManager.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <QFileInfo>
#include <QScopeGuard>

namespace Brenlix::WORKBENCH {

using FLOORCONSTRUCT::FloorConstruct;

namespace {

constexpr const char* ABORTED = "Aborted.";
constexpr const char* NOT_MAPPED = "Project could not be mapped.";

/// The lowest level, and as the top one the level that was the lowest before it, or else the second.
void takeOverLevels(ConstructionSpace& space, const std::vector<SmartPtr<MODEL::Level>>& levels) {
    if (levels.size() < 2) return; // a sketch has none, and keeps the preset height
    SmartPtr<MODEL::Level> bottom = levels[0], top = levels[1];
    for (const SmartPtr<MODEL::Level>& level : levels)
        if (level->getHeight() < bottom->getHeight()) top = std::exchange(bottom, level);
    space.setBottomLevel(bottom);
    space.setTopLevel(top);
    space.getFloorConstruct()->setRoomHeight(static_cast<float>(top->getHeight() - bottom->getHeight()));
}

/// The rest of the settings has come with the construction, when the loader rebuilt that.
void takeOverSettings(ConstructionSpace& space, MODEL::Floorplan& floorplan) {
    takeOverLevels(space, floorplan.getLevels());
    FloorConstruct& construct = *space.getFloorConstruct();
    const bool isSketch = floorplan.getRooms().empty();
    construct.setDirty(isSketch);
    if (!isSketch) return;
    floorplan.setWallPoints({}); // they are the construction's until a room is built
    finishSketch(floorplan);
}

bool belongsToCurrentUser(const std::string& projectId) {
    using namespace ROZOZODOZERI;
    const User owner = ProjectHandler().getProjectOwner(QString::fromStdString(projectId));
    return owner.getName() == ConnectionManager::getInstance()->getStateHandler()->getCurrentUser().getName();
}

} // namespace

Project::LoadResult Project::loadModel(const QString& fileName, bool isAutosave, unsigned int token,
                                       bool spare) {
    const QFileInfo info(fileName);
    if (!info.exists()) {
        logError("Could not load the file " + fileName + " because the file could not be found.");
        return {false, "File not found."};
    }
    if (info.suffix().contains("vpk", Qt::CaseInsensitive)) {
        const DataFileReader archive(fileName, passPhrase(PassPhrase::PROJECT_ARCHIVE));
        return loadModel(archive.getContentOfArchivedFile(ModelWriter::ARCHIVE_ENTRY), isAutosave, token,
                         spare);
    }
    QFile file(info.absoluteFilePath());
    if (!file.open(QIODevice::ReadOnly)) {
        logError("Could not load the file " + fileName + " because the file could not be opened.");
        return {false, "File could not be read."};
    }
    return loadModel(file.readAll(), isAutosave, token, spare);
}

Project::LoadResult Project::loadModel(const QByteArray& data, bool isAutosave, unsigned int token,
                                       bool spare) {
    WorkSpaceLock lock = WorkSpaceLock::takeOrShare(*m_workspace, token);
    if (!lock) return {false, "Workspace is locked."};
    if (data.isEmpty()) {
        logError("Can't load empty data.");
        return {false, "Data are empty."};
    }
    const LoadResult result = load(data, isAutosave, spare);
    lock.release();
    if (result.first) m_workspace->setHasRoom();
    return result;
}

Project::LoadResult Project::load(const QByteArray& data, bool isAutosave, bool spare) {
    discardEverything(); // first: display names are unique, and the new project may want the same ones

    const SmartPtr<MODEL::Floorplan> floorplan = new MODEL::Floorplan;
    ConstructionSpace& space = *ConstructionSpace::getInstance();
    ProjectLoader loader(&space, data, isAutosave, floorplan, m_workspace->getScene().environment, spare);
    auto undoLoad = qScopeGuard([&] {
        m_floorplan = floorplan;
        discardEverything();
        NAVIGATION::NavigationHandler::getInstance()->resetAll();
    });

    const bool wasRead = loader.loadProject();
    m_document.lastEditClientVersion = loader.getReadClientVersion();
    StateHandler& progress = *StateHandler::getInstance();
    if (progress.wasAborted()) return {false, ABORTED};
    if (!wasRead) return {false, loader.getError()};
    takeOverSettings(space, *floorplan);
    setDirty(false);

    progress.setProgressStepState(CREATE_SCENE_STEP, ProgressStep::E_PGS_ACTIVE);
    TOOLBOX::ModelHelper::setFloorplanOuterWallsVisible(floorplan, m_outerWallsVisible);
    const bool wasMapped = WRAPPER::ForwardMapping::getInstance()->mapAndAddFloorplan(floorplan);
    if (progress.wasAborted()) return {false, ABORTED};
    if (!wasMapped) return {false, NOT_MAPPED};

    m_floorplan = floorplan; // not sooner: a camera that moves meanwhile would update what isn't mapped
    measureAndAnnounce();

    undoLoad.dismiss();
    finishLoading(loader);
    return {true, NOT_MAPPED}; // nobody reads the message of a success
}

void Project::discardEverything() {
    ConstructionSpace::getInstance()->clear();
    if (m_floorplan)
        for (const SmartPtr<BASE::Light>& light : m_floorplan->getLights())
            WidgetManager::getInstance()->removeLightWidget(light);
    TOOLBOX::BreakthroughCollisionHandler::getInstance()->clear();
    TOOLBOX::MeasurementHandler::getInstance()->clear();
    m_workspace->getScene().registry.clear();
    dropFloorplan();
}

void Project::measureAndAnnounce() {
    TOOLBOX::CollisionHandler::getInstance()->addFloorplan(m_floorplan);
    TOOLBOX::BreakthroughCollisionHandler::getInstance()->addFloorplan(m_floorplan);
    TOOLBOX::MeasurementHandler::getInstance()->addFloorplan(m_floorplan);

    MODEL::ModelParser parser(m_floorplan);
    for (const SmartPtr<MODEL::Object>& object : parser.parse().getFoundObjects())
        if (addDistanceAttributes(*object)) TOOLBOX::MeasurementHandler::getInstance()->update(object);
    for (const SmartPtr<BASE::Light>& light : std::vector(m_floorplan->getLights()))
        announceLight(*light);
}

void Project::finishLoading(const ProjectLoader& loader) {
    // Only now: with the loaded id and less than the loaded plan, a save would destroy the stored project.
    m_document.isWhole = loader.getNumLeftOut() == 0;
    m_document.creationDate = loader.getReadCreationDate();
    m_document.id = isWhole() ? loader.getProjectId() : Document().id;
    m_document.version = loader.getReadProjectVersion();
    const QString name = loader.getProjectName();
    setProjectFileName(name.isEmpty() ? QString::fromStdString(m_floorplan->getName()) : name, false);

    if (const auto* const navigation = NAVIGATION::NavigationHandler::getInstance()->getCurrentNavigation())
        handleCameraPositionChanged({}, navigation->getMetapher());
    WRAPPER::SceneRenderingManager::getInstance()->triggerOneFrame();

    StateHandler& state = *StateHandler::getInstance();
    state.setProgressStepState(CREATE_SCENE_STEP, ProgressStep::E_PGS_FINISHED);
    // In milliseconds. Without a time, the hint for the next tool would replace the warning at once.
    constexpr int MESSAGE_TIME = 5000, WARNING_TIME = 30000;
    const bool hasSurroundings = m_workspace->getScene().environment->isThemeAtHand();
    const int numMissing = loader.getNumMissingArticles() + (hasSurroundings ? 0 : 1);
    if (numMissing == 0) {
        state.newStatusMessage(tr("Projekt erfolgreich geladen."), E_ST_DONE, MESSAGE_TIME);
    } else {
        const QString message = isWhole()
                                    ? tr("Projekt unvollständig geladen. Fehlende Artikel und Umgebungen: %1")
                                    : tr("Projekt unvollständig geladen, es wird als neues gespeichert. "
                                         "Fehlende Artikel und Umgebungen: %1");
        state.newStatusMessage(message.arg(numMissing), E_ST_ERROR, WARNING_TIME);
    }

    setDirty(false);
    if (loader.wasConverted() && belongsToCurrentUser(loader.getProjectId())) setDirty(true);
}

} // namespace Brenlix::WORKBENCH
