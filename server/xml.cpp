#include "server/xml.h"

namespace Brenlix::SERVER {

QString xmlText(const QString& text) {
    QString carried = text;
    for (QChar& character : carried)
        if (character < ' ' || character.isNonCharacter()) character = ' ';
    return carried.toHtmlEscaped();
}

QString xmlElement(const char* name, XmlAttributes attributes, const QString& content) {
    QString element = QString('<') + name;
    for (const auto& [key, value] : attributes)
        element += QString(' ') + key + "=\"" + xmlText(value) + '"';
    return content.isEmpty() ? element + "/>" : element + '>' + content + "</" + name + '>';
}

} // namespace Brenlix::SERVER
