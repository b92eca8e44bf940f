#include "rozozodozeri/Download.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/files/WholeFile.h"
#include "globals/logging/logging.h"
#include "globals/progress/ProgressStep.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/transport/DownloadQueue.h"
#include "rozozodozeri/transport/Request.h"
#include "rozozodozeri/transport/TimeLimits.h"
#include "rozozodozeri/transport/Transfer.h"

#include <QFile>
#include <QNetworkAccessManager>
#include <QNetworkReply>

namespace Brenlix::ROZOZODOZERI {

Download::Download(E_DownloadType type, const QString& id, const QString& name, QNetworkReply* reply,
                   ProgressStep* step)
    : m_order{type, id, reply->url(), id, {}, {}}, m_name(name.isEmpty() ? id : name), m_step(step) {
    adopt(reply);
    ConnectionManager::getInstance()->getDownloads()->add(this);
    receive();
}

Download::Download(Order order) : m_order(std::move(order)), m_name(m_order.url.path()) {
    ConnectionManager::getInstance()->getDownloads()->add(this);
}

Download::~Download() = default;

QNetworkReply* Download::getReply() const {
    return m_transfer ? m_transfer->getReply() : nullptr;
}

void Download::setProgressStep(ProgressStep* step) {
    m_step = step;
}

void Download::abort() {
    if (m_transfer) return m_transfer->abort();
    finish({ConnectionError::E_CE_ABORTED, "It had not begun."});
}

void Download::start() {
    adopt(ConnectionManager::getInstance()->getNetworkAccessManager()->get(Request::prepare(m_order.url)));
    receive();
}

void Download::adopt(QNetworkReply* reply) {
    m_transfer = new Transfer(reply, this, [this](const QByteArray& data) { return write(data); });
    connect(m_transfer, &Transfer::finished, this, [this] { finish(complete()); });
    connect(reply, &QNetworkReply::downloadProgress, this, [this](qint64 received, qint64 total) {
        if (m_step) m_step->handleProgressState(received, total);
    });
}

void Download::receive() {
    // A file that can't be opened fails at the first byte, like one whose disk is full.
    m_file = std::make_unique<WholeFile>(m_order.fileName);
    m_file->open(QIODevice::WriteOnly);
    m_transfer->start(timeLimits().total);
}

bool Download::write(const QByteArray& data) {
    if (!m_order.sha256.isEmpty()) m_hash.addData(data);
    return m_file->isOpen() && m_file->write(data) == data.size();
}

ConnectionError Download::complete() {
    if (m_transfer->getError()) return m_transfer->getError();

    const PECScopedPusher step(E_PEC_PROCESS_DOWNLOAD);
    if (!m_order.sha256.isEmpty() && m_hash.result().toHex() != m_order.sha256)
        return {ConnectionError::E_CE_BAD_REPLY, "The check sum is wrong."};
    if (!m_file->isOpen() || !m_file->commit()) return ConnectionError::writeFailure();
    if (!m_order.install) return {};

    const ConnectionError error = m_order.install(m_order.fileName);
    QFile::remove(m_order.fileName);
    return error;
}

void Download::finish(const ConnectionError& error) {
    if (!m_running) return;
    m_running = false;
    m_error = error;
    m_file.reset(); // with what it had written, unless that was committed

    if (error.getKind() == ConnectionError::E_CE_ABORTED)
        logStatus("The download of " + m_name.toStdString() + " was aborted.");
    else if (error.getKind() == ConnectionError::E_CE_DISK)
        logError(error.getDetail());
    else if (error)
        logError("The download of " + m_name + " has failed: " + error.getDetail());

    ConnectionManager* connection = ConnectionManager::getInstance();
    connection->getDownloads()->remove(this);
    if (!error) Q_EMIT fileFinished(m_order.fileName);
    Q_EMIT finished();
    connection->reportError(error);
    deleteLater();
}

} // namespace Brenlix::ROZOZODOZERI
