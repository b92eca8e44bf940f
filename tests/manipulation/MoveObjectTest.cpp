#include "model/FreeActionPoint.h"
#include "model/ReferenceActionPoint.h"
#include "tests/manipulation/FurnishedRoom.h"
#include "tests/support/printing.h"

#include <QThread>
#include <QWheelEvent>

namespace Brenlix::TESTS {
namespace {

using BASE::Vector3;
using testing::HasSubstr;

const QString MOVE = "Objekt bewegen.";

struct MovingObjects : FurnishedRoom {
    MovingObjects() { useTool(WorkSpace::E_IU_MOVE_OBJECT); }

    /// The pixel of a point, to which the camera turns if it has to.
    QPoint see(const Vector3& point) {
        if (!QRect(0, 0, WIDTH, HEIGHT).contains(pixelOf(point)))
            lookFrom(WRAPPER::BackwardMapping::getInstance()->getCameraPosition(), point);
        return pixelOf(point);
    }

    void grab(const ObjectPtr& object) { press(see(centreOf(object))); }
    void dragObject(const ObjectPtr& object, const Vector3& point) { drag(pixelAt(object), pixelOf(point)); }

    /// With Control, onto what is seen at that point.
    void carryTo(const Vector3& point) {
        pressKey(Qt::Key_Control);
        moveTo(see(point));
        wait(270);
        releaseKey(Qt::Key_Control);
    }

    void lookAtNorthWall() { lookFrom({0, 130, 145}, {0, 125, -150}); }
    void lookIntoCorner() { lookFrom({-150, 140, 120}, {200, 100, -150}); }

    static bool glows(const ObjectPtr& object) {
        return object->getGeometry()->getMaterial(0)->getSystemGlowColor().green() > 0;
    }
};

TEST_F(MovingObjects, ADragSlidesTheObjectByThePointThatWasGrabbed) {
    const ObjectPtr chair = putOnFloor(box({50, 90, 50}), {0, 0});
    lookFrom({0, 220, 145}, {0, 0, 0});
    RecordedLog log;
    expectOneStep(MOVE, [&] {
        press(pixelOf({10, 90, 10}));
        EXPECT_EQ(leftBehind(), " lock cursor code");
        glideTo(pixelOf({60, 90, 10}));
        moveTo(pixelOf({70, 90, 0})); // the last two come within one tick
        moveTo(pixelOf({90, 90, -30}));
        release();
    });
    EXPECT_THAT(centreOf(chair), isAbout({80, 45, -40}));
    EXPECT_TRUE(workSpace.isSelected(chair));
    EXPECT_THAT(log.takeTexts(), testing::IsEmpty());
}

TEST_F(MovingObjects, HeldAtEyeHeightItFollowsTheHandAndStopsAtAPartition) {
    workSpace.clear(true, 0);
    buildRoom({{-400, -250}, {0, -250}, {0, 70}, {45, 70}, {45, -250}, {400, -250}, {400, 250}, {-400, 250}});
    const ObjectPtr shelf = putOnFloor(box({90, 190, 32}), {120, -100});
    const ObjectPtr pendant = putUnderCeiling(box({45, 120, 45}), {120, 0});
    lookFrom({340, 160, 60}, {20, 120, -60});
    const std::pair<ObjectPtr, float> grips[] = {{shelf, 100}, {shelf, 145}, {shelf, 185}, {pendant, 150}};
    for (const auto& [thing, height] : grips) {
        SCOPED_TRACE(height);
        const Vector3 start = centreOf(thing);
        const QPoint grip = pixelOf({start.x(), height, start.z()});
        drag(grip, grip - QPoint(0, 10));
        const float way = centreOf(thing).distance(start);
        EXPECT_TRUE(way > 10 && way < 50) << way;
        EXPECT_LT(centreOf(thing).x(), start.x());
        undo();

        drag(grip, grip - QPoint(0, 60));
        EXPECT_TRUE(centreOf(thing).x() > 45 && centreOf(thing).x() < 75) << centreOf(thing).x();
        EXPECT_EQ(statusMessage(), "");
        undo();
    }

    // Nor does it go there through the opening.
    const ObjectPtr chair = putOnFloor(box({50, 90, 50}), {180, 130});
    lookFrom({340, 160, 60}, {-60, 60, 40});
    moveTo(pixelOf({180, 90, 130}));
    press(pixelOf({180, 90, 130}));
    glideTo(pixelOf({-150, 90, 150}));
    EXPECT_LT(centreOf(chair).x(), 0);
    glideTo(pixelOf({45, 120, -20}));
    release();
    EXPECT_GT(centreOf(chair).x(), 45);
}

TEST_F(MovingObjects, AClickOrEscapeChangesNothingWhileFocusAndWheelEndTheDrag) {
    const ObjectPtr chair = putOnFloor(box({50, 90, 50}), {0, 0});
    expectNoChange([&] {
        grab(chair);
        moveTo(pixelOfPlan({60, 0}));
        release();
    });
    expectNoChange([&] {
        grab(chair);
        glideTo(pixelOfPlan({60, 0}));
        escape();
        EXPECT_EQ(statusMessage(),
                  "Abgebrochen: Objekt verschieben.::Aktion wurde vom Benutzer abgebrochen.");
        glideTo(pixelOfPlan({90, 0}));
        release();
    });
    expectOneStep(MOVE, [&] {
        grab(chair);
        glideTo(pixelOfPlan({60, 0}));
        loseFocus();
    });
    expectOneStep(MOVE, [&] {
        grab(chair);
        glideTo(pixelOfPlan({-60, 0}));
        send(QWheelEvent({}, {}, {}, {0, 120}, Qt::LeftButton, {}, Qt::NoScrollPhase, false));
    });
}

TEST_F(MovingObjects, ADragIsAsLongAsTheHandHeldWhateverTheProgramDidMeanwhile) {
    const ObjectPtr chair = putOnFloor(box({50, 90, 50}), {0, 0});
    const auto dragWithin = [&](int late) {
        lateness = late;
        grab(chair);
        lateness = 0;
        moveTo(pixelOfPlan({60, 0}));
    };
    expectOneStep(MOVE, [&] {
        dragWithin(300);
        press(pixelOfPlan({60, 0}), Qt::RightButton);
        release();
        release(Qt::RightButton);
    });
    expectNoChange([&] {
        const ulong time = Hand::now();
        dragWithin(0);
        wait(300);
        lateness = int(Hand::now() - time) - 100;
        release();
    });
}

TEST_F(MovingObjects, FurnitureStopsAtEachWallWithItsBackToIt) {
    const ObjectPtr cupboard = putOnFloor(box({80, 200, 40}), {0, 0});
    const std::pair<Vector3, Vector3> pushes[] = {{{1, 0, 0}, {180, 100, 0}},
                                                  {{0, 0, 1}, {0, 100, 130}},
                                                  {{-1, 0, 0}, {-180, 100, 0}},
                                                  {{0, 0, -1}, {0, 100, -130}}};
    for (const auto& [way, end] : pushes) {
        dragObject(cupboard, {0, 0, 0});
        grab(cupboard);
        moveTo(pixelOf(end + way * 60)); // one leap, to behind the wall
        wait(270);
        moveTo(pixelOf(end + way * 62));
        release();
        EXPECT_THAT(centreOf(cupboard), isAbout(end));
        EXPECT_THAT(frontOf(cupboard), isAbout(way.negated(), 0.01f));
    }

    // What is left at a wall doesn't hold others back.
    const ObjectPtr chair = putOnFloor(box({50, 90, 50}), {-60, 50});
    grab(chair);
    wait(270);
    moveTo(pixelOfPlan({60, 50}));
    release();
    EXPECT_THAT(centreOf(chair), isAbout({60, 45, 50}));

    workSpace.setCheckCollisionsState(false);
    dragObject(chair, {210, 0, 50});
    EXPECT_THAT(centreOf(chair), isAbout({210, 45, 50}));
}

TEST_F(MovingObjects, WhatHasItsBackAtAWallIsNotTurnedByTheNextOne) {
    const ObjectPtr cupboard = putOnFloor(box({80, 85, 60}), {0, 0});
    dragObject(cupboard, {0, 42, -140});
    dragObject(cupboard, {190, 42, -125});
    EXPECT_THAT(centreOf(cupboard), isAbout({160, 42, -120}));
    EXPECT_THAT(frontOf(cupboard), isAbout({0, 0, 1}, 0.01f));

    dragObject(cupboard, {150, 42, -120});
    expectOneStep(MOVE, [&] {
        holdKey(Qt::Key_Right, 500);
        waitForEnd();
    });
    EXPECT_THAT(centreOf(cupboard), isAbout({160, 42, -120}));
    EXPECT_THAT(frontOf(cupboard), isAbout({0, 0, 1}, 0.01f));

    // Where it only turns, this is a step as well.
    const ObjectPtr stool = putOnFloor(box({40, 45, 40}), {-180, 0});
    const Vector3 place = centreOf(stool);
    dragObject(stool, {-195, 22, 0});
    EXPECT_THAT(centreOf(stool), isAbout(place, 0.1f));
    EXPECT_THAT(frontOf(stool), isAbout({1, 0, 0}, 0.01f));
    undo();
    EXPECT_THAT(frontOf(stool), isAbout({0, 0, 1}, 0.01f));
}

TEST_F(MovingObjects, InANicheItFacesOut) {
    constexpr unsigned int FRIDGE = 1015; // 60 wide and 64 deep
    workSpace.clear(true, 0);
    buildRoom({{-200, -150},
               {-50, -150},
               {-50, -220},
               {50, -220},
               {50, -150},
               {200, -150},
               {200, 150},
               {-200, 150}});
    const ObjectPtr fridge = putOnFloor(catalogObject(FRIDGE), {30, 0});
    const auto expectFacingOut = [&] { EXPECT_THAT(frontOf(fridge), isAbout({0, 0, 1}, 0.01f)); };
    lookFrom({-150, 160, 100}, {0, 90, -185});
    for (const Vector3& point : {Vector3(-35, 90, -170), {-45, 90, -230}}) {
        dragObject(fridge, point);
        expectFacingOut();
    }
    EXPECT_THAT(centreOf(fridge), isAbout({-20, centreOf(fridge).y(), -188}));

    // On its way along the side wall, too.
    useTool(WorkSpace::E_IU_MOVE_OBJECT);
    for (const int key : {Qt::Key_Left, Qt::Key_Right, Qt::Key_Up, Qt::Key_Down}) {
        holdKey(key, 300);
        waitForEnd();
        expectFacingOut();
    }
}

TEST_F(MovingObjects, InACornerItKeepsItsTurnUntilItHasLeftItsWall) {
    const ObjectPtr cupboard = putOnFloor(box({80, 85, 60}), {160, -120});
    dragObject(cupboard, {190, 42, -95});
    EXPECT_THAT(centreOf(cupboard), isAbout({160, 42, -95}));
    EXPECT_THAT(frontOf(cupboard), isAbout({0, 0, 1}, 0.01f));
    dragObject(cupboard, {190, 42, 0});
    EXPECT_THAT(frontOf(cupboard), isAbout({-1, 0, 0}, 0.01f));
}

TEST_F(MovingObjects, AwayFromTheWallsOnItsWayItHasItsOwnTurnAgain) {
    const ObjectPtr armchair = putOnFloor(box({80, 90, 70}), {0, 0});
    workSpace.rotateObject(armchair->getObjectId(), 70, 0, 0, false, true);
    const Vector3 front = frontOf(armchair);
    grab(armchair);
    for (const float side : {1, -1}) {
        glideTo(pixelOfPlan({200 * side, 0}));
        EXPECT_THAT(frontOf(armchair), isAbout({-side, 0, 0}, 0.01f));
        glideTo(pixelOfPlan({100 * side, 0}));
        EXPECT_THAT(frontOf(armchair), isAbout(front, 0.01f));
    }
    release();
    EXPECT_THAT(frontOf(armchair), isAbout(front, 0.01f));
}

TEST_F(MovingObjects, WhereItHasNoRoomItDoesNotTurnToTheWall) {
    workSpace.clear(true, 0);
    buildRoom({{-200, -50}, {200, -50}, {200, 50}, {-200, 50}});
    const ObjectPtr bench = putOnFloor(box({150, 45, 40}), {0, 0});
    dragObject(bench, {160, 0, 0});
    EXPECT_THAT(centreOf(bench), isAbout({125, 22.5f, 0}));
}

TEST_F(MovingObjects, ControlCarriesItOntoWallsCeilingsAndOtherObjects) {
    const ObjectPtr shelf = putOnFloor(box({40, 100, 20}), {-50, -80});
    const ObjectPtr table = putOnFloor(box({60, 25, 60}), {80, -80});
    workSpace.scaleObject(table->getObjectId(), 1, 2, 1, false, true);
    lookAtNorthWall();
    const float ceilingLevel = ceiling()->getWorldMin().y();

    const struct {
        Vector3 pointer;
        BASE::BaseObjectPtr parent;
        Vector3 centre;
    } places[] = {{{-80, 130, -150}, innerFaceAt({0, -150}), {-80, 130, -140}},
                  {{80, 50, -80}, table, {80, 100, -80}},
                  {{0, ceilingLevel, -100}, ceiling(), {0, ceilingLevel - 50, -100}},
                  {{-50, 0, -100}, floor(), {-50, 50, -100}}};
    for (const auto& place : places) {
        expectOneStep(MOVE, [&] {
            grab(shelf);
            carryTo(place.pointer);
            release();
        });
        EXPECT_EQ(shelf->getParent(), place.parent.get());
        EXPECT_THAT(centreOf(shelf), isAbout(place.centre));
    }

    expectNoChange([&] {
        grab(shelf);
        press(pixelAt(shelf), Qt::RightButton);
        moveTo(see({80, 50, -80}));
        wait(50);
        EXPECT_EQ(shelf->getParent(), table.get());
        EXPECT_TRUE(glows(table));
        escape();
        EXPECT_TRUE(release(Qt::RightButton)) << "the navigation has not seen the press";
        release();
    });
    EXPECT_FALSE(glows(table));
}

TEST_F(MovingObjects, UnderTheCeilingItTurnsToTheWallToo) {
    const ObjectPtr lamp = putOnFloor(box({60, 30, 20}), {100, -50});
    const float level = ceiling()->getWorldMin().y();
    lookIntoCorner();
    grab(lamp);
    carryTo({100, level, -50});
    glideTo(pixelOf({240, level, -50}));
    release();
    EXPECT_THAT(centreOf(lamp), isAbout({190, level - 15, -50}, 8));
    EXPECT_THAT(frontOf(lamp), isAbout({-1, 0, 0}, 0.01f));
    EXPECT_EQ(lamp->getParent(), ceiling().get());
}

TEST_F(MovingObjects, ItKeepsItsHeightOnAScaledCarrierAndStaysOnIt) {
    const ObjectPtr table = putOnFloor(box({60, 35, 60}), {0, 0});
    const ObjectPtr vase = putOnTop(box({20, 30, 20}), table);
    workSpace.scaleObject(table->getObjectId(), 2, 2, 2, false, true);
    const float level = table->getWorldMin().y() + 70;
    ASSERT_NEAR(vase->getWorldMin().y(), level, 0.01);

    dragObject(vase, {100, 0, 0}); // in steps of 25
    EXPECT_THAT(centreOf(vase), isAbout({50, 85, 0}));
    EXPECT_NEAR(vase->getWorldMin().y(), level, 0.01);

    for (const double tilt : {0, 90}) {
        workSpace.rotateObject(vase->getObjectId(), 0, tilt, 0, false, true);
        tapKey(Qt::Key_Right);
        waitForEnd();
        EXPECT_NEAR(vase->getWorldMin().y(), level, 0.01);
    }
}

TEST_F(MovingObjects, WhatLiesFlatOnTheFloorCarriesNothing) {
    const ObjectPtr rug = putOnFloor(box({200, 1, 140}), {0, 0});
    const ObjectPtr sofa = putOnTop(box({80, 60, 50}), rug); // as older homes have it
    workSpace.rotateObject(rug->getObjectId(), 30, 0, 0, false, true);
    const Vector3 front = frontOf(sofa);
    const float level = floor()->getWorldMin().y();

    expectOneStep(MOVE, [&] { dragObject(sofa, {-130, 0, -90}); });
    EXPECT_EQ(sofa->getParent(), floor().get());
    EXPECT_THAT(centreOf(sofa), isAbout({-130, 30, -90}, 8));
    EXPECT_THAT(frontOf(sofa), isAbout(front, 0.01f));
    EXPECT_NEAR(sofa->getWorldMin().y(), level, 0.01);

    grab(sofa);
    carryTo({0, 0, 0});
    release();
    EXPECT_EQ(sofa->getParent(), floor().get());
    EXPECT_NEAR(sofa->getWorldMin().y(), level, 0.01);
}

TEST_F(MovingObjects, AMoveIsRefusedForTheReasonsOfADrop) {
    const ObjectPtr table = putOnFloor(box({60, 70, 60}), {80, -60}),
                    vase = putOnTop(box({10, 20, 10}), table);
    const ObjectPtr pendant = putUnderCeiling(box({30, 60, 30}), {-50, -60});
    pendant->setValidParents({E_VP_CEILING});
    lookFrom({0, 130, 145}, {0, 125, -150});
    expectNoChange([&] {
        grab(pendant);
        carryTo({90, 70, -45});
        release();
    });
    EXPECT_THAT(statusMessage().toStdString(), HasSubstr("Blicken Sie nach oben"));

    lookFrom({0, 700, 300}, {0, 0, 0});
    expectNoChange([&] {
        grab(pendant);
        carryTo({-50, 0, 60});
        release();
    });
    EXPECT_THAT(statusMessage().toStdString(), HasSubstr("Blicken Sie im Raum nach oben"));
    dragObject(pendant, {50, 240, 0});
    EXPECT_THAT(centreOf(pendant), isAbout({50, 240, 0}, 8));

    dragObject(vase, {-100, 70, 0});
    EXPECT_EQ(vase->getParent(), table.get());
    EXPECT_THAT(statusMessage().toStdString(), HasSubstr("Strg-Taste"));
}

TEST_F(MovingObjects, ARefusalGoesOnceTheObjectFollowsAgain) {
    const ObjectPtr pane = putAtWall(window(), {-120, -150}, 90);
    putAtWall(door(), {0, -150}, 0);
    lookAtNorthWall();
    expectOneStep(MOVE, [&] {
        grab(pane);
        glideTo(pixelOf({0, 150, -150}));
        EXPECT_THAT(statusMessage().toStdString(), HasSubstr("nicht überlagern"));
        glideTo(pixelOf({120, 150, -150}));
        EXPECT_EQ(statusMessage(), "");
        release();
    });
}

TEST_F(MovingObjects, ARefusedPlaceIsNamedAndPutsItBack) {
    const ObjectPtr chair = putOnFloor(box({50, 90, 50}), {-100, -60});
    chair->setValidParents({E_VP_GROUND});
    putAtWall(window(), {100, -150}, 80);
    lookAtNorthWall();

    const std::pair<Vector3, const char*> refusals[] = {
        {{0, 150, -150}, "nicht an der Wand"},
        {{0, ceiling()->getWorldMin().y(), -100}, "nicht an der Decke"},
        {{100, 140, -150}, "nicht auf einem Fenster oder einer Tür"}};
    for (const auto& refusal : refusals) {
        expectNoChange([&] {
            grab(chair);
            carryTo({-20, 0, -90});
            carryTo(refusal.first);
            release();
        });
        EXPECT_THAT(statusMessage().toStdString(), HasSubstr(refusal.second));
    }

    expectOneStep(MOVE, [&] {
        grab(chair);
        carryTo({0, 150, -150});
        carryTo({-20, 0, -90});
        release();
    });

    lookFrom({-20, 45, 140}, {-20, 45, -150});
    expectNoChange([&] { EXPECT_FALSE(press(pixelAt(chair))); });
    EXPECT_THAT(statusMessage().toStdString(), HasSubstr("Kameraperspektive"));
}

TEST_F(MovingObjects, OverTheOpenSkyItStaysAtItsLastGoodPlace) {
    const ObjectPtr chair = putOnFloor(box({50, 90, 50}), {-100, 0});
    chair->setValidParents({E_VP_GROUND});
    lookFrom({0, 350, 500}, {0, 250, 0});
    StateHandler::getInstance()->newStatusMessage({}, E_ST_INFO, 0);
    expectOneStep(MOVE, [&] {
        grab(chair);
        carryTo({60, 0, 30});
        pressKey(Qt::Key_Control);
        moveTo({320, 2});
        wait(50);
        releaseKey(Qt::Key_Control);
        release();
    });
    EXPECT_THAT(centreOf(chair), isAbout({60, 45, 30}));
    EXPECT_EQ(statusMessage(), "");
}

TEST_F(MovingObjects, ControlOnAnUprightFaceLeavesItWhereItStands) {
    const ObjectPtr cupboard = putOnFloor(box({100, 200, 50}), {0, -100});
    const ObjectPtr chair = putOnFloor(box({50, 90, 50}), {100, -60});
    lookAtNorthWall();
    expectOneStep(MOVE, [&] {
        grab(chair);
        carryTo({0, 100, -75});
        glideTo(pixelOf({0, 99, -75})); // without Control it slides on from there
        release();
    });
    EXPECT_EQ(chair->getParent(), floor().get());
    EXPECT_THAT(centreOf(chair), isAbout({0, 45, -50}));
}

TEST_F(MovingObjects, EachPressOfAltLeavesADeepCopyAsAStepOfItsOwn) {
    const ObjectPtr table = putOnFloor(box({60, 70, 60}), {-120, 0});
    putOnTop(box({10, 10, 10}), putOnTop(box({20, 5, 20}), table));
    table->setCatalogName("Tisch");
    table->addActionPoint(new MODEL::FreeActionPoint);
    table->addActionPoint(new MODEL::ReferenceActionPoint);
    const auto dragWithCopies = [&] {
        press(pixelOfPlan({-100, 20}));
        tapKey(Qt::Key_Alt);
        glideTo(pixelOfPlan({20, 20}));
        pressKey(Qt::Key_Alt);
        tapKey(Qt::Key_Shift); // no further copy
        releaseKey(Qt::Key_Alt);
        glideTo(pixelOfPlan({140, 20}));
    };

    const auto countObjects = [] {
        return BASE::BaseRegistry::getInstance()->getObjectsByRTTI(MODEL::Object::getRTTIst()).size();
    };
    const size_t numBefore = countObjects();
    expectNoChange([&] {
        dragWithCopies();
        escape();
        release();
    });
    EXPECT_EQ(countObjects(), numBefore) << "somebody still holds a copy";

    const std::string before = describe();
    dragWithCopies();
    release();
    const std::vector<ObjectPtr> tables = floor()->getObjects();
    ASSERT_EQ(tables.size(), 3U);
    EXPECT_THAT(centreOf(tables[1]), isAbout({-120, 35, 0}));
    EXPECT_THAT(centreOf(tables[2]), isAbout({0, 35, 0}));
    EXPECT_THAT(centreOf(tables[2]->getObjects().at(0)->getObjects().at(0)), isAbout({0, 80, 0}));
    EXPECT_EQ(tables[2]->getCatalogName(), "Tisch");
    EXPECT_EQ(tables[2]->getActionPoints().size(), 1U);
    EXPECT_TRUE(glows(table));
    EXPECT_FALSE(glows(tables[2]) || glows(tables[2]->getObjects().at(0)));

    const std::string after = describe();
    for (const QString& step : {MOVE, QString("Lade Objekt."), QString("Lade Objekt.")}) {
        EXPECT_EQ(undoManager.undoText(), step);
        undo();
    }
    EXPECT_EQ(describe(), before);
    while (undoManager.canRedo())
        redo();
    EXPECT_EQ(describe(), after);
}

TEST_F(MovingObjects, ADoorTakesItsOpeningAlongAlsoIntoAnotherWall) {
    const ObjectPtr entrance = putAtWall(door(), {0, -150}, 0);
    putAtWall(window(), {200, -70}, 90);
    lookIntoCorner();

    expectOneStep(MOVE, [&] { dragObject(entrance, centreOf(entrance) + Vector3(100, 0, 0)); });
    EXPECT_NEAR(centreOf(entrance).x(), 100, 5);

    expectNoChange([&] { click(pixelAt(entrance)); });
    expectNoChange([&] { dragObject(entrance, centreOf(entrance)); });
    expectNoChange([&] {
        grab(entrance);
        carryTo({200, 100, 50});
        escape();
        release();
    });
    for (const Vector3& unfit : {Vector3(200, 40, -60), Vector3(100, 0, -80)}) // into the window; the floor
        expectNoChange([&] {
            grab(entrance);
            carryTo(unfit);
            release();
        });

    expectOneStep(MOVE, [&] {
        grab(entrance);
        carryTo({200, 100, 50});
        release();
    });
    EXPECT_EQ(entrance->getParent(), wallAt({200, 0}).get());
    EXPECT_NEAR(centreOf(entrance).z(), 50, 5);
    ogre.save("east-wall");
}

TEST_F(MovingObjects, ADoorStaysOnTheFloorWhateverThePointerDoes) {
    const ObjectPtr entrance = putAtWall(door(), {0, -150}, 0), pane = putAtWall(window(), {-130, -150}, 80);
    const float height = centreOf(entrance).y();
    lookIntoCorner();
    dragObject(entrance, centreOf(entrance) + Vector3(60, 30, 0));
    EXPECT_NEAR(centreOf(entrance).x(), 60, 5);
    EXPECT_NEAR(centreOf(entrance).y(), height, 0.01);

    grab(entrance);
    carryTo({200, 180, 0});
    release();
    EXPECT_EQ(entrance->getParent(), wallAt({200, 0}).get());
    EXPECT_NEAR(centreOf(entrance).y(), height, 0.01);

    expectNoChange([&] { tapKey(Qt::Key_Up); });
    EXPECT_EQ(statusMessage(), "Fenster und Türen können nicht in diese Richtung bewegt werden.");
    expectOneStep(MOVE, [&] {
        tapKey(Qt::Key_Left);
        waitForEnd();
    });
    EXPECT_NEAR(centreOf(entrance).y(), height, 0.01);

    lookAtNorthWall();
    dragObject(pane, centreOf(pane) + Vector3(0, 30, 0));
    EXPECT_NEAR(centreOf(pane).y(), 170, 3);
}

TEST_F(MovingObjects, ACopyOfAWindowGetsAnOpeningWhereThereIsRoomForOne) {
    const ObjectPtr original = putAtWall(window(), {-100, -150}, 80);
    lookAtNorthWall();
    const std::string before = describe();
    grab(original);
    tapKey(Qt::Key_Alt);
    glideTo(pixelOf({60, 140, -150}));
    tapKey(Qt::Key_Alt); // overlaps the place where the window ends
    glideTo(pixelOf({100, 140, -150}));
    release();

    const auto windows = wallAt({0, -150})->getBreakthroughObjects();
    ASSERT_EQ(windows.size(), 2U);
    for (const auto& found : windows) {
        EXPECT_TRUE(found->isExactlyClass(MODEL::Window::getRTTIst()));
        EXPECT_EQ(found->getBreakthroughs().size(), 1U);
        EXPECT_NEAR(centreOf(found).x(), found == original ? 100 : -100, 5);
    }
    ogre.save("copied");
    undo();
    undo();
    EXPECT_EQ(describe(), before);
}

TEST_F(MovingObjects, HoldingWithTheSelectToolStartsADragButHoveringDoesNot) {
    const ObjectPtr chair = putOnFloor(box({50, 90, 50}), {0, 0});
    useTool(WorkSpace::E_IU_SELECT_OBJECT);
    expectNoChange([&] {
        grab(chair);
        const unsigned int token = workSpace.lock(false);
        release(); // the factory doesn't see this one
        workSpace.releaseLock(token, false);
        wait(760);
        glideTo(pixelOfPlan({60, 0}));
    });

    expectOneStep(MOVE, [&] {
        grab(chair);
        EXPECT_FALSE(moveTo(pixelOfPlan({5, 0})));
        wait(760);
        moveTo(pixelOfPlan({60, 0}));
        release();
    });
    EXPECT_THAT(centreOf(chair), isAbout({60, 45, 0}));
    EXPECT_EQ(workSpace.getInputUsageHint(), WorkSpace::E_IU_MOVE_OBJECT);
}

TEST_F(MovingObjects, KeysFollowTheCameraOnTheFloorAndTheWallOnAWall) {
    const ObjectPtr chair = putOnFloor(box({50, 90, 50}), {0, 0});
    const ObjectPtr picture = putAtWall(box({50, 40, 4}), {0, -150}, 120);
    const ObjectPtr pane = putAtWall(window(), {-100, -150}, 80);
    lookFrom({-180, 200, 0}, {0, 0, 0}); // along x

    const struct {
        ObjectPtr object;
        int key;
        Vector3 way;
    } steps[] = {{chair, Qt::Key_Up, {1, 0, 0}},       {chair, Qt::Key_Left, {0, 0, -1}},
                 {chair, Qt::Key_Asterisk, {0, 1, 0}}, {chair, Qt::Key_Right, {0, 0, 1}},
                 {chair, Qt::Key_Minus, {0, -1, 0}},   {picture, Qt::Key_Up, {0, 1, 0}},
                 {picture, Qt::Key_Left, {-1, 0, 0}},  {picture, Qt::Key_Plus, {0, 0, 1}},
                 {pane, Qt::Key_Down, {0, -1, 0}}};
    for (const auto& step : steps) {
        SCOPED_TRACE(step.key);
        workSpace.deselectAll();
        workSpace.select(step.object);
        const Vector3 start = centreOf(step.object);
        expectOneStep(MOVE, [&] {
            tapKey(step.key);
            waitForEnd();
        });
        EXPECT_THAT(centreOf(step.object) - start, isAbout(step.way * 2.5f, 0.05f));
    }

    expectNoChange([&] { tapKey(Qt::Key_Plus); });
    EXPECT_EQ(statusMessage(), "Fenster und Türen können nicht in diese Richtung bewegt werden.");
    workSpace.select(chair);
    EXPECT_FALSE(pressKey(Qt::Key_Up)) << "two are selected";
}

TEST_F(MovingObjects, ATapDuringASlowFrameMovesAsFarAsAnyOther) {
    const ObjectPtr chair = putOnFloor(box({50, 90, 50}), {-100, 0});
    workSpace.select(chair);
    expectOneStep(MOVE, [&] {
        const ulong time = Hand::now();
        pressKey(Qt::Key_Right);
        QThread::msleep(500);
        QCoreApplication::processEvents(); // the timers come first
        lateness = int(Hand::now() - time) - 100;
        releaseKey(Qt::Key_Right);
        waitForEnd();
    });
    EXPECT_LT(centreOf(chair).x() + 100, 2.5 + 10);
}

TEST_F(MovingObjects, HeldKeysGlideByTheClockAndEveryEndingStopsThem) {
    const ObjectPtr chair = putOnFloor(box({50, 90, 50}), {-150, 0});
    workSpace.select(chair);

    QElapsedTimer clock;
    expectOneStep(MOVE, [&] {
        tapKey(Qt::Key_Right); // the short pause doesn't end the step
        pressKey(Qt::Key_Shift);
        clock.start();
        holdKey(Qt::Key_Right, 400);
        const double way = centreOf(chair).x() + 150 - 2.5 - 5;
        EXPECT_THAT(way, testing::AllOf(testing::Gt(25), testing::Lt(0.1 * clock.elapsed() + 1)));
        releaseKey(Qt::Key_Shift);
        waitForEnd();
    });
    expectOneStep(MOVE, [&] {
        pressKey(Qt::Key_Up);
        wait(100);
        loseFocus();
    });
    expectNoChange([&] {
        pressKey(Qt::Key_Down);
        wait(100);
        escape();
        EXPECT_TRUE(releaseKey(Qt::Key_Down));
    });
}

} // namespace
} // namespace Brenlix::TESTS
