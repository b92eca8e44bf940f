#include "toolbox/WallHandler.h"

#include "base/math/BoundingBox3.h"
#include "model/Level.h"
#include "model/Plane.h"
#include "model/Segment.h"
#include "model/Wall.h"
#include "model/WallPoint.h"
#include "tests/toolbox/Surface.h"
#include "toolbox/OccFloor.h"

#include <gtest/gtest.h>

namespace Brenlix::TOOLBOX {

using BASE::Vector2;
using BASE::Vector3;

namespace {

/// Walls between the levels 100 and 350, with what a floor handler keeps for them.
class WallHandlerTest : public testing::Test {
protected:
    ~WallHandlerTest() override {
        for (const SmartPtr<MODEL::Wall>& wall : walls)
            wall->clear();
    }

    SmartPtr<MODEL::Wall> draw(const Vector2& start, const Vector2& end, double left = 10,
                               double right = 20) {
        const auto point = [this](const Vector2& position) {
            const SmartPtr<MODEL::WallPoint> wallPoint =
                handler.createWallPoint(position.x(), position.y(), 0);
            wallPoint->addLevel(bottom);
            return wallPoint;
        };
        walls.push_back(new MODEL::Wall(point(start), point(end), bottom, top, left, right, 0, 0));
        return walls.back();
    }

    void join(const SmartPtr<MODEL::Wall>& wall) {
        OccWall* outline = handler.getCorrespondingOCCWall(wall);
        floor.addWall(outline);
        handler.changeWallModel(floor.connectWall(outline), edges, floor.getAllEdges());
    }

    SmartPtr<MODEL::Wall> build(const Vector2& start, const Vector2& end) {
        const SmartPtr<MODEL::Wall> wall = draw(start, end);
        EXPECT_TRUE(handler.createOccWall(edges, wall));
        join(wall);
        return wall;
    }

    WallHandler handler;
    OccFloor floor;
    EdgeList edges;
    SmartPtr<MODEL::Level> bottom = new MODEL::Level(100, "");
    SmartPtr<MODEL::Level> top = new MODEL::Level(350, "");
    std::vector<SmartPtr<MODEL::Wall>> walls;
};

std::vector<unsigned int> idsOf(const EdgeList& edges) {
    std::vector<unsigned int> ids;
    for (const SmartPtr<BASE::Edge>& edge : edges)
        ids.push_back(edge->getId());
    return ids;
}

std::vector<MODEL::E_PlaneType> typesOf(const MODEL::Wall& wall) {
    std::vector<MODEL::E_PlaneType> types;
    for (const SmartPtr<MODEL::Plane>& plane : wall.getPlanes())
        types.push_back(plane->getPlaneType());
    return types;
}

} // namespace

TEST_F(WallHandlerTest, mirrorsTheOutline) {
    const SmartPtr<MODEL::Wall> wall = draw({0, 0}, {400, 0});
    ASSERT_TRUE(handler.createOccWall(edges, wall));
    OccWall* outline = handler.getCorrespondingOCCWall(wall);
    ASSERT_TRUE(outline);
    EXPECT_EQ(handler.getCorrespondingModelWall(outline), wall);

    const OccSegment* segment = outline->getSegments().front();
    const auto idOf = [segment](BASE::E_EdgeType type) { return segment->getEdgeByType(type)->getId(); };
    EXPECT_EQ(idsOf(edges),
              (std::vector<unsigned int>{idOf(BASE::E_EDGE_CONSTRUCTION), outline->getCapEdgeBegin()->getId(),
                                         idOf(BASE::E_EDGE_LEFT), outline->getCapEdgeEnd()->getId(),
                                         idOf(BASE::E_EDGE_RIGHT)}));
    EXPECT_EQ(idsOf(wall->getCapEdgeBegin()->getEndVertex()->getNeighbours()),
              (std::vector<unsigned int>{outline->getCapEdgeBegin()->getId(), idOf(BASE::E_EDGE_LEFT)}));
    ASSERT_EQ(wall->getSegments().size(), 1u);
    EXPECT_EQ(wall->getSegments().front()->getId(), static_cast<int>(segment->getId()));

    EXPECT_EQ(wall->getBoundingBox()->getVertex(BASE::E_BB3_BOTTOM_LOWER_LEFT), Vector3(0, 100, 20));
    EXPECT_EQ(wall->getBoundingBox()->getVertex(BASE::E_BB3_TOP_UPPER_RIGHT), Vector3(400, 350, -10));
    EXPECT_EQ(typesOf(*wall),
              (std::vector<MODEL::E_PlaneType>{MODEL::E_PLANE_INNERWALL, MODEL::E_PLANE_CAPFRONT,
                                               MODEL::E_PLANE_OUTERWALL, MODEL::E_PLANE_CAPBACK,
                                               MODEL::E_PLANE_TOPWALL, MODEL::E_PLANE_BOTTOMWALL}));
}

TEST_F(WallHandlerTest, sixPlanesFaceOutwards) {
    const SmartPtr<MODEL::Wall> along = build({0, 0}, {400, 0});
    expectSurface(*along, MODEL::E_PLANE_INNERWALL, {0, 100, 20}, {400, 350, 20}, {0, 0, 1});
    expectSurface(*along, MODEL::E_PLANE_OUTERWALL, {0, 100, -10}, {400, 350, -10}, {0, 0, -1});
    expectSurface(*along, MODEL::E_PLANE_TOPWALL, {0, 350, -10}, {400, 350, 20}, {0, 1, 0});
    expectSurface(*along, MODEL::E_PLANE_BOTTOMWALL, {0, 100, -10}, {400, 100, 20}, {0, -1, 0});
    expectSurface(*along, MODEL::E_PLANE_CAPFRONT, {0, 100, -10}, {0, 350, 20}, {-1, 0, 0});
    expectSurface(*along, MODEL::E_PLANE_CAPBACK, {400, 100, -10}, {400, 350, 20}, {1, 0, 0});

    const SmartPtr<MODEL::Wall> towards = build({1000, 300}, {1000, 0});
    EXPECT_EQ(towards->getRotation(), BASE::Rotation(E_AO_XYZ, 0, 90, 0));
    expectSurface(*towards, MODEL::E_PLANE_INNERWALL, {1020, 100, 0}, {1020, 350, 300}, {1, 0, 0});
    expectSurface(*towards, MODEL::E_PLANE_CAPBACK, {990, 100, 0}, {1020, 350, 0}, {0, 0, -1});
}

/// Skirting boards and openings count on this frame.
TEST_F(WallHandlerTest, innerFaceStartsAtItsFoot) {
    const SmartPtr<MODEL::Wall> wall = build({0, 0}, {400, 0});
    const SmartPtr<MODEL::Plane> inner = wall->getPlanesByType(MODEL::E_PLANE_INNERWALL).front();
    EXPECT_EQ(inner->getRotation().getAxisOrder(), E_AO_YXY);
    const BASE::VertexDataRef corners = inner->getGeometry()->getVertexDataRef();
    EXPECT_EQ(corners.getVertex(0).getPoint(), Vector3(-200, 0, 125));
    EXPECT_EQ(corners.getVertex(2).getPoint(), Vector3(200, 0, -125));
    EXPECT_EQ(inner->getWorldMatrix() * corners.getVertex(0).getPoint(), Vector3(0, 100, 20));
}

TEST_F(WallHandlerTest, wallsFollowTheirJoint) {
    const SmartPtr<MODEL::Wall> first = build({0, 0}, {400, 0});
    const SmartPtr<MODEL::Wall> second = build({400, 0}, {400, 300});
    expectSurface(*first, MODEL::E_PLANE_INNERWALL, {0, 100, 20}, {380, 350, 20}, {0, 0, 1});
    expectSurface(*first, MODEL::E_PLANE_OUTERWALL, {0, 100, -10}, {410, 350, -10}, {0, 0, -1});
    expectSurface(*second, MODEL::E_PLANE_INNERWALL, {380, 100, 20}, {380, 350, 300}, {-1, 0, 0});
    EXPECT_EQ(first->getBoundingBox()->getVertex(BASE::E_BB3_BOTTOM_UPPER_RIGHT), Vector3(410, 100, -10));

    const SmartPtr<BASE::Edge> left = first->getSegments().front()->getEdgeByType(BASE::E_EDGE_LEFT);
    const SmartPtr<BASE::Edge> next = second->getSegments().front()->getEdgeByType(BASE::E_EDGE_LEFT);
    EXPECT_EQ(left->getEndVertex()->getCoordinates(), Vector3(410, 0, -10));
    EXPECT_EQ(idsOf(left->getEndVertex()->getNeighbours()),
              (std::vector<unsigned int>{left->getId(), first->getCapEdgeEnd()->getId(), next->getId()}));
}

TEST_F(WallHandlerTest, meshesOnlyWhatHasChanged) {
    const SmartPtr<MODEL::Wall> first = build({0, 0}, {400, 0});
    const auto mesh = [&first] { return first->getPlanes().front()->getGeometry(); };
    const SmartPtr<BASE::Geometry> alone = mesh();
    build({200, -100}, {200, 100}); // crosses, but meets no end
    EXPECT_EQ(mesh(), alone);
    build({400, 0}, {400, 300});
    EXPECT_NE(mesh(), alone);
}

TEST_F(WallHandlerTest, refusesWhatHasNoOutline) {
    const SmartPtr<MODEL::Wall> withoutLevels = draw({0, 0}, {400, 0});
    withoutLevels->setTopLevel(nullptr, 0);
    for (const SmartPtr<MODEL::Wall>& wall :
         {draw({50, 50}, {50, 50}), draw({0, 0}, {400, 0}, 0, 0), draw({0, 0}, {400, 0}, 10, -20),
          draw({0, 0}, {std::numeric_limits<float>::infinity(), 0}), withoutLevels}) {
        EXPECT_FALSE(handler.createOccWall(edges, wall));
        EXPECT_FALSE(handler.getCorrespondingOCCWall(wall));
        EXPECT_TRUE(wall->getPlanes().empty());
        EXPECT_TRUE(edges.empty());
    }
}

TEST_F(WallHandlerTest, buildsAWallAnew) {
    const SmartPtr<MODEL::Wall> wall = build({0, 0}, {400, 0});
    OccWall* old = handler.getCorrespondingOCCWall(wall);
    wall->getEndPoint()->setPos({500, 0});
    ASSERT_TRUE(handler.createOccWall(edges, wall));
    EXPECT_NE(handler.getCorrespondingOCCWall(wall), old);
    EXPECT_FALSE(handler.getCorrespondingModelWall(old));
    join(wall);
    EXPECT_EQ(wall->getPlanes().size(), 6u);
    expectSurface(*wall, MODEL::E_PLANE_INNERWALL, {0, 100, 20}, {500, 350, 20}, {0, 0, 1});
}

TEST_F(WallHandlerTest, deletedWallLeavesItsCaps) {
    const SmartPtr<MODEL::Wall> wall = build({0, 0}, {400, 0});
    OccWall* outline = handler.getCorrespondingOCCWall(wall);
    handler.deleteWall(edges, wall);
    EXPECT_EQ(edges, (EdgeList{wall->getCapEdgeBegin(), wall->getCapEdgeEnd()}));
    EXPECT_FALSE(handler.getCorrespondingOCCWall(wall));
    EXPECT_FALSE(handler.getCorrespondingModelWall(outline));
}

TEST_F(WallHandlerTest, newWallsNeedTheirPointsOnTheLevel) {
    const SmartPtr<MODEL::Wall> drawn = draw({0, 0}, {400, 0});
    const SmartPtr<MODEL::WallPoint> elsewhere = handler.createWallPoint(1.5, 2.5, 9);
    EXPECT_EQ(elsewhere->getPos(), Vector2(1.5f, 2.5f));
    EXPECT_FALSE(handler.createWall(edges, elsewhere, drawn->getEndPoint(), bottom, top, 10, 20, 0, 0));
    EXPECT_TRUE(edges.empty());
    walls.push_back(
        handler.createWall(edges, drawn->getStartPoint(), drawn->getEndPoint(), bottom, top, 10, 20, 1, 2));
    ASSERT_TRUE(walls.back());
    EXPECT_EQ(walls.back()->getTopLevelOffset(), 2);
    EXPECT_EQ(edges.size(), 5u);
}

} // namespace Brenlix::TOOLBOX
