#include "toolbox/MeasurementHandler.h"

#include "base/math/BoundingBox3.h"
#include "globals/Constants.h"
#include "model/Breakthrough.h"
#include "model/Ground.h"
#include "model/Window.h"
#include "tests/support/RecordedLog.h"
#include "tests/toolbox/RoomWithOpenings.h"

#include <gmock/gmock.h>

namespace Brenlix::TOOLBOX {

using BASE::Vector2;
using BASE::Vector3;
using testing::ElementsAre;

namespace {

MeasurementHandler* handler() {
    return MeasurementHandler::getInstance();
}

void setBox(BASE::Node& node, const Vector3& min, const Vector3& max) {
    node.setGeometry(new BASE::Geometry);
    node.getGeometry()->getVertexDataRef() << BASE::Vertex(min) << BASE::Vertex(max);
}

/// An object on something, with this box around its origin.
SmartPtr<MODEL::Object> place(const SmartPtr<BASE::BaseObject>& parent, const Vector3& min,
                              const Vector3& max) {
    const SmartPtr<MODEL::Object> object = new MODEL::Object(parent);
    setBox(*object, min, max);
    dynamic_cast<BASE::Node&>(*parent).attach(object.get());
    return object;
}

/// West, east, north, south and from the parent; nothing when it can't be measured.
std::vector<double> distances(const SmartPtr<MODEL::Object>& object) {
    if (!handler()->update(object)) return {};
    std::vector<double> result;
    for (const char* name : {"west", "east", "north", "south", "parent_dist"})
        result.push_back(std::round(object->getAttributeGroup("distance")[name].getNumValue() * 1000) / 1000);
    return result;
}

class MeasurementHandlerTest : public testing::Test {
protected:
    TESTS::ReferenceRoom room;
    SmartPtr<MODEL::Plane> inner = room.plane(0, MODEL::E_PLANE_INNERWALL);
    SmartPtr<MODEL::Plane> ground = room.room->getGround()->getPlanesByType(MODEL::E_PLANE_GROUND).front();
};

} // namespace

TEST_F(MeasurementHandlerTest, objectsAreMeasuredFromWhatTheyStandOn) {
    const SmartPtr<MODEL::Object> table = place(ground, {-50, -37.5f, -40}, {50, 37.5f, 40});
    table->setTranslation({0, 40.5, 0});
    EXPECT_THAT(distances(table), ElementsAre(DOUBLE_INF, DOUBLE_INF, DOUBLE_INF, DOUBLE_INF, 3));

    const SmartPtr<MODEL::Object> vase = place(table, {-5, 0, -5}, {5, 30, 5});
    vase->setTranslation({10, 37.5, -20});
    EXPECT_THAT(distances(vase), ElementsAre(60, 40, 60, 20, 0));
    EXPECT_THAT(distances(vase), ElementsAre(60, 40, 60, 20, 0)); // in place of the old values

    // The inner face is 376 long and 250 high.
    const SmartPtr<MODEL::Object> picture = place(inner, {-50, 2, -20}, {50, 4, 60});
    EXPECT_THAT(distances(picture), ElementsAre(138, 138, 105, 65, 2));
    picture->setTranslation({30, 1, 5});
    EXPECT_THAT(distances(picture), ElementsAre(168, 108, 110, 60, 3));
}

TEST_F(MeasurementHandlerTest, openingsAreMeasuredOnTheirWallsFace) {
    const SmartPtr<MODEL::Window> window = new MODEL::Window(room.wall(0));
    setBox(*window, {-40, -60, -5}, {40, 60, 5});
    room.wall(0)->addBreakthroughObject(window);
    window->setTranslation({100, 150, 0});
    EXPECT_FALSE(handler()->update(window)); // it has no opening yet
    EXPECT_FALSE(window->existAttributeGroup("distance"));

    window->addBreakthrough(
        new MODEL::Breakthrough(window.get(), inner, room.plane(0, MODEL::E_PLANE_OUTERWALL)));
    // The face begins 12 after the wall, and its z axis points down.
    EXPECT_THAT(distances(window), ElementsAre(48, 248, 40, 90, -17));

    EXPECT_FALSE(handler()->update(place(room.wall(0), {0, 0, 0}, {1, 1, 1})));
    EXPECT_FALSE(handler()->update(place(room.plane(0, MODEL::E_PLANE_TOPWALL), {0, 0, 0}, {1, 1, 1})));
    EXPECT_FALSE(handler()->update(new MODEL::Object));
    EXPECT_FALSE(handler()->update(nullptr));
}

TEST(OpeningMeasurementTest, revealsDoNotCountAsTheWindow) {
    RoomWithOpenings room;
    const RoomWithOpenings::Window window = room.hang({80, 120, 10}, 100, 150);
    ASSERT_TRUE(room.cut(window));
    EXPECT_THAT(distances(window), ElementsAre(48, 248, 40, 90, -17));
}

TEST_F(MeasurementHandlerTest, objectsHaveASizeOfTheirOwnAndOneOnTheirParent) {
    const SmartPtr<MODEL::Object> table = place(ground, {-50, -30, -40}, {50, 30, 40});
    const SmartPtr<MODEL::Object> vase = place(table, {-5, 0, -10}, {5, 30, 10});
    vase->setReceiveParentScaling(true);
    table->setScaling({2, 1, 1});
    vase->setScaling({1, 1, 3});
    vase->setRotation(BASE::Rotation(E_AO_XYZ, 0, 90, 0));

    double x, z, y;
    ASSERT_TRUE(handler()->calculateObjectDimension(vase, x, z, y));
    EXPECT_THAT((std::vector{x, z, y}), ElementsAre(10, 60, 30));
    ASSERT_TRUE(handler()->calculateObjectDimensionOnParent(vase, x, z, y));
    EXPECT_THAT((std::vector{std::round(x), std::round(z), std::round(y)}), ElementsAre(120, 10, 30));
    EXPECT_FALSE(handler()->calculateObjectDimension(nullptr, x, z, y));
    EXPECT_FALSE(handler()->calculateObjectDimensionOnParent(new MODEL::Object, x, z, y));
}

TEST_F(MeasurementHandlerTest, planesHaveAnArea) {
    EXPECT_NEAR(handler()->getPlaneArea(inner), 376 * 250, 1);
    EXPECT_NEAR(handler()->getPlaneArea(ground), 376 * 276, 1);
    EXPECT_EQ(handler()->getPlaneArea(nullptr), 0);
    EXPECT_EQ(handler()->getPlaneArea(new MODEL::Plane(nullptr, MODEL::E_PLANE_GROUND)), 0);
}

TEST(PathTest, areaIsInWholeSquareCentimetres) {
    const struct {
        std::vector<Vector2> path;
        double area;
        bool winding;
    } cases[] = {
        {{{0, 0}, {100, 0}, {100, 100}, {0, 100}}, 10000, true},
        {{{0, 100}, {100, 100}, {100, 0}, {0, 0}}, 10000, false},
        {{{0, 0}, {5, 0}, {5, 2.5f}, {0, 2.5f}}, 12, true},
        {{{0, 0}, {0.5f, 0}, {0.5f, 0.5f}, {0, 0.5f}}, 0, false},
        {{{0, 0}, {100, 100}}, 0, false},
    };
    for (const auto& [path, area, winding] : cases) {
        EXPECT_EQ(handler()->getPathArea(path), area);
        EXPECT_EQ(handler()->getPathWinding(path), winding) << area;
    }
}

TEST_F(MeasurementHandlerTest, onlyInnerFacesOfWallsAreAnnounced) {
    TESTS::RecordedLog log;
    handler()->clear();
    EXPECT_TRUE(handler()->addPlane(inner));
    EXPECT_FALSE(handler()->addPlane(inner));
    EXPECT_FALSE(handler()->addPlane(nullptr));
    EXPECT_TRUE(log.takeTexts().empty());

    EXPECT_FALSE(handler()->addPlane(ground));
    const SmartPtr<MODEL::Plane> top = room.plane(0, MODEL::E_PLANE_TOPWALL);
    EXPECT_FALSE(handler()->addPlane(top));
    EXPECT_FALSE(handler()->addPlane(top)); // said once
    EXPECT_THAT(log.takeTexts(),
                ElementsAre("Could not add plane to measurementhandler because parent of plane is no wall",
                            "Plane to add to the measurementhandler neither innerwall, ground nor ceiling"));

    handler()->clear();
    handler()->addFloorplan(room.floorplan);
    EXPECT_FALSE(handler()->addPlane(inner));
    EXPECT_TRUE(log.takeTexts().empty());
}

} // namespace Brenlix::TOOLBOX
