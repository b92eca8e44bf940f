#pragma once

#include <array>

namespace Brenlix::CONVERSION {

/// What the triangulators give: three indices into the caller's vertices, counter-clockwise.
using Triangle = std::array<int, 3>;

} // namespace Brenlix::CONVERSION
