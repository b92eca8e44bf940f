#include "app/project/AutosaveArchive.h"

#include "app/run/FileLock.h"
#include "globals/filenames.h"
#include "globals/files/DataFileReader.h"
#include "globals/files/PassPhrase.h"
#include "globals/guest.h"
#include "globals/settings/ConfigManager.h"
#include "workbench/projectfile/ModelWriter.h"
#include "workbench/projectfile/ProjectHeader.h"

#include <QDir>

namespace Brenlix::PROJECTMANAGER {

namespace {

QFileInfoList listArchives() {
    const QString suffix = ConfigManager::getFileSuffix(E_FST_AUTOSAVE);
    const QDir folder(ConfigManager::getPath(E_PT_APP_PROJECTS));
    return folder.entryInfoList({'*' + suffix}, QDir::Files, QDir::Time);
}

/// A damaged one belongs to whom its name says.
bool belongsTo(const AutosaveArchive& archive, const QString& user) {
    const QString owner = WORKBENCH::ProjectHeader(archive.readDocument()).user;
    if (owner.isEmpty()) return QFileInfo(archive.path()).fileName().startsWith(user);
    return owner == user || (isGuest(owner) && isGuest(user));
}

} // namespace

AutosaveArchive::AutosaveArchive() = default;
AutosaveArchive::AutosaveArchive(AutosaveArchive&& other) noexcept = default;
AutosaveArchive& AutosaveArchive::operator=(AutosaveArchive&& other) noexcept = default;
AutosaveArchive::~AutosaveArchive() = default;

AutosaveArchive::AutosaveArchive(const QString& path)
    : m_path(path), m_lock(std::make_unique<FileLock>(path + ".lock")) {
    if (!m_lock->isOurs()) m_lock.reset();
}

AutosaveArchive AutosaveArchive::create(const QString& user) {
    const QString first =
        ConfigManager::getInstance()->getAutosaveFilepath(isPlainFileName(user) ? user : QString(), false);
    const QString suffix = ConfigManager::getFileSuffix(E_FST_AUTOSAVE);
    QString path = first;
    for (int number = 1;; ++number) {
        if (AutosaveArchive archive(path); archive && !QFile::exists(path)) return archive;
        path = first.chopped(suffix.size()) + '_' + QString::number(number) + suffix;
    }
}

AutosaveArchive AutosaveArchive::findLeftBehind(const QString& user) {
    const QFileInfoList files = listArchives();
    for (const QString& owner : {user, QString(GUEST)})
        for (const QFileInfo& file : files)
            if (AutosaveArchive archive(file.filePath());
                archive && QFile::exists(archive.path()) && belongsTo(archive, owner))
                return archive;
    return {};
}

bool AutosaveArchive::exist() {
    return !listArchives().isEmpty();
}

QByteArray AutosaveArchive::readDocument() const {
    return DataFileReader(m_path, passPhrase(PassPhrase::PROJECT_ARCHIVE))
        .getContentOfArchivedFile(WORKBENCH::ModelWriter::ARCHIVE_ENTRY);
}

void AutosaveArchive::remove() {
    if (m_lock) QFile::remove(m_path);
    *this = AutosaveArchive();
}

} // namespace Brenlix::PROJECTMANAGER
