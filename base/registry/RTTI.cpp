#include "base/registry/RTTI.h"

#include <algorithm>

namespace Brenlix::BASE {

// Set before any code runs, so that records of every library can join whichever is loaded first.
std::vector<const ClassRecord*>* ClassRecord::__classes = nullptr;

ClassRecord::RTTI(const char* name, const RTTI* parent) : m_parent(parent), m_name(name) {
    registerRTTI();
}

ClassRecord::~RTTI() {
    unregisterRTTI();
}

bool ClassRecord::isDerivedFrom(const RTTI* ancestor) const {
    const RTTI* record = this;
    while (record && record != ancestor)
        record = record->m_parent;
    return record;
}

void ClassRecord::registerRTTI() const {
    if (!__classes) __classes = new std::vector<const RTTI*>;
    __classes->push_back(this);
}

void ClassRecord::unregisterRTTI() const {
    if (!__classes) return;
    const auto entry = std::find(__classes->begin(), __classes->end(), this);
    if (entry == __classes->end()) return;
    __classes->erase(entry);
    if (!__classes->empty()) return;
    delete __classes;
    __classes = nullptr;
}

const ClassRecord* ClassRecord::getType(const char* name) {
    if (!__classes) return nullptr;
    for (const RTTI* record : *__classes)
        if (record->m_name == name) return record;
    return nullptr;
}

} // namespace Brenlix::BASE
