#pragma once

#include "model/BreakthroughObject.h"

namespace Brenlix::MODEL {

/// A door in a wall.
class Door : public BreakthroughObject {
    BRENLIX_OBJECT
public:
    explicit Door(const SmartPtr<BASE::BaseObject>& parent);
};

} // namespace Brenlix::MODEL
