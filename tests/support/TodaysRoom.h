#pragma once

#include "tests/support/OldHome.h"
#include "tests/support/ReferenceRoom.h"

namespace Brenlix::TESTS {

/// The walls, base boards and openings of an old home as the toolbox builds them today.
class TodaysRoom : public ReferenceRoom {
public:
    explicit TodaysRoom(const OldHome& home);

private:
    void cut(const OldHome::Opening& opening);
};

} // namespace Brenlix::TESTS
