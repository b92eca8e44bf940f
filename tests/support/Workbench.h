#pragma once

#include "model/Door.h"
#include "model/Floorplan.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "model/Window.h"
#include "tests/support/MessageBoxes.h"
#include "tests/support/OgreScene.h"
#include "tests/support/TestServer.h"
#include "workbench/WorkSpace.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/undo/RedoUndoManager.h"

namespace Brenlix::TESTS {

/// The workspace as the program has it after its start: active, with the real scene and the real local
/// server, and a new project in the floor-plan mode, seen from above.
///
///     struct Moving : testing::Test, Workbench {};
///     TEST_F(Moving, ...) { buildRoom(); const auto chair = putOnFloor(box({50, 90, 50}), {0, 0}); ... }
///
/// A process has one workspace; every later `Workbench` clears it. Lengths are centimetres, and a point (x,
/// y) of the plan is (x, 0, y) in the world. What can't be done throws.
class Workbench {
public:
    using Corners = std::vector<BASE::Vector2>;
    using ObjectPtr = SmartPtr<MODEL::Object>;

    static constexpr int WIDTH = 640, HEIGHT = 480; ///< of the view

    /// 400 along x and 300 along z between the inner faces, around the origin.
    static inline const Corners RECTANGLE = {{-200, -150}, {200, -150}, {200, 150}, {-200, 150}};

    Workbench();
    ~Workbench();

    OgreScene ogre;
    TestServer server;
    MessageBoxes messageBoxes;
    WORKBENCH::WorkSpace& workSpace;
    WORKBENCH::RedoUndoManager& undoManager;

    WORKBENCH::Project& project() const { return *workSpace.getProject(); }
    SmartPtr<MODEL::Floorplan> floorplan() const { return project().getFloorplan(0); } ///< null under a lock
    FLOORCONSTRUCT::FloorConstruct& construct() const;

    // The room

    void draw(const Corners& corners); ///< appends them to the open chain, each as one undo step

    /// Draws, closes and builds, and goes over to furnishing. The undo stack is empty afterwards.
    void buildRoom(const Corners& corners = RECTANGLE);

    SmartPtr<MODEL::Room> room() const { return floorplan()->getRooms().at(0); }
    SmartPtr<MODEL::Plane> floor() const;
    SmartPtr<MODEL::Plane> ceiling() const;
    SmartPtr<MODEL::Wall> wallAt(const BASE::Vector2& point) const; ///< the nearest
    SmartPtr<MODEL::Plane> innerFaceAt(const BASE::Vector2& point) const;

    // Objects that stand nowhere yet. Their geometry is centred on their origin.

    /// Downloaded and read; a door or a window where the catalog says so.
    static ObjectPtr catalogObject(unsigned int catalogId);

    /// A plain one, of width, height and depth.
    static ObjectPtr box(const BASE::Vector3& size, const ObjectPtr& blank = new MODEL::Object);
    static ObjectPtr door() { return box({90, 200, 10}, new MODEL::Door(nullptr)); }
    static ObjectPtr window() { return box({100, 120, 8}, new MODEL::Window(nullptr)); }

    // Each is one undo step, as a drop from the catalog is, and returns the object.

    ObjectPtr putOnFloor(const ObjectPtr& object, const BASE::Vector2& point);
    ObjectPtr putUnderCeiling(const ObjectPtr& object, const BASE::Vector2& point);
    ObjectPtr putOnTop(const ObjectPtr& object, const ObjectPtr& carrier);

    /// At the wall that is nearest to the point, with its lower edge at that height. A door or a window gets
    /// its opening.
    ObjectPtr putAtWall(const ObjectPtr& object, const BASE::Vector2& point, float height);

    // The view. `ogre.save` then keeps its picture.

    void lookFromAbove();
    void lookFrom(const BASE::Vector3& eye, const BASE::Vector3& target);

private:
    void drop(const ObjectPtr& object, const BASE::BaseObjectPtr& parent);
    void putOnPlane(const ObjectPtr& object, const SmartPtr<MODEL::Plane>& plane, const BASE::Vector3& point);
};

} // namespace Brenlix::TESTS
