#pragma once

#include <QDir>
#include <QMap>
#include <QStringList>
#include <QTemporaryDir>
#include <functional>
#include <vector>

namespace Brenlix::CONVERSION {

/// Files that are to appear in a folder all together or not at all.
///
/// They are written into a hidden folder within it, which goes with this object, and replace their
/// predecessors in `commit`. Names are relative to the folder and may lead down into others, but never up.
class StagedFiles {
public:
    explicit StagedFiles(const QString& folder);

    // False when not all of the content could be written.
    bool createFile(const QString& name, const QByteArray& content = {}); ///< once for each name
    bool append(const QString& name, const QByteArray& content);          ///< to the end of one of these

    void addFolder(const QString& name) { m_folders.append(name); }

    /// Old files that have no successor here and go all the same. Those that don't exist are ignored.
    void removeOld(const QStringList& names) { m_obsolete += names; }
    QStringList getReplaced() const; ///< all old files that `commit` replaces or removes

    /// When it fails, the folder is as it was before.
    bool commit();

private:
    bool createFolder(const QString& name);
    bool moveOut(const QString& name);
    bool moveIn(const QString& name);
    bool move(const QString& from, const QString& to);

    QDir m_target;
    QTemporaryDir m_stage;
    QStringList m_folders, m_obsolete;
    QMap<QString, QString> m_files;            ///< by name: where it waits
    std::vector<std::function<void()>> m_undo; ///< for each step of `commit` so far
};

} // namespace Brenlix::CONVERSION
