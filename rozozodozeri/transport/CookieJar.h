#pragma once

#include <QNetworkCookieJar>

namespace Brenlix::ROZOZODOZERI {

/// The cookies of the server's pages. Those that outlast a session are kept in a file that only the user
/// reads.
class CookieJar : public QNetworkCookieJar {
public:
    explicit CookieJar(QObject* parent = nullptr); ///< with the cookies of the file

    static QString getFileName();

    void save() const;
    void clear(); ///< the file too
};

} // namespace Brenlix::ROZOZODOZERI
