#include "rozozodozeri/transport/Request.h"

#include "globals/files/parseXml.h"
#include "globals/logging/logging.h"
#include "globals/progress/ProgressStep.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/transport/TimeLimits.h"
#include "rozozodozeri/transport/Transfer.h"
#include "rozozodozeri/transport/waitFor.h"

#include <QDeadlineTimer>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QScopedValueRollback>
#include <QUuid>

namespace Brenlix::ROZOZODOZERI {

namespace {

QDeadlineTimer deadUntil; ///< so that hundreds of look-ups cost one time-out
bool waitingBriefly = false;

} // namespace

Request::Request(Method method, const QUrl& url, Manner manner)
    : m_method(method), m_url(url), m_manner(manner),
      m_timeLimit(manner == BRIEF ? timeLimits().brief : timeLimits().total) {}

QNetworkRequest Request::prepare(const QUrl& url) {
    QNetworkRequest request(url);
    // The password would follow a redirect to anywhere.
    request.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::SameOriginRedirectPolicy);
    return request;
}

bool Request::isWaitingBriefly() {
    return waitingBriefly;
}

bool Request::isServerDead() {
    return !deadUntil.hasExpired();
}

void Request::forgetDeadServer() {
    deadUntil = {};
}

void Request::addField(const QByteArray& name, const QByteArray& value) {
    if (m_boundary.isEmpty()) m_boundary = QUuid::createUuid().toByteArray(QUuid::Id128);
    m_form += "--" + m_boundary + "\r\nContent-Disposition: form-data; name=\"" + name + "\"\r\n\r\n";
    m_form.append(value).append("\r\n");
}

bool Request::send() {
    if (!fetch(RESPONSE_TYPE)) return false;
    if (parseXml(m_body, false, m_response) && getResponse().tagName() == "Response") return true;
    return reject("The reply is no response.");
}

bool Request::fetch(const char* contentType) {
    if (m_manner == BRIEF && isServerDead()) {
        m_error = {ConnectionError::E_CE_UNREACHABLE, "The server did not answer a moment ago."};
        return false;
    }
    const ConnectionError error = exchange(contentType);
    if (error.isServerDead()) deadUntil.setRemainingTime(timeLimits().memory);
    if (error) return fail(error);
    forgetDeadServer();
    return true;
}

bool Request::reject(const QString& reason) {
    return fail({ConnectionError::E_CE_BAD_REPLY, reason});
}

ConnectionError Request::exchange(const char* contentType) {
    QNetworkRequest request = prepare(m_url);
    if (!m_form.isEmpty()) m_form += "--" + m_boundary + "--\r\n";
    // The server would refuse it before it is sent, which arrives here as a broken connection.
    if (m_form.size() > MAX_BODY_SIZE) return {ConnectionError::E_CE_TOO_LARGE, "The request is too large."};
    if (m_method != GET)
        request.setRawHeader("Content-Type",
                             m_form.isEmpty() ? "text/plain" : "multipart/form-data; boundary=" + m_boundary);

    QNetworkAccessManager* network = ConnectionManager::getInstance()->getNetworkAccessManager();
    QNetworkReply* reply = m_method == GET    ? network->get(request)
                           : m_method == POST ? network->post(request, m_form)
                                              : network->put(request, m_form);
    if (m_step)
        QObject::connect(reply,
                         m_method == GET ? &QNetworkReply::downloadProgress : &QNetworkReply::uploadProgress,
                         m_step, &ProgressStep::handleProgressState);

    Transfer transfer(reply);
    transfer.start(m_timeLimit);
    const QScopedValueRollback briefly(waitingBriefly, waitingBriefly || m_manner == BRIEF);
    waitFor(&transfer, waitingBriefly);

    if (transfer.getError()) return transfer.getError();
    if (Transfer::getContentType(*reply) != contentType)
        return {ConnectionError::E_CE_BAD_REPLY, "The reply has the wrong type."};
    m_body = transfer.getBody();
    return {};
}

bool Request::fail(const ConnectionError& error) {
    m_error = error;
    const QString line = "The request " + m_url.path() + " has failed: " + error.getDetail();
    error.getKind() == ConnectionError::E_CE_ABORTED ? logStatus(line.toStdString()) : logError(line);
    if (m_manner == NORMAL) ConnectionManager::getInstance()->reportError(error);
    return false;
}

} // namespace Brenlix::ROZOZODOZERI
