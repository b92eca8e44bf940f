#pragma once

#include "model/Ground.h"
#include "model/Window.h"
#include "tests/support/ReferenceRoom.h"
#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/BuildBreakthroughHelper.h"
#include "toolbox/DeleteBreakthroughHelper.h"
#include "toolbox/MeasurementHandler.h"

namespace Brenlix::TOOLBOX {

/// A room whose windows open its walls, and close them again, as the commands of the program do it.
struct RoomWithOpenings {
    using Window = SmartPtr<MODEL::Window>;

    RoomWithOpenings() = default;
    explicit RoomWithOpenings(const std::vector<BASE::Vector2>& corners) : room(corners) {}
    ~RoomWithOpenings() { registry->clear(); }

    /// A window of this size in front of a wall, its middle at x along the wall and at height y.
    Window hang(const BASE::Vector3& size, float x, float y, const BASE::Scaling& scaling = BASE::Scaling(),
                size_t wall = 0) {
        const Window window = new MODEL::Window(room.wall(wall));
        window->setGeometry(new BASE::Geometry);
        window->getGeometry()->getVertexDataRef()
            << BASE::Vertex(size * -0.5f) << BASE::Vertex(size * 0.5f) << BASE::DataArrayRef::end;
        window->setScaling(scaling);
        window->setTranslation({x, y, 50});
        room.wall(wall)->addBreakthroughObject(window);
        return window;
    }

    bool cut(const Window& window) {
        BuildBreakthroughHelper helper(window);
        if (!helper.validate(ground) || !helper.calculate() || !helper.processMaterials()) return false;
        showFaces(helper);
        window->addBreakthrough(helper.getBreakthrough());
        window->setTranslation(helper.getTranslation());
        return true;
    }
    bool close(const Window& window) {
        DeleteBreakthroughHelper helper(window);
        if (!helper.validate(ground) || !helper.calculate() || !helper.processMaterials()) return false;
        showFaces(helper);
        for (const SmartPtr<MODEL::Breakthrough>& opening : helper.getBreakthroughsToDelete()) {
            registry->removeBreakthrough(opening, ground);
            window->removeBreakthrough(opening);
        }
        window->setTranslation(helper.getTranslation());
        return true;
    }

    TESTS::ReferenceRoom room;
    const SmartPtr<MODEL::Ground> ground = room.room->getGround();
    BreakthroughCollisionHandler* const registry = BreakthroughCollisionHandler::getInstance();

private:
    static void show(MODEL::Plane& plane, const SmartPtr<BASE::Geometry>& geometry) {
        plane.setGeometry(geometry);
        plane.setArea(MeasurementHandler::getInstance()->getPlaneArea(&plane));
    }
    static void showFaces(const BreakthroughHelper& helper) {
        show(*helper.getParentPlane(), helper.getNewParentGeom());
        show(*helper.getOppositePlane(), helper.getNewOppositeGeom());
    }
};

} // namespace Brenlix::TOOLBOX
