#pragma once

#include <QStringList>

#include <atomic>
#include <mutex>
#include <optional>
#include <thread>
#include <vector>

struct _IceConn;
struct _IceListenObj;
struct _SmsConn;

namespace Brenlix::TESTS {

/// Logs out as a desktop does: it asks the programs first, and any of them can call it off. There is one in
/// the life of a process, for one program after another.
class SessionManager {
public:
    SessionManager();
    ~SessionManager(); ///< as by a crash: the program hears nothing before

    bool askToEnd(); ///< false when the program calls the logout off
    void callOff();  ///< because of somebody else
    void end();

    QStringList restartCommand() const; ///< which starts the program again after the next login

private:
    struct Callbacks;

    void run(int numDoors, _IceListenObj** doors);
    std::unique_lock<std::mutex> lockReadyClient(); ///< once it has done what it was asked for

    mutable std::mutex m_mutex; ///< for all that follows, and every call of the libraries
    std::vector<_IceConn*> m_connections;
    _SmsConn* m_client = nullptr;
    bool m_callsOff = false;
    std::optional<bool> m_agrees; ///< nothing until the client has done what it was asked for
    QStringList m_restartCommand;

    std::atomic<bool> m_isOver = false;
    std::thread m_thread;
};

} // namespace Brenlix::TESTS
