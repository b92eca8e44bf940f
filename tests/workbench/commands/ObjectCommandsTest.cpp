#include "tests/workbench/commands/Home.h"

#include "toolbox/CollisionHandler.h"
#include "workbench/commands/LoadObjectCmd.h"
#include "workbench/commands/MoveObjectCmd.h"
#include "workbench/commands/RotateObjectCmd.h"
#include "workbench/commands/ScaleObjectCmd.h"
#include "workbench/project/Project.h"
#include "workbench/scene/objectTree.h"

#include <QTest>

namespace Brenlix::TESTS {

using namespace COMMANDS;
using BASE::Rotation;
using BASE::Translation;

namespace {

using ObjectCommands = Home;

bool canCollide(const Home::ObjectPtr& object) {
    return TOOLBOX::CollisionHandler::getInstance()->updateObject(object);
}

} // namespace

TEST_F(ObjectCommands, whatStandsOnADeletedObjectGoesAndComesWithIt) {
    workSpace.select(lamp);
    workSpace.select(chair);
    remove(table);
    EXPECT_THAT(workSpace.getAllSelectedIds(), testing::ElementsAre(chair->getObjectId()));
    EXPECT_FALSE(canCollide(lamp));

    undo();
    EXPECT_TRUE(canCollide(lamp));
    EXPECT_EQ(workSpace.getNumAllSelected(), 1u);
}

TEST_F(ObjectCommands, aGroupIsLoadedWhole) {
    const ObjectPtr shelf = box({80, 100, 30}), book = box({4, 20, 15});
    WORKBENCH::attachObject(book, shelf.get());
    putOnFloor(shelf, {100, 100});
    EXPECT_TRUE(canCollide(book));
    EXPECT_NEAR(shelf->getAttributeGroup("distance")["parent_dist"].getNumValue(), 0, 0.001);

    workSpace.select(book);
    undo();
    EXPECT_FALSE(canCollide(book));
    EXPECT_EQ(workSpace.getNumAllSelected(), 0u);
}

TEST_F(ObjectCommands, nothingIsLoadedWhileTheRedoIsSwitchedOff) {
    const ObjectPtr shelf = box({80, 100, 30});
    LoadObjectCmd load(shelf, floor());
    load.setCanRedo(false);
    load.redo();
    EXPECT_FALSE(canCollide(shelf));
    load.setCanRedo(true);
    load.redo();
    EXPECT_TRUE(canCollide(shelf));
    load.setCanRedo(false);
    load.undo();
    EXPECT_FALSE(canCollide(shelf)) << "the undo works all the same";
}

TEST_F(ObjectCommands, aMoveIsOnTheScreenBeforeItIsPushed) {
    const Translation start = chair->getTranslation();
    const auto record = [&](const Translation& end, const Rotation& turned) {
        auto command = std::make_unique<MoveObjectCmd>(chair);
        command->setPreTranslation(start);
        command->setPreRotation(Rotation());
        command->setPostTranslation(end);
        command->setPostRotation(turned);
        return command;
    };
    const Rotation turned(E_AO_YXY, 90, 0, 0);
    EXPECT_FALSE(record(start, {})->isValid());
    EXPECT_TRUE(record(start, turned)->isValid()) << "it turns on the spot";

    push(record({0, 45, 0}, turned).release());
    EXPECT_EQ(chair->getTranslation(), start);
    undo();
    redo();
    EXPECT_EQ(chair->getTranslation(), Translation(0, 45, 0));
    EXPECT_EQ(chair->getRotation(), turned);
}

TEST_F(ObjectCommands, undoingAMoveLeavesNoGlowOnWhatCarriedTheObject) {
    const auto tableGlows = [this] {
        return table->getGeometry()->getMaterial(0)->getSystemGlowColor().blue() > 0;
    };
    move(chair, table, {0, 80, 0});
    workSpace.select(chair);
    EXPECT_TRUE(tableGlows());
    undo();
    EXPECT_FALSE(tableGlows());
    EXPECT_TRUE(workSpace.isSelected(chair));
    redo();
    EXPECT_TRUE(tableGlows());
}

TEST_F(ObjectCommands, anObjectCanGoBackOntoOneThatWasDeletedForGood) {
    move(lamp, floor(), {0, 20, 60});
    const std::string tableId = std::exchange(table, nullptr)->getObjectId();
    workSpace.deleteObject(tableId);
    ASSERT_TRUE(WORKBENCH::findObject(tableId)) << "the command holds it";
    undo();
    redo();
    EXPECT_EQ(lamp->getParent(), floor().get());
    EXPECT_TRUE(ogre.scene.hasSceneNode(lamp->getObjectId()));
}

TEST_F(ObjectCommands, resizingKeepsTheGapToTheParentAndTheObjectInTheRoom) {
    resize(table, 2);
    EXPECT_NEAR(bottomOf(table), 0, 0.01);
    resize(lamp, 0.5);
    EXPECT_NEAR(bottomOf(lamp), 152, 0.01);
    EXPECT_NEAR(topOf(lamp), 172, 0.01);

    move(chair, floor(), chair->getTranslation() + Translation(-90, 10, 0));
    resize(chair, 2);
    EXPECT_NEAR(bottomOf(chair), 10, 0.01);
    EXPECT_NEAR(chair->getWorldMin().x(), -200, 0.01);
}

TEST_F(ObjectCommands, onlyStepsThatAllowItMerge) {
    const auto turnMergeably = [this](const ObjectPtr& object, double degrees) {
        auto* const command = new RotateObjectCmd(object);
        command->setMergeable(true);
        command->rotate({E_AO_YXY, degrees, 0, 0});
        push(command);
    };
    turn(chair, 10);
    turnMergeably(chair, 20);
    turnMergeably(chair, 30);
    turnMergeably(table, 40);
    QTest::qSleep(1600);
    turnMergeably(table, 50);
    for (const auto& [ofChair, ofTable] : {std::pair(30, 40), {30, 0}, {10, 0}, {0, 0}}) {
        undo();
        EXPECT_EQ(chair->getRotation().firstRot(), ofChair);
        EXPECT_EQ(table->getRotation().firstRot(), ofTable);
    }

    for (const double factor : {1.2, 1.5}) {
        auto* const command = new ScaleObjectCmd(chair);
        command->setMergeable(true);
        command->scale({factor, factor, factor});
        push(command);
    }
    undo();
    EXPECT_FALSE(undoManager.canUndo());
    redo();
    EXPECT_NEAR(bottomOf(chair), 0, 0.01);
    EXPECT_NEAR(topOf(chair), 135, 0.01);
}

} // namespace Brenlix::TESTS
