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

/// Where a chair belongs that is to stand there on the floor: turned to the table through whose top its back
/// would stick. Where no turn helps, also out at the nearest side with room for it. Other furniture that is
/// too tall for below a table only moves out. Rays pass through what is ignored.
BASE::Pose seatAtTable(const SmartPtr<MODEL::Object>& chair, const BASE::Pose& pose,
                       const std::vector<SmartPtr<BASE::BaseObject>>& ignored);

} // namespace Brenlix::MANIPULATION
