#pragma once

#include <QMap>
#include <QObject>
#include <QString>
#include <optional>

namespace Brenlix::ROZOZODOZERI {

struct Credentials {
    QString user;
    QString password;
    QString domain; ///< of a proxy; may be empty
};

/// The passwords that the user wants remembered, by the key of `ConnectionManager::requireAuthentication`.
///
/// They lie in the desktop's key store and nowhere else on the disk. Where there is none they last for the
/// run. No call waits for the key store.
class CredentialStore : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    /// Starts to read what earlier runs have stored.
    void restore();

    std::optional<Credentials> find(const QString& key) const;
    void store(const QString& key, const Credentials& credentials);
    void remove(const QString& key);

private:
    QMap<QString, Credentials> m_credentials;
};

} // namespace Brenlix::ROZOZODOZERI
