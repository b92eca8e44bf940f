#pragma once

#include "globals/errorcodes/PECModifier.h"

namespace Brenlix {

/// Marks the end of the step under way when the scope ends.
class PECScopedPoper : public PECModifier {
public:
    ~PECScopedPoper() { pop(); }
};

} // namespace Brenlix
