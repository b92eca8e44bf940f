#include "model/Plane.h"
#include "tests/support/RecordedLog.h"
#include "tests/support/printing.h"
#include "widgets/WidgetFactory.h"
#include "workbench/floorconstruct/modelcommands/AddRemoveObjectCmd.h"
#include "workbench/floorconstruct/modelcommands/AngleOverlayWidgetCmd.h"
#include "workbench/floorconstruct/modelcommands/RoomWidgetCmd.h"

#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::MODELCOMMANDS;
using namespace Brenlix::WIDGETS;
using testing::ElementsAre;

TEST(ModelCommands, SkipTheirFirstRedoAndLeaveAloneWhatTheyDoNotChange) {
    BASE::Node node;
    NodeCmd cmd(&node);
    cmd.setPostVisibility(false);
    cmd.setPostGeometry(new BASE::Geometry);
    node.setTranslation({1, 2, 3});

    cmd.redo();
    EXPECT_TRUE(node.getVisibility() && !node.getGeometry());
    cmd.undo();
    cmd.redo();
    EXPECT_TRUE(!node.getVisibility() && node.getGeometry());
    cmd.undo();
    EXPECT_TRUE(node.getVisibility() && !node.getGeometry());
    EXPECT_EQ(node.getTranslation().toVector3(), BASE::Vector3(1, 2, 3));
}

TEST(ModelCommands, TakeBackEveryLevelOfALabelButOnlyTheirOwnStateBit) {
    const auto label = createOverlay<AngleOverlayWidget>(E_OWT_ANGLE);
    const std::string text = label->getText();
    AngleOverlayWidgetCmd cmd(label);
    cmd.setPostAngle(90);
    cmd.setPostSelect(true);
    cmd.setPostPosition({1, 0, 2});
    cmd.setPostVisibility(false);
    label->addState(E_WS_ERROR);

    cmd.undo();
    cmd.redo();
    EXPECT_EQ(label->getText(), "90,00°");
    EXPECT_EQ(label->getState(), E_WS_ERROR | E_WS_SELECTED);
    EXPECT_TRUE(label->getPosition() == BASE::Vector3(1, 0, 2) && !label->isVisible());
    cmd.undo();
    EXPECT_EQ(label->getText(), text);
    EXPECT_EQ(label->getState(), E_WS_ERROR);
    EXPECT_TRUE(label->getPosition() == BASE::Vector3() && label->isVisible());
}

TEST(ModelCommands, SwapTheFloorOfARoomWithoutPaintingItTwice) {
    const auto room = createGuide<RoomWidget>(E_WT_ROOM);
    const SmartPtr<BASE::Geometry> before = room->getGeometry(), after = new BASE::Geometry;
    RoomWidgetCmd cmd(room);
    cmd.setPostRoomGeometry(after);
    room->setRoomGeometry(after);
    cmd.redo();

    cmd.undo();
    EXPECT_TRUE(room->getGeometry() == before && room->getRoomGeometry() == before);
    cmd.redo();
    EXPECT_TRUE(room->getGeometry() == after && room->getRoomGeometry() == after);
    EXPECT_EQ(after->getNumMaterialLayer(), 1u);
}

TEST(ModelCommands, AddAnObjectOrSayWhyNot) {
    TESTS::RecordedLog log;
    const SmartPtr<MODEL::Plane> floor = new MODEL::Plane(nullptr, MODEL::E_PLANE_GROUND);
    const SmartPtr<MODEL::Object> chair = new MODEL::Object(floor);
    chair->setName("Stuhl");

    AddRemoveObjectCmd shapeless(chair, floor, true);
    shapeless.redo();
    EXPECT_FALSE(shapeless.isValid() || floor->inList(chair));
    chair->setGeometry(new BASE::Geometry);
    AddRemoveObjectCmd(chair, floor, false).redo();
    EXPECT_THAT(log.takeTexts(), ElementsAre("failure: The geometry of the given object is invalid.",
                                             "failure: The object Stuhl could not be removed from scene."));

    AddRemoveObjectCmd add(chair, floor, true);
    EXPECT_TRUE(add.isValid());
    EXPECT_EQ(add.text(), "Füge Objekt Stuhl hinzu.");
    add.redo();
    EXPECT_TRUE(floor->inList(chair));
    add.undo();
    EXPECT_FALSE(floor->inList(chair));
}
