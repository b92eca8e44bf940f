#pragma once

#include "base/views/Camera.h"

namespace Brenlix::NAVIGATION {
class Navigation;
}

namespace Brenlix::WORKBENCH {

/// What the user sees through it at the moment. The proportions of a picture are left to whoever takes it.
BASE::Camera viewOf(const NAVIGATION::Navigation& navigation);

} // namespace Brenlix::WORKBENCH
