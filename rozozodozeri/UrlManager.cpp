#include "rozozodozeri/UrlManager.h"

#include "globals/filenames.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/sharedSettings.h"
#include "rozozodozeri/transport/protocol.h"

#include <QUrlQuery>

namespace Brenlix::ROZOZODOZERI {

namespace {

struct Endpoint {
    UrlManager::E_UrlType type;
    const char* name; ///< below "/cl/"
};

constexpr Endpoint ENDPOINTS[] = {
    {UrlManager::E_UT_HANDSHAKE, "handshake"},
    {UrlManager::E_UT_LOGIN, "login"},
    {UrlManager::E_UT_LOGOUT, "logout"},
    {UrlManager::E_UT_UNITS, "units"},
    {UrlManager::E_UT_HARDWARE, "hardware"},
    {UrlManager::E_UT_MODEL, "model"},
    {UrlManager::E_UT_MATERIAL, "material"},
    {UrlManager::E_UT_THEMES, "themes"},
    {UrlManager::E_UT_SCHEMA, "schema"},
    {UrlManager::E_UT_PROJECT, "project"},
    {UrlManager::E_UT_SHOWROOM, "showroom"},
    {UrlManager::E_UT_REPORT, "report"},
    {UrlManager::E_UT_MODEL_PAGE, "model_show_short"},
    {UrlManager::E_UT_MATERIAL_PAGE, "material_show_short"},
    {UrlManager::E_UT_MODEL_CATALOG, "models"},
    {UrlManager::E_UT_MATERIAL_CATALOG, "materials"},
    {UrlManager::E_UT_PROJECT_LIST, "projects"},
    {UrlManager::E_UT_HELP, "help"},
    {UrlManager::E_UT_FEEDBACK, "feedback"},
    {UrlManager::E_UT_PROFILE, "profile"},
};

constexpr char WAREHOUSE_MODEL[] = "mid";

QString pathOf(UrlManager::E_UrlType type) {
    if (type == UrlManager::E_UT_PORTAL) return '/' + ConfigManager::getInstance()->getPrefferedLang() + '/';
    for (const Endpoint& endpoint : ENDPOINTS)
        if (endpoint.type == type) return QString("/cl/") + endpoint.name;
    return {};
}

QString setting(const char* key) {
    return ConfigManager::getInstance()->getSetting(SERVER_SETTINGS, key).toString().trimmed();
}

QUrl warehouse() {
    return QUrl(setting("warehouse_url"));
}

bool haveSameOrigin(const QUrl& first, const QUrl& second) {
    const QString scheme = first.scheme();
    if ((scheme != "http" && scheme != "https") || first.host().isEmpty()) return false;
    const int usualPort = scheme == "https" ? 443 : 80;
    return scheme == second.scheme() && first.host() == second.host() &&
           first.port(usualPort) == second.port(usualPort);
}

} // namespace

UrlManager* UrlManager::getInstance() {
    static UrlManager instance;
    return &instance;
}

UrlManager::UrlManager() {
    setServerUrl(QUrl(setting("url")));
}

bool UrlManager::isServerConfigured() {
    return !setting("url").isEmpty();
}

void UrlManager::setServerUrl(const QUrl& url) {
    m_server =
        url.adjusted(QUrl::RemoveUserInfo | QUrl::RemovePath | QUrl::RemoveQuery | QUrl::RemoveFragment);
    const QString customer = ConfigManager::getInstance()->getEnterpriseCustomer();
    if (!customer.isEmpty() && url.host().startsWith("www."))
        m_server.setHost(customer + '.' + url.host().section('.', 1));
}

QString UrlManager::getUrl(E_UrlType type) const {
    return m_server.toString() + pathOf(type);
}

QUrl UrlManager::getUrl(E_UrlType type, const QString& component) const {
    return QUrl(getUrl(type) + '/' + QUrl::toPercentEncoding(component));
}

bool UrlManager::isOnServer(const QUrl& url) const {
    return haveSameOrigin(m_server, url);
}

QString UrlManager::getComponent(E_UrlType type, const QUrl& url) const {
    const QString prefix = pathOf(type) + '/';
    if (!isOnServer(url) || !url.path().startsWith(prefix)) return {};
    const QString component = url.path().mid(prefix.size());
    return isPlainFileName(component) ? component : QString();
}

bool UrlManager::isOnWarehouse(const QUrl& url) const {
    return haveSameOrigin(warehouse(), url);
}

QString UrlManager::getWarehouseModelId(const QUrl& page) const {
    if (!isOnWarehouse(page) || page.path().compare(warehouse().path(), Qt::CaseInsensitive) != 0) return {};
    const QString id = QUrlQuery(page).queryItemValue(WAREHOUSE_MODEL, QUrl::FullyDecoded);
    return isPlainFileName(id) ? id : QString();
}

QUrl UrlManager::getWarehouseDownloadUrl(const QString& modelId) const {
    QUrl url = warehouse();
    if (url.isEmpty()) return {};
    url.setQuery(QString(WAREHOUSE_MODEL) + '=' + QUrl::toPercentEncoding(modelId) + "&format=kmz");
    return url;
}

} // namespace Brenlix::ROZOZODOZERI
