#include "workbench/projectfile/MaterialFiles.h"

#include "globals/logging/Log.h"
#include "rozozodozeri/MaterialHandler.h"
#include "rozozodozeri/MaterialMetaData.h"
#include "workbench/projectfile/MaterialReader.h"
#include "workbench/projectfile/catalogMaterial.h"
#include "workbench/projectfile/vocabulary.h"

#include <QFileInfo>

namespace Brenlix::WORKBENCH {

using BASE::Material;
using ROZOZODOZERI::MaterialHandler;
using ROZOZODOZERI::MaterialMetaData;

namespace {

SmartPtr<Material> readFile(const QString& path) {
    if (!QFileInfo::exists(path)) return nullptr;
    MaterialReader reader(path, true);
    return reader.readMaterial(nullptr, false) ? reader.getMaterial() : nullptr;
}

/// `origin` is a catalog id or a path. Null, with the reason in the log, for what is not to be had.
SmartPtr<Material> load(const QString& origin, bool isFromCatalog, Log* log) {
    const auto fail = [log](const char* error) {
        if (log) log->logErrorMessage(error, {}, 0);
        return nullptr;
    };
    const MaterialMetaData* const article =
        isFromCatalog ? MaterialHandler().getMaterialMetaData(origin) : nullptr;
    if (isFromCatalog && !article) return fail("The meta data for an object are invalid.");

    const SmartPtr<Material> material = isFromCatalog ? fetchCatalogMaterial(origin) : readFile(origin);
    if (material) return material;
    return fail(QFileInfo::exists(article ? article->getLocalPath() : origin)
                    ? "Could not read material from file."
                    : "Could not find or download material file.");
}

} // namespace

bool MaterialFiles::isReference(const QDomElement& materialElement) {
    return MaterialReader::readSwitch(materialElement, "from-file");
}

bool MaterialFiles::read(const QDomElement& element, SmartPtr<Material>& material, Log* log) {
    const QFileInfo stored(withSlashes(element.attribute("filename")));
    QString catalogId = element.attribute("catalog-id");
    if (catalogId.isEmpty()) catalogId = stored.baseName();

    // The catalog decides on the file: the article may have another version by now.
    const bool isFromCatalog = isMaterialFileName(stored.fileName());
    const QString origin = isFromCatalog ? catalogId : stored.absoluteFilePath();
    if (!m_materials.contains(origin)) m_materials.insert(origin, load(origin, isFromCatalog, log));
    const SmartPtr<Material> original = m_materials.value(origin);

    if (original) {
        material = original->createCopy();
        if (isFromCatalog) return true; // with its origin
    } else {
        material = new Material;
        material->setAmbientColor(BASE::Color()); // white, or the surface would be nearly black indoors
    }
    material->setFileName(QFile::encodeName(stored.filePath()).toStdString());
    material->setCatalogId(catalogId.toStdString());
    material->setCatalogName(element.attribute("catalog-name").toStdString());
    return bool(original);
}

} // namespace Brenlix::WORKBENCH
