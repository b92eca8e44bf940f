// Where furniture comes to stand that is let go on the floor.

#include "tests/manipulation/AddingObjects.h"

#include <QtMath>
#include <random>

namespace Brenlix::TESTS {
namespace {

using namespace ARTICLES;
using BASE::Vector2;
using BASE::Vector3;

const Vector3 WALLS[] = {{0, 0, -150}, {200, 0, 0}, {0, 0, 150}, {-200, 0, 0}};

struct Arranging : AddingObjects {
    Arranging() { lookFrom({0, 900, 1}, {0, 0, 0}); }

    void build(const Corners& outline) {
        workSpace.clear(true, 0);
        buildRoom(outline);
    }

    /// Between the wall from one point of the plan to another and the piece's nearest corner.
    static float gapToWall(const ObjectPtr& object, const Vector2& start, const Vector2& end) {
        const Vector3 into = Vector3(start.y() - end.y(), 0, end.x() - start.x()).normalized();
        const Vector3 min = object->getGeometry()->getMin(), max = object->getGeometry()->getMax();
        float gap = INFINITY;
        for (const float x : {min.x(), max.x()})
            for (const float z : {min.z(), max.z()})
                gap = std::min(
                    gap,
                    (object->getWorldMatrix() * Vector3(x, 0, z) - Vector3(start.x(), 0, start.y())) * into);
        return gap;
    }

    static Vector3 sizeOf(int article) {
        const ObjectPtr object = catalogObject(unsigned(article));
        return object->getGeometry()->getMax() - object->getGeometry()->getMin();
    }

    /// How far its side in that direction is from the middle of the room.
    static float reachOf(const ObjectPtr& object, const Vector3& way) {
        return std::max(object->getWorldMin() * way, object->getWorldMax() * way);
    }

    static void expectAtWall(const ObjectPtr& object, const Vector3& wall) {
        const Vector3 outwards = wall.normalized();
        expectUprightFacing(object, outwards.negated());
        EXPECT_NEAR(reachOf(object, outwards), wall.length(), 0.2);
    }
};

TEST_F(Arranging, CloseToAWallEverythingHasItsBackThere) {
    for (const Vector3& wall : WALLS)
        for (const int article : {SOFA,         ARMCHAIR, TABLE, SIDEBOARD, BOOKSHELF, BED,    NIGHTSTAND,
                                  WARDROBE,     CHEST,    DESK,  BASE_UNIT, SINK,      COOKER, FRIDGE,
                                  DINING_TABLE, CHAIR,    BATH,  SHOWER,    TOILET,    PLANT})
            for (const float gap : {-15, 5, 25}) {
                SCOPED_TRACE(testing::Message()
                             << article << " at " << wall.x() << ", " << wall.z() << " by " << gap);
                const Vector3 half = sizeOf(article) / 2, outwards = wall.normalized();
                const ObjectPtr piece =
                    add(modelUrl(article), outwards * (wall.length() - gap - std::abs(half * outwards)));
                expectAtWall(piece, wall);
                undo();
            }
}

TEST_F(Arranging, InACornerItStandsAtTheNearerWall) {
    for (const int article : {SOFA, WARDROBE, BASE_UNIT, FRIDGE, PLANT})
        for (const float x : {-1, 1})
            for (const float z : {-1, 1})
                for (const bool atEnd : {true, false}) {
                    SCOPED_TRACE(testing::Message()
                                 << article << " in the corner " << x << ", " << z << atEnd);
                    const Vector2 toWalls = atEnd ? Vector2(25, 40) : Vector2(40, 25);
                    const ObjectPtr piece =
                        add(modelUrl(article), {x * (200 - toWalls.x()), 0, z * (150 - toWalls.y())});
                    expectAtWall(piece, atEnd ? Vector3(x * 200, 0, 0) : Vector3(0, 0, z * 150));
                    undo();
                }
}

TEST_F(Arranging, InACornerOfAnyAngleItStandsAtBothWalls) {
    for (const double degrees : {85.0, 89.9, 90.1, 95.0, 120.0, 135.0, 145.0}) {
        const Vector2 corner(100, -150), end(100 - float(300 / std::tan(qDegreesToRadians(degrees))), 150);
        build({{-200, -150}, corner, end, {-200, 150}});
        for (const int article : {BASE_UNIT, FRIDGE, WARDROBE, ARMCHAIR, SIDEBOARD})
            for (const float gap : {-10, 5, 25}) {
                SCOPED_TRACE(testing::Message() << article << " at " << degrees << " degrees by " << gap);
                const Vector3 half = sizeOf(article) / 2;
                const ObjectPtr piece =
                    add(modelUrl(article), {corner.x() - gap - half.x(), 0, corner.y() + half.z() - 15});
                expectAtWall(piece, WALLS[0]);
                EXPECT_NEAR(gapToWall(piece, corner, end), 0, 0.1);
                undo();
            }
        const ObjectPtr unit =
            add(modelUrl(WALL_UNIT), {corner.x() - 36, ceiling()->getWorldMin().y(), -155});
        EXPECT_NEAR(gapToWall(unit, corner, end), 0, 0.1) << "on the wall at " << degrees << " degrees";
    }
}

TEST_F(Arranging, ItJoinsNoRowThatAWideCornerKeepsItOff) {
    const Vector2 corner(100, -150), end(273, 150);
    build({{-200, -150}, corner, end, {-200, 150}});
    add(modelUrl(CHEST), {-38, 0, -128}); // leaves as much room as another one needs
    for (const float up : {30, 45}) {
        const ObjectPtr chest = add(modelUrl(CHEST), {corner.x() + up * 0.577f - 3, 0, corner.y() + up});
        expectUprightFacing(chest, Vector3(corner.y() - end.y(), 0, end.x() - corner.x()).normalized());
        EXPECT_NEAR(gapToWall(chest, corner, end), 0, 0.1);
        undo();
    }
}

TEST_F(Arranging, BesideAChimneyItsBackIsAtTheWall) {
    build({{-200, -150},
           {-25, -150},
           {-25, -112},
           {25, -112},
           {25, -150},
           {200, -150},
           {200, 150},
           {-200, 150}});
    for (const int article : {BASE_UNIT, COOKER, FRIDGE, ARMCHAIR, WARDROBE})
        for (const float side : {-1, 1})
            for (const float x : {-10, 0, 10})
                for (const float z : {-10, 0, 10}) {
                    SCOPED_TRACE(testing::Message() << article << " at " << side << " by " << x << ", " << z);
                    const Vector3 half = sizeOf(article) / 2;
                    const ObjectPtr piece =
                        add(modelUrl(article), {side * (25 + half.x() + x), 0, -150 + half.z() + z});
                    expectAtWall(piece, WALLS[0]);
                    EXPECT_NEAR(reachOf(piece, {-side, 0, 0}), -25, 0.2);
                    undo();
                }
}

TEST_F(Arranging, AWallThatWasDrawnInSeveralPartsIsAsWideAsAllOfThem) {
    build({{-200, -150}, {-90, -150}, {20, -150}, {200, -150}, {200, 150}, {-200, 150}});
    const Vector3 half = sizeOf(SOFA) / 2;
    expectAtWall(add(modelUrl(SOFA), {-195 + half.x(), 0, -145 + half.z()}), WALLS[0]);
}

TEST_F(Arranging, WhatStandsAskewTakesNoMoreRoomInARowThanItNeeds) {
    build({{-200, -150}, {60, -150}, {200, -10}, {200, 150}, {-200, 150}});
    const ObjectPtr bed = add(modelUrl(BED), {80, 0, -30});
    expectUprightFacing(bed, Vector3(-1, 0, 1).normalized());
    const Vector3 half = sizeOf(BED) / 2, foot = bed->getWorldMatrix() * Vector3(-half.x(), 0, half.z()),
                  head = bed->getWorldMatrix() * Vector3(-half.x(), 0, -half.z());
    for (const int article : {BASE_UNIT, NIGHTSTAND, CHEST})
        for (const float gap : {-10, 5, 25}) {
            SCOPED_TRACE(testing::Message() << article << " by " << gap);
            const Vector3 size = sizeOf(article);
            const float side = foot.x() + (foot.z() + 150 - size.z());
            const ObjectPtr piece =
                add(modelUrl(article), {side - gap - size.x() / 2, 0, -150 + size.z() / 2 + 5});
            expectAtWall(piece, WALLS[0]);
            EXPECT_NEAR(gapToWall(piece, {head.x(), head.z()}, {foot.x(), foot.z()}), 0, 0.1);
            undo();
        }
}

TEST_F(Arranging, BetweenTwoRowsInACornerItTakesTheNearerPlace) {
    for (const float x : {50, 110}) // leaves as much room as a fridge needs
        putOnFloor(catalogObject(BASE_UNIT), {x, -120});
    add(modelUrl(BASE_UNIT), {170, 0, 0});
    const ObjectPtr fridge = add(modelUrl(FRIDGE), {160, 0, -105});
    expectAtWall(fridge, WALLS[0]);
    EXPECT_NEAR(centreOf(fridge).x(), 170, 0.5);
}

TEST_F(Arranging, AChairFacesTheTableBesideIt) {
    const ObjectPtr table = putOnFloor(catalogObject(DINING_TABLE), {0, 0});
    const Vector3 half = sizeOf(DINING_TABLE) / 2, chair = sizeOf(CHAIR) / 2;
    for (const Vector3& out : {Vector3(1, 0, 0), Vector3(-1, 0, 0), Vector3(0, 0, 1), Vector3(0, 0, -1)})
        for (const float gap : {-40, -15, 2, 25})
            for (const float aside : {-20, 0, 20}) {
                SCOPED_TRACE(testing::Message()
                             << out.x() << ", " << out.z() << " by " << gap << ", " << aside);
                const float edge = std::abs(half * out);
                const Vector3 along(out.z(), 0, out.x()),
                    place = out * (edge + chair.z() + gap) + along * aside;
                const ObjectPtr seat = add(modelUrl(CHAIR), {place.x(), gap < -25 ? 75.0f : 0.0f, place.z()});
                EXPECT_EQ(seat->getParent(), floor().get());
                expectUprightFacing(seat, out.negated());
                EXPECT_NEAR(reachOf(seat, out), edge + chair.z(), 0.5) << "drawn up";
                EXPECT_NEAR(centreOf(seat) * along, aside, 3);
                undo();
            }
}

TEST_F(Arranging, AChairThatWasCarriedToItsTableStaysSoWhenControlIsLetGoFirst) {
    putOnFloor(catalogObject(DINING_TABLE), {0, 0});
    const ObjectPtr chair = putOnFloor(catalogObject(CHAIR), {150, 100});
    const QPoint place = pixelOf({0, 0, (sizeOf(DINING_TABLE).z() + sizeOf(CHAIR).z()) / 2});
    useTool(WorkSpace::E_IU_MOVE_OBJECT);
    press(pixelOf(centreOf(chair)));
    pressKey(Qt::Key_Control);
    glideTo(place);
    releaseKey(Qt::Key_Control);
    moveTo(place + QPoint(1, 0));
    release();
    expectUprightFacing(chair, {0, 0, -1});
}

TEST_F(Arranging, AKitchenRowHasNoGapsAndGoesOnIntoTheCorner) {
    std::mt19937 random{1};
    std::uniform_real_distribution<float> miss(-8, 8);
    for (const Vector3& wall : WALLS) {
        SCOPED_TRACE(testing::Message() << wall.x() << ", " << wall.z());
        const Vector3 outwards = wall.normalized(), along(-outwards.z(), 0, outwards.x());
        const float end = std::abs(along.x()) * 200 + std::abs(along.z()) * 150;
        float next = end - 4 * 60 - 4; // of which the last one leaves a part
        int numPieces = 0;
        for (const int article : {BASE_UNIT, COOKER, FRIDGE, BASE_UNIT}) {
            const float missed = numPieces > 0 ? miss(random) : 0;
            const ObjectPtr unit = add(modelUrl(article), outwards * (wall.length() - 32 + miss(random)) +
                                                              along * (next + 30 + missed));
            expectAtWall(unit, wall);
            if (numPieces++ > 0) {
                EXPECT_NEAR(-reachOf(unit, along.negated()), next, 0.2);
            }
            next = reachOf(unit, along);
        }
        EXPECT_GT(next, end - 5);
        while (numPieces-- > 0)
            undo();
    }
}

TEST_F(Arranging, WallCupboardsHangInARowAtOneHeightAndPicturesForThemselves) {
    lookFrom({0, 150, 140}, {0, 150, -150});
    const ObjectPtr first = putAtWall(catalogObject(WALL_UNIT), {-60, -150}, 140);
    const float side = first->getWorldMax().x(), top = first->getWorldMax().y();
    for (const Vector3& missed : {Vector3(-7, 9, 0), Vector3(6, -20, 0)}) {
        const ObjectPtr next = add(modelUrl(WALL_UNIT), Vector3(side + 30, top - 35, -150) + missed);
        EXPECT_NEAR(next->getWorldMin().x(), side, 0.2);
        EXPECT_NEAR(next->getWorldMax().y(), top, 0.2);
        undo();
    }
    const Vector3 marked(side + 30, top - 35, -150);
    ASSERT_TRUE(hover(modelUrl(WALL_UNIT), marked));
    markPlace(marked);
    ASSERT_TRUE(dragTo(pixelOf(marked + Vector3(60, 0, 0))) && dropAt(pixelOf(marked + Vector3(60, 0, 0))));
    ASSERT_EQ(objects().size(), 3U);
    for (const ObjectPtr& unit : objects())
        EXPECT_NEAR(unit->getWorldMax().y(), top, 0.2);
    undo();
    undo();

    const ObjectPtr entrance = add(modelUrl(DOOR), {side + 50, top - 60, -150});
    EXPECT_NEAR(entrance->getWorldMin().y(), floorLevel(), 0.2);
    EXPECT_NEAR(centreOf(entrance).x(), side + 50, 1);
    undo();

    const ObjectPtr inCorner = putAtWall(catalogObject(WALL_UNIT), {-200, -120}, 140);
    const ObjectPtr beside = add(modelUrl(WALL_UNIT), {-150, top - 30, -150});
    EXPECT_NEAR(beside->getWorldMin().x(), inCorner->getWorldMax().x(), 0.2) << "and not in it";
    undo();

    const ObjectPtr picture = add(modelUrl(PICTURE), {side + 51, top - 40, -150});
    EXPECT_NEAR(picture->getWorldMin().x(), side + 6, 1);
    EXPECT_NEAR(centreOf(picture).y(), top - 40, 1);
}

TEST_F(Arranging, WhatABedCannotCarryStandsAtItsNearestSide) {
    const ObjectPtr bed = add(modelUrl(BED), {0, 0, -50});
    for (const float side : {-1, 1})
        for (const float inside : {5, 20, 35, 60}) {
            const float edge = side < 0 ? bed->getWorldMin().x() : bed->getWorldMax().x();
            const ObjectPtr table = add(modelUrl(NIGHTSTAND), {edge - side * inside, 60, -125});
            expectAtWall(table, WALLS[0]);
            EXPECT_NEAR(side < 0 ? table->getWorldMax().x() : table->getWorldMin().x(), edge, 0.2);
            undo();
        }
}

TEST_F(Arranging, AllElseFacesTheUser) {
    for (const Vector3& wall : WALLS) {
        const Vector3 outwards = wall.normalized();
        lookFrom(outwards * (wall.length() - 10) + Vector3(0, 165, 0), {0, 0, 0});
        for (const int article : {ARMCHAIR, CHAIR, DESK}) {
            const ObjectPtr piece = add(modelUrl(article), {0, 0, 0});
            EXPECT_GT(frontOf(piece) * outwards, -0.1) << article << " from " << wall.x() << ", " << wall.z();
            undo();
        }
    }
}

TEST_F(Arranging, WithoutCollisionsNothingIsMoved) {
    putOnFloor(catalogObject(BASE_UNIT), {0, -120});
    workSpace.setCheckCollisionsState(false);
    for (const Vector3& place : {Vector3(45, 0, -110), {190, 0, 0}, {0, 0, 140}}) {
        const ObjectPtr unit = add(modelUrl(BASE_UNIT), place);
        expectUprightFacing(unit, {0, 0, 1});
        EXPECT_LT((centreOf(unit) - place - Vector3(0, centreOf(unit).y(), 0)).length(), 3);
        undo();
    }
}

} // namespace
} // namespace Brenlix::TESTS
