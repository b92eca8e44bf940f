#pragma once

#include "globals/Constants.h"

#include <optional>

namespace Brenlix::MODEL {
class Object;
}

namespace Brenlix::TOOLBOX {

/// How far an object is from the edges of what it stands on, in centimetres; infinite where that can't be
/// measured.
struct Distances {
    double west = DOUBLE_INF;
    double east = DOUBLE_INF;
    double north = DOUBLE_INF;
    double south = DOUBLE_INF;
    double parent = DOUBLE_INF;
};

// The object keeps them as its attributes "west", "east", "north", "south" and "parent_dist" in the group
// "distance".
void storeDistances(MODEL::Object& object, const Distances& distances);
std::optional<Distances> findDistances(MODEL::Object& object); ///< none before they are stored

} // namespace Brenlix::TOOLBOX
