#include "widgets/WidgetFactory.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::WIDGETS;
using BASE::Geometry;
using BASE::Scaling;
using BASE::Triangle;
using BASE::Vector3;
using BASE::Vertex;

namespace {

SmartPtr<Widget> makeLight(E_WidgetType type) {
    return WidgetFactory::getInstance()->createWidget(type);
}

/// A geometry of this size under a name that the factory looks for.
SmartPtr<Geometry> prepare(Geometry* shape, const std::string& name, const Vector3& size) {
    shape->getVertexDataRef().setVertices({Vertex(Vector3()), Vertex(size)});
    shape->setName(name);
    return shape;
}

struct SpecialGeometry : Geometry {
    static const BASE::ClassRecord RECORD;
    const BASE::ClassRecord* getRTTI() const override { return &RECORD; }
};
const BASE::ClassRecord SpecialGeometry::RECORD("SpecialGeometry", Geometry::getRTTIst());

struct OpenFactory : WidgetFactory {
    using WidgetFactory::createOctaPyramid;
};

} // namespace

TEST(LightGeometry, IsAnIcosahedronWhenNothingIsPrepared) {
    const SmartPtr<Geometry> wrongClass =
        prepare(new SpecialGeometry, "STATIC_SPOT_LIGHT_WIDGET", Vector3(1, 1, 1));
    for (const E_WidgetType type : {E_WT_OMNI_LIGHT, E_WT_SPOT_LIGHT}) {
        const SmartPtr<Widget> light = makeLight(type);
        const SmartPtr<Geometry> geometry = light->getGeometry();
        EXPECT_FALSE(geometry->isShadowCaster());
        EXPECT_EQ(geometry->getVertexDataRef().getNumVertices(), 12u);
        EXPECT_EQ(geometry->getTriangleDataRef().getNumTriangles(), 20u);
        EXPECT_EQ(geometry->getTriangleDataRef().getTriangle(0).getNormal(),
                  Vector3(0, 0.356822f, 0.934172f));
        for (const Triangle& triangle : geometry->getTriangleDataRef().getTriangles())
            EXPECT_GT(triangle.getNormal() * geometry->getVertexDataRef().getVertex(triangle[0]).getPoint(),
                      0)
                << "normals point outwards";
        for (const unsigned int axis : {0, 1, 2})
            EXPECT_NEAR(light->getScaling()[axis], 25 / 1.701302, 1e-5);
    }
}

TEST(LightGeometry, IsACopyOfThePreparedShape) {
    const SmartPtr<Geometry> omni = prepare(new Geometry, "STATIC_OMNI_LIGHT_WIDGET", Vector3(1, 2, 50));
    const SmartPtr<Geometry> spot = prepare(new Geometry, "STATIC_SPOT_LIGHT_WIDGET", Vector3(1, 2, 50));
    EXPECT_EQ(makeLight(E_WT_OMNI_LIGHT)->getScaling(), Scaling(0.5, 0.5, 0.5));
    EXPECT_EQ(makeLight(E_WT_SPOT_LIGHT)->getScaling(), Scaling(12.5, 12.5, 12.5));
    EXPECT_NE(makeLight(E_WT_SPOT_LIGHT)->getGeometry(), spot);
    EXPECT_TRUE(spot->isShadowCaster());

    prepare(spot.get(), "STATIC_SPOT_LIGHT_WIDGET", Vector3(5, 0, 5));
    EXPECT_EQ(makeLight(E_WT_SPOT_LIGHT)->getScaling(), Scaling()) << "flat shapes keep their size";
}

TEST(LightGeometry, ThePyramidStandsOnItsTip) {
    const SmartPtr<Geometry> pyramid = OpenFactory().createOctaPyramid();
    EXPECT_EQ(pyramid->getMin(), Vector3(-1, 0, -1));
    EXPECT_EQ(pyramid->getMax(), Vector3(1, 1, 1));

    const std::vector<Vertex> vertices = pyramid->getVertexDataRef().getVertices();
    const std::vector<Triangle> triangles = pyramid->getTriangleDataRef().getTriangles();
    ASSERT_EQ(vertices.size(), 33u);
    ASSERT_EQ(triangles.size(), 16u);
    EXPECT_EQ(triangles[7], Triangle(0, 8, 1)) << "the last part of the base";
    EXPECT_EQ(triangles[15], Triangle(30, 31, 32)) << "the last side";
    EXPECT_EQ(vertices[30].getPoint(), Vector3());
    EXPECT_EQ(vertices[32].getPoint(), vertices[1].getPoint());
    EXPECT_EQ(vertices[9].getNormal(), Vector3(1, 1, 0).normalized());
}
