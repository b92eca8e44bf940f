#pragma once

#include "conversion/collada/Collada.h"

#include <string_view>
#include <unordered_map>

namespace Brenlix::CONVERSION {

/// Records by a name of theirs. The first of a name counts. Records must neither move nor end before it.
template<typename Record>
class RecordsByName {
public:
    void add(const std::string& name, const Record& record) {
        if (!name.empty()) m_records.try_emplace(name, &record);
    }

    const Record* named(std::string_view name) const {
        const auto found = m_records.find(name);
        return found == m_records.end() ? nullptr : found->second;
    }

    /// By a reference within the document, "#name"; some exporters leave the "#" out.
    const Record* at(std::string_view url) const {
        return named(url.substr(url.substr(0, 1) == "#" ? 1 : 0));
    }

private:
    std::unordered_map<std::string_view, const Record*> m_records;
};

/// What the references of a document can lead to, by id.
struct ColladaIndex {
    explicit ColladaIndex(const Collada& document);

    RecordsByName<DAE_Node> nodes; ///< of all libraries and scenes, at every depth
    RecordsByName<DAE_Geometry> geometries;
    RecordsByName<DAE_Material> materials;
    RecordsByName<DAE_Effect> effects;
    RecordsByName<DAE_Image> images; ///< by their names first, then by their ids
};

} // namespace Brenlix::CONVERSION
