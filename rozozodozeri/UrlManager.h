#pragma once

#include <QString>
#include <QUrl>

namespace Brenlix::ROZOZODOZERI {

/// The table of the server's addresses, and the address of the outside model warehouse.
///
/// The server is the one of the setting "Server_Config"/"url" until `ConnectionManager::setServer` names
/// another.
class UrlManager {
public:
    /// "+ x": takes x as a further component of its path.
    enum E_UrlType : int {
        E_UT_HANDSHAKE = 1,
        E_UT_LOGIN = 2,
        E_UT_LOGOUT = 3,
        E_UT_UNITS = 4,
        E_UT_HARDWARE = 5,
        E_UT_MODEL = 6,    ///< + catalog id: the metadata, and what a catalog page lets the user drag
        E_UT_MATERIAL = 7, ///< + catalog id: likewise
        E_UT_THEMES = 8,
        E_UT_SCHEMA = 9,    ///< + file name
        E_UT_PROJECT = 10,  ///< + project id
        E_UT_SHOWROOM = 11, ///< + project id
        E_UT_REPORT = 12,   ///< + kind

        // Pages
        E_UT_MODEL_PAGE = 20,    ///< + catalog id: the information on a model
        E_UT_MATERIAL_PAGE = 21, ///< + catalog id
        E_UT_MODEL_CATALOG = 22,
        E_UT_MATERIAL_CATALOG = 23,
        E_UT_PROJECT_LIST = 24,
        E_UT_PORTAL = 26, ///< in the user's language
        E_UT_HELP = 32,   ///< all of it; + the number of a working mode: that mode's, for a narrow dock
        E_UT_FEEDBACK = 35,
        E_UT_PROFILE = 37
    };

    static UrlManager* getInstance();

    /// Whether the settings name a server. If not, the program has to start its own.
    static bool isServerConfigured();

    QString getUrl(E_UrlType type) const;
    QUrl getUrl(E_UrlType type, const QString& component) const;

    QUrl getServerUrl() const { return m_server; } ///< scheme, host and port; empty while there is none
    bool isOnServer(const QUrl& url) const;

    /// The component that follows the address of `type` in `url`; empty for every other address.
    QString getComponent(E_UrlType type, const QUrl& url) const;

    // The warehouse: "Server_Config"/"warehouse_url" is the address of its model pages, which name their
    // model by the query item "mid". Without that setting no address is the warehouse's.

    bool isOnWarehouse(const QUrl& url) const;
    QString getWarehouseModelId(const QUrl& page) const; ///< a plain file name; empty for any other page
    QUrl getWarehouseDownloadUrl(const QString& modelId) const;

private:
    friend class ConnectionManager;

    UrlManager();
    void setServerUrl(const QUrl& url);

    QUrl m_server;
};

} // namespace Brenlix::ROZOZODOZERI
