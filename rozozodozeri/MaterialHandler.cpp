#include "rozozodozeri/MaterialHandler.h"

#include "globals/settings/ConfigManager.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/catalog/CatalogCache.h"
#include "rozozodozeri/transport/DownloadQueue.h"

namespace Brenlix::ROZOZODOZERI {

namespace {

CatalogCache<MaterialMetaData>& materials() {
    static CatalogCache<MaterialMetaData> cache(
        {"material", "Material", ".vyc", UrlManager::E_UT_MATERIAL, E_DT_MATERIAL, E_PT_MATERIAL_ADDS,
         &ConfigManager::removeMaterialVersions, E_PEC_MATERIAL_METADATA, E_PEC_DOWNLOAD_MATERIAL, nullptr});
    return cache;
}

} // namespace

MaterialMetaData* MaterialHandler::getMaterialMetaData(const QString& catalogId) const {
    return materials().get(catalogId);
}

MaterialMetaData* MaterialHandler::getMaterialMetaData(const QUrl& url) const {
    return materials().get(url);
}

void MaterialHandler::startDownloadMaterial(const MaterialMetaData* metaData) const {
    materials().startDownload(metaData);
}

bool MaterialHandler::isMaterialCurrentlyDonwloading(const QString& catalogId) const {
    return ConnectionManager::getInstance()->getDownloads()->find(E_DT_MATERIAL, catalogId);
}

void MaterialHandler::setMaterialDownloadProgressStep(const QString& catalogId, ProgressStep* step) const {
    ConnectionManager::getInstance()->getDownloads()->setProgressStep(E_DT_MATERIAL, catalogId, step);
}

bool MaterialHandler::waitForMaterialDownload(const QString& catalogId) const {
    return ConnectionManager::getInstance()->getDownloads()->wait(E_DT_MATERIAL, catalogId);
}

} // namespace Brenlix::ROZOZODOZERI
