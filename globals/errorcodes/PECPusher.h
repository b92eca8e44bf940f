#pragma once

#include "globals/errorcodes/PECModifier.h"
#include "globals/errorcodes/RuntimeStateManager.h"

namespace Brenlix {

/// Marks the begin of a step that ends elsewhere, with one of the poppers.
class PECPusher : public PECModifier {
public:
    explicit PECPusher(E_PotentialErrorCode code) { m_manager->addPEC(code); }
};

} // namespace Brenlix
