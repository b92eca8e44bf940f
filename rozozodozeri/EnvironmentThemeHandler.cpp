#include "rozozodozeri/EnvironmentThemeHandler.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/UrlManager.h"
#include "rozozodozeri/catalog/PackageFile.h"
#include "rozozodozeri/transport/DownloadQueue.h"
#include "rozozodozeri/transport/Request.h"

#include <QDir>
#include <QTemporaryDir>

namespace Brenlix::ROZOZODOZERI {

namespace {

struct ThemeCache : QObject {
    ThemeCache() {
        connect(ConnectionManager::getInstance(), &ConnectionManager::serverChanged, this,
                [this] { offered.clear(); });
    }

    std::map<int, EnvironmentTheme> all; ///< never fewer: the environment points to them
    std::map<int, EnvironmentTheme*> offered;
};

ThemeCache& themes() {
    static ThemeCache cache;
    return cache;
}

/// The folder gets its name when it is complete; then the other versions go.
ConnectionError install(const PackageFile& package, int id, const QFileInfo& folder) {
    QDir environments = folder.dir();
    QTemporaryDir unpacked(ConfigManager::getPath(E_PT_TMP) + "theme");
    if (!unpacked.isValid()) return ConnectionError::writeFailure();
    for (const QString& member : package.getMembers())
        if (const ConnectionError error = package.extract(member, unpacked.filePath(member))) return error;
    if (!environments.rename(unpacked.path(), folder.fileName())) return ConnectionError::writeFailure();
    unpacked.setAutoRemove(false);

    for (const QFileInfo& version :
         environments.entryInfoList({QString("%1v[0-9]*").arg(id)}, QDir::Dirs | QDir::NoSymLinks))
        if (version.fileName() != folder.fileName()) QDir(version.filePath()).removeRecursively();
    return {};
}

} // namespace

std::map<int, EnvironmentTheme*> EnvironmentThemeHandler::getAllCachedEnvironments() const {
    if (themes().offered.empty()) refreshEnvironments();
    return themes().offered;
}

bool EnvironmentThemeHandler::refreshEnvironments() const {
    const PECScopedPusher step(E_PEC_ENVIRONMENT_THEMES);
    Request request(Request::GET, QUrl(UrlManager::getInstance()->getUrl(UrlManager::E_UT_THEMES)),
                    Request::BRIEF);
    if (!request.send()) return false;

    ThemeCache& cache = themes();
    cache.offered.clear();
    for (QDomElement element = request.getResponse().firstChildElement("Theme"); !element.isNull();
         element = element.nextSiblingElement("Theme")) {
        const EnvironmentTheme theme(element);
        if (theme.isValid())
            cache.offered[theme.getId()] = &cache.all.insert_or_assign(theme.getId(), theme).first->second;
        else
            logWarning("Skipped a theme whose description is invalid.");
    }
    return true;
}

bool EnvironmentThemeHandler::downloadTheme(int id) const {
    const auto found = themes().offered.find(id);
    if (found == themes().offered.end()) {
        logError("Could not download theme because theme with given id is invalid.");
        return false;
    }
    const EnvironmentTheme& theme = *found->second;
    if (!theme.getPackage().isValid()) {
        logError("Could not download theme because path is empty.");
        return false;
    }
    const QString folder = theme.getLocalPath();
    if (QDir(folder).exists()) return true;

    const PECScopedPusher step(E_PEC_DOWNLOAD_ENVIRONMENT_THEME);
    PackageFile::download(
        E_DT_THEME, QString::number(id), theme.getPackage(),
        [id, folder](const PackageFile& package) { return install(package, id, QFileInfo(folder)); });
    ConnectionManager::getInstance()->getDownloads()->wait(E_DT_THEME, QString::number(id));
    return QDir(folder).exists();
}

} // namespace Brenlix::ROZOZODOZERI
