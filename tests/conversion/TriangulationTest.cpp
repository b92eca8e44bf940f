#include "conversion/geometry/seidel.h"
#include "conversion/geometry/triangulate.h"
#include "tests/conversion/models.h"
#include "tests/conversion/polygons.h"

#include <memory>

using namespace Brenlix;
using namespace Brenlix::CONVERSION;
using namespace Brenlix::TESTS;
using BASE::Vector2;

namespace {

using Triangles = std::vector<Triangle>;

Triangles byEars(const Polygon2d& polygon, bool asOneContour = false) {
    Triangles triangles;
    triangulate(polygon, triangles, asOneContour);
    return triangles;
}

Triangles byTrapezoids(Polygon2d polygon) {
    Triangles triangles;
    triangulate_polygon(polygon.numContours(), polygon.contoursPtr(), polygon.vertexPtr(), triangles);
    return triangles;
}

/// All run counter-clockwise, lie inside, and have the polygon's area together.
testing::AssertionResult cover(const Triangles& triangles, const Polygon2d& polygon) {
    double sum = 0;
    for (const Triangle& triangle : triangles) {
        const Vector2 a = polygon.vertex(triangle[0]), b = polygon.vertex(triangle[1]),
                      c = polygon.vertex(triangle[2]);
        const double area = (b - a).cross(c - a) / 2;
        if (area <= 0 || !polygon.isInside((a + b + c) / 3))
            return testing::AssertionFailure() << "a stray triangle";
        sum += area;
    }
    return testing::AssertionResult(std::abs(sum / polygon.area() - 1) < 1e-5)
           << sum << " of " << polygon.area();
}

size_t fullCount(const Polygon2d& polygon) {
    return polygon.numVertices() - 2 + 2 * (polygon.numContours() - 1);
}

} // namespace

TEST(Triangulation, BothMethodsCoverPolygonsWithHoles) {
    std::vector<Contours> cases = {
        {square(0, 0, 1)},
        {square(0, 0, 10), reversed(square(4, 4, 2))},
        {square(0, 0, 11), reversed(square(1, 1, 2)), reversed(square(4, 1, 2)), reversed(square(4, 7, 3))},
        {{{0, 0},
          {2, 0},
          {5, 0},
          {5, 3},
          {4, 3},
          {4, 1},
          {3, 1},
          {3, 3},
          {2, 3},
          {2, 1},
          {1, 1},
          {1, 3},
          {0, 3},
          {0, 1}}},
    };
    std::mt19937 random(1);
    for (int round = 0; round < 200; ++round) {
        Contours& contours = cases.emplace_back(1, star({0, 0}, 200, 12 + round % 40, random));
        for (int hole = 0; hole < round % 5; ++hole)
            contours.push_back(reversed(
                star({hole & 1 ? 35.0f : -35.0f, hole & 2 ? 35.0f : -35.0f}, 30, 3 + round % 9, random)));
    }
    for (size_t i = 0; i < cases.size(); ++i) {
        const Polygon2d polygon = polygonOf(cases[i]);
        EXPECT_TRUE(cover(byEars(polygon), polygon)) << "ears of " << i;
        EXPECT_TRUE(cover(byTrapezoids(polygon), polygon)) << "trapezoids of " << i;
        EXPECT_EQ(byTrapezoids(polygon).size(), fullCount(polygon)) << i;
    }
}

TEST(Triangulation, EarsAreClippedInTheOrderOfTheVertices) {
    EXPECT_EQ(byEars(polygonOf({square(0, 0, 1)})), (Triangles{{0, 1, 2}, {0, 2, 3}}));
    EXPECT_EQ(byEars(polygonOf({reversed(square(0, 0, 1))})), Triangles());
    EXPECT_EQ(byEars(polygonOf({{{0, 0}, {1, 0}, {2, 0}, {0, 2}}})), (Triangles{{0, 2, 3}}));
    EXPECT_EQ(byEars(polygonOf({{{0, 0}, {1, 0}}, {{1, 1}, {0, 1}}}), true).size(), 2u);
    EXPECT_EQ(byEars(Polygon2d()), Triangles());

    Triangle array[2];
    EXPECT_EQ(triangulate(polygonOf({square(0, 0, 1)}), array, false), 2);
    EXPECT_EQ(array[1], (Triangle{0, 2, 3}));
}

TEST(Triangulation, TrapezoidsHaveNoLimitAndAreRepeatable) {
    std::mt19937 random(1);
    Polygon2d polygon = polygonOf({star({0, 0}, 4000, 3000, random)});
    const Triangles triangles = byTrapezoids(polygon);
    ASSERT_EQ(triangles.size(), fullCount(polygon));

    const auto rows = std::make_unique<int[][3]>(triangles.size());
    ASSERT_EQ(triangulate_polygon(1, polygon.contoursPtr(), polygon.vertexPtr(), rows.get()),
              int(triangles.size()));
    for (size_t i = 0; i < triangles.size(); ++i)
        ASSERT_EQ((Triangle{rows[i][0], rows[i][1], rows[i][2]}), triangles[i]);
}

TEST(Triangulation, BothMethodsComeToAnEndOnTangledPolygons) {
    std::mt19937 random(1);
    testing::internal::CaptureStderr();
    for (int round = 0; round < 2000; ++round) {
        Contours contours(1 + round % 3, Points(round % 13));
        for (Points& contour : contours)
            for (Vector2& point : contour)
                point.set(random() % 6, random() % 200 == 0 ? NAN : random() % 6);
        const Polygon2d polygon = polygonOf(contours);
        for (const Triangles& triangles : {byEars(polygon), byTrapezoids(polygon)})
            for (const Triangle& triangle : triangles)
                for (const int index : triangle)
                    ASSERT_TRUE(index >= 0 && index < polygon.numVertices()) << round;
    }
    EXPECT_NE(testing::internal::GetCapturedStderr().find("add_segment: error\n"), std::string::npos);
}

TEST(Triangulation, TheStepsOfTheTrapezoidsWorkOnAPolygonFromAFile) {
    int genus = -1;
    for (const char* content : {"0", "1 3 0 0 1 0 0", "2000000000 2000000000"})
        EXPECT_EQ(read_segments(qPrintable(writeFile("bad.txt", content)), &genus), -1) << content;
    writeFile("frame.txt", "2\n4\n0 0 +9.5 0 9.5 9 0 9\n3\n2 2 4 6e0 6 2\n");
    ASSERT_EQ(read_segments("frame.txt", &genus), 7);
    EXPECT_EQ(genus, 1);

    construct_trapezoids(7);
    EXPECT_EQ(locate_endpoint({1, 3}, {}, 1), locate_endpoint({2, 5}, {}, 1));
    EXPECT_NE(locate_endpoint({1, 3}, {}, 1), locate_endpoint({8, 3}, {}, 1));
    EXPECT_EQ(locate_endpoint({4, 6}, {8, 3}, 1), locate_endpoint({8, 3}, {}, 1));
    EXPECT_EQ(locate_endpoint({1, 3}, {}, 9999), -1);
    EXPECT_EQ(triangulate_monotone_polygons(7, monotonate_trapezoids(7)), 7);

    EXPECT_EQ((std::vector{math_logstar_n(0), math_logstar_n(1), math_logstar_n(4), math_logstar_n(16)}),
              (std::vector{-1, 0, 2, 3}));
    EXPECT_EQ(math_N(100, 1), 16);
}
