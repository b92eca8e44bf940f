#include "base/scene/Light.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::BASE;

namespace {

/// Colours know no `!=` and no output; the bytes tell more anyway.
std::vector<int> bytes(const Color& color) {
    return {color.red(), color.green(), color.blue(), color.alpha()};
}
const std::vector<int> BLACK{0, 0, 0, 255};

struct LightTest : testing::Test {
    const SmartPtr<Light> holder{new Light};
    Light& light = *holder;
};

} // namespace

TEST_F(LightTest, StartsAsABulbThatShinesDown) {
    EXPECT_EQ(light.getName(), "Licht1");
    EXPECT_EQ(light.getLightType(), POINT);
    EXPECT_EQ(light.getDirection(), Vector3(0, -1, 0));
    EXPECT_EQ(light.getTemperature(), 5400);
    EXPECT_EQ(light.getIlluminant(), 5);
    EXPECT_EQ(light.getIlluminantPower(), 1.0f);
    EXPECT_TRUE(light.isDerivedFromClass(AttributedBaseObject::getRTTIst()));
}

TEST_F(LightTest, TypeIsStoredEvenWhenItDoesNotSuitYet) {
    const std::pair<int, bool> cases[] = {{0, false}, {1, true}, {2, true}, {3, true},
                                          {4, false}, {5, true}, {6, false}};
    for (const auto& [type, suits] : cases) {
        EXPECT_EQ(light.setLightType(E_LightType(type)), suits) << type;
        EXPECT_EQ(light.getLightType(), type);
    }
    light.setWidth(20);
    light.setHeight(10);
    EXPECT_TRUE(light.setLightType(AREA));
    light.setWidthAngle(-5);
    EXPECT_FALSE(light.setLightType(PROJECTIVE));
}

TEST_F(LightTest, DirectionGivesThePositionOfTheSun) {
    const struct {
        Vector3 direction;
        float latitude, longitude;
    } cases[] = {
        {{0, -2, 0}, -90, 180}, {{0, 0.3f, 0}, 90, 180}, {{1, 0, 0}, 0, 0},  {{-1, 0, 0}, 0, 180},
        {{0, 0, 1}, 0, -90},    {{0, 0, -1}, 0, 90},     {{1, 1, 0}, 45, 0},
    };
    for (const auto& [direction, latitude, longitude] : cases) {
        EXPECT_TRUE(light.setDirection(direction));
        EXPECT_EQ(light.getDirection(), direction.normalized());
        EXPECT_NEAR(light.getLatitude(), latitude, 1e-3);
        EXPECT_NEAR(light.getLongitude(), longitude, 1e-3);
    }
    const Vector3 before = light.getDirection();
    for (const Vector3& none :
         {Vector3(0, 0, 0), Vector3(1e-7f, 0, 0), Vector3(NAN, 0, 0), Vector3(INFINITY, 0, 0)})
        EXPECT_FALSE(light.setDirection(none));
    EXPECT_EQ(light.getDirection(), before);
}

TEST_F(LightTest, PositionOfTheSunGivesTheDirection) {
    light.setLatitude(45);
    EXPECT_EQ(light.getDirection(), Vector3(0.7071f, 0.7071f, 0));
    light.setLatitude(0);
    light.setLongitude(90);
    EXPECT_EQ(light.getDirection(), Vector3(0, 0, -1));

    const std::pair<float, float> latitudes[] = {{-100, -10}, {200, 20},   {90, 90},
                                                 {180, 90},   {-270, -90}, {-90.5f, -0.5f}};
    for (const auto& [given, stored] : latitudes) {
        light.setLatitude(given);
        EXPECT_EQ(light.getLatitude(), stored) << given;
    }
    light.setLongitude(-200);
    EXPECT_EQ(light.getLongitude(), -20);
    for (const float endless : {INFINITY, -INFINITY, NAN})
        light.setLongitude(endless);
    EXPECT_EQ(light.getLongitude(), -20);
    light.setLatitude(3e9f);
    EXPECT_LE(std::abs(light.getLatitude()), 90);
}

TEST_F(LightTest, SettersKeepTheirRanges) {
    light.setTemperature(1000);
    EXPECT_EQ(light.getTemperature(), 1500);
    light.setTemperature(20000);
    EXPECT_EQ(light.getTemperature(), 12000);

    EXPECT_FALSE(light.setInnerAngle(50));
    EXPECT_FALSE(light.setOuterAngle(20));
    EXPECT_TRUE(light.setOuterAngle(100));
    EXPECT_EQ(light.getInnerAngle(), 35);
    EXPECT_EQ(light.getOuterAngle(), 90);

    light.setLinearAttenuation(0);
    light.setConstAttenuation(0);
    light.setQuadraticAttenuation(0); // the last one stays
    EXPECT_EQ(light.getConstAttenuation(), 0);
    EXPECT_EQ(light.getQuadraticAttenuation(), 0.000021f);
}

TEST(Light, FindsItsLampByTemperatureAndPower) {
    const struct {
        int temperature;
        float power;
        int illuminant;
    } cases[] = {{4000, 0.5f, 2},  {6200, 1.0f, 7},  {4200, 0.6f, 0},
                 {4100, 0.55f, 3}, {4099, 0.55f, 2}, {7000, 1.0f, 0}};
    for (const auto& [temperature, power, illuminant] : cases) {
        const SmartPtr<Light> light(new Light(SPOT, Color(), power, temperature, Vector3(1, 2, 3)));
        EXPECT_EQ(light->getIlluminant(), illuminant) << temperature;
        EXPECT_EQ(light->getTemperature(), temperature);
        EXPECT_EQ(light->getWidth(), 10);
    }
}

TEST_F(LightTest, HasOnePowerThatGrowsWithItsBrightness) {
    const auto brightness = [this] {
        return light.getPowerScale() *
               (light.getPowerScale() * light.getIlluminantPower() + light.getGlare());
    };
    for (const float scale : {0.0f, 0.2f, 0.5f, 0.9f, 1.0f}) {
        for (const float lamp : {0.1f, 0.3f, 0.8f, 1.0f}) {
            light.setIlluminantPower(lamp);
            light.setPowerScale(scale);
            const float before = brightness();
            light.setPower(light.getPower());
            EXPECT_EQ(light.getPowerScale(), 1);
            EXPECT_NEAR(brightness(), before, 1e-6) << scale << " " << lamp;
        }
    }
    light.setPowerScale(0.5f);
    light.setIlluminant(E_IT_CANDLE);
    EXPECT_EQ(light.getPowerScale(), 0.5f) << "another lamp at the same dimmer";
}

TEST_F(LightTest, ColourPassesDimmerLampAndFilter) {
    light.setIlluminant(E_IT_BULB_40W);
    EXPECT_EQ(light.getTemperature(), 4000);
    EXPECT_EQ(light.getIlluminantPower(), 0.5f);
    const Color lamp = light.getLightColor(true);
    EXPECT_EQ(lamp.red(), 128) << "a warm lamp is reddest, and this one has half the power";
    EXPECT_GT(lamp.green(), lamp.blue());

    light.setPowerScale(0.5f);
    light.setFilterColor(Color(0.0f, 1.0f, 1.0f, 0.2f), false);
    EXPECT_EQ(light.getLightColor(false).red(), 0);
    EXPECT_EQ(light.getSpecularColor().red(), 64);
    EXPECT_EQ(light.getLightColor(true).green(), lamp.green());
    light.setFilterColorEnable(false);
    EXPECT_EQ(light.getLightColor(false).red(), 64);
    EXPECT_EQ(bytes(light.getUserLightColor()), (std::vector<int>{0, 128, 128, 128}))
        << "the user's colour always passes the filter";

    light.setVisibility(false);
    EXPECT_EQ(bytes(light.getLightColor(false)), BLACK);
    EXPECT_EQ(bytes(light.getSpecularColor()), BLACK);
    EXPECT_EQ(bytes(light.getUserSpecularColor()), BLACK);
    EXPECT_EQ(light.getLightColor(true).red(), 128);
}
