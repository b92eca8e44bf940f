#include "model/GroundArea.h"
#include "model/Object.h"
#include "model/Plane.h"
#include "tests/wrapper/MappingTest.h"
#include "wrapper/picking/BackwardMapping.h"

using namespace Brenlix;
using namespace Brenlix::TESTS;
using namespace Brenlix::WRAPPER;
using testing::IsEmpty;

namespace {

constexpr bool EXACT = true, FAST = false;

/// Surfaces and furniture lie over each other, and the camera looks down on them from a height of 400. All
/// are squares of one metre.
class Picking : public MappingTest {
protected:
    Picking() {
        ogre.cameraNode.setPosition(0, 400, 0);
        ogre.cameraNode.setOrientation(Ogre::Quaternion(Ogre::Degree(-90), Ogre::Vector3::UNIT_X));
    }

    template<typename T>
    SmartPtr<T> place(const SmartPtr<T>& object, double height, const SmartPtr<BASE::Geometry>& geometry) {
        object->setGeometry(geometry);
        object->setTranslation({0, height, 0});
        map(object);
        return object;
    }
    SmartPtr<MODEL::Plane> addPlane(double height, MODEL::E_PlaneType type = MODEL::E_PLANE_GROUND) {
        return place(SmartPtr(new MODEL::Plane(nullptr, type)), height, square(material()));
    }
    SmartPtr<MODEL::Object> addObject(double height) {
        return place(SmartPtr(new MODEL::Object), height, square(material()));
    }
    template<typename T>
    void map(const SmartPtr<T>& object) {
        ASSERT_TRUE(mapping.mapAndAddNode(object.get(), node("floorplan_SceneNode"), object));
    }

    /// Straight down on a point of the ground.
    S_RayCastResult pick(float x, float z, bool exact, float height = 400) {
        return picker.performRayCastFromScene({x, height, z}, {0, -1, 0}, true, {}, exact, nullptr);
    }
    S_RayCastResult pickCenter(const BackwardMapping::Objects& ignored = {},
                               const BASE::ClassRecord* classFilter = nullptr) {
        return picker.performRayCastFromScreen(160, 120, ignored, EXACT, classFilter);
    }

    BackwardMapping& picker = *BackwardMapping::getInstance();
};

/// Only the half where x < z has a surface; the other is open.
SmartPtr<BASE::Geometry> halfSquare() {
    const SmartPtr<BASE::Geometry> geometry = square(material());
    geometry->getTriangleDataRef().setTriangles({BASE::Triangle(0, 1, 2)});
    return geometry;
}

} // namespace

TEST_F(Picking, TellsWhatIsUnderAPixelAndWhere) {
    const SmartPtr<MODEL::Plane> ground = addPlane(0), shelf = addPlane(100);
    for (const bool exact : {EXACT, FAST}) {
        const S_RayCastResult result = picker.performRayCastFromScreen(170, 120, {}, exact, nullptr);
        EXPECT_TRUE(result.hit);
        EXPECT_EQ(result.objectId, shelf->getObjectId());
        EXPECT_EQ(result.className, "Plane");
        EXPECT_NEAR(result.point.y(), 100, 0.01);
        EXPECT_NEAR(result.point.x(), 300 * std::tan(M_PI / 8) * 10 / 120, 0.01);
        EXPECT_NEAR(result.distance, (result.point - picker.getCameraToViewportRayOrgin(170, 120)).length(),
                    0.01);
    }
    const S_RayCastResult nothing = picker.performRayCastFromScreen(0, 0, {}, EXACT, nullptr);
    EXPECT_FALSE(nothing.hit);
    EXPECT_EQ(nothing.distance, -1);
    EXPECT_EQ(nothing.objectId, "");
}

TEST_F(Picking, TheLastPixelIsOneBeyondTheWindow) {
    const SmartPtr<MODEL::Plane> ground = new MODEL::Plane(nullptr, MODEL::E_PLANE_GROUND);
    ground->setScaling({10, 1, 10});
    place(ground, 0, square(material()));
    for (const auto& [x, y, isHit] : {std::tuple{320u, 240u, true}, {321u, 0u, false}, {0u, 241u, false}}) {
        EXPECT_EQ(picker.performRayCastFromScreen(x, y, {}, FAST, nullptr).hit, isHit) << x << " " << y;
        EXPECT_EQ(picker.searchIntersectionRayCastFromScreen(x, y, {ground}, FAST).hit, isHit);
    }
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(Picking, LooksThroughTheOuterFacesOfTheBuilding) {
    const SmartPtr<MODEL::Plane> ground = addPlane(0), face = addPlane(100);
    const std::set<int> outerFaces{5, 6, 7, 9, 13, 15, 17, 18, 19};
    for (int type = MODEL::E_PLANE_GROUND; type <= MODEL::E_PLANE_INNERENDSTRIP; ++type) {
        face->setPlaneType(MODEL::E_PlaneType(type));
        for (const bool exact : {EXACT, FAST})
            EXPECT_EQ(pick(0, 0, exact).objectId, (outerFaces.count(type) ? ground : face)->getObjectId())
                << type;
    }
}

TEST_F(Picking, SurfacesAreHitWhereTheyAreAndFurnitureAtItsBox) {
    const SmartPtr<MODEL::Plane> ground = addPlane(0),
                                 wall = new MODEL::Plane(nullptr, MODEL::E_PLANE_INNERWALL);
    place(wall, 100, halfSquare());
    for (const bool exact : {EXACT, FAST}) {
        EXPECT_EQ(pick(-20, 20, exact).objectId, wall->getObjectId());
        EXPECT_EQ(pick(20, -20, exact).objectId, ground->getObjectId()) << "through the opening";
    }
    const SmartPtr<MODEL::Object> chair = new MODEL::Object;
    place(chair, 200, halfSquare());
    EXPECT_EQ(pick(-20, 20, EXACT).objectId, chair->getObjectId());
    EXPECT_EQ(pick(20, -20, EXACT).objectId, ground->getObjectId());
    EXPECT_EQ(pick(20, -20, FAST).objectId, chair->getObjectId());

    chair->setLodGeometry(LOD_MIN_CUBE, square(material()));
    chair->setLod(LOD_MIN_CUBE);
    map(chair);
    EXPECT_EQ(pick(-20, 20, EXACT).objectId, chair->getObjectId());
    EXPECT_EQ(pick(20, -20, EXACT).objectId, ground->getObjectId()) << "though a box is drawn there";
}

TEST_F(Picking, FurnitureIsHitAtEachOfItsParts) {
    const SmartPtr<BASE::Geometry> seat = halfSquare(), back = square(material());
    back->getTriangleDataRef().setTriangles({BASE::Triangle(0, 2, 3)});
    seat->addChildGeometry(back);
    const SmartPtr<MODEL::Object> chair = place(SmartPtr(new MODEL::Object), 0, seat);
    EXPECT_EQ(pick(-20, 20, EXACT).objectId, chair->getObjectId());
    EXPECT_EQ(pick(20, -20, EXACT).objectId, chair->getObjectId());
}

TEST_F(Picking, HitsOnlyTheFront) {
    const SmartPtr<MODEL::Plane> ground = addPlane(0), ceiling = addPlane(100);
    const auto isCeilingHit = [&] { return pick(10, 20, EXACT).objectId == ceiling->getObjectId(); };
    EXPECT_TRUE(isCeilingHit());
    ceiling->setRotation({E_AO_XYZ, 180, 0, 0});
    map(ceiling);
    EXPECT_FALSE(isCeilingHit());
    ceiling->setScaling({1, -1, 1}); // a mirrored surface shows its other side
    map(ceiling);
    EXPECT_FALSE(isCeilingHit());
    ceiling->setScaling({-1, 1, 1});
    map(ceiling);
    EXPECT_TRUE(isCeilingHit());
}

TEST_F(Picking, ListsAndClassesChooseWhatCanBeHit) {
    const SmartPtr<MODEL::Plane> ground = addPlane(0), shelf = addPlane(100);
    const SmartPtr<MODEL::Object> chair = addObject(200);
    EXPECT_EQ(pickCenter().objectId, chair->getObjectId());
    EXPECT_EQ(pickCenter({chair}).objectId, shelf->getObjectId());
    EXPECT_EQ(pickCenter({chair, shelf}).objectId, ground->getObjectId());
    EXPECT_EQ(pickCenter({}, &MODEL::Plane::ms_kRTTI).objectId, shelf->getObjectId());
    EXPECT_EQ(pickCenter({}, &BASE::AttributedBaseObject::ms_kRTTI).objectId, chair->getObjectId());
    EXPECT_FALSE(pickCenter({}, &MODEL::GroundArea::ms_kRTTI).hit);

    EXPECT_EQ(picker.searchIntersectionRayCastFromScreen(160, 120, {ground}, FAST).objectId,
              ground->getObjectId());
    EXPECT_FALSE(picker.searchIntersectionRayCastFromScreen(160, 120, {}, FAST).hit);
}

TEST_F(Picking, FollowsTheSceneWithoutANewFrame) {
    const SmartPtr<MODEL::Plane> ground = addPlane(0);
    const SmartPtr<MODEL::Object> chair = addObject(100);
    ASSERT_EQ(pickCenter().objectId, chair->getObjectId());
    Ogre::SceneNode& chairNode = *node(chair->getObjectId());
    chairNode.setPosition(500, 100, 0);
    EXPECT_EQ(pickCenter().objectId, ground->getObjectId());
    EXPECT_EQ(pick(500, 0, EXACT).objectId, chair->getObjectId());

    chairNode.setPosition(0, 100, 0);
    chairNode.setVisible(false);
    EXPECT_EQ(pickCenter().objectId, ground->getObjectId());

    chair->setGeometry(halfSquare());
    map(chair);
    EXPECT_EQ(pick(20, -20, EXACT).objectId, ground->getObjectId());
    EXPECT_EQ(pick(-20, 20, EXACT).objectId, chair->getObjectId());
}

TEST_F(Picking, WhatNobodyKnowsHidesTheRest) {
    const SmartPtr<MODEL::Plane> ground = addPlane(0);
    SmartPtr<MODEL::Object> forgotten = addObject(100);
    const std::string name = forgotten->getObjectId();
    forgotten = nullptr;
    for (const bool exact : {EXACT, FAST})
        EXPECT_FALSE(pick(0, 0, exact).hit);
    EXPECT_THAT(messages(), IsEmpty());
}

TEST_F(Picking, TheLaterOfEquallyNearObjectsIsHit) {
    // The ray starts within the boxes of two chairs.
    const SmartPtr<MODEL::Object> inner = addObject(100), outer = addObject(100), table = addObject(50);
    for (const SmartPtr<MODEL::Object>& chair : {inner, outer})
        EXPECT_NE(pick(0, 0, FAST, 100).objectId, chair->getObjectId());
    EXPECT_EQ(pick(0, 0, FAST, 100).objectId, table->getObjectId());
}

TEST_F(Picking, NoRaySlipsThroughALargeSurface) {
    constexpr unsigned int SIZE = 60; // of vertices in each row
    const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry;
    std::vector<BASE::Vertex> vertices;
    std::vector<BASE::Triangle> triangles;
    for (unsigned int i = 0; i < SIZE * SIZE; ++i) {
        vertices.push_back(BASE::Vertex({float(i % SIZE), 0, float(i / SIZE)}, {0, 1, 0}));
        if (i < SIZE || i % SIZE == 0) continue;
        triangles.emplace_back(i, i - SIZE, i - 1);
        triangles.emplace_back(i - 1, i - SIZE, i - SIZE - 1);
    }
    geometry->getVertexDataRef().setVertices(vertices);
    geometry->getTriangleDataRef().setTriangles(triangles);
    const SmartPtr<MODEL::Plane> ground = new MODEL::Plane(nullptr, MODEL::E_PLANE_GROUND);
    ground->setRotation({E_AO_XYZ, 0, 33, 0});
    place(ground, 0, geometry);

    const Ogre::Affine3& place = node(ground->getObjectId())->_getFullTransform();
    for (float x = 0.5f; x < SIZE - 1; x += 0.5f)
        for (float z = 0.5f; z < SIZE - 1; z += 0.5f) {
            const Ogre::Vector3 point = place * Ogre::Vector3(x, 0, z);
            ASSERT_TRUE(pick(point.x, point.z, EXACT).hit) << x << " " << z;
        }
}
