#include "globals/filenames.h"
#include "globals/guest.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/platform.h"
#include "globals/settings/sharedSettings.h"

#include <QCoreApplication>
#include <QDir>
#include <QTemporaryDir>

namespace Brenlix {

namespace {

enum class Missing { CREATE, LEAVE };

/// Goes down to a folder and creates what is missing, if it may. A failure is logged, and the way goes on to
/// where the folder should be: its parent holds other things, and some folders are emptied without a
/// question.
class Way {
public:
    Way(const QString& start, Missing missing) : m_folder(start), m_missing(missing) {}

    /// Starts in a location of the operating system.
    Way(PlatformLocation start, const char* what, Missing missing)
        : m_folder(platform().location(start)), m_missing(missing) {
        if (m_missing == Missing::CREATE && !m_folder.exists() && !m_folder.mkpath(m_folder.absolutePath()))
            logError(QString("Could not create %1.").arg(what));
    }

    Way& enter(const QString& name, const char* what, const char* whatToEnter = nullptr) {
        if (m_missing == Missing::CREATE) provide(name, what, whatToEnter ? whatToEnter : what);
        m_folder.setPath(m_folder.filePath(name));
        return *this;
    }

    Way& enterApplicationFolder() {
        return enter(QCoreApplication::applicationName(), "\"brenlix 3D-Reviziz\" directory");
    }

    QString folder() const { return m_folder.absolutePath(); }
    QString path() const { return m_folder.isRoot() ? folder() : folder() + '/'; }

private:
    void provide(const QString& name, const char* what, const char* whatToEnter) const {
        // Another thread may create it at the same moment: what counts is that it is there.
        if (!m_folder.exists(name) && !make(name) && !m_folder.exists(name))
            logError(QString("Could not create %1").arg(what));
        if (!QFileInfo(m_folder, name).isDir())
            logError(QString("Could not browse into %1").arg(whatToEnter));
    }

    /// Where there is a link, what it leads to: that may lie in a folder that the system empties.
    bool make(const QString& name) const {
        const QString target = QFileInfo(m_folder, name).symLinkTarget();
        return target.isEmpty() ? m_folder.mkdir(name) : QDir().mkpath(target);
    }

    QDir m_folder;
    Missing m_missing;
};

/// A folder that lies in another one of the list and has a fixed name.
struct CacheFolder {
    E_PathType type;
    E_PathType parent;
    const char* name;
    const char* what; ///< for the log
};

constexpr CacheFolder CACHE_FOLDERS[] = {
    {E_PT_ENVIRONMENTS, E_PT_DATA, "environments", "environments cache directory"},
    {E_PT_KMZ, E_PT_DATA, "kmz", "kmz cache directory"},
    {E_PT_MATERIAL_ADDS, E_PT_MATERIAL_CACHE, "adds", "adds directory"},
    {E_PT_MATERIAL_CACHE, E_PT_DATA, "materials", "material cache directory"},
    {E_PT_MODEL_ADDS, E_PT_MODEL_CACHE, "adds", "adds directory"},
    {E_PT_MODEL_CACHE, E_PT_DATA, "model", "model cache directory"},
    {E_PT_TMP, E_PT_DATA, "tmp", "temp cache directory"},
    {E_PT_USER_PLOT_IMAGES, E_PT_DATA, "userimages", "user plot images directory"},
};

const CacheFolder* cacheFolder(E_PathType type) {
    for (const CacheFolder& folder : CACHE_FOLDERS)
        if (folder.type == type) return &folder;
    return nullptr;
}

/// The settings key of a folder that the user can move; null for every other one.
const char* userPathKey(E_PathType type) {
    switch (type) {
    case E_PT_DATA:
        return "E_PT_DATA";
    case E_PT_DOWNLOAD:
        return "E_PT_DOWNLOAD";
    case E_PT_UPLOAD:
        return "E_PT_UPLOAD";
    case E_PT_USER_SCREENSHOT:
        return "E_PT_USER_SCREENSHOT";
    default:
        return nullptr;
    }
}

/// Where the user wants a folder, or empty.
QString chosenPath(E_PathType type) {
    const char* key = userPathKey(type);
    return key ? ConfigManager::getInstance()->getSetting(PATH_SETTINGS, key).toString() : QString();
}

/// Data and screenshots are worth creating the folder for.
bool isUsable(E_PathType type, const QString& chosen) {
    if (type != E_PT_DATA && type != E_PT_USER_SCREENSHOT) return QFile::exists(chosen);
    return QDir().mkpath(chosen) && QFileInfo(chosen).isWritable();
}

/// Without a folder for temporary files no room can be built, and any will do.
QString otherTemporaryPath() {
    static const QTemporaryDir folder;
    return folder.path() + '/';
}

QString pathOf(E_PathType type, Missing missing) {
    if (const CacheFolder* folder = cacheFolder(type)) {
        const QString path =
            Way(pathOf(folder->parent, missing), missing).enter(folder->name, folder->what).path();
        const bool isLost = type == E_PT_TMP && missing == Missing::CREATE && !QFileInfo(path).isWritable();
        return isLost ? otherTemporaryPath() : path;
    }
    if (const QString chosen = chosenPath(type); !chosen.isEmpty() && isUsable(type, chosen))
        return Way(chosen, missing).path();

    const auto program = [](const char* folder) { return QCoreApplication::applicationDirPath() + folder; };
    const auto working = [=] { return Way(QDir::currentPath(), missing); };
    const auto dataLocation = [=] { return Way(PlatformLocation::DATA, "storage path", missing); };
    const auto userFolder = [=] {
        return Way(PlatformLocation::HOME, "user path", missing).enterApplicationFolder();
    };
    switch (type) {
    case E_PT_APPLICATION:
        return program("/");
    case E_PT_FONTS:
        return program("/media/fonts");
    case E_PT_OBJECTS:
        return program("/media/objects");
    case E_PT_SCRIPTS:
        return program("/media/scripts");
    case E_PT_SHADER:
        return program("/media/shader");
    case E_PT_STATIC:
        return program("/media/static");
    case E_PT_TEXTURES:
        return program("/media/textures");

    case E_PT_CURRENT:
        return working().path();
    case E_PT_INSTALLER:
        return working().path() + "installer";
    case E_PT_LAUNCHER:
        return working().path() + "launcher";
    case E_PT_PROGRAM:
        return working().path() + "brenlix";
    case E_PT_CLIENT_TMP:
        return working().enter("tmp", "tmp directory").path();
    case E_PT_UPDATE_PACKAGES:
        return working().enter("packages", "packages directory").path();

    case E_PT_AUTH:
    case E_PT_CLIENT_DATA:
    case E_PT_COOKIES:
    case E_PT_SETTINGS:
        return dataLocation().path();
    case E_PT_APP_PROJECTS:
        return dataLocation().enter("projects", "projects directory").path();
    case E_PT_DATA:
        return dataLocation().enter("data", "data directory").path();
    case E_PT_LOGS:
        return dataLocation().enter("logs", "logs directory").path();

    case E_PT_DOWNLOAD:
        return userFolder().path();
    case E_PT_USER_ADDS:
        return userFolder()
            .enter(ConfigManager::tr("Meine Modelle"), "usermodel directory")
            .enter("adds", "usermodel adds directory", "usermodel  adds directory")
            .path();
    case E_PT_USER_MODELS:
        return userFolder().enter(ConfigManager::tr("My models"), "usermodel directory").path();
    case E_PT_USER_PROJECTS:
        return userFolder().enter(ConfigManager::tr("Meine Projekte"), "projects directory").folder();

    case E_PT_UPLOAD:
        return pathOf(E_PT_USER_SCREENSHOT, missing);
    case E_PT_USER_SCREENSHOT:
        return Way(PlatformLocation::PICTURES, "picture path", missing).enterApplicationFolder().path();
    case E_PT_UPDATE:
        return Way(PlatformLocation::APPLICATIONS, "user path", missing)
            .enter("Downloads", "download directory")
            .path();
    case E_PT_WEB_CACHE: {
        Way cache(PlatformLocation::CACHE, "cache path", missing);
        if (!cache.folder().contains("brenlix", Qt::CaseInsensitive))
            cache.enter("brenlix", "web cache directory");
        return cache.path();
    }

    case E_PT_INSTALL_LOCATION:
        return platform().installLocation();
    case E_PT_SYSTEM_PROGRAMS: {
        const bool plain = ConfigManager::getInstance()->getSystemArch() == E_SA_X86;
        return platform().environment(plain ? "PROGRAMFILES" : "PROGRAMFILES(X86)").replace('\\', '/') + '/';
    }

    default:
        return {};
    }
}

} // namespace

QString ConfigManager::getPath(E_PathType type) {
    return pathOf(type, Missing::CREATE);
}

QString ConfigManager::findPath(E_PathType type) {
    return pathOf(type, Missing::LEAVE);
}

QString ConfigManager::getDirName(E_PathType type) {
    if (const CacheFolder* folder = cacheFolder(type)) return folder->name;
    switch (type) {
    case E_PT_DATA:
        return "data";
    case E_PT_USER_ADDS:
        return "adds";
    case E_PT_USER_MODELS:
        return "My models";
    case E_PT_WEB_CACHE:
        return "brenlix";
    default:
        return QFileInfo(getPath(type)).fileName();
    }
}

bool ConfigManager::setPath(E_PathType type, const QString& path) {
    if (path.isEmpty()) resetPath(type);
    const char* key = userPathKey(type);
    if (!key) {
        logError("The given path type is unsupported to be changed yet.");
        return false;
    }
    setSetting(PATH_SETTINGS, key, path);
    return true;
}

void ConfigManager::resetPath(E_PathType type) {
    if (const char* key = userPathKey(type)) return removeSetting(PATH_SETTINGS, key);
    logError("The given path type is not be supported to be reseted yet.");
}

QString ConfigManager::getLostPath(E_PathType type) {
    const QString chosen = chosenPath(type);
    return chosen.isEmpty() || isUsable(type, chosen) ? QString() : chosen;
}

QString ConfigManager::getFileSuffix(E_FileSuffixType type) {
    switch (type) {
    case E_FST_PROJECT:
        return ".vpk";
    case E_FST_AUTOSAVE:
        return ".avpk";
    }
    return {};
}

QString ConfigManager::getProjectFilename(const QString& projectName) const {
    return projectName + getFileSuffix(E_FST_PROJECT);
}

QString ConfigManager::getStdProjectName() const {
    return tr("neues Projekt");
}

QString ConfigManager::getAutosaveFilepath(const QString& userName, bool lookUp) const {
    const auto archive = [](const QString& name) {
        return getPath(E_PT_APP_PROJECTS) + name + getFileSuffix(E_FST_AUTOSAVE);
    };
    const QString guest = archive("guest");
    const bool isGuest = userName.isEmpty() || Brenlix::isGuest(userName);
    if (!isGuest && !isPlainFileName(userName)) return {};

    const QString own = isGuest ? guest : archive(userName);
    if (!lookUp || QFile::exists(own)) return own;
    return QFile::exists(guest) ? guest : QString();
}

bool ConfigManager::existAutoSave(const QString& userName) const {
    for (const char* ending : {"", "_1", "_2"})
        if (!getAutosaveFilepath(userName + ending, true).isEmpty()) return true;
    return false;
}

void ConfigManager::checkAndClean() {
    const QString settings = getPath(E_PT_SETTINGS);
    const QString former = QDir::cleanPath(settings + "../../brenlix/Brenlix 3D-Vorgaenger");
    if (QFile::exists(settings + "settings.ini") || !QFile::exists(former)) return;

    deleteDirectory(former + "/cache");
    deleteDirectory(former + "/logs");
    // The old folder only goes once everything has arrived in the new one.
    if (copyDirectory(former, settings, true, false, {}) && deleteDirectory(former)) QDir().rmdir(former);
}

} // namespace Brenlix
