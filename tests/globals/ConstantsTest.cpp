#include "globals/Constants.h"

#include <gtest/gtest.h>

using namespace Brenlix;

TEST(Constants, WrapMovesByOneWidthOnly) {
    const int cases[][2] = {{370, 10}, {-10, 350}, {360, 0}, {0, 0}, {359, 359}, {-370, -10}, {800, 440}};
    for (const auto& [value, expected] : cases) {
        EXPECT_EQ(wrapToRange(value, 0, 360), expected);
        EXPECT_EQ(wrapToRange(double(value), 0.0, 360.0), expected);
        EXPECT_EQ(wrapToRange(float(value), 0.0f, 360.0f), expected);
    }
    EXPECT_NE(wrapToRange(DOUBLE_NAN, 0.0, 1.0), wrapToRange(DOUBLE_NAN, 0.0, 1.0));
}
