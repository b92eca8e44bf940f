#include "base/registry/RTTI.h"

#include <algorithm>

namespace Brenlix::BASE {

// Set before any code runs, so that records of every library can join whichever is loaded first.
std::vector<const ClassRecord*>* ClassRecord::s_classes = nullptr;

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
    if (!s_classes) s_classes = new std::vector<const RTTI*>;
    s_classes->push_back(this);
}

void ClassRecord::unregisterRTTI() const {
    if (!s_classes) return;
    const auto entry = std::find(s_classes->begin(), s_classes->end(), this);
    if (entry == s_classes->end()) return;
    s_classes->erase(entry);
    if (!s_classes->empty()) return;
    delete s_classes;
    s_classes = nullptr;
}

const ClassRecord* ClassRecord::getType(const char* name) {
    if (!s_classes) return nullptr;
    for (const RTTI* record : *s_classes)
        if (record->m_name == name) return record;
    return nullptr;
}

} // namespace Brenlix::BASE
