#pragma once

#include "globals/PECModifier.h"

namespace Brenlix {

/// Marks the end of the step under way.
class PECPoper : public PECModifier {
public:
    PECPoper() { pop(); }
};

} // namespace Brenlix
