#pragma once

#include "model/EndStrip.h"

namespace Brenlix::MODEL {

/// A skirting board at the foot of a wall. Projects know it by the id and the name of an `EndStrip`.
class BaseBoard : public EndStrip {
    BRENLIX_OBJECT
};

} // namespace Brenlix::MODEL
