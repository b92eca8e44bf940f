#pragma once

#include <QByteArray>
#include <QSemaphore>
#include <httplib.h>
#include <thread>

namespace Brenlix::SERVER {

/// cpp-httplib on 127.0.0.1, with the limits that it doesn't keep by itself.
///
/// A connection carries one request. No handler sees it, and no byte of its body is read, unless it has the
/// password, comes from no foreign page, and says a length that is acceptable.
class GuardedServer : public httplib::Server {
public:
    explicit GuardedServer(const QByteArray& password);
    ~GuardedServer() override; ///< stops, and waits for the handlers that run

    /// Answers the port, 0 when it can't be had. Add the handlers first.
    quint16 start(quint16 port);

private:
    bool process_and_close_socket(socket_t socket) override;
    int refusalOf(const httplib::Request& request) const; ///< the status; 0 for none
    bool hasPassword(const httplib::Request& request) const;

    const QByteArray m_passwordHash;
    const int m_stopEvent;
    QSemaphore m_room; ///< for connections that wait until a thread is free
    std::thread m_listener;
};

} // namespace Brenlix::SERVER
