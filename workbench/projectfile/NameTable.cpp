#include "workbench/projectfile/NameTable.h"

#include <algorithm>

namespace Brenlix::WORKBENCH {

void NameTable::add(const QString& name, const SmartPtr<BASE::BaseObject>& object) {
    m_entries.push_back({name, object});
    if (name.isEmpty()) return;
    Objects& bearers = m_byName[name];
    const auto isOfItsClass = [&](const BASE::BaseObjectPtr& other) {
        return other->getRTTI() == object->getRTTI();
    };
    if (std::none_of(bearers.begin(), bearers.end(), isOfItsClass)) bearers.push_back(object);
}

NameTable::Objects NameTable::takeFrom(const SmartPtr<BASE::BaseObject>& object) {
    const auto last = std::find_if(m_entries.rbegin(), m_entries.rend(),
                                   [&](const Entry& entry) { return entry.object == object; });
    if (last == m_entries.rend()) return {};

    Objects taken;
    const auto first = std::prev(last.base());
    for (auto entry = first; entry != m_entries.end(); ++entry) {
        Objects& bearers = m_byName[entry->name];
        bearers.erase(std::remove(bearers.begin(), bearers.end(), entry->object), bearers.end());
        taken.push_back(entry->object);
    }
    m_entries.erase(first, m_entries.end());
    return taken;
}

BASE::AttributeGroup NameTable::getRefusedNames() const {
    BASE::AttributeGroup names(REFUSED_NAMES);
    names.setTransient();
    for (const Entry& entry : m_entries) {
        const std::string wanted = entry.name.toStdString();
        if (!wanted.empty() && wanted != entry.object->getName())
            names.addAttribute(BASE::Attribute(entry.object->getName(), wanted, false));
    }
    return names;
}

} // namespace Brenlix::WORKBENCH
