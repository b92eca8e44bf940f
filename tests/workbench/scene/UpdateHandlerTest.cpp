#include "workbench/scene/UpdateHandler.h"
#include "base/scene/Light.h"
#include "model/Breakthrough.h"
#include "model/Ceiling.h"
#include "model/Ground.h"
#include "tests/support/Workbench.h"
#include "toolbox/CollisionHandler.h"
#include "wrapper/scene/SceneNames.h"

#include <QSignalSpy>
#include <gtest/gtest.h>

using namespace Brenlix;
using WORKBENCH::UpdateHandler;

namespace {

struct UpdatingTheScene : testing::Test, TESTS::Workbench {
    UpdatingTheScene() { buildRoom(); }

    static void update(const BASE::BaseObjectPtr& object, E_UpdateOperationType operation) {
        UpdateHandler::getInstance()->updateObject({object, operation}, true);
    }
    bool isInScene(const BASE::BaseObjectPtr& object) {
        return ogre.scene.hasSceneNode(object->getObjectId());
    }
};

} // namespace

TEST_F(UpdatingTheScene, TakesEveryPartOfTheBuildingOutAndPutsItBack) {
    const ObjectPtr chair = putOnFloor(box({50, 90, 50}), {0, 0});
    const ObjectPtr entrance = putAtWall(door(), {0, -150}, 0), pane = putAtWall(window(), {200, 0}, 90);
    const BASE::BaseObjectPtr parts[] = {chair,
                                         entrance,
                                         pane,
                                         static_cast<MODEL::Door&>(*entrance).getBreakthroughs().at(0),
                                         floor(),
                                         wallAt({0, 150}),
                                         room()->getGround(),
                                         room()->getCeiling(),
                                         room(),
                                         floorplan()};
    for (const BASE::BaseObjectPtr& part : parts) {
        SCOPED_TRACE(part->getObjectId());
        ASSERT_TRUE(isInScene(part));
        const std::size_t numEntities = ogre.scene.getMovableObjects("Entity").size();
        update(part, E_UOT_REMOVE);
        EXPECT_FALSE(isInScene(part));
        for (const E_UpdateOperationType operation : {E_UOT_ADD, E_UOT_REBUILD, E_UOT_UPDATE, E_UOT_NONE}) {
            update(part, operation);
            EXPECT_TRUE(isInScene(part)) << operation;
            EXPECT_EQ(ogre.scene.getMovableObjects("Entity").size(), numEntities) << operation;
        }
    }
}

TEST_F(UpdatingTheScene, LetsCollisionsAndDistancesFollowAnObject) {
    const ObjectPtr shelf = putAtWall(box({50, 50, 20}), {0, -150}, 100);
    TOOLBOX::CollisionHandler& collisions = *TOOLBOX::CollisionHandler::getInstance();
    const auto toTheEast = [&shelf] {
        return shelf->getAttributeGroup("distance").getAttribute("east").getNumValue();
    };
    shelf->setTranslation(shelf->getTranslation() + BASE::Translation(0, 1, 0)); // clear of its own wall
    update(shelf, E_UOT_UPDATE);
    const double before = toTheEast();
    BASE::Vector3 correction;
    EXPECT_FALSE(collisions.collidesObjectPlanes(shelf, correction));

    const QSignalSpy updated(UpdateHandler::getInstance(), &UpdateHandler::objectUpdated);
    shelf->setTranslation(shelf->getTranslation() + BASE::Translation(190, 0, 0));
    update(shelf, E_UOT_UPDATE);
    EXPECT_EQ(updated.size(), 1);
    EXPECT_NEAR(ogre.scene.getSceneNode(shelf->getObjectId())->getPosition().x,
                shelf->getTranslation().xTrans(), 0.01);
    EXPECT_NEAR(std::abs(toTheEast() - before), 190, 0.01);
    EXPECT_TRUE(collisions.collidesObjectPlanes(shelf, correction));

    update(shelf, E_UOT_REMOVE);
    EXPECT_FALSE(collisions.updateObject(shelf));
    update(shelf, E_UOT_ADD);
    EXPECT_TRUE(collisions.updateObject(shelf));

    const ObjectPtr stray = box({10, 10, 10});
    update(stray, E_UOT_ADD);
    EXPECT_FALSE(isInScene(stray));
}

TEST_F(UpdatingTheScene, SwitchesALightInAndOut) {
    const SmartPtr<BASE::Light> light = new BASE::Light;
    const std::size_t numLights = ogre.scene.getMovableObjects("Light").size();
    update(light, E_UOT_ADD);
    update(light, E_UOT_REBUILD);
    EXPECT_EQ(ogre.scene.getMovableObjects("Light").size(), numLights + 1);
    update(light, E_UOT_REMOVE);
    EXPECT_EQ(ogre.scene.getMovableObjects("Light").size(), numLights);
}
