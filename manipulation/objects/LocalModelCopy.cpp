#include "manipulation/objects/LocalModelCopy.h"

#include "base/materials/Material.h"
#include "base/scene/Geometry.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "workbench/projectfile/ObjectLoader.h"

#include <QDir>

namespace Brenlix::MANIPULATION {

using WORKBENCH::ObjectLoader;

namespace {

bool haveSameContent(QFile first, QFile second) {
    return first.size() == second.size() && first.open(QIODevice::ReadOnly) &&
           second.open(QIODevice::ReadOnly) && first.readAll() == second.readAll();
}

/// The first name that is free or holds this very model. Readers take a name up to its first dot.
QString findPlace(const QFileInfo& source, const QDir& folder) {
    if (source.dir() == folder) return folder.filePath(source.fileName());
    const QString name = source.completeBaseName().replace('.', '_').replace('\\', '_');
    for (int number = 1;; ++number) {
        const QString numbered = number == 1 && !name.isEmpty() ? name : name + '_' + QString::number(number);
        const QString path = folder.filePath(numbered + '.' + source.suffix().toLower());
        if (!QFileInfo::exists(path) || haveSameContent(QFile(source.filePath()), QFile(path))) return path;
    }
}

} // namespace

bool LocalModelCopy::isModelFile(const QString& path) {
    return path.endsWith(".3ds", Qt::CaseInsensitive) || path.endsWith(".kmz", Qt::CaseInsensitive);
}

LocalModelCopy::LocalModelCopy(const QString& source)
    : m_source(source), m_isKmz(source.endsWith(".kmz", Qt::CaseInsensitive)) {
    const QString path = findPlace(m_source, ConfigManager::getPath(E_PT_USER_MODELS));
    const bool isNew = !QFileInfo::exists(path);
    if (!m_source.isFile() || (isNew && !QFile::copy(source, path))) {
        logError(QString("Could not copy the model file %1").arg(source));
        return;
    }
    m_path = path;
    m_isOnTrial = isNew;
    if (isNew && !m_isKmz) QDir().mkpath(ObjectLoader::getImageFolder(path));
}

LocalModelCopy::~LocalModelCopy() {
    if (!m_isOnTrial) return;
    QFile::remove(m_path);
    if (!m_isKmz) QDir().rmdir(ObjectLoader::getImageFolder(m_path));
}

void LocalModelCopy::keep(const BASE::Geometry& geometry) {
    m_isOnTrial = false;
    if (!m_isKmz) copyImages(geometry); // an archive has its images within
}

void LocalModelCopy::copyImages(const BASE::Geometry& geometry) const {
    if (const SmartPtr<BASE::Material> material = geometry.getMaterial(0))
        for (const auto& texture : {material->getDiffuseTexture(), material->getSpecularTexture()})
            if (texture) copyImage(QFile::decodeName(texture->getFileName().c_str()));
    for (const SmartPtr<BASE::Geometry>& child : geometry.getAllChildGeometries())
        copyImages(*child);
}

/// The file's names for its images are often in capitals, whatever they are called on the disk.
void LocalModelCopy::copyImage(const QString& textureName) const {
    const QFileInfo target(QFileInfo(m_path).dir(), textureName);
    if (target.exists()) return;
    for (const QFileInfo& image : m_source.dir().entryInfoList(QDir::Files))
        if (image.fileName().compare(target.fileName(), Qt::CaseInsensitive) == 0 &&
            QFile::copy(image.filePath(), target.filePath()))
            return;
    logWarning(QString("Could not copy the image %1 of a model.").arg(target.fileName()));
}

} // namespace Brenlix::MANIPULATION
