#include "workbench/projectfile/MaterialFiles.h"

#include "globals/filenames.h"
#include "globals/logging/Log.h"
#include "rozozodozeri/MaterialHandler.h"
#include "rozozodozeri/MaterialMetaData.h"
#include "workbench/projectfile/MaterialReader.h"
#include "workbench/projectfile/vocabulary.h"

#include <QFileInfo>

namespace Brenlix::WORKBENCH {

using ROZOZODOZERI::MaterialHandler;
using ROZOZODOZERI::MaterialMetaData;

namespace {

void setOrigin(BASE::Material& material, const QString& path, const QString& catalogId,
               const QString& catalogName) {
    material.setFileName(QFile::encodeName(path).toStdString());
    material.setCatalogId(catalogId.toStdString());
    material.setCatalogName(catalogName.toStdString());
}

} // namespace

bool MaterialFiles::isReference(const QDomElement& materialElement) {
    return MaterialReader::readSwitch(materialElement, "from-file");
}

MaterialFiles::Result MaterialFiles::read(const QDomElement& element, SmartPtr<BASE::Material>& material,
                                          Log* log) {
    const auto fail = [log](Result result, const char* error) {
        if (log) log->logErrorMessage(error, {}, 0);
        return result;
    };

    const QFileInfo stored(withSlashes(element.attribute("filename")));
    QString catalogId = element.attribute("catalog-id");
    if (catalogId.isEmpty()) catalogId = stored.baseName();

    // The catalog decides on the file: the article may have another version by now.
    const bool fromCatalog = isMaterialFileName(stored.fileName());
    const MaterialMetaData* const metaData = fromCatalog ? getMetaData(catalogId) : nullptr;
    if (fromCatalog && !metaData) {
        material->clear();
        setOrigin(*material, stored.fileName(), catalogId, element.attribute("catalog-name"));
        return fail(Result::NOT_IN_CATALOG, "The meta data for an object are invalid.");
    }

    const QString path = metaData ? metaData->getLocalPath() : stored.absoluteFilePath();
    material->setFileName(QFile::encodeName(path).toStdString());
    if (!m_materials.contains(path)) {
        if (metaData && !QFileInfo::exists(path) && !m_downloads.contains(path)) {
            m_downloads.insert(path);
            MaterialHandler().startDownloadMaterial(metaData);
            MaterialHandler().waitForMaterialDownload(catalogId);
        }
        if (!QFileInfo::exists(path)) {
            material = nullptr;
            return fail(Result::NO_FILE, "Could not find or download material file.");
        }
        MaterialReader reader(path, true);
        m_materials.insert(path, reader.readMaterial(nullptr, false) ? reader.getMaterial() : nullptr);
    }

    const SmartPtr<BASE::Material> original = m_materials.value(path);
    if (!original) return fail(Result::UNREADABLE, "Could not read material from file.");
    material = original->createCopy();
    setOrigin(*material, path, catalogId, metaData ? metaData->getCatalogName() : QString());
    return Result::READ;
}

MaterialMetaData* MaterialFiles::getMetaData(const QString& catalogId) {
    if (!isPlainFileName(catalogId)) return nullptr;
    if (!m_metaData.contains(catalogId))
        m_metaData.insert(catalogId, MaterialHandler().getMaterialMetaData(catalogId));
    return m_metaData.value(catalogId);
}

} // namespace Brenlix::WORKBENCH
