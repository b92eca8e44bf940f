#include "rozozodozeri/transport/Transfer.h"

#include "globals/files/parseXml.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/transport/TimeLimits.h"
#include "rozozodozeri/transport/protocol.h"

#include <QDomDocument>
#include <QNetworkReply>

namespace Brenlix::ROZOZODOZERI {

namespace {

enum Status {
    OK = 200,
    UNAUTHORIZED = 401,
    FORBIDDEN = 403,
    NOT_FOUND = 404,
    PROXY_LOGIN = 407,
    TOO_LARGE = 413,
    NOT_STORED = 507
};

constexpr int MAX_REFUSAL_SIZE = 4096; ///< bytes that are read of a reply that reports a failure

qint64 declaredLength(const QNetworkReply& reply) {
    bool given = false;
    const qint64 length = reply.header(QNetworkRequest::ContentLengthHeader).toLongLong(&given);
    return given ? length : -1;
}

ConnectionError::E_Kind kindOfStatus(int status) {
    switch (status) {
    case UNAUTHORIZED:
    case FORBIDDEN:
    case PROXY_LOGIN:
        return ConnectionError::E_CE_DENIED;
    case NOT_FOUND:
        return ConnectionError::E_CE_NOT_FOUND;
    case TOO_LARGE:
        return ConnectionError::E_CE_TOO_LARGE;
    case NOT_STORED:
        return ConnectionError::E_CE_DISK;
    default:
        return ConnectionError::E_CE_SERVER;
    }
}

/// For the failures that lie before or beside any status.
ConnectionError::E_Kind kindOfFailure(QNetworkReply::NetworkError error) {
    switch (error) {
    case QNetworkReply::OperationCanceledError:
        return ConnectionError::E_CE_ABORTED;
    case QNetworkReply::SslHandshakeFailedError:
    case QNetworkReply::InsecureRedirectError:
    case QNetworkReply::ProtocolUnknownError:
        return ConnectionError::E_CE_INSECURE;
    case QNetworkReply::AuthenticationRequiredError:
    case QNetworkReply::ProxyAuthenticationRequiredError:
        return ConnectionError::E_CE_DENIED;
    default:
        return ConnectionError::E_CE_UNREACHABLE;
    }
}

} // namespace

Transfer::Transfer(QNetworkReply* reply, QObject* parent, Sink sink)
    : QObject(parent), m_reply(reply), m_sink(std::move(sink)) {
    // A reply can't outlive its manager, and web pages hand theirs over without a parent.
    reply->setParent(reply->manager());
}

Transfer::~Transfer() {
    if (m_reply) m_reply->disconnect(this);
    delete m_reply;
}

QString Transfer::getContentType(const QNetworkReply& reply) {
    return reply.header(QNetworkRequest::ContentTypeHeader).toString().section(';', 0, 0).trimmed().toLower();
}

QNetworkReply* Transfer::getReply() const {
    return m_reply;
}

void Transfer::start(int timeLimit) {
    if (m_reply->isFinished()) return handleEnd();

    m_silence.setInterval(timeLimits().silence);
    m_deadline.setInterval(timeLimit);
    connect(&m_silence, &QTimer::timeout, this, [this] {
        finish({ConnectionError::E_CE_TIMEOUT, "The server is silent."});
    });
    connect(&m_deadline, &QTimer::timeout, this, [this] {
        finish({ConnectionError::E_CE_TIMEOUT, "The server takes too long."});
    });
    runClocks(true);

    const ConnectionManager* connection = ConnectionManager::getInstance();
    connect(connection, &ConnectionManager::askingForPassword, this,
            [this](bool asking) { runClocks(!asking); });
    connect(connection, &ConnectionManager::released, this, &Transfer::abort);

    const auto heard = [this] {
        if (m_silence.isActive()) m_silence.start();
    };
    connect(m_reply, &QNetworkReply::uploadProgress, this, heard);
    connect(m_reply, &QNetworkReply::metaDataChanged, this, heard);
    connect(m_reply, &QNetworkReply::readyRead, this, heard);
    connect(m_reply, &QNetworkReply::readyRead, this, &Transfer::read);
    connect(m_reply, &QNetworkReply::finished, this, &Transfer::handleEnd);
    read();
}

void Transfer::abort() {
    finish({ConnectionError::E_CE_ABORTED, "The transfer was aborted."});
}

void Transfer::runClocks(bool run) {
    for (QTimer* clock : {&m_silence, &m_deadline})
        run&& m_running ? clock->start() : clock->stop();
}

int Transfer::status() const {
    return m_reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
}

void Transfer::read() {
    if (!m_reply->isOpen() || m_reply->bytesAvailable() == 0) return;
    if (status() != OK) {
        m_body += m_reply->read(MAX_REFUSAL_SIZE - m_body.size());
        if (m_body.size() == MAX_REFUSAL_SIZE) finish(refusal());
        return;
    }
    if (const ConnectionError error = checkHead()) return finish(error);

    const QByteArray data = m_reply->readAll();
    m_received += data.size();
    if (m_received > declaredLength(*m_reply))
        return finish({ConnectionError::E_CE_BAD_REPLY, "The reply is longer than it says."});
    if (!m_sink)
        m_body += data;
    else if (!m_sink(data))
        finish(ConnectionError::writeFailure());
}

void Transfer::handleEnd() {
    read();
    if (!m_running) return;

    const ConnectionError::E_Kind failure = kindOfFailure(m_reply->error());
    if (status() == 0 || failure != ConnectionError::E_CE_UNREACHABLE)
        return finish({failure, m_reply->errorString()});
    if (status() != OK) return finish(refusal());
    if (const ConnectionError error = checkHead()) return finish(error);
    if (m_received != declaredLength(*m_reply))
        return finish({ConnectionError::E_CE_BAD_REPLY, "The reply was cut off."});
    finish({});
}

ConnectionError Transfer::checkHead() const {
    // Without a length, a reply that was cut off looks like a complete one.
    const qint64 length = declaredLength(*m_reply);
    if (length < 0) return {ConnectionError::E_CE_BAD_REPLY, "The reply has no length."};
    if (length > MAX_BODY_SIZE) return {ConnectionError::E_CE_TOO_LARGE, "The reply is too large."};
    const QByteArray encoding = m_reply->rawHeader("Content-Encoding");
    if (!encoding.isEmpty() && encoding != "identity")
        return {ConnectionError::E_CE_BAD_REPLY, "The reply is compressed."};
    return {};
}

ConnectionError Transfer::refusal() const {
    QDomDocument response;
    parseXml(m_body, false, response);
    const QString reason = response.documentElement().firstChildElement("Error").text().simplified();
    return {kindOfStatus(status()), QString("Status %1. %2").arg(status()).arg(reason).trimmed()};
}

void Transfer::finish(const ConnectionError& error) {
    if (!m_running) return;
    m_running = false;
    m_error = error;
    runClocks(false);
    if (error) m_body.clear();
    m_reply->disconnect(this);
    if (!m_reply->isFinished()) m_reply->abort();
    Q_EMIT finished();
}

} // namespace Brenlix::ROZOZODOZERI
