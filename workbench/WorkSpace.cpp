#include "workbench/WorkSpace.h"

#include "base/registry/BaseRegistry.h"
#include "conversion/ObjWriter.h"
#include "globals/logging/logging.h"
#include "model/BreakthroughObject.h"
#include "model/Floorplan.h"
#include "workbench/commands/RenameObjectCmd.h"
#include "workbench/environment/Environment.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/scene/ModelQueryManager.h"
#include "workbench/scene/OverlayWidgetManager.h"
#include "workbench/scene/UpdateHandler.h"
#include "workbench/undo/RedoUndoManager.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <QDateTime>

namespace Brenlix::WORKBENCH {

using WRAPPER::SceneRenderingManager;

namespace {

constexpr double FLOOR_LIFT_CM = 0.1; ///< keeps the floor from flickering in the ground

} // namespace

// Never destroyed: a static would end the workspace after Qt and OGRE.
SmartPtr<WorkSpace>& WorkSpace::s_active = *new SmartPtr<WorkSpace>;

WorkSpace::WorkSpace() : m_redoUndoManager(std::make_unique<RedoUndoManager>(this)) {
    connect(&selection(), &Selection::selectionChanged, this, &WorkSpace::selectionChanged);
    connect(&selection(), &Selection::propertiesChanged, this, &WorkSpace::updateSelectedObject);
    connect(&selection(), &Selection::editedObjectChanged, this, &WorkSpace::enablePropertiesOf);
    connect(&selection(), &Selection::lightMarked, this,
            [this](const QString& id, bool selected) { setOption(E_LO_SELECTED, id, selected); });
}

WorkSpace::~WorkSpace() = default;

SmartPtr<WorkSpace> WorkSpace::getActiveWorkspace() {
    return s_active;
}

bool WorkSpace::setActive(bool active, unsigned int token) {
    if (!acceptsToken(token)) return false;
    m_redoUndoManager->setActive(active);
    if (active) {
        s_active = this;
        m_scene.activate();
    }
    return true;
}

void WorkSpace::initData() {
    const SceneRenderingManager* const renderer = SceneRenderingManager::getInstance();
    connect(renderer, &SceneRenderingManager::shaderedRenderingStarted, this,
            &WorkSpace::startShaderedRendering, Qt::UniqueConnection);
    connect(renderer, &SceneRenderingManager::shaderedRenderingFinished, this,
            &WorkSpace::finishShaderedRendering, Qt::UniqueConnection);
    m_scene.states.connectRenderer();
    connect(WRAPPER::UpdateMapping::getInstance(), &WRAPPER::UpdateMapping::updatedBaseObject, &selection(),
            &Selection::handleObjectUpdate, Qt::UniqueConnection);
    connect(UpdateHandler::getInstance(), &UpdateHandler::objectUpdated, &selection(),
            &Selection::handleObjectUpdate, Qt::UniqueConnection);

    m_queryManager = new ModelQueryManager;
    replaceProject();
    m_scene.environment = new Environment;
    m_constructionSpace = ConstructionSpace::getInstance();
}

void WorkSpace::initScene() {
    SceneRenderingManager::getInstance()->initialize();
    m_scene.environment->initialize();
    getOverlayWidgetManager()->initialize();
    m_scene.registry.initialize();
    m_staticScene.create(m_scene.registry);
}

unsigned int WorkSpace::lock(bool wait) {
    if (m_locked) return 0;
    m_locked = true;
    m_redoUndoManager->lock();
    Q_EMIT lockLocked(true, wait);
    const auto now = static_cast<unsigned int>(QDateTime::currentSecsSinceEpoch());
    m_lockToken = m_lastLockToken = std::max(now, m_lastLockToken + 1);
    return m_lockToken;
}

bool WorkSpace::releaseLock(unsigned int token, bool dirty) {
    if (!m_locked) return true;
    if (!compareToken(token)) return false;
    // All is free before anybody hears of it: a slot may take the lock again.
    m_locked = false;
    m_lockToken = FREE_TOKEN;
    m_redoUndoManager->unlock();
    Q_EMIT lockReleased(true);
    if (dirty) getProject()->setDirty(true);
    if (getNumAllSelected() == 1) enablePropertiesOf(selection().getObjects().front().get());
    return true;
}

void WorkSpace::enablePropertiesOf(const MODEL::Object* object) {
    const bool isFree = object && !m_locked;
    Q_EMIT enableObjectProperties(isFree, isFree && !MODEL::isOpening(*object), isFree);
}

void WorkSpace::startShaderedRendering() {
    m_shaderedRenderingToken = lock(false);
}

void WorkSpace::finishShaderedRendering() {
    releaseLock(std::exchange(m_shaderedRenderingToken, 0), false);
}

SmartPtr<Project> WorkSpace::getProject() {
    if (!m_project) replaceProject();
    return m_project;
}

bool WorkSpace::setProject(SmartPtr<Project>) {
    if (m_project) Q_EMIT closeProject(m_project);
    replaceProject();
    return true;
}

void WorkSpace::replaceProject() {
    m_project = new Project(this);
    Q_EMIT newProject(m_project);
}

void WorkSpace::initializeProject() {
    if (getProject()->hasFloorplan()) return;
    const SmartPtr<MODEL::Floorplan> floorplan = new MODEL::Floorplan;
    floorplan->setTranslation({0, FLOOR_LIFT_CM, 0});
    m_project->setFloorplan(floorplan, false, m_lockToken);
    WRAPPER::ForwardMapping::getInstance()->mapAndAddFloorplan(floorplan);
}

SmartPtr<Environment> WorkSpace::getEnvironment() const {
    return m_scene.environment;
}

OverlayWidgetManager* WorkSpace::getOverlayWidgetManager() const {
    return OverlayWidgetManager::getInstance();
}

void WorkSpace::clearUndoStack(unsigned int token) {
    if (!acceptsToken(token)) return;
    const bool wasDirty = getProject()->isDirty(false);
    m_redoUndoManager->clear();
    if (wasDirty) m_project->setDirty(true); // no step leads back any more
}

bool WorkSpace::changeObjectName(const std::string& id, const std::string& name) {
    const BASE::BaseObjectPtr object = BASE::BaseRegistry::getInstance()->getObject(id);
    if (!object) {
        logError("Could not find an BaseObject with id: " + id);
        return false;
    }
    const std::string oldName = object->getName();
    return object->setName(name) &&
           m_redoUndoManager->pushUndoCommand(std::make_unique<COMMANDS::RenameObjectCmd>(object, oldName),
                                              m_lockToken);
}

void WorkSpace::exportToObj() {
    CONVERSION::ObjWriter(getProject()->getFloorplan(0), true, true, false, true).write();
}

void WorkSpace::setOption(E_LightOption option, const QString& id, const QVariant& value) {
    Q_EMIT workspaceSetOption(option, id, value);
}

void WorkSpace::handleCameraPositionChanged(QVector3D position, NAVIGATION::E_NavigationMetapher metaphor) {
    if (m_project)
        m_project->handleCameraPositionChanged({position.x(), position.y(), position.z()}, metaphor);
}

ModelQueryManager* WorkSpace::getQueryManager(unsigned int token) const {
    return acceptsToken(token) ? m_queryManager.get() : nullptr;
}

bool WorkSpace::isLastQueryResultValid() const {
    return m_queryManager->isResultValid();
}

double WorkSpace::getLastQueryResultDistance() const {
    return m_queryManager->getResultDistance();
}

std::string WorkSpace::getLastQueryResultObjectId() const {
    return m_queryManager->getResultObjectId();
}

double WorkSpace::getLastQueryIntersectX() const {
    return m_queryManager->getIntersectX();
}

double WorkSpace::getLastQueryIntersectY() const {
    return m_queryManager->getIntersectY();
}

double WorkSpace::getLastQueryIntersectZ() const {
    return m_queryManager->getIntersectZ();
}

} // namespace Brenlix::WORKBENCH
