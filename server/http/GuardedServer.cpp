#include "server/http/GuardedServer.h"

#include "globals/logging/logging.h"
#include "server/http/SocketStream.h"
#include "server/http/messages.h"

#include <QCryptographicHash>
#include <atomic>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

namespace Brenlix::SERVER {

namespace {

constexpr char HOST[] = "127.0.0.1";
constexpr size_t THREADS = 64;
constexpr int MOST_WAITING = 64; ///< of those accepted; others wait outside, without a descriptor of ours
constexpr qint64 MAX_BODY_SIZE = 64 << 20;
constexpr size_t MAX_PATH_SIZE = 512; ///< the routes are regular expressions, matched by recursion

QByteArray hashOf(const QByteArray& password) {
    return QCryptographicHash::hash(password, QCryptographicHash::Sha256);
}

/// Negative when the request says it in a way that could be read differently.
qint64 bodySizeOf(const httplib::Request& request) {
    const size_t count = request.get_header_value_count("Content-Length");
    if (count == 0) return 0;
    const QByteArray text = QByteArray::fromStdString(request.get_header_value("Content-Length"));
    return count == 1 && QByteArray::number(text.toLongLong()) == text ? text.toLongLong() : -1;
}

/// The library's own options would let two servers share a port.
void setSocketOptions(socket_t socket) {
    const int yes = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
}

/// Words the failures that the library finds itself.
httplib::Server::HandlerResponse explainFailure(const httplib::Request&, httplib::Response& response) {
    if (response.body.empty()) {
        refuse(response, static_cast<Status>(response.status));
        response.set_header("Content-Length", std::to_string(response.body.size()));
    }
    // "Handled" would apply the ranges and encodings of a request that nobody has checked.
    return httplib::Server::HandlerResponse::Unhandled;
}

/// The library would send the exception's text to the caller.
void hideException(const httplib::Request&, httplib::Response& response,
                   const std::exception_ptr& exception) {
    try {
        std::rethrow_exception(exception);
    } catch (const std::exception& error) {
        logError(std::string("The local server has failed: ") + error.what());
    } catch (...) {
        logError("The local server has failed.");
    }
    refuse(response, INTERNAL_ERROR);
}

/// Takes no more connections than there is room for, so that strangers can't use up the descriptors of the
/// program.
class Connections : public httplib::ThreadPool {
public:
    explicit Connections(QSemaphore& room) : ThreadPool(THREADS), m_room(room) {}

    void enqueue(std::function<void()> serve) override {
        m_room.acquire();
        ThreadPool::enqueue([this, serve = std::move(serve)] {
            m_room.release();
            serve();
        });
    }

private:
    QSemaphore& m_room;
};

} // namespace

GuardedServer::GuardedServer(const QByteArray& password)
    : m_passwordHash(hashOf(password)), m_stopEvent(eventfd(0, EFD_CLOEXEC)), m_room(MOST_WAITING) {
    new_task_queue = [this] { return new Connections(m_room); };
    set_tcp_nodelay(true);
    set_socket_options(setSocketOptions);
    set_error_handler(HandlerWithResponse(explainFailure));
    set_exception_handler(hideException);
    set_default_headers({{"Content-Security-Policy", "default-src 'self'"},
                         {"X-Content-Type-Options", "nosniff"},
                         {"Cache-Control", "no-store"}});
    set_pre_routing_handler([this](const httplib::Request& request, httplib::Response& response) {
        const int status = refusalOf(request);
        if (status == 0) return HandlerResponse::Unhandled;
        if (status == UNAUTHORIZED) response.set_header("WWW-Authenticate", "Basic realm=\"Brenlix\"");
        refuse(response, static_cast<Status>(status));
        return HandlerResponse::Handled;
    });
}

GuardedServer::~GuardedServer() {
    if (m_listener.joinable()) {
        eventfd_write(m_stopEvent, 1);
        stop();
        m_listener.join();
    }
    close(m_stopEvent);
}

quint16 GuardedServer::start(quint16 port) {
    if (m_stopEvent < 0) return 0;
    const int bound = port == 0 ? bind_to_any_port(HOST) : bind_to_port(HOST, port) ? port : 0;
    if (bound <= 0) return 0;
    // The library lets five connections wait. A page opens more, and each of those would lose a second.
    ::listen(svr_sock_, SOMAXCONN);

    const auto ended = std::make_shared<std::atomic<bool>>(false);
    m_listener = std::thread([this, ended] {
        listen_after_bind();
        *ended = true;
    });
    // A stop that came before this would be lost.
    while (!is_running() && !*ended)
        std::this_thread::yield();
    return *ended ? 0 : static_cast<quint16>(bound);
}

bool GuardedServer::process_and_close_socket(socket_t socket) {
    SocketStream stream(socket, m_stopEvent, [this] { return m_room.available() < MOST_WAITING; });
    bool closed = false;
    return process_request(stream, true, closed, [&](httplib::Request& request) {
        // The library would serve ranges beyond the content, and take seconds to compress.
        request.ranges.clear();
        request.headers.erase("Accept-Encoding");
        if (refusalOf(request) == 0) stream.grantBody(static_cast<size_t>(bodySizeOf(request)));
    });
}

int GuardedServer::refusalOf(const httplib::Request& request) const {
    if (!hasPassword(request)) return UNAUTHORIZED;
    if (request.has_header("Origin") && request.get_header_value("Origin") != originOf(request).toStdString())
        return FORBIDDEN;
    if (request.path.size() > MAX_PATH_SIZE) return URI_TOO_LONG;
    // Chunks and compression would get past the limit on the length.
    if (request.has_header("Transfer-Encoding") || request.has_header("Content-Encoding")) return BAD_REQUEST;
    const qint64 size = bodySizeOf(request);
    return size < 0 ? BAD_REQUEST : size > MAX_BODY_SIZE ? TOO_LARGE : 0;
}

bool GuardedServer::hasPassword(const httplib::Request& request) const {
    const QByteArray scheme = "Basic ";
    const QByteArray header = QByteArray::fromStdString(request.get_header_value("Authorization"));
    if (!header.startsWith(scheme)) return false;
    const QByteArray login = QByteArray::fromBase64(header.mid(scheme.size()));

    // The time that it takes tells nothing about the password, not even its length.
    const QByteArray hash = hashOf(login.mid(login.indexOf(':') + 1));
    int difference = 0;
    for (int i = 0; i < hash.size(); ++i)
        difference |= hash[i] ^ m_passwordHash[i];
    return difference == 0;
}

} // namespace Brenlix::SERVER
