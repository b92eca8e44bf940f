#pragma once

#include "globals/SmartPtr.h"

#include <vector>

namespace Brenlix::BASE {
class BaseObject;
}
namespace Brenlix::MODEL {
class Object;
}

namespace Brenlix::MANIPULATION {

/// Turns a chair on the floor to the table through whose top its back would stick. Where no turn helps, it
/// also moves out to the nearest side with room for it. Other furniture that is too tall for below a table
/// only moves out. Rays pass through what is ignored.
void seatAtTable(const SmartPtr<MODEL::Object>& chair,
                 const std::vector<SmartPtr<BASE::BaseObject>>& ignored);

} // namespace Brenlix::MANIPULATION
