#include "globals/settings/SettingsStore.h"

#include "globals/files/WholeFile.h"
#include "globals/logging/LogManager.h"
#include "globals/logging/logging.h"
#include "globals/settings/settingsRepair.h"

#include <QDir>
#include <QRegularExpression>
#include <QSettings>
#include <QTemporaryFile>
#include <algorithm>
#include <cstdio>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace Brenlix {

namespace {

/// Follows the name of the settings file in that of a copy, which is there only while a change is written. Qt
/// adds endings of its own.
constexpr const char* COPY = ".writing-";

/// While it lives, no other program changes the settings file in that folder. Nothing of it stays on the
/// disk.
class FolderLock {
public:
    explicit FolderLock(const QString& fileName)
        : m_folder(open(QFile::encodeName(QFileInfo(fileName).path()), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
        flock(m_folder, LOCK_EX);
    }
    ~FolderLock() { close(m_folder); }
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    const int m_folder;
};

/// Whether all of so many settings are in that file: each is a line.
bool holds(const QString& fileName, int numSettings) {
    QFile file(fileName);
    if (!file.open(QIODevice::ReadOnly)) return false;
    const QByteArrayList lines = file.readAll().split('\n');
    const auto isSetting = [](const QByteArray& line) { return line.contains('='); };
    return lines.last().isEmpty() && std::count_if(lines.begin(), lines.end(), isSetting) == numSettings;
}

} // namespace

/// Calls `access` with the settings inside of `group`, or answers a default value while no file is open.
template<typename Access>
auto SettingsStore::inGroup(const QString& group, Access access) const {
    const std::lock_guard lock(s_mutex);
    using Result = decltype(access(std::declval<QSettings&>()));
    if (m_fileName.isEmpty()) return Result();

    noticeOtherWriters();
    // A `QSettings` belongs to the thread that made it. Qt keeps the parsed file between them.
    QSettings settings(m_fileName, QSettings::IniFormat);
    settings.beginGroup(group);
    return access(settings);
}

void SettingsStore::change(const QString& group, const Change& change) {
    m_isStored = changeFile(group, change);
    // Once is enough, but the first changes come before there is a log.
    if (!m_isStored && LogManager::getInstance()->getActiveLog() && !m_hasComplained.exchange(true))
        logError("The settings can't be written: " + m_fileName);
}

/// Qt puts a file in place even when the end of it has found no room. So it works on a copy, which replaces
/// the file if all settings are in it.
bool SettingsStore::changeFile(const QString& group, const Change& change) {
    const std::lock_guard lock(s_mutex);
    if (m_fileName.isEmpty()) return true;
    const FolderLock alone(m_fileName);
    if (!noticeOtherWriters()) return false;
    QTemporaryFile copy(m_fileName + COPY + "XXXXXX");
    if (!copy.open() || copy.write(m_knownContent) != m_knownContent.size() || !copy.flush()) return false;
    QSettings settings(copy.fileName(), QSettings::IniFormat);
    settings.beginGroup(group);
    change(settings);
    settings.endGroup();
    settings.sync();
    if (settings.status() == QSettings::AccessError || !holds(copy.fileName(), settings.allKeys().size()))
        return false;
    m_knownContent.clear();
    return std::rename(QFile::encodeName(copy.fileName()), QFile::encodeName(m_fileName)) == 0;
}

/// Qt reads a file again when its size or its time has changed. Another program can write as many bytes
/// within the same tick of the file system's clock, so the time is moved on for every content that is new.
/// False when there is a file that can't be read.
bool SettingsStore::noticeOtherWriters() const {
    QFile file(m_fileName);
    if (file.exists() && !file.open(QIODevice::ReadOnly)) return false;
    const QByteArray content = file.isOpen() ? file.readAll() : QByteArray();
    if (file.error() != QFileDevice::NoError) return false;
    if (content == m_knownContent) return true;
    if (const QByteArray sound = withoutDamagedValues(content);
        sound != content && WholeFile(m_fileName).store(sound))
        return noticeOtherWriters();

    s_knownTime = std::max(file.fileTime(QFileDevice::FileModificationTime), s_knownTime).addMSecs(1);
    file.setFileTime(s_knownTime, QFileDevice::FileModificationTime);
    m_knownContent = content;
    return true;
}

void SettingsStore::open(const QString& fileName) {
    const std::lock_guard lock(s_mutex);
    m_fileName = QFile::exists(fileName) ? QFileInfo(fileName).canonicalFilePath() : fileName;
    const FolderLock alone(m_fileName);
    // Copies that killed programs have left.
    QDir folder = QFileInfo(m_fileName).dir();
    for (const QString& copy :
         folder.entryList({QFileInfo(m_fileName).fileName() + COPY + "??????*"}, QDir::Files))
        folder.remove(copy);
}

QVariant SettingsStore::value(const QString& group, const QString& key) const {
    return inGroup(group, [&](QSettings& settings) { return settings.value(key); });
}

void SettingsStore::setValues(const QString& group, const QVariantMap& values) {
    // Storing waits for the disk, and a start alone sets a dozen values that are there already.
    const bool areStored = inGroup(group, [&](QSettings& settings) {
        for (auto value = values.begin(); value != values.end(); ++value)
            if (!settings.contains(value.key()) || settings.value(value.key()) != value.value()) return false;
        return true;
    });
    if (areStored) return;
    change(group, [&](QSettings& settings) {
        for (auto value = values.begin(); value != values.end(); ++value)
            settings.setValue(value.key(), value.value());
    });
}

bool SettingsStore::overwrite(const QString& group, const QString& key, const QString& text) {
    const std::lock_guard lock(s_mutex);
    QFile file(m_fileName);
    if (m_fileName.isEmpty() || !file.open(QIODevice::ReadWrite | QIODevice::ExistingOnly)) return false;

    const QRegularExpression entry(QString("^\\[%1\\]\n(?:[^\\[\n].*\n)*?%2=(.*)$").arg(group, key),
                                   QRegularExpression::MultilineOption);
    const QRegularExpressionMatch old = entry.match(QString::fromLatin1(file.readAll()));
    const QByteArray value = '"' + text.toLatin1() + '"';
    // Blanks behind the closing quote belong to nothing.
    return old.hasMatch() && value.size() <= old.capturedLength(1) && file.seek(old.capturedStart(1)) &&
           file.write(value.leftJustified(old.capturedLength(1), ' ')) > 0 && file.flush();
}

bool SettingsStore::contains(const QString& group, const QString& key) const {
    return inGroup(group, [&](QSettings& settings) { return settings.contains(key); });
}

bool SettingsStore::hasDirectKeys(const QString& group) const {
    return inGroup(group, [](QSettings& settings) { return !settings.childKeys().isEmpty(); });
}

void SettingsStore::remove(const QString& group, const QString& key) {
    if (key.isEmpty()) return; // Qt would remove the whole group
    change(group, [&](QSettings& settings) { settings.remove(key); });
}

void SettingsStore::removeGroup(const QString& group) {
    change(group, [](QSettings& settings) { settings.remove(""); });
}

void SettingsStore::clear() {
    removeGroup("");
}

QStringList SettingsStore::groups() const {
    return inGroup("", [](QSettings& settings) { return settings.childGroups(); });
}

} // namespace Brenlix
