#pragma once

#include <algorithm>
#include <vector>

namespace Brenlix::MODEL {

/// Numbers that are kept with an object and saved with the project; none is added twice.
class DescriptionIds {
public:
    const std::vector<unsigned int>& getDescriptionIds() const { return m_ids; }
    void setDescriptionIds(const std::vector<unsigned int>& ids) { m_ids = ids; }

    bool addDescriptionId(unsigned int id) {
        if (inList(id)) return false;
        m_ids.push_back(id);
        return true;
    }
    bool removeDescriptionId(unsigned int id) {
        const auto position = std::find(m_ids.begin(), m_ids.end(), id);
        if (position == m_ids.end()) return false;
        m_ids.erase(position);
        return true;
    }
    bool inList(unsigned int id) const { return std::find(m_ids.begin(), m_ids.end(), id) != m_ids.end(); }

private:
    std::vector<unsigned int> m_ids;
};

} // namespace Brenlix::MODEL
