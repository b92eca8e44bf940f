#include "globals/settings/platform.h"

#include <QFile>
#include <QMessageBox>
#include <QStandardPaths>
#include <unistd.h>

namespace Brenlix {

namespace {

qint64 memoryInfo(const QByteArray& field) {
    QFile file("/proc/meminfo");
    if (!file.open(QIODevice::ReadOnly)) return 0;
    // Lines look like "MemTotal:       24607140 kB"; files of the kernel have no size, so read them whole.
    for (const QByteArray& line : file.readAll().split('\n')) {
        if (!line.startsWith(field + ':')) continue;
        return line.mid(field.size() + 1).simplified().split(' ').first().toLongLong() * 1024;
    }
    return 0;
}

qint64 residentMemory() {
    QFile file("/proc/self/statm");
    if (!file.open(QIODevice::ReadOnly)) return 0;
    const QList<QByteArray> pages = file.readAll().split(' ');
    return pages.size() > 1 ? pages[1].toLongLong() * sysconf(_SC_PAGESIZE) : 0;
}

QString standardLocation(PlatformLocation location) {
    const auto path = [](QStandardPaths::StandardLocation kind) {
        return QStandardPaths::writableLocation(kind);
    };
    switch (location) {
    case PlatformLocation::DATA:
        return path(QStandardPaths::AppLocalDataLocation);
    case PlatformLocation::CACHE:
        return path(QStandardPaths::CacheLocation);
    case PlatformLocation::HOME:
        return path(QStandardPaths::HomeLocation);
    case PlatformLocation::PICTURES:
        return path(QStandardPaths::PicturesLocation);
    // The desktop's own folder of applications holds its menu entries, not programs.
    case PlatformLocation::APPLICATIONS:
        return path(QStandardPaths::AppLocalDataLocation) + "/applications";
    }
    return {};
}

} // namespace

Platform& platform() {
    static Platform instance{
        [] { return memoryInfo("MemTotal"); },
        [] { return memoryInfo("MemAvailable"); },
        residentMemory,
        [] { return 0; },
        [](const char* name) { return QString::fromLocal8Bit(qgetenv(name)); },
        [] { return QString(); },
        standardLocation,
        [](const QString& title, const QString& text) {
            return QMessageBox::question(nullptr, title, text, QMessageBox::Yes | QMessageBox::No,
                                         QMessageBox::No) == QMessageBox::Yes;
        },
    };
    return instance;
}

} // namespace Brenlix
