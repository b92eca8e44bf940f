#pragma once

#include "model/BreakthroughObject.h"

namespace Brenlix::MODEL {

/// A window in a wall.
class Window : public BreakthroughObject {
    BRENLIX_OBJECT
public:
    explicit Window(const SmartPtr<BASE::BaseObject>& parent);
};

} // namespace Brenlix::MODEL
