#pragma once

#include "rozozodozeri/ConnectionError.h"
#include "rozozodozeri/transport/protocol.h"

#include <QDomDocument>
#include <QNetworkRequest>

namespace Brenlix {
class ProgressStep;
}

namespace Brenlix::ROZOZODOZERI {

/// One question to the server and the wait for its answer. Every failure is logged.
class Request {
public:
    enum Method { GET, POST, PUT }; ///< Qt repeats a request whose connection drops: what stores is a PUT
    enum Manner {
        NORMAL, ///< the user can go on and abort it, and sees a failure
        QUIET,  ///< the user sees no failure
        BRIEF   ///< quiet and short, with the user's input held back; not sent to a server that was just dead
    };

    Request(Method method, const QUrl& url, Manner manner = NORMAL);

    static QNetworkRequest prepare(const QUrl& url); ///< for whoever sends one without waiting
    static bool isWaitingBriefly();                  ///< no dialog may open meanwhile
    static bool isServerDead();                      ///< whether it failed to answer a moment ago
    static void forgetDeadServer();

    void addField(const QByteArray& name, const QByteArray& value);
    void setProgressStep(ProgressStep* step) { m_step = step; } ///< may be null
    void setTimeLimit(int milliseconds) { m_timeLimit = milliseconds; }

    bool send();                         ///< true when a `<Response>` has come
    bool fetch(const char* contentType); ///< true when something of that type has come

    /// Fails after all, because the answer makes no sense. Answers false.
    bool reject(const QString& reason);

    QDomElement getResponse() const { return m_response.documentElement(); }
    QByteArray getBody() const { return m_body; }
    ConnectionError getError() const { return m_error; }

private:
    ConnectionError exchange(const char* contentType);
    bool fail(const ConnectionError& error);

    const Method m_method;
    const QUrl m_url;
    const Manner m_manner;
    int m_timeLimit;
    ProgressStep* m_step = nullptr;
    QByteArray m_boundary;
    QByteArray m_form;
    QByteArray m_body;
    QDomDocument m_response;
    ConnectionError m_error;
};

} // namespace Brenlix::ROZOZODOZERI
