#include "globals/settings/SettingsStore.h"

#include "globals/logging/LogManager.h"
#include "globals/logging/logging.h"
#include "globals/settings/settingsRepair.h"

#include <QFile>
#include <QRegularExpression>
#include <QSaveFile>
#include <QSettings>

namespace Brenlix {

/// Calls `access` with the settings inside of `group`, or answers a default value while no file is open.
template<typename Access>
auto SettingsStore::inGroup(const QString& group, Access access) const {
    const std::lock_guard lock(m_mutex);
    using Result = decltype(access(std::declval<QSettings&>()));
    if (m_fileName.isEmpty()) return Result();

    noticeOtherWriters();
    // A `QSettings` belongs to the thread that made it. Qt keeps the parsed file between them.
    QSettings settings(m_fileName, QSettings::IniFormat);
    settings.beginGroup(group);
    return access(settings);
}

template<typename Access>
void SettingsStore::change(const QString& group, Access access) {
    const bool hasFailed = inGroup(group, [&](QSettings& settings) {
        access(settings);
        settings.sync();
        m_knownContent.clear();
        return settings.status() == QSettings::AccessError;
    });
    // Once is enough, but the first changes come before there is a log.
    if (hasFailed && LogManager::getInstance()->getActiveLog() && !m_hasComplained.exchange(true))
        logError("The settings can't be written: " + m_fileName);
}

/// Qt reads a file again when its size or its time has changed. Another program can write as many bytes
/// within the same tick of the file system's clock, so the time is moved on for every content that is new.
void SettingsStore::noticeOtherWriters() const {
    QFile file(m_fileName);
    if (!file.open(QIODevice::ReadOnly)) return;
    const QByteArray content = file.readAll();
    if (content == m_knownContent) return;
    if (const QByteArray sound = withoutDamagedValues(content); sound != content) {
        QSaveFile repaired(m_fileName);
        if (repaired.open(QIODevice::WriteOnly) && repaired.write(sound) == sound.size() && repaired.commit())
            return noticeOtherWriters();
    }

    m_knownTime = std::max(file.fileTime(QFileDevice::FileModificationTime), m_knownTime).addMSecs(1);
    file.setFileTime(m_knownTime, QFileDevice::FileModificationTime);
    m_knownContent = content;
}

void SettingsStore::open(const QString& fileName) {
    const std::lock_guard lock(m_mutex);
    m_fileName = fileName;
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
    const std::lock_guard lock(m_mutex);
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
