#include "model/ModelParser.h"
#include "model/BaseBoard.h"
#include "model/Breakthrough.h"
#include "model/Ceiling.h"
#include "model/Door.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/Wall.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::MODEL;

namespace {

/// One room: four walls with two faces each, ground and ceiling with one, a door with three reveals, and a
/// chair on the ground.
struct Flat {
    Flat() {
        plan->addRoom(room);
        for (int i = 0; i < 4; ++i) {
            const SmartPtr<Wall> wall(new Wall);
            room->addWall(wall);
            addPlanes(wall, {E_PLANE_INNERWALL, E_PLANE_OUTERWALL});
        }
        const SmartPtr<Ground> ground(new Ground);
        const SmartPtr<Ceiling> ceiling(new Ceiling);
        room->setGround(ground);
        room->setCeiling(ceiling);
        addPlanes(ground, {E_PLANE_GROUND});
        addPlanes(ceiling, {E_PLANE_BOTTOMCEILING});
        ground->getPlanes().front()->addObject(chair);

        const SmartPtr<Wall> wall = room->getWalls().front();
        const SmartPtr<Door> door(new Door(wall));
        const SmartPtr<Breakthrough> opening(new Breakthrough(door.get(), nullptr, nullptr));
        for (int i = 0; i < 3; ++i)
            opening->addFillPlane(new Plane(nullptr, E_PLANE_INNERSIDEEXT));
        door->addBreakthrough(opening);
        wall->addBreakthroughObject(door);
    }
    ~Flat() { plan->clear(); }

    static void addPlanes(SmartPtr<RoomStructure> structure, std::vector<E_PlaneType> types) {
        for (const E_PlaneType type : types)
            structure->addPlane(new Plane(structure, type));
    }

    SmartPtr<Floorplan> plan{new Floorplan};
    SmartPtr<Room> room{new Room};
    SmartPtr<Object> chair{new Object};
};

} // namespace

TEST(ModelParser, FindsEveryPlaneAndObjectOnce) {
    const Flat flat;
    const SmartPtr<Room> neighbour(new Room);
    flat.plan->addRoom(neighbour);
    neighbour->addWall(flat.room->getWalls().front());
    flat.plan->addWall(new Wall); // in no room
    flat.chair->addObject(new Object);

    ModelParser parser(flat.plan);
    for (int run = 0; run < 2; ++run) {
        parser.parse();
        EXPECT_EQ(parser.getFoundPlanes().size(), 13u);
        EXPECT_EQ(parser.getFoundObjects().size(), 3u);
    }
    parser.addToParse(SmartPtr<Object>(new Object));
    EXPECT_EQ(parser.parse().getFoundObjects().size(), 4u);
}

TEST(ModelParser, FollowsStripsAndEndsInARing) {
    const SmartPtr<Plane> wallFace(new Plane(nullptr, E_PLANE_INNERWALL)),
        boardFace(new Plane(nullptr, E_PLANE_TOPENDSTRIP));
    const SmartPtr<BaseBoard> board(new BaseBoard);
    wallFace->addEndStrip(board);
    board->addPlane(boardFace);
    boardFace->addObject(new Object);
    boardFace->addEndStrip(board);
    ModelParser parser(wallFace);
    parser.parse();
    EXPECT_EQ(parser.getFoundPlanes().size(), 2u);
    EXPECT_EQ(parser.getFoundObjects().size(), 1u);
    boardFace->clear();
}

TEST(ModelParser, SkipsNulls) {
    ModelParser parser{SmartPtr<Plane>()};
    parser.addToParse(SmartPtr<Floorplan>());
    EXPECT_TRUE(parser.parse().getFoundPlanes().empty());
}
