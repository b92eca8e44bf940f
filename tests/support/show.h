#pragma once

namespace Brenlix::TESTS {

/// What a test program does in place of its tests when it is started with "--show", if it has something to
/// show. Gives the exit code.
inline int (*show)() = nullptr;

} // namespace Brenlix::TESTS
