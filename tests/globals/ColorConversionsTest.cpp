#include "globals/units/ColorConversions.h"

#include <gtest/gtest.h>

using namespace Brenlix;

TEST(ColorConversions, HsvAndRgbMatchInEverySector) {
    const struct {
        float hue, saturation, value, red, green, blue;
    } cases[] = {
        {0, 1, 1, 1, 0, 0},      {30, 1, 1, 1, 0.5f, 0},
        {90, 1, 1, 0.5f, 1, 0},  {120, 1, 1, 0, 1, 0},
        {150, 1, 1, 0, 1, 0.5f}, {210, 1, 1, 0, 0.5f, 1},
        {270, 1, 1, 0.5f, 0, 1}, {300, 1, 1, 1, 0, 1},
        {330, 1, 1, 1, 0, 0.5f}, {210, 0.5f, 0.8f, 0.4f, 0.6f, 0.8f},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.hue);
        float red, green, blue, hue, saturation, value;
        HSVtoRGB(red, green, blue, c.hue, c.saturation, c.value);
        EXPECT_NEAR(red, c.red, 1e-6);
        EXPECT_NEAR(green, c.green, 1e-6);
        EXPECT_NEAR(blue, c.blue, 1e-6);
        RGBtoHSV(c.red, c.green, c.blue, hue, saturation, value);
        EXPECT_NEAR(hue, c.hue, 1e-4);
        EXPECT_NEAR(saturation, c.saturation, 1e-6);
        EXPECT_EQ(value, c.value);
    }
}

TEST(ColorConversions, FullTurnIsRedAndGreyHasNoHue) {
    float red, green, blue;
    HSVtoRGB(red, green, blue, 360, 1, 1);
    EXPECT_EQ(red, 1);
    EXPECT_EQ(green, 0);
    EXPECT_EQ(blue, 0);
    HSVtoRGB(red, green, blue, 77, 0, 0.25f);
    EXPECT_EQ(green, 0.25f);

    float hue = 42, saturation, value;
    RGBtoHSV(0.5f, 0.5f, 0.5f, hue, saturation, value);
    EXPECT_EQ(hue, 42);
    EXPECT_EQ(saturation, 0);
    EXPECT_EQ(value, 0.5f);
}

TEST(ColorConversions, TemperaturesGlowInTheColorsOfTheirSpectrum) {
    const struct {
        double temperature;
        float red, green, blue;
    } cases[] = {
        {1000, 1, 0.008465f, -0.019557f},
        {2000, 1, 0.256420f, 0.008096f},
        {4000, 1, 0.652910f, 0.377180f},
        {6504, 1, 0.942281f, 0.992621f},
        {20000, 0.405762f, 0.536250f, 1},
        {0, 0, 0, 0},
        {-1, 0, 0, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.temperature);
        float red, green, blue;
        temperaturToColor(c.temperature, red, green, blue);
        EXPECT_NEAR(red, c.red, 2e-6);
        EXPECT_NEAR(green, c.green, 2e-6);
        EXPECT_NEAR(blue, c.blue, 2e-6);
    }
}
