#include "app/JobQueue.h"

#include "app/BaseController.h"
#include "workbench/WorkSpace.h"

#include <QApplication>
#include <QScopedValueRollback>
#include <QThread>

namespace Brenlix {

namespace {

constexpr int RETRY_INTERVAL_MS = 100;

} // namespace

JobQueue* JobQueue::getInstance() {
    static JobQueue* const instance = new JobQueue;
    return instance;
}

JobQueue::JobQueue() : QObject(QCoreApplication::instance()) {
    m_retry.setInterval(RETRY_INTERVAL_MS);
    connect(&m_retry, &QTimer::timeout, this, &JobQueue::runJobs);
}

void JobQueue::add(std::function<void()> job) {
    m_jobs.push_back(std::move(job));
    m_retry.start();
    runJobs();
}

void JobQueue::setOpen(bool open) {
    m_isOpen = open;
}

bool JobQueue::isBusy() const {
    // An inner event loop is somebody's wait: for a download, an answer or the end of a drag.
    return !m_isOpen || m_isRunning || thread()->loopLevel() > 1 || QApplication::activeModalWidget();
}

void JobQueue::runJobs() {
    while (!m_jobs.empty()) {
        if (isBusy()) return;
        const QScopedValueRollback running(m_isRunning, true);
        BaseController::finishAllEditing();
        if (WORKBENCH::WorkSpace::getActiveWorkspace()->isLocked()) return;

        const std::function<void()> job = std::move(m_jobs.front());
        m_jobs.pop_front();
        job();
    }
    m_retry.stop();
}

} // namespace Brenlix
