#pragma once

#include <QCoreApplication>
#include <QMetaType>
#include <QString>

namespace Brenlix::ROZOZODOZERI {

/// Why an exchange with the server failed, for the user and for the log.
class ConnectionError {
    Q_DECLARE_TR_FUNCTIONS(ConnectionError)

public:
    enum E_Kind : int {
        E_CE_NONE = 0,
        E_CE_UNREACHABLE, ///< nobody answers there, or the connection broke
        E_CE_TIMEOUT,
        E_CE_INSECURE, ///< a bad certificate, or an address that is not the server's
        E_CE_DENIED,   ///< a wrong password, or nobody is signed in
        E_CE_NOT_FOUND,
        E_CE_SERVER,    ///< it says that it has failed
        E_CE_BAD_REPLY, ///< the answer is not what was asked for
        E_CE_TOO_LARGE,
        E_CE_DISK,   ///< it could not be stored, here or on the server
        E_CE_ABORTED ///< by the user or the program's end; never signalled
    };

    ConnectionError() = default;
    ConnectionError(E_Kind kind, const QString& detail) : m_kind(kind), m_detail(detail) {}
    static ConnectionError writeFailure() { return {E_CE_DISK, "Error while writing data to file."}; }

    explicit operator bool() const { return m_kind != E_CE_NONE; }
    E_Kind getKind() const { return m_kind; }
    bool isServerDead() const { return m_kind == E_CE_UNREACHABLE || m_kind == E_CE_TIMEOUT; }

    QString getTitle() const;                      ///< of a message box, translated
    QString getText() const;                       ///< what is wrong and what to do, translated
    QString getDetail() const { return m_detail; } ///< for the log; may hold the server's own words

private:
    E_Kind m_kind = E_CE_NONE;
    QString m_detail;
};

} // namespace Brenlix::ROZOZODOZERI

Q_DECLARE_METATYPE(Brenlix::ROZOZODOZERI::ConnectionError)
