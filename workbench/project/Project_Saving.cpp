#include "workbench/project/Project.h"

#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "model/Floorplan.h"
#include "model/WallPoint.h"
#include "workbench/WorkSpace.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/environment/Environment.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/project/changedPlan.h"

namespace Brenlix::WORKBENCH {

using ProjectData = ModelWriter::S_ProjectData;

namespace {

/// Until a room is built, what the user has drawn is in the construction alone. While this lives, the floor
/// plan lists those corners, at the places where they are drawn.
class SketchInFloorplan {
public:
    explicit SketchInFloorplan(const SmartPtr<MODEL::Floorplan>& floorplan) : m_floorplan(floorplan) {
        if (!floorplan || !floorplan->getRooms().empty()) return;
        const auto construct = ConstructionSpace::getInstance()->getFloorConstruct();
        const std::vector<SmartPtr<MODEL::WallPoint>> points = construct->getWallPoints();
        const std::vector<BASE::Vector2> positions = construct->getPositions();
        for (size_t i = 0; i < points.size(); ++i) {
            m_corners.push_back({points[i], points[i]->getPos()});
            points[i]->setPos(positions[i]);
        }
        m_formerPoints = floorplan->getWallPoints();
        floorplan->setWallPoints(points);
    }
    ~SketchInFloorplan() {
        for (const auto& [point, position] : m_corners)
            point->setPos(position);
        if (m_floorplan && m_floorplan->getRooms().empty()) m_floorplan->setWallPoints(m_formerPoints);
    }
    SketchInFloorplan(const SketchInFloorplan&) = delete;
    SketchInFloorplan& operator=(const SketchInFloorplan&) = delete;

private:
    const SmartPtr<MODEL::Floorplan> m_floorplan;
    std::vector<SmartPtr<MODEL::WallPoint>> m_formerPoints; ///< of a room that could not be built
    std::vector<std::pair<SmartPtr<MODEL::WallPoint>, BASE::Vector2>> m_corners; ///< and where they were
};

/// Any other dot belongs to the name: "Haus 2.0".
QString withoutArchiveSuffix(const QString& fileName) {
    for (const E_FileSuffixType type : {E_FST_PROJECT, E_FST_AUTOSAVE}) {
        const QString suffix = ConfigManager::getFileSuffix(type);
        if (fileName.endsWith(suffix, Qt::CaseInsensitive)) return fileName.chopped(suffix.size());
    }
    return fileName;
}

} // namespace

ProjectData Project::writeModel(const QString& fileName, unsigned int token, bool isAutosave) {
    const ProjectData data = save(fileName, token, isAutosave, false);
    if (data.error) return data;
    if (isAutosave)
        m_document.dirtySinceAutosave = false;
    else
        noteSaved();
    return data;
}

ProjectData Project::createModelData(const QString& fileName, unsigned int token, bool isAutosave) {
    return save(fileName, token, isAutosave, true);
}

std::unique_ptr<ModelWriter> Project::beginAutosave(const QString& fileName) {
    // Nobody sees it wait, but the button that is pressed would go off for an instant, and forget it.
    const WorkSpaceLock lock = m_floorplan ? WorkSpaceLock::take(*m_workspace, false) : WorkSpaceLock();
    if (!lock) return nullptr;
    m_document.dirtySinceAutosave = false;
    return writeDocument(fileName, false);
}

bool Project::forceWriteModel(const QString& fileName) {
    return !write(fileName, false).error;
}

ProjectData Project::save(const QString& fileName, unsigned int token, bool isAutosave, bool isForServer) {
    const WorkSpaceLock lock =
        m_floorplan ? WorkSpaceLock::takeOrShare(*m_workspace, token) : WorkSpaceLock();
    if (!lock) return ProjectData({}, {}, true, {});
    if (isAutosave) return write(fileName, isForServer);

    m_document.beforeSave = {m_document.fileName, m_document.hasFile};
    m_document.fileName = withoutArchiveSuffix(fileName);
    m_document.hasFile = true;
    const ProjectData data = write(fileName, isForServer);
    if (data.error) noteFailedSave();
    return data;
}

ProjectData Project::write(const QString& fileName, bool isForServer) {
    ProjectData data = writeDocument(fileName, isForServer)->getProjectData();
    if (data.projectXml.isEmpty()) {
        logError("An error occured while saving the project.");
        data.message = "Could not save floorplan.";
        data.error = true;
    }
    return data;
}

std::unique_ptr<ModelWriter> Project::writeDocument(const QString& fileName, bool isForServer) {
    nameFloorplan();
    auto writer = std::make_unique<ModelWriter>(fileName, m_document.id, isForServer, m_document.creationDate,
                                                m_document.version + 1);
    writer->setProjectName(getProjectFileName());
    writer->setKnownStates(m_document.knownStates);
    const SketchInFloorplan sketch(m_floorplan);
    const ChangedPlanNote changes(m_floorplan, !isForServer);
    writer->writeFloorplan(m_floorplan, m_workspace->getScene().environment.get(), false);
    return writer;
}

} // namespace Brenlix::WORKBENCH
