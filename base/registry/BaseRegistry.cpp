#include "base/registry/BaseRegistry.h"

#include <algorithm>
#include <charconv>

namespace Brenlix::BASE {

namespace {

/// All ways to read a text as a class name followed by a number, the shortest class name first. There can
/// be several, as a class name may end in digits itself.
std::vector<BaseRegistry::IdPair> readAsId(const std::string& text) {
    constexpr std::size_t MOST_DIGITS = 10;
    std::vector<BaseRegistry::IdPair> readings;
    const std::size_t firstDigit = text.find_last_not_of("0123456789") + 1;
    const std::size_t longest = text.size() - std::min(text.size(), MOST_DIGITS);
    for (std::size_t start = std::max(firstDigit, longest); start < text.size(); ++start) {
        unsigned int number = 0;
        const auto result = std::from_chars(text.data() + start, text.data() + text.size(), number);
        if (text[start] != '0' && result.ec == std::errc())
            readings.emplace_back(text.substr(0, start), number);
    }
    return readings;
}

/// Null when the last holder has let go of the object, maybe on another thread just now, and when nobody
/// holds it yet: another thread may still be building it, and this holder would delete it. Expects the mutex
/// to be held: the object can't be gone before it has left the registry.
SmartPtr<BaseObject> share(BaseObject* object) {
    if (!object || object->getRefCount() <= 0) return nullptr; // a count that has begun never comes back to 0
    const SmartPtr<BaseObject> holder(object);
    return holder->getRefCount() > 0 ? holder : nullptr;
}

} // namespace

std::atomic<BaseRegistry*> BaseRegistry::s_instance{nullptr};

BaseRegistry* BaseRegistry::getInstance() {
    if (BaseRegistry* registry = s_instance) return registry;
    static std::mutex creation;
    const Lock lock(creation);
    if (!s_instance) s_instance = new BaseRegistry;
    return s_instance;
}

BaseRegistry::~BaseRegistry() {
    s_instance = nullptr;
}

bool BaseRegistry::addToRegistry(BaseObject* object) {
    const Lock lock(m_mutex);
    return addToRegistryImpl(object);
}

bool BaseRegistry::removeFromRegistry(const IdPair& id) {
    const Lock lock(m_mutex);
    return removeFromRegistryImpl(id);
}

BaseObject* BaseRegistry::getObjectByPair(const IdPair& id) const {
    const Lock lock(m_mutex);
    return getObjectByPairImpl(id);
}

bool BaseRegistry::addName(const std::string& name, BaseObject* object) {
    const Lock lock(m_mutex);
    return addNameImpl(name, object);
}

bool BaseRegistry::removeName(const std::string& name) {
    const Lock lock(m_mutex);
    return removeNameImpl(name);
}

bool BaseRegistry::checkName(const std::string& name) const {
    const Lock lock(m_mutex);
    return checkNameImpl(name);
}

bool BaseRegistry::changeName(const std::string& name, BaseObject* object) {
    const Lock lock(m_mutex);
    if (name == object->m_name) return true;
    if (!checkNameImpl(name)) return false;
    removeNameOf(object);
    object->m_name = name;
    return addNameImpl(name, object);
}

bool BaseRegistry::regenerateObjectIdAndUpdateRegistry(BaseObject* object) {
    const Lock lock(m_mutex);
    object->m_record = object->getRTTI();
    const std::string className = object->m_record->getName();
    if (object->getIDPair().first == className) {
        addToRegistryImpl(object);
        return true;
    }
    removeIdOf(object);
    const auto entry = m_classes.find(className);
    const quint64 number = entry == m_classes.end() ? 1 : entry->second.numbers.firstGap(1);
    object->setIDPair({className, static_cast<unsigned int>(number)});
    return addToRegistryImpl(object);
}

bool BaseRegistry::regenerateObjectNameAndUpdateRegistry(const std::string& base, BaseObject* object) {
    const Lock lock(m_mutex);
    removeNameOf(object);
    const auto& [className, number] = object->getIDPair();
    std::string name = (base.empty() ? className : base) + std::to_string(number);
    if (!checkNameImpl(name))
        name = className + std::to_string(numbersInNames(className).firstGap(quint64(number) + 1));
    object->m_name = name;
    return addNameImpl(name, object);
}

void BaseRegistry::removeObject(BaseObject* object) {
    const Lock lock(m_mutex);
    removeIdOf(object);
    removeNameOf(object);
}

SmartPtr<BaseObject> BaseRegistry::getObject(const std::string& id) const {
    const Lock lock(m_mutex);
    for (const IdPair& reading : readAsId(id))
        if (BaseObject* object = getObjectByPairImpl(reading)) return share(object);
    return nullptr;
}

SmartPtr<BaseObject> BaseRegistry::getObjectByName(const std::string& name) const {
    const Lock lock(m_mutex);
    const auto entry = m_names.find(name);
    return entry == m_names.end() ? nullptr : share(entry->second);
}

std::vector<BaseObject*> BaseRegistry::getObjectsByRTTI(const ClassRecord* record) const {
    const Lock lock(m_mutex);
    std::vector<BaseObject*> objects;
    const auto entry = m_classes.find(record ? record->getName() : "");
    if (entry == m_classes.end()) return objects;
    for (const auto& [number, object] : entry->second.objects)
        objects.push_back(object);
    return objects;
}

std::vector<BaseObject*> BaseRegistry::getObjectsDerivedFromRTTI(const ClassRecord* record) const {
    const Lock lock(m_mutex);
    std::vector<BaseObject*> objects;
    if (!record) return objects;
    for (const auto& [name, object] : m_names)
        // Asked of the record, not of the object: another thread may be constructing it just now.
        if (object && object->m_record->isDerivedFrom(record)) objects.push_back(object);
    return objects;
}

std::vector<SmartPtr<BaseObject>> BaseRegistry::getObjectsContainingName(const std::string& text) const {
    const Lock lock(m_mutex);
    std::vector<SmartPtr<BaseObject>> objects;
    for (const auto& [name, object] : m_names)
        if (name.find(text) != std::string::npos)
            if (SmartPtr<BaseObject> holder = share(object)) objects.push_back(std::move(holder));
    return objects;
}

std::vector<BaseObject*> BaseRegistry::getAllPooledObjects() const {
    const Lock lock(m_mutex);
    std::vector<BaseObject*> objects;
    for (const auto& [name, object] : m_names)
        if (object) objects.push_back(object);
    return objects;
}

int BaseRegistry::getNumOfPooledObjects() const {
    const Lock lock(m_mutex);
    return static_cast<int>(m_names.size());
}

bool BaseRegistry::addToRegistryImpl(BaseObject* object) {
    const auto& [className, number] = object->getIDPair();
    ClassEntry& entry = m_classes[className];
    entry.numbers.insert(number);
    return entry.objects.emplace(number, object).second;
}

bool BaseRegistry::removeFromRegistryImpl(const IdPair& id) {
    const auto entry = m_classes.find(id.first);
    if (entry == m_classes.end() || !entry->second.objects.erase(id.second)) return false;
    entry->second.numbers.erase(id.second);
    if (entry->second.objects.empty()) m_classes.erase(entry);
    return true;
}

BaseObject* BaseRegistry::getObjectByPairImpl(const IdPair& id) const {
    const auto entry = m_classes.find(id.first);
    if (entry == m_classes.end()) return nullptr;
    const auto object = entry->second.objects.find(id.second);
    return object == entry->second.objects.end() ? nullptr : object->second;
}

bool BaseRegistry::addNameImpl(const std::string& name, BaseObject* object) {
    if (!m_names.emplace(name, object).second) return false;
    updateNumbersInNames(name, &NumberSet::insert);
    return true;
}

bool BaseRegistry::removeNameImpl(const std::string& name) {
    if (!m_names.erase(name)) return false;
    updateNumbersInNames(name, &NumberSet::erase);
    return true;
}

bool BaseRegistry::checkNameImpl(const std::string& name) const {
    return !m_names.count(name);
}

void BaseRegistry::removeIdOf(BaseObject* object) {
    const IdPair& id = object->getIDPair();
    if (getObjectByPairImpl(id) == object) removeFromRegistryImpl(id);
}

void BaseRegistry::removeNameOf(BaseObject* object) {
    const auto entry = m_names.find(object->m_name);
    if (entry != m_names.end() && entry->second == object) removeNameImpl(object->m_name);
}

/// Built at the first clash, and kept up to date from then on.
NumberSet& BaseRegistry::numbersInNames(const std::string& className) {
    const auto [entry, isNew] = m_numbersInNames.try_emplace(className);
    if (!isNew) return entry->second;
    for (auto name = m_names.lower_bound(className); name != m_names.end(); ++name) {
        if (name->first.compare(0, className.size(), className) != 0) break;
        for (const auto& [prefix, number] : readAsId(name->first))
            if (prefix == className) entry->second.insert(number);
    }
    return entry->second;
}

void BaseRegistry::updateNumbersInNames(const std::string& name, void (NumberSet::*change)(quint64)) {
    if (m_numbersInNames.empty()) return;
    for (const auto& [className, number] : readAsId(name))
        if (const auto entry = m_numbersInNames.find(className); entry != m_numbersInNames.end())
            (entry->second.*change)(number);
}

} // namespace Brenlix::BASE
