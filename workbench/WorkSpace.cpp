#include "workbench/WorkSpace.h"

#include "base/materials/Material.h"
#include "base/registry/BaseRegistry.h"
#include "base/scene/Light.h"
#include "conversion/ObjWriter.h"
#include "globals/logging/logging.h"
#include "model/BreakthroughObject.h"
#include "model/Floorplan.h"
#include "model/GroundArea.h"
#include "workbench/environment/Environment.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/scene/ModelQueryManager.h"
#include "workbench/scene/ModelRegistry.h"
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

constexpr int QUIET_INTERVAL_MS = 2000;
constexpr double FLOOR_LIFT_CM = 0.1; ///< keeps the floor from flickering in the ground

} // namespace

// Never destroyed: a static would end the workspace after Qt and OGRE.
SmartPtr<WorkSpace>& WorkSpace::_active = *new SmartPtr<WorkSpace>;

WorkSpace::WorkSpace()
    : _objectPriority(ModelRegistry::LOWEST_PRIORITY), _modelRegistry(std::make_unique<ModelRegistry>()),
      _redoUndoManager(std::make_unique<RedoUndoManager>(this)),
      _overlayWidgetManager(OverlayWidgetManager::getInstance()) {
    _interactionTimer.setSingleShot(true);
    _interactionTimer.setInterval(QUIET_INTERVAL_MS);
    connect(&_interactionTimer, &QTimer::timeout, this, &WorkSpace::interactionTimeUp);
}

WorkSpace::~WorkSpace() = default;

SmartPtr<WorkSpace> WorkSpace::getActiveWorkspace() {
    return _active;
}

bool WorkSpace::setActive(bool active, unsigned int token) {
    if (!acceptsToken(token)) return false;
    _redoUndoManager->setActive(active);
    if (active) _active = this;
    return true;
}

void WorkSpace::initData() {
    _renderer = SceneRenderingManager::getInstance();
    _forwardMapping = WRAPPER::ForwardMapping::getInstance();
    _updateMapping = WRAPPER::UpdateMapping::getInstance();

    connect(_renderer, &SceneRenderingManager::shaderedRenderingStarted, this,
            &WorkSpace::startShaderedRendering, Qt::UniqueConnection);
    connect(_renderer, &SceneRenderingManager::shaderedRenderingFinished, this,
            &WorkSpace::finishShaderedRendering, Qt::UniqueConnection);
    connect(_renderer, &SceneRenderingManager::requestHardwarePerformanceChange, this,
            &WorkSpace::handleRequestHardwarePerformanceChange, Qt::UniqueConnection);
    connect(_updateMapping, &WRAPPER::UpdateMapping::updatedBaseObject, this, &WorkSpace::handleObjectUpdate,
            Qt::UniqueConnection);
    connect(UpdateHandler::getInstance(), &UpdateHandler::objectUpdated, this, &WorkSpace::handleObjectUpdate,
            Qt::UniqueConnection);

    _queryManager = new ModelQueryManager;
    replaceProject();
    _environment = new Environment;
    _constructionSpace = ConstructionSpace::getInstance();
}

unsigned int WorkSpace::lock(bool wait) {
    if (_locked) return 0;
    _locked = true;
    _redoUndoManager->lock();
    Q_EMIT lockLocked(true, wait);
    const auto now = static_cast<unsigned int>(QDateTime::currentSecsSinceEpoch());
    _lockToken = _lastLockToken = std::max(now, _lastLockToken + 1);
    return _lockToken;
}

bool WorkSpace::releaseLock(unsigned int token, bool dirty) {
    if (!_locked) return true;
    if (!compareToken(token)) return false;
    // All is free before anybody hears of it: a slot may take the lock again.
    _locked = false;
    _lockToken = FREE_TOKEN;
    _redoUndoManager->unlock();
    Q_EMIT lockReleased(true);
    if (dirty) getProject()->setDirty(true);
    if (_selectedObjects.size() == 1) enablePropertiesOf(*_selectedObjects.front());
    return true;
}

void WorkSpace::enablePropertiesOf(const MODEL::Object& object) {
    const bool turns = !MODEL::isOpening(object);
    Q_EMIT enableObjectProperties(!_locked, !_locked && turns, !_locked);
}

SmartPtr<Project> WorkSpace::getProject() {
    if (!_project) replaceProject();
    return _project;
}

bool WorkSpace::setProject(SmartPtr<Project>) {
    if (_project) Q_EMIT closeProject(_project);
    replaceProject();
    return true;
}

void WorkSpace::replaceProject() {
    _project = new Project(this);
    Q_EMIT newProject(_project);
}

void WorkSpace::initializeProject() {
    if (getProject()->hasFloorplan()) return;
    const SmartPtr<MODEL::Floorplan> floorplan = new MODEL::Floorplan;
    floorplan->setTranslation({0, FLOOR_LIFT_CM, 0});
    _project->setFloorplan(floorplan, false, _lockToken);
    _forwardMapping->mapAndAddFloorplan(floorplan);
}

SmartPtr<Environment> WorkSpace::getEnvironment() const {
    return _environment;
}

void WorkSpace::clearUndoStack(unsigned int token) {
    if (!acceptsToken(token)) return;
    const bool wasDirty = getProject()->isDirty(false);
    _redoUndoManager->clear();
    if (wasDirty) _project->setDirty(true); // no step leads back any more
}

bool WorkSpace::changeObjectName(const std::string& id, const std::string& name) {
    const BASE::BaseObjectPtr object = BASE::BaseRegistry::getInstance()->getObject(id);
    if (!object) {
        logError("Could not find an BaseObject with id: " + id);
        return false;
    }
    const bool isNew = object->getName() != name;
    if (!object->setName(name)) return false;
    if (isNew) getProject()->setDirty(true);
    return true;
}

void WorkSpace::exportToObj() {
    CONVERSION::ObjWriter(getProject()->getFloorplan(0), true, true, false, true).write();
}

void WorkSpace::setOption(E_LightOption option, const QString& id, const QVariant& value) {
    Q_EMIT workspaceSetOption(option, id, value);
}

void WorkSpace::handleCameraPositionChanged(QVector3D position, NAVIGATION::E_NavigationMetapher metaphor) {
    if (_project) _project->handleCameraPositionChanged({position.x(), position.y(), position.z()}, metaphor);
}

ModelQueryManager* WorkSpace::getQueryManager(unsigned int token) const {
    return acceptsToken(token) ? _queryManager.get() : nullptr;
}

bool WorkSpace::isLastQueryResultValid() const {
    return _queryManager->isResultValid();
}

double WorkSpace::getLastQueryResultDistance() const {
    return _queryManager->getResultDistance();
}

std::string WorkSpace::getLastQueryResultObjectId() const {
    return _queryManager->getResultObjectId();
}

double WorkSpace::getLastQueryIntersectX() const {
    return _queryManager->getIntersectX();
}

double WorkSpace::getLastQueryIntersectY() const {
    return _queryManager->getIntersectY();
}

double WorkSpace::getLastQueryIntersectZ() const {
    return _queryManager->getIntersectZ();
}

} // namespace Brenlix::WORKBENCH
