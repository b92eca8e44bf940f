#pragma once

#include "app/Actions.h"

#include <QObject>

#include <functional>
#include <vector>

namespace Brenlix::GUI {
class DockContainerWidget;
class WindowManager;
} // namespace Brenlix::GUI

namespace Brenlix::WORKBENCH {
class WorkSpace;
}

namespace Brenlix {

/// Joins one part of the window to the workspace. All controllers hear of the same events, through the
/// functions that they override, in the order in which they were made.
class BaseController : public QObject {
    Q_OBJECT

public:
    explicit BaseController(QObject* parent);
    ~BaseController() override;

    /// `tellAll(&BaseController::finishEditing)` calls that function of every controller.
    static void tellAll(void (BaseController::*event)());

    /// Enters what stands in the focused field, and ends the gesture under way in the 3D view or in a panel.
    /// Comes before every change of tool, mode or view, and before new, load, save, a modal dialog and the
    /// end.
    static void finishAllEditing();

    // The start, in this order.
    virtual void initData() {}  ///< the workspace and the window are there
    virtual void initGui() {}   ///< and the actions and the right dock: time for panels and connections
    virtual void initScene() {} ///< and the scene and the construction space

    virtual void finishEditing() {}   ///< ends the gesture under way; see `finishAllEditing`
    virtual void projectReplaced() {} ///< by a new or a loaded one, also at the start; the lock is free
    virtual void undoRedoDone() {}    ///< after either
    virtual void updateLanguage() {}  ///< after a change, and once at the start
    virtual void releaseScene() {}    ///< at the end: lets go of all that needs the renderer

protected:
    static WORKBENCH::WorkSpace& workSpace();
    static GUI::WindowManager& windowManager();
    static QAction* action(Actions::Id id) { return Actions::getInstance()->get(id); }

    /// The working mode decides which of them can be seen.
    static GUI::DockContainerWidget* rightDock();
    static void addPage(const QString& name, QWidget* page); ///< to the right dock, which owns it then

    /// Shows a page beside the menu, in place of the one that is there. It stays its caller's.
    static void showMenuPage(const QString& id, QWidget* page);

    /// Has the action hand `job` to the `JobQueue`, which finishes all editing first.
    void connectJob(Actions::Id id, const std::function<void()>& job);

    static void showChange(); ///< in the 3D view: as the moving picture now, as the still one later

private:
    static inline std::vector<BaseController*> s_all;
};

} // namespace Brenlix
