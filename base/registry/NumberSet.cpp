#include "base/registry/NumberSet.h"

namespace Brenlix::BASE {

void NumberSet::insert(quint64 number) {
    if (firstGap(number) != number) return;
    quint64 first = number;
    if (const auto before = m_runs.find(number); before != m_runs.end()) {
        first = before->second;
        m_runs.erase(before);
    }
    const auto after = m_runs.upper_bound(number);
    if (after != m_runs.end() && after->second == number + 1)
        after->second = first;
    else
        m_runs.emplace_hint(after, number + 1, first);
}

void NumberSet::erase(quint64 number) {
    const auto run = m_runs.upper_bound(number);
    if (run == m_runs.end() || run->second > number) return;
    if (run->second < number) m_runs.emplace_hint(run, number, run->second);
    if (run->first == number + 1)
        m_runs.erase(run);
    else
        run->second = number + 1;
}

quint64 NumberSet::firstGap(quint64 start) const {
    const auto run = m_runs.upper_bound(start);
    return run == m_runs.end() || run->second > start ? start : run->first;
}

} // namespace Brenlix::BASE
