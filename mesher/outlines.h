#pragma once

#include <gp_Pnt.hxx>
#include <vector>

namespace Brenlix::MESHER {

/// An outline that can be meshed: at least three points, no two neighbours in one place, some area, and no
/// edge that crosses another or lies on it. Touching in a point is allowed.
bool isMeshable(const std::vector<gp_Pnt>& points);

} // namespace Brenlix::MESHER
