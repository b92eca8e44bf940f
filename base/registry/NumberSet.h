#pragma once

#include <QtGlobal>
#include <map>

namespace Brenlix::BASE {

/// A set of numbers that finds its gaps quickly, however many numbers it holds.
class NumberSet {
public:
    void insert(quint64 number);
    void erase(quint64 number);

    /// The smallest number from `start` upwards that is not in the set.
    quint64 firstGap(quint64 start) const;

private:
    /// Each run of neighbours as (one past its last number, its first number).
    std::map<quint64, quint64> m_runs;
};

} // namespace Brenlix::BASE
