#pragma once

namespace Brenlix::ROZOZODOZERI {

/// How long the client bears with the server, in milliseconds.
struct TimeLimits {
    int brief = 3000;    ///< for metadata, during which the user can do nothing
    int silence = 15000; ///< between two bytes of any transfer
    int total = 120000;
    int memory = 30000; ///< that an unknown id and a dead server are taken to stay so
};

/// The limits in use. A test assigns shorter ones.
inline TimeLimits& timeLimits() {
    static TimeLimits limits;
    return limits;
}

} // namespace Brenlix::ROZOZODOZERI
