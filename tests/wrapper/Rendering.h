#pragma once

#include "tests/support/OgreScene.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <gtest/gtest.h>

namespace Brenlix::TESTS {

/// The scene with its rendering manager, ready to draw.
struct Rendering : testing::Test {
    Rendering() { manager.initialize(); }

    OgreScene ogre;
    WRAPPER::SceneRenderingManager& manager = *WRAPPER::SceneRenderingManager::getInstance();
};

/// While it lives, nothing can be drawn.
class BrokenScene : Ogre::SceneManager::Listener {
public:
    explicit BrokenScene(Ogre::SceneManager& scene) : m_scene(scene) { m_scene.addListener(this); }
    ~BrokenScene() override { m_scene.removeListener(this); }

private:
    void preFindVisibleObjects(Ogre::SceneManager*, Ogre::SceneManager::IlluminationRenderStage,
                               Ogre::Viewport*) override {
        OGRE_EXCEPT(Ogre::Exception::ERR_INTERNAL_ERROR, "broken", "BrokenScene");
    }

    Ogre::SceneManager& m_scene;
};

} // namespace Brenlix::TESTS
