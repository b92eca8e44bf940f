#pragma once

#include "globals/errorcodes/PECModifier.h"

namespace Brenlix {

/// Marks the end of the step under way.
class PECPoper : public PECModifier {
public:
    PECPoper() { pop(); }
};

} // namespace Brenlix
