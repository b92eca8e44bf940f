#pragma once

#include "base/math/Vector2.h"

namespace Brenlix::FLOORCONSTRUCT {

// Angles on the construction plane, in radians. The vectors may have any length; one without gives 0.

/// The counter-clockwise turn from a to b, negated: in (-2 pi, 0]. The plane's y is the scene's z, so this is
/// the turn about the scene's vertical axis that takes a to b.
double getAngle(const BASE::Vector2& a, const BASE::Vector2& b);

/// The clockwise turn from a to b, in [0, 2 pi): the angle of a wall as the panel shows and takes it.
double getClockwiseAngle(const BASE::Vector2& a, const BASE::Vector2& b);

} // namespace Brenlix::FLOORCONSTRUCT
