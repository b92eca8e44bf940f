#pragma once

#include "globals/settings/ConfigManager.h"

namespace Brenlix::TESTS {

/// From here on the settings and all that hangs on them are what the next start of the program finds.
inline void restart() {
    delete static_cast<QObject*>(ConfigManager::getInstance());
}

} // namespace Brenlix::TESTS
