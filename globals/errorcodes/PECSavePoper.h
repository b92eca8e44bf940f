#pragma once

#include "globals/errorcodes/PECModifier.h"

namespace Brenlix {

/// Marks the end of a step, unless another one is under way.
class PECSavePoper : public PECModifier {
public:
    explicit PECSavePoper(E_PotentialErrorCode code) { popOnly(code); }
};

} // namespace Brenlix
