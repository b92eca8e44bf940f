#include "globals/progress/StateHandler.h"
#include "model/Door.h"
#include "tests/support/RecordedLog.h"
#include "tests/toolbox/RoomWithOpenings.h"
#include "tests/toolbox/Surface.h"
#include "toolbox/GeometryToolbox.h"

namespace Brenlix::TOOLBOX {

using BASE::Scaling;
using BASE::Vector3;

namespace {

/// The first wall's faces are 376 and 424 cm long and 250 cm high; its frame is the world's.
constexpr double INNER_AREA = 376 * 250, OUTER_AREA = 424 * 250;

class BreakthroughHelperTest : public testing::Test, protected RoomWithOpenings {
protected:
    void expectHoles(double area) {
        EXPECT_NEAR(inner->getArea(), INNER_AREA - area, 1);
        EXPECT_NEAR(outer->getArea(), OUTER_AREA - area, 1);
    }

    static QString message() { return StateHandler::getInstance()->getCurrentMessage(); }

    const SmartPtr<MODEL::Plane> inner = room.plane(0, MODEL::E_PLANE_INNERWALL);
    const SmartPtr<MODEL::Plane> outer = room.plane(0, MODEL::E_PLANE_OUTERWALL);
    TESTS::RecordedLog log;
};

bool hasVertexAt(MODEL::Plane& plane, const Vector3& place) {
    const BASE::Matrix4x4 toWorld = plane.getWorldMatrix();
    const std::vector<BASE::Vertex> vertices = plane.getGeometry()->getVertexDataRef().getVertices();
    return std::any_of(vertices.begin(), vertices.end(), [&](const BASE::Vertex& vertex) {
        return (toWorld * vertex.getPoint()).distance(place) < 0.01;
    });
}

} // namespace

TEST_F(BreakthroughHelperTest, linesTheOpeningThroughTheWall) {
    const Window windows[] = {
        hang({100, 120, 10}, 80, 150),
        hang({50, 240, 5}, 220, 150, Scaling(2, 0.5, 3)),
    };
    for (const Window& window : windows) {
        const float x = static_cast<float>(window->getTranslation().xTrans());
        ASSERT_TRUE(cut(window));
        EXPECT_EQ(window->getTranslation(), BASE::Translation(x, 150, 0));
        for (const float edge : {x - 50, x + 50}) {
            for (const float height : {90, 210}) {
                EXPECT_TRUE(hasVertexAt(*inner, {edge, height, 12}));
                EXPECT_TRUE(hasVertexAt(*outer, {edge, height, -12}));
            }
        }
        const auto& reveals = window->getBreakthroughs().front()->getFillPlanes();
        ASSERT_EQ(reveals.size(), 4u);
        expectSurface(*reveals[0], {x - 50, 90, -12}, {x - 50, 210, 12}, {1, 0, 0});
        expectSurface(*reveals[1], {x + 50, 90, -12}, {x + 50, 210, 12}, {-1, 0, 0});
        expectSurface(*reveals[2], {x - 50, 90, -12}, {x + 50, 90, 12}, {0, 1, 0});
        expectSurface(*reveals[3], {x - 50, 210, -12}, {x + 50, 210, 12}, {0, -1, 0});
        EXPECT_NEAR(reveals[0]->getArea(), 120 * 24, 0.1);
        EXPECT_NEAR(reveals[3]->getArea(), 100 * 24, 0.1);
    }
    expectHoles(2 * 100 * 120);
    expectSurface(*inner, {12, 0, 12}, {388, 250, 12}, {0, 0, 1});
    expectSurface(*outer, {-12, 0, -12}, {412, 250, -12}, {0, 0, -1});
}

TEST_F(BreakthroughHelperTest, keepsHolesInTheirPlaceInTurnedWalls) {
    // Down to the floor, in the wall that runs along z at x = 400.
    const Window door = hang({100, 210, 10}, 80, 105, Scaling(), 1);
    ASSERT_TRUE(cut(door));
    for (const float z : {30, 130}) {
        EXPECT_TRUE(hasVertexAt(*room.plane(1, MODEL::E_PLANE_INNERWALL), {388, 0, z}));
        EXPECT_TRUE(hasVertexAt(*room.plane(1, MODEL::E_PLANE_OUTERWALL), {412, 210, z}));
    }
    EXPECT_NEAR(room.plane(1, MODEL::E_PLANE_INNERWALL)->getArea(), 276 * 250 - 100 * 210, 1);
    const auto& reveals = door->getBreakthroughs().front()->getFillPlanes();
    expectSurface(*reveals[0], {388, 0, 30}, {412, 210, 30}, {0, 0, 1});
}

TEST_F(BreakthroughHelperTest, removingAnOpeningKeepsTheOthers) {
    const Window first = hang({100, 120, 10}, 80, 150);
    const Window second = hang({60, 60, 10}, 250, 150, Scaling(1, 1, 3));
    ASSERT_TRUE(cut(first));
    ASSERT_TRUE(cut(second));
    room.wall(0)->addBreakthrough(first->getBreakthroughs().front()); // as stored walls list theirs

    ASSERT_TRUE(close(second));
    EXPECT_EQ(second->getTranslation(), BASE::Translation(250, 150, (24 + 30) / 2));
    expectHoles(100 * 120);
    EXPECT_FALSE(close(second)); // nothing to remove any more

    ASSERT_TRUE(cut(second));
    ASSERT_TRUE(close(first));
    expectHoles(60 * 60);
    EXPECT_TRUE(hasVertexAt(*inner, {220, 120, 12}));
}

TEST_F(BreakthroughHelperTest, refusesWhatDoesNotFit) {
    ASSERT_TRUE(cut(hang({100, 120, 10}, 200, 150)));
    const SmartPtr<BASE::Geometry> before = inner->getGeometry();
    const char *edge = "befindet sich zu dicht am Rand der Wand.", *size = "ist zu groß für diese Wand.",
               *overlap = "dürfen andere Objekte nicht überlagern oder berühren.", *nothing = nullptr;
    const struct {
        Vector3 size;
        float x, y;
        const char* refusal;
    } cases[] = {
        {{50, 50, 10}, 0, 100, edge},  // beyond both faces
        {{50, 50, 10}, 26, 100, size}, // beyond the inner one
        {{50, 50, 10}, 37 - 0.08f, 100, size},  {{50, 50, 10}, 37 - 0.05f, 25 - 0.059f, nothing},
        {{50, 260, 10}, 100, 130, size},        {{50, 50, 10}, 100, 25 - 0.06f, edge},
        {{50, 50, 10}, 100, 225 + 0.06f, edge}, {{50, 50, 10}, 160, 150, overlap},
        {{50, 50, 10}, 125, 150, overlap},  // touches
        {{300, 50, 10}, 200, 150, overlap}, // crosses
        {{20, 240, 10}, 200, 125, overlap},     {{50, 50, 10}, 340, 150, nothing},
    };
    for (const auto& [boxSize, x, y, refusal] : cases) {
        SCOPED_TRACE(testing::Message() << x << ", " << y);
        const Window window = hang(boxSize, x, y);
        const BASE::Translation place = window->getTranslation();
        BuildBreakthroughHelper helper(window);
        EXPECT_EQ(helper.validate(ground), !refusal);
        if (refusal) {
            EXPECT_TRUE(message().endsWith(refusal)) << message().toStdString();
            EXPECT_EQ(helper.isValid(), refusal != overlap);
        }
        EXPECT_EQ(window->getTranslation(), place);
        EXPECT_TRUE(window->getBreakthroughs().empty());
        EXPECT_EQ(inner->getGeometry(), before);
        // What was refused is in nobody's way.
        EXPECT_EQ(registry->removeBreakthrough(helper.getBreakthrough(), ground), !refusal);
    }
}

TEST_F(BreakthroughHelperTest, failuresLeaveTheRegistryAsItWas) {
    const Window first = hang({100, 120, 10}, 80, 150), second = hang({100, 120, 10}, 250, 150);
    ASSERT_TRUE(cut(first));
    // A damaged opening makes all others of the wall fail.
    const SmartPtr<MODEL::Breakthrough> orphan = new MODEL::Breakthrough(nullptr, inner, outer);
    room.wall(0)->addBreakthrough(orphan);
    log.takeTexts();
    EXPECT_FALSE(cut(second));
    EXPECT_EQ(log.takeTexts(), std::vector<std::string>{"Parent of breakthrough isn't an object"});
    registry->removeBreakthrough(first->getBreakthroughs().front(), ground);
    EXPECT_FALSE(close(first));
    expectHoles(100 * 120);

    room.wall(0)->removeBreakthrough(orphan);
    EXPECT_FALSE(cut(hang({20, 20, 10}, 80, 150))); // where the first one still is
    EXPECT_TRUE(cut(second));
}

TEST_F(BreakthroughHelperTest, copesWithHolesThatStoredWallsMayHave) {
    const std::pair<Vector3, BASE::Vector2> holes[] = {
        {{40, 160, 10}, {100, 125}},  {{160, 40, 10}, {100, 125}}, // crosses the first one
        {{20, 20, 10}, {100, 125}},                                // within it
        {{100, 100, 10}, {300, 250}},                              // half of it in the wall
        {{10, 250, 10}, {200, 125}},                               // divides the wall
        {{100, 100, 10}, {900, 125}},                              // outside
    };
    for (const auto& [size, place] : holes) {
        const Window window = hang(size, place.x(), place.y());
        const SmartPtr<MODEL::Breakthrough> opening = new MODEL::Breakthrough(window.get(), inner, outer);
        const SmartPtr<BASE::Geometry> outline = new BASE::Geometry;
        const float x = size.x() / 2, y = size.y() / 2;
        outline->getVertexDataRef() << BASE::Vertex({-x, -y, 0}) << BASE::Vertex({-x, y, 0})
                                    << BASE::Vertex({x, y, 0}) << BASE::Vertex({x, -y, 0})
                                    << BASE::DataArrayRef::end;
        opening->setFrontHoleGeometry(outline);
        opening->setBackHoleGeometry(outline);
        window->addBreakthrough(opening);
    }
    ASSERT_TRUE(cut(hang({50, 50, 10}, 240, 100)));
    expectHoles(2 * 40 * 160 - 40 * 40 + 100 * 50 + 10 * 250 + 50 * 50);
}

TEST_F(BreakthroughHelperTest, carriesMaterialsOver) {
    const auto material = [](double shininess) {
        const SmartPtr<BASE::Material> result = new BASE::Material;
        result->setShininess(shininess);
        result->setFixedBaseWidth(50);
        result->setFixedBaseHeight(80);
        return result;
    };
    const SmartPtr<BASE::Geometry> before = inner->getGeometry();
    for (const unsigned int index : {0, 1, 7})
        before->addMaterialLayer(new BASE::MaterialLayer(material(10 + index), index));
    outer->getGeometry()->addMaterialLayer(new BASE::MaterialLayer(material(20), 0));
    GeometryToolbox::getInstance()->updateGeometryMaterialTexcoords(before, before->getMaterial(0));

    const Window window = hang({100, 120, 10}, 80, 150);
    ASSERT_TRUE(cut(window));
    const auto layers = [](MODEL::Plane& plane) {
        std::vector<std::pair<double, unsigned int>> result;
        for (const SmartPtr<BASE::MaterialLayer>& layer : plane.getGeometry()->getAllMaterialLayer())
            result.emplace_back(layer->getMaterial()->getShininess(), layer->getTextureCoordinateIndex());
        return result;
    };
    using Layers = std::vector<std::pair<double, unsigned int>>;
    EXPECT_EQ(layers(*inner), (Layers{{10, 0}, {11, 1}}));
    EXPECT_EQ(layers(*outer), (Layers{{20, 0}}));
    EXPECT_NE(inner->getGeometry()->getMaterial(0), before->getMaterial(0));
    for (const SmartPtr<MODEL::Plane>& reveal : window->getBreakthroughs().front()->getFillPlanes())
        EXPECT_EQ(layers(*reveal), (Layers{{10, 0}, {11, 0}}));

    // The texture stays where it was.
    const auto at = [](BASE::Geometry& geometry, const Vector3& place) {
        for (const BASE::Vertex& vertex : geometry.getVertexDataRef().getVertices())
            if (vertex.getPoint().distance(place) < 0.01) return vertex.getTextureCoordinates().at(0);
        return BASE::Vector2(-1, -1);
    };
    for (const Vector3& corner : {Vector3(-188, 0, -125), Vector3(188, 0, -125), Vector3(188, 0, 125)})
        EXPECT_EQ(at(*inner->getGeometry(), corner), at(*before, corner));
}

TEST_F(BreakthroughHelperTest, needsAWallWithOneInnerFace) {
    const auto expectNothing = [](const auto& helper) {
        EXPECT_FALSE(helper.isValid());
        EXPECT_FALSE(helper.getParentWall() || helper.getParentPlane() || helper.getOppositePlane() ||
                     helper.getOriginalParentGeom() || helper.getNewParentGeom());
    };
    const Window window = hang({100, 120, 10}, 80, 150);
    EXPECT_TRUE(BuildBreakthroughHelper(window->getObjectId()).isValid());
    EXPECT_EQ(BreakthroughHelper(window).getOriginalOppositeGeom(), outer->getGeometry());
    expectNothing(DeleteBreakthroughHelper(window)); // it has no opening

    expectNothing(BreakthroughHelper(SmartPtr<MODEL::Object>()));
    expectNothing(BreakthroughHelper(inner->getObjectId()));
    expectNothing(BuildBreakthroughHelper(new MODEL::Door(ground)));
    BuildBreakthroughHelper furniture(new MODEL::Object(room.wall(0)));
    expectNothing(furniture);
    EXPECT_FALSE(furniture.validate(ground) || furniture.calculate() || furniture.getBreakthrough());
    EXPECT_EQ(furniture.getTranslation(), BASE::Translation());

    room.wall(0)->addPlane(new MODEL::Plane(room.wall(0), MODEL::E_PLANE_INNERWALL));
    expectNothing(BreakthroughHelper(window));
}

} // namespace Brenlix::TOOLBOX
