#pragma once

#include <QString>
#include <initializer_list>
#include <utility>

/// For the few lines of XML that the server writes.
namespace Brenlix::SERVER {

using XmlAttributes = std::initializer_list<std::pair<const char*, QString>>;

/// Escaped, and without the characters that XML can't carry.
QString xmlText(const QString& text);

/// The attributes are escaped; `content` is XML already.
QString xmlElement(const char* name, XmlAttributes attributes, const QString& content = {});

} // namespace Brenlix::SERVER
