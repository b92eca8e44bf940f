#pragma once

#include "rozozodozeri/ConnectionError.h"

#include <QObject>
#include <QPointer>
#include <QTimer>
#include <functional>

class QNetworkReply;

namespace Brenlix::ROZOZODOZERI {

/// Sees one reply through to its end, whatever the other side does: it must say "200" and its length, keep to
/// both, and neither fall silent nor trickle for ever. The reply is deleted with the transfer.
class Transfer : public QObject {
    Q_OBJECT

public:
    /// Gets the body piece by piece; false when it can't store it.
    using Sink = std::function<bool(const QByteArray& data)>;

    /// Without a sink the body is collected for `getBody`.
    explicit Transfer(QNetworkReply* reply, QObject* parent = nullptr, Sink sink = {});
    ~Transfer() override;

    static QString getContentType(const QNetworkReply& reply); ///< in lower case, without parameters

    /// Connect to `finished` first: the reply may be complete already.
    void start(int timeLimit);
    void abort();

    bool isRunning() const { return m_running; }
    QNetworkReply* getReply() const;
    ConnectionError getError() const { return m_error; }
    QByteArray getBody() const { return m_body; }

Q_SIGNALS:
    void finished();

private:
    void runClocks(bool run);
    void read();
    void handleEnd();
    int status() const; ///< 0 until the head has come
    ConnectionError checkHead() const;
    ConnectionError refusal() const;
    void finish(const ConnectionError& error);

    QPointer<QNetworkReply> m_reply; ///< null once its manager is gone
    const Sink m_sink;
    // Qt's own time-out misses a trickle, and runs on while the user types a password.
    QTimer m_silence;
    QTimer m_deadline;
    QByteArray m_body;
    qint64 m_received = 0;
    ConnectionError m_error;
    bool m_running = true;
};

} // namespace Brenlix::ROZOZODOZERI
