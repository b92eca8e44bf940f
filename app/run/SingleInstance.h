#pragma once

#include "app/run/CommandLine.h"

#include <QLocalServer>
#include <QLockFile>

namespace Brenlix {

/// Sees to it that a user runs the program once: a later start hands its command line to the first one.
///
/// A lock file decides who is the first, and is void once its holder is dead. Only the holder touches the
/// socket.
class SingleInstance : public QObject {
    Q_OBJECT

public:
    enum Role {
        FIRST,
        HANDED_OVER,
        UNREACHABLE ///< the lock can't be had, and nobody answers
    };

    SingleInstance();
    ~SingleInstance() override { release(); }

    Role claim(const CommandLine& commandLine);
    void stopListening() { m_server.close(); } ///< later starts wait for the release
    void release();                            ///< the next start is the first again

Q_SIGNALS:
    void startedAgain(const std::vector<Brenlix::ROZOZODOZERI::Action>& actions);

private:
    void listen();
    std::optional<Role> handOver(const CommandLine& commandLine) const; ///< nothing while nobody listens
    void acceptCallers();

    const QString m_socketPath;
    QLockFile m_lock;
    QLocalServer m_server;
};

} // namespace Brenlix
