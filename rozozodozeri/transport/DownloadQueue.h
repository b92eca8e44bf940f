#pragma once

#include "rozozodozeri/Download.h"

#include <QList>

namespace Brenlix::ROZOZODOZERI {

/// Owns the downloads and lets a few of them run at a time. Qt keeps six connections to a host and holds
/// further requests back: the rest stay free for metadata and pages.
class DownloadQueue : public QObject {
public:
    static constexpr int MAX_RUNNING = 4;

    using QObject::QObject;

    void order(Download::Order order); ///< unless the same is on its way

    /// The one that runs or waits for its turn; null when there is none.
    Download* find(E_DownloadType type, const QString& id) const;
    void setProgressStep(E_DownloadType type, const QString& id, ProgressStep* step) const;

    /// It goes ahead of those that wait. False when it has failed, true at once when there is none.
    bool wait(E_DownloadType type, const QString& id);

    void abortAll();

private:
    friend class Download;

    void add(Download* download);
    void remove(Download* download); ///< when it has ended
    void abortUnanswered(const QUrl& deadHost);
    void startNext();

    QList<Download*> m_running;
    QList<Download*> m_waiting;
};

} // namespace Brenlix::ROZOZODOZERI
