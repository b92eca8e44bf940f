#include "tests/wrapper/Rendering.h"

using namespace Brenlix;

using SceneState = TESTS::Rendering;

TEST_F(SceneState, PhotoAndPolygonViewLeaveTheMainViewAsItWas) {
    Ogre::Viewport& view = *ogre.window.getViewport(0);
    for (const E_SceneState special : {PHOTO_STATE, POLYGON_VIEW_STATE}) {
        SCOPED_TRACE(E_SceneStateNames[special - 1]);
        for (const bool hasSkies : {true, false}) {
            manager.setSceneState(STILL_STATE);
            view.setSkiesEnabled(hasSkies);
            view.setShadowsEnabled(true);
            view.setBackgroundColour(Ogre::ColourValue::White);

            manager.setSceneState(special);
            EXPECT_EQ(view.getMaterialScheme(), E_SceneStateNames[special - 1]);
            EXPECT_EQ(view.getSkiesEnabled(), special == PHOTO_STATE);
            EXPECT_EQ(view.getCamera()->getName(), special == PHOTO_STATE ? "photo_Camera" : "main_Camera");
            EXPECT_EQ(view.getCamera()->getPolygonMode(),
                      special == PHOTO_STATE ? Ogre::PM_SOLID : Ogre::PM_WIREFRAME);

            manager.setSceneState(STILL_STATE);
            EXPECT_EQ(view.getMaterialScheme(), "STILL_STATE");
            EXPECT_EQ(view.getCamera(), &ogre.camera);
            EXPECT_EQ(view.getSkiesEnabled(), hasSkies);
            EXPECT_TRUE(view.getShadowsEnabled());
            EXPECT_EQ(view.getBackgroundColour(), Ogre::ColourValue::White);
            EXPECT_EQ(ogre.camera.getPolygonMode(), Ogre::PM_SOLID);
        }
    }
}

TEST_F(SceneState, MovingNeedsNoShadowsAfterAStillPhoto) {
    Ogre::Viewport& view = *ogre.window.getViewport(0);
    view.setShadowsEnabled(true);
    manager.setSceneState(PHOTO_STATE);
    manager.setSceneState(MOVE_STATE);
    EXPECT_FALSE(view.getShadowsEnabled());
    manager.setSceneState(PHOTO_STATE);
    manager.setSceneState(STILL_STATE);
    EXPECT_TRUE(view.getShadowsEnabled());
}
