#include "conversion/collada/elements.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Brenlix::CONVERSION {

namespace {

bool isSpace(char character) {
    return character == ' ' || (character >= '\t' && character <= '\r');
}

bool isInRange(double number) {
    return std::isfinite(number);
}

/// A negative index wraps round, and is refused when it is used.
bool isInRange(std::int64_t number) {
    return number >= -std::int64_t(UINT32_MAX) && number <= UINT32_MAX;
}

/// By `from_chars`: the C library would follow the user's locale, and a stream is six times slower.
template<typename Written, typename Stored>
void append(const QDomElement& element, std::uint64_t limit, std::vector<Stored>& numbers) {
    const QByteArray text = element.text().toLatin1();
    const char* next = text.begin();
    for (; limit > 0; --limit) {
        next = std::find_if_not(next, text.end(), isSpace);
        if (next != text.end() && *next == '+') ++next;
        Written number{};
        const std::from_chars_result result = std::from_chars(next, text.end(), number);
        if (result.ec != std::errc() || !isInRange(number)) return;
        numbers.push_back(static_cast<Stored>(number));
        next = result.ptr;
    }
}

} // namespace

std::vector<QDomElement> childrenOf(const QDomElement& parent, const QString& name) {
    std::vector<QDomElement> children;
    for (QDomElement child = parent.firstChildElement(name); !child.isNull();
         child = child.nextSiblingElement(name))
        children.push_back(child);
    return children;
}

std::string attributeOf(const QDomElement& element, const char* name) {
    return element.attribute(name).toStdString();
}

std::string textOf(const QDomElement& element) {
    return element.text().toStdString();
}

bool requireAttribute(const QDomElement& element, const char* name, std::string& value) {
    value = attributeOf(element, name);
    return element.hasAttribute(name);
}

void appendNumbers(const QDomElement& element, std::uint64_t limit, std::vector<double>& numbers) {
    append<double>(element, limit, numbers);
}

void appendNumbers(const QDomElement& element, std::uint64_t limit, std::vector<std::uint32_t>& numbers) {
    append<std::int64_t>(element, limit, numbers);
}

} // namespace Brenlix::CONVERSION
