#pragma once

#include "base/registry/BaseObject.h"

#include <string>
#include <vector>

namespace Brenlix::BASE {

/// An ordered list of registered objects of any class, each at most once, which it keeps alive.
class Group : public BaseObject {
    BRENLIX_OBJECT
public:
    Group();

    bool addObject(SmartPtr<BaseObject> object); ///< false for null and for what is in the group already
    bool isObjectInGroup(SmartPtr<BaseObject> object) const;

    /// These find the first object that fits; they answer null or false when there is none.
    SmartPtr<BaseObject> getObjectById(const std::string& id) const;
    SmartPtr<BaseObject> getObjectByName(const std::string& name) const;
    bool removeObject(SmartPtr<BaseObject> object);
    bool removeObjectById(const std::string& id);
    bool removeObjectByName(const std::string& name);

    int getObjectCount() const { return static_cast<int>(m_objects.size()); }
    SmartPtr<BaseObject> operator[](unsigned int index) const; ///< null past the end

private:
    std::vector<SmartPtr<BaseObject>> m_objects;
};

} // namespace Brenlix::BASE
