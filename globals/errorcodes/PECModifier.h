#pragma once

#include "globals/errorcodes/PotentialErrorCode.h"

namespace Brenlix {

class RuntimeStateManager;

/// Common part of the small classes that bracket a risky step with its code.
class PECModifier {
public:
    PECModifier();
    PECModifier(const PECModifier&) = delete;
    PECModifier& operator=(const PECModifier&) = delete;

protected:
    void pop();
    void popOnly(E_PotentialErrorCode code); ///< leaves another step's code alone

    RuntimeStateManager* const m_manager;
};

} // namespace Brenlix
