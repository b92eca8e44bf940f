#pragma once

#include "rozozodozeri/EnvironmentTheme.h"

#include <map>

namespace Brenlix::ROZOZODOZERI {

/// The way to the server's environment themes. It holds nothing: make one for each use.
class EnvironmentThemeHandler {
public:
    /// By their ids; asks the server while there are none. The themes stay to the end of the program.
    std::map<int, EnvironmentTheme*> getAllCachedEnvironments() const;

    /// Asks the server again, as after a change of language. Known themes are updated where they are.
    bool refreshEnvironments() const;

    /// Fetches the theme unless it is there, and waits for it. Answers whether its folder exists.
    bool downloadTheme(int id) const;
};

} // namespace Brenlix::ROZOZODOZERI
