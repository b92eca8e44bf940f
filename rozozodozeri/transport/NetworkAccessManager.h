#pragma once

#include <QNetworkAccessManager>

namespace Brenlix::ROZOZODOZERI {

/// The gate for every request of the program and its web pages. Those to the server get the language and the
/// password, those to the warehouse neither; all others fail, or a foreign page could act in the user's name.
class NetworkAccessManager : public QNetworkAccessManager {
    Q_OBJECT

public:
    using QNetworkAccessManager::QNetworkAccessManager;

    /// Whether nobody can read a password on its way there.
    static bool isConfidential(const QUrl& url);

    void setLogin(const QString& user, const QString& password);
    void forgetLogin();

protected:
    QNetworkReply* createRequest(Operation operation, const QNetworkRequest& original,
                                 QIODevice* body) override;

private:
    QByteArray m_authorization; ///< a header, not a cookie: cookies go to every port of a host
};

/// Fails every request.
class OfflineAccessManager : public QNetworkAccessManager {
public:
    using QNetworkAccessManager::QNetworkAccessManager;

protected:
    QNetworkReply* createRequest(Operation, const QNetworkRequest&, QIODevice*) override;
};

} // namespace Brenlix::ROZOZODOZERI
