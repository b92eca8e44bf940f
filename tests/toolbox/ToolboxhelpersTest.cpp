#include "toolbox/Toolboxhelpers.h"

#include "base/math/BoundingBox3.h"
#include "model/Ground.h"
#include "model/Level.h"
#include "model/Window.h"
#include "tests/support/RecordedLog.h"
#include "tests/support/ReferenceRoom.h"

#include <BRepBuilderAPI_MakePolygon.hxx>
#include <TopoDS_Wire.hxx>
#include <cmath>
#include <gtest/gtest.h>

namespace Brenlix::TOOLBOX {

using BASE::Vector2;
using BASE::Vector3;

TEST(ToolboxhelpersTest, anglesHaveTheSignOfTheirReference) {
    const Vector3 x(2, 0, 0), y(0, 3, 0), z(0, 0, 1);
    EXPECT_NEAR(Toolboxhelpers::angleWithRef(x, y, z), M_PI / 2, 1e-12);
    EXPECT_NEAR(Toolboxhelpers::angleWithRef(x, y, z.negated()), -M_PI / 2, 1e-12);
    EXPECT_NEAR(std::abs(Toolboxhelpers::angleWithRef(x, x.negated(), z)), M_PI, 1e-12);
    EXPECT_EQ(Toolboxhelpers::angleWithRef(Vector3(), y, z), 0.0);
}

TEST(ToolboxhelpersTest, normalsFollowTheCorners) {
    const Vector3 a, b(1, 0, 0), c(0, 1, 0);
    EXPECT_EQ(Toolboxhelpers::createNormal(a, b, c), Vector3(0, 0, 1));
    EXPECT_EQ(Toolboxhelpers::createNormal(a, c, b), Vector3(0, 0, -1));
    EXPECT_EQ(Toolboxhelpers::createNormal(a, b, b), Vector3());
    EXPECT_EQ(Toolboxhelpers::createNormal(gp_Pnt(0, 0, 9), gp_Pnt(5, 0, 9), gp_Pnt(0, 2, 9)).Z(), 1.0);
}

TEST(ToolboxhelpersTest, polygonsHaveAnAreaAndACentre) {
    const struct {
        std::vector<Vector2> polygon;
        double area;
        Vector2 centre;
    } cases[] = {
        {{{0, 0}, {2, 0}, {2, 2}, {0, 2}}, 4, {1, 1}},
        {{{0, 2}, {2, 2}, {2, 0}, {0, 0}}, -4, {1, 1}},
        {{{0, 0}, {4, 0}, {4, 1}, {1, 1}, {1, 4}, {0, 4}}, 7, {19 / 14.0f, 19 / 14.0f}},
        {{{0, 0}, {1, 1}, {5, 5}}, 0, {2, 2}}, // a lamp is placed at the centre of every room
        {{{0, 0}, {1, 1}}, 0, {0, 0}},
    };
    for (const auto& [polygon, area, centre] : cases) {
        EXPECT_DOUBLE_EQ(Toolboxhelpers::getPolygonArea(polygon), area);
        EXPECT_EQ(Toolboxhelpers::getPolygonCentroid(polygon), centre) << area;
    }
}

TEST(ToolboxhelpersTest, shapesAreEqualWhenTheirCornersAre) {
    const auto triangle = [](double z, int first) {
        const gp_Pnt corners[] = {{0, 0, 0}, {0, 0, 5}, {3, 0, z}};
        return BRepBuilderAPI_MakePolygon(corners[first % 3], corners[(first + 1) % 3],
                                          corners[(first + 2) % 3], true)
            .Wire();
    };
    EXPECT_TRUE(Toolboxhelpers::areShapesEqual(triangle(1, 0), triangle(1, 2)));
    EXPECT_FALSE(Toolboxhelpers::areShapesEqual(triangle(1, 0), triangle(1.001, 0)));
    EXPECT_FALSE(Toolboxhelpers::areShapesEqual(triangle(1, 0), TopoDS_Shape()));
}

TEST(ToolboxhelpersTest, furnitureHasABoxInTheWorld) {
    const SmartPtr<MODEL::Object> object = new MODEL::Object;
    EXPECT_FALSE(Toolboxhelpers::getDerivedBoundingBox(object));

    object->setGeometry(new BASE::Geometry);
    object->getGeometry()->getVertexDataRef()
        << BASE::Vertex(Vector3(-1, -2, -3)) << BASE::Vertex(Vector3(1, 2, 3));
    object->setTranslation({10, 20, 30});
    const SmartPtr<BASE::BoundingBox3> box = Toolboxhelpers::getDerivedBoundingBox(object);
    const Vector3 corners[] = {{9, 18, 27}, {11, 18, 27}, {11, 22, 27}, {9, 22, 27},
                               {9, 18, 33}, {11, 18, 33}, {11, 22, 33}, {9, 22, 33}};
    for (int i = 0; i < 8; ++i)
        EXPECT_EQ(box->getVertex(BASE::E_BoundingBox3VertexType(i + 1)), corners[i]) << i;
}

TEST(ToolboxhelpersTest, onlySomeObjectsHaveAPlaceInTheWorld) {
    TESTS::RecordedLog log;
    const SmartPtr<MODEL::Object> object = new MODEL::Object;
    object->setTranslation({10, 20, 30});
    BASE::Matrix4x4 matrix;
    EXPECT_TRUE(Toolboxhelpers::getWorldMatrixOfBaseObject(object, matrix));
    EXPECT_EQ(matrix * Vector3(), Vector3(10, 20, 30));
    EXPECT_TRUE(log.takeTexts().empty());
    EXPECT_FALSE(Toolboxhelpers::getWorldMatrixOfBaseObject(new MODEL::Level(0, "level"), matrix));
    EXPECT_FALSE(Toolboxhelpers::getWorldMatrixOfBaseObject(nullptr, matrix));
    EXPECT_EQ(log.takeTexts().size(), 2u);
    EXPECT_EQ(matrix * Vector3(), Vector3(10, 20, 30));
}

/// In a real room: its first wall runs along the x axis, and the room lies at positive z.
class WallPlanesTest : public testing::Test {
protected:
    TESTS::ReferenceRoom room;
    Vector3 result;
};

TEST_F(WallPlanesTest, facesLieOppositeToEachOther) {
    const SmartPtr<MODEL::Plane> inner = room.plane(0, MODEL::E_PLANE_INNERWALL);
    const SmartPtr<MODEL::Plane> outer = room.plane(0, MODEL::E_PLANE_OUTERWALL);
    EXPECT_EQ(Toolboxhelpers::getOppositePlaneOfWall(inner, room.wall(0)), outer);
    EXPECT_EQ(Toolboxhelpers::getOppositePlaneOfWall(outer, room.wall(0)), inner);
    EXPECT_FALSE(Toolboxhelpers::getOppositePlaneOfWall(room.plane(0, MODEL::E_PLANE_TOPWALL), room.wall(0)));
}

TEST_F(WallPlanesTest, pointsAreProjectedOntoThem) {
    const Vector3 point(100, 100, 150);
    const std::pair<MODEL::E_PlaneType, Vector3> cases[] = {
        {MODEL::E_PLANE_INNERWALL, {100, 100, 12}}, {MODEL::E_PLANE_OUTERWALL, {100, 100, -12}},
        {MODEL::E_PLANE_TOPWALL, {100, 250, 150}},  {MODEL::E_PLANE_BOTTOMWALL, {100, 0, 150}},
        {MODEL::E_PLANE_CAPFRONT, {125, 100, 125}}, {MODEL::E_PLANE_CAPBACK, {175, 100, 225}}, // mitred
    };
    for (const auto& [type, expected] : cases) {
        EXPECT_TRUE(Toolboxhelpers::projectPointOnPlane(point, room.plane(0, type), result));
        EXPECT_EQ(result, expected) << type;
    }

    const SmartPtr<MODEL::Plane> inner = room.plane(0, MODEL::E_PLANE_INNERWALL);
    EXPECT_FALSE(Toolboxhelpers::projectPointOnPlane(Vector3(5, 6, 12), inner, result));
    EXPECT_EQ(result, Vector3(5, 6, 12)); // where it already was
    EXPECT_TRUE(Toolboxhelpers::projectPointOnPlane(point, inner, Vector3(1, 0, 1), result));
    EXPECT_EQ(result, Vector3(-38, 100, 12));
    EXPECT_FALSE(Toolboxhelpers::projectPointOnPlane(point, inner, Vector3(1, 0, 0), result));
    EXPECT_FALSE(Toolboxhelpers::projectPointOnPlane(point, inner, Vector3(), result));
    EXPECT_FALSE(
        Toolboxhelpers::projectPointOnPlane(point, room.room->getGround()->getPlanes().front(), result));
    EXPECT_EQ(result, Vector3(-38, 100, 12));

    const gp_Pln plane = Toolboxhelpers::makeOccPlaneFromModelPlane(inner->getObjectId());
    EXPECT_TRUE(Toolboxhelpers::getInstance()->projectPointOnPlane(point, plane, result));
    EXPECT_EQ(result, Vector3(100, 100, 12));
    EXPECT_NEAR(plane.Axis().Direction().Z(), 1, 1e-6);
    EXPECT_EQ(Toolboxhelpers::makeOccPlaneFromModelPlane("Plane4711").Distance(gp_Pnt(1, 2, 3)), 3);
}

TEST_F(WallPlanesTest, windowsStandInTheirWallOrInFrontOfIt) {
    const SmartPtr<MODEL::Window> window = new MODEL::Window(room.wall(0));
    window->setGeometry(new BASE::Geometry);
    window->getGeometry()->getVertexDataRef()
        << BASE::Vertex(Vector3(0, 0, 0)) << BASE::Vertex(Vector3(50, 60, 5));
    window->setScaling({1, 1, 2});
    window->setTranslation({7, 8, 9});
    BASE::Translation translation;
    EXPECT_TRUE(Toolboxhelpers::getInstance()->resetObjectTranslation(window, true, translation));
    EXPECT_EQ(translation, BASE::Translation(7, 8, 17));
    EXPECT_TRUE(Toolboxhelpers::getInstance()->resetObjectTranslation(window, false, translation));
    EXPECT_EQ(translation, BASE::Translation(7, 8, 0));
    window->setParent(nullptr);
    EXPECT_FALSE(Toolboxhelpers::getInstance()->resetObjectTranslation(window, true, translation));
}

} // namespace Brenlix::TOOLBOX
