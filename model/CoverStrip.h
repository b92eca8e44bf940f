#pragma once

#include "model/EndStrip.h"

namespace Brenlix::MODEL {

/// A strip that covers a joint. Projects know it by the id and the name of an `EndStrip`.
class CoverStrip : public EndStrip {
    BRENLIX_OBJECT
};

} // namespace Brenlix::MODEL
