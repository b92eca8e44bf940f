#pragma once

#include "model/TopBottomStructure.h"

namespace Brenlix::MODEL {

/// The floor of a room.
class Ground : public TopBottomStructure {
    BRENLIX_OBJECT
public:
    Ground();
};

} // namespace Brenlix::MODEL
