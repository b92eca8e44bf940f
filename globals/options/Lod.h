#pragma once

#include "globals/options/EnumNames.h"

namespace Brenlix {

/// The levels of detail in which a node can show its geometry.
enum E_Lod : int {
    FULL = 1,
    LOD_MIN_CUBE = 2 ///< a box as large as the object
};

} // namespace Brenlix
