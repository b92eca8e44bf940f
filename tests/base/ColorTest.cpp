#include "base/materials/Color.h"

#include <gtest/gtest.h>
#include <limits>
#include <ostream>

using namespace Brenlix::BASE;

namespace Brenlix::BASE {

void PrintTo(const Color& color, std::ostream* out) {
    for (int i = 0; i < 4; ++i)
        *out << int(color[i]) << ' ';
}

} // namespace Brenlix::BASE

namespace {

Color bytes(int red, int green, int blue, int alpha) {
    Color color;
    const int channels[] = {red, green, blue, alpha};
    for (int i = 0; i < 4; ++i)
        color[i] = static_cast<unsigned char>(channels[i]);
    return color;
}

} // namespace

TEST(Color, IsFourBytesAndWhiteAtFirst) {
    static_assert(sizeof(Color) == 4);
    EXPECT_EQ(Color(), bytes(255, 255, 255, 255));
    EXPECT_FALSE(Color() == bytes(255, 255, 255, 254));
}

TEST(Color, FloatsAreCutAndRounded) {
    EXPECT_EQ(Color(0.5f, 0.5f, 0.5f, 0.5f), bytes(128, 128, 128, 128));
    EXPECT_EQ(Color(-1.0f, 2.0f, 0.002f, std::numeric_limits<float>::quiet_NaN()), bytes(0, 255, 1, 0));
    for (int i = 0; i < 256; ++i) {
        const Color color = bytes(i, i, i, i);
        EXPECT_EQ(Color(color.redF(), color.greenF(), color.blueF(), color.alphaF()), color);
    }
    float channels[] = {1.5f, -0.2f, 0.3f};
    EXPECT_EQ(Color(channels), bytes(255, 0, 77, 255));
    EXPECT_EQ(channels[0], 1.0f);
    EXPECT_EQ(channels[1], 0.0f);
    EXPECT_EQ(channels[2], 0.3f);
}

TEST(Color, HsvSettersReplaceOneComponentAndMakeOpaque) {
    Color color = bytes(255, 0, 0, 10);
    color.setHue(120);
    EXPECT_EQ(color, bytes(0, 255, 0, 255));
    color.setValue(0.4f);
    EXPECT_EQ(color, bytes(0, 102, 0, 255));
    color.setSaturation(0.5f);
    EXPECT_EQ(color, bytes(51, 102, 51, 255));
    EXPECT_NEAR(color.hue(), 120, 1e-4);

    Color grey = bytes(100, 100, 100, 255);
    EXPECT_EQ(grey.hue(), 0);
    grey.setSaturation(1);
    EXPECT_EQ(grey, bytes(100, 0, 0, 255));
}

TEST(Color, ArithmeticStaysWithinTheBytes) {
    const Color hundred = bytes(100, 100, 100, 100), black = bytes(0, 0, 0, 0), white;
    EXPECT_EQ(bytes(10, 20, 30, 40).invert(), bytes(245, 235, 225, 40));
    EXPECT_EQ(bytes(200, 100, 50, 255) + bytes(100, 100, 100, 10), bytes(255, 200, 150, 255));
    EXPECT_EQ(bytes(10, 20, 30, 40) - bytes(20, 10, 30, 50), bytes(0, 10, 0, 0));
    EXPECT_EQ(hundred * 2, bytes(200, 200, 200, 200));
    EXPECT_EQ(hundred * 3, white);
    EXPECT_EQ(hundred / 0, white);
    EXPECT_EQ(black / 0, black);
    EXPECT_EQ(hundred * hundred, bytes(39, 39, 39, 39));
    EXPECT_EQ(hundred / bytes(200, 100, 0, 50), bytes(128, 255, 255, 255));
    EXPECT_EQ(black + 0.5f, bytes(127, 127, 127, 127));
    EXPECT_EQ(hundred - 0.1f, bytes(75, 75, 75, 75));
    EXPECT_EQ(hundred - 1e30f, black);
    EXPECT_EQ(hundred + -1.0f, black);
}
