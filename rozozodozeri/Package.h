#pragma once

#include <QByteArray>
#include <QUrl>

class QDomElement;

namespace Brenlix::ROZOZODOZERI {

/// Where a file lies on the server, and by what it is recognised.
class Package {
public:
    Package() = default;
    explicit Package(const QDomElement& element); ///< from its attributes "href" and "sha256"

    /// Whether it has a check sum and an address on the server.
    bool isValid() const { return !m_path.isEmpty(); }
    QUrl getUrl() const;
    QByteArray getSha256() const { return m_sha256; } ///< in lower-case hex digits

private:
    QUrl m_path; ///< without the server, whose port may change
    QByteArray m_sha256;
};

} // namespace Brenlix::ROZOZODOZERI
