#pragma once

#include <QtGlobal>
#include <atomic>

namespace Brenlix::BASE {

/// Lets whoever holds a plain pointer ask whether its target still exists, also long after it is gone.
///
/// The target has a `Lifetime` as a member and hands out stamps. Stamps are plain values: they register
/// nowhere, so that they cost as little as the pointers beside them and can be taken on any thread.
class Lifetime {
public:
    class Stamp {
    public:
        Stamp() = default; ///< of something that never lived
        bool isAlive() const { return m_counter && m_counter->load(std::memory_order_relaxed) == m_count; }

    private:
        friend class Lifetime;
        Stamp(const std::atomic<quint64>* counter, quint64 count) : m_counter(counter), m_count(count) {}

        const std::atomic<quint64>* m_counter = nullptr;
        quint64 m_count = 0;
    };

    Lifetime();
    ~Lifetime();

    /// A copy lives a life of its own, and an assigned target lives on.
    Lifetime(const Lifetime&) : Lifetime() {}
    Lifetime& operator=(const Lifetime&) { return *this; }

    Stamp stamp() const { return Stamp(m_counter, m_count); }

private:
    std::atomic<quint64>* m_counter; ///< goes up when this lifetime ends
    quint64 m_count; ///< until then; an atomic read in a loop would keep the compiler from hoisting others
};

} // namespace Brenlix::BASE
