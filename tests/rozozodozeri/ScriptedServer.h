#pragma once

#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/transport/protocol.h"

#include <QTcpServer>
#include <QTcpSocket>
#include <QTimer>
#include <functional>
#include <memory>

namespace Brenlix::TESTS {

/// A server that answers each path as the test tells it to, however wrongly. Other paths are not found.
class ScriptedServer {
public:
    using Script = std::function<void(QTcpSocket* socket)>;

    ScriptedServer() {
        m_server.listen(QHostAddress::LocalHost);
        QObject::connect(&m_server, &QTcpServer::newConnection, [this] {
            while (QTcpSocket* socket = m_server.nextPendingConnection())
                listenTo(socket);
        });
    }

    QUrl url(const QString& path = {}) const {
        return QUrl(QString("http://127.0.0.1:%1").arg(m_server.serverPort()) + path);
    }
    void becomeTheServer(const QByteArray& password = "secret") const {
        ROZOZODOZERI::ConnectionManager::getInstance()->setServer(url(), password);
    }

    /// A path that ends with a slash stands for all below it.
    void on(const QByteArray& path, Script script) { m_scripts[path] = std::move(script); }
    void on(const QByteArray& path, const QByteArray& bytes) { on(path, sending(bytes)); }

    static QByteArray head(const QByteArray& status, const QByteArray& type, qint64 length,
                           const QByteArray& more = {}) {
        return "HTTP/1.1 " + status + "\r\nConnection: close\r\nContent-Type: " + type + "\r\n" + more +
               (length < 0 ? "" : "Content-Length: " + QByteArray::number(length) + "\r\n") + "\r\n";
    }
    static QByteArray ok(const QByteArray& type, const QByteArray& body, const QByteArray& more = {}) {
        return head("200 OK", type, body.size(), more) + body;
    }
    static QByteArray response(const QString& elements, const QByteArray& more = {}) {
        return ok(ROZOZODOZERI::RESPONSE_TYPE, ("<Response>" + elements + "</Response>").toUtf8(), more);
    }

    static Script sending(const QByteArray& bytes, int delay = 0) {
        return [=](QTcpSocket* socket) {
            QTimer::singleShot(delay, socket, [=] {
                socket->write(bytes);
                socket->disconnectFromHost();
            });
        };
    }
    static void silence(QTcpSocket*) {}
    static Script trickling(const QByteArray& type) {
        return [=](QTcpSocket* socket) {
            socket->write(head("200 OK", type, 1'000'000));
            auto* timer = new QTimer(socket);
            QObject::connect(timer, &QTimer::timeout, socket, [socket] { socket->write("x"); });
            timer->start(10);
        };
    }

    QList<QByteArray> requests; ///< whole, in their order

private:
    void listenTo(QTcpSocket* socket) {
        QObject::connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
        QObject::connect(
            socket, &QTcpSocket::readyRead, socket, [this, socket, request = QByteArray()]() mutable {
                request += socket->readAll();
                const int headEnd = request.indexOf("\r\n\r\n");
                const int length = request.indexOf("Content-Length: ");
                const int bodySize = length < 0 ? 0 : atoi(request.constData() + length + 16);
                if (headEnd < 0 || request.size() < headEnd + 4 + bodySize) return;
                requests.append(request);
                const QByteArray path = request.split(' ').value(1).split('?').first();
                const Script other = sending(head("404 Not Found", "text/plain", 0));
                m_scripts.value(path, m_scripts.value(path.left(path.lastIndexOf('/') + 1), other))(socket);
            });
    }

    QMap<QByteArray, Script> m_scripts;
    QTcpServer m_server;
};

/// The errors that the user would be shown.
struct ShownErrors : QObject {
    ShownErrors() {
        connect(ROZOZODOZERI::ConnectionManager::getInstance(),
                &ROZOZODOZERI::ConnectionManager::connectionError, this,
                [this](const ROZOZODOZERI::ConnectionError& error) { kinds.push_back(error.getKind()); });
    }
    std::vector<ROZOZODOZERI::ConnectionError::E_Kind> take() { return std::exchange(kinds, {}); }

    std::vector<ROZOZODOZERI::ConnectionError::E_Kind> kinds;
};

} // namespace Brenlix::TESTS
