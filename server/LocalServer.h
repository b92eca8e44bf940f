#pragma once

#include <QByteArray>
#include <QStringList>
#include <QUrl>
#include <memory>

namespace Brenlix::SERVER {

/// The server that the program brings along: catalog, projects and pages for one user, on 127.0.0.1 only.
///
/// It works on threads of its own and needs no event loop. What it speaks stands in PROTOCOL.md.
class LocalServer {
public:
    struct Options {
        QString dataFolder;     ///< for projects and reports; empty: "server" among the user's data
        QString resourceFolder; ///< holds "catalog", "pages" and "schemas"; empty: where the program is
        quint16 port = 0;       ///< 0: a free one
        QByteArray password;    ///< empty: a random one
    };

    LocalServer();
    explicit LocalServer(Options options);
    ~LocalServer();

    static QByteArray randomPassword();

    /// False, with a line in the log, when the data folder or the port can't be had. After a `stop` it comes
    /// back with the same port and password.
    bool start();
    void stop(); ///< cuts off what is being transferred; what is being stored is stored
    bool isRunning() const { return m_running != nullptr; }
    QString getError() const { return m_error; } ///< why the last start has failed, in English

    QUrl getUrl() const; ///< once it has started
    QByteArray getPassword() const { return m_options.password; }
    QString getDataFolder() const { return m_options.dataFolder; }

    /// The paths of what an installation must have and this one lacks.
    QStringList getMissingResources() const;

private:
    struct Running;

    bool fail(const QString& reason);

    Options m_options;
    std::unique_ptr<Running> m_running;
    QString m_error;
};

} // namespace Brenlix::SERVER
