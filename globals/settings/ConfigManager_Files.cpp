#include "globals/filenames.h"
#include "globals/files/WholeFile.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/platform.h"

#include <QDir>
#include <QDirIterator>
#include <QUuid>
#include <cstdio>
#include <limits>

namespace Brenlix {

namespace {

/// Whether there are files behind this entry that belong to it. A link to a folder is an entry like a file.
bool isOwnDirectory(const QFileInfo& entry) {
    return entry.isDir() && !entry.isSymLink();
}

/// Copies a file, or a link to a folder. A file that is there already is replaced once the copy is complete.
bool copyEntry(const QFileInfo& source, const QString& target) {
    const auto copyTo = [&](const QString& path) {
        const QString from = source.absoluteFilePath();
        return source.isDir() ? QFile::link(source.symLinkTarget(), path) : QFile::copy(from, path);
    };
    if (!QFileInfo::exists(target)) return copyTo(target);

    const QString fresh = target + '.' + QUuid::createUuid().toString(QUuid::WithoutBraces);
    if (copyTo(fresh) && std::rename(QFile::encodeName(fresh), QFile::encodeName(target)) == 0) return true;
    QFile::remove(fresh);
    return false;
}

} // namespace

bool ConfigManager::createDirectory(const QString& path) {
    return QFile::exists(path) || QDir().mkpath(path);
}

bool ConfigManager::copyDirectory(const QString& source, const QString& target, bool recursive, bool move,
                                  QStringList suffixes) {
    const QDir from(source);
    const QDir to(target);
    if (!from.exists() || !to.exists()) return false;
    // Moving a file onto itself would lose it, and a folder copied into itself would never end.
    if (to.canonicalPath() == from.canonicalPath()) return false;
    if (recursive && to.canonicalPath().startsWith(from.canonicalPath() + '/')) return false;

    bool complete = true;
    for (const QFileInfo& entry : from.entryInfoList(QDir::Files | QDir::Dirs | QDir::NoDotAndDotDot)) {
        const QString destination = to.absoluteFilePath(entry.fileName());
        if (entry.isDir() && !recursive) continue;
        if (isOwnDirectory(entry)) {
            to.mkdir(entry.fileName());
            complete &= copyDirectory(entry.absoluteFilePath(), destination, recursive, move, suffixes);
            continue;
        }

        if (!suffixes.isEmpty() && !entry.isDir() && !suffixes.contains(entry.suffix())) continue;
        const bool wanted =
            !QFileInfo::exists(destination) ||
            platform().question(
                tr("Datei überschreiben"),
                tr("Die Datei %1 existiert bereits. Soll sie überschrieben werden?").arg(destination));
        const bool copied = wanted && copyEntry(entry, destination);
        complete &= copied && (!move || QFile::remove(entry.absoluteFilePath()));
    }
    return complete;
}

bool ConfigManager::deleteDirectory(const QString& path) {
    bool complete = true;
    for (const QFileInfo& entry :
         QDir(path).entryInfoList(QDir::Files | QDir::Dirs | QDir::System | QDir::NoDotAndDotDot))
        complete &= removeEntry(entry);
    return complete;
}

bool ConfigManager::removeEntry(const QFileInfo& entry) {
    const QString path = entry.absoluteFilePath();
    return isOwnDirectory(entry) ? deleteDirectory(path) && QDir().rmdir(path) : QFile::remove(path);
}

/// Removes the files "name.*" of a catalog entry, whatever their version, and its folder of additional files.
void ConfigManager::removeVersions(const QString& name, E_PathType cache, std::optional<E_PathType> adds) {
    if (!isPlainFileName(name)) return;
    for (const QFileInfo& file : QDir(getPath(cache)).entryInfoList(QDir::Files))
        if (file.baseName().compare(name, Qt::CaseInsensitive) == 0) removeEntry(file);
    if (!adds) return;
    const QFileInfo folder(getPath(*adds) + name);
    if (folder.isDir()) removeEntry(folder);
}

void ConfigManager::removeModelVersions(const QString& name) {
    removeVersions(name, E_PT_MODEL_CACHE, E_PT_MODEL_ADDS);
}

void ConfigManager::removeMaterialVersions(const QString& name) {
    removeVersions(name, E_PT_MATERIAL_CACHE, E_PT_MATERIAL_ADDS);
}

void ConfigManager::removeEnvironmentVersions(const QString& name) {
    removeVersions(name, E_PT_ENVIRONMENTS, {});
}

unsigned int ConfigManager::getDirectoryContentSize(const QString& path) const {
    const QFileInfo root(path);
    qint64 size = root.isFile() ? root.size() : 0;
    if (root.isDir()) {
        QDirIterator files(path, QDir::Files | QDir::NoSymLinks, QDirIterator::Subdirectories);
        while (files.hasNext()) {
            files.next();
            size += files.fileInfo().size();
        }
    }
    return static_cast<unsigned int>(qMin<qint64>(size, std::numeric_limits<unsigned int>::max()));
}

QByteArray ConfigManager::readDataFromFile(const QString& fileName, bool& success) {
    success = false;
    if (fileName.isEmpty()) {
        logError("The filename must not be empty to read data from file.");
        return {};
    }
    QFile file(fileName);
    if (!file.exists()) return {};
    if (!file.open(QIODevice::ReadOnly)) {
        logError("Could not open file to read.");
        return {};
    }
    const QByteArray data = file.readAll();
    success = file.error() == QFileDevice::NoError;
    return success ? data : QByteArray();
}

bool ConfigManager::writeDataToFile(const QString& fileName, const QByteArray& data, bool append) {
    const auto failed = [](const char* message) {
        logError(message);
        return false;
    };
    if (fileName.isEmpty()) return failed("The filename must not be empty to write data to file.");
    if (data.isEmpty()) return failed("No data to write.");

    // A file is replaced once its successor is complete; a device takes what comes.
    const QFileInfo target(fileName);
    const bool replace = !append && (!target.exists() || target.isFile());
    WholeFile successor(fileName);
    successor.setDirectWriteFallback(true); // where the folder takes no new files
    QFile original(fileName);
    QFileDevice& file = replace ? static_cast<QFileDevice&>(successor) : original;

    if (!file.open(append ? QIODevice::Append : QIODevice::WriteOnly))
        return failed(append ? "Could not open file to append data." : "Could not open file to write.");
    if (file.write(data) != data.size()) return failed("Could not write data to file.");
    if (!(replace ? successor.commit() : file.flush())) return failed("Could not flush file.");
    return true;
}

QString ConfigManager::getListOfObjectAddFiles(const QString& objectName) const {
    if (!isPlainFileName(objectName)) return {};
    const QDir folder(getPath(E_PT_MODEL_ADDS) + objectName);
    QString list;
    for (const QFileInfo& entry :
         folder.entryInfoList(QDir::Files | QDir::Dirs | QDir::NoDotAndDotDot | QDir::NoSymLinks))
        list += entry.absoluteFilePath() + '\n';
    return list;
}

} // namespace Brenlix
