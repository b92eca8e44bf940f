#include "tests/conversion/polygons.h"
#include "tests/support/RecordedLog.h"

#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::TESTS;
using BASE::Vector2;
using CONVERSION::Polygon2d;

namespace {

const Points UNIT = square(0, 0, 1), BIG = square(0, 0, 10), HOLE = reversed(square(4, 4, 2));

} // namespace

TEST(Polygon2d, KeepsItsContoursInStepWithItsVertices) {
    Polygon2d polygon = polygonOf({UNIT, {{7, 7}}, BIG});
    polygon.removeVertex(9);
    polygon.removeContour(3);
    polygon.removeVertex(4);
    polygon.removeVertex(4);
    EXPECT_EQ(contoursOf(polygon), (Contours{UNIT, {{10, 0}, {10, 10}, {0, 10}}}));
    polygon.removeContour(0);
    polygon.scale(0.1, 0.2);
    polygon.rotate(M_PI_2);
    polygon.move({1, 1});
    EXPECT_EQ(contoursOf(polygon), (Contours{{{1, 2}, {-1, 2}, {-1, 1}}}));

    RecordedLog log;
    polygonOf({{{0.5f, 2}}}).debug_out();
    EXPECT_THAT(log.takeTexts(), testing::ElementsAre("num_contours = 1", "[contour 0]", "[vertex 0]0.5, 2"));
}

TEST(Polygon2d, CountsHolesAsNegativeAndTurnsAllContoursTogether) {
    Polygon2d polygon = polygonOf({reversed(BIG), reversed(HOLE)});
    EXPECT_EQ(polygon.area(), -96);
    EXPECT_EQ(polygon.abs(Polygon2d::CounterClockwise), Polygon2d::Clockwise);
    EXPECT_EQ(polygon.abs(Polygon2d::CounterClockwise), Polygon2d::CounterClockwise);
    EXPECT_EQ(contoursOf(polygon), (Contours{BIG, HOLE}));
}

TEST(Polygon2d, AnswersWhereAPointLies) {
    const Polygon2d polygon = polygonOf({BIG, HOLE});
    const std::pair<Vector2, bool> points[] = {
        {{1, 4}, true}, {{5, 5}, false}, {{10, 5}, true}, {{0, 5}, false}};
    for (const auto& [point, inside] : points)
        EXPECT_EQ(polygon.isInside(point), inside) << point.x() << ", " << point.y();

    int first = -1, contour = -1;
    EXPECT_EQ(polygon.find({6, 4.5f}, first, contour, 0.5), -1);
    EXPECT_EQ(polygon.find({6, 4.5f}, first, contour, 0.6), 6);
    EXPECT_EQ(std::pair(first, contour), std::pair(4, 1));

    const std::tuple<Vector2, int, int, double> nearest[] = {
        {{5, 1}, 0, 1, 1}, {{12, 5}, 1, 2, -2}, {{-3, -4}, 3, 0, 5}};
    for (const auto& [point, start, end, distance] : nearest) {
        std::tuple<int, int, double> found;
        polygon.getNearestSegment(point, std::get<0>(found), std::get<1>(found), std::get<2>(found));
        EXPECT_EQ(found, std::tuple(start, end, distance));
    }

    double negative = 0, positive = 0;
    EXPECT_EQ(polygon.getWidth({3, 0}, {1, 0}, negative, positive), 10);
    EXPECT_EQ(negative, 3);
    Vector2 start, end, direction;
    polygon.getOrientedEdge(3, start, end, direction, false);
    EXPECT_EQ(direction, Vector2(0, 10));
    polygon.getLengthAtVector(start, 2, 0, 1);
    EXPECT_EQ(start, Vector2(9, 9));
}

TEST(Polygon2d, SnapsToVerticesThenEdgesThenAxes) {
    const Polygon2d polygon = polygonOf({{{0, 0}, {4, 0}, {2, 3}}});
    const struct {
        Vector2 point;
        bool clamp, axes;
        std::optional<Vector2> snapped;
    } cases[] = {
        {{0.15f, 0.05f}, true, true, Vector2(0, 0)}, {{1, 0.1f}, true, false, Vector2(1, 0)},
        {{9, 0.1f}, false, false, Vector2(9, 0)},    {{9, 0.1f}, true, false, {}},
        {{3.9f, 9}, true, true, Vector2(4, 9)},      {{9, 9}, true, true, {}},
    };
    for (const auto& [point, clamp, axes, snapped] : cases) {
        Vector2 moved = point;
        EXPECT_EQ(polygon.snap(moved, 0.2, clamp, axes), snapped.has_value())
            << point.x() << ", " << point.y();
        EXPECT_EQ(moved, snapped.value_or(point));
    }
    Vector2 point(3.9f, 3.1f);
    EXPECT_FALSE(polygon.snapToVertex(point, 0.2, false));
    EXPECT_TRUE(polygon.snapToVertex(point, 0.2, true));
    EXPECT_EQ(point, Vector2(4, 3));
}

TEST(Polygon2d, TellsCrossingFromTouching) {
    const Polygon2d polygon = polygonOf({UNIT});
    double s = 0;
    EXPECT_TRUE(polygon.checkLineCrossing({0.5f, 0.5f}, {2.5f, 0.5f}, s));
    EXPECT_EQ(s, 0.25);
    EXPECT_FALSE(polygon.checkLineCrossing({0, 0.5f}, {1, 0.5f}));
    EXPECT_TRUE(polygon.checkAgainstLine({0, 0.5f}, {0.5f, 0}));
    EXPECT_FALSE(polygon.checkAgainstLine(0, {0.5f, 0.5f}, s));
    EXPECT_FALSE(polygon.checkCrossings());
    EXPECT_TRUE(polygonOf({{{0, 0}, {1, 1}, {1, 0}, {0, 1}}}).checkCrossings());

    Vector2 end(4, 0.5f);
    EXPECT_TRUE(polygon.clip({0, 0.5f}, end));
    EXPECT_EQ(end, Vector2(1, 0.5f));
}

TEST(Polygon2d, CleansOnBehindAContourThatVanishes) {
    Polygon2d polygon = polygonOf({{{0, 0}, {5, 0}, {9, 0}}, {{0, 0}, {1, 0}, {2, 0.05f}, {2, 1}}});
    polygon.optimize();
    EXPECT_EQ(contoursOf(polygon), (Contours{{{0, 0}, {2, 0.05f}, {2, 1}}}));

    polygon = polygonOf({{{7, 7}}, {{0, 0}, {0.3f, 0}, {1, 0}, {1, 1}, {0, 0.2f}}});
    polygon.weld(0.5);
    EXPECT_EQ(contoursOf(polygon), (Contours{{{1, 0}, {1, 1}, {0, 0.2f}}}));
}

TEST(Polygon2d, MovesEdgesSideways) {
    Polygon2d polygon = polygonOf({{{0, 0}, {5, 0}, {10, 0}, {10, 10}, {0, 10}}, HOLE});
    polygon.shrink(1);
    EXPECT_EQ(contoursOf(polygon),
              (Contours{{{1, 1}, {5, 1}, {9, 1}, {9, 9}, {1, 9}}, reversed(square(3, 3, 4))}));
    polygon.generateBoundary(polygonOf({UNIT}), 0.1);
    EXPECT_EQ(contoursOf(polygon), Contours{square(-0.1f, -0.1f, 1.2f)});
    polygon = polygonOf({{{0, 0}, {4, 0}, {0, 4}}});
    polygon.shrink(1, 0);
    EXPECT_EQ(contoursOf(polygon), (Contours{{{0, 1}, {3, 1}, {0, 4}}}));
}

TEST(Polygon2d, FallsIntoPiecesWithTheirOwnHoles) {
    const Points far = square(20, 0, 1), island = square(4.5f, 4.5f, 1),
                 pond = reversed(square(4.9f, 4.9f, 0.2f));
    const std::pair<Contours, std::vector<Contours>> cases[] = {
        {{}, {}},
        {{BIG, HOLE}, {{BIG, HOLE}}},
        {{HOLE, far, BIG, island, pond}, {{far}, {BIG, HOLE}, {island, pond}}},
        {{HOLE, far, pond}, {{far}, {HOLE, pond}}},
    };
    for (const auto& [whole, expected] : cases) {
        std::vector<Contours> pieces;
        polygonOf(whole).split([&pieces](Polygon2d& piece) { pieces.push_back(contoursOf(piece)); });
        EXPECT_EQ(pieces, expected);
    }

    Polygon2d around = polygonOf({HOLE, far, BIG}), largest = around, hole;
    hole.getFirstHole(around);
    around.normalize({20.5f, 0.5f});
    largest.normalize({99, 99});
    EXPECT_EQ(contoursOf(hole), Contours{reversed(HOLE)});
    EXPECT_EQ(contoursOf(around), Contours{far});
    EXPECT_EQ(contoursOf(largest), (Contours{BIG, HOLE}));
}

TEST(Polygon2d, CombinesAndComparesTwoPolygons) {
    using Sizes = std::vector<int>; // of the contours; negative for holes
    const Points slanted = {{0.1f, 0.3f}, {7.7f, 1.9f}, {3.3f, 8.1f}};
    const struct {
        const char* what;
        Contours a, b;
        Sizes intersection, both, difference;
        Polygon2d::TestResult relation;
    } cases[] = {
        {"side by side", {UNIT}, {square(1, 0, 1)}, {}, {6}, {4}, Polygon2d::Touching},
        {"corner to corner", {UNIT}, {square(1, 1, 1)}, {}, {4, 4}, {4}, Polygon2d::Outside},
        {"overlapping", {BIG}, {square(5, 5, 10)}, {4}, {8}, {6}, Polygon2d::Overlapping},
        {"around", {BIG}, {reversed(HOLE)}, {4}, {4}, {4, -4}, Polygon2d::Contains},
        {"within", {reversed(HOLE)}, {BIG}, {4}, {4}, {}, Polygon2d::Inside},
        {"around, in a corner", {BIG}, {UNIT}, {4}, {6}, {6}, Polygon2d::Overlapping},
        {"equal", {slanted}, {slanted}, {3}, {3}, {}, Polygon2d::Inside},
        {"and nothing", {UNIT}, {}, {}, {4}, {4}, Polygon2d::Outside},
        {"nothing", {}, {UNIT}, {}, {4}, {}, Polygon2d::Invalid},
    };
    for (const auto& test : cases) {
        const auto sizesOf = [&test](Polygon2d::Operation operation) {
            Polygon2d result = polygonOf(test.a);
            const int count = result.boolean(result, polygonOf(test.b), operation);
            EXPECT_EQ(count, result.numVertices());
            Sizes sizes;
            for (const auto& [first, size] : result.contours())
                sizes.push_back(result.contourArea(first, size) < 0 ? -size : size);
            return sizes;
        };
        EXPECT_EQ(sizesOf(Polygon2d::Intersection), test.intersection) << test.what;
        EXPECT_EQ(sizesOf(Polygon2d::Union), test.both) << test.what;
        EXPECT_EQ(sizesOf(Polygon2d::Difference), test.difference) << test.what;
        EXPECT_EQ(polygonOf(test.a) & polygonOf(test.b), test.relation) << test.what;
    }
    Polygon2d polygon = polygonOf({UNIT});
    EXPECT_EQ(polygon %= polygonOf({BIG}), 0);
    EXPECT_EQ(contoursOf(polygon), Contours{UNIT});
}

TEST(Polygon2d, CombinesJaggedPolygonsOfAnySizeWithoutLosingArea) {
    std::mt19937 random(1);
    for (int round = 0; round <= 100; ++round) {
        const int size = round == 0 ? 1100 : 5 + round % 20;
        const float radius = round == 0 ? 20000 : 30;
        const Polygon2d a = polygonOf({star({0, 0}, radius, size, random)});
        const Polygon2d b = polygonOf({star({float(round % 30), 3}, radius, round == 0 ? 9 : size, random)});
        Polygon2d common = a, both = a, rest = a;
        common &= b;
        both |= b;
        rest -= b;
        EXPECT_GT(common.area(), 0) << round;
        EXPECT_NEAR((common.area() + rest.area()) / a.area(), 1, 0.001) << round;
        EXPECT_NEAR((common.area() + both.area()) / (a.area() + b.area()), 1, 0.001) << round;
    }
}
