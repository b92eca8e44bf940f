#include "workbench/projectfile/catalogMaterial.h"

#include "globals/progress/StateHandler.h"
#include "rozozodozeri/MaterialHandler.h"
#include "workbench/projectfile/MaterialReader.h"

#include <QFile>

namespace Brenlix::WORKBENCH {

SmartPtr<BASE::Material> readCatalogMaterial(const ROZOZODOZERI::MaterialMetaData& article) {
    const QString path = article.getLocalPath();
    if (!QFile::exists(path)) return nullptr;

    MaterialReader reader(path, true);
    const SmartPtr<BASE::Material> material =
        reader.readMaterial(nullptr, false) ? reader.getMaterial() : nullptr;
    if (!material) return nullptr;
    material->setFileName(QFile::encodeName(path).toStdString());
    material->setCatalogId(article.getCatalogId().toStdString());
    material->setCatalogName(article.getCatalogName().toStdString());
    return material;
}

SmartPtr<BASE::Material> fetchCatalogMaterial(const QString& catalogId) {
    const ROZOZODOZERI::MaterialHandler catalog;
    const ROZOZODOZERI::MaterialMetaData* article = catalog.getMaterialMetaData(catalogId);
    if (!article) return nullptr;
    const SmartPtr<BASE::Material> cached = readCatalogMaterial(*article);
    if (cached || StateHandler::getInstance()->isAborted()) return cached;

    QFile::remove(article->getLocalPath()); // a damaged one
    catalog.startDownloadMaterial(article);
    catalog.waitForMaterialDownload(catalogId);
    return readCatalogMaterial(*article);
}

} // namespace Brenlix::WORKBENCH
