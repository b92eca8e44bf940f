#pragma once

#include <QDomElement>
#include <cstdint>
#include <string>
#include <vector>

// How the parsers of `KMLLoader` get at elements, attributes and numbers.

namespace Brenlix::CONVERSION {

/// The child elements of that name, or all of them.
std::vector<QDomElement> childrenOf(const QDomElement& parent, const QString& name = {});

/// UTF-8; empty when it is absent.
std::string attributeOf(const QDomElement& element, const char* name);
std::string textOf(const QDomElement& element);

/// False when the attribute is absent.
bool requireAttribute(const QDomElement& element, const char* name, std::string& value);

/// These append at most `limit` numbers of the element's text, up to the first thing that is none.
void appendNumbers(const QDomElement& element, std::uint64_t limit, std::vector<double>& numbers);
void appendNumbers(const QDomElement& element, std::uint64_t limit, std::vector<std::uint32_t>& numbers);

/// Appends a record for each child of that name, filled by `parse(child, &record)`; false as soon as that is.
template<typename Record, typename Parser>
bool parseEach(const QDomElement& parent, const char* name, std::vector<Record>& records, Parser parse) {
    for (const QDomElement& child : childrenOf(parent, name))
        if (!parse(child, &records.emplace_back())) return false;
    return true;
}

} // namespace Brenlix::CONVERSION
