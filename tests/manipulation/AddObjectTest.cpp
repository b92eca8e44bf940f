#include "globals/files/TextureFiles.h"
#include "manipulation/objects/copyOf.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/HeldBackError.h"
#include "rozozodozeri/ModelHandler.h"
#include "tests/conversion/Files3ds.h"
#include "tests/conversion/FilesKmz.h"
#include "tests/manipulation/AddingObjects.h"
#include "tests/rozozodozeri/ScriptedServer.h"

#include <QDir>
#include <QSignalSpy>
#include <QTest>
#include <gmock/gmock.h>

namespace Brenlix {
namespace {

using namespace TESTS::ARTICLES;
using TESTS::AddingObjects;

using BASE::Vector3;
using ROZOZODOZERI::HeldBackError;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

const Vector3 ON_FLOOR(0, 0, -85), ON_WALL(0, 140, -150), ON_CEILING(0, 270, -115);

QUrl write(const QString& path, const QByteArray& content) {
    QDir().mkpath(QFileInfo(path).path());
    QFile file(path);
    EXPECT_TRUE(file.open(QIODevice::WriteOnly) && file.write(content) == content.size());
    return QUrl::fromLocalFile(QFileInfo(path).absoluteFilePath());
}

/// A crate, 60 wide and 40 deep, with a picture of one colour on it.
QUrl writeCrate(const QString& folder, float height, const QColor& colour) {
    using namespace TESTS::FILES_3DS;
    Mesh mesh = box("crate", {0, 0, 0}, {60, 40, height});
    mesh.texels.resize(mesh.points.size());
    mesh.wear("wood", {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11});
    const QUrl url =
        write(folder + "/Kiste v1.2.3DS",
              file(material("wood", {255, 255, 255}, diffuseMap("C:\\WOOD.PNG")) + mesh.bytes()));
    QImage image(4, 4, QImage::Format_RGB32);
    image.fill(colour);
    image.save(folder + "/wood.png");
    return url;
}

QString writeTetrahedron(const QString& name) {
    TESTS::FILES_KMZ::Document document;
    document.asset = "<unit meter='0.2'/>";
    return TESTS::FILES_KMZ::writeKmz(name, document.xml());
}

TEST_F(AddingObjects, EveryKindComesToRestOnItsSurfaceInOneUndoStep) {
    const ObjectPtr table = add(modelUrl(TABLE), ON_FLOOR);
    EXPECT_EQ(table->getParent(), floor().get());
    EXPECT_NEAR(table->getWorldMin().y(), floorLevel(), 0.01);
    EXPECT_NEAR(centreOf(table).z(), ON_FLOOR.z(), 3);
    EXPECT_EQ(table->getCatalogId(), "1003");
    EXPECT_TRUE(isDirty());

    const float top = table->getWorldMax().y();
    const ObjectPtr lamp = add(modelUrl(TABLE_LAMP), {20, top, ON_FLOOR.z()});
    EXPECT_EQ(lamp->getParent(), table.get());
    EXPECT_NEAR(lamp->getWorldMin().y(), top, 0.01);

    const ObjectPtr picture = add(modelUrl(PICTURE), {-100, 140, -150});
    EXPECT_NEAR(picture->getWorldMin().z(), -150, 0.01);
    expectUprightFacing(picture, {0, 0, 1});

    const ObjectPtr pendant = add(modelUrl(PENDANT), ON_CEILING);
    EXPECT_NEAR(pendant->getWorldMax().y(), ON_CEILING.y(), 0.2);
    EXPECT_NEAR(turned(pendant, {0, 1, 0}).y(), 1, 0.001);
    ogre.save("dropped-objects");

    for (const size_t left : {3, 2, 1, 0}) {
        EXPECT_EQ(undoManager.undoText(), "Lade Objekt.");
        undo();
        EXPECT_EQ(objects().size(), left);
    }
    while (undoManager.canRedo())
        redo();
    EXPECT_EQ(objects().size(), 4U);
}

TEST_F(AddingObjects, AtEveryWallThingsFaceTheRoom) {
    for (const Vector3& wall :
         {Vector3(0, 0, -150), Vector3(200, 0, 0), Vector3(0, 0, 150), Vector3(-200, 0, 0)}) {
        SCOPED_TRACE(testing::Message() << wall.x() << ", " << wall.z());
        const Vector3 inwards = wall.normalized() * -1;
        lookFrom(wall + inwards * 280 + Vector3(0, 140, 0), wall + Vector3(0, 100, 0));

        const ObjectPtr sofa = add(modelUrl(SOFA), wall + inwards * 20);
        expectUprightFacing(sofa, inwards);
        EXPECT_NEAR((centreOf(sofa) - wall) * inwards, sofa->getGeometry()->getMax().z(), 0.5);
        expectUprightFacing(add(modelUrl(PICTURE), wall + Vector3(0, 160, 0)), inwards);
        undo();
        undo();
        expectUprightFacing(add(modelUrl(DOOR), wall + Vector3(0, 60, 0)), inwards);
        undo();
    }
}

TEST_F(AddingObjects, TheTopOfTheNearWallIsNoObstacle) {
    lookFrom({0, 900, 400}, {0, 0, 0});
    EXPECT_EQ(add(modelUrl(TABLE), {0, 270, 155})->getParent(), floor().get());
}

TEST_F(AddingObjects, OnRugsAndUnderTheCeilingThingsStandOnTheFloor) {
    lookFrom({0, 800, 0}, {0, 0, -1});
    add(modelUrl(RUG), {0, 0, 50});
    putAtWall(catalogObject(WALL_UNIT), {0, -150}, 145);
    for (const Vector3& point : {Vector3(0, 0, 50), Vector3(0, 220, -135)}) {
        const ObjectPtr unit = add(modelUrl(BASE_UNIT), point);
        EXPECT_EQ(unit->getParent(), floor().get());
        EXPECT_NEAR(unit->getWorldMin().y(), floorLevel(), 0.01);
        EXPECT_NEAR(centreOf(unit).x(), 0, 5);
    }
    ogre.save("kitchen");
}

TEST_F(AddingObjects, AnUprightFaceMeansTheTopOrTheFloorInFront) {
    const ObjectPtr wardrobe = putOnFloor(catalogObject(WARDROBE), {-110, -120});
    const ObjectPtr sideboard = putOnFloor(catalogObject(SIDEBOARD), {60, -120});
    const struct {
        int article;
        ObjectPtr pointedAt;
        float height;
        bool standsOnTop;
    } cases[] = {{PLANT, wardrobe, 110, false},      {ARMCHAIR, wardrobe, 60, false},
                 {TELEVISION, sideboard, 40, true},  {TABLE_LAMP, sideboard, 74, true},
                 {TELEVISION, sideboard, 77, true},  {PLANT, sideboard, 40, false},
                 {TABLE_LAMP, wardrobe, 130, false}, {RUG, sideboard, 77, false}};
    for (const auto& [article, piece, height, standsOnTop] : cases) {
        SCOPED_TRACE(testing::Message() << article << " at " << height);
        const float top = piece->getWorldMax().y(), front = piece->getWorldMax().z();
        const ObjectPtr thing = add(modelUrl(article), {centreOf(piece).x(), height, front});
        const BASE::BaseObject* const below = standsOnTop ? piece.get() : nullptr;
        EXPECT_EQ(thing->getParent(), below ? below : floor().get());
        EXPECT_NEAR(thing->getWorldMin().y(), standsOnTop ? top : floorLevel(), 0.1);
        EXPECT_NEAR(centreOf(thing).x(), centreOf(piece).x(), 12);
        if (standsOnTop) {
            EXPECT_LT(thing->getWorldMax().z(), front + 0.1);
        } else if (article != RUG) {
            EXPECT_NEAR(thing->getWorldMin().z(), front, 0.1);
        }
        undo();
    }
    ogre.save("upright-faces");
}

TEST_F(AddingObjects, BelowWhatHangsItStandsOnTheFurnitureThereOrInFrontOfIt) {
    const ObjectPtr worktop = putOnFloor(catalogObject(BASE_UNIT), {-120, -120});
    putOnFloor(catalogObject(BASE_UNIT), {-60, -120});
    const ObjectPtr wallUnit = putAtWall(catalogObject(WALL_UNIT), {-120, -150}, 145);
    const ObjectPtr sofa = putOnFloor(catalogObject(SOFA), {90, -105});
    const ObjectPtr picture = putAtWall(catalogObject(PICTURE), {90, -150}, 120);
    const ObjectPtr table = putOnFloor(catalogObject(TABLE), {-100, 80});
    const ObjectPtr pendant = putUnderCeiling(catalogObject(PENDANT), {-100, 80});

    const Vector3 above(0, 800, 1), inside(0, 165, 140);
    const struct {
        Vector3 eye;
        int article;
        ObjectPtr pointedAt, below;
        bool isCarried;
    } cases[] = {{above, PLANT, wallUnit, worktop, false},    {above, BASE_UNIT, wallUnit, worktop, false},
                 {above, WARDROBE, wallUnit, worktop, false}, {inside, TABLE_LAMP, wallUnit, worktop, true},
                 {inside, PLANT, picture, sofa, false},       {above, TABLE_LAMP, pendant, table, true}};
    for (const auto& [eye, article, pointedAt, below, isCarried] : cases) {
        SCOPED_TRACE(testing::Message() << article << " at " << pointedAt->getName());
        lookFrom(eye, centreOf(pointedAt));
        const float top = below->getWorldMax().y(), front = below->getWorldMax().z();
        const ObjectPtr thing = add(modelUrl(article), centreOf(pointedAt));
        ogre.save(QString("below-%1-%2").arg(article).arg(pointedAt->getCatalogId().c_str()));
        if (isCarried) {
            EXPECT_EQ(thing->getParent(), below.get());
            EXPECT_NEAR(thing->getWorldMin().y(), top, 0.1);
        } else {
            EXPECT_EQ(thing->getParent(), floor().get());
            const bool isBeside = thing->getWorldMax().x() < below->getWorldMin().x() + 0.1f ||
                                  thing->getWorldMin().x() > below->getWorldMax().x() - 0.1f;
            EXPECT_TRUE(isBeside || thing->getWorldMin().z() > front - 0.1f);
        }
        undo();
    }
}

TEST_F(AddingObjects, ASofaCarriesALampButNoTable) {
    const ObjectPtr sofa = putOnFloor(catalogObject(SOFA), {0, -100});
    lookFrom({0, 260, 140}, centreOf(sofa));
    const float back = sofa->getWorldMin().z(), front = sofa->getWorldMax().z();
    for (const Vector3& point : {Vector3(0, 75, back + 15), Vector3(0, 45, front - 35)})
        EXPECT_EQ(add(modelUrl(DINING_TABLE), point)->getParent(), floor().get());
    undo();
    undo();
    EXPECT_EQ(add(modelUrl(TABLE_LAMP), {0, 45, front - 35})->getParent(), sofa.get());
    ogre.save("on-the-sofa");
}

TEST_F(AddingObjects, AtAWallCupboardsStandBesideOthersInARow) {
    lookFrom({0, 900, 1}, {0, 0, 0});
    for (const float wall : {-1.0f, 1.0f}) {
        const ObjectPtr unit = add(modelUrl(BASE_UNIT), {-60, 0, wall * 125});
        const float left = unit->getWorldMin().x(), right = unit->getWorldMax().x();
        const struct {
            int article;
            float x, left;
        } cases[] = {{SINK, right + 36, right},          {SINK, right + 10, right},
                     {FRIDGE, right + 5, right},         {WARDROBE, right + 60, right},
                     {BASE_UNIT, right - 10, right},     {COOKER, right - 25, right},
                     {BASE_UNIT, left + 10, left - 60},  {SOFA, right + 80, right},
                     {BASE_UNIT, right + 70, right + 40}};
        for (const auto& [article, x, side] : cases) {
            SCOPED_TRACE(testing::Message() << article << " at " << x << " by the wall " << wall);
            const ObjectPtr thing = add(modelUrl(article), {x, 0, wall * 125});
            EXPECT_EQ(thing->getParent(), floor().get());
            expectUprightFacing(thing, {0, 0, -wall});
            EXPECT_NEAR(thing->getWorldMin().x(), side, 1.5);
            EXPECT_NEAR(wall < 0 ? thing->getWorldMin().z() : thing->getWorldMax().z(), wall * 150, 0.5);
            undo();
        }
        undo();
    }

    putOnFloor(catalogObject(DINING_TABLE), {0, -70}); // a chair has room behind it
    const ObjectPtr chair = add(modelUrl(CHAIR), {0, 0, -135});
    expectUprightFacing(chair, {0, 0, 1});
    EXPECT_NEAR(centreOf(chair).x(), 0, 2) << "it has left the table";
}

TEST_F(AddingObjects, ARowEndsAtTheWallAlsoInCornersAndForWidePieces) {
    lookFrom({0, 900, 1}, {0, 0, 0});
    const ObjectPtr atSide = add(modelUrl(BASE_UNIT), {175, 0, -100}); // 20 from the corner
    const ObjectPtr sink = add(modelUrl(SINK), {110, 0, -130});
    expectUprightFacing(sink, {0, 0, 1});
    EXPECT_NEAR(sink->getWorldMax().x(), atSide->getWorldMin().x(), 0.5);
    EXPECT_NEAR(sink->getWorldMin().z(), -150, 0.5);
    undo();
    undo();

    add(modelUrl(BASE_UNIT), {-150, 0, -130});
    const ObjectPtr last = add(modelUrl(BASE_UNIT), {-90, 0, -130});
    putAtWall(catalogObject(PICTURE), {0, -150}, 120);
    EXPECT_NEAR(add(modelUrl(SIDEBOARD), {-20, 0, -130})->getWorldMin().x(), last->getWorldMax().x(), 0.5);
    undo();
    const ObjectPtr tall = add(modelUrl(WARDROBE), {-20, 0, -130});
    EXPECT_NEAR(tall->getWorldMin().x(), last->getWorldMax().x(), 0.5) << "though a picture hangs there";
}

TEST_F(AddingObjects, ThingsStandOnTheHobAndOnATablecloth) {
    const ObjectPtr cooker = putOnFloor(catalogObject(COOKER), {-100, -120});
    const ObjectPtr table = putOnFloor(catalogObject(DINING_TABLE), {80, -100});
    const ObjectPtr cloth = putOnTop(box({120, .2f, 60}), table);
    for (const Vector3& eye : {Vector3(0, 900, 1), Vector3(0, 165, 140)}) {
        lookFrom(eye, {0, 80, -110});
        for (const ObjectPtr& carrier : {cooker, cloth})
            for (const Vector3& way : {Vector3(0, 0, 0), Vector3(-8, 0, 15), Vector3(20, 0, -3)}) {
                const Vector3 place = centreOf(carrier) + way;
                const ObjectPtr lamp =
                    add(modelUrl(TABLE_LAMP), {place.x(), carrier->getWorldMax().y(), place.z()});
                EXPECT_EQ(lamp->getParent(), carrier.get());
                undo();
            }
    }
}

TEST_F(AddingObjects, ANarrowRoomTakesLongThingsAlongItsWalls) {
    workSpace.clear(true, 0);
    buildRoom({{-78.5f, -135.5f}, {78.5f, -135.5f}, {78.5f, 135.5f}, {-78.5f, 135.5f}});
    lookFrom({0, 160, 125}, {0, 0, -60});
    for (const Vector3& point : {Vector3(-40, 0, -40), Vector3(40, 0, -40), Vector3(0, 0, -135)}) {
        const ObjectPtr bath = add(modelUrl(BATH), point);
        const float side = point.x() < 0 ? -1 : 1;
        EXPECT_LT(std::abs(bath->getWorldMax().z() + bath->getWorldMin().z()) / 2, 51) << "within the walls";
        if (point.x() != 0) expectUprightFacing(bath, {-side, 0, 0});
        undo();
    }

    // A rug may lie there before it is made smaller.
    const ObjectPtr rug = add(modelUrl(RUG), {0, 0, 0});
    EXPECT_GT(rug->getWorldMax().x(), 80);
    EXPECT_TRUE(statusMessage().contains("verkleinern")) << statusMessage().toStdString();
    ASSERT_TRUE(workSpace.scaleObject(rug->getObjectId(), 0.6, 1, 0.6, false, true));
    EXPECT_LT(rug->getWorldMax().x(), 78.6);
    EXPECT_GT(rug->getWorldMin().x(), -78.6);
}

TEST_F(AddingObjects, TheSkirtingMeansTheFloorOrTheWall) {
    const Vector3 onSkirting(0, 3, -150);
    const ObjectPtr sofa = add(modelUrl(SOFA), onSkirting);
    EXPECT_EQ(sofa->getParent(), floor().get());
    EXPECT_NEAR(sofa->getWorldMin().z(), -150, 0.1);
    undo();
    const ObjectPtr entrance = add(modelUrl(DOOR), onSkirting);
    EXPECT_EQ(entrance->getParent(), innerFaceAt({0, -150})->getParent());
    EXPECT_NEAR(entrance->getWorldMin().y(), floorLevel(), 0.5);
    undo();
    EXPECT_EQ(add(modelUrl(PICTURE), onSkirting)->getParent(), innerFaceAt({0, -150}).get());
}

TEST_F(AddingObjects, TheWallsOnItsWayInLeaveNoTurn) {
    lookFrom({0, 400, 500}, {0, 0, 0});
    ASSERT_TRUE(hover(modelUrl(SOFA), {0, 0, 140}));
    ASSERT_TRUE(dragTo(pixelOf({180, 0, 20})));
    ASSERT_TRUE(dragTo(pixelOf({30, 0, -20})) && dropAt(pixelOf({30, 0, -20})));
    ASSERT_EQ(objects().size(), 1U);
    expectUprightFacing(objects().front(), {0, 0, 1});
}

TEST_F(AddingObjects, DoorsAndWindowsBringTheirOpening) {
    const SmartPtr<MODEL::Plane> face = innerFaceAt({0, -150});
    const ObjectPtr entrance = add(modelUrl(DOOR), {-90, 170, -150});
    EXPECT_TRUE(entrance->isExactlyClass(MODEL::Door::getRTTIst()));
    EXPECT_EQ(entrance->getParent(), face->getParent());
    EXPECT_NEAR(entrance->getWorldMin().y(), floorLevel(), 0.5);
    EXPECT_NEAR(centreOf(entrance).x(), -90, 2);
    EXPECT_EQ(face->getEndStrips().size(), 2U);

    const ObjectPtr pane = add(modelUrl(WINDOW), {90, 150, -150});
    ASSERT_TRUE(pane->isExactlyClass(MODEL::Window::getRTTIst()));
    EXPECT_EQ(static_cast<MODEL::Window&>(*pane).getBreakthroughs().size(), 1U);
    EXPECT_NEAR(centreOf(pane).y(), 150, 2);
    EXPECT_LT(centreOf(pane).z(), -150);
    ogre.save("dropped-openings");

    undo();
    EXPECT_EQ(undoManager.undoText(), "Lade Objekt.");
    undo();
    EXPECT_THAT(objects(), IsEmpty());
    EXPECT_EQ(face->getEndStrips().size(), 1U);
    redo();
    EXPECT_EQ(face->getEndStrips().size(), 2U);
}

TEST_F(AddingObjects, AnOpeningThatDoesNotFitIsRefusedAndEarlierOnesStay) {
    ASSERT_TRUE(hover(modelUrl(WINDOW), ON_WALL));
    markPlace(ON_WALL);
    dragTo(pixelOf(ON_WALL + Vector3(30, 0, 0)));
    dropAt(pixelOf(ON_WALL + Vector3(30, 0, 0)));
    EXPECT_EQ(objects().size(), 1U);
    EXPECT_TRUE(isDirty());
    EXPECT_NE(statusMessage(), "Erzeuge Wanddurchbruch.");
    undo();
    EXPECT_FALSE(undoManager.canUndo());
}

TEST_F(AddingObjects, DoorsAndWindowsKeepToWhereBothFacesOfTheirWallHaveRoom) {
    workSpace.clear(true, 0);
    buildRoom({{-250, -200}, {250, -200}, {250, 40}, {0, 40}, {0, 200}, {-250, 200}});
    lookFrom({60, 140, -190}, {60, 120, 40});
    // The outer face ends earlier, by the wall's thickness.
    const ObjectPtr pane = add(modelUrl(WINDOW), {50, 150, 40});
    EXPECT_NEAR(pane->getWorldMin().x(), construct().getWallThickness(), 0.1);

    EXPECT_FALSE(drop(modelUrl(DOOR), {130, 100, 40}));
    EXPECT_THAT(statusMessage().toStdString(), HasSubstr("nicht überlagern"));
}

TEST_F(AddingObjects, FromAboveAWallIsPointedAtByItsTop) {
    const ObjectPtr table = putOnFloor(catalogObject(TABLE), {0, 0});
    const auto reason = [this](int id, const Vector3& point) {
        EXPECT_FALSE(drop(modelUrl(id), point)) << id;
        return statusMessage().toStdString();
    };
    for (const bool isStraight : {true, false}) {
        isStraight ? lookFromAbove() : lookFrom({0, 900, 400}, {0, 0, 0});
        const Vector3 top(0, 270, isStraight ? -160 : 160);
        const ObjectPtr entrance = add(modelUrl(DOOR), top + Vector3(-100, 0, 0));
        EXPECT_EQ(entrance->getParent(), wallAt({0, top.z()}).get());
        EXPECT_NEAR(entrance->getWorldMin().y(), floorLevel(), 0.5);
        EXPECT_NEAR(centreOf(entrance).x(), -100, 5);
        for (const int id : {WALL_UNIT, HOOD}) {
            EXPECT_NEAR(add(modelUrl(id), top + Vector3(130, 0, 0))->getWorldMin().y(), 145, 0.5) << id;
            undo();
        }
        for (const auto& [id, x, height] :
             {std::tuple(WINDOW, 20, 150), {PICTURE, 130, 150}, {WASHBASIN, 20, 85}})
            EXPECT_NEAR(centreOf(add(modelUrl(id), top + Vector3(float(x), 0, 0))).y(), height, 0.5) << id;
        for (const int id : {WALL_UNIT, HOOD, MIRROR, PICTURE})
            EXPECT_THAT(reason(id, top + Vector3(20, 0, 0)), HasSubstr("auf einem Fenster")) << id;

        for (const Vector3& point : {Vector3(100, 0, 0), Vector3(0, 0, 250), Vector3(0, 40, 0)}) {
            EXPECT_THAT(reason(WINDOW, point), HasSubstr("oben auf eine Wand"));
            EXPECT_THAT(reason(PENDANT, point), HasSubstr("nach oben"));
        }
    }
    ogre.save("from-above");
}

TEST_F(AddingObjects, WhatIsLargerThanItsPlaceIsRefusedForThat) {
    workSpace.clear(true, 0);
    construct().setRoomHeight(180);
    buildRoom({{-250, -200}, {250, -200}, {250, 0}, {100, 0}, {100, 40}, {-250, 40}});
    lookFrom({-240, 130, -100}, {100, 90, 0});
    const std::pair<int, Vector3> cases[] = {
        {WARDROBE, {60, 0, -60}}, {DOOR, {180, 100, 0}}, {PICTURE, {100, 120, 20}}};
    for (const auto& [id, point] : cases) {
        EXPECT_FALSE(drop(modelUrl(id), point)) << id;
        EXPECT_THAT(statusMessage().toStdString(), HasSubstr("zu groß")) << id;
    }
    const QSignalSpy withdrawn(StateHandler::getInstance(), &StateHandler::messageWithdrawn);
    add(modelUrl(PICTURE), {180, 120, 0});
    ASSERT_EQ(withdrawn.size(), 1) << "the refusal still shows";
    EXPECT_THAT(withdrawn.front().front().toString().toStdString(), HasSubstr("zu groß"));

    workSpace.setCheckCollisionsState(false);
    EXPECT_FALSE(drop(modelUrl(DOOR), {180, 100, 0}));
    const ObjectPtr wardrobe = add(modelUrl(WARDROBE), {60, 0, -60});
    workSpace.setCheckCollisionsState(true);
    ASSERT_GT(wardrobe->getWorldMax().y(), floorLevel() + 180 / 0.9f) << "one step is not enough";
    workSpace.deselectAll();
    workSpace.select(wardrobe);
    useTool(WorkSpace::E_IU_SCALE_OBJECT);
    tapKey(Qt::Key_Down);
    tapKey(Qt::Key_Down);
    waitForEnd();
    EXPECT_LT(wardrobe->getWorldMax().y(), floorLevel() + 180);
}

TEST_F(AddingObjects, AModelGoesOnlyWhereTheCatalogAllowsIt) {
    const ObjectPtr table = putOnFloor(catalogObject(TABLE), {100, -85});
    putAtWall(door(), {-120, -150}, 0);
    const Vector3 onTable(100, table->getWorldMax().y(), -85), onDoor(-120, 100, -150);
    const std::tuple<int, Vector3, const char*> cases[] = {
        {SOFA, ON_WALL, "nicht an der Wand"},
        {SOFA, ON_CEILING, "nicht an der Decke"},
        {PENDANT, ON_FLOOR, "Blicken Sie nach oben"},
        {DOOR, ON_FLOOR, "nicht auf dem Boden"},
        {DOOR, onTable, "auf einem Objekt"},
        {CHAIR, onDoor, "nicht auf einem Fenster oder einer Tür"}};
    for (const auto& [id, point, reason] : cases) {
        EXPECT_FALSE(drop(modelUrl(id), point)) << id;
        EXPECT_THAT(statusMessage().toStdString(), HasSubstr(reason)) << id;
    }
    EXPECT_EQ(objects().size(), 2U);

    ASSERT_TRUE(hover(modelUrl(TABLE_LAMP), onTable));
    EXPECT_TRUE(glows(*table));
    dragTo(pixelOf(ON_FLOOR));
    EXPECT_FALSE(glows(*table));
    dragTo(pixelOf(onTable));
    dragLeave();
    EXPECT_FALSE(glows(*table));
}

TEST_F(AddingObjects, EachPressOfAltMarksOneMorePlace) {
    pressKey(Qt::Key_Alt); // from the start: none
    ASSERT_TRUE(hover(modelUrl(CHAIR), {-140, 0, -100}));
    dragTo(pixelOf({-130, 0, -100}));
    releaseKey(Qt::Key_Alt);
    markPlace({-80, 0, -100});
    markPlace(ON_WALL); // no place for a chair
    markPlace({0, 0, -100});
    dragTo(pixelOf({80, 0, -100}));
    ogre.save("preview-boxes");
    ASSERT_TRUE(dropAt(pixelOf({80, 0, -100})));

    ASSERT_EQ(objects().size(), 3U);
    for (const float x : {80, 0, -80}) {
        EXPECT_NEAR(centreOf(floor()->getObjects().back()).x(), x, 2);
        undo();
    }
    EXPECT_FALSE(undoManager.canUndo());

    putOnFloor(catalogObject(WARDROBE), {-50, -120});
    ASSERT_TRUE(hover(modelUrl(WARDROBE), {0, 0, -125}));
    markPlace({0, 0, -125});
    dragTo(pixelOf({10, 0, -125}));
    ASSERT_TRUE(dropAt(pixelOf({10, 0, -125})));
    ASSERT_EQ(objects().size(), 3U);
    const Vector3 between = centreOf(floor()->getObjects().at(1)) - centreOf(floor()->getObjects().at(2));
    EXPECT_GT(between.length(), 5) << "both beside the first, one would hide the other";
}

TEST_F(AddingObjects, ADragThatIsBrokenOffLeavesNoTrace) {
    const std::function<void()> endings[] = {[&] { dragLeave(); }, [&] { escape(); }, [&] { loseFocus(); },
                                             [&] {
                                                 dragTo(pixelOf(ON_WALL));
                                                 dropAt(pixelOf(ON_WALL));
                                             }};
    const QImage before = ogre.picture();
    for (const auto& end : endings) {
        ASSERT_TRUE(hover(modelUrl(SOFA), ON_FLOOR));
        markPlace(ON_FLOOR);
        leaveView(); // the picture of the piece has come under the mouse
        dragTo(pixelOf({0, 0, -140}));
        EXPECT_NE(ogre.picture(), before);
        EXPECT_FALSE(floorplan()) << "nobody may save the preview";
        end();
        EXPECT_EQ(leftBehind(), "");
        EXPECT_THAT(objects(), IsEmpty());
        EXPECT_FALSE(driver.isRunning() || undoManager.canUndo() || isDirty());
        EXPECT_EQ(ogre.picture(), before);
    }
}

TEST_F(AddingObjects, ADropCountsWhateverFollowsAtOnce) {
    const std::function<void()> nexts[] = {[&] { press(pixelOf(ON_WALL)); }, [&] { loseFocus(); },
                                           [&] { driver.finishManipulator(); },
                                           [&] { driver.dropManipulator(); }};
    for (const auto& goOn : nexts) {
        ASSERT_TRUE(hover(modelUrl(SOFA), ON_FLOOR));
        send(QDropEvent(pixelOf(ON_FLOOR), Qt::CopyAction, &data, Qt::LeftButton, Qt::NoModifier));
        goOn();
        waitForEnd();
        EXPECT_EQ(objects().size(), 1U);
        undo();
    }
}

TEST_F(AddingObjects, TheAbortButtonKeepsWhatIsThereAlready) {
    ASSERT_TRUE(hover(modelUrl(CHAIR), ON_FLOOR));
    markPlace(ON_FLOOR);
    dragTo(pixelOf({80, 0, -100}));
    const QObject user; // presses it as soon as the first chair is a step of its own
    QObject::connect(undoManager.getProxy(), &WORKBENCH::RedoUndoProxy::undoTextChanged, &user,
                     [] { StateHandler::getInstance()->setAbort(); });
    dropAt(pixelOf({80, 0, -100}));
    ASSERT_EQ(objects().size(), 1U);
    EXPECT_NEAR(centreOf(objects().front()).x(), 0, 2);
    EXPECT_TRUE(isDirty());
}

TEST_F(AddingObjects, WithoutTheServerOnlyWhatIsInTheCacheCanBeDropped) {
    catalogObject(TABLE);
    QFile::remove(ROZOZODOZERI::ModelHandler().getModelMetaData(modelUrl(SOFA))->getLocalPath());
    server.stop();
    EXPECT_FALSE(hover(modelUrl(1029), ON_FLOOR));
    EXPECT_THAT(statusMessage().toStdString(), HasSubstr("nicht erreichbar"));

    using ROZOZODOZERI::ConnectionManager, ROZOZODOZERI::ConnectionError;
    const QObject application;
    int numBoxes = 0;
    QObject::connect(ConnectionManager::getInstance(), &ConnectionManager::connectionError, &application,
                     [&](const ConnectionError& error) { numBoxes += !HeldBackError::take(error); });
    ASSERT_TRUE(hover(modelUrl(SOFA), ON_FLOOR));
    ASSERT_TRUE(QTest::qWaitFor([&] { return numBoxes == 1; })) << "it is fetched from the start";
    dropAt(pixelOf(ON_FLOOR));
    EXPECT_THAT(messageBoxes.takeTitles(), ElementsAre("Downloadfehler"));
    EXPECT_EQ(numBoxes, 1) << "that one holds the reason";
    EXPECT_FALSE(undoManager.canUndo() || isDirty());
    add(modelUrl(TABLE), ON_FLOOR);
}

TEST_F(AddingObjects, OnlyAModelIsTakenAndNoStrangerIsAsked) {
    TESTS::ScriptedServer stranger;
    const QUrl foreign[] = {stranger.url(modelUrl(SOFA).path()),
                            stranger.url("/?x=file:///a.3ds"),
                            materialUrl(2001),
                            modelUrl(99999),
                            QUrl::fromLocalFile("/etc/hostname"),
                            QUrl("some words")};
    for (const QUrl& url : foreign) {
        EXPECT_FALSE(hover(url, ON_FLOOR)) << url.toString().toStdString();
        EXPECT_FALSE(driver.isRunning());
    }
    wait(20);
    EXPECT_THAT(stranger.requests, IsEmpty());
    const std::pair<QUrl, const char*> reasons[] = {{QUrl::fromLocalFile("chair.obj"), "3DS"},
                                                    {materialUrl(2001), "„Wände & Böden“"},
                                                    {modelUrl(99999), "kennt es nicht"}};
    for (const auto& [url, reason] : reasons) {
        EXPECT_FALSE(hover(url, ON_FLOOR));
        EXPECT_THAT(statusMessage().toStdString(), HasSubstr(reason));
    }

    // A bare picture brings its own address first.
    data.setUrls({stranger.url("/sofa.png")});
    data.setHtml("<img data-metadata=\"" + modelUrl(SOFA).toString() + "\">");
    QDragEnterEvent enter({}, Qt::MoveAction | Qt::CopyAction, &data, Qt::LeftButton, Qt::ShiftModifier);
    send(enter);
    EXPECT_TRUE(enter.isAccepted());
    EXPECT_EQ(enter.dropAction(), Qt::CopyAction);
    dragLeave();
}

TEST_F(AddingObjects, LocalFilesAreCopiedSoThatTheProjectLoadsWithoutThem) {
    const ObjectPtr low = add(writeCrate("from/a", 30, Qt::red), {-100, 0, -100});
    const ObjectPtr high =
        add(writeCrate("from/b", 80, Qt::blue), centreOf(low) + Vector3(0, low->getWorldMax().y() / 2, 0));
    EXPECT_NEAR(low->getWorldMin().y(), floorLevel(), 0.01);
    EXPECT_NEAR(high->getWorldMin().y(), floorLevel() + 30, 0.01);
    EXPECT_EQ(low->getCatalogName(), "Kiste v1.2");
    EXPECT_THAT(low->getName(), testing::StartsWith("Kiste v1.2 ")) << "and not v1.225";
    const std::string nextName = MANIPULATION::copyOf(*low)->getName();
    ASSERT_TRUE(high->setName(nextName)); // loading keeps it, but not the number that it came from
    EXPECT_THAT(MANIPULATION::copyOf(*low)->getName(), testing::StartsWith("Kiste v1.2 "));
    EXPECT_EQ(add(writeCrate("from/a", 30, Qt::red), ON_FLOOR)->getFilename(), low->getFilename());
    EXPECT_NEAR(add(QUrl::fromLocalFile(writeTetrahedron("from/t.kmz")), ON_WALL)->getWorldMin().z(), -150,
                0.01);

    ASSERT_TRUE(QDir("from").removeRecursively());
    project().writeModel("Kisten.vpk", 0, false);
    workSpace.clear(true, 0);
    ASSERT_TRUE(project().loadModel(QString("Kisten.vpk"), false, 0, false).first);
    ASSERT_EQ(objects().size(), 4U);

    const auto colourOf = [](const ObjectPtr& crate) {
        SmartPtr<BASE::Geometry> geometry = crate->getGeometry();
        if (!geometry->getMaterial(0)) geometry = geometry->getChildGeometry(0);
        const std::string name = geometry->getMaterial(0)->getDiffuseTexture()->getFileName();
        return QImage(TextureFiles::find({}, name), "PNG").pixelColor(0, 0);
    };
    const ObjectPtr lower = floor()->getObjects().front();
    EXPECT_EQ(colourOf(lower), Qt::red);
    EXPECT_EQ(colourOf(lower->getObjects().at(0)), Qt::blue);
}

TEST_F(AddingObjects, AModelThatComesAgainBringsItsCorrectedPicture) {
    const auto pictureOf = [](const ObjectPtr& crate) {
        SmartPtr<BASE::Geometry> geometry = crate->getGeometry();
        if (!geometry->getMaterial(0)) geometry = geometry->getChildGeometry(0);
        return QImage(TextureFiles::find({}, geometry->getMaterial(0)->getDiffuseTexture()->getFileName()));
    };
    const ObjectPtr first = add(writeCrate("crate", 30, Qt::red), {-100, 0, -100});
    const ObjectPtr second = add(writeCrate("crate", 30, Qt::blue), {0, 0, -100});
    EXPECT_EQ(pictureOf(first).pixelColor(0, 0), Qt::red) << "another project may show it";
    EXPECT_EQ(pictureOf(second).pixelColor(0, 0), Qt::blue);

    const QUrl crate = writeCrate("crate", 31, Qt::green);
    write("crate/wood.png", "no picture");
    add(crate, {100, 0, -100});
    EXPECT_THAT(messageBoxes.takeTitles(), ElementsAre("Objekt laden"));
}

TEST_F(AddingObjects, AModelThatIsLargerThanItsPreviewStaysOutOfTheWalls) {
    EXPECT_NEAR(add(writeCrate("wide", 30, Qt::red), {175, 0, -100})->getWorldMax().x(), 200, 0.5);
    EXPECT_FALSE(glows(*innerFaceAt({200, 0})));
}

TEST_F(AddingObjects, AFileThatIsNoModelIsNotKept) {
    const QDir models(ConfigManager::getPath(E_PT_USER_MODELS));
    drop(write("broken.3ds", "no model"), ON_FLOOR);
    drop(QUrl::fromLocalFile("/nowhere/missing.kmz"), ON_FLOOR);
    EXPECT_FALSE(undoManager.canUndo() || isDirty() || models.exists("broken.3ds"));
}

TEST_F(AddingObjects, AWarehouseModelIsDownloaded) {
    TESTS::ScriptedServer warehouse;
    ConfigManager::getInstance()->setSetting("Server_Config", "warehouse_url",
                                             warehouse.url("/model").toString());
    EXPECT_FALSE(hover(warehouse.url("/model?mid=../../x"), ON_FLOOR));
    drop(warehouse.url("/model?mid=lost"), ON_FLOOR);
    EXPECT_THAT(messageBoxes.takeTitles(), ElementsAre("Downloadfehler"));

    QFile archive(writeTetrahedron("served.kmz"));
    ASSERT_TRUE(archive.open(QIODevice::ReadOnly));
    warehouse.on("/model", TESTS::ScriptedServer::ok("application/octet-stream", archive.readAll()));
    EXPECT_EQ(add(warehouse.url("/model?mid=abc"), ON_FLOOR)->getCatalogName(), "abc");
    ConfigManager::getInstance()->removeSetting("Server_Config", "warehouse_url");
}

} // namespace
} // namespace Brenlix
