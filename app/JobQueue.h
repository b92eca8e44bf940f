#pragma once

#include <QTimer>

#include <deque>
#include <functional>

namespace Brenlix {

/// Runs what needs the project for itself (new, load, save, photos, a change of mode, the end) one thing at a
/// time and in the order of the requests.
///
/// Jobs wait for the server and the user with the event loop running, so that requests can come at any time.
/// A job begins only when nothing else is under way, all editing is finished and the workspace's lock is
/// free.
class JobQueue : public QObject {
    Q_OBJECT

public:
    static JobQueue* getInstance();

    void add(std::function<void()> job); ///< runs it before it returns, if it can
    void setOpen(bool open);             ///< jobs wait while it is closed, as it is at first

    bool isBusy() const; ///< whether a job would have to wait for more than the lock

private:
    JobQueue();

    void runJobs();

    std::deque<std::function<void()>> m_jobs;
    QTimer m_retry;
    bool m_isOpen = false;
    bool m_isRunning = false;
};

} // namespace Brenlix
