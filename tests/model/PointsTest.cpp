#include "model/FreeActionPoint.h"
#include "model/PolygonFreePoint.h"
#include "model/PolygonReferencePoint.h"
#include "model/PolygonWallPoint.h"
#include "model/ReferenceActionPoint.h"
#include "model/WallPoint.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::MODEL;
using BASE::Vector2;
using BASE::Vector3;

TEST(ReferencePoints, FollowTheChainTheyStandIn) {
    const SmartPtr<FreeActionPoint> free(new FreeActionPoint);
    const SmartPtr<ReferenceActionPoint> first(new ReferenceActionPoint), second(new ReferenceActionPoint);
    free->setPoint(Vector3(1, 2, 3));
    first->setActionPoint(free);
    first->setOffset(Vector3(0, 0, 0.5f));
    second->setActionPoint(first);
    second->setOffset(Vector3(1, 1, 0));
    EXPECT_EQ(second->getPosition(), Vector3(2, 3, 3.5f));
    free->setPoint(Vector3());
    EXPECT_EQ(second->getPosition(), Vector3(1, 1, 0.5f));
    first->clear();
    EXPECT_EQ(second->getPosition(), Vector3(1, 1, 0));
}

TEST(ReferencePoints, OfADamagedProjectMayFormARing) {
    const SmartPtr<PolygonReferencePoint> first(new PolygonReferencePoint), second(new PolygonReferencePoint);
    first->setPolygonPoint(second);
    second->setPolygonPoint(first);
    first->setOffset(Vector2(1, 0));
    second->setOffset(Vector2(0, 1));
    EXPECT_EQ(first->getPosition(), Vector2(1, 1));
    first->clear();
}

TEST(ReferencePoints, TieAnOutlineToTheFloorPlan) {
    const SmartPtr<WallPoint> corner(new WallPoint);
    const SmartPtr<PolygonWallPoint> tied(new PolygonWallPoint);
    const SmartPtr<PolygonReferencePoint> beside(new PolygonReferencePoint);
    corner->setPos(Vector2(100, 200));
    tied->setWallPoint(corner);
    tied->setOffset(Vector2(-10, 5));
    beside->setPolygonPoint(tied);
    beside->setOffset(Vector2(1, 1));
    EXPECT_EQ(beside->getPosition(), Vector2(91, 206));
}
