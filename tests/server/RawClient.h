#pragma once

#include <QTcpSocket>
#include <QUrl>

namespace Brenlix::TESTS {

/// Sends a server whatever bytes the test likes.
struct RawClient {
    struct Reply {
        int status() const { return bytes.mid(9, 3).toInt(); } ///< 0 when nothing came
        QByteArray body() const { return bytes.mid(bytes.indexOf("\r\n\r\n") + 4); }

        QByteArray bytes;
    };

    QByteArray head(const QByteArray& line, const QByteArray& more = {}) const {
        return line + " HTTP/1.1\r\nAuthorization: Basic " + QByteArray("any:" + password).toBase64() +
               "\r\n" + more + "\r\n";
    }

    /// A request with a form of one field.
    QByteArray form(const QByteArray& line, const QByteArray& field, const QByteArray& value) const {
        const QByteArray body =
            "--b\r\nContent-Disposition: form-data; name=\"" + field + "\"\r\n\r\n" + value + "\r\n--b--\r\n";
        return head(line, "Content-Type: multipart/form-data; boundary=b\r\nContent-Length: " +
                              QByteArray::number(body.size()) + "\r\n") +
               body;
    }

    void connect(QTcpSocket& socket) const {
        socket.connectToHost(url.host(), static_cast<quint16>(url.port()));
        socket.waitForConnected();
    }

    /// All that comes until the server closes the connection.
    Reply send(const QByteArray& request) const {
        QTcpSocket socket;
        connect(socket);
        socket.write(request);
        Reply reply;
        while (socket.waitForReadyRead())
            reply.bytes += socket.readAll();
        return reply;
    }
    Reply ask(const QByteArray& line, const QByteArray& more = {}) const { return send(head(line, more)); }

    QUrl url;
    QByteArray password;
};

} // namespace Brenlix::TESTS
