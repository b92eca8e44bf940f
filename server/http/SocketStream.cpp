#include "server/http/SocketStream.h"

#include <QDeadlineTimer>
#include <algorithm>
#include <arpa/inet.h>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace Brenlix::SERVER {

namespace {

constexpr size_t MAX_HEAD_SIZE = 16384;

// In milliseconds
constexpr int HEAD_TIME = 2000;   ///< in all: until then the other side may be anybody
constexpr int HURRIED_TIME = 200; ///< for the same, while others wait
constexpr int SILENCE = 15000;    ///< afterwards; the client feeds an upload from a thread that also draws
constexpr int LINGER_TIME = 200;

void describe(int (*query)(int, sockaddr*, socklen_t*), int socket, std::string& ip, int& port) {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    char text[INET_ADDRSTRLEN] = {};
    if (query(socket, reinterpret_cast<sockaddr*>(&address), &size) != 0) return;
    inet_ntop(AF_INET, &address.sin_addr, text, sizeof text);
    ip = text;
    port = ntohs(address.sin_port);
}

} // namespace

SocketStream::SocketStream(int socket, int stopEvent, OthersWait othersWait)
    : m_socket(socket), m_stopEvent(stopEvent), m_othersWait(std::move(othersWait)),
      m_allowance(MAX_HEAD_SIZE) {
    fcntl(m_socket, F_SETFD, FD_CLOEXEC);
    m_age.start();
}

SocketStream::~SocketStream() {
    shutdown(m_socket, SHUT_WR);
    if (!m_granted || m_allowance > 0) linger();
    close(m_socket);
}

/// To close a socket with unread data resets the connection, and the refusal would be lost. A small body is
/// therefore taken off the line; a large one is cut off.
void SocketStream::linger() {
    const QDeadlineTimer deadline(LINGER_TIME);
    size_t dropped = 0;
    while (dropped < m_buffer.size() && await(POLLIN, static_cast<int>(deadline.remainingTime())) == COME) {
        const ssize_t size = recv(m_socket, m_buffer.data(), m_buffer.size(), MSG_DONTWAIT);
        if (size <= 0) return;
        dropped += static_cast<size_t>(size);
    }
}

void SocketStream::grantBody(size_t size) {
    m_allowance = size;
    m_granted = true;
}

SocketStream::Awaited SocketStream::await(short event, int milliseconds) const {
    pollfd watched[] = {{m_socket, event, 0}, {m_stopEvent, POLLIN, 0}};
    int ready = 0;
    do
        ready = poll(watched, std::size(watched), milliseconds);
    while (ready < 0 && errno == EINTR);
    return watched[1].revents != 0 ? STOPPED : ready > 0 ? COME : LATE;
}

bool SocketStream::awaitHead() const {
    Awaited state = LATE;
    while (state == LATE) {
        const qint64 left = (m_othersWait() ? HURRIED_TIME : HEAD_TIME) - m_age.elapsed();
        if (left <= 0) break;
        state = await(POLLIN, static_cast<int>(std::min<qint64>(left, HURRIED_TIME)));
    }
    return state == COME;
}

bool SocketStream::is_readable() const {
    return m_begin < m_end || (m_granted ? await(POLLIN, SILENCE) == COME : awaitHead());
}

bool SocketStream::fill() {
    if (m_begin < m_end) return true;
    const ssize_t size = is_readable() ? recv(m_socket, m_buffer.data(), m_buffer.size(), MSG_DONTWAIT) : -1;
    m_begin = 0;
    m_end = static_cast<size_t>(std::max<ssize_t>(size, 0));
    return m_end > 0;
}

ssize_t SocketStream::read(char* data, size_t size) {
    if (m_allowance == 0) return m_granted ? 0 : -1;
    if (!fill()) return -1;
    size = std::min({size, m_end - m_begin, m_allowance});
    std::memcpy(data, m_buffer.data() + m_begin, size);
    m_begin += size;
    m_allowance -= size;
    return static_cast<ssize_t>(size);
}

ssize_t SocketStream::write(const char* data, size_t size) {
    for (size_t done = 0; done < size;) {
        const ssize_t sent = send(m_socket, data + done, size - done, MSG_DONTWAIT | MSG_NOSIGNAL);
        if (sent >= 0)
            done += static_cast<size_t>(sent);
        else if ((errno != EAGAIN && errno != EINTR) || await(POLLOUT, SILENCE) != COME)
            return -1;
    }
    return static_cast<ssize_t>(size);
}

void SocketStream::get_remote_ip_and_port(std::string& ip, int& port) const {
    describe(getpeername, m_socket, ip, port);
}

void SocketStream::get_local_ip_and_port(std::string& ip, int& port) const {
    describe(getsockname, m_socket, ip, port);
}

} // namespace Brenlix::SERVER
