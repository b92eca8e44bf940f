#include "globals/StateHandler.h"
#include "model/Door.h"
#include "model/Window.h"
#include "tests/support/RecordedLog.h"
#include "tests/support/ReferenceRoom.h"
#include "tests/toolbox/Surface.h"
#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/BuildBreakthroughHelper.h"
#include "toolbox/DeleteBreakthroughHelper.h"
#include "toolbox/GeometryToolbox.h"
#include "toolbox/MeasurementHandler.h"

namespace Brenlix::TOOLBOX {

using BASE::Scaling;
using BASE::Vector3;
using Window = SmartPtr<MODEL::Window>;

namespace {

/// The first wall's faces are 376 and 424 cm long and 250 cm high; its frame is the world's.
constexpr double INNER_AREA = 376 * 250, OUTER_AREA = 424 * 250;

class BreakthroughHelperTest : public testing::Test {
protected:
    /// A window of this size in front of a wall, its middle at x along the wall and at height y.
    Window hang(const Vector3& size, float x, float y, const Scaling& scaling = Scaling(), size_t wall = 0) {
        const Window window = new MODEL::Window(room.wall(wall));
        window->setGeometry(new BASE::Geometry);
        window->getGeometry()->getVertexDataRef()
            << BASE::Vertex(size * -0.5f) << BASE::Vertex(size * 0.5f) << BASE::DataArrayRef::end;
        window->setScaling(scaling);
        window->setTranslation({x, y, 50});
        room.wall(wall)->addBreakthroughObject(window);
        return window;
    }

    static void show(MODEL::Plane& plane, const SmartPtr<BASE::Geometry>& geometry) {
        plane.setGeometry(geometry);
        plane.setArea(MeasurementHandler::getInstance()->getPlaneArea(&plane));
    }

    // As the commands of the program do it.
    bool cut(const Window& window) {
        BuildBreakthroughHelper helper(window);
        if (!helper.validate(ground) || !helper.calculate() || !helper.processMaterials()) return false;
        show(*helper.getParentPlane(), helper.getNewParentGeom());
        show(*helper.getOppositePlane(), helper.getNewOppositeGeom());
        window->addBreakthrough(helper.getBreakthrough());
        window->setTranslation(helper.getTranslation());
        return true;
    }
    bool close(const Window& window) {
        DeleteBreakthroughHelper helper(window);
        if (!helper.validate(ground) || !helper.calculate() || !helper.processMaterials()) return false;
        show(*helper.getParentPlane(), helper.getNewParentGeom());
        show(*helper.getOppositePlane(), helper.getNewOppositeGeom());
        for (const SmartPtr<MODEL::Breakthrough>& opening : helper.getBreakthroughsToDelete()) {
            registry->removeBreakthrough(opening, ground);
            window->removeBreakthrough(opening);
        }
        window->setTranslation(helper.getTranslation());
        return true;
    }

    void expectHoles(double area) {
        EXPECT_NEAR(inner->getArea(), INNER_AREA - area, 1);
        EXPECT_NEAR(outer->getArea(), OUTER_AREA - area, 1);
    }

    static QString message() { return StateHandler::getInstance()->getCurrentMessage(); }

    TESTS::ReferenceRoom room;
    const SmartPtr<MODEL::Ground> ground = room.room->getGround();
    const SmartPtr<MODEL::Plane> inner = room.plane(0, MODEL::E_PLANE_INNERWALL);
    const SmartPtr<MODEL::Plane> outer = room.plane(0, MODEL::E_PLANE_OUTERWALL);
    BreakthroughCollisionHandler* const registry = BreakthroughCollisionHandler::getInstance();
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

} // namespace Brenlix::TOOLBOX
