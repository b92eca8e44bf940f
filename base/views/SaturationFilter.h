#pragma once

#include "base/views/RangeFilter.h"

namespace Brenlix::BASE {

class SaturationFilter : public RangeFilter<E_FLT_SATURATION, E_FLO_SATURATION_MIN, E_FLO_SATURATION_GAMMA,
                                            E_FLO_SATURATION_MAX> {};

} // namespace Brenlix::BASE
