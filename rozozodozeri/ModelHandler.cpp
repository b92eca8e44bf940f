#include "rozozodozeri/ModelHandler.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/filenames.h"
#include "globals/files/DataFileReader.h"
#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "globals/settings/ConfigManager.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/catalog/CatalogCache.h"
#include "rozozodozeri/transport/DownloadQueue.h"

#include <QCoreApplication>
#include <QFile>

namespace Brenlix::ROZOZODOZERI {

namespace {

void announceLookUp() {
    constexpr int DURATION = 1000; // milliseconds
    StateHandler::getInstance()->newStatusMessage(
        QCoreApplication::translate("ModelHandler", "Lade Objektinformationen."), E_ST_INFO, DURATION);
}

CatalogCache<ModelMetaData>& models() {
    static CatalogCache<ModelMetaData> cache({"model", "Model", ".vbx", UrlManager::E_UT_MODEL, E_DT_MODEL,
                                              E_PT_MODEL_ADDS, &ConfigManager::removeModelVersions,
                                              E_PEC_MODEL_METADATA, E_PEC_DOWNLOAD_MODEL, announceLookUp});
    return cache;
}

DownloadQueue& downloads() {
    return *ConnectionManager::getInstance()->getDownloads();
}

/// The warehouse gives no check sum, and a page of excuses would stay in the cache for good.
ConnectionError installKmz(const QString& download, const QString& localPath) {
    if (!DataFileReader(download, {}).isArchiv())
        return {ConnectionError::E_CE_BAD_REPLY, "It is no archive."};
    return QFile::rename(download, localPath) ? ConnectionError() : ConnectionError::writeFailure();
}

} // namespace

ModelMetaData* ModelHandler::getModelMetaData(const QString& catalogId) const {
    return models().get(catalogId);
}

ModelMetaData* ModelHandler::getModelMetaData(const QUrl& url) const {
    return models().get(url);
}

void ModelHandler::refreshModels() const {
    models().refresh();
}

void ModelHandler::startDownloadModel(const ModelMetaData* metaData) const {
    models().startDownload(metaData);
}

bool ModelHandler::isModelCurrentlyDonwloading(const QString& catalogId) const {
    return downloads().find(E_DT_MODEL, catalogId);
}

void ModelHandler::setModelDownloadProgressStep(const QString& catalogId, ProgressStep* step) const {
    downloads().setProgressStep(E_DT_MODEL, catalogId, step);
}

bool ModelHandler::waitForModelDownload(const QString& catalogId) const {
    return downloads().wait(E_DT_MODEL, catalogId);
}

QString ModelHandler::getKMZPath(const QString& modelId) {
    return ConfigManager::getPath(E_PT_KMZ) + modelId + ".kmz";
}

QString ModelHandler::startDownloadKMZ(const QString& modelId) const {
    if (!isPlainFileName(modelId)) {
        logError("The id of the warehouse model is invalid.");
        return {};
    }
    const QString localPath = getKMZPath(modelId);
    const QUrl url = UrlManager::getInstance()->getWarehouseDownloadUrl(modelId);
    if (url.isEmpty() || QFile::exists(localPath)) return localPath;

    const PECScopedPusher step(E_PEC_DOWNLOAD_KMZ);
    downloads().order({E_DT_KMZ, modelId, url, localPath + ".new", {}, [localPath](const QString& download) {
                           return installKmz(download, localPath);
                       }});
    return localPath;
}

bool ModelHandler::isKMZCurrentlyDonwloading(const QString& modelId) const {
    return downloads().find(E_DT_KMZ, modelId);
}

void ModelHandler::setKMZDownloadProgressStep(const QString& modelId, ProgressStep* step) const {
    downloads().setProgressStep(E_DT_KMZ, modelId, step);
}

bool ModelHandler::waitForKMZDownload(const QString& modelId) const {
    return downloads().wait(E_DT_KMZ, modelId);
}

} // namespace Brenlix::ROZOZODOZERI
