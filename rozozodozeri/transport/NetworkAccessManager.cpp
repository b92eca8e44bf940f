#include "rozozodozeri/transport/NetworkAccessManager.h"

#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"
#include "rozozodozeri/UrlManager.h"

#include <QHostAddress>

namespace Brenlix::ROZOZODOZERI {

namespace {

/// Qt answers a scheme that it doesn't know with a reply that has failed.
QNetworkRequest doomedRequest() {
    return QNetworkRequest(QUrl("refused:"));
}

} // namespace

bool NetworkAccessManager::isConfidential(const QUrl& url) {
    return url.scheme() == "https" || url.host() == "localhost" || QHostAddress(url.host()).isLoopback();
}

void NetworkAccessManager::setLogin(const QString& user, const QString& password) {
    m_authorization = "Basic " + QString(user + ':' + password).toUtf8().toBase64();
}

void NetworkAccessManager::forgetLogin() {
    m_authorization.clear();
    clearAccessCache();
}

QNetworkReply* NetworkAccessManager::createRequest(Operation operation, const QNetworkRequest& original,
                                                   QIODevice* body) {
    const QUrl url = original.url();
    const UrlManager* urls = UrlManager::getInstance();
    QNetworkRequest request = original;
    // Left to itself, Qt would inflate a reply to any size.
    request.setRawHeader("Accept-Encoding", "identity");

    if (urls->isOnServer(url)) {
        request.setRawHeader("Accept-Language", ConfigManager::getInstance()->getPrefferedLang().toLatin1());
        if (!m_authorization.isEmpty() && isConfidential(url))
            request.setRawHeader("Authorization", m_authorization);
    } else if (operation == GetOperation && urls->isOnWarehouse(url)) {
        request.setAttribute(QNetworkRequest::CookieLoadControlAttribute, QNetworkRequest::Manual);
        request.setAttribute(QNetworkRequest::CookieSaveControlAttribute, QNetworkRequest::Manual);
    } else if (url.scheme() != "data") {
        logWarning("Refused a request to the foreign address " + url.toDisplayString(QUrl::RemoveQuery) +
                   '.');
        return QNetworkAccessManager::createRequest(GetOperation, doomedRequest());
    }
    return QNetworkAccessManager::createRequest(operation, request, body);
}

QNetworkReply* OfflineAccessManager::createRequest(Operation, const QNetworkRequest&, QIODevice*) {
    // A validator goes on after a schema that is not found, but takes an unknown scheme for a broken schema.
    return QNetworkAccessManager::createRequest(GetOperation, QNetworkRequest(QUrl("qrc:/absent")));
}

} // namespace Brenlix::ROZOZODOZERI
