#pragma once

#include "base/registry/BaseRegistry.h"
#include "base/scene/Node.h"
#include "globals/SmartPtr.h"

#include <algorithm>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

/// In a class: a list of children with all its operations. `BRENLIX_CHILDREN(Wall, Wall, Walls)` gives
/// `getWalls`, `setWalls`, `addWall`, `removeWall`, `removeWallById`, `getWallById`, `getWallByName`,
/// `inList`.
///
/// Lists keep the order in which children came, and no child twice. Where owner and child are both scene
/// nodes, a listed child hangs below its owner's node. Taking a child out never clears it: others may hold
/// it.
///
/// The source file has the matching `BRENLIX_CHILDREN_OF`: the classes of the building refer to each other in
/// cycles, and only there are they all complete.
#define BRENLIX_CHILDREN(Child, One, Many)                                                                   \
public:                                                                                                      \
    const std::vector<::Brenlix::SmartPtr<Child>>& get##Many() const {                                       \
        return m_##Many;                                                                                     \
    }                                                                                                        \
    void set##Many(const std::vector<::Brenlix::SmartPtr<Child>>& children);                                 \
    bool add##One(const ::Brenlix::SmartPtr<Child>& child);                                                  \
    bool remove##One(const ::Brenlix::SmartPtr<Child>& child);                                               \
    bool remove##One##ById(const std::string& id);                                                           \
    ::Brenlix::SmartPtr<Child> get##One##ById(const std::string& id) const;                                  \
    ::Brenlix::SmartPtr<Child> get##One##ByName(const std::string& name) const;                              \
    bool inList(const ::Brenlix::SmartPtr<Child>& child) const;                                              \
                                                                                                             \
private:                                                                                                     \
    std::vector<::Brenlix::SmartPtr<Child>> m_##Many;

#define BRENLIX_CHILDREN_OF(Owner, Child, One, Many)                                                         \
    void Owner::set##Many(const std::vector<SmartPtr<Child>>& children) {                                    \
        replaceChildren(*this, m_##Many, children);                                                          \
    }                                                                                                        \
    bool Owner::add##One(const SmartPtr<Child>& child) {                                                     \
        return addChild(*this, m_##Many, child);                                                             \
    }                                                                                                        \
    bool Owner::remove##One(const SmartPtr<Child>& child) {                                                  \
        return removeChild(*this, m_##Many, child);                                                          \
    }                                                                                                        \
    bool Owner::remove##One##ById(const std::string& id) {                                                   \
        return removeChild(*this, m_##Many, childById(m_##Many, id));                                        \
    }                                                                                                        \
    SmartPtr<Child> Owner::get##One##ById(const std::string& id) const {                                     \
        return childById(m_##Many, id);                                                                      \
    }                                                                                                        \
    SmartPtr<Child> Owner::get##One##ByName(const std::string& name) const {                                 \
        return childByName(m_##Many, name);                                                                  \
    }                                                                                                        \
    bool Owner::inList(const SmartPtr<Child>& child) const {                                                 \
        return isListed(m_##Many, child);                                                                    \
    }

/// In a class: one shared object that can be replaced and may be null. The source file has the matching
/// `BRENLIX_REFERENCE_OF`.
#define BRENLIX_REFERENCE(Type, Name)                                                                        \
public:                                                                                                      \
    ::Brenlix::SmartPtr<Type> get##Name() const;                                                             \
    void set##Name(const ::Brenlix::SmartPtr<Type>& object);                                                 \
                                                                                                             \
private:                                                                                                     \
    ::Brenlix::SmartPtr<Type> m_##Name;

#define BRENLIX_REFERENCE_OF(Owner, Type, Name)                                                              \
    SmartPtr<Type> Owner::get##Name() const {                                                                \
        return m_##Name;                                                                                     \
    }                                                                                                        \
    void Owner::set##Name(const SmartPtr<Type>& object) {                                                    \
        m_##Name = object;                                                                                   \
    }

namespace Brenlix::MODEL {

template<typename T>
using Children = std::vector<SmartPtr<T>>;

template<typename Owner, typename T>
constexpr bool HANGS_BELOW = std::is_base_of_v<BASE::Node, Owner>&& std::is_base_of_v<BASE::Node, T>;

template<typename Owner, typename T>
void attachChild(Owner& owner, const SmartPtr<T>& child) {
    if constexpr (HANGS_BELOW<Owner, T>) owner.attach(child.get());
}

template<typename Owner, typename T>
void detachChild(Owner& owner, const SmartPtr<T>& child) {
    if constexpr (HANGS_BELOW<Owner, T>) owner.detach(child.get());
}

template<typename T>
bool isListed(const Children<T>& children, const SmartPtr<T>& child) {
    return std::find(children.begin(), children.end(), child) != children.end();
}

/// False for null and for a child that is listed already.
template<typename Owner, typename T>
bool addChild(Owner& owner, Children<T>& children, const SmartPtr<T>& child) {
    if (!child || isListed(children, child)) return false;
    attachChild(owner, child);
    children.push_back(child);
    return true;
}

template<typename Owner, typename T>
bool removeChild(Owner& owner, Children<T>& children, const SmartPtr<T>& child) {
    const auto position = std::find(children.begin(), children.end(), child);
    if (!child || position == children.end()) return false;
    const SmartPtr<T> removed = *position; // `child` may be the very entry that goes
    children.erase(position);
    detachChild(owner, removed);
    return true;
}

/// Takes the new list as it is, with nulls and repetitions.
template<typename Owner, typename T>
void replaceChildren(Owner& owner, Children<T>& children, Children<T> replacement) {
    for (const SmartPtr<T>& child : children)
        detachChild(owner, child);
    children = std::move(replacement);
    for (const SmartPtr<T>& child : children)
        attachChild(owner, child);
}

/// The child with this id, or null.
template<typename T>
SmartPtr<T> childById(const Children<T>& children, const std::string& id) {
    const SmartPtr<BASE::BaseObject> object = BASE::BaseRegistry::getInstance()->getObject(id);
    const auto position = std::find(children.begin(), children.end(), object);
    return !object || position == children.end() ? nullptr : *position;
}

/// The first child with this display name, or null.
template<typename T>
SmartPtr<T> childByName(const Children<T>& children, const std::string& name) {
    for (const SmartPtr<T>& child : children)
        if (child && child->getName() == name) return child;
    return nullptr;
}

/// Empties the list, and every child for all who hold it. The list goes first: in a damaged project a child
/// may hold its owner.
template<typename T>
void clearChildren(Children<T>& children) {
    for (const SmartPtr<T>& child : std::exchange(children, {}))
        if (child) child->clear();
}

template<typename T>
void clearChild(SmartPtr<T>& child) {
    if (const SmartPtr<T> old = std::exchange(child, nullptr)) old->clear();
}

} // namespace Brenlix::MODEL
