#include "app/run/SingleInstance.h"

#include <QDeadlineTimer>
#include <QLocalSocket>
#include <QStandardPaths>
#include <QThread>

namespace Brenlix {

namespace {

constexpr int PATIENCE_MS = 5000; ///< for a first one that is just starting or ending
constexpr int PAUSE_MS = 50;
constexpr qint64 LONGEST_MESSAGE = 64 * 1024;

} // namespace

SingleInstance::SingleInstance()
    : m_socketPath(QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation) + "/brenlix"),
      m_lock(m_socketPath + ".lock") {
    m_lock.setStaleLockTime(0); // however long its holder has been running
    connect(&m_server, &QLocalServer::newConnection, this, &SingleInstance::acceptCallers);
}

SingleInstance::Role SingleInstance::claim(const CommandLine& commandLine) {
    for (const QDeadlineTimer deadline(PATIENCE_MS); !deadline.hasExpired(); QThread::msleep(PAUSE_MS)) {
        const bool hasLock = m_lock.tryLock();
        if (!hasLock && handOver(commandLine)) return HANDED_OVER;
        // A lock that can't be written, as on a full disk, is no sign of another run.
        if (hasLock || m_lock.error() != QLockFile::LockFailedError) {
            listen();
            return FIRST;
        }
    }
    // Qt needs room on the disk to take over the lock of a killed run. That of a living one can't be removed.
    return m_lock.removeStaleLockFile() ? claim(commandLine) : UNREACHABLE;
}

void SingleInstance::release() {
    m_server.close();
    m_lock.unlock();
}

void SingleInstance::listen() {
    QLocalServer::removeServer(m_socketPath); // of a run that was killed
    if (!m_server.listen(m_socketPath))
        qWarning("Later starts can't reach this one: %s", qPrintable(m_server.errorString()));
}

bool SingleInstance::handOver(const CommandLine& commandLine) const {
    QLocalSocket socket;
    socket.connectToServer(m_socketPath, QIODevice::WriteOnly);
    if (!socket.waitForConnected(PATIENCE_MS)) return false;
    socket.write(commandLine.actionWords().join('\n').toUtf8() + '\n');
    return socket.waitForBytesWritten(PATIENCE_MS);
}

void SingleInstance::acceptCallers() {
    while (QLocalSocket* const caller = m_server.nextPendingConnection()) {
        caller->setReadBufferSize(LONGEST_MESSAGE);
        connect(caller, &QLocalSocket::disconnected, this, [this, caller] {
            const QStringList words = QString::fromUtf8(caller->readAll()).split('\n', Qt::SkipEmptyParts);
            caller->deleteLater();
            if (const auto commandLine = CommandLine::parse(words)) Q_EMIT startedAgain(commandLine->actions);
        });
    }
}

} // namespace Brenlix
