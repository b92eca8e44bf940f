#include "base/registry/Lifetime.h"

#include <mutex>
#include <vector>

namespace Brenlix::BASE {

namespace {

/// Counters between two lives. As stamps may look at a counter at any time, none is ever deleted: the next
/// lifetime goes on counting where the last one stopped.
struct Counters {
    std::mutex mutex;
    std::vector<std::atomic<quint64>*> free;
};

Counters& counters() {
    static auto* instance = new Counters; // outlives all static objects
    return *instance;
}

} // namespace

Lifetime::Lifetime() {
    const std::lock_guard<std::mutex> lock(counters().mutex);
    auto& free = counters().free;
    if (free.empty()) free.push_back(new std::atomic<quint64>(0));
    m_counter = free.back();
    free.pop_back();
    m_count = *m_counter;
}

Lifetime::~Lifetime() {
    ++*m_counter;
    const std::lock_guard<std::mutex> lock(counters().mutex);
    counters().free.push_back(m_counter);
}

} // namespace Brenlix::BASE
