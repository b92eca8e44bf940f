#pragma once

#include <QDateTime>
#include <mutex>
#include <vector>

namespace Brenlix::SERVER {

/// The server's data folder: projects, their 360-degree views, and reports. For all threads.
///
/// What is stored is on the disk when the call returns. A call that fails, or a process that is killed in it,
/// leaves a project's old files or its new ones, never a mixture. Ids must match `ID_PATTERN`.
class Storage {
public:
    static constexpr char ID_PATTERN[] = "[0-9a-f]{16}";
    static constexpr int MAX_REPORTS = 50;

    struct File {
        QString name;
        QByteArray content;
    };
    using Files = std::vector<File>;

    struct Project {
        QString name;
        QByteArray xml;
        QByteArray statistics;
        QByteArray preview; ///< a JPEG; when it is empty, an older one stays
    };

    struct ProjectInfo {
        QString id;
        QString name;
        QDateTime saved;
        bool hasPreview = false;
        bool hasShowroom = false;
    };

    explicit Storage(const QString& folder); ///< finishes what a killed server had stored

    static QString createId();

    // These answer why they have failed; empty when they haven't.
    QString storeProject(const QString& id, const Project& project);
    /// The faces by their names; `index` tells what they show.
    QString storeShowroom(const QString& id, Files faces, const QByteArray& index, const QByteArray& map);
    QString storeReport(const QString& kind, const Files& files); ///< in place of the oldest, if need be

    bool hasProject(const QString& id) const;
    bool hasShowroom(const QString& id) const;
    ProjectInfo describe(const QString& id) const;
    std::vector<ProjectInfo> listProjects() const; ///< the newest first

    QString projectsFolder() const { return m_folder + "/projects"; }
    QString reportsFolder() const { return m_folder + "/reports"; }
    QString projectFile(const QString& id) const;
    QString previewFile(const QString& id) const;
    QString faceFile(const QString& id, const QString& face) const;
    QString indexFile(const QString& id) const;
    QString mapFile(const QString& id) const;

private:
    QString projectFolder(const QString& id) const { return projectsFolder() + '/' + id; }
    QString showroomsFolder() const { return m_folder + "/showrooms"; }
    QString showroomFolder(const QString& id) const { return showroomsFolder() + '/' + id; }

    const QString m_folder;
    std::mutex m_writing;
};

} // namespace Brenlix::SERVER
