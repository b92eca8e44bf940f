#include "rozozodozeri/transport/CookieJar.h"

#include "globals/files/WholeFile.h"
#include "globals/logging/logging.h"
#include "globals/settings/ConfigManager.h"

#include <QNetworkCookie>

namespace Brenlix::ROZOZODOZERI {

namespace {

bool isLasting(const QNetworkCookie& cookie) {
    return !cookie.isSessionCookie() && cookie.expirationDate() > QDateTime::currentDateTimeUtc();
}

} // namespace

// A line is the host, a blank and the cookie. Qt's own form would hand the cookie of one host to all its
// sub-domains.

CookieJar::CookieJar(QObject* parent) : QNetworkCookieJar(parent) {
    bool found = false;
    for (const QByteArray& line : ConfigManager::readDataFromFile(getFileName(), found).split('\n')) {
        const int blank = line.indexOf(' ');
        for (QNetworkCookie& cookie : QNetworkCookie::parseCookies(line.mid(blank + 1))) {
            cookie.setDomain(QString::fromUtf8(line.left(blank)));
            if (isLasting(cookie)) QNetworkCookieJar::insertCookie(cookie);
        }
    }
}

QString CookieJar::getFileName() {
    return ConfigManager::getPath(E_PT_COOKIES) + "cookies.txt";
}

void CookieJar::clear() {
    setAllCookies({});
    save();
}

void CookieJar::save() const {
    QByteArray lines;
    for (const QNetworkCookie& cookie : allCookies())
        if (isLasting(cookie)) lines += cookie.domain().toUtf8() + ' ' + cookie.toRawForm() + '\n';

    WholeFile file(getFileName());
    if (!file.store(lines, WholeFile::ReadOwner | WholeFile::WriteOwner))
        logError("Could not save the cookies: " + file.errorString());
}

} // namespace Brenlix::ROZOZODOZERI
