#include "toolbox/ModelHelper.h"

#include "model/Floorplan.h"
#include "model/Level.h"
#include "model/Plane.h"
#include "model/Wall.h"
#include "model/WallPoint.h"

#include <gtest/gtest.h>

namespace Brenlix::TOOLBOX {

using BASE::Vector2;
using BASE::Vector3;

namespace {

/// Levels at 100 and 350, and a ring of walls.
struct House {
    explicit House(const std::vector<Vector2>& corners) {
        for (const double height : {100.0, 350.0})
            floorplan->addLevel(new MODEL::Level(height, ""));
        std::vector<SmartPtr<MODEL::WallPoint>> points;
        for (const Vector2& corner : corners) {
            points.push_back(new MODEL::WallPoint);
            points.back()->setPos(corner);
        }
        for (size_t i = 0; i < points.size(); ++i) {
            const SmartPtr<MODEL::Wall> wall = new MODEL::Wall;
            wall->setWall(points[i], points[(i + 1) % points.size()]);
            floorplan->addWall(wall);
        }
    }
    ~House() { floorplan->clear(); }

    bool contains(float x, float y, float z = 200) const {
        return ModelHelper().isCameraInsideFloorplan(floorplan, Vector3(x, z, y));
    }

    SmartPtr<MODEL::Floorplan> floorplan = new MODEL::Floorplan;
};

} // namespace

TEST(ModelHelperTest, cameraIsInsideBetweenWallsAndLevels) {
    // An L far from the origin; rays along x meet its corners at y = 0, 250 and 500.
    for (const float offset : {0.0f, 4000.0f, -100000.0f}) {
        const auto at = [offset](float x, float y) { return Vector2(x + offset, y + offset); };
        const House house({at(0, 0), at(500, 0), at(500, 250), at(300, 250), at(300, 500), at(0, 500)});
        const auto contains = [&](float x, float y) { return house.contains(x + offset, y + offset); };
        for (const float y : {1.0f, 100.0f, 250.0f, 499.0f}) {
            EXPECT_TRUE(contains(100, y)) << offset << " " << y;
            EXPECT_FALSE(contains(-1, y)) << offset << " " << y;
            EXPECT_FALSE(contains(501, y)) << offset << " " << y;
            EXPECT_EQ(contains(400, y), y < 250) << offset << " " << y;
        }
        EXPECT_FALSE(contains(100, -1));
        EXPECT_FALSE(contains(100, 501));
    }

    const House house({{0, 0}, {500, 0}, {500, 500}, {0, 500}});
    for (const float height : {100.0f, 300.0f, 350.0f})
        EXPECT_TRUE(house.contains(250, 250, height));
    for (const float height : {99.0f, 351.0f})
        EXPECT_FALSE(house.contains(250, 250, height));
    house.floorplan->getWalls().back()->setEndPoint(nullptr);
    EXPECT_FALSE(house.contains(250, 250));
    EXPECT_FALSE(ModelHelper::isCameraInsideFloorplan(new MODEL::Floorplan, Vector3()));
}

TEST(ModelHelperTest, returnsTheOuterFacesThatItHid) {
    const House house({{0, 0}, {500, 0}, {500, 500}});
    std::set<SmartPtr<MODEL::Plane>, Compare<MODEL::Plane>> outerFaces;
    for (const SmartPtr<MODEL::Wall>& wall : house.floorplan->getWalls()) {
        for (const MODEL::E_PlaneType type : {MODEL::E_PLANE_OUTERWALL, MODEL::E_PLANE_INNERWALL})
            wall->addPlane(new MODEL::Plane(wall, type));
        outerFaces.insert(wall->getPlanes().front());
    }
    const SmartPtr<MODEL::Plane> hidden = *outerFaces.begin();
    hidden->setVisibility(false);
    outerFaces.erase(hidden);

    EXPECT_EQ(ModelHelper::setFloorplanOuterWallsVisible(house.floorplan, false), outerFaces);
    EXPECT_TRUE(ModelHelper::setFloorplanOuterWallsVisible(house.floorplan, false).empty());
    EXPECT_EQ(ModelHelper::setFloorplanOuterWallsVisible(house.floorplan, true).size(), 3u);
    EXPECT_TRUE(house.floorplan->getWalls()[0]->getPlanes()[1]->getVisibility());
}

} // namespace Brenlix::TOOLBOX
