#include "tests/manipulation/FurnishedRoom.h"
#include "tests/support/printing.h"

namespace Brenlix::TESTS {
namespace {

using BASE::Vector3;

const QString ROTATE = "Drehe Objekt.", SCALE = "Skaliere Objekt.";

struct TransformingObjects : FurnishedRoom {
    /// Grabs it in its middle and pulls to the right, which doesn't turn it yet.
    QPoint beginTurning(const ObjectPtr& object) {
        const Vector3 front = frontOf(object);
        const QPoint centre = pixelAt(object);
        press(centre + QPoint(0, 1));
        moveTo(centre + QPoint(8, 5));
        moveTo(centre + QPoint(30, 0));
        EXPECT_THAT(frontOf(object), isAbout(front, 0.01f));
        return centre;
    }

    void typeAndWait(int key) {
        tapKey(key);
        waitForEnd();
    }

    static Vector3 scalingOf(const ObjectPtr& object) { return object->getScaling() * Vector3(1, 1, 1); }
};

TEST_F(TransformingObjects, TheObjectTurnsWithThePointerAroundItsCentre) {
    const ObjectPtr table = putOnFloor(box({120, 70, 60}), {0, 0});
    useTool(WorkSpace::E_IU_ROTATE_OBJECT);

    expectOneStep(ROTATE, [&] {
        const QPoint centre = beginTurning(table);
        moveTo({centre.x(), -50}); // a quarter turn to the left, beyond the edge of the view
        release();
    });
    EXPECT_THAT(frontOf(table), isAbout({1, 0, 0}, 0.01f));

    expectOneStep(ROTATE, [&] {
        const QPoint centre = beginTurning(table);
        pressKey(Qt::Key_Shift);
        moveTo(centre + QPoint(100, -10));
        EXPECT_TRUE(pressKey(Qt::Key_Left)); // is swallowed
        loseFocus();
    });
    EXPECT_THAT(frontOf(table), isAbout(Vector3(1, 0, -1).normalized(), 0.01f));

    expectNoChange([&] {
        moveTo(beginTurning(table) + QPoint(0, 40));
        escape();
        release();
    });
}

TEST_F(TransformingObjects, KeysTurnAboutEachAxisAndKeepTheObjectOnItsCarrier) {
    const ObjectPtr vase = putOnTop(box({20, 40, 20}), putOnFloor(box({100, 70, 100}), {0, 0}));
    useTool(WorkSpace::E_IU_ROTATE_OBJECT);
    workSpace.select(vase);

    const std::pair<int, Vector3> turns[] = {{Qt::Key_Left, {0, 0, 1}},  {Qt::Key_Right, {0, 0, -1}},
                                             {Qt::Key_Down, {0, 1, 0}},  {Qt::Key_Up, {0, -1, 0}},
                                             {Qt::Key_Minus, {1, 0, 0}}, {Qt::Key_Plus, {-1, 0, 0}}};
    const auto angles = [&] {
        const BASE::Rotation& rotation = vase->getRotation();
        return BASE::Translation(rotation[0], rotation[1], rotation[2]).toVector3();
    };
    for (const auto& turn : turns) {
        expectOneStep(ROTATE, [&] { typeAndWait(turn.first); });
        EXPECT_EQ(angles(), turn.second);
        EXPECT_NEAR(vase->getWorldMin().y(), floor()->getWorldMin().y() + 70, 0.01);
        undo();
    }

    expectOneStep(ROTATE, [&] {
        pressKey(Qt::Key_Shift); // an English keyboard has "+" only with it
        typeAndWait(Qt::Key_Plus);
        releaseKey(Qt::Key_Shift);
    });
    EXPECT_EQ(angles(), Vector3(-1, 0, 0));
    undo();

    expectOneStep(ROTATE, [&] {
        pressKey(Qt::Key_Shift);
        pressKey(Qt::Key_Underscore);
        pressKey(Qt::Key_Minus); // the same direction: no second step
        EXPECT_EQ(angles(), Vector3(10, 0, 0));
        pressKey(Qt::Key_Left);
        releaseKey(Qt::Key_Minus);
        wait(250); // one key is still held
        EXPECT_TRUE(driver.isRunning());
        loseFocus();
    });
    EXPECT_EQ(angles().x(), 10);
    EXPECT_GE(angles().z(), 20);
}

TEST_F(TransformingObjects, KeysTurnPastTheAnglesAtWhichItHasNoRoom) {
    workSpace.clear(true, 0);
    buildRoom({{-200, -75}, {200, -75}, {200, 75}, {-200, 75}});
    const ObjectPtr bath = putOnFloor(box({80, 60, 140}), {0, 0});
    useTool(WorkSpace::E_IU_ROTATE_OBJECT);
    workSpace.select(bath);
    const auto turn = [&](int numTaps) {
        pressKey(Qt::Key_Shift);
        for (int tap = 0; tap < numTaps; ++tap)
            tapKey(Qt::Key_Left);
        releaseKey(Qt::Key_Shift);
        waitForEnd();
    };
    expectNoChange([&] { turn(1); });
    EXPECT_THAT(statusMessage().toStdString(), testing::HasSubstr("kein Platz"));
    expectNoChange([&] { turn(1); });
    turn(7);
    EXPECT_THAT(frontOf(bath), isAbout({1, 0, 0}, 0.01f));
    EXPECT_EQ(statusMessage(), "");

    turn(4); // to an angle that doesn't fit, which Escape gives up
    pressKey(Qt::Key_Left);
    escape();
    turn(6);
    EXPECT_THAT(frontOf(bath), isAbout({0, 0, -1}, 0.01f));
}

TEST_F(TransformingObjects, DraggingAndKeysResizeUpToTheHeightOfTheRoom) {
    const ObjectPtr chair = putOnFloor(box({50, 90, 50}), {0, 0});
    useTool(WorkSpace::E_IU_SCALE_OBJECT);
    const QPoint centre = pixelAt(chair);

    expectOneStep(SCALE, [&] {
        press(centre);
        pressKey(Qt::Key_Shift);
        moveTo(centre + QPoint(200, 0));
        EXPECT_EQ(scalingOf(chair), Vector3(1.5, 1.5, 1.5));
        releaseKey(Qt::Key_Shift);
        moveTo(centre + QPoint(300, -100));
        moveTo(centre + QPoint(300, 200));
        EXPECT_EQ(statusMessage(), "Maximale Objekthöhe erreicht.");
        release();
    });
    EXPECT_EQ(scalingOf(chair), Vector3(2, 2, 2));
    EXPECT_NEAR(chair->getWorldMin().y(), floor()->getWorldMin().y(), 0.01);

    expectOneStep(SCALE, [&] {
        pressKey(Qt::Key_Shift);
        for (int press = 0; press < 6; ++press) // the last two would leave nothing
            tapKey(Qt::Key_Left);
        releaseKey(Qt::Key_Shift);
        typeAndWait(Qt::Key_Plus);
    });
    EXPECT_EQ(scalingOf(chair), Vector3(0.5, 0.5, 0.5));

    expectOneStep(SCALE, [&] {
        pressKey(Qt::Key_Up);
        loseFocus();
    });
    expectNoChange([&] {
        pressKey(Qt::Key_Up);
        escape();
    });
}

TEST_F(TransformingObjects, AtItsWallItIsAsBeforeOnceTurnedOrResizedBack) {
    const ObjectPtr sofa = putOnFloor(box({200, 85, 90}), {0, -105});
    const auto expectAtWall = [&] { EXPECT_THAT(centreOf(sofa), isAbout({0, 42.5f, -105}, 0.1f)); };

    useTool(WorkSpace::E_IU_ROTATE_OBJECT);
    const QPoint centre = beginTurning(sofa);
    moveTo({centre.x(), -50});
    EXPECT_THAT(centreOf(sofa), isAbout({0, 42.5f, -50}, 0.1f));
    moveTo(centre + QPoint(20, 0));
    expectAtWall();
    moveTo({centre.x(), -50});
    release();
    for (int press = 0; press < 9; ++press) { // in a new gesture
        pressKey(Qt::Key_Shift);
        tapKey(Qt::Key_Right);
        releaseKey(Qt::Key_Shift);
    }
    waitForEnd();
    EXPECT_THAT(frontOf(sofa), isAbout({0, 0, 1}, 0.01f));
    expectAtWall();

    useTool(WorkSpace::E_IU_SCALE_OBJECT);
    press(centre);
    moveTo(centre + QPoint(60, 0));
    EXPECT_THAT(centreOf(sofa), isAbout({0, 55.25f, -91.5f}, 0.2f)) << "the back stays";
    moveTo(centre);
    expectAtWall();
    release();
}

TEST_F(TransformingObjects, AResizedWindowKeepsItsDepthAndGetsANewOpening) {
    const ObjectPtr pane = putAtWall(window(), {-60, -150}, 70);
    putAtWall(window(), {75, -150}, 70);
    lookFrom({0, 130, 145}, {0, 130, -150});
    useTool(WorkSpace::E_IU_SCALE_OBJECT);
    const QPoint centre = pixelAt(pane);

    expectNoChange([&] {
        press(centre);
        moveTo(centre + QPoint(40, 0));
        escape();
        release();
    });
    expectNoChange([&] { drag(centre, centre + QPoint(180, 0)); }); // into its neighbour

    expectOneStep("Objekt skalieren.", [&] { drag(centre, centre + QPoint(40, 0)); });
    expectOneStep("Objekt skalieren.", [&] { typeAndWait(Qt::Key_Up); });
    EXPECT_EQ(scalingOf(pane), Vector3(1.3f, 1.3f, 1));
    EXPECT_NEAR(centreOf(pane).x(), -60, 0.01);
    ogre.save("larger");
}

TEST_F(TransformingObjects, AResizedDoorStaysOnTheFloor) {
    const ObjectPtr entrance = putAtWall(door(), {0, -150}, 0);
    const float foot = entrance->getWorldMin().y();
    lookFrom({0, 130, 145}, {0, 130, -150});
    useTool(WorkSpace::E_IU_SCALE_OBJECT);
    drag(pixelAt(entrance), pixelAt(entrance) - QPoint(60, 0));
    EXPECT_EQ(scalingOf(entrance), Vector3(0.7f, 0.7f, 1));
    EXPECT_NEAR(entrance->getWorldMin().y(), foot, 0.01);
    typeAndWait(Qt::Key_Up);
    EXPECT_EQ(scalingOf(entrance), Vector3(0.8f, 0.8f, 1));
    EXPECT_NEAR(entrance->getWorldMin().y(), foot, 0.01);
}

TEST_F(TransformingObjects, AMereClickLeavesWhatCanBeRedone) {
    const ObjectPtr chair = putOnFloor(box({50, 90, 50}), {-100, -60});
    const ObjectPtr entrance = putAtWall(door(), {50, -150}, 0);
    putOnFloor(box({50, 50, 50}), {100, 100});
    undo();
    lookFrom({0, 130, 145}, {0, 100, -150});
    for (const auto tool : {WorkSpace::E_IU_ROTATE_OBJECT, WorkSpace::E_IU_SCALE_OBJECT}) {
        useTool(tool);
        for (const ObjectPtr& object : {chair, entrance})
            expectNoChange([&] { click(pixelAt(object)); });
    }
    EXPECT_TRUE(undoManager.canRedo());
    undo(); // the door's own opening is still the one that its step knows
    EXPECT_EQ(innerFaceAt({0, -150})->getEndStrips().size(), 1u);
}

TEST_F(TransformingObjects, WhatMayNotBeChangedIsRefusedWithAReason) {
    constexpr unsigned int COOKER = 1014;
    const ObjectPtr cooker = putOnFloor(catalogObject(COOKER), {0, 0});
    useTool(WorkSpace::E_IU_SCALE_OBJECT);
    expectNoChange([&] { drag(pixelAt(cooker), pixelAt(cooker) + QPoint(50, 0)); });
    EXPECT_EQ(statusMessage(), "Objekt gesperrt::Das gewählte Objekt kann nicht skaliert werden.");

    workSpace.deselectAll();
    workSpace.select(putAtWall(door(), {0, -150}, 0));
    useTool(WorkSpace::E_IU_ROTATE_OBJECT);
    expectNoChange([&] { typeAndWait(Qt::Key_Left); });
    EXPECT_EQ(statusMessage(), "Fenster und Türen können nicht rotiert werden.");
}

TEST_F(TransformingObjects, AClickDeletesAnObjectOrADoorWithItsOpening) {
    const ObjectPtr chair = putOnFloor(box({50, 90, 50}), {-100, -60});
    const ObjectPtr entrance = putAtWall(door(), {50, -150}, 0);
    lookFrom({0, 130, 145}, {0, 100, -150});
    useTool(WorkSpace::E_IU_DELETE_OBJECT);

    expectNoChange([&] { EXPECT_FALSE(press(pixelAt(chair), Qt::RightButton)); });
    release(Qt::RightButton);
    for (const ObjectPtr& object : {chair, entrance}) {
        workSpace.select(object);
        expectOneStep("Entferne Objekt.", [&] { click(pixelAt(object)); });
        EXPECT_FALSE(workSpace.isSelected(object));
    }
    EXPECT_TRUE(floor()->getObjects().empty());
    EXPECT_EQ(innerFaceAt({0, -150})->getEndStrips().size(), innerFaceAt({0, 150})->getEndStrips().size());
}

} // namespace
} // namespace Brenlix::TESTS
