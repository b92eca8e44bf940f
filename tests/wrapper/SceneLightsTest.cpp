#include "base/scene/Light.h"
#include "globals/settings/ConfigManager.h"
#include "model/Plane.h"
#include "tests/wrapper/Rendering.h"
#include "wrapper/scene/SceneNames.h"
#include "wrapper/shadows/ShadowTargetListener.h"

#include <gmock/gmock.h>

using namespace Brenlix;
using testing::ElementsAre;

namespace {

/// Shadow textures of the sun are larger than those of lamps.
struct SmallShadows {
    SmallShadows() {
        ConfigManager& settings = *ConfigManager::getInstance();
        settings.setSetting("GraphicOptions", "OmniLightShadowTextureSize", 64);
        settings.setSetting("GraphicOptions", "DirectionalLightShadowTextureSize", 128);
    }
};

class SceneLights : SmallShadows, public TESTS::Rendering {
protected:
    ~SceneLights() override { manager.removeAllLight(); }

    Ogre::Light& create(const std::string& name, Ogre::Light::LightTypes type) {
        Ogre::Light& light = *ogre.scene.createLight(name);
        light.setType(type);
        ogre.scene.getRootSceneNode()->createChildSceneNode()->attachObject(&light);
        return light;
    }
    Ogre::Light& create(const SmartPtr<BASE::Light>& model,
                        Ogre::Light::LightTypes type = Ogre::Light::LT_POINT) {
        return create(WRAPPER::sceneLightName(model->getObjectId()), type);
    }
    std::vector<unsigned> shadowTextures() const {
        std::vector<unsigned> sizes;
        for (const Ogre::ShadowTextureConfig& texture : ogre.scene.getShadowTextureConfigList())
            sizes.push_back(texture.width);
        return sizes;
    }

    const SmartPtr<BASE::Light> lamp = new BASE::Light, otherLamp = new BASE::Light;
};

} // namespace

TEST_F(SceneLights, HaveOneShadowTextureForTheSunAndSixForEachLamp) {
    EXPECT_TRUE(manager.addLight(&create(lamp)));
    Ogre::Light& sun = create(WRAPPER::SUN_LIGHT, Ogre::Light::LT_DIRECTIONAL);
    sun.setPowerScale(3);
    EXPECT_TRUE(manager.addLight(&sun));
    EXPECT_EQ(sun.getPowerScale(), 3);
    EXPECT_THAT(shadowTextures(), ElementsAre(128, 64, 64, 64, 64, 64, 64)) << "the sun first";
    EXPECT_FALSE(manager.addLight(&sun));
    EXPECT_FALSE(manager.addLight(&create("Light_of nothing", Ogre::Light::LT_POINT)));

    Ogre::Light& spot = create(otherLamp, Ogre::Light::LT_SPOTLIGHT);
    spot.setCastShadows(false);
    EXPECT_TRUE(manager.addLight(&spot));
    EXPECT_EQ(shadowTextures().size(), 7U);
    EXPECT_FALSE(spot.getCustomShadowCameraSetup());
    spot.setCastShadows(true);
    manager.prepareShadows();
    EXPECT_EQ(shadowTextures().size(), 13U);

    EXPECT_TRUE(manager.removeLight(&sun));
    EXPECT_FALSE(manager.removeLight(sun.getName()));
    EXPECT_EQ(shadowTextures(), std::vector<unsigned>(12, 64));
    EXPECT_EQ(manager.getLight(1), &spot);
    EXPECT_EQ(manager.getLight(2), nullptr);
}

TEST_F(SceneLights, ShineByTheirLampsAndByTheSun) {
    manager.setSunDerivedLightFactor(0.5);
    lamp->setPowerScale(0.8f);
    Ogre::Light& light = create(lamp);
    manager.addLight(&light);
    EXPECT_FLOAT_EQ(light.getPowerScale(), 0.4f);
    const float red = lamp->getLightColor(false).redF();
    EXPECT_FLOAT_EQ(light.getDiffuseColour().r, red + 0.2f);
    EXPECT_FLOAT_EQ(light.getSpecularColour().r, lamp->getSpecularColor().redF() + 0.2f);

    lamp->setVisibility(false);
    manager.updateLightsBrightness();
    EXPECT_EQ(light.getDiffuseColour().r, 0);
    manager.setSunDerivedLightFactor(-1);
    EXPECT_EQ(manager.getSunDerivedLightFactor(), 0);
    EXPECT_EQ(light.getPowerScale(), 0);

    manager.setSunDerivedAmbientLightFactor(0.5);
    manager.setAmbientLight(BASE::Color(1.0f, 0.4f, 0.0f, 0.3f), false);
    EXPECT_FLOAT_EQ(ogre.scene.getAmbientLight().r, 0.15f) << "stored only";
    manager.setAmbientLight(BASE::Color(1.0f, 0.4f, 0.0f, 0.3f), true);
    EXPECT_EQ(ogre.scene.getAmbientLight(), Ogre::ColourValue(0.5f, 0.2f, 0, 1));
    EXPECT_EQ(manager.getAmbientLight(false), BASE::Color(1.0f, 0.4f, 0.0f, 1.0f));
    EXPECT_EQ(manager.getAmbientLight(true), BASE::Color(0.5f, 0.2f, 0.0f, 1.0f));
}

TEST_F(SceneLights, CastTheShadowsOfHiddenWalls) {
    const auto makePlane = [](int type, bool visible) {
        const SmartPtr<MODEL::Plane> plane = new MODEL::Plane(nullptr, MODEL::E_PlaneType(type));
        plane->setVisibility(visible);
        return plane;
    };
    const SmartPtr<MODEL::Plane> wall = makePlane(MODEL::E_PLANE_INNERWALL, false),
                                 other = makePlane(24, true), cap = makePlane(MODEL::E_PLANE_CAPFRONT, true),
                                 ground = makePlane(MODEL::E_PLANE_GROUND, false);
    WRAPPER::ShadowTargetListener listener;
    for (const SmartPtr<MODEL::Plane>& each : {wall, other, cap, ground})
        listener.addPlane(each);
    const auto visible = [&] {
        return std::vector<bool>{wall->getVisibility(), other->getVisibility(), cap->getVisibility(),
                                 ground->getVisibility()};
    };
    for (int texture = 0; texture < 6; ++texture) {
        listener.shadowTextureCasterPreViewProj(nullptr, nullptr, 0);
        EXPECT_THAT(visible(), ElementsAre(true, false, true, false));
    }
    listener.shadowTexturesUpdated(6);
    EXPECT_THAT(visible(), ElementsAre(false, true, true, false));

    // A frame without shadows leaves alone what was shown since.
    wall->setVisibility(true);
    listener.shadowTexturesUpdated(0);
    EXPECT_TRUE(wall->getVisibility());

    listener.removePlaneById(wall->getObjectId());
    listener.removePlane(other);
    wall->setVisibility(false);
    listener.shadowTextureCasterPreViewProj(nullptr, nullptr, 0);
    EXPECT_THAT(visible(), ElementsAre(false, true, true, false));
}
