#include "model/BaseBoard.h"

namespace Brenlix::MODEL {

const BASE::ClassRecord BaseBoard::ms_kRTTI("BaseBoard", &EndStrip::ms_kRTTI);

} // namespace Brenlix::MODEL
