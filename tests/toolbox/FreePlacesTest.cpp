#include "toolbox/FreePlaces.h"

#include <gtest/gtest.h>

namespace Brenlix::TOOLBOX {

namespace {

std::vector<FreePlaces::Wall> wallsOf(const std::vector<gp_XY>& corners) {
    std::vector<FreePlaces::Wall> walls;
    for (size_t i = 0; i < corners.size(); ++i)
        walls.push_back({corners[i], corners[(i + 1) % corners.size()]});
    return walls;
}

/// Around its place; turned by 45 degrees it stands on a corner.
std::vector<gp_XY> box(const gp_XY& place, double width, double depth, bool turned = false) {
    const double x = width / 2, y = depth / 2;
    if (!turned)
        return {place + gp_XY(-x, -y), place + gp_XY(x, -y), place + gp_XY(x, y), place + gp_XY(-x, y)};
    return {place + gp_XY(y - x, -x - y) * M_SQRT1_2, place + gp_XY(x + y, x - y) * M_SQRT1_2,
            place + gp_XY(x - y, x + y) * M_SQRT1_2, place + gp_XY(-x - y, y - x) * M_SQRT1_2};
}

} // namespace

TEST(FreePlaces, theWayLeadsToTheNearestPlaceWhateverLiesBetween) {
    // A room of 600 x 400 with a chimney breast of 80 x 30 and, beside it, a recess of 80 x 60.
    const std::vector<FreePlaces::Wall> room = wallsOf({{0, 0},
                                                        {200, 0},
                                                        {200, 30},
                                                        {280, 30},
                                                        {280, 0},
                                                        {400, 0},
                                                        {400, -60},
                                                        {480, -60},
                                                        {480, 0},
                                                        {600, 0},
                                                        {600, 400},
                                                        {0, 400}});
    const struct {
        const char* name;
        std::vector<gp_XY> footprint;
        std::optional<gp_XY> way;
    } cases[] = {
        {"free", box({100, 100}, 100, 60), gp_XY(0, 0)},
        {"touching a wall and the breast", box({150, 30}, 100, 60), gp_XY(0, 0)},
        {"around the narrow breast", box({240, 40}, 200, 60), gp_XY(0, 20)},
        {"nearer beside it", box({160, 31}, 100, 60), gp_XY(-10, 0)},
        {"on the projecting corner, turned", box({190, 20}, 60, 60, true), gp_XY(-20, 30 * M_SQRT2 - 20)},
        {"just as wide as the recess", box({445, -20}, 80, 60), gp_XY(-5, 0)},
        {"too wide for it", box({440, -20}, 90, 60), gp_XY(0, 50)},
        {"outside", box({700, 200}, 100, 60), gp_XY(-150, 0)},
        {"outside a corner", box({-100, 500}, 100, 60), gp_XY(150, -130)},
        {"flat on the wall", box({-5, 200}, 0, 60), gp_XY(5, 0)},
        {"too long for the room", box({300, 200}, 601, 60), std::nullopt},
        {"as large as all of it", box({300, 170}, 900, 900), std::nullopt},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.name);
        const FreePlaces places(room, test.footprint);
        const std::optional<gp_XY> way = places.nearest();
        ASSERT_EQ(way.has_value(), test.way.has_value());
        if (!way) continue;
        EXPECT_LT((*way - *test.way).Modulus(), 0.02) << way->X() << ' ' << way->Y();
        EXPECT_TRUE(places.isFree(*way));
    }
}

} // namespace Brenlix::TOOLBOX
