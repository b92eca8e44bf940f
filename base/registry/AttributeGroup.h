#pragma once

#include "base/registry/Attribute.h"
#include "base/registry/NamedValues.h"

namespace Brenlix::BASE {

/// A named collection of attributes and of further groups. It holds copies.
///
/// Adding answers false when the name is taken, removing when it is absent. `getAttribute` and
/// `getAttributeGroup` create what is missing; their references are good until the entry is removed.
class AttributeGroup {
public:
    AttributeGroup() = default;
    explicit AttributeGroup(const std::string& name) : m_name(name) {}

    const std::string& getName() const { return m_name; }

    /// It tells of the view or of this run, and is left out when its owner is saved.
    void setTransient() { m_isTransient = true; }
    bool isTransient() const { return m_isTransient; }

    bool addAttribute(const Attribute& attribute) { return m_attributes.add(attribute); }
    bool existAttribute(const std::string& name) const { return m_attributes.contains(name); }
    Attribute& getAttribute(const std::string& name) { return m_attributes[name]; }
    Attribute& operator[](const std::string& name) { return m_attributes[name]; }
    bool removeAttribute(const std::string& name) { return m_attributes.remove(name); }
    std::vector<Attribute> getAllAttributes() const { return m_attributes.all(); }
    unsigned int getAttributesCount() const { return m_attributes.count(); }

    bool addAttributeGroup(const AttributeGroup& group) { return m_groups.add(group); }
    bool existAttributeGroup(const std::string& name) const { return m_groups.contains(name); }
    AttributeGroup& getAttributeGroup(const std::string& name) { return m_groups[name]; }
    bool removeAttributeGroup(const std::string& name) { return m_groups.remove(name); }
    std::vector<AttributeGroup> getAllAttributeGroups() const { return m_groups.all(); }
    unsigned int getAttributeGroupsCount() const { return m_groups.count(); }

private:
    NamedValues<Attribute> m_attributes;
    NamedValues<AttributeGroup> m_groups;
    std::string m_name;
    bool m_isTransient = false;
};

} // namespace Brenlix::BASE
