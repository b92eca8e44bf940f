#pragma once

#include "base/registry/BaseObject.h"

#include <algorithm>
#include <iterator>
#include <string>
#include <vector>

// How the two widget managers search their lists.
namespace Brenlix::WORKBENCH {

inline auto hasId(const std::string& id) {
    return [&id](const auto& widget) { return widget->getObjectId() == id; };
}
inline auto hasName(const std::string& name) {
    return [&name](const auto& widget) { return widget->getName() == name; };
}
inline auto isOfClass(const BASE::ClassRecord* exactClass) {
    return [exactClass](const auto& widget) { return widget->getRTTI() == exactClass; };
}

template<typename W>
bool contains(const std::vector<SmartPtr<W>>& list, const SmartPtr<W>& widget) {
    return std::find(list.begin(), list.end(), widget) != list.end();
}

/// Null when none matches.
template<typename W, typename Test>
SmartPtr<W> firstOf(const std::vector<SmartPtr<W>>& list, Test matches) {
    const auto found = std::find_if(list.begin(), list.end(), matches);
    return found == list.end() ? nullptr : *found;
}

template<typename W, typename Test>
std::vector<SmartPtr<W>> allOf(const std::vector<SmartPtr<W>>& list, Test matches) {
    std::vector<SmartPtr<W>> found;
    std::copy_if(list.begin(), list.end(), std::back_inserter(found), matches);
    return found;
}

/// Asks once for each entry, in their order.
template<typename W, typename Test>
void eraseIf(std::vector<SmartPtr<W>>& list, Test matches) {
    list.erase(std::remove_if(list.begin(), list.end(), matches), list.end());
}

} // namespace Brenlix::WORKBENCH
