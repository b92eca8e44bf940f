#pragma once

#include "globals/errorcodes/PECModifier.h"
#include "globals/errorcodes/RuntimeStateManager.h"

namespace Brenlix {

/// Marks a step for as long as the object lives.
class PECScopedPusher : public PECModifier {
public:
    explicit PECScopedPusher(E_PotentialErrorCode code) { m_manager->addPEC(code); }
    ~PECScopedPusher() { m_manager->restoreLastPEC(); }
};

} // namespace Brenlix
