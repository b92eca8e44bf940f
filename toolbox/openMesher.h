#pragma once

#include "mesher/Mesher.h"

namespace Brenlix::TOOLBOX {

/// Throws when it is missing from the installation.
const MESHER::Mesher& openMesher();

/// Begins to open it in the background: its libraries take a fifth of a second, for which `openMesher` would
/// wait.
void prepareMesher();

} // namespace Brenlix::TOOLBOX
