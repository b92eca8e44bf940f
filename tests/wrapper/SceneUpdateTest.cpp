#include "model/Plane.h"
#include "tests/wrapper/MappingTest.h"
#include "wrapper/hardware/RenderCapabilities.h"

using namespace Brenlix;
using namespace Brenlix::TESTS;
using testing::ElementsAre;

using SceneUpdate = MappingTest;

TEST_F(SceneUpdate, WallsAreDrawnByThemselves) {
    WRAPPER::SceneRenderingManager& renderer = *WRAPPER::SceneRenderingManager::getInstance();
    renderer.initialize();
    renderer.renderWindowResized(320, 240);
    WRAPPER::RenderCapabilities capabilities;
    capabilities.m_shadows = true;
    update.setRenderCapabilities(capabilities);
    const Ogre::Light& sun = *ogre.scene.createLight("STATIC_SUN_LIGHT");
    const Ogre::Light& drawingLight = *ogre.scene.createLight("STATIC_CONSTRUCTION_LIGHT");
    const Ogre::TexturePtr mirror = Ogre::TextureManager::getSingleton().createManual(
        "ReflectionTexture_Material1", "Effect_Texture_Resource_Group", Ogre::TEX_TYPE_2D, 64, 64, 0,
        Ogre::PF_BYTE_RGB, Ogre::TU_RENDERTARGET);
    const Ogre::Viewport& view = *ogre.window.getViewport(0);

    for (const E_SceneState state :
         {WALL_CONSTRUCTION_STATE, MOVE_STATE, WALL_CONSTRUCTION_STATE, STILL_STATE}) {
        SCOPED_TRACE(E_SceneStateNames[state - 1]);
        update.changeSceneState(state);
        EXPECT_EQ(renderer.getSceneState(), state);
        const bool drawsWalls = state == WALL_CONSTRUCTION_STATE, isStill = state == STILL_STATE;
        EXPECT_EQ(drawingLight.getVisible(), drawsWalls);
        EXPECT_EQ(sun.getVisible(), !drawsWalls);
        EXPECT_EQ(node("wall_construction_SceneNode")->isInSceneGraph(), drawsWalls);
        EXPECT_EQ(node("floorplan_SceneNode")->isInSceneGraph(), !drawsWalls);
        EXPECT_EQ(node("ground_area_SceneNode")->isInSceneGraph(), !drawsWalls);
        EXPECT_EQ(view.getShadowsEnabled(), isStill);
        EXPECT_EQ(mirror->getBuffer()->getRenderTarget()->isActive(), !drawsWalls);
    }
}

TEST_F(SceneUpdate, MovesTheCamera) {
    update.updateMainCameraPosition({1, 2, 3});
    update.updateMainCameraPosition({0, float(DOUBLE_NAN), 0});
    EXPECT_EQ(ogre.camera.getDerivedPosition(), Ogre::Vector3(1, 2, 3));
}

TEST_F(SceneUpdate, SomeHighlightsAreForObjectsOnly) {
    const SmartPtr<MODEL::Plane> plane = new MODEL::Plane(nullptr, MODEL::E_PLANE_GROUND);
    const SmartPtr<BASE::Material> wood = material(), grain = material();
    plane->setGeometry(square(wood));
    plane->getGeometry()->addChildGeometry(square(grain));
    const BASE::Color green(0.423f, 0.576f, 0.298f, 1.0f);
    update.updateSystemGlow(plane, BASE::E_SG_MATERIAL_ACCEPTED);
    update.updateSystemGlow(plane, BASE::E_SG_PARENT);
    update.updateSystemGlow(plane, BASE::E_SystemGlowColor(11));
    for (const SmartPtr<BASE::Material>& material : {wood, grain}) {
        EXPECT_EQ(material->getSystemGlowColor(), green);
        EXPECT_EQ(material->getSystemGlowFactor(), 0.125);
    }
    update.updateSystemGlow(plane, BASE::E_SG_OFF);
    EXPECT_EQ(wood->getSystemGlowColor(), BASE::Color(0.0f, 0.0f, 0.0f, 1.0f));
}
