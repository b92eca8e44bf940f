#pragma once

#include "base/views/RangeFilter.h"

namespace Brenlix::BASE {

class ContrastFilter
    : public RangeFilter<E_FLT_CONTRAST, E_FLO_CONTRAST_MIN, E_FLO_CONTRAST_GAMMA, E_FLO_CONTRAST_MAX> {};

} // namespace Brenlix::BASE
