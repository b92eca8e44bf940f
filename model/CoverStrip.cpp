#include "model/CoverStrip.h"

namespace Brenlix::MODEL {

const BASE::ClassRecord CoverStrip::ms_kRTTI("CoverStrip", &EndStrip::ms_kRTTI);

} // namespace Brenlix::MODEL
