#include "toolbox/FloorHandler.h"

#include "model/Ceiling.h"
#include "model/Ground.h"
#include "tests/support/ReferenceRoom.h"
#include "tests/toolbox/Surface.h"

namespace Brenlix::TOOLBOX {

using TESTS::ReferenceRoom;

TEST(FloorHandlerTest, closesARoom) {
    const ReferenceRoom plan;
    ASSERT_TRUE(plan.room);
    EXPECT_EQ(plan.room->getWalls(),
              (std::vector<SmartPtr<MODEL::Wall>>{plan.wall(3), plan.wall(2), plan.wall(1), plan.wall(0)}));
    const SmartPtr<MODEL::Ground> ground = plan.room->getGround();
    EXPECT_EQ(ground->getLevel(), plan.bottomLevel);
    expectSurface(*ground, MODEL::E_PLANE_GROUND, {12, 0, 12}, {388, 0, 288}, {0, 1, 0});
    EXPECT_NEAR(ground->getPlanes().front()->getArea(), 376 * 276, 0.1);

    const SmartPtr<MODEL::Ceiling> ceiling = plan.room->getCeiling();
    EXPECT_EQ(ceiling->getLevel(), plan.topLevel);
    EXPECT_EQ(ceiling->getThickness(), 24);
    EXPECT_EQ(ceiling->getPlanes().size(), 10u);
    expectSurface(*ceiling, MODEL::E_PLANE_BOTTOMCEILING, {12, 250, 12}, {388, 250, 288}, {0, -1, 0});
    expectSurface(*ceiling, MODEL::E_PLANE_TOPCEILING, {-12, 274, -12}, {412, 274, 312}, {0, 1, 0});
    expectSurface(*ceiling, MODEL::E_PLANE_SIDECEILING, {-12, 250, -12}, {-12, 274, 312}, {-1, 0, 0}, 0);
    expectSurface(*ceiling, MODEL::E_PLANE_SIDECEILING, {-12, 250, 312}, {412, 274, 312}, {0, 0, 1}, 1);
    expectSurface(*ceiling, MODEL::E_PLANE_BOTTOMEXTCEILING, {388, 250, -12}, {412, 250, 312}, {0, -1, 0}, 2);
    EXPECT_NEAR(ceiling->getPlanesByType(MODEL::E_PLANE_BOTTOMEXTCEILING)[2]->getArea(), 324 * 24, 0.1);
}

TEST(FloorHandlerTest, buildsARoomAnew) {
    ReferenceRoom plan;
    const size_t numEdges = plan.floor->getAllEdges().size();
    plan.bottomLevel->setHeight(50);
    plan.wall(3)->setThickness(10, 5);
    plan.build();
    ASSERT_TRUE(plan.room);
    EXPECT_EQ(plan.floor->getAllEdges().size(), numEdges);
    expectSurface(*plan.wall(0), MODEL::E_PLANE_INNERWALL, {5, 50, 12}, {388, 250, 12}, {0, 0, 1});
    expectSurface(*plan.room->getGround(), MODEL::E_PLANE_GROUND, {5, 50, 12}, {388, 50, 288}, {0, 1, 0});
    const SmartPtr<MODEL::Ceiling> ceiling = plan.room->getCeiling();
    EXPECT_EQ(ceiling->getThickness(), 15);
    expectSurface(*ceiling, MODEL::E_PLANE_BOTTOMCEILING, {5, 250, 12}, {388, 250, 288}, {0, -1, 0});
    expectSurface(*ceiling, MODEL::E_PLANE_BOTTOMEXTCEILING, {-10, 250, -12}, {5, 250, 312}, {0, -1, 0});
}

TEST(FloorHandlerTest, meshesListedWallsWhenTheirNeighboursHaveCome) {
    ReferenceRoom plan;
    const auto listAllAndAddThree = [&plan] {
        plan.floorHandler.clear();
        for (const SmartPtr<MODEL::Wall>& wall : plan.floorplan->getWalls())
            plan.floorHandler.addWallToTempList(wall);
        for (const size_t number : {0, 1, 2})
            plan.addWall(plan.wall(number));
    };
    const auto meshed = [&plan] {
        std::vector<size_t> numbers;
        for (const size_t number : {0, 1, 2})
            if (plan.plane(number, MODEL::E_PLANE_INNERWALL)->getArea() > 0) numbers.push_back(number);
        return numbers;
    };
    listAllAndAddThree();
    EXPECT_EQ(meshed(), (std::vector<size_t>{1}));
    plan.addWall(plan.wall(3));
    EXPECT_EQ(meshed(), (std::vector<size_t>{0, 1, 2}));

    listAllAndAddThree();
    plan.floorHandler.clearTempWallList();
    EXPECT_EQ(meshed(), (std::vector<size_t>{0, 1, 2}));

    listAllAndAddThree();
    plan.wall(3)->setThickness(0, 0);
    EXPECT_FALSE(plan.addWall(plan.wall(3)));
    EXPECT_EQ(meshed(), (std::vector<size_t>{0, 1, 2}));
}

TEST(FloorHandlerTest, forgetsWhereAWallStoodBefore) {
    ReferenceRoom plan;
    const SmartPtr<MODEL::WallPoint> end = new MODEL::WallPoint;
    end->setPos({300, 0});
    plan.wall(0)->setEndPoint(end);
    plan.addWall(plan.wall(0));
    plan.addWall(plan.wall(1));
    expectSurface(*plan.wall(0), MODEL::E_PLANE_INNERWALL, {12, 0, 12}, {300, 250, 12}, {0, 0, 1});
    expectSurface(*plan.wall(1), MODEL::E_PLANE_INNERWALL, {388, 0, 0}, {388, 250, 288}, {-1, 0, 0});
}

TEST(FloorHandlerTest, leavesNothingBehind) {
    const SmartPtr<BASE::BaseObject> counter = new MODEL::Level;
    const int numObjects = counter->getObjCount();
    {
        ReferenceRoom plan;
        plan.build();
        EXPECT_GT(counter->getObjCount(), numObjects);
    }
    EXPECT_EQ(counter->getObjCount(), numObjects);
}

TEST(FloorHandlerTest, followsSlantedWalls) {
    const ReferenceRoom plan({{0, 0}, {500, 0}, {500, 250}, {300, 250}, {200, 500}, {0, 500}});
    ASSERT_TRUE(plan.room);
    const SmartPtr<MODEL::Plane> ground = plan.room->getGround()->getPlanes().front();
    const auto corner = [](MODEL::Plane& plane, unsigned int number) {
        return plane.getWorldMatrix() * plane.getGeometry()->getVertexDataRef().getVertex(number).getPoint();
    };
    for (unsigned int i = 0; i < 6; ++i) {
        const BASE::Vector3 end = corner(*ground, 5 - i);
        EXPECT_LT(corner(*plan.plane(i, MODEL::E_PLANE_INNERWALL), 1).distance(end), 0.001);
        EXPECT_LT(corner(*plan.plane((i + 1) % 6, MODEL::E_PLANE_INNERWALL), 0).distance(end), 0.001);
    }
}

TEST(FloorHandlerTest, refusesWallsWithoutARoom) {
    FloorHandler empty;
    EXPECT_FALSE(empty.createRoomByGivenWalls(nullptr, nullptr, 0, 0, 0, 0));

    const ReferenceRoom crossing({{0, 0}, {400, 300}, {400, 0}, {0, 300}});
    EXPECT_FALSE(crossing.room);
    EXPECT_EQ(crossing.wall(0)->getParentNode(), crossing.floorplan.get());
    EXPECT_FALSE(ReferenceRoom({{0, 0}, {400, 0}, {400, 0}, {0, 300}}).room);
    EXPECT_FALSE(ReferenceRoom({{0, 0}, {400, 0}}).room);

    ReferenceRoom plan;
    plan.wall(1)->removePlane(plan.plane(1, MODEL::E_PLANE_TOPWALL));
    EXPECT_FALSE(plan.floorHandler.createRoomByGivenWalls(plan.bottomLevel, plan.topLevel, 0, 0, 0, 0));
    plan.build();
    EXPECT_TRUE(plan.room);
    plan.wall(1)->setThickness(0, 0);
    plan.build();
    EXPECT_FALSE(plan.room);
}

TEST(FloorHandlerTest, keepsAnOutlineGraphForEachFloor) {
    ReferenceRoom plan;
    FloorHandler& handler = plan.floorHandler;
    EXPECT_EQ(handler.getAllEdgesOccOfFloor(plan.floor).size(), 12u);
    EXPECT_EQ(handler.getAllEdgesModelOfFloor(plan.floor).size(), 20u);

    const SmartPtr<MODEL::Floor> unknown = new MODEL::Floor;
    EXPECT_FALSE(handler.getCorrespondingOccFloor(unknown));
    EXPECT_TRUE(handler.getAllEdgesOccOfFloor(unknown).empty());
    EXPECT_FALSE(handler.addWall(unknown, new MODEL::Wall));
    EXPECT_TRUE(handler.getCorrespondingOccFloor(unknown));

    handler.deleteWall(plan.floor, plan.wall(0));
    EXPECT_EQ(handler.getAllEdgesModelOfFloor(plan.floor).size(), 17u);
    EXPECT_FALSE(handler.addWall(plan.floor, plan.wall(0)));
    handler.clear();
    EXPECT_FALSE(handler.getCorrespondingOccFloor(plan.floor));
}

TEST(FloorHandlerTest, tellsWhenTwoPointsAreListed) {
    FloorHandler handler;
    const SmartPtr<MODEL::WallPoint> point = new MODEL::WallPoint;
    EXPECT_FALSE(handler.addWallPointToTempList(point));
    EXPECT_TRUE(handler.addWallPointToTempList(point));
    EXPECT_FALSE(handler.addWallPointToTempList(point));
    handler.clearTempWallPointList();
    EXPECT_FALSE(handler.addWallPointToTempList(point));
}

} // namespace Brenlix::TOOLBOX
