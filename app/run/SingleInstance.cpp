#include "app/run/SingleInstance.h"

#include <QDeadlineTimer>
#include <QLocalSocket>
#include <QStandardPaths>
#include <QThread>

namespace Brenlix {

namespace {

constexpr int PATIENCE_MS = 5000; ///< for a first one that is just starting or ending
constexpr int PAUSE_MS = 50;
constexpr int ANSWER_LIMIT_MS = 15000; ///< it may be busy, as when it opens a large project
constexpr qint64 LONGEST_MESSAGE = 64 * 1024;
constexpr const char* END_OF_MESSAGE = "\n\n";

} // namespace

SingleInstance::SingleInstance()
    : m_socketPath(QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation) + "/brenlix"),
      m_lock(m_socketPath + ".lock") {
    m_lock.setStaleLockTime(0); // however long its holder has been running
    connect(&m_server, &QLocalServer::newConnection, this, &SingleInstance::acceptCallers);
}

SingleInstance::Role SingleInstance::claim(const CommandLine& commandLine) {
    for (int pauses = 0; pauses < PATIENCE_MS / PAUSE_MS; ++pauses, QThread::msleep(PAUSE_MS)) {
        const bool hasLock = m_lock.tryLock();
        if (const auto role = hasLock ? std::nullopt : handOver(commandLine)) return *role;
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
    stopListening();
    m_lock.unlock();
}

void SingleInstance::listen() {
    QLocalServer::removeServer(m_socketPath); // of a run that was killed
    if (!m_server.listen(m_socketPath))
        qWarning("Later starts can't reach this one: %s", qPrintable(m_server.errorString()));
}

std::optional<SingleInstance::Role> SingleInstance::handOver(const CommandLine& commandLine) const {
    QLocalSocket socket;
    socket.connectToServer(m_socketPath);
    if (!socket.waitForConnected(PATIENCE_MS)) return std::nullopt;
    socket.write(commandLine.actionWords().join('\n').toUtf8() + END_OF_MESSAGE);
    if (socket.waitForReadyRead(ANSWER_LIMIT_MS)) return HANDED_OVER;
    if (socket.state() == QLocalSocket::ConnectedState) return UNREACHABLE;
    return std::nullopt; // it has ended meanwhile
}

void SingleInstance::acceptCallers() {
    while (QLocalSocket* const caller = m_server.nextPendingConnection()) {
        caller->setReadBufferSize(LONGEST_MESSAGE);
        connect(caller, &QLocalSocket::readyRead, this, [caller] {
            if (!caller->peek(LONGEST_MESSAGE).endsWith(END_OF_MESSAGE)) return;
            caller->write("\n"); // any answer will do, and the caller leaves
            caller->flush();
        });
        connect(caller, &QLocalSocket::disconnected, this, [this, caller] {
            const QStringList words = QString::fromUtf8(caller->readAll()).split('\n', Qt::SkipEmptyParts);
            caller->deleteLater();
            if (const auto commandLine = CommandLine::parse(words)) Q_EMIT startedAgain(commandLine->actions);
        });
    }
}

} // namespace Brenlix
