#include "rozozodozeri/ConnectionManager.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/files/parseXml.h"
#include "globals/logging/logging.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/CredentialStore.h"
#include "rozozodozeri/UrlManager.h"
#include "rozozodozeri/transport/CookieJar.h"
#include "rozozodozeri/transport/DownloadQueue.h"
#include "rozozodozeri/transport/NetworkAccessManager.h"
#include "rozozodozeri/transport/Request.h"
#include "rozozodozeri/transport/TimeLimits.h"
#include "rozozodozeri/transport/Transfer.h"

#include <QCoreApplication>
#include <QDesktopServices>
#include <QNetworkReply>
#include <QTimer>

namespace Brenlix::ROZOZODOZERI {

namespace {

QString keyOf(const QString& host, int port) {
    return host + "::" + QString::number(port);
}

} // namespace

ConnectionManager* ConnectionManager::getInstance() {
    static QPointer<ConnectionManager> instance;
    if (!instance) instance = new ConnectionManager;
    return instance;
}

ConnectionManager::ConnectionManager()
    : QObject(QCoreApplication::instance()), m_downloads(new DownloadQueue(this)),
      m_network(new NetworkAccessManager(this)), m_cookies(new CookieJar),
      m_credentials(new CredentialStore(this)), m_stateHandler(new ApplicationStateHandler(this)) {
    m_network->setCookieJar(m_cookies);
    connect(m_network, &QNetworkAccessManager::authenticationRequired, this,
            &ConnectionManager::askForPagePassword);
    connect(m_network, &QNetworkAccessManager::proxyAuthenticationRequired, this,
            &ConnectionManager::askForProxyPassword);
}

void ConnectionManager::setServer(const QUrl& url, const QByteArray& password) {
    m_downloads->abortAll();
    UrlManager::getInstance()->setServerUrl(url);
    m_network->forgetLogin();
    m_passwordIsGiven = !password.isEmpty();
    if (m_passwordIsGiven) m_network->setLogin("brenlix", QString::fromUtf8(password));
    Request::forgetDeadServer();
    Q_EMIT serverChanged();
}

void ConnectionManager::release() {
    m_downloads->abortAll();
    Q_EMIT released();
    m_cookies->save();
}

void ConnectionManager::clearCookies() {
    m_cookies->clear();
}

QNetworkAccessManager* ConnectionManager::getNetworkAccessManager() const {
    return m_network;
}

bool ConnectionManager::checkUrlDisplayIntern(const QUrl& url) {
    return url.isEmpty() || url == QUrl("about:blank") || UrlManager::getInstance()->isOnServer(url);
}

void ConnectionManager::openURLExtern(const QUrl& url) {
    const PECScopedPusher step(E_PEC_HANDLE_URL);
    // Any other scheme would let a page start a program of its choice.
    if (!QStringList{"http", "https", "mailto"}.contains(url.scheme()))
        return logWarning("Refused to open an address of the scheme \"" + url.scheme() + "\".");
    if (!QDesktopServices::openUrl(url)) logWarning("Could not open the system's browser.");
}

void ConnectionManager::handleProgramContent(QNetworkReply* reply) {
    auto* transfer = new Transfer(reply, this);
    // Queued: whoever acts on it may close the very page that is delivering it.
    connect(
        transfer, &Transfer::finished, this,
        [this, transfer, type = Transfer::getContentType(*reply)] {
            const ConnectionError error = transfer->getError();
            const QByteArray content = transfer->getBody();
            delete transfer;
            if (!error) return readProgramContent(type, content);
            logError("The request of a page has failed: " + error.getDetail());
            reportError(error);
        },
        Qt::QueuedConnection);
    transfer->start(timeLimits().total);
}

void ConnectionManager::readProgramContent(const QString& type, const QByteArray& content) {
    if (type == ACTION_TYPE) {
        const std::vector<Action> actions = Action::readScript(content);
        if (!actions.empty()) Q_EMIT actionsReceived(actions);
        return;
    }
    QDomDocument response;
    if (!parseXml(content, false, response)) return logError("The response to a page is invalid.");
    m_stateHandler->handleResponse(response.documentElement());
}

void ConnectionManager::reportError(const ConnectionError& error) {
    if (!error || error.getKind() == ConnectionError::E_CE_ABORTED) return;
    constexpr int MOMENT = 100; // milliseconds
    if (Request::isWaitingBriefly())
        return QTimer::singleShot(MOMENT, this, [this, error] { reportError(error); });
    Q_EMIT connectionError(error);
}

void ConnectionManager::askForPagePassword(QNetworkReply* reply, QAuthenticator* auth) {
    const QUrl url = reply->url();
    if (m_passwordIsGiven || !UrlManager::getInstance()->isOnServer(url)) return;
    if (!NetworkAccessManager::isConfidential(url))
        return logError("The server wants a password, which is only sent over https.");

    ask(E_AT_PAGE, tr("Diese Seite wird durch ein Passwort geschützt."),
        keyOf(url.host(), url.port(url.scheme() == "https" ? 443 : 80)), auth, reply, {});
    // From now on it is sent unasked: an upload that is refused at its head can't be resumed.
    if (!auth->user().isEmpty() || !auth->password().isEmpty())
        m_network->setLogin(auth->user(), auth->password());
}

void ConnectionManager::askForProxyPassword(const QNetworkProxy& proxy, QAuthenticator* auth) {
    ask(E_AT_PROXY, tr("Zugangsdaten für den Proxyserver benötigt"), keyOf(proxy.hostName(), proxy.port()),
        auth, m_network, proxy);
}

void ConnectionManager::ask(E_AuthenticationType type, const QString& description, const QString& key,
                            QAuthenticator* auth, const void* requester, const QNetworkProxy& proxy) {
    if (Request::isWaitingBriefly()) return;
    Q_EMIT askingForPassword(true);
    Q_EMIT requireAuthentication(type, description, key, auth, reinterpret_cast<size_t>(requester), proxy);
    Q_EMIT askingForPassword(false);
}

} // namespace Brenlix::ROZOZODOZERI
