#pragma once

#include "globals/errorcodes/PECModifier.h"

namespace Brenlix {

/// Marks the end of a step when the scope ends, unless another one is under way.
class PECScopedSavePoper : public PECModifier {
public:
    explicit PECScopedSavePoper(E_PotentialErrorCode code) : m_code(code) {}
    ~PECScopedSavePoper() { popOnly(m_code); }

private:
    const E_PotentialErrorCode m_code;
};

} // namespace Brenlix
