#pragma once

#include <atomic>

namespace Brenlix {

/// Base of every object that is shared through `SmartPtr`: it carries the number of its holders.
///
/// A count below 0 means that the object is being destroyed; `SmartPtr` then leaves it alone.
class SmartObject {
public:
    virtual ~SmartObject();

    /// Both return the new count. Neither deletes: that is the smart pointer's decision.
    int incRef() { return ++m_refCount; }
    int decRef() { return --m_refCount; }

    /// For `SmartPtr`: adds a holder, unless the object is being destroyed.
    bool hold() {
        int holders = m_refCount;
        while (holders >= 0 && !m_refCount.compare_exchange_weak(holders, holders + 1)) {
        }
        return holders >= 0;
    }
    /// For `SmartPtr`: takes a holder away. True for the last one, who has to delete the object; it is marked
    /// as being destroyed in the same step, so that no other thread can still become its holder.
    bool letGo() {
        int holders = m_refCount;
        while (!m_refCount.compare_exchange_weak(holders, holders == 1 ? -1 : holders - 1)) {
        }
        return holders == 1;
    }

    int getRefCount() const { return m_refCount; }

    /// How many of these objects are alive in the process.
    int getObjCount() const { return static_cast<int>(s_numObjects.load()); }

protected:
    SmartObject();

    /// Holders belong to an object, not to its value: a copy starts without any, and an assigned
    /// object keeps its own.
    SmartObject(const SmartObject&);
    SmartObject& operator=(const SmartObject&) { return *this; }

private:
    std::atomic<int> m_refCount{0};
    static std::atomic<unsigned int> s_numObjects;
};

} // namespace Brenlix
