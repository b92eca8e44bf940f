#pragma once

#include "globals/SmartPtr.h"

#include <algorithm>
#include <vector>

namespace Brenlix::FLOORCONSTRUCT {

/// What an edit has done to one flag of many objects, all in all: a flag that is back where it started has
/// not changed.
template<typename T>
class ChangeLog {
public:
    struct Change {
        SmartPtr<T> object;
        bool before;
        bool after;
    };

    void record(const SmartPtr<T>& object, bool before, bool after) {
        const auto known = std::find_if(m_changes.begin(), m_changes.end(),
                                        [&object](const Change& change) { return change.object == object; });
        if (known == m_changes.end()) {
            if (before != after) m_changes.push_back({object, before, after});
        } else if (after == known->before) {
            m_changes.erase(known);
        }
    }
    void clear() { m_changes.clear(); }

    // One change for each object whose flag differs now.
    auto begin() const { return m_changes.begin(); }
    auto end() const { return m_changes.end(); }
    bool empty() const { return m_changes.empty(); }

private:
    std::vector<Change> m_changes;
};

} // namespace Brenlix::FLOORCONSTRUCT
