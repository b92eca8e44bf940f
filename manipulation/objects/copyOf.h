#pragma once

#include "globals/SmartPtr.h"

namespace Brenlix::MODEL {
class Object;
}

namespace Brenlix::MANIPULATION {

/// Another piece of furniture, door or window like this one, with all that stands on it. The copy points to
/// the same parent, but joins neither that nor the scene; it has no opening.
SmartPtr<MODEL::Object> copyOf(const MODEL::Object& object);

} // namespace Brenlix::MANIPULATION
