#include "rozozodozeri/transport/DownloadQueue.h"

#include "globals/errorcodes/PECScopedPusher.h"
#include "rozozodozeri/transport/waitFor.h"

#include <QNetworkReply>
#include <utility>

namespace Brenlix::ROZOZODOZERI {

void DownloadQueue::order(Download::Order order) {
    if (!find(order.type, order.id)) new Download(std::move(order));
}

Download* DownloadQueue::find(E_DownloadType type, const QString& id) const {
    for (const QList<Download*>* list : {&m_running, &m_waiting})
        for (Download* download : *list)
            if (download->getType() == type && download->getId() == id) return download;
    return nullptr;
}

void DownloadQueue::setProgressStep(E_DownloadType type, const QString& id, ProgressStep* step) const {
    if (Download* download = find(type, id)) download->setProgressStep(step);
}

bool DownloadQueue::wait(E_DownloadType type, const QString& id) {
    Download* download = find(type, id);
    if (!download) return true;
    if (m_waiting.removeOne(download)) m_waiting.prepend(download);

    const PECScopedPusher step(E_PEC_WAIT_FOR_DOWNLOAD);
    bool arrived = false;
    const QObject listener;
    connect(download, &Download::fileFinished, &listener, [&arrived] { arrived = true; });
    waitFor(download);
    return arrived;
}

void DownloadQueue::abortAll() {
    for (QList<Download*>* list : {&m_waiting, &m_running})
        while (!list->isEmpty())
            list->first()->abort();
}

void DownloadQueue::add(Download* download) {
    download->setParent(this);
    (download->getReply() ? m_running : m_waiting).append(download);
    startNext();
}

void DownloadQueue::remove(Download* download) {
    m_waiting.removeOne(download);
    if (!m_running.removeOne(download)) return;

    if (download->getError().isServerDead()) abortUnanswered(download->m_order.url);
    startNext();
}

/// They would run into the same time-out, four at a time, and each would be reported.
void DownloadQueue::abortUnanswered(const QUrl& deadHost) {
    for (Download* download : m_waiting + m_running) {
        const QNetworkReply* reply = download->getReply();
        const bool answered = reply && reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).isValid();
        if (!answered && download->m_order.url.authority() == deadHost.authority()) download->abort();
    }
}

void DownloadQueue::startNext() {
    while (m_running.size() < MAX_RUNNING && !m_waiting.isEmpty()) {
        m_running.append(m_waiting.takeFirst());
        m_running.last()->start();
    }
}

} // namespace Brenlix::ROZOZODOZERI
