#include "manipulation/objects/LocalModelCopy.h"

#include "base/materials/Material.h"
#include "base/scene/Geometry.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "gui/WindowManager.h"
#include "workbench/projectfile/ObjectLoader.h"
#include "wrapper/materials/MaterialGenerator.h"

#include <QDir>
#include <algorithm>

namespace Brenlix::MANIPULATION {

using WORKBENCH::ObjectLoader;

namespace {

bool haveSameContent(QFile first, QFile second) {
    return first.size() == second.size() && first.open(QIODevice::ReadOnly) &&
           second.open(QIODevice::ReadOnly) && first.readAll() == second.readAll();
}

/// The file's names for its images are often in capitals, whatever they are called on the disk. Empty when
/// there is none.
QString findImage(const QFileInfo& model, const QString& name) {
    for (const QFileInfo& file : model.dir().entryInfoList(QDir::Files))
        if (file.fileName().compare(name, Qt::CaseInsensitive) == 0) return file.filePath();
    return {};
}

/// Those that were copied with the model may have been corrected since, or be another variant's.
bool haveSameImages(const QFileInfo& source, const QString& copy) {
    const QFileInfoList images = QDir(ObjectLoader::getImageFolder(copy)).entryInfoList(QDir::Files);
    return std::all_of(images.begin(), images.end(), [&](const QFileInfo& image) {
        const QString original = findImage(source, image.fileName());
        return original.isEmpty() || haveSameContent(QFile(original), QFile(image.filePath()));
    });
}

/// The first name that is free or holds this very model. Readers take a name up to its first dot.
QString findPlace(const QFileInfo& source, const QDir& folder) {
    if (source.dir() == folder) return folder.filePath(source.fileName());
    const QString name = source.completeBaseName().replace('.', '_').replace('\\', '_');
    for (int number = 1;; ++number) {
        const QString numbered = number == 1 && !name.isEmpty() ? name : name + '_' + QString::number(number);
        const QString path = folder.filePath(numbered + '.' + source.suffix().toLower());
        if (!QFileInfo::exists(path) ||
            (haveSameContent(QFile(source.filePath()), QFile(path)) && haveSameImages(source, path)))
            return path;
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
            if (texture) copyImage(*texture);
    for (const SmartPtr<BASE::Geometry>& child : geometry.getAllChildGeometries())
        copyImages(*child);
}

void LocalModelCopy::copyImage(const BASE::Texture& texture) const {
    const QString name = QFile::decodeName(texture.getFileName().c_str());
    const QFileInfo target(QFileInfo(m_path).dir(), name);
    if (target.exists()) return;
    const QString image = findImage(m_source, target.fileName());
    if (image.isEmpty() || !QFile::copy(image, target.filePath()))
        return logWarning(QString("Could not copy the image %1 of a model.").arg(target.fileName()));
    // As the material will ask for it, so that the image is decoded only once.
    if (WRAPPER::MaterialGenerator().preloadTextures(QFile::encodeName(name.toLower()).toStdString(),
                                                     texture.getType(), texture.getMipMapLevel() != 0, false))
        return;
    GUI::WindowManager::showMessageBox(
        QObject::tr("Objekt laden"),
        QObject::tr("Das Bild „%1“ ist beschädigt oder zu groß. Das Modell bleibt dort weiß.")
            .arg(target.fileName()),
        E_LL_WARNING);
}

} // namespace Brenlix::MANIPULATION
