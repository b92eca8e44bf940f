#include "base/scene/Light.h"
#include "model/BaseBoard.h"
#include "model/Breakthrough.h"
#include "model/Ceiling.h"
#include "model/Door.h"
#include "model/Floor.h"
#include "model/Floorplan.h"
#include "model/FreeActionPoint.h"
#include "model/Ground.h"
#include "model/Level.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/RoomPart.h"
#include "model/TextureArea.h"
#include "model/Wall.h"
#include "model/WallPoint.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::MODEL;

namespace {

/// Puts one list of an owner through all its operations. `linked` tells whether a listed child hangs below
/// the owner's node.
#define CHECK_LIST(owner, One, Many, makeChild, linked)                                                      \
    {                                                                                                        \
        SCOPED_TRACE(#owner "." #Many);                                                                      \
        const auto first = makeChild;                                                                        \
        const auto second = makeChild;                                                                       \
        EXPECT_TRUE(owner->add##One(first));                                                                 \
        EXPECT_TRUE(owner->add##One(second));                                                                \
        EXPECT_FALSE(owner->add##One(first));                                                                \
        EXPECT_FALSE(owner->add##One(nullptr));                                                              \
        EXPECT_EQ(owner->get##Many().size(), 2u);                                                            \
        EXPECT_EQ(owner->get##One##ById(second->getObjectId()), second);                                     \
        EXPECT_EQ(owner->get##One##ByName(second->getName()), second);                                       \
        EXPECT_EQ(owner->get##One##ById("nobody"), nullptr);                                                 \
        EXPECT_EQ(isBelow(owner, second), linked);                                                           \
        EXPECT_TRUE(owner->remove##One##ById(second->getObjectId()));                                        \
        EXPECT_FALSE(owner->remove##One(second));                                                            \
        EXPECT_FALSE(isBelow(owner, second));                                                                \
        EXPECT_TRUE(owner->inList(first));                                                                   \
        owner->set##Many({second, nullptr, second});                                                         \
        EXPECT_EQ(owner->get##Many().size(), 3u);                                                            \
        EXPECT_EQ(isBelow(owner, second), linked);                                                           \
        EXPECT_FALSE(isBelow(owner, first));                                                                 \
        owner->set##Many({});                                                                                \
    }

template<typename Owner, typename Child>
bool isBelow(const SmartPtr<Owner>& owner, const SmartPtr<Child>& child) {
    if constexpr (HANGS_BELOW<Owner, Child>)
        return static_cast<BASE::Node*>(child.get())->getParentNode() == owner.get();
    return false;
}

SmartPtr<Plane> makePlane(E_PlaneType type = E_PLANE_GROUND) {
    return new Plane(nullptr, type);
}

} // namespace

TEST(ModelLists, KeepOrderAndHangNodesBelowTheOwner) {
    const SmartPtr<Floorplan> plan(new Floorplan);
    CHECK_LIST(plan, Wall, Walls, SmartPtr<Wall>(new Wall), true)
    CHECK_LIST(plan, Room, Rooms, SmartPtr<Room>(new Room), true)
    CHECK_LIST(plan, Level, Levels, SmartPtr<Level>(new Level), false)
    CHECK_LIST(plan, Light, Lights, SmartPtr<BASE::Light>(new BASE::Light), false)

    const SmartPtr<Floor> floor(new Floor);
    CHECK_LIST(floor, Room, Rooms, SmartPtr<Room>(new Room), false)
    CHECK_LIST(floor, ContourWall, ContourWalls, SmartPtr<Wall>(new Wall), false)

    const SmartPtr<Plane> plane = makePlane();
    CHECK_LIST(plane, Object, Objects, SmartPtr<Object>(new Object), true)
    CHECK_LIST(plane, TextureArea, TextureAreas, SmartPtr<TextureArea>(new TextureArea(plane)), true)
    CHECK_LIST(plane, ActionPoint, ActionPoints, SmartPtr<ActionPoint>(new FreeActionPoint), false)
}

TEST(ModelLists, AWallBetweenTwoRoomsLosesItsParentWithTheFirst) {
    const SmartPtr<Floorplan> plan(new Floorplan);
    const SmartPtr<Room> left(new Room), right(new Room);
    const SmartPtr<Wall> wall(new Wall);
    plan->addWall(wall);
    left->addWall(wall);
    right->addWall(wall);
    EXPECT_EQ(wall->getParentNode(), right.get());
    right->removeWall(wall);
    EXPECT_EQ(wall->getParentNode(), nullptr);
    EXPECT_TRUE(plan->inList(wall));
}

TEST(ModelNames, AreGermanAndNumberedPerClass) {
    const SmartPtr<Wall> first(new Wall), second(new Wall);
    EXPECT_EQ(second->getObjectId(), "Wall2");
    EXPECT_EQ(second->getName(), "Wand2");
    const SmartPtr<BaseBoard> board(new BaseBoard);
    EXPECT_EQ(board->getObjectId(), "EndStrip1");
    EXPECT_EQ(board->getName(), "Abschlussleiste1");
    EXPECT_TRUE(board->isExactlyClass("BaseBoard"));
    const SmartPtr<Level> attic(new Level(250, "Dachboden")), again(new Level(500, "Dachboden"));
    EXPECT_EQ(attic->getName(), "Dachboden");
    EXPECT_EQ(again->getName(), "Level2");
    EXPECT_TRUE(SmartPtr<Door>(new Door(nullptr))->isDerivedFromClass(Object::getRTTIst()));
}

TEST(ModelTearDown, ClearingAFloorPlanFreesTheWholeBuilding) {
    const int alive = SmartPtr<Level>(new Level)->getObjCount();
    {
        const SmartPtr<Floorplan> plan(new Floorplan);
        const SmartPtr<Level> level(new Level);
        const SmartPtr<Room> room(new Room);
        const SmartPtr<RoomPart> part(new RoomPart);
        const SmartPtr<Wall> wall(new Wall);
        const SmartPtr<Plane> face(new Plane(wall, E_PLANE_INNERWALL));
        const SmartPtr<Door> door(new Door(wall));
        const SmartPtr<Breakthrough> opening(new Breakthrough(door.get(), face, face));
        plan->addLevel(level);
        plan->addRoom(room);
        plan->addWall(wall);
        room->addWall(wall);
        room->addRoomPart(part);
        room->setGround(new Ground);
        room->setCeiling(new Ceiling);
        part->setRoom(room);
        face->setRoom(room);
        wall->addPlane(face);
        wall->addBreakthroughObject(door);
        wall->addBreakthrough(opening);
        door->addBreakthrough(opening);
        plan->clear();
        EXPECT_TRUE(wall->getPlanes().empty());
        EXPECT_EQ(opening->getFrontPlane(), nullptr);
        face->setRoom(nullptr);
    }
    EXPECT_EQ(SmartPtr<Level>(new Level)->getObjCount(), alive);
}

TEST(ModelTearDown, ARoomMayHoldTheLastReferenceToItsWalls) {
    SmartPtr<Room> room(new Room);
    room->addWall(new Wall);
    room->clear(); // the wall's node was still below the room's
    room->setTranslation(BASE::Translation(1, 2, 3));
    EXPECT_EQ(room->getWorldMatrix()(0, 3), 1.0f);
    room = nullptr;
}

TEST(ModelTearDown, LightsSurvive) {
    const SmartPtr<Floorplan> plan(new Floorplan);
    plan->addLight(new BASE::Light);
    plan->clear();
    EXPECT_EQ(plan->getLights().size(), 1u);
}

TEST(Object, StaysLoadedFromFileUntilTheNameIsCleared) {
    const SmartPtr<Object> object(new Object);
    object->setFilename("table.vbx");
    object->setFilename("");
    EXPECT_TRUE(object->isLoadedFromFile());
    object->clearFilename();
    EXPECT_FALSE(object->isLoadedFromFile());
}

TEST(Object, RefusesDescriptionZeroWhereAnAreaTakesIt) {
    const SmartPtr<Object> object(new Object);
    EXPECT_FALSE(object->addDescriptionId(0));
    EXPECT_TRUE(object->addDescriptionId(7));
    EXPECT_FALSE(object->addDescriptionId(7));
    EXPECT_TRUE(object->removeDescriptionId(7));
    EXPECT_FALSE(object->inList(7u));
    EXPECT_TRUE(SmartPtr<TextureArea>(new TextureArea(nullptr))->addDescriptionId(0));
}

TEST(Wall, TakesItsLevelsInTwoOrders) {
    const SmartPtr<WallPoint> start(new WallPoint), end(new WallPoint);
    const SmartPtr<Level> bottom(new Level), top(new Level);
    const SmartPtr<Wall> wall(new Wall(start, end, bottom, top, 12, 10, 1, 2));
    EXPECT_EQ(wall->getBottomLevel(), bottom);
    EXPECT_EQ(wall->getTopLevelOffset(), 2);
    EXPECT_EQ(wall->getRightThickness(), 10);
    wall->setWall(start, end, bottom, top, 12, 10, 1, 2);
    EXPECT_EQ(wall->getTopLevel(), bottom);
    EXPECT_EQ(wall->getTopLevelOffset(), 1);
    wall->invertWall();
    EXPECT_EQ(wall->getStartPoint(), end);
}

TEST(WallPoint, FindsALevelByItsHeight) {
    const SmartPtr<WallPoint> point(new WallPoint);
    const SmartPtr<Level> level(new Level(2.5, ""));
    point->addLevel(level);
    EXPECT_EQ(point->getLevelByHeight(2.5 + 5e-11), level);
    EXPECT_EQ(point->getLevelByHeight(2.5 + 2e-10), nullptr);
}
