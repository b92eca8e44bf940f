#include "workbench/projectfile/ObjectLoader.h"

#include "conversion/Converter.h"
#include "conversion/Reader3D.h"
#include "globals/Exception.h"
#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "globals/settings/ConfigManager.h"
#include "model/Breakthrough.h"
#include "model/BreakthroughObject.h"
#include "rozozodozeri/ModelHandler.h"
#include "workbench/progressSteps.h"
#include "workbench/projectfile/ModelFit.h"
#include "workbench/projectfile/ModelLoadData.h"
#include "workbench/scene/StaticNames.h"

#include <QDebug>
#include <QEventLoop>
#include <QFutureWatcher>
#include <QtConcurrentMap>
#include <set>

namespace Brenlix::WORKBENCH {

/// One object on its way to its geometry. The object may hang in the building, whose nodes share their
/// caches: so the file is read into a free object, and the geometry handed over on the caller's thread.
struct ObjectLoader::Job {
    Job(const SmartPtr<MODEL::Object>& target, const ROZOZODOZERI::ModelMetaData* metaData,
        const BASE::BaseObject* parent)
        : object(target), fileName(target->getFilename()), fit(metaData, parent),
          metaData(metaData && metaData->isValid() ? metaData : nullptr) {}

    void handOver() const;

    SmartPtr<MODEL::Object> object;
    std::string fileName;
    ModelFit fit;
    const ROZOZODOZERI::ModelMetaData* metaData; ///< null unless it is valid
    SmartPtr<BASE::Geometry> geometry;           ///< null until it has been read
};

namespace {

QFileInfo fileOf(const std::string& fileName) {
    return QFileInfo(QFile::decodeName(fileName.c_str()));
}

bool isAborted() {
    return StateHandler::getInstance()->isAborted();
}

/// To be called while an exception is being handled.
void reportException() {
    try {
        throw;
    } catch (const Exception& exception) {
        qDebug() << "Brenlix exception occurred:" << exception.what();
        if (exception.exitApp()) qFatal("%s", exception.getDescription());
        qDebug() << exception.getDescription();
    } catch (const QException& exception) {
        qDebug() << "Qt exception occurred:" << exception.what();
    } catch (const std::exception& exception) {
        qDebug() << "Standard exception occurred:" << exception.what();
    } catch (...) {
        qDebug() << "Unknown exception occurred.";
    }
}

/// Keeps the object's file if it exists, else takes the first of the others that does.
bool findFile(MODEL::Object& object, const QStringList& others) {
    if (fileOf(object.getFilename()).exists()) return true;
    for (const QString& other : others) {
        if (!QFileInfo::exists(other)) continue;
        object.setFilename(QFile::encodeName(other).toStdString());
        return true;
    }
    return false;
}

bool synchronizeKmz(MODEL::Object& object, const QString& id) {
    const ROZOZODOZERI::ModelHandler models;
    if (models.isKMZCurrentlyDonwloading(id)) models.waitForKMZDownload(id);
    if (findFile(object, {models.getKMZPath(id)})) return true;
    logError("Could not find or download the kmz file");
    return false;
}

bool synchronizeCatalogModel(MODEL::Object& object, const QString& id) {
    const ROZOZODOZERI::ModelHandler models;
    if (models.isModelCurrentlyDonwloading(id)) {
        models.waitForModelDownload(id);
        if (isAborted()) return false;
    }
    const QString cached = ConfigManager::getPath(E_PT_MODEL_CACHE) + id;
    if (findFile(object, {cached + ".vbx", cached + ".3ds"})) return true;
    logError(QString("Could not find or download the model file %1").arg(id));
    return false;
}

/// A box as large as the geometry; null when the workspace has no cube to make it from.
SmartPtr<BASE::Geometry> createBoxFor(BASE::Geometry& geometry) {
    const SmartPtr<BASE::BaseObject> found =
        BASE::BaseRegistry::getInstance()->getObjectByName(STATIC_PERF_0_CUBE);
    const auto* const cube = dynamic_cast<BASE::Geometry*>(found.get());
    if (!cube) return nullptr;
    const SmartPtr<BASE::Geometry> box = cube->createCopy();
    box->setMaterialLayers(cube->getAllMaterialLayer()); // one for all boxes, which never glow
    const BASE::Vector3 size = geometry.getMax() - geometry.getMin();
    box->transform(BASE::Matrix4x4(BASE::Scaling(size.x(), size.y(), size.z())));
    return box;
}

} // namespace

void ObjectLoader::Job::handOver() const {
    if (metaData) object->setValidParents(metaData->getValidParents());
    object->setGeometry(geometry);
    if (const SmartPtr<BASE::Geometry> box = createBoxFor(*geometry)) {
        object->setLodGeometry(LOD_MIN_CUBE, box);
        object->setLod(FULL);
    }
}

bool ObjectLoader::loadObjects(const std::vector<ModelLoadData*>& entries) {
    startProgress(static_cast<unsigned int>(entries.size()));

    // A model that is in use is copied, so all but the first object of each file cost little.
    std::vector<Job> firsts, repeats;
    std::set<std::string> fileNames;
    for (const ModelLoadData* const entry : entries) {
        SmartPtr<MODEL::Object> object = entry->getObject();
        if (!synchronizeModel(object, entry->getObjectMetaData())) continue;
        const bool isFirst = fileNames.insert(object->getFilename()).second;
        // Without the parent: these objects got their size when they were dropped, before they hung anywhere.
        (isFirst ? firsts : repeats).emplace_back(object, entry->getObjectMetaData(), nullptr);
    }
    if (!isAborted()) loadTogether(firsts);
    for (Job& job : firsts)
        if (!job.geometry && fetchAgain(job)) loadModel(job);
    for (Job& job : repeats) {
        if (StateHandler::getInstance()->wasAborted()) break;
        loadModel(job);
        reportProgress();
    }
    if (isAborted()) return false;

    for (const std::vector<Job>* const jobs : {&firsts, &repeats})
        for (const Job& job : *jobs)
            if (job.geometry) job.handOver();
    finishProgress();
    return m_numLoaded == m_numEntries;
}

void ObjectLoader::loadTogether(std::vector<Job>& jobs) {
    QEventLoop wait;
    QFutureWatcher<void> loading;
    QObject::connect(&loading, &QFutureWatcherBase::progressValueChanged, &wait,
                     [this] { reportProgress(); });
    QObject::connect(&loading, &QFutureWatcherBase::finished, &wait, &QEventLoop::quit);
    QObject::connect(StateHandler::getInstance(), &StateHandler::abortProcess, &loading,
                     &QFutureWatcherBase::cancel);
    loading.setFuture(QtConcurrent::map(jobs, [this](Job& job) { loadModel(job); }));
    StateHandler::getInstance()->run(wait);
    loading.waitForFinished(); // the program's end cuts the event loop short
}

void ObjectLoader::loadModel(Job& job) {
    try {
        if (read(job)) {
            ++m_numLoaded;
            return;
        }
    } catch (...) {
        reportException();
    }
    logError("An error occured while loading an object.");
}

bool ObjectLoader::loadGeometryFromFile(SmartPtr<MODEL::Object>& object,
                                        ROZOZODOZERI::ModelMetaData* metaData) {
    if (!object) return false;
    Job job(object, metaData, object->getParent());
    if (!read(job) && !(fetchAgain(job) && read(job))) return false;
    job.handOver();
    return true;
}

bool ObjectLoader::read(Job& job) {
    const QFileInfo file = fileOf(job.fileName);
    if (!file.exists()) return false;
    job.geometry = CONVERSION::Converter::copyInUse(file);
    if (job.geometry) return true; // fitted already, with the names of its textures

    CONVERSION::Reader3D reader(nullptr);
    const SmartPtr<MODEL::Object> carrier = reader.load3DFile(job.fileName, nullptr);
    const SmartPtr<BASE::Geometry> geometry = carrier ? carrier->getGeometry() : nullptr;
    if (!geometry) {
        logError("The read object is NULL;");
        if (job.metaData) QFile::remove(file.filePath()); // to be fetched again
        return false;
    }
    carrier->removeGeometry();

    job.fit.apply(*geometry);
    if (file.filePath().contains(ConfigManager::getPath(E_PT_MODEL_CACHE), Qt::CaseInsensitive))
        remapTextureName(geometry, job.fileName, ConfigManager::getDirName(E_PT_MODEL_CACHE).toStdString());
    else if (file.suffix().toLower() == "3ds" && QFileInfo::exists(getImageFolder(file.filePath())))
        remapTextureName(geometry, job.fileName, ".");
    geometry->getMin(); // here, so that every copy takes the bounds over
    job.geometry = geometry;
    return true;
}

bool ObjectLoader::fetchAgain(const Job& job) {
    if (!job.metaData || fileOf(job.fileName).exists() || isAborted()) return false;
    const ROZOZODOZERI::ModelHandler models;
    models.startDownloadModel(job.metaData);
    models.waitForModelDownload(job.metaData->getCatalogId());
    return fileOf(job.fileName).exists() && !isAborted();
}

bool ObjectLoader::synchronizeModel(SmartPtr<MODEL::Object>& object, ROZOZODOZERI::ModelMetaData*) {
    if (!object) return false;
    const QFileInfo file = fileOf(object->getFilename());
    if (file.exists()) return true;
    return file.suffix().toLower() == "kmz" ? synchronizeKmz(*object, file.baseName())
                                            : synchronizeCatalogModel(*object, file.baseName());
}

bool ObjectLoader::fillOpening(MODEL::Object& object) {
    auto* const cutter = dynamic_cast<MODEL::BreakthroughObject*>(&object);
    if (!cutter || cutter->getBreakthroughs().empty()) return false;

    // The outlines are two sides of the model's bounds.
    const MODEL::Breakthrough& opening = *cutter->getBreakthroughs().front();
    std::vector<BASE::Vertex> corners;
    for (const SmartPtr<BASE::Geometry>& outline :
         {opening.getFrontHoleGeometry(), opening.getBackHoleGeometry()})
        if (outline)
            for (const BASE::Vertex& corner : outline->getVertexDataRef().getVertices())
                corners.push_back(corner);
    if (corners.empty()) return false;
    const SmartPtr<BASE::Geometry> bounds = new BASE::Geometry;
    bounds->getVertexDataRef().setVertices(corners);
    const SmartPtr<BASE::Geometry> box = createBoxFor(*bounds);
    if (box) object.setGeometry(box->createCopy()); // with materials of its own, which may glow
    return bool(box);
}

QString ObjectLoader::getImageFolder(const QString& modelFile) {
    const QFileInfo file(modelFile);
    return file.path() + "/" + ConfigManager::getDirName(E_PT_MODEL_ADDS) + "/" + file.baseName();
}

void ObjectLoader::remapTextureName(const SmartPtr<BASE::Geometry>& geometry, const std::string& fileName,
                                    const std::string& directoryName) {
    const QString below = ConfigManager::getDirName(E_PT_MODEL_ADDS) + "/" + fileOf(fileName).baseName();
    const std::string folder = directoryName + "/" + QFile::encodeName(below).toStdString() + "/";
    for (const SmartPtr<BASE::MaterialLayer>& layer : geometry->getAllMaterialLayer())
        if (const SmartPtr<BASE::Material> material = layer->getMaterial()) material->setTexturePath(folder);
    for (const SmartPtr<BASE::Geometry>& child : geometry->getAllChildGeometries())
        remapTextureName(child, fileName, directoryName);
}

void ObjectLoader::startProgress(unsigned int numEntries) {
    m_numLoaded = 0;
    m_numEntries = numEntries;
    m_step = StateHandler::getInstance()->getStepData(LOAD_OBJECTS_STEP);
    if (!m_step) return;
    m_step->setProgressStepState(ProgressStep::E_PGS_ACTIVE);
    m_step->setProgressStepText({});
    m_step->setProgressBarSteps(numEntries);
    m_step->setCurrentProgressBarStep(0);
    m_step->setProgressStepType(ProgressStep::E_PGT_STEPS);
}

void ObjectLoader::reportProgress() {
    const unsigned int numLoaded = m_numLoaded;
    if (!m_step || numLoaded == 0) return;
    m_step->setProgressStepDescription(tr("%1/%2").arg(numLoaded).arg(m_numEntries));
    m_step->setProgressStepProgress(100 * numLoaded / m_numEntries);
    m_step->setCurrentProgressBarStep(numLoaded);
}

void ObjectLoader::finishProgress() {
    if (!m_step) return;
    m_step->setProgressStepType(ProgressStep::E_PGT_TEXT);
    m_step->setProgressStepText(tr("Abgeschlossen"));
    m_step->setProgressStepState(ProgressStep::E_PGS_FINISHED);
}

} // namespace Brenlix::WORKBENCH
