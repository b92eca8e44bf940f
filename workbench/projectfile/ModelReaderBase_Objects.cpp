// The models of the objects that have been read. Asking the catalog, downloading and loading take their time,
// in which events run: so they come when the floor plan is complete.

#include "workbench/projectfile/ModelReaderBase.h"

#include "globals/filenames.h"
#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "globals/settings/ConfigManager.h"
#include "model/Floorplan.h"
#include "model/ModelParser.h"
#include "rozozodozeri/ModelHandler.h"
#include "rozozodozeri/ModelMetaData.h"
#include "rozozodozeri/UrlManager.h"
#include "workbench/progressSteps.h"
#include "workbench/projectfile/ObjectLoader.h"
#include "workbench/scene/objectTree.h"

#include <QDir>

namespace Brenlix::WORKBENCH {

using ROZOZODOZERI::ModelHandler;
using ROZOZODOZERI::ModelMetaData;

namespace {

bool isAborted() {
    return StateHandler::getInstance()->isAborted();
}

QFileInfo fileOf(const MODEL::Object& object) {
    return QFileInfo(QFile::decodeName(object.getFilename().c_str()));
}

/// The file of that name in the user's models; other systems don't mind the letter case.
QString findUserModel(const QString& fileName) {
    const QString folder = ConfigManager::getPath(E_PT_USER_MODELS);
    if (!QFileInfo::exists(folder + fileName))
        for (const QString& candidate : QDir(folder).entryList(QDir::Files))
            if (candidate.compare(fileName, Qt::CaseInsensitive) == 0) return folder + candidate;
    return folder + fileName;
}

} // namespace

bool ModelReaderBase::loadObjects() {
    StateHandler::getInstance()->setProgressStepState(LOAD_OBJECTS_STEP, ProgressStep::E_PGS_ACTIVE);
    std::vector<ModelLoadData> records = std::exchange(m_objectsToLoad, {});
    std::vector<ModelLoadData*> entries;
    for (ModelLoadData& record : records) {
        if (isAborted() || !findModel(record)) continue;
        prepareObjectFile(record.getObject(), record.getObjectMetaData());
        entries.push_back(&record);
    }
    if (!ObjectLoader().loadObjects(entries) && isAborted()) {
        if (m_floorplan) m_floorplan->clear();
        return false;
    }
    for (const ModelLoadData& record : records) { // what stands on an object comes before it
        if (record.getObject()->getGeometry()) continue;
        if (ObjectLoader::fillOpening(*record.getObject()))
            ++m_numFilledOpenings;
        else
            leaveOut(record.getObject());
    }
    return true;
}

/// The suffix tells in which of our folders the model lies.
bool ModelReaderBase::findModel(ModelLoadData& record) {
    const SmartPtr<MODEL::Object> object = record.getObject();
    const QFileInfo stored = fileOf(*object);
    const auto is = [&](const char* kind) { return stored.suffix().contains(kind, Qt::CaseInsensitive); };

    Model model;
    if (!is("vbx") && (is("kmz") || is("3ds"))) {
        model.file = findUserModel(stored.fileName());
        if (is("kmz") && !QFileInfo::exists(model.file))
            model.file = ConfigManager::getPath(E_PT_KMZ) + stored.fileName();
        const bool canBeFetched =
            is("kmz") &&
            !ROZOZODOZERI::UrlManager::getInstance()->getWarehouseDownloadUrl(stored.baseName()).isEmpty();
        if (!canBeFetched && !QFileInfo::exists(model.file)) {
            logError("Could not find the model file " + stored.fileName());
            return false;
        }
    } else {
        const QString catalogId = QString::fromStdString(object->getCatalogId());
        model = findCatalogModel(catalogId.isEmpty() ? stored.baseName() : catalogId);
        if (!model.metaData) {
            logError("The meta data for an object are invalid.");
            return false;
        }
    }
    object->setFilename(QFile::encodeName(model.file).toStdString());
    record = ModelLoadData(object, model.metaData);
    return true;
}

ModelReaderBase::Model ModelReaderBase::findCatalogModel(const QString& catalogId) {
    if (!isPlainFileName(catalogId)) return {};
    const auto known = m_catalogModels.constFind(catalogId);
    if (known != m_catalogModels.cend()) return *known;
    ModelMetaData* const metaData = ModelHandler().getModelMetaData(catalogId);
    const Model model{metaData, metaData ? metaData->getLocalPath() : QString()};
    return *m_catalogModels.insert(catalogId, model);
}

void ModelReaderBase::prepareObjectFile(const SmartPtr<MODEL::Object>& object, ModelMetaData* metaData) {
    if (!object) return logError("The given object is NULL.");
    if (object->getFilename().empty()) return logError("The given object has no filename.");
    const QFileInfo file = fileOf(*object);
    if (isAborted() || file.exists()) return;

    const auto announce = [] {
        StateHandler::getInstance()->setProgressStepText(LOAD_OBJECTS_STEP,
                                                         QObject::tr("Objekt herunterladen"));
    };
    if (file.suffix().contains("kmz", Qt::CaseInsensitive)) {
        if (!isPlainFileName(file.baseName())) return;
        if (QFileInfo::exists(ROZOZODOZERI::ModelHandler::getKMZPath(file.baseName()))) return;
        announce();
        ModelHandler().startDownloadKMZ(file.baseName());
    } else if (file.suffix().contains("vbx", Qt::CaseInsensitive)) {
        announce();
        ModelHandler().startDownloadModel(metaData);
    }
}

void ModelReaderBase::leaveOut(const SmartPtr<MODEL::Object>& object) {
    if (!detachObject(object, object->getParent())) return;
    m_numLeftOut += static_cast<int>(MODEL::ModelParser(object).parse().getFoundObjects().size());
}

} // namespace Brenlix::WORKBENCH
