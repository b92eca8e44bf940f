#pragma once

#include "base/registry/BaseObject.h"
#include "base/registry/NumberSet.h"

#include <atomic>
#include <map>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

namespace Brenlix::BASE {

/// The index of all living registered objects, by id ("Wall3"), by display name and by class.
///
/// Objects enter and leave by themselves; the registry doesn't keep them alive. Every operation is safe on
/// any thread. Plain pointers in a result are good for as long as the caller knows their objects to live;
/// results of type `SmartPtr` leave out what is being destroyed.
class BaseRegistry {
public:
    using IdPair = std::pair<std::string, unsigned int>; ///< class name and number

    static BaseRegistry* getInstance();
    ~BaseRegistry();
    BaseRegistry(const BaseRegistry&) = delete;
    BaseRegistry& operator=(const BaseRegistry&) = delete;

    /// Registers the object under the id that it has; false when that is taken.
    bool addToRegistry(BaseObject* object);
    /// Removes the entry, whatever object it leads to; false when there is none.
    bool removeFromRegistry(const IdPair& id);
    BaseObject* getObjectByPair(const IdPair& id) const;

    bool addName(const std::string& name, BaseObject* object); ///< false when the name is taken
    /// Removes the entry, whatever object it leads to; false when there is none.
    bool removeName(const std::string& name);
    bool checkName(const std::string& name) const; ///< whether the name is free

    /// Renames the object; false, and no change, when another entry has the name.
    bool changeName(const std::string& name, BaseObject* object);

    /// Registers the object under the class that it is now, with the smallest number that is free there.
    bool regenerateObjectIdAndUpdateRegistry(BaseObject* object);

    /// Names the object `base` and its number. An empty `base` stands for the class name; so does one whose
    /// name is taken, and the number then goes up until the name is free. Always true.
    bool regenerateObjectNameAndUpdateRegistry(const std::string& base, BaseObject* object);

    /// Takes a dying object's own entries out, and nobody else's.
    void removeObject(BaseObject* object);

    SmartPtr<BaseObject> getObject(const std::string& id) const; ///< by "Wall3"; null when there is none
    SmartPtr<BaseObject> getObjectByName(const std::string& name) const;

    /// The objects of exactly this class, by number.
    std::vector<BaseObject*> getObjectsByRTTI(const ClassRecord* record) const;

    /// All others list objects in the byte order of their display names.
    std::vector<BaseObject*> getObjectsDerivedFromRTTI(const ClassRecord* record) const;
    std::vector<SmartPtr<BaseObject>> getObjectsContainingName(const std::string& text) const;
    std::vector<BaseObject*> getAllPooledObjects() const;
    int getNumOfPooledObjects() const;

protected:
    BaseRegistry() = default;

private:
    struct ClassEntry {
        std::map<unsigned int, BaseObject*> objects;
        NumberSet numbers; ///< the keys of `objects`
    };
    using Lock = std::lock_guard<std::mutex>;

    // These expect the mutex to be held.
    bool addToRegistryImpl(BaseObject* object);
    bool removeFromRegistryImpl(const IdPair& id);
    BaseObject* getObjectByPairImpl(const IdPair& id) const;
    bool addNameImpl(const std::string& name, BaseObject* object);
    bool removeNameImpl(const std::string& name);
    bool checkNameImpl(const std::string& name) const;
    void removeIdOf(BaseObject* object); ///< leaves an entry that leads to another object, like the next
    void removeNameOf(BaseObject* object);

    NumberSet& numbersInNames(const std::string& className);
    void updateNumbersInNames(const std::string& name, void (NumberSet::*change)(quint64));

    static std::atomic<BaseRegistry*> s_instance;

    std::map<std::string, ClassEntry> m_classes; ///< classes without objects have no entry
    std::map<std::string, BaseObject*> m_names;

    /// For classes whose default names clashed: the numbers n for which the name "class n" is taken.
    std::map<std::string, NumberSet> m_numbersInNames;
    mutable std::mutex m_mutex;
};

} // namespace Brenlix::BASE
