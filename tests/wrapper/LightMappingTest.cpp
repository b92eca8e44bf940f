#include "base/scene/Light.h"
#include "tests/wrapper/MappingTest.h"

using namespace Brenlix;
using namespace Brenlix::TESTS;
using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;

namespace {

class LightMapping : public MappingTest {
protected:
    static void markAs(const char* type, BASE::Light& light) {
        BASE::AttributeGroup information("Static_Light_Information");
        information.addAttribute(BASE::Attribute("Static_Light_Type", std::string(type), true));
        light.addAttributeGroup(information);
    }
    Ogre::Light* find(const std::string& name) const {
        return ogre.scene.hasLight(name) ? ogre.scene.getLight(name) : nullptr;
    }

    const SmartPtr<BASE::Light> light = new BASE::Light;
    const std::string name = "Light_" + light->getObjectId();
};

} // namespace

TEST_F(LightMapping, ALampShinesWhereItHangs) {
    light->setPosition({0, 100, 0});
    light->setDirection({0, -1, 0});
    light->setLightType(SPOT);
    light->setOuterAngle(90);
    light->setInnerAngle(30);
    ASSERT_TRUE(mapping.mapAndAddLight(light));
    ASSERT_TRUE(mapping.mapAndAddLight(light));

    const Ogre::Light& mapped = *find(name);
    EXPECT_EQ(mapped.getType(), Ogre::Light::LT_SPOTLIGHT);
    EXPECT_EQ(mapped.getDerivedPosition(), Ogre::Vector3(0, 100, 0));
    EXPECT_EQ(mapped.getDerivedDirection(), Ogre::Vector3(0, -1, 0));
    EXPECT_THAT(mapped.getSpotlightInnerAngle().valueDegrees(), FloatNear(60, 0.01f));
    EXPECT_THAT(mapped.getSpotlightOuterAngle().valueDegrees(), FloatNear(179.9f, 0.01f));
    EXPECT_EQ(mapped.getAttenuationRange(), 10000);

    light->setPosition({5, 6, 7});
    light->setLightType(POINT);
    light->setLinearAttenuation(0.5f);
    EXPECT_TRUE(update.updateLight(light));
    EXPECT_EQ(mapped.getType(), Ogre::Light::LT_POINT);
    EXPECT_EQ(mapped.getDerivedPosition(), Ogre::Vector3(5, 6, 7));
    EXPECT_EQ(mapped.getAttenuationLinear(), 0.5f);
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(LightMapping, TheRoomIsDarkWithoutIt) {
    Ogre::SceneNode& wall = *ogre.scene.getRootSceneNode()->createChildSceneNode(Ogre::Vector3(0, 0, -100));
    wall.setScale(0.2f, 0.2f, 0.2f); // only its corners are lit, and the cone has to reach them
    wall.attachObject(ogre.scene.createEntity(Ogre::SceneManager::PT_PLANE));
    for (const E_LightType type : {POINT, SPOT, DIRECTIONAL}) {
        SCOPED_TRACE(E_LightTypeNames[type - 1]);
        light->setLightType(type);
        light->setDirection({0, 0, -1});
        for (const bool isOn : {true, false}) {
            light->setVisibility(isOn);
            ASSERT_TRUE(mapping.mapAndAddLight(light));
            EXPECT_EQ(ogre.readPixel(160, 120).red() > 100, isOn);
        }
    }
}

TEST_F(LightMapping, AllKindsHaveTheirPlace) {
    markAs("Construction_Light", *light);
    light->setName("STATIC_CONSTRUCTION_LIGHT");
    EXPECT_TRUE(mapping.mapAndAddLight(light));
    EXPECT_TRUE(find("STATIC_CONSTRUCTION_LIGHT"));
    EXPECT_EQ(node("Construction_Light_Node")->getParent(), node("wall_construction_SceneNode"));

    const SmartPtr<BASE::Light> lamp = new BASE::Light;
    markAs("sun_light", *lamp);
    EXPECT_TRUE(mapping.mapAndAddLight(lamp));
    EXPECT_TRUE(find("Light_" + lamp->getObjectId()));
    EXPECT_EQ(node("Scene_Light_Node")->getParent(), node("floorplan_SceneNode"));
}

TEST_F(LightMapping, SaysWhatItCannotShow) {
    EXPECT_FALSE(update.updateLight(light));
    EXPECT_TRUE(mapping.mapAndAddLight(light));
    light->setLightType(AREA);
    EXPECT_TRUE(mapping.mapAndAddLight(light));
    EXPECT_FALSE(update.updateLight(light));
    light->setLightType(E_LightType(7));
    EXPECT_FALSE(mapping.mapAndAddLight(light));
    EXPECT_FALSE(update.updateLight(light));
    EXPECT_EQ(find(name)->getType(), Ogre::Light::LT_POINT);
    EXPECT_THAT(messages(),
                ElementsAre("Updateing Light: " + name + " failed. " + name + " is not present in Ogre",
                            "Lighttype: AREA is not supported yet.", "Lighttype: AREA is not supported yet.",
                            "Lighttype: UNDEFINED"));
}

TEST_F(LightMapping, TheSkyIsAsBrightAsTheSunAndRedWhileThatIsLow) {
    const Ogre::MaterialPtr sky = Ogre::MaterialManager::getSingleton().create(
        "BRENLIX_CUBE_MAP_MATERIAL_NAME", "Script_Resource_Group");
    Ogre::Pass& pass = *sky->getTechnique(0)->getPass(0);
    const Ogre::TextureUnitState& day = *pass.createTextureUnitState();
    const Ogre::TextureUnitState& night = *pass.createTextureUnitState();

    markAs("Sun_Light", *light);
    light->setName("STATIC_SUN_LIGHT");
    light->setLightType(DIRECTIONAL);
    light->setPowerScale(0.5f);
    light->setUserColor({1.0f, 0.0f, 0.0f, 1.0f});
    ASSERT_TRUE(mapping.mapAndAddLight(light));
    EXPECT_TRUE(ogre.scene.isSkyBoxEnabled());
    EXPECT_THAT(night.getColourBlendMode().factor, FloatNear(0.515f, 0.001f));

    light->setVisibility(false);
    EXPECT_TRUE(update.updateLight(light));
    EXPECT_THAT(night.getColourBlendMode().factor, FloatNear(0.03f, 0.001f));
    EXPECT_EQ(find("STATIC_SUN_LIGHT")->getDiffuseColour(), Ogre::ColourValue::Black);
    light->setVisibility(true);
    EXPECT_TRUE(update.updateLight(light));
    EXPECT_GT(find("STATIC_SUN_LIGHT")->getDiffuseColour().r, 0.0f);
    EXPECT_EQ(find("STATIC_SUN_LIGHT")->getDiffuseColour().g, 0.0f);

    light->setUserColor({1.0f, 0.94f, 0.98f, 1.0f});
    EXPECT_TRUE(update.updateLight(light));
    const Ogre::ColourValue daylight = find("STATIC_SUN_LIGHT")->getDiffuseColour();
    EXPECT_FLOAT_EQ(daylight.g, daylight.b) << "a white wall would look pink";

    for (const auto& [height, isRed] : {std::pair(60.0f, false), {7.0f, true}, {-30.0f, false}}) {
        light->setLatitude(-height);
        EXPECT_TRUE(update.updateLight(light));
        const Ogre::ColourValue tint = day.getColourBlendMode().colourArg2;
        EXPECT_EQ(tint.r > tint.b + 0.1f, isRed) << height;
        EXPECT_EQ(tint == Ogre::ColourValue::White, !isRed) << height;
    }
}
