#include "toolbox/Triangulation.h"

#include "base/math/Rotation.h"
#include "base/scene/Geometry.h"
#include "globals/settings/ConfigManager.h"
#include "tests/support/RecordedLog.h"

#include <BRepBuilderAPI_MakeFace.hxx>
#include <QDir>
#include <gp_Pln.hxx>
#include <gtest/gtest.h>
#include <random>

namespace Brenlix::TOOLBOX {

using BASE::Geometry;
using BASE::Vector3;
using Polygon = std::vector<Vector3>;

namespace {

/// On the ground, where the other axes are x and z.
Polygon flat(std::initializer_list<std::pair<float, float>> points) {
    Polygon polygon;
    for (const auto& [x, z] : points)
        polygon.emplace_back(x, 0.0f, z);
    return polygon;
}

double areaOf(const Polygon& polygon) {
    double sum = 0;
    for (size_t i = 0; i < polygon.size(); ++i) {
        const Vector3 &a = polygon[i], &b = polygon[(i + 1) % polygon.size()];
        sum += double(a.z()) * b.x() - double(a.x()) * b.z();
    }
    return std::abs(sum) / 2;
}

Vector3 corner(Geometry& geometry, const BASE::Triangle& triangle, unsigned int k) {
    return geometry.getVertexDataRef().getVertex(triangle[k]).getPoint();
}

/// Counts what faces away from `normal` as negative.
double areaOf(Geometry& geometry, const Vector3& normal) {
    double area = 0;
    for (const BASE::Triangle& triangle : geometry.getTriangleDataRef().getTriangles()) {
        const Vector3 a = corner(geometry, triangle, 0);
        area += (corner(geometry, triangle, 1) - a).cross(corner(geometry, triangle, 2) - a) * normal / 2;
    }
    return area;
}

class TriangulationTest : public testing::Test {
protected:
    bool mesh(const Polygon& polygon, MODEL::E_PlaneType type = MODEL::E_PLANE_GROUND) {
        geometry = new Geometry;
        return Triangulation::triangulateWithoutHoles(geometry, polygon, type, nullptr, nullptr, false);
    }
    bool meshWithHoles(const Polygon& boundary, const std::vector<Polygon>& holes) {
        geometry = new Geometry;
        return Triangulation::triangulateWithHoles(geometry, boundary, holes, UP, nullptr, nullptr, false);
    }
    unsigned int vertices() { return geometry->getVertexDataRef().getNumVertices(); }

    const Vector3 UP{0, 1, 0};
    const Polygon WALL = flat({{0, 0}, {400, 0}, {400, 250}, {0, 250}});
    Triangulation* triangulation = Triangulation::getInstance();
    SmartPtr<Geometry> geometry = new Geometry;
    TESTS::RecordedLog log;
};

} // namespace

TEST_F(TriangulationTest, outlinesAreCoveredByTrianglesOfTheRightSize) {
    const Polygon outlines[] = {
        WALL,
        flat({{0, 0}, {400, 0}, {400, 1}, {0, 1}}), // a strip
        flat({{0, 0}, {0, 250}, {24, 250}, {24, 0}}),
        flat({{0, 0}, {500, 0}, {500, 250}, {300, 250}, {300, 500}, {0, 500}}),
        flat({{0, 0}, {100, 0}, {200, 0}, {200, 100}, {0, 100}}),           // a corner of 180 degrees
        flat({{0, 0}, {100, 0}, {100, 100}, {50, 0}, {0, 100}}),            // touches itself in a point
        flat({{0, 0}, {50, 50}, {100, 0}, {100, 100}, {50, 50}, {0, 100}}), // in a corner
    };
    for (const Polygon& outline : outlines) {
        SCOPED_TRACE(testing::PrintToString(outline.size()) + " corners, area " +
                     std::to_string(areaOf(outline)));
        ASSERT_TRUE(mesh(outline));
        EXPECT_NEAR(areaOf(*geometry, UP), areaOf(outline), 0.001 * areaOf(outline));
        for (const BASE::Triangle& triangle : geometry->getTriangleDataRef().getTriangles())
            for (unsigned int k = 0; k < 3; ++k)
                EXPECT_LT(corner(*geometry, triangle, k).distance(corner(*geometry, triangle, (k + 1) % 3)),
                          75);
        // Strips read their offsets from these.
        for (unsigned int i = 0; i < outline.size(); ++i)
            EXPECT_EQ(geometry->getVertexDataRef().getVertex(i).getPoint(), outline[i]);
        EXPECT_EQ(geometry->getVertexDataRef().getVertex(0).getColor(), BASE::Color(0.4f, 0.4f, 0.4f, 1.0f));
    }
}

TEST_F(TriangulationTest, typeAndCornersTellTheNormal) {
    // The first corner is one of 270 degrees: its neighbours give another normal than the next two corners.
    const Polygon outline = flat({{100, 100}, {100, 0}, {0, 0}, {0, 200}, {200, 200}, {200, 100}});
    const Vector3 down(0, -1, 0);
    const std::pair<MODEL::E_PlaneType, Vector3> cases[] = {
        {MODEL::E_PLANE_GROUND, UP},          {MODEL::E_PLANE_CAPFRONT, UP},
        {MODEL::E_PLANE_BOTTOMCEILING, down}, {MODEL::E_PLANE_CAPBACK, down},
        {MODEL::E_PLANE_INNERWALL, down},     {MODEL::E_PLANE_TOPWALL, down},
        {MODEL::E_PLANE_INNERENDSTRIP, down}, {MODEL::E_PLANE_CAPFRONTENDSTRIP, down},
        {MODEL::E_PLANE_SIDECEILING, UP},     {MODEL::E_PLANE_INNERSIDEEXT, UP},
    };
    for (const auto& [type, normal] : cases) {
        ASSERT_TRUE(mesh(outline, type));
        EXPECT_EQ(geometry->getVertexDataRef().getVertex(7).getNormal(), normal) << type;
        EXPECT_NEAR(areaOf(*geometry, normal), 30000, 30) << type;
    }
}

TEST_F(TriangulationTest, centringKeepsTheSurfaceWhereItWas) {
    BASE::Translation translation(1, 2, 3);
    BASE::Rotation rotation(E_AO_XYZ, -90, 0, 0); // z becomes y
    ASSERT_TRUE(Triangulation::triangulateWithoutHoles(geometry, WALL, MODEL::E_PLANE_OUTERWALL, &translation,
                                                       &rotation, true));
    EXPECT_EQ(translation.toVector3(), Vector3(201, 127, 3));
    EXPECT_EQ(geometry->getMin(), Vector3(-200, 0, -125));

    // With holes, and for four points, it is the same.
    geometry = new Geometry;
    const Polygon hole = flat({{0, 0}, {100, 0}, {100, 100}, {0, 100}});
    ASSERT_TRUE(
        Triangulation::triangulateWithHoles(geometry, WALL, {hole}, UP, &translation, &rotation, true));
    EXPECT_EQ(translation.toVector3(), Vector3(401, 252, 3));
    EXPECT_NEAR(areaOf(*geometry, UP), 90000, 90);

    geometry = new Geometry;
    ASSERT_TRUE(Triangulation::triangulateWithFourPoints(geometry, WALL, UP, &translation, &rotation, true));
    EXPECT_EQ(translation.toVector3(), Vector3(601, 377, 3));
    EXPECT_EQ(geometry->getMax(), Vector3(200, 0, 125));
}

TEST_F(TriangulationTest, outlinesWithoutASurfaceAreRefused) {
    const float infinity = std::numeric_limits<float>::infinity();
    const Polygon outlines[] = {
        {},
        flat({{0, 0}}),
        flat({{0, 0}, {100, 0}}),
        flat({{0, 0}, {100, 0}, {200, 0}}),                       // no area
        flat({{0, 0}, {100, 0}, {100, 0}, {0, 100}}),             // equal neighbours
        flat({{0, 0}, {100, 0}, {0, 100}, {0, 0}}),               // at the end, too
        flat({{0, 0}, {100, 100}, {100, 0}, {0, 100}}),           // crosses itself
        flat({{0, 0}, {1, 1}, {0.5f, 1}, {1.5f, 0}}),             // the top of a strip that is too short
        flat({{0, 0}, {100, 100}, {100, 0}, {50, 50}, {0, 100}}), // crosses itself in a corner
        flat({{0, 0}, {100, 0}, {200, 0}, {100, 0}, {100, 100}}), // goes back the way it came
        flat({{0, 0}, {200, 0}, {200, 100}, {100, 100}, {100, 0}, {50, 0}, {50, 100}, {0, 100}}),
        flat({{0, 0}, {100, 0}, {100, 100}, {50, 3e-8f}, {0, 100}}), // all but touches itself
        flat({{0, 0}, {infinity, 0}, {100, 100}}),
        flat({{0, 0}, {std::nanf(""), 0}, {100, 100}}),
        {{0, 0, 0}, {100, 0, 0}, {100, 10, 100}, {0, 0, 100}}, // not flat
    };
    for (const Polygon& outline : outlines) {
        SCOPED_TRACE(&outline - outlines);
        EXPECT_FALSE(mesh(outline));
        EXPECT_EQ(vertices(), 0u);
        EXPECT_FALSE(log.takeTexts().empty());
    }
    EXPECT_TRUE(mesh(WALL)); // the mesher still works
}

TEST_F(TriangulationTest, whatTheMesherCannotTakeGetsFewTriangles) {
    const Polygon country = flat({{0, 0}, {1e7f, 0}, {1e7f, 1e7f}, {0, 1e7f}});
    ASSERT_TRUE(mesh(country));
    EXPECT_EQ(geometry->getTriangleDataRef().getNumTriangles(), 2u);
    EXPECT_NEAR(areaOf(*geometry, UP), 1e14, 1e10);
    EXPECT_TRUE(mesh(flat({{0, 0}, {300, 0}, {1e7f, 200}}))); // has hardly any area
    EXPECT_EQ(geometry->getTriangleDataRef().getNumTriangles(), 1u);

    // A window one centimetre below the ceiling
    ASSERT_TRUE(meshWithHoles(WALL, {flat({{150, 129}, {250, 129}, {250, 249}, {150, 249}})}));
    EXPECT_NEAR(areaOf(*geometry, UP), 88000, 1);
}

TEST_F(TriangulationTest, theMesherIsStoppedWhenItFindsNoEnd) {
    const Polygon endless = flat({{300, 200}, {400, 300}, {400, 400}, {300, 200}, {200, 400}, {100, 200}});
    EXPECT_NEAR(mesh(endless) ? areaOf(*geometry, UP) : areaOf(endless), areaOf(endless), 1);
    EXPECT_TRUE(mesh(WALL));
}

TEST_F(TriangulationTest, anyOutlineGivesItsSurfaceOrNone) {
    std::mt19937 random(20240229);
    int meshed = 0;
    for (int i = 0; i < 500; ++i) {
        // Corners on a coarse grid meet each other and lie on each other's edges all the time.
        Polygon outline(3 + random() % 6);
        for (Vector3& point : outline)
            point = Vector3(random() % 5 * 40.0f, 0, random() % 5 * 40.0f);
        if (!mesh(outline)) continue;
        ++meshed;
        EXPECT_NEAR(areaOf(*geometry, UP), areaOf(outline), 0.001 * areaOf(outline)) << "outline " << i;
    }
    EXPECT_GT(meshed, 50);
}

TEST_F(TriangulationTest, holesAreCutOut) {
    const Polygon window = flat({{50, 100}, {150, 100}, {150, 200}, {50, 200}});
    const Polygon door = flat({{200, 0}, {200, 200}, {300, 200}, {300, 0}});
    const auto moved = [](Polygon polygon, float x, float z) {
        for (Vector3& point : polygon)
            point += Vector3(x, 0, z);
        return polygon;
    };
    const std::pair<std::vector<Polygon>, double> cases[] = {
        {{}, 100000},
        {{window}, 90000},
        {{window, door}, 70000},
        {{moved(window, -49.85f, 0)}, 90000 - 15}, // so near the edge that it reaches it
        {{moved(window, -49.75f, 0)}, 90000},
        {{moved(window, -100, 0)}, 95000},
        {{moved(window, 50, 0), moved(window, 100, 0)}, 85000}, // the holes overlap
        {{moved(window, 500, 0)}, 100000},
    };
    for (const auto& [holes, area] : cases) {
        SCOPED_TRACE(area);
        ASSERT_TRUE(meshWithHoles(WALL, holes));
        EXPECT_NEAR(areaOf(*geometry, UP), area, 1);
    }
    EXPECT_EQ(QDir().entryList(QDir::Files), QStringList()) << "in the user's working folder";
}

TEST_F(TriangulationTest, aHoleThatIsNoneLeavesNoSurface) {
    const Polygon window = flat({{50, 100}, {150, 100}, {150, 200}, {50, 200}});
    EXPECT_FALSE(meshWithHoles(flat({{0, 0}, {400, 0}, {400, 250}}), {window}));
    EXPECT_EQ(log.takeTexts(), std::vector<std::string>{"Error in Triangulation"});
    const std::vector<Polygon> holes = {
        {}, flat({{50, 100}, {150, 200}}), flat({{50, 100}, {150, 200}, {150, 100}, {50, 200}})};
    for (const Polygon& hole : holes) {
        EXPECT_FALSE(meshWithHoles(WALL, {window, hole}));
        EXPECT_EQ(vertices(), 0u);
        EXPECT_FALSE(log.takeTexts().empty());
    }
}

TEST_F(TriangulationTest, aFaceCanBeMeshedFromBothSidesIntoOneGeometry) {
    const TopoDS_Face face = BRepBuilderAPI_MakeFace(gp_Pln(gp_Pnt(), gp_Dir(0, 1, 0)), 0, 100, 0, 100);
    ASSERT_TRUE(Triangulation::triangulateWithNetgen(geometry, {}, UP));
    EXPECT_EQ(vertices(), 0u);

    ASSERT_TRUE(Triangulation::triangulateWithNetgen(geometry, {face}, UP));
    const unsigned int count = vertices();
    EXPECT_NEAR(areaOf(*geometry, UP), 10000, 1);
    ASSERT_TRUE(Triangulation::triangulateWithNetgen(geometry, {face}, UP.negated()));
    EXPECT_EQ(vertices(), 2 * count);
    EXPECT_NEAR(areaOf(*geometry, UP), 0, 1);
    EXPECT_EQ(geometry->getVertexDataRef().getVertex(count).getNormal(), UP.negated());
    EXPECT_EQ(geometry->getVertexDataRef().getVertex(count).getPoint(),
              geometry->getVertexDataRef().getVertex(0).getPoint());
}

TEST_F(TriangulationTest, fourPointsMakeTwoTriangles) {
    const auto triangulate = [this](const Polygon& points) {
        return Triangulation::triangulateWithFourPoints(geometry, points, Vector3(0, -3, 0), nullptr, nullptr,
                                                        false);
    };
    EXPECT_FALSE(triangulate({5, Vector3()}));
    EXPECT_EQ(log.takeTexts(), std::vector<std::string>{"Less ore more thant 4 vertices to triangulate"});
    EXPECT_EQ(vertices(), 0u);
    ASSERT_TRUE(triangulate(WALL));
    const std::vector<BASE::Triangle> triangles = {{0, 1, 2}, {0, 2, 3}};
    EXPECT_EQ(geometry->getTriangleDataRef().getTriangles(), triangles);
    EXPECT_EQ(geometry->getVertexDataRef().getVertex(3).getNormal(), UP.negated());
}

TEST_F(TriangulationTest, anOutlineIsMeshedOnce) {
    const QString file = ConfigManager::getInstance()->getPath(E_PT_TMP) + "triangulation.brep";
    ASSERT_TRUE(mesh(WALL));
    const SmartPtr<Geometry> first = geometry;
    ASSERT_TRUE(QFile::remove(file));
    ASSERT_TRUE(mesh(WALL, MODEL::E_PLANE_BOTTOMCEILING));
    EXPECT_FALSE(QFile::exists(file));
    EXPECT_EQ(vertices(), first->getVertexDataRef().getNumVertices());
    EXPECT_NEAR(areaOf(*geometry, UP), -100000, 100);
}

} // namespace Brenlix::TOOLBOX
