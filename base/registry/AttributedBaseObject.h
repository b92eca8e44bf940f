#pragma once

#include "base/registry/AttributeGroup.h"
#include "base/registry/BaseObject.h"

namespace Brenlix::BASE {

/// A registered object on which any library may hang named values, in groups: measured distances, what the
/// scene made for it, whether it is selected.
class AttributedBaseObject : public BaseObject {
    BRENLIX_OBJECT
public:
    /// Drops what the object holds; here, its attributes.
    virtual void clear() { m_attributeGroups.clear(); }

    bool addAttributeGroup(const AttributeGroup& group) { return m_attributeGroups.add(group); }
    bool existAttributeGroup(const std::string& name) const { return m_attributeGroups.contains(name); }
    AttributeGroup& getAttributeGroup(const std::string& name) { return m_attributeGroups[name]; }
    AttributeGroup& operator[](const std::string& name) { return m_attributeGroups[name]; }
    bool removeAttributeGroup(const std::string& name) { return m_attributeGroups.remove(name); }
    std::vector<AttributeGroup> getAllAttributeGroups() const { return m_attributeGroups.all(); }
    unsigned int getAttributeGroupsCount() const { return m_attributeGroups.count(); }

    /// Replaces all groups. Of two with the same name the later one stays.
    void setAttributeGroups(const std::vector<AttributeGroup>& groups);

protected:
    AttributedBaseObject();

private:
    NamedValues<AttributeGroup> m_attributeGroups;
};

} // namespace Brenlix::BASE
