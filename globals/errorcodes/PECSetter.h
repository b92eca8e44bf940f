#pragma once

#include "globals/errorcodes/PECModifier.h"
#include "globals/errorcodes/RuntimeStateManager.h"

namespace Brenlix {

/// Turns the step under way into another one.
class PECSetter : public PECModifier {
public:
    explicit PECSetter(E_PotentialErrorCode code) { m_manager->setCurrentPEC(code); }
};

} // namespace Brenlix
