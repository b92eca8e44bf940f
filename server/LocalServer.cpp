#include "server/LocalServer.h"

#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "server/http/GuardedServer.h"
#include "server/routes.h"

#include <QCoreApplication>
#include <QDir>
#include <QRandomGenerator>

namespace Brenlix::SERVER {

struct LocalServer::Running {
    explicit Running(const Options& options)
        : site(options.resourceFolder, options.dataFolder), http(options.password) {
        Router router(http, site);
        addCatalogRoutes(router);
        addSessionRoutes(router);
        addProjectRoutes(router);
        addPageRoutes(router);
    }

    Site site;
    GuardedServer http; ///< goes first: its threads work on the site
};

LocalServer::LocalServer() : LocalServer(Options()) {}

LocalServer::LocalServer(Options options) : m_options(std::move(options)) {
    // Not among the caches, which the user may clear.
    if (m_options.dataFolder.isEmpty())
        m_options.dataFolder = ConfigManager::getPath(E_PT_CLIENT_DATA) + "server";
    if (m_options.resourceFolder.isEmpty()) m_options.resourceFolder = QCoreApplication::applicationDirPath();
    if (m_options.password.isEmpty()) m_options.password = randomPassword();
    m_options.dataFolder = QDir(m_options.dataFolder).absolutePath();
}

LocalServer::~LocalServer() = default;

QByteArray LocalServer::randomPassword() {
    quint32 bits[8];
    QRandomGenerator::system()->fillRange(bits);
    return QByteArray(reinterpret_cast<const char*>(bits), sizeof bits).toHex();
}

bool LocalServer::start() {
    if (m_running) return true;
    const QString& folder = m_options.dataFolder;
    if (!QDir().mkpath(folder) ||
        !QFile::setPermissions(folder, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner))
        return fail("The local server can't use the folder " + folder + '.');

    auto running = std::make_unique<Running>(m_options);
    const quint16 port = running->http.start(m_options.port);
    if (port == 0) return fail(QString("The local server can't listen on port %1.").arg(m_options.port));
    m_options.port = port;
    m_running = std::move(running);
    return true;
}

void LocalServer::stop() {
    m_running.reset();
}

bool LocalServer::fail(const QString& reason) {
    m_error = reason;
    logError(reason);
    return false;
}

QUrl LocalServer::getUrl() const {
    return QUrl(QString("http://127.0.0.1:%1").arg(m_options.port));
}

QStringList LocalServer::getMissingResources() const {
    QStringList missing;
    for (const char* resource : {Site::CATALOG_INDEX, "pages", "schemas"})
        if (const QString path = QDir(m_options.resourceFolder).filePath(resource); !QFile::exists(path))
            missing.append(path);
    return missing;
}

} // namespace Brenlix::SERVER
