#pragma once

#include <map>
#include <string>
#include <vector>

namespace Brenlix::BASE {

/// Copies of values, each kept under the name that it had when it came (`T::getName`), in the byte order of
/// the names.
template<typename T>
class NamedValues {
public:
    bool add(const T& value) { return m_values.emplace(value.getName(), value).second; } ///< false when taken
    void replace(const T& value) { m_values.insert_or_assign(value.getName(), value); }
    bool remove(const std::string& name) { return m_values.erase(name); }
    void clear() { m_values.clear(); }

    bool contains(const std::string& name) const { return m_values.count(name); }
    unsigned int count() const { return static_cast<unsigned int>(m_values.size()); }

    /// The value itself, made from the name when it is missing. Good until it is removed.
    T& operator[](const std::string& name) { return m_values.try_emplace(name, name).first->second; }

    std::vector<T> all() const {
        std::vector<T> values;
        for (const auto& [name, value] : m_values)
            values.push_back(value);
        return values;
    }

private:
    std::map<std::string, T> m_values;
};

} // namespace Brenlix::BASE
