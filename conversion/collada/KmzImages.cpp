#include "conversion/collada/KmzImages.h"

#include "globals/filenames.h"
#include "globals/files/DataFileReader.h"
#include "globals/files/WholeFile.h"
#include "globals/settings/ConfigManager.h"

#include <QDir>
#include <QUrl>

namespace Brenlix::CONVERSION {

namespace {

QString keyOf(QString path) {
    return QDir::cleanPath(path.replace('\\', '/')).toLower();
}

/// Whole or not at all: the renderer or another reader may look at the file at the same time.
bool writeUnlessThere(const QString& path, const QByteArray& content) {
    QFile existing(path);
    if (existing.size() == content.size() && existing.open(QIODevice::ReadOnly) &&
        existing.readAll() == content)
        return true;
    return QDir().mkpath(QFileInfo(path).path()) && WholeFile(path).store(content);
}

} // namespace

KmzImages::KmzImages(const DataFileReader& archive) : m_archive(archive) {
    for (const std::string& member : archive.getListOfArchivedFiles()) {
        const QString key = keyOf(QString::fromStdString(member));
        if (!m_members.contains(key)) m_members.insert(key, member);
        if (m_documentFolder.isEmpty() && key.endsWith("dae")) m_documentFolder = QFileInfo(key).path();
    }
}

std::string KmzImages::unpack(const std::string& path) {
    const QString key = findMember(QString::fromStdString(path).trimmed());
    if (key.isEmpty()) return {};
    if (!m_textures.contains(key)) m_textures.insert(key, store(key));
    return QFile::encodeName(m_textures[key]).toStdString();
}

QString KmzImages::findMember(QString path) const {
    // It should be a URL, but a "%" may as well stand for itself.
    for (const QString& spelling : {path, QUrl::fromPercentEncoding(path.toUtf8())})
        if (const QString key = keyOf(m_documentFolder + '/' + spelling); m_members.contains(key)) return key;
    return {};
}

QString KmzImages::store(const QString& key) {
    const QString archiveName = QFileInfo(m_archive.getFilename()).completeBaseName();
    const QString bareName = key.section('/', -1);
    QString name = bareName;
    for (int number = m_usedNames.size(); m_usedNames.contains(name); ++number)
        name = QString::number(number) + '_' + bareName;
    m_usedNames.insert(name);
    if (!isPlainFileName(archiveName) || !isPlainFileName(name)) return {};

    const QByteArray image = m_archive.getContentOfArchivedFile(m_members[key]);
    const QString texture = ConfigManager::getDirName(E_PT_KMZ) + "/adds/" + archiveName + '/' + name;
    return !image.isEmpty() && writeUnlessThere(ConfigManager::getPath(E_PT_DATA) + texture, image)
               ? texture
               : QString();
}

} // namespace Brenlix::CONVERSION
