#include "toolbox/GeometryToolbox.h"

#include "base/materials/Material.h"
#include "base/scene/Geometry.h"
#include "model/WallPoint.h"

#include <gtest/gtest.h>

namespace Brenlix::TOOLBOX {

using BASE::Vector2;
using BASE::Vector3;

namespace {

/// A level square of 200 x 200, divided from its first corner to the opposite one.
SmartPtr<BASE::Geometry> square(float x, float z, const Vector3& normal) {
    const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry;
    for (const auto& [dx, dz] : {std::pair(0, 0), {0, 200}, {200, 200}, {200, 0}}) {
        BASE::Vertex vertex(Vector3(x + dx, 0, z + dz), normal);
        vertex.setTextureCoordinates({{7, 7}, {8, 8}});
        geometry->getVertexDataRef() << vertex;
    }
    geometry->getTriangleDataRef() << BASE::Triangle(0, 1, 2) << BASE::Triangle(0, 2, 3);
    return geometry;
}

GeometryToolbox* toolbox() {
    return GeometryToolbox::getInstance();
}

} // namespace

TEST(GeometryToolboxTest, texturesKeepTheirSizeAndPlace) {
    const SmartPtr<BASE::Material> material = new BASE::Material;
    const Vector3 up(0, 1, 0), down(0, -1, 0);
    const auto coordinates = [&](const SmartPtr<BASE::Geometry>& geometry) {
        toolbox()->updateGeometryMaterialTexcoords(geometry, material);
        std::vector<Vector2> result;
        for (const unsigned int corner : {0, 2}) {
            const std::vector<Vector2> sets =
                geometry->getVertexDataRef().getVertex(corner).getTextureCoordinates();
            result.insert(result.end(), sets.begin(), sets.end());
        }
        return result;
    };
    using List = std::vector<Vector2>;
    EXPECT_EQ(coordinates(square(100, 200, up)), (List{{7, 7}, {8, 8}, {7, 7}, {8, 8}})); // no size yet

    material->setFixedBaseWidth(50);
    material->setFixedBaseHeight(100);
    EXPECT_EQ(coordinates(square(100, 200, up)), (List{{2, 2}, {6, 4}}));
    EXPECT_EQ(coordinates(square(-100, 200, up)), (List{{0, 2}, {4, 4}}));
    EXPECT_EQ(coordinates(square(100, 200, down)), (List{{-2, -2}, {-6, -4}}));
    toolbox()->updateGeometryMaterialTexcoords(nullptr, material);
    toolbox()->updateGeometryMaterialTexcoords(new BASE::Geometry, material);
}

TEST(GeometryToolboxTest, everyPointOfASurfaceHasANormal) {
    const SmartPtr<BASE::Geometry> geometry = square(0, 0, Vector3(0, 1, 0));
    EXPECT_TRUE(toolbox()->pointInsideTriangle(geometry, BASE::Triangle(0, 1, 2), Vector3(50, 5, 100)));
    EXPECT_FALSE(toolbox()->pointInsideTriangle(geometry, BASE::Triangle(0, 1, 2), Vector3(100, 0, 100)));
    for (const Vector3& point :
         {Vector3(50, 0, 100), Vector3(100, 0, 50), Vector3(100, 0, 100), Vector3(33.3f, 0, 33.3f)})
        EXPECT_EQ(toolbox()->getNormalFromPointOnGeometry(point, geometry), Vector3(0, 1, 0)) << point.x();
    EXPECT_EQ(toolbox()->getNormalFromPointOnGeometry(Vector3(201, 0, 100), geometry), Vector3());
}

TEST(GeometryToolboxTest, tangentsFollowTheDominantAxis) {
    const float half = std::sqrt(0.5f);
    const struct {
        Vector3 normal, first, second;
    } cases[] = {
        {{1, 0, 0}, {0, 0, -1}, {0, -1, 0}}, {{-1, 0, 0}, {0, 0, 1}, {0, -1, 0}},
        {{0, 1, 0}, {1, 0, 0}, {0, 0, 1}},   {{0, -1, 0}, {-1, 0, 0}, {0, 0, 1}},
        {{0, 0, 1}, {1, 0, 0}, {0, -1, 0}},  {{0, 0, -1}, {-1, 0, 0}, {0, -1, 0}},
        {{0, 2, 0}, {1, 0, 0}, {0, 0, -1}},  {{1, 1, 0}, {half, -half, 0}, {0, 0, -1}},
    };
    for (const auto& [normal, first, second] : cases) {
        Vector3 tangent, unit, otherTangent;
        toolbox()->buildONBFromNormal(normal, tangent, unit, otherTangent);
        EXPECT_EQ(tangent, first) << &normal - &cases[0].normal;
        EXPECT_EQ(unit, normal.normalized());
        EXPECT_EQ(otherTangent, second);
    }
}

TEST(GeometryToolboxTest, thePlanIsLiftedIntoSpace) {
    const SmartPtr<MODEL::WallPoint> wallPoint = new MODEL::WallPoint;
    wallPoint->setPos({3, 4});
    EXPECT_TRUE(makeOccPointFromWallPoint(wallPoint, 250).IsEqual(gp_Pnt(3, 250, 4), 0));
    EXPECT_EQ(makeVector3FromOccPointAtHeight(gp_Pnt(3, 250, 4), 7), Vector3(3, 7, 4));
    EXPECT_EQ(makeVector3FromOccPoint(makeOccPointFromVector3(Vector3(1, 2, 3))), Vector3(1, 2, 3));
}

} // namespace Brenlix::TOOLBOX
