#pragma once

#include <QElapsedTimer>
#include <array>
#include <functional>
#include <httplib.h>

namespace Brenlix::SERVER {

/// One connection, as cpp-httplib reads and writes it. The library would read whatever comes, for as long as
/// it comes: this yields a short head, then only the body that was granted, and no wait outlasts the server.
class SocketStream : public httplib::Stream {
public:
    using OthersWait = std::function<bool()>; ///< whether connections wait for one of these to end

    /// Closes `socket` in the end. `stopEvent` is a descriptor that becomes readable when the server stops.
    SocketStream(int socket, int stopEvent, OthersWait othersWait);
    ~SocketStream() override;

    /// The head has been read: from here on the stream ends after that many bytes.
    void grantBody(size_t size);

    bool is_readable() const override;
    bool is_writable() const override { return true; } ///< `write` waits by itself
    ssize_t read(char* data, size_t size) override;
    ssize_t write(const char* data, size_t size) override;
    void get_remote_ip_and_port(std::string& ip, int& port) const override;
    void get_local_ip_and_port(std::string& ip, int& port) const override;
    socket_t socket() const override { return m_socket; }

private:
    enum Awaited { COME, LATE, STOPPED };

    Awaited await(short event, int milliseconds) const;
    bool awaitHead() const;
    bool fill();
    void linger();

    const int m_socket;
    const int m_stopEvent;
    const OthersWait m_othersWait;
    QElapsedTimer m_age;
    size_t m_allowance; ///< bytes that may still be read
    bool m_granted = false;
    std::array<char, 65536> m_buffer;
    size_t m_begin = 0; ///< of what is received and not yet read
    size_t m_end = 0;
};

} // namespace Brenlix::SERVER
