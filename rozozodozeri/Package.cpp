#include "rozozodozeri/Package.h"

#include "rozozodozeri/UrlManager.h"

#include <QDomElement>
#include <QRegularExpression>

namespace Brenlix::ROZOZODOZERI {

Package::Package(const QDomElement& element) {
    static const QRegularExpression HASH(QRegularExpression::anchoredPattern("[0-9a-f]{64}"));
    const UrlManager* urls = UrlManager::getInstance();
    const QUrl url = urls->getServerUrl().resolved(QUrl(element.attribute("href")));
    const QString hash = element.attribute("sha256").toLower();
    if (!urls->isOnServer(url) || !HASH.match(hash).hasMatch()) return;
    m_path = url.adjusted(QUrl::RemoveScheme | QUrl::RemoveAuthority);
    m_sha256 = hash.toLatin1();
}

QUrl Package::getUrl() const {
    return UrlManager::getInstance()->getServerUrl().resolved(m_path);
}

} // namespace Brenlix::ROZOZODOZERI
