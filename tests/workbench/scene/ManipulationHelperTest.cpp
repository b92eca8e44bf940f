#include "workbench/commands/ManipulationHelper.h"

#include "base/views/Camera.h"
#include "navigation/NavigationHandler.h"
#include "tests/workbench/commands/Home.h"
#include "toolbox/MeasurementHandler.h"
#include "workbench/scene/ModelQueryManager.h"
#include "workbench/scene/modelQueries.h"

namespace Brenlix::TESTS {

using namespace WORKBENCH;
using BASE::Rotation;
using BASE::Scaling;
using BASE::Translation;
using BASE::Vector3;
using Helper = ManipulationHelper;

namespace {

class Manipulation : public Home {
protected:
    static double measure(const ObjectPtr& object, E_DirectionType direction) {
        const char* const names[] = {"north", "east", "south", "west", "parent_dist"};
        TOOLBOX::MeasurementHandler::getInstance()->update(object);
        return object->getAttributeGroup("distance")[names[direction - E_DT_NORTH]].getNumValue();
    }
    static void putAt(const ObjectPtr& object, E_DirectionType direction, double distance) {
        measure(object, direction);
        object->setTranslation(Helper::calculateTranslationByParam(object, direction, distance));
    }
    static std::pair<unsigned int, unsigned int> pixelOf(const Vector3& point) {
        double x, y;
        WRAPPER::BackwardMapping::getInstance()->projectPointOnScreen(point, x, y);
        return {static_cast<unsigned int>(x), static_cast<unsigned int>(y)};
    }
};

void expectNear(const Scaling& actual, const Scaling& expected) {
    for (const unsigned int axis : {0, 1, 2})
        EXPECT_NEAR(actual[axis], expected[axis], 1e-6) << axis;
}

} // namespace

TEST(Angles, snapAwayFromZeroAndKeepTheirSignWithinATurn) {
    for (const auto& [angle, snapped] : {std::pair(10.0, 45),
                                         {-10, -45},
                                         {45, 45},
                                         {0, 0},
                                         {314.9, 315},
                                         {315.1, 360},
                                         {-359, -360},
                                         {400, 400}})
        EXPECT_EQ(Helper::setRotationTo45DegreeStep(angle), snapped) << angle;

    double angles[] = {-370.5, 725.25, 360};
    Helper::setSmallerThan360DegAndBiggerThan0(angles[0], angles[1], angles[2]);
    EXPECT_THAT(angles, testing::ElementsAre(-10.5, 5.25, 0));
}

TEST_F(Manipulation, aCircularDragTurnsAboutTheFreeAxes) {
    workSpace.setRotationAxisLocked(false, E_RA_X);
    workSpace.setRotationAxisLocked(true, E_RA_Y);
    workSpace.setRotationAxisLocked(false, E_RA_Z);
    const struct {
        int x, y;
        bool snap;
        double first, third;
    } cases[] = {{50, -10, false, 35, 55}, // up on the screen, and out of the view
                 {50, 50, false, 305, -35},
                 {50, 50, true, 315, -45},
                 {-40, 20, false, 170, 190},
                 {20, 20, false, 350, 10}};
    for (const auto& [x, y, snap, first, third] : cases) {
        Rotation result;
        EXPECT_TRUE(
            Helper::calculateRotation(chair, 20, 20, x, y, {1, 0, 0}, snap, {E_AO_YXY, 350, 7, 10}, result));
        EXPECT_NEAR(result.firstRot(), first, 0.01) << x << ' ' << y;
        EXPECT_EQ(result.secondRot(), 7);
        EXPECT_NEAR(result.thirdRot(), third, 0.01) << x << ' ' << y;
    }
}

TEST_F(Manipulation, aDiagonalDragResizesUpToTheCeiling) {
    const auto drag = [](const ObjectPtr& object, int right, int down, bool fine = false) {
        Scaling result;
        const bool fits =
            Helper::calculateScaling(object, {}, 50, 50, 50 + right, 50 + down, fine, result, 250);
        return fits ? result : Scaling(-1, -1, -1);
    };
    expectNear(drag(chair, 100, -100), {1, 1, 1});
    expectNear(drag(chair, 100, 100), {2, 2, 2});
    expectNear(drag(chair, 100, 100, true), {1.5, 1.5, 1.5});
    expectNear(drag(chair, -100, 0), {0.5, 0.5, 0.5});
    expectNear(drag(pane, 100, 0), {1.5, 1.5, 1});
    expectNear(drag(chair, -500, 0), {1, 1, 1}); // it would vanish
    expectNear(drag(chair, 200, 200), {-1, -1, -1});
    EXPECT_EQ(chair->getScaling(), Scaling());

    EXPECT_FALSE(Helper::isObjectBiggerThanWallHeight(chair, {1, 1, 1}, 89.995));
    EXPECT_TRUE(Helper::isObjectBiggerThanWallHeight(chair, {1, 1, 1}, 89.98));
    const ObjectPtr vase = putOnTop(box({10, 30, 10}), chair);
    EXPECT_FALSE(Helper::isObjectBiggerThanWallHeight(vase, {1, 1, 1}, 120.01));
    EXPECT_TRUE(Helper::isObjectBiggerThanWallHeight(vase, {1, 1, 1}, 119.9));
}

TEST_F(Manipulation, nothingGetsTooThinOrTooSmall) {
    const ObjectPtr board = box({100, 1, 2000}), crumb = box({1, 1, 1}), sheet = box({10, 1, 10});
    expectNear(Helper::checkDimensionTooSmall(board, {1e-6, 1e-6, 1}), {1e-4, 1e-6, 1});
    expectNear(Helper::checkDimensionTooSmall(board, {0.005, 0.005, 0.005}), {0.01, 0.01, 0.01});
    expectNear(Helper::checkDimensionTooSmall(crumb, {0.9, 1, 1}), {1, 1, 1});
    expectNear(Helper::checkDimensionTooSmall(crumb, {1.1, 1, 1}), {1.1, 1, 1});

    sheet->getGeometry()->getVertexDataRef().setVertices(
        {BASE::Vertex({-5, 0, -5}), BASE::Vertex({5, 0, 5})});
    sheet->setScaling({1, 3, 1});
    Scaling factors;
    EXPECT_TRUE(
        Helper::calculateScalingTo(sheet->getObjectId(), 20, 5, 5, factors[0], factors[1], factors[2]));
    expectNear(factors, {2, 3, 0.5});
    EXPECT_FALSE(Helper::calculateScalingTo("Wall1", 1, 1, 1, factors[0], factors[1], factors[2]));
}

TEST_F(Manipulation, aDistanceThatIsSetIsMeasuredAfterwards) {
    table->setScaling({1.5, 2, 0.5});
    lamp->setScaling({1, 2, 1});
    std::vector<ObjectPtr> objects = {lamp, pane, putAtWall(window(), WEST, 90)};
    for (const BASE::Vector2& wall : {SOUTH, WEST})
        objects.push_back(putAtWall(box({30, 20, 4}), wall, 30));
    for (const ObjectPtr& object : objects)
        for (const E_DirectionType direction : {E_DT_NORTH, E_DT_EAST, E_DT_SOUTH, E_DT_WEST, E_DT_PARENT}) {
            putAt(object, direction, 12);
            EXPECT_NEAR(measure(object, direction), 12, 0.01) << object->getObjectId() << ' ' << direction;
        }
}

TEST_F(Manipulation, whatStandsOnFurnitureStaysOnItsTopOrBoard) {
    const ObjectPtr television = putOnTop(box({100, 60, 10}), putOnFloor(catalogObject(1004), {0, 110}));
    const ObjectPtr vase = putOnTop(box({8, 20, 8}), putOnFloor(catalogObject(1005), {-150, -120}));
    vase->setTranslation({33, -4, 0}); // in the middle of the shelf, to the right of some books
    const struct {
        ObjectPtr object;
        E_DirectionType direction;
        double typed, distance;
    } cases[] = {{television, E_DT_WEST, 0, 50}, // half of it, to the edge
                 {television, E_DT_WEST, 300, 110}, {television, E_DT_EAST, -5, 50},
                 {television, E_DT_EAST, 70, 70},   {television, E_DT_NORTH, 90, 40},
                 {vase, E_DT_EAST, 0, 6.4}, // half of it, to the shelf's side
                 {vase, E_DT_WEST, 0, 68.9},        {vase, E_DT_EAST, 90, 21.1}};
    for (const auto& [object, direction, typed, distance] : cases) {
        SCOPED_TRACE(testing::Message() << direction << " typed " << typed);
        putAt(object, direction, typed);
        EXPECT_NEAR(measure(object, direction), distance, 0.1);
        EXPECT_NEAR(measure(object, E_DT_PARENT), 0, 0.1);
    }
}

TEST_F(Manipulation, furnitureIsPutDownFromAboveAndFromBelow) {
    for (const double height : {3, -3}) {
        chair->setTranslation(chair->getTranslation() + Translation(0, height, 0));
        putAt(chair, E_DT_PARENT, 0);
        EXPECT_NEAR(bottomOf(chair), 0, 0.001);
    }
    const Translation place = chair->getTranslation();
    putAt(chair, E_DT_NORTH, 50);
    EXPECT_EQ(chair->getTranslation(), place) << "on the floor there is nothing to measure from";
    EXPECT_EQ(Helper::checkObjectTooDeep(chair, {}, 5), place + Translation(0, 5, 0));
}

TEST_F(Manipulation, furnitureIsPushedOutOfAWallAndTurnedLikeIt) {
    chair->setTranslation(chair->getTranslation() + Translation(-110, 0, 0));
    workSpace.setCheckCollisionsState(false);
    EXPECT_FALSE(Helper::checkCollisionAndTranslateAndRotateIfNecessary(chair, true));
    workSpace.setCheckCollisionsState(true);
    EXPECT_TRUE(Helper::checkCollisionAndTranslateAndRotateIfNecessary(chair, true));
    EXPECT_NEAR(chair->getWorldMin().x(), -200, 0.01);
    EXPECT_EQ(chair->getRotation(), wallAt(WEST)->getRotation());
    EXPECT_NE(chair->getRotation(), Rotation());

    Helper::adjustRotationAfterCollisionWithInnerPlane(lamp, {innerFaceAt(WEST)->getObjectId()});
    EXPECT_EQ(lamp->getRotation(), Rotation());
    Helper::adjustRotationAfterCollisionWithInnerPlane(
        chair, {floor()->getObjectId(), innerFaceAt(SOUTH)->getObjectId(), innerFaceAt(EAST)->getObjectId()});
    EXPECT_EQ(chair->getRotation(), wallAt(SOUTH)->getRotation());
}

TEST_F(Manipulation, furnitureTurnsToNoWallThatItOnlyTouchesOrThatAnotherPieceHits) {
    const Translation place = chair->getTranslation();
    for (int angle = 10; angle < 90; angle += 10) {
        chair->setRotation({E_AO_YXY, 0, 0, double(angle)});
        chair->setTranslation(place + Translation(-110, 0, 0));
        EXPECT_TRUE(Helper::checkCollisionAndTranslateAndRotateIfNecessary(chair, false));
        EXPECT_FALSE(Helper::checkCollisionAndTranslateAndRotateIfNecessary(chair, true)) << angle;
    }

    const ObjectPtr cupboard = putOnFloor(box({80, 200, 40}), {190, 0});
    EXPECT_TRUE(Helper::checkCollisionAndTranslateAndRotateIfNecessary(cupboard, false));
    const Rotation rotation = chair->getRotation();
    chair->setTranslation(place + Translation(0, -5, 0));
    EXPECT_TRUE(Helper::checkCollisionAndTranslateAndRotateIfNecessary(chair, true));
    EXPECT_EQ(chair->getRotation(), rotation);
}

TEST_F(Manipulation, anObjectIsGrabbedWhereItTouchesItsParent) {
    lookFrom({-50, 200, 140}, {0, 60, -50});
    const ObjectPtr painting = putAtWall(box({60, 40, 4}), {50, -150}, 100);
    const struct {
        ObjectPtr object;
        Vector3 anchor;
        float below; ///< its origin
    } cases[] = {{chair, {-80, 0, -60}, 45}, {lamp, {40, 76, -20}, 20}};
    for (const auto& [object, anchor, below] : cases) {
        const auto [x, y] = pixelOf(anchor);
        BASE::Vector2 onScreen;
        Vector3 onSurface, point;
        ASSERT_TRUE(Helper::calculateGhostOffsets(object, x + 10.5, y - 19.5, onScreen, onSurface));
        EXPECT_LT(onScreen.distance({10, -20}), 1);
        EXPECT_LT(onSurface.distance({0, -below, 0}), 2);
        ASSERT_TRUE(Helper::calculateStartPoint(object, x, y, point));
        EXPECT_LT(point.distance(object->getTranslation().toVector3() + onSurface), 0.01);
    }

    BASE::Vector2 onScreen;
    Vector3 onSurface;
    EXPECT_TRUE(Helper::calculateGhostOffsets(painting, 0, 0, onScreen, onSurface));
    EXPECT_LT(onSurface.length(), 5);
    EXPECT_FALSE(Helper::calculateGhostOffsets(pane, 0, 0, onScreen, onSurface)) << "in a wall";
    EXPECT_FALSE(Helper::calculateOffset(lamp, 1, 1, onSurface)) << "beside the table";
    lookFrom({0, 200, 140}, {200, 60, 0});
    EXPECT_FALSE(Helper::calculateGhostOffsets(chair, 0, 0, onScreen, onSurface)) << "left of the view";
}

TEST_F(Manipulation, aToolSelectsItsObjectAlone) {
    workSpace.select(lamp);
    workSpace.select(chair);
    for (const ObjectPtr& object : {chair, table}) {
        Helper::checkAndSetObjectSelection(object->getObjectId());
        EXPECT_THAT(workSpace.getAllSelectedIds(), testing::ElementsAre(object->getObjectId()));
    }
}

TEST_F(Manipulation, queriesTellWhatIsUnderAPixel) {
    ModelQueryManager& queries = *workSpace.getQueryManager(0);
    const auto [x, y] = pixelOf({40, 90, -20});
    ASSERT_TRUE(queries.performQuery(x, y, true, {}));
    EXPECT_EQ(queries.getResultObjectName(), lamp->getName());
    EXPECT_EQ(queries.getResultObjectParentName(), table->getName());
    EXPECT_NEAR(queries.getIntersectY(), 93, 3);

    ASSERT_TRUE(
        queries.performQueryFilterID(x, y, true, {"unknown", lamp->getObjectId(), table->getObjectId()}));
    EXPECT_EQ(queries.getResultObjectType(), "Plane");
    EXPECT_TRUE(isInnerPlane(queries.getResultObjectName()));
    EXPECT_FALSE(isGroundPlane(queries.getResultObjectName()));
    EXPECT_TRUE(isObjectDerivedFrom(pane->getObjectId(), "Object"));
    EXPECT_FALSE(isObjectDerivedFrom(lamp->getObjectId(), "Window"));

    EXPECT_FALSE(queries.searchObject(x, y, MODEL::Door::getRTTIst(), true, {}));
    EXPECT_EQ(queries.getResultDistance(), -1);
    EXPECT_EQ(queries.getResultObjectParentName(), "");
}

TEST_F(Manipulation, aViewWithoutPerspectiveIsNeverInside) {
    const auto isInside = [this] {
        return isNavigationInsideFloorplan(
            NAVIGATION::NavigationHandler::getInstance()->getCurrentNavigation(), floorplan());
    };
    EXPECT_TRUE(isInside());
    lookFrom({500, 100, 0}, {0, 100, 0});
    EXPECT_FALSE(isInside());

    BASE::Camera camera;
    camera.setPositon({0, 100, 0});
    EXPECT_TRUE(isCameraInsideFloorplan(&camera, floorplan()));
    camera.setOrthographic(true);
    EXPECT_FALSE(isCameraInsideFloorplan(&camera, floorplan()));
}

} // namespace Brenlix::TESTS
