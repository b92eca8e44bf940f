#pragma once

#include "tests/support/OgreScene.h"
#include "wrapper/SceneRenderingManager.h"

#include <gtest/gtest.h>

namespace Brenlix::TESTS {

/// The scene with its rendering manager, ready to draw.
struct Rendering : testing::Test {
    Rendering() { manager.initialize(); }

    OgreScene ogre;
    WRAPPER::SceneRenderingManager& manager = *WRAPPER::SceneRenderingManager::getInstance();
};

} // namespace Brenlix::TESTS
