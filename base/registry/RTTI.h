#pragma once

#include <string>
#include <vector>

namespace Brenlix::BASE {

class BaseObject;

template<typename Root>
class RTTI;

/// The record of one registered class: its name and the record of its parent.
///
/// Every class below `BaseObject` owns one as a static member. Together they let classes be tested and
/// found by name, across all libraries. They enter the list while libraries are loaded, in any order:
/// only the address of the parent is used until then.
template<>
class RTTI<BaseObject> {
public:
    RTTI(const char* name, const RTTI* parent);
    virtual ~RTTI();

    /// Copies are not registered.
    RTTI(const RTTI&) = default;
    RTTI& operator=(const RTTI&) = default;

    const char* getName() const { return m_name.c_str(); } ///< without namespace
    const RTTI* getBaseRTTI() const { return m_parent; }   ///< null for `BaseObject`

    /// Whether `ancestor` is this record or one above it.
    bool isDerivedFrom(const RTTI* ancestor) const;

    void registerRTTI() const;
    void unregisterRTTI() const;

    /// The first registered record of this name, or null.
    static const RTTI* getType(const char* name);

    /// In the order of registration; null while there is none.
    static std::vector<const RTTI*>* s_classes;

private:
    const RTTI* m_parent;
    std::string m_name;
};

using ClassRecord = RTTI<BaseObject>;

} // namespace Brenlix::BASE
