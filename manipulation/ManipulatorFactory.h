#pragma once

#include "base/registry/RTTI.h"
#include "manipulation/ManipulatorBase.h"
#include "manipulation/Press.h"

#include <optional>

class QDropEvent;

namespace Brenlix::WORKBENCH {
class ModelQueryManager;
}

namespace Brenlix::MANIPULATION {

/// Decides from the mode, the tool, the selection and what lies under the pointer whether an event of the 3D
/// view starts an interaction. Some events need no manipulator: they select, or open a page of the dock.
class ManipulatorFactory {
public:
    ManipulatorFactory();
    ~ManipulatorFactory();

    ManipulatorPtr createManipulator(QEvent* event); ///< null when nothing starts

private:
    bool reinit();

    ManipulatorPtr createMouseButtonPressedManipulator(const QMouseEvent& event);
    ManipulatorPtr createLeftMouseButtonPressedWMPlanesManipulator();
    ManipulatorPtr createLeftMouseButtonPressedWMObjectsManipulator(const QMouseEvent& event);
    ManipulatorPtr createMouseMoveManipulator(const QMouseEvent& event);
    ManipulatorPtr createKeyPressManipulator(int key);
    void leaveLight();
    ManipulatorPtr createDragEnterManipulator();
    ManipulatorPtr createDropManipulator(const QDropEvent& event);
    ManipulatorPtr createWallTool();
    ManipulatorPtr createGroundPlotTool();
    ManipulatorPtr createLightTool();
    ManipulatorPtr createObjectTool(const std::string& objectId); ///< those that take mouse and keys alike

    void handleDoubleClick(const QMouseEvent& event);
    void showPickedMaterial();

    bool pickForPress(const QMouseEvent& event);
    /// The next object behind the selected one; behind the last, the first again.
    bool pickBehindSelection(const QMouseEvent& event, bool exactTriangles);
    void pickLightNearby(const QPoint& pixel); ///< unless one has been picked
    bool pickForDoubleClick(const QMouseEvent& event);
    bool isPicked(const BASE::ClassRecord& kind) const; ///< or one derived from it
    bool isKeyValid(int key) const;
    bool dragsObjects() const; ///< with the present tool
    void selectObject();
    void selectClicked(const QMouseEvent& release);

    SmartPtr<WORKBENCH::WorkSpace> m_workSpace;
    WORKBENCH::ModelQueryManager* m_query = nullptr;

    std::optional<Press> m_held; ///< on an object, by the select tool: a long hold moves it

    struct Clicked {
        Press press;
        std::string id;
    };
    /// What a click with Control or Shift selects. A drag with them takes what is in front, as any drag does.
    std::optional<Clicked> m_clicked;
};

} // namespace Brenlix::MANIPULATION
