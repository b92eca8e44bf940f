#include "workbench/project/Project.h"

#include "globals/settings/ConfigManager.h"
#include "globals/settings/PresetManager.h"
#include "model/BreakthroughObject.h"
#include "model/Floorplan.h"
#include "toolbox/CollisionHandler.h"
#include "workbench/WorkSpace.h"
#include "workbench/undo/RedoUndoManager.h"
#include "wrapper/mapping/ForwardMapping.h"

namespace Brenlix::WORKBENCH {

Project::Document::Document() : creationDate(ConfigManager::getInstance()->getCurrentServerTime().date()) {}

Project::Project(WorkSpace* workspace)
    : m_workspace(workspace), m_endStripsVisible(PresetManager::getPreset(E_PV_SHOW_ENDSTRIPS).toBool()) {
    connect(workspace->getRedoUndoManager(), &RedoUndoManager::stepsChanged, this, &Project::noteStep);
}

Project::~Project() {
    deleteAllCameras();
}

bool Project::refuses(unsigned int token) const {
    return !m_workspace->acceptsToken(token);
}

bool Project::clear(unsigned int token) {
    if (refuses(token)) return false;
    dropFloorplan();
    deleteAllCameras();
    m_document = Document();
    return true;
}

void Project::dropFloorplan() {
    if (!m_floorplan) return;
    removeAllLights();
    WRAPPER::ForwardMapping& mapping = *WRAPPER::ForwardMapping::getInstance();
    mapping.removeFloorplan(m_floorplan);
    mapping.removeAllResources();
    TOOLBOX::CollisionHandler::getInstance()->clear();
    m_floorplan->clear();
    m_floorplan = nullptr;
}

bool Project::isDirty(bool sinceAutosave) const {
    if (sinceAutosave) return m_document.dirtySinceAutosave;
    return m_document.hasLastingChanges || !m_workspace->getRedoUndoManager()->isSaved();
}

void Project::setDirty(bool dirty) {
    m_document.hasLastingChanges = dirty;
    if (!dirty) m_workspace->getRedoUndoManager()->noteSaved();
    m_document.dirtySinceAutosave = dirty;
    announceState();
}

void Project::noteSaved() {
    if (isDirty(false)) ++m_document.version;
    setDirty(false);
}

void Project::noteFailedSave() {
    std::tie(m_document.fileName, m_document.hasFile) = m_document.beforeSave;
    nameFloorplan();
}

void Project::noteStep() {
    m_document.dirtySinceAutosave = true;
    announceState();
}

void Project::announceState() {
    const bool isNow = isDirty(false);
    if (std::exchange(m_wasDirty, isNow) == isNow) return;
    if (isNow)
        Q_EMIT projectDirty();
    else
        Q_EMIT projectClean();
}

QString Project::getProjectFileName() const {
    return m_document.fileName.isEmpty() ? ConfigManager::getInstance()->getStdProjectName()
                                         : m_document.fileName;
}

void Project::setProjectFileName(const QString& name, bool markDirty) {
    m_document.fileName = name;
    nameFloorplan();
    if (markDirty) setDirty(true);
}

void Project::nameFloorplan() {
    if (m_floorplan) m_floorplan->setName(getProjectFileName().toStdString());
}

SmartPtr<MODEL::Floorplan> Project::getFloorplan(unsigned int token) const {
    return refuses(token) ? nullptr : m_floorplan;
}

bool Project::setFloorplan(SmartPtr<MODEL::Floorplan> floorplan, bool markDirty, unsigned int token) {
    if (refuses(token)) return false;
    m_floorplan = floorplan;
    nameFloorplan();
    if (markDirty) setDirty(true);
    return true;
}

std::string Project::getFloorplanName() const {
    return m_floorplan ? m_floorplan->getName()
                       : ConfigManager::getInstance()->getStdProjectName().toStdString();
}

bool Project::setFloorplanName(const QString& name, bool markDirty, unsigned int token) {
    if (refuses(token)) return false;
    setProjectFileName(name, markDirty);
    return true;
}

unsigned int Project::getNumRooms() const {
    return m_floorplan ? static_cast<unsigned int>(m_floorplan->getRooms().size()) : 0;
}

unsigned int Project::getNumWallPoints() const {
    return m_floorplan ? static_cast<unsigned int>(m_floorplan->getWallPoints().size()) : 0;
}

bool Project::isBreakthroughObject(const std::string& objectId) const {
    const SmartPtr<BASE::BaseObject> object = BASE::BaseRegistry::getInstance()->getObject(objectId);
    return object && MODEL::isOpening(*object);
}

} // namespace Brenlix::WORKBENCH
