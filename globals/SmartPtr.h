#pragma once

#include <cstddef>
#include <functional>
#include <type_traits>
#include <utility>

namespace Brenlix {

/// Shares a `SmartObject`: the last holder that lets go deletes it.
///
/// Objects that are being destroyed (their count is negative) are neither counted nor deleted again,
/// so a destructor may hand out pointers to itself. An object that nobody holds yet is deleted by the
/// first holder that releases it.
template<typename T>
class SmartPtr {
public:
    SmartPtr() = default;
    SmartPtr(std::nullptr_t) {}
    SmartPtr(T* object) : m_object(object) {
        if (m_object) m_object->hold();
    }
    SmartPtr(const SmartPtr& other) : SmartPtr(other.m_object) {}
    SmartPtr(SmartPtr&& other) noexcept : m_object(std::exchange(other.m_object, nullptr)) {}
    template<typename Derived, typename = std::enable_if_t<std::is_convertible_v<Derived*, T*>>>
    SmartPtr(const SmartPtr<Derived>& other) : SmartPtr(other.get()) {}
    ~SmartPtr() { release(std::exchange(m_object, nullptr)); }

    /// The new object is taken before the old one is released: the old one may be all that keeps the
    /// new one alive, as in `node = node->child()`.
    SmartPtr& operator=(SmartPtr other) noexcept {
        release(std::exchange(m_object, std::exchange(other.m_object, nullptr)));
        return *this;
    }

    T* get() const { return m_object; }
    T* operator->() const { return m_object; }
    T& operator*() const { return *m_object; }
    explicit operator bool() const { return m_object != nullptr; }

private:
    static void release(T* object) {
        if (object && object->letGo()) delete object;
    }

    T* m_object = nullptr;
};

template<typename A, typename B>
bool operator==(const SmartPtr<A>& a, const SmartPtr<B>& b) {
    return a.get() == b.get();
}
template<typename A, typename B>
bool operator!=(const SmartPtr<A>& a, const SmartPtr<B>& b) {
    return a.get() != b.get();
}
template<typename A, typename B>
bool operator==(const SmartPtr<A>& a, B* b) {
    return a.get() == b;
}
template<typename A, typename B>
bool operator!=(const SmartPtr<A>& a, B* b) {
    return a.get() != b;
}
template<typename A, typename B>
bool operator==(A* a, const SmartPtr<B>& b) {
    return a == b.get();
}
template<typename A, typename B>
bool operator!=(A* a, const SmartPtr<B>& b) {
    return a != b.get();
}
template<typename A>
bool operator==(const SmartPtr<A>& a, std::nullptr_t) {
    return !a.get();
}
template<typename A>
bool operator!=(const SmartPtr<A>& a, std::nullptr_t) {
    return a.get();
}

/// Orders smart pointers in sets and maps by the address that they hold.
template<typename T>
struct Compare {
    bool operator()(SmartPtr<T> a, SmartPtr<T> b) const { return std::less<T*>()(a.get(), b.get()); }
};

} // namespace Brenlix
