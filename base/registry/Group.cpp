#include "base/registry/Group.h"

#include <QObject>
#include <algorithm>

namespace Brenlix::BASE {

const ClassRecord Group::ms_kRTTI("Group", &BaseObject::ms_kRTTI);

Group::Group() {
    registerAs(QObject::tr("Gruppe"));
}

bool Group::addObject(SmartPtr<BaseObject> object) {
    if (!object || isObjectInGroup(object)) return false;
    m_objects.push_back(object);
    return true;
}

bool Group::isObjectInGroup(SmartPtr<BaseObject> object) const {
    return std::find(m_objects.begin(), m_objects.end(), object) != m_objects.end();
}

SmartPtr<BaseObject> Group::getObjectById(const std::string& id) const {
    for (const SmartPtr<BaseObject>& object : m_objects)
        if (object->getObjectId() == id) return object;
    return nullptr;
}

SmartPtr<BaseObject> Group::getObjectByName(const std::string& name) const {
    for (const SmartPtr<BaseObject>& object : m_objects)
        if (object->getName() == name) return object;
    return nullptr;
}

bool Group::removeObject(SmartPtr<BaseObject> object) {
    const auto found = std::find(m_objects.begin(), m_objects.end(), object);
    if (found == m_objects.end()) return false;
    m_objects.erase(found);
    return true;
}

bool Group::removeObjectById(const std::string& id) {
    return removeObject(getObjectById(id));
}

bool Group::removeObjectByName(const std::string& name) {
    return removeObject(getObjectByName(name));
}

SmartPtr<BaseObject> Group::operator[](unsigned int index) const {
    return index < m_objects.size() ? m_objects[index] : nullptr;
}

} // namespace Brenlix::BASE
