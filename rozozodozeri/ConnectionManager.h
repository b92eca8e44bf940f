#pragma once

#include "rozozodozeri/Action.h"
#include "rozozodozeri/ConnectionError.h"

#include <QAuthenticator>
#include <QNetworkProxy>
#include <QObject>
#include <QUrl>
#include <vector>

class QNetworkAccessManager;
class QNetworkReply;

namespace Brenlix::ROZOZODOZERI {

class ApplicationStateHandler;
class CookieJar;
class CredentialStore;
class DownloadQueue;
class NetworkAccessManager;

enum E_AuthenticationType : int { E_AT_PROXY = 1, E_AT_PAGE = 2 };

/// The program's one connection to its server: every request and every web page goes through it.
///
/// Like all of this library it belongs to the GUI thread. It is a child of the application object.
class ConnectionManager : public QObject {
    Q_OBJECT

public:
    static ConnectionManager* getInstance();

    /// Turns to another server, such as the one that the program has started. Its password is never stored;
    /// without one the user is asked when the server wants it.
    void setServer(const QUrl& url, const QByteArray& password = {});

    /// Ends all transfers and waits, and saves the cookies. For the end of the program.
    void release();
    void clearCookies();

    ApplicationStateHandler* getStateHandler() const { return m_stateHandler; }
    CredentialStore* getCredentialStore() const { return m_credentials; }
    DownloadQueue* getDownloads() const { return m_downloads; }
    QNetworkAccessManager* getNetworkAccessManager() const;

    /// Whether the embedded browser may show it: what is on the server, and the empty page.
    static bool checkUrlDisplayIntern(const QUrl& url);
    static void openURLExtern(const QUrl& url); ///< only http, https and mailto

    /// Takes over a reply of one of the program's own content types that has come to a web page.
    void handleProgramContent(QNetworkReply* reply);

    void reportError(const ConnectionError& error); ///< signals it, unless it is an abort

Q_SIGNALS:
    /// To be answered before the slot returns, by filling `auth`; left as it is, the request fails. `key`
    /// is "host::port", `requesterId` is the same when one request asks again after a wrong password.
    void requireAuthentication(Brenlix::ROZOZODOZERI::E_AuthenticationType type, QString desc, QString key,
                               QAuthenticator* auth, size_t requesterId, QNetworkProxy proxy);

    /// For the user to see. Failed look-ups of metadata and of a project's owner are only logged.
    void connectionError(const Brenlix::ROZOZODOZERI::ConnectionError& error);

    /// What a web page asks for; emitted from the event loop, never from inside the page.
    void actionsReceived(const std::vector<Brenlix::ROZOZODOZERI::Action>& actions);

    void serverChanged();
    void released();

    /// While the user is asked for a password, no transfer runs out of time.
    void askingForPassword(bool asking);

private:
    ConnectionManager();

    void readProgramContent(const QString& type, const QByteArray& content);
    void askForPagePassword(QNetworkReply* reply, QAuthenticator* auth);
    void askForProxyPassword(const QNetworkProxy& proxy, QAuthenticator* auth);
    void ask(E_AuthenticationType type, const QString& description, const QString& key, QAuthenticator* auth,
             const void* requester, const QNetworkProxy& proxy);

    // Children. The downloads go first, while their replies are still there.
    DownloadQueue* const m_downloads;
    NetworkAccessManager* const m_network;
    CookieJar* const m_cookies;
    CredentialStore* const m_credentials;
    ApplicationStateHandler* const m_stateHandler;
    bool m_passwordIsGiven = false; ///< by `setServer`: the user doesn't know it
};

} // namespace Brenlix::ROZOZODOZERI
