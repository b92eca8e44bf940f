#pragma once

#include "tests/support/RecordedLog.h"
#include "tests/support/flat/Flat.h"
#include "tests/wrapper/Rendering.h"

#include <gmock/gmock.h>

namespace Brenlix::TESTS {

/// The flat on the screen. Nothing that is done with it may leave a line in the log.
struct FlatTest : Rendering {
    static constexpr int WIDTH = 640, HEIGHT = 480;

    FlatTest() {
        ogre.resize(WIDTH, HEIGHT);
        manager.renderWindowResized(WIDTH, HEIGHT);
    }
    void TearDown() override { EXPECT_THAT(log.takeTexts(), testing::IsEmpty()); }

    RecordedLog log;
    Flat flat;
};

} // namespace Brenlix::TESTS
