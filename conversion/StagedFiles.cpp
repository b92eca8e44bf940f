#include "conversion/StagedFiles.h"

#include <algorithm>

namespace Brenlix::CONVERSION {

StagedFiles::StagedFiles(const QString& folder)
    : m_target(QDir(folder).absolutePath()), m_stage(m_target.filePath(".export-XXXXXX")) {}

bool StagedFiles::createFile(const QString& name, const QByteArray& content) {
    if (!m_stage.isValid()) return false;
    m_files.insert(name, m_stage.filePath(QString::number(m_files.size())));
    return append(name, content);
}

bool StagedFiles::append(const QString& name, const QByteArray& content) {
    QFile file(m_files[name]);
    if (!file.open(QIODevice::Append) || file.write(content) != content.size()) return false;
    file.close();
    return file.error() == QFile::NoError;
}

QStringList StagedFiles::getReplaced() const {
    QStringList replaced;
    for (const QString& name : QStringList(m_files.keys() + m_obsolete))
        if (const QFileInfo old(m_target, name); !old.isDir() && (old.exists() || old.isSymLink()))
            replaced.append(name);
    replaced.removeDuplicates();
    return replaced;
}

bool StagedFiles::commit() {
    const QStringList names = m_files.keys(), replaced = getReplaced();
    const bool isComplete =
        std::all_of(m_folders.begin(), m_folders.end(),
                    [this](const QString& name) { return createFolder(name); }) &&
        std::all_of(replaced.begin(), replaced.end(),
                    [this](const QString& name) { return moveOut(name); }) &&
        std::all_of(names.begin(), names.end(), [this](const QString& name) { return moveIn(name); });
    if (!isComplete) std::for_each(m_undo.rbegin(), m_undo.rend(), [](const auto& undo) { undo(); });
    m_undo.clear();
    return isComplete;
}

bool StagedFiles::createFolder(const QString& name) {
    if (QFileInfo(m_target, name).isDir()) return true;
    if (name.contains('/') && !createFolder(name.section('/', 0, -2))) return false;
    if (!m_target.mkdir(name)) return false;
    m_undo.push_back([this, name] { m_target.rmdir(name); });
    return true;
}

bool StagedFiles::moveOut(const QString& name) {
    return move(m_target.filePath(name), m_stage.filePath(QString("old%1").arg(m_undo.size())));
}

bool StagedFiles::moveIn(const QString& name) {
    return createFolder(QFileInfo(name).path()) && move(m_files[name], m_target.filePath(name));
}

bool StagedFiles::move(const QString& from, const QString& to) {
    if (!QFile::rename(from, to)) return false;
    m_undo.push_back([from, to] { QFile::rename(to, from); });
    return true;
}

} // namespace Brenlix::CONVERSION
