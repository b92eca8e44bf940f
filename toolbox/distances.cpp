#include "toolbox/distances.h"

#include "model/Object.h"

#include <utility>

namespace Brenlix::TOOLBOX {

namespace {

constexpr const char* GROUP = "distance";

constexpr std::pair<const char*, double Distances::*> ATTRIBUTES[] = {
    {"west", &Distances::west},   {"east", &Distances::east},          {"north", &Distances::north},
    {"south", &Distances::south}, {"parent_dist", &Distances::parent},
};

} // namespace

void storeDistances(MODEL::Object& object, const Distances& distances) {
    BASE::AttributeGroup group(GROUP);
    group.setTransient();
    for (const auto& [name, distance] : ATTRIBUTES)
        group.addAttribute(BASE::Attribute(name, distances.*distance, true));
    object.removeAttributeGroup(GROUP);
    object.addAttributeGroup(group);
}

std::optional<Distances> findDistances(MODEL::Object& object) {
    if (!object.existAttributeGroup(GROUP)) return {};
    BASE::AttributeGroup& group = object.getAttributeGroup(GROUP);
    Distances distances;
    for (const auto& [name, distance] : ATTRIBUTES) {
        if (!group.existAttribute(name)) return {};
        distances.*distance = group.getAttribute(name).getNumValue();
    }
    return distances;
}

} // namespace Brenlix::TOOLBOX
