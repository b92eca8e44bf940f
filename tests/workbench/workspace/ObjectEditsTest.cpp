#include "globals/progress/StateHandler.h"
#include "model/Breakthrough.h"
#include "model/Ground.h"
#include "tests/support/Workbench.h"
#include "workbench/WorkSpaceLock.h"

#include <gmock/gmock.h>

using namespace Brenlix;
using namespace WORKBENCH;
using BASE::Vector2;
using BASE::Vector3;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr double FLOOR_LEVEL = 0.1, TOLERANCE = 0.02;

struct PanelEdits : testing::Test, TESTS::Workbench {
    PanelEdits() { buildRoom(); }
    void TearDown() override { EXPECT_FALSE(workSpace.isLocked()); }

    /// From here on the steps count.
    void begin() {
        workSpace.clearUndoStack(0);
        project().setDirty(false);
    }
    std::vector<std::string> undoAll() {
        std::vector<std::string> texts;
        for (; undoManager.canUndo(); undoManager.undo(0))
            texts.push_back(undoManager.undoText().toStdString());
        return texts;
    }
    void redoAll() {
        while (undoManager.canRedo())
            undoManager.redo(0);
    }
    WorkSpace::S_ObjectProperties of(const ObjectPtr& object) {
        return workSpace.getObjectProperties(object->getObjectId());
    }
    /// Of what is missing from the inner face of that wall.
    double holeArea(const Vector2& point, double wallLength) {
        return wallLength * construct().getRoomHeight() - innerFaceAt(point)->getArea();
    }
    static double bottomOf(const ObjectPtr& object) {
        Vector3 min, max;
        object->getGeometry()->getTransformedMinMax(object->getWorldMatrix(), min, max);
        return min.y() - FLOOR_LEVEL;
    }
    void expectShownInPlace(const ObjectPtr& object) {
        const Ogre::Vector3 shown = ogre.scene.getSceneNode(object->getObjectId())->_getDerivedPosition();
        EXPECT_LT((object->getWorldMatrix() * Vector3()).distance({shown.x, shown.y, shown.z}), TOLERANCE);
    }
};

} // namespace

TEST_F(PanelEdits, ChangesToOneObjectInARowAreOneStep) {
    const ObjectPtr table = putOnFloor(box({120, 70, 80}), {0, 0}),
                    chair = putOnFloor(box({40, 90, 40}), {120, 0});
    begin();
    EXPECT_TRUE(workSpace.scaleObject(table->getObjectId(), 1, 1.5, 1, true, true));
    for (const double angle : {10, 20, 30})
        EXPECT_TRUE(workSpace.rotateObject(table->getObjectId(), angle, 0, 0, true, false));
    workSpace.rotateObject(chair->getObjectId(), 45, 0, 0, true, false);
    workSpace.finishObjectChanges();
    workSpace.rotateObject(chair->getObjectId(), 90, 0, 0, false, true);
    EXPECT_TRUE(project().isDirty(false));

    EXPECT_THAT(undoAll(), ElementsAre("Objekt rotieren.", "Objekt rotieren.", "Objekt skalieren."));
    EXPECT_EQ(table->getRotation(), BASE::Rotation());
    EXPECT_NEAR(of(table).sizeY, 70, TOLERANCE);
    redoAll();
    EXPECT_EQ(of(table).firstRot, 30);
    EXPECT_NEAR(of(table).sizeY, 105, TOLERANCE);
    expectShownInPlace(table);
}

TEST_F(PanelEdits, TurnedAndResizedObjectsKeepTheirGap) {
    const ObjectPtr table = putOnFloor(box({120, 70, 80}), {0, 0}), vase = putOnTop(box({10, 30, 10}), table);
    const ObjectPtr cupboard = putOnFloor(box({100, 180, 40}), {-120, 0});
    workSpace.scaleObject(table->getObjectId(), 1, 2, 1, false, true);
    EXPECT_NEAR(bottomOf(table), 0, TOLERANCE);
    EXPECT_NEAR(bottomOf(vase), 140, TOLERANCE);
    workSpace.scaleObject(vase->getObjectId(), 2, 2, 2, false, true);
    EXPECT_NEAR(bottomOf(vase), 140, TOLERANCE);
    workSpace.rotateObject(cupboard->getObjectId(), 0, 90, 0, false, true);
    EXPECT_NEAR(bottomOf(cupboard), 0, TOLERANCE);
    workSpace.rotateObject(cupboard->getObjectId(), 0, 0, 0, false, true);
    EXPECT_NEAR(bottomOf(cupboard), 0, TOLERANCE);
}

TEST_F(PanelEdits, WhatCannotBeDoneChangesNothing) {
    const ObjectPtr table = putOnFloor(box({120, 70, 80}), {0, 0}),
                    opening = putAtWall(window(), {0, 150}, 90);
    const std::string id = table->getObjectId();
    const BASE::Matrix4x4 place = table->getWorldMatrix();
    begin();
    EXPECT_FALSE(workSpace.rotateObject(floor()->getObjectId(), 1, 0, 0, false, true));
    EXPECT_FALSE(workSpace.rotateObject(id, DOUBLE_NAN, 0, 0, false, true));
    EXPECT_FALSE(workSpace.scaleObject(id, 1, DOUBLE_INF, 1, false, true));
    EXPECT_FALSE(workSpace.setObjectDist(E_DT_PARENT, 10, false)); // nothing is selected
    workSpace.select(table);
    EXPECT_FALSE(workSpace.setObjectDist(E_DT_WEST, 10, false)); // not measured on the floor
    EXPECT_FALSE(workSpace.setObjectDist(E_DT_PARENT, DOUBLE_INF, false));
    {
        const WorkSpaceLock foreign = WorkSpaceLock::take(workSpace);
        EXPECT_FALSE(workSpace.rotateObject(id, 10, 0, 0, false, true));
        EXPECT_FALSE(workSpace.scaleObject(id, 2, 2, 2, false, true));
        workSpace.resetAllSelectedObjects();
        EXPECT_TRUE(workSpace.isLocked());
    }
    workSpace.deselectAll();
    workSpace.select(opening);
    EXPECT_FALSE(workSpace.setObjectDist(E_DT_PARENT, 10, false));
    EXPECT_FALSE(project().isDirty(false));
    EXPECT_THAT(undoAll(), IsEmpty());

    EXPECT_FALSE(workSpace.scaleObject(id, 1, 5, 1, true, true));
    EXPECT_THAT(StateHandler::getInstance()->getCurrentMessage().toStdString(),
                testing::HasSubstr("Maximale Objekthöhe"));
    EXPECT_EQ(table->getWorldMatrix(), place);
    EXPECT_THAT(undoAll(), IsEmpty());
}

TEST_F(PanelEdits, AWindowTakesItsOpeningAlongThroughOneMacro) {
    const ObjectPtr opening = putAtWall(window(), {0, 150}, 90);
    begin();
    workSpace.select(opening);
    for (const double west : {110, 120, 130})
        EXPECT_TRUE(workSpace.setObjectDist(E_DT_WEST, west, true));
    EXPECT_NEAR(of(opening).distWest, 130, TOLERANCE);
    for (const double factor : {1.2, 1.5})
        EXPECT_TRUE(workSpace.scaleObject(opening->getObjectId(), factor, 1, 1, true, true));
    const auto expectWindow = [&](double west, double width) {
        EXPECT_NEAR(of(opening).distWest, west, TOLERANCE);
        EXPECT_NEAR(holeArea({0, 150}, 400), width * 120, 5);
        EXPECT_NEAR((opening->getWorldMatrix() * Vector3()).z(), 150 + construct().getWallThickness() / 2,
                    TOLERANCE);
        EXPECT_EQ(static_cast<MODEL::Window&>(*opening).getBreakthroughs().size(), 1U);
        expectShownInPlace(opening);
    };
    expectWindow(105, 150);
    EXPECT_THAT(undoAll(), ElementsAre("Objekt bewegen."));
    expectWindow(150, 100);
    redoAll();
    expectWindow(105, 150);
}

TEST_F(PanelEdits, AnOpeningThatDoesNotFitComesBackAsItWas) {
    const ObjectPtr entrance = putAtWall(door(), {-100, 150}, 0);
    putAtWall(window(), {100, 150}, 90);
    const BASE::Matrix4x4 place = entrance->getWorldMatrix();
    const double holes = holeArea({0, 150}, 400);
    const size_t numBoards = room()->getGround()->getEndStrips().size();
    const auto expectAsItWas = [&] {
        EXPECT_EQ(entrance->getWorldMatrix(), place);
        EXPECT_NEAR(holeArea({0, 150}, 400), holes, 1);
        EXPECT_EQ(room()->getGround()->getEndStrips().size(), numBoards);
        EXPECT_FALSE(undoManager.canUndo());
        expectShownInPlace(entrance);
    };
    begin();
    workSpace.select(entrance);
    EXPECT_FALSE(workSpace.scaleObject(entrance->getObjectId(), 1, 2, 1, true, true)); // too tall
    expectAsItWas();

    const double intoTheWindow = of(entrance).distEast;
    EXPECT_TRUE(workSpace.scaleObject(entrance->getObjectId(), 0.9, 1, 1, true, true));
    EXPECT_FALSE(workSpace.setObjectDist(E_DT_WEST, intoTheWindow, true));
    expectAsItWas();
}

TEST_F(PanelEdits, AWindowThatGrowsBeyondItsWallIsPushedBackOnEveryWall) {
    for (const Vector2& point : {Vector2(140, -150), {200, 90}, {-140, 150}, {-200, -90}}) {
        const ObjectPtr opening = putAtWall(window(), point, 90);
        EXPECT_TRUE(workSpace.scaleObject(opening->getObjectId(), 1.6, 1, 1, false, true));
        EXPECT_NEAR(std::min(of(opening).distWest, of(opening).distEast), 0, 0.2);
        EXPECT_NEAR(of(opening).distSouth, 90, TOLERANCE);
    }
}

TEST_F(PanelEdits, NoDistanceLeadsOutOfTheRoom) {
    const ObjectPtr chair = putOnFloor(box({40, 90, 40}), {0, 0}),
                    picture = putAtWall(box({60, 40, 4}), {0, -150}, 100),
                    lamp = putOnTop(box({20, 40, 20}), putOnFloor(box({60, 70, 60}), {160, 110}));
    for (const ObjectPtr& object : {chair, picture, lamp})
        for (int direction = E_DT_NORTH; direction <= E_DT_PARENT; ++direction)
            for (const double distance : {-1000, 1000}) {
                workSpace.deselectAll();
                workSpace.select(object);
                workSpace.setObjectDist(E_DirectionType(direction), distance, false);
                const Vector3 min = object->getWorldMin(), max = object->getWorldMax();
                EXPECT_TRUE(min.x() > -200.1 && max.x() < 200.1 && min.z() > -150.1 && max.z() < 150.1 &&
                            min.y() > -0.1 && max.y() < construct().getRoomHeight() + 0.2)
                    << object->getObjectId() << ' ' << direction << ' ' << distance << ": " << min.x() << ' '
                    << min.y() << ' ' << min.z();
            }
}

TEST_F(PanelEdits, FurnitureStaysAtItsWalls) {
    const auto edgesOf = [](const ObjectPtr& object) {
        return std::vector{object->getWorldMin().x(), object->getWorldMin().z(), object->getWorldMax().x(),
                           object->getWorldMax().z()};
    };
    const auto isAt = [](double west, double north, double east, double south) {
        return testing::Pointwise(testing::FloatNear(float(TOLERANCE)),
                                  std::vector{float(west), float(north), float(east), float(south)});
    };
    const ObjectPtr wardrobe = putOnFloor(box({100, 200, 60}), {0, -120}),
                    corner = putOnFloor(box({100, 200, 60}), {150, 118}); // 2 from the wall
    corner->setRotation({E_AO_YXY, 0, 0, 180});
    const auto scale = [&](const ObjectPtr& object, double x, double z) {
        EXPECT_TRUE(workSpace.scaleObject(object->getObjectId(), x, 1, z, false, true));
    };
    const auto turn = [&](double angle) {
        EXPECT_TRUE(workSpace.rotateObject(wardrobe->getObjectId(), 0, 0, angle, false, true));
    };
    scale(wardrobe, 1, 0.75);
    EXPECT_THAT(edgesOf(wardrobe), isAt(-50, -150, 50, -105));
    scale(wardrobe, 0.5, 1);
    EXPECT_THAT(edgesOf(wardrobe), isAt(-25, -150, 25, -90)) << "away from any corner the middle stays";
    scale(corner, 0.5, 0.75);
    EXPECT_THAT(edgesOf(corner), isAt(150, 103, 200, 148));

    scale(wardrobe, 1, 1);
    turn(90);
    EXPECT_THAT(edgesOf(wardrobe), isAt(-30, -150, 30, -50));
    turn(0);
    EXPECT_THAT(edgesOf(wardrobe), isAt(-50, -150, 50, -90));

    // Within one edit it returns to where it stood, also from a place where it touches nothing.
    workSpace.select(wardrobe);
    wardrobe->setTranslation(wardrobe->getTranslation() + BASE::Translation(0, 0, 15));
    for (const double angle : {90, 45, 0})
        workSpace.rotateObject(wardrobe->getObjectId(), 0, 0, angle, true, false);
    EXPECT_THAT(edgesOf(wardrobe), isAt(-50, -135, 50, -75));
    workSpace.finishObjectChanges();

    const ObjectPtr opening = putAtWall(window(), {-130, 150}, 90);
    const std::vector<float> before = edgesOf(opening);
    for (const double factor : {1.6, 1.0})
        EXPECT_TRUE(workSpace.scaleObject(opening->getObjectId(), factor, 1, 1, true, true));
    EXPECT_THAT(edgesOf(opening), testing::Pointwise(testing::FloatNear(float(TOLERANCE)), before));
}

TEST_F(PanelEdits, ThingsOnStretchedFurnitureAreTurnedAsTheyAre) {
    const ObjectPtr board = putOnFloor(box({100, 70, 50}), {0, 0}), book = putOnTop(box({40, 10, 20}), board);
    workSpace.scaleObject(board->getObjectId(), 2, 1, 1, false, true);
    workSpace.rotateObject(book->getObjectId(), 0, 0, 90, false, true);
    EXPECT_NEAR(of(book).objectSizeWestEast, 20, TOLERANCE);
    EXPECT_NEAR(of(book).objectSizeSouthNorth, 40, TOLERANCE);

    workSpace.rotateObject(book->getObjectId(), 0, 0, 30, false, true);
    const Ogre::Affine3& shown = ogre.scene.getSceneNode(book->getObjectId())->_getFullTransform();
    const Ogre::Vector3 corner = shown * Ogre::Vector3(20, 5, 10);
    EXPECT_LT((book->getWorldMatrix() * Vector3(20, 5, 10)).distance({corner.x, corner.y, corner.z}),
              TOLERANCE);
}

TEST_F(PanelEdits, WhereItHasNoRoomItIsNeitherTurnedNorResized) {
    const ObjectPtr bench = putOnFloor(box({350, 45, 40}), {0, 0});
    const BASE::Matrix4x4 place = bench->getWorldMatrix();
    EXPECT_FALSE(workSpace.rotateObject(bench->getObjectId(), 90, 0, 0, false, true));
    EXPECT_THAT(StateHandler::getInstance()->getCurrentMessage().toStdString(),
                testing::HasSubstr("kein Platz"));
    EXPECT_FALSE(workSpace.scaleObject(bench->getObjectId(), 1.2, 1, 1, false, true));
    EXPECT_EQ(bench->getWorldMatrix(), place);

    workSpace.setCheckCollisionsState(false);
    workSpace.scaleObject(bench->getObjectId(), 2, 1, 1, false, true);
    workSpace.setCheckCollisionsState(true);
    EXPECT_TRUE(workSpace.scaleObject(bench->getObjectId(), 1.8, 1, 1, false, true));
    EXPECT_NEAR(bench->getScaling().xScale(), 1.8, TOLERANCE) << "still too long";
}

TEST_F(PanelEdits, ResettingIsOneStepAndPutsFurnitureDown) {
    const ObjectPtr chair = putOnFloor(box({40, 90, 40}), {0, 0}),
                    opening = putAtWall(window(), {0, 150}, 90);
    workSpace.scaleObject(chair->getObjectId(), 2, 1, 2, true, true);
    workSpace.rotateObject(chair->getObjectId(), 30, 0, 0, true, false);
    EXPECT_TRUE(workSpace.setObjectDist(E_DT_PARENT, 50, false));
    workSpace.scaleObject(opening->getObjectId(), 1.5, 1, 1, false, true);
    begin();

    workSpace.resetAllSelectedObjects();
    EXPECT_EQ(chair->getScaling(), BASE::Scaling());
    EXPECT_EQ(chair->getRotation(), BASE::Rotation());
    EXPECT_NEAR(bottomOf(chair), 0, TOLERANCE);
    expectShownInPlace(chair);
    EXPECT_NEAR(holeArea({0, 150}, 400), 100 * 120, 5);

    EXPECT_THAT(undoAll(), ElementsAre("Ausgewählte Objekte zurücksetzen"));
    EXPECT_NEAR(bottomOf(chair), 50, TOLERANCE);
    EXPECT_NEAR(holeArea({0, 150}, 400), 150 * 120, 5);
}

TEST_F(PanelEdits, ResettingLeavesALampHangingFromTheCeiling) {
    const float level = ceiling()->getWorldMin().y();
    const ObjectPtr lamp = putUnderCeiling(box({30, 60, 30}), {50, 0});
    const auto expectHanging = [&] {
        EXPECT_NEAR(lamp->getWorldMax().y(), level, TOLERANCE);
        EXPECT_NEAR((lamp->getWorldMatrix() * Vector3(0, 1, 0)).y(), level - 29, TOLERANCE);
    };
    expectHanging();
    workSpace.select(lamp);
    workSpace.rotateObject(lamp->getObjectId(), 0, 180, 40, false, true);
    workSpace.resetAllSelectedObjects();
    expectHanging();
}

TEST_F(PanelEdits, AResizedDoorStaysOnTheFloor) {
    const ObjectPtr entrance = putAtWall(door(), {0, 150}, 0), pane = putAtWall(window(), {-130, 150}, 90);
    for (const double factor : {0.7, 1.2}) {
        ASSERT_TRUE(workSpace.scaleObject(entrance->getObjectId(), factor, factor, 1, false, true));
        EXPECT_NEAR(bottomOf(entrance), 0, TOLERANCE);
        EXPECT_EQ(room()->getGround()->getEndStrips().size(), 5U) << "the skirting runs through below it";
    }
    workSpace.select(entrance);
    workSpace.resetAllSelectedObjects();
    EXPECT_NEAR(bottomOf(entrance), 0, TOLERANCE);

    ASSERT_TRUE(workSpace.scaleObject(pane->getObjectId(), 1, 0.5, 1, false, true));
    EXPECT_NEAR(bottomOf(pane), 120, TOLERANCE);
}

TEST_F(PanelEdits, DeletingTheSelectionIsOneStepAndClosesWalls) {
    const ObjectPtr entrance = putAtWall(door(), {0, 150}, 0), table = putOnFloor(box({120, 70, 80}), {0, 0});
    const ObjectPtr vase = putOnTop(box({10, 30, 10}), table), homeless = box({10, 10, 10});
    begin();
    workSpace.deleteAllSelectedObjects();
    for (const ObjectPtr& object : {homeless, entrance, table, vase})
        workSpace.select(object);
    workSpace.deleteAllSelectedObjects();

    EXPECT_THAT(workSpace.getAllSelectedIds(), ElementsAre(homeless->getObjectId()));
    EXPECT_THAT(floor()->getObjects(), IsEmpty());
    EXPECT_NEAR(holeArea({0, 150}, 400), 0, 5);
    EXPECT_THAT(undoAll(), ElementsAre("Ausgewählte Objekte löschen"));
    EXPECT_NEAR(holeArea({0, 150}, 400), 90 * 200, 20);
    expectShownInPlace(vase);

    workSpace.clearUndoStack(0);
    workSpace.select(vase);
    workSpace.deleteObject(table->getObjectId());
    workSpace.deleteObject(entrance->getObjectId());
    EXPECT_FALSE(workSpace.isSelected(vase));
    EXPECT_THAT(floor()->getObjects(), IsEmpty());
    EXPECT_NEAR(holeArea({0, 150}, 400), 0, 5);
    EXPECT_THAT(undoAll(), IsEmpty());
}
