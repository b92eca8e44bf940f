// From the drop to the objects in the building.

#include "manipulation/objects/AddObjectManipulator.h"

#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "gui/WindowManager.h"
#include "manipulation/objects/LocalModelCopy.h"
#include "manipulation/objects/copyOf.h"
#include "manipulation/refusals.h"
#include "model/Door.h"
#include "model/Floorplan.h"
#include "model/Plane.h"
#include "model/Window.h"
#include "rozozodozeri/HeldBackError.h"
#include "rozozodozeri/ModelHandler.h"
#include "toolbox/CollisionHandler.h"
#include "workbench/WorkSpace.h"
#include "workbench/commands/BuildObjectBreakthroughCmd.h"
#include "workbench/commands/LoadObjectCmd.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/commands/footing.h"
#include "workbench/projectfile/ObjectLoader.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/rendering/RenderingPause.h"

#include <QElapsedTimer>
#include <QFile>

namespace Brenlix::MANIPULATION {

using COMMANDS::LoadObjectCmd;
using GUI::WindowManager;
using ROZOZODOZERI::HeldBackError;
using ROZOZODOZERI::ModelHandler;
using ROZOZODOZERI::ModelMetaData;
using WORKBENCH::ManipulationHelper;

namespace {

class Stopwatch {
public:
    Stopwatch() { m_timer.start(); }

    /// Logs the time since the last call.
    void outputProcessLoad(const QString& name, const char* label) {
        logStatus(
            QString("%1 \"%2\": %3").arg(label, name, QString::number(m_timer.restart())).toStdString());
    }

private:
    QElapsedTimer m_timer;
};

void showStatus(const QString& text) {
    StateHandler::getInstance()->newStatusMessage(text, E_ST_INFO, 0);
}

void clearStatus() {
    StateHandler::getInstance()->newStatusMessage({}, E_ST_INFO, WindowManager::CLEAR_NOW);
}

bool hasArrived(const QString& file, const QString& modelId, const QString& complaint) {
    if (QFile::exists(file)) return true;
    logError(QString("Could not find or download the model file %1").arg(modelId));
    WindowManager::showMessageBox(GUI::WindowManager::tr("Downloadfehler"), complaint, E_LL_ERROR);
    return false;
}

void complainOfUnreadable(const QString& name) {
    showRefusal(QObject::tr("Das Modell „%1“ konnte nicht gelesen werden.").arg(name));
}

SmartPtr<MODEL::Object> createBlank(const ModelMetaData* article) {
    const ModelMetaData::E_ModelType type = article ? article->getModelType() : ModelMetaData::E_MT_MODEL;
    if (type == ModelMetaData::E_MT_WINDOW) return new MODEL::Window(nullptr);
    if (type == ModelMetaData::E_MT_DOOR) return new MODEL::Door(nullptr);
    return new MODEL::Object;
}

} // namespace

bool AddObjectManipulator::drop() {
    // A download that has begun with the drag may fail at any moment.
    const HeldBackError reason;

    // The progress shows only under a lock that has been taken for waiting.
    m_guard.unlock();
    setStateHandlerToObjectLoad();
    if (!m_guard.lock(true) || wasAborted()) return false;

    const ObjectPtr model = loadModel(reason);
    if (!model) return false;
    if (m_loadStep) m_loadStep->setProgressStepState(ProgressStep::E_PGS_FINISHED);
    const WRAPPER::RenderingPause pause;
    return std::all_of(m_placements.begin(), m_placements.end(),
                       [&](const S_LoadObject& place) { return insert(createObject(*model, place), place); });
}

void AddObjectManipulator::setStateHandlerToObjectLoad() {
    WORKBENCH::ProgressProcess& process = m_guard.beginProcess(QObject::tr("Objekt laden"), false, true);
    m_loadStep = process.addStep("step_load_object", ProgressStep::E_PGT_STEPS, QObject::tr("Lade Objekt."));
    m_addStep =
        process.addStep("step_add_to_scene", ProgressStep::E_PGT_STEPS, QObject::tr("Objekt hinzufügen."));
    m_loadStep->setProgressStepState(ProgressStep::E_PGS_ACTIVE);
}

bool AddObjectManipulator::wasAborted() const {
    if (!StateHandler::getInstance()->wasAborted()) return false;
    logWarning("Loading object aborted.");
    return true;
}

// The model

SmartPtr<MODEL::Object> AddObjectManipulator::loadModel(const HeldBackError& reason) {
    if (m_kind != E_DMT_LOCAL_FILE) {
        const bool isThere = m_kind == E_DMT_CATALOG ? downloadFile(reason) : downloadWarehouseFile(reason);
        if (!isThere) return nullptr;
        if (m_loadStep)
            m_loadStep->setProgressStepDescription(m_metaData ? QString() : QObject::tr("Lese Objekt: "));
        return loadObject(m_modelFile);
    }
    LocalModelCopy copy(m_modelFile);
    if (copy.path().isEmpty()) {
        complainOfUnreadable(QFileInfo(m_modelFile).completeBaseName());
        return nullptr;
    }
    const ObjectPtr model = loadObject(copy.path());
    if (model) copy.keep(*model->getGeometry());
    return model;
}

bool AddObjectManipulator::downloadFile(const HeldBackError& reason) {
    if (QFile::exists(m_modelFile)) return true;
    if (m_loadStep) m_loadStep->setProgressStepDescription(QObject::tr("Objekt herunterladen."));
    Stopwatch stopwatch;
    const ModelHandler catalog;
    catalog.startDownloadModel(m_metaData);
    catalog.setModelDownloadProgressStep(m_modelId, m_loadStep);
    catalog.waitForModelDownload(m_modelId);
    stopwatch.outputProcessLoad(m_modelId, "Time in msec to download object");
    return !wasAborted() && hasArrived(m_modelFile, m_modelId,
                                       reason.explain(GUI::WindowManager::tr(
                                           "Es ist ein Fehler beim Download des Modells aufgetreten.")));
}

bool AddObjectManipulator::downloadWarehouseFile(const HeldBackError& reason) {
    if (QFile::exists(m_modelFile)) return true;
    if (m_loadStep) m_loadStep->setProgressStepDescription(QObject::tr("Objekt herunterladen."));
    const ModelHandler warehouse;
    if (!warehouse.isKMZCurrentlyDonwloading(m_modelId)) warehouse.startDownloadKMZ(m_modelId);
    warehouse.setKMZDownloadProgressStep(m_modelId, m_loadStep);
    warehouse.waitForKMZDownload(m_modelId);
    return !wasAborted() &&
           hasArrived(m_modelFile, m_modelId,
                      reason.explain(GUI::WindowManager::tr(
                          "Es ist ein Fehler beim Download des KMZ Modells aufgetreten. \n "
                          "Eventuell steht das ausgewählte KMZ Modell nicht im richtigen Format "
                          "zur Verfügung.")));
}

SmartPtr<MODEL::Object> AddObjectManipulator::loadObject(const QString& file) const {
    Stopwatch stopwatch;
    ObjectPtr model = createBlank(m_metaData);
    model->setFilename(QFile::encodeName(file).toStdString());
    // Only the catalog's models get an id: it is the catalog that is asked about whatever has one.
    if (m_metaData) model->setCatalogId(m_modelId.toStdString());
    const QString name =
        m_metaData ? m_metaData->getCatalogName() : QFileInfo(m_modelFile).completeBaseName();
    model->setCatalogName(name.toStdString());
    if (!WORKBENCH::ObjectLoader().loadGeometryFromFile(model, m_metaData)) {
        if (!StateHandler::getInstance()->isAborted()) complainOfUnreadable(name);
        return nullptr;
    }
    stopwatch.outputProcessLoad(m_modelId, "Time in msec to load object");
    return model;
}

// Its objects

SmartPtr<MODEL::Object> AddObjectManipulator::createObject(const MODEL::Object& model,
                                                           const S_LoadObject& place) const {
    const ObjectPtr object = copyOf(model);
    object->setParent(place.parent.get());
    object->setRotation(place.rotation);
    object->setTranslation(place.translation);
    adjustObjectTranslation(*object);
    return object;
}

/// The model may be larger or smaller than its preview. It comes to rest on what that has rested on.
void AddObjectManipulator::adjustObjectTranslation(MODEL::Object& object) const {
    const BASE::Vector3 size = object.getGeometry()->getMax() - object.getGeometry()->getMin();
    BASE::Vector3 centre = object.getTranslation().toVector3();
    if (const auto* const plane = dynamic_cast<MODEL::Plane*>(object.getParent()))
        centre.setY((plane->getPlaneType() == MODEL::E_PLANE_INNERWALL ? size.z() : size.y()) / 2);
    else if (!m_isBreakthrough)
        centre.setY(centre.y() + (size.y() - previewSize().y()) / 2);
    object.setTranslation(centre);
}

/// For a model of unknown size: its preview may have fitted where it doesn't, or have stood nearer to a wall.
void AddObjectManipulator::arrange(const ObjectPtr& object) const {
    WORKBENCH::attachObject(object, object->getParent());
    TOOLBOX::CollisionHandler::getInstance()->addObject(object);
    const PlaceFinder places(object, false, m_workSpace->getProject()->getFloorplan(m_guard.token()));
    WORKBENCH::standAt(object, places.letGo(object->getPose()));
    m_workSpace->clearCollisionVisualisation();
}

bool AddObjectManipulator::insert(const ObjectPtr& object, const S_LoadObject& place) {
    auto load = std::make_unique<LoadObjectCmd>(object, place.parent);
    if (!load->isValid()) return false;
    if (!m_metaData) arrange(object);
    if (m_addStep) {
        m_addStep->setProgressStepState(ProgressStep::E_PGS_ACTIVE);
        m_addStep->setProgressStepText(QObject::tr("%v/%m Polygone"));
        m_addStep->setProgressBarSteps(object->getGeometry()->getNumAllTriangles());
    }

    Stopwatch stopwatch;
    load->redo();
    stopwatch.outputProcessLoad(m_url.toString(), "Time in msec to map and add the object \"");
    if (wasAborted()) {
        load->undo();
        return false;
    }
    if (m_addStep) m_addStep->setProgressStepState(ProgressStep::E_PGS_FINISHED);
    clearStatus();
    if (m_isBreakthrough) return loadBreakthrough(object, std::move(load));

    m_guard.push(std::move(load));
    return true;
}

bool AddObjectManipulator::loadBreakthrough(const ObjectPtr& object, std::unique_ptr<LoadObjectCmd> load) {
    const QString cutting = QObject::tr("Erzeuge Wanddurchbruch.");
    showStatus(cutting);
    Stopwatch stopwatch;
    auto cut = std::make_unique<COMMANDS::BuildObjectBreakthroughCmd>(object);
    if (!ManipulationHelper::buildObjectBreakthrough(object, cut.get(), nullptr, m_guard.token(), true)) {
        load->undo();
        if (StateHandler::getInstance()->getCurrentMessage() == cutting) clearStatus(); // but not a refusal
        return false;
    }
    stopwatch.outputProcessLoad({}, "Time in msec to create breakthrough");

    showStatus(QObject::tr("Füge den Durchbruch der Szene hinzu."));
    m_guard.pushMacro(QObject::tr("Lade Objekt."), std::move(load), std::move(cut));
    stopwatch.outputProcessLoad({}, "Time in msec to map and add the breakthrough");
    clearStatus();
    return true;
}

} // namespace Brenlix::MANIPULATION
