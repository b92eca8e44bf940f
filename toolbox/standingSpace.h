#pragma once

#include "base/math/Vector3.h"

namespace Brenlix::MODEL {
class Object;
}

namespace Brenlix::TOOLBOX {

/// The room for a thing that stands on another piece of furniture, in that one's frame: above its top, or
/// above a board within it. It ends at the edges of the piece, or at what rises from there, such as a shelf's
/// sides.
struct StandingSpace {
    BASE::Vector3 min; ///< its y is the height of what the thing stands on
    BASE::Vector3 max;
};

/// Both need a geometry.
StandingSpace findStandingSpace(MODEL::Object& thing, MODEL::Object& carrier);

} // namespace Brenlix::TOOLBOX
