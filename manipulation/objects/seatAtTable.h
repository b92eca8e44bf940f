#pragma once

#include "base/scene/Pose.h"
#include "globals/SmartPtr.h"

#include <vector>

namespace Brenlix::BASE {
class BaseObject;
}
namespace Brenlix::MODEL {
class Object;
}

namespace Brenlix::MANIPULATION {

/// Where something belongs that is to stand there on the floor, but would stick through the top of a table or
/// stand in a cupboard. A chair turns to the table, and where no turn helps, also moves out at the nearest
/// side with room for it. All other furniture only moves out, and so does a chair beside a cupboard. Rays
/// pass through what is ignored.
BASE::Pose seatAtTable(const SmartPtr<MODEL::Object>& thing, const BASE::Pose& pose,
                       const std::vector<SmartPtr<BASE::BaseObject>>& ignored);

} // namespace Brenlix::MANIPULATION
