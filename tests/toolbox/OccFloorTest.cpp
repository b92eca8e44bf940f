#include "toolbox/OccFloor.h"

#include <cmath>
#include <gtest/gtest.h>
#include <memory>

namespace Brenlix::TOOLBOX {

namespace {

/// A wall as it is drawn in the plan.
struct Drawn {
    double startX, startY, endX, endY;
    double left = 10.0, right = 20.0;
};

struct Plan {
    OccWall* add(const Drawn& drawn) {
        walls.push_back(std::make_unique<OccWall>(gp_Pnt(drawn.startX, 0, drawn.startY),
                                                  gp_Pnt(drawn.endX, 0, drawn.endY), drawn.left,
                                                  drawn.right));
        OccWall* wall = walls.back().get();
        EXPECT_TRUE(floor.addWall(wall));
        affected = floor.connectWall(wall);
        return wall;
    }

    OccFloor floor;
    std::vector<std::unique_ptr<OccWall>> walls;
    std::vector<OccWall*> affected; ///< by the last wall
};

gp_Pnt corner(OccWall& wall, int number) {
    return wall.getVertex(number)->getCoordinates();
}

void expectNear(const gp_Pnt& actual, const gp_Pnt& expected) {
    EXPECT_LT(actual.Distance(expected), 1e-9)
        << actual.X() << " " << actual.Y() << " " << actual.Z() << " instead of " << expected.X() << " "
        << expected.Y() << " " << expected.Z();
}

/// How far the corner lies to the left of the wall's construction line.
double distanceToLine(OccWall& wall, int number) {
    const gp_XYZ along = corner(wall, 2).XYZ() - corner(wall, 1).XYZ();
    const gp_XYZ away = corner(wall, number).XYZ() - corner(wall, 1).XYZ();
    return (along.Z() * away.X() - along.X() * away.Z()) / std::hypot(along.X(), along.Z());
}

} // namespace

TEST(OccWallTest, outlineLiesOnTheFloorAroundTheConstructionLine) {
    for (const double height : {0.0, 250.0}) {
        OccWall wall({0, height, 0}, {100, height, 0}, 10, 20);
        expectNear(corner(wall, 1), {0, height, 0});
        expectNear(corner(wall, 2), {100, height, 0});
        expectNear(corner(wall, 3), {0, 0, -10});
        expectNear(corner(wall, 4), {100, 0, -10});
        expectNear(corner(wall, 5), {100, 0, 20});
        expectNear(corner(wall, 6), {0, 0, 20});
    }
}

TEST(OccFloorTest, mitresWallsThatMeetHeadToTail) {
    struct Case {
        const char* name;
        Drawn first, second;
    };
    const Case cases[] = {
        {"right angle", {0, 0, 400, 0}, {400, 0, 400, 300}},
        {"to the other side", {0, 0, 400, 0}, {400, 0, 400, -300}},
        {"unequal", {0, 0, 400, 0, 5, 25}, {400, 0, 400, 300, 30, 0}},
        {"blunt", {-100, 50, 300, 90}, {300, 90, 700, 10, 12, 12}},
        {"sharp", {0, 0, 400, 0}, {400, 0, 50, 100}},
        {"a hundredth apart", {0, 0, 400, 0}, {400, 0.01, 400, 300}},
        {"second one drawn first", {400, 0, 400, 300}, {0, 0, 400, 0}},
    };
    for (const Case& drawn : cases) {
        SCOPED_TRACE(drawn.name);
        Plan plan;
        OccWall* first = plan.add(drawn.first);
        OccWall* second = plan.add(drawn.second);
        EXPECT_EQ(plan.affected, (std::vector<OccWall*>{first, second}));
        const bool reversed = first->getCapEdgeBegin() == nullptr;
        if (reversed) std::swap(first, second);
        const Drawn& before = reversed ? drawn.second : drawn.first;
        const Drawn& after = reversed ? drawn.first : drawn.second;

        expectNear(corner(*first, 4), corner(*second, 3));
        expectNear(corner(*first, 5), corner(*second, 6));
        EXPECT_NEAR(distanceToLine(*first, 4), before.left, 1e-9);
        EXPECT_NEAR(distanceToLine(*second, 3), after.left, 1e-9);
        EXPECT_NEAR(distanceToLine(*first, 5), -before.right, 1e-9);
        EXPECT_NEAR(distanceToLine(*second, 6), -after.right, 1e-9);

        const OccEdge* left = first->getSegments().front()->getEdgeByType(BASE::E_EDGE_LEFT);
        expectNear(left->getCurve()->EndPoint(), corner(*first, 4));
        EXPECT_EQ(first->getVertex(4)->getNeighbours().size(), 2u);
        EXPECT_FALSE(first->getCapEdgeEnd());
        EXPECT_FALSE(second->getCapEdgeBegin());
        EXPECT_EQ(plan.floor.getAllEdges().size(), 8u);
    }
}

TEST(OccFloorTest, leavesOtherWallsAlone) {
    struct Case {
        const char* name;
        Drawn second;
        size_t numAffected;
    };
    const Case cases[] = {
        {"start to start", {0, 0, 0, 300}, 2},
        {"end to end", {400, 300, 400, 0}, 2},
        {"straight on", {400, 0, 800, 0}, 1},
        {"almost straight on", {400, 0, 800, 4}, 1},
        {"too far apart", {400, 0.0100001, 400, 300}, 2},
        {"crossing", {200, -100, 200, 100}, 2},
        {"elsewhere", {400, 100, 400, 300}, 1},
    };
    for (const Case& drawn : cases) {
        SCOPED_TRACE(drawn.name);
        Plan plan;
        OccWall* first = plan.add({0, 0, 400, 0});
        plan.add(drawn.second);
        EXPECT_EQ(plan.affected.size(), drawn.numAffected);
        EXPECT_EQ(plan.floor.getAllEdges().size(), 10u);
        expectNear(corner(*first, 3), {0, 0, -10});
        expectNear(corner(*first, 4), {400, 0, -10});
    }
}

TEST(OccFloorTest, ringHasNoCapsLeft) {
    Plan plan;
    const Drawn ring[] = {{0, 0, 400, 0}, {400, 0, 400, 300}, {400, 300, 0, 300}, {0, 300, 0, 0}};
    for (const Drawn& wall : ring)
        plan.add(wall);
    EXPECT_EQ(plan.floor.getAllEdges().size(), 12u);
    expectNear(corner(*plan.walls[0], 3), {-10, 0, -10});
    expectNear(corner(*plan.walls[0], 5), {380, 0, 20});
    expectNear(corner(*plan.walls[2], 3), {410, 0, 310});
    expectNear(corner(*plan.walls[3], 5), {20, 0, 20});

    EXPECT_FALSE(plan.floor.addWall(plan.walls[0].get()));
    plan.floor.connectWall(plan.walls[0].get());
    expectNear(corner(*plan.walls[0], 3), {-10, 0, -10});
}

/// A wall whose inner side has just the length that the corners take away.
TEST(OccFloorTest, innerSideMayShrinkToNothing) {
    Plan plan;
    plan.add({0, 0, 0, -100});
    OccWall* between = plan.add({0, -100, 40, -100});
    plan.add({40, -100, 40, 0});
    expectNear(corner(*between, 5), {20, 0, -80});
    expectNear(corner(*between, 6), {20, 0, -80});
}

} // namespace Brenlix::TOOLBOX
