#include "model/Object.h"
#include "tests/toolbox/RoomWithOpenings.h"
#include "toolbox/CollisionHandler.h"
#include "toolbox/EndstripHelper.h"

namespace Brenlix::TOOLBOX {

namespace {

/// The ids and names of all that exists.
std::vector<std::string> listObjects() {
    std::vector<std::string> objects;
    for (const BASE::BaseObject* object : BASE::BaseRegistry::getInstance()->getAllPooledObjects())
        objects.push_back(object->getObjectId() + " " + object->getName());
    return objects;
}

} // namespace

TEST(HouseTest, leavesNothingBehindWhenAllIsUndoneAndCleared) {
    CollisionHandler* const collisions = CollisionHandler::getInstance();
    const std::vector<std::string> before = listObjects();
    {
        RoomWithOpenings house;
        std::vector<SmartPtr<MODEL::EndStrip>> boards;
        for (const SmartPtr<MODEL::Wall>& wall : house.room.floorplan->getWalls()) {
            boards.push_back(EndstripHelper::getInstance()->createAndAddEndstrip(wall, 15, 1, nullptr));
            ASSERT_TRUE(house.registry->addEndStrip(boards.back()));
        }
        house.ground->setEndStrips(boards);
        collisions->addFloorplan(house.room.floorplan);
        const size_t numObjects = listObjects().size();

        std::vector<RoomWithOpenings::Window> openings = {
            house.hang({90, 210, 10}, 100, 105), // a door
            house.hang({120, 100, 10}, 250, 150),
        };
        for (const auto& opening : openings)
            ASSERT_TRUE(house.cut(opening));
        EXPECT_EQ(house.ground->getEndStrips().size(), 5u);

        const SmartPtr<MODEL::Plane> floor = house.ground->getPlanes().front();
        SmartPtr<MODEL::Object> table = new MODEL::Object(floor);
        table->setGeometry(new BASE::Geometry);
        table->getGeometry()->getVertexDataRef()
            << BASE::Vertex({-60, 0, -40}) << BASE::Vertex({60, 75, 40}) << BASE::DataArrayRef::end;
        table->setTranslation({-150, 0, -120}); // 22 cm deep in two walls
        floor->addObject(table);
        ASSERT_TRUE(collisions->addObject(table));
        BASE::Vector3 correction;
        ASSERT_TRUE(collisions->collidesObjectPlanes(table, correction));
        table->setTranslation(table->getTranslation() + correction);
        EXPECT_LT(table->getWorldMin().distance({12, 0, 12}), 0.01);

        collisions->removeObject(table);
        floor->removeObject(table);
        table = nullptr;
        for (; !openings.empty(); openings.pop_back()) {
            EXPECT_TRUE(house.close(openings.back()));
            house.room.wall(0)->removeBreakthroughObject(openings.back());
        }
        EXPECT_EQ(house.ground->getEndStrips().size(), 4u);
        EXPECT_EQ(listObjects().size(), numObjects);
        collisions->clear();
    }
    EXPECT_EQ(listObjects(), before);
}

} // namespace Brenlix::TOOLBOX
