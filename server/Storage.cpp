#include "server/Storage.h"

#include "globals/files/WholeFile.h"
#include "server/xml.h"

#include <QDir>
#include <QRandomGenerator>
#include <QRegularExpression>
#include <QXmlStreamReader>
#include <algorithm>
#include <cstdio>
#include <fcntl.h>
#include <unistd.h>

namespace Brenlix::SERVER {

namespace {

constexpr char PROJECT_FILE[] = "project.xml";
constexpr char INFO_FILE[] = "info.xml";
constexpr char STATISTICS_FILE[] = "statistics.xml";
constexpr char PREVIEW_FILE[] = "preview.jpg";
constexpr char INDEX_FILE[] = "index.png";
constexpr char MAP_FILE[] = "map.txt";
constexpr char FACE_SUFFIX[] = ".jpg";

/// The names in a folder survive a power failure only once the folder itself is on the disk.
void syncFolder(const QString& path) {
    const int folder = open(QFile::encodeName(path), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder < 0) return;
    fsync(folder);
    close(folder);
}

// Files that belong together are written into a folder of their own, within the one where they shall be. They
// are stored from the moment when it is renamed: if the server is killed after that, the next one moves them
// to their places.
constexpr char INCOMPLETE[] = "incomplete";
constexpr char STORED[] = "stored";

bool moveToPlaces(const QDir& folder) {
    const QDir stored(folder.filePath(STORED));
    for (const QString& name : stored.entryList(QDir::Files))
        std::rename(QFile::encodeName(stored.filePath(name)), QFile::encodeName(folder.filePath(name)));
    folder.rmdir(STORED);
    return !QFile::exists(stored.path());
}

QString writeTogether(const QDir& folder, const Storage::Files& files) {
    const bool isNew = !folder.exists();
    QDir incomplete(folder.filePath(INCOMPLETE));
    incomplete.removeRecursively(); // a killed server may have left it
    if (!incomplete.mkpath(".") || !moveToPlaces(folder)) return "The folder can't be written.";

    for (const Storage::File& file : files) {
        WholeFile written(incomplete.filePath(file.name));
        if (written.store(file.content)) continue;
        incomplete.removeRecursively();
        return written.errorString();
    }
    syncFolder(incomplete.path());
    if (!QDir(folder).rename(INCOMPLETE, STORED)) return "The folder can't be renamed.";
    syncFolder(folder.path());
    if (isNew) syncFolder(folder.filePath(".."));
    return moveToPlaces(folder) ? QString() : "The files can't be replaced.";
}

} // namespace

Storage::Storage(const QString& folder) : m_folder(folder) {
    for (const QDir parent : {projectsFolder(), showroomsFolder(), reportsFolder()})
        for (const QString& name : parent.entryList(QDir::Dirs | QDir::NoDotAndDotDot))
            moveToPlaces(parent.filePath(name));
}

QString Storage::createId() {
    return QString("%1").arg(QRandomGenerator::system()->generate64(), 16, 16, QChar('0'));
}

QString Storage::storeProject(const QString& id, const Project& project) {
    const std::lock_guard lock(m_writing);
    const QString now = QDateTime::currentDateTimeUtc().toString(Qt::ISODateWithMs);
    Files files = {{INFO_FILE, xmlElement("Info", {{"name", project.name}, {"saved", now}}).toUtf8()},
                   {STATISTICS_FILE, project.statistics},
                   {PROJECT_FILE, project.xml}};
    if (!project.preview.isEmpty()) files.push_back({PREVIEW_FILE, project.preview});
    return writeTogether(projectFolder(id), files);
}

QString Storage::storeShowroom(const QString& id, Files faces, const QByteArray& index,
                               const QByteArray& map) {
    for (File& face : faces)
        face.name += FACE_SUFFIX;
    faces.push_back({INDEX_FILE, index});
    faces.push_back({MAP_FILE, map});
    const std::lock_guard lock(m_writing);
    return writeTogether(showroomFolder(id), faces);
}

QString Storage::storeReport(const QString& kind, const Files& files) {
    const std::lock_guard lock(m_writing);
    const QDir reports(reportsFolder());
    const QString time = QDateTime::currentDateTimeUtc().toString("yyyyMMdd-hhmmss-zzz");
    const QString failure =
        writeTogether(reports.filePath(time + '-' + kind + '-' + createId().left(4)), files);

    const QStringList all =
        reports.entryList(QDir::Dirs | QDir::NoDotAndDotDot | QDir::NoSymLinks, QDir::Name);
    for (int i = 0; i < all.size() - MAX_REPORTS; ++i)
        QDir(reports.filePath(all[i])).removeRecursively();
    return failure;
}

bool Storage::hasProject(const QString& id) const {
    return QFile::exists(projectFile(id));
}

bool Storage::hasShowroom(const QString& id) const {
    return QFile::exists(mapFile(id));
}

Storage::ProjectInfo Storage::describe(const QString& id) const {
    QFile file(projectFolder(id) + '/' + INFO_FILE);
    QXmlStreamReader info(file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray());
    info.readNextStartElement();
    ProjectInfo project{id, info.attributes().value("name").toString(),
                        QDateTime::fromString(info.attributes().value("saved").toString(), Qt::ISODateWithMs),
                        QFile::exists(previewFile(id)), hasShowroom(id)};
    // A project whose description is damaged must still be found.
    if (!project.saved.isValid()) project.saved = QFileInfo(projectFile(id)).lastModified().toUTC();
    return project;
}

std::vector<Storage::ProjectInfo> Storage::listProjects() const {
    const QRegularExpression pattern(QRegularExpression::anchoredPattern(ID_PATTERN));
    std::vector<ProjectInfo> projects;
    for (const QString& id : QDir(projectsFolder()).entryList(QDir::Dirs, QDir::Unsorted))
        if (pattern.match(id).hasMatch() && hasProject(id)) projects.push_back(describe(id));
    std::sort(projects.begin(), projects.end(),
              [](const ProjectInfo& first, const ProjectInfo& second) { return first.saved > second.saved; });
    return projects;
}

QString Storage::projectFile(const QString& id) const {
    return projectFolder(id) + '/' + PROJECT_FILE;
}

QString Storage::previewFile(const QString& id) const {
    return projectFolder(id) + '/' + PREVIEW_FILE;
}

QString Storage::faceFile(const QString& id, const QString& face) const {
    return showroomFolder(id) + '/' + face + FACE_SUFFIX;
}

QString Storage::indexFile(const QString& id) const {
    return showroomFolder(id) + '/' + INDEX_FILE;
}

QString Storage::mapFile(const QString& id) const {
    return showroomFolder(id) + '/' + MAP_FILE;
}

} // namespace Brenlix::SERVER
