#pragma once

#include "app/Actions.h"
#include "app/Workplace.h"
#include "app/project/WorkSpaceManager.h"
#include "gui/WindowManager.h"
#include "tests/support/MessageBoxes.h"
#include "tests/support/RecordedLog.h"
#include "workbench/WorkSpace.h"

namespace Brenlix::TESTS {

/// The whole program in the test's own process, in German, as a first start leaves it: with its server, its
/// window and an empty floor plan. A process can have only one, ever. Shortcuts work once the window has been
/// activated, as `PropertyPanels` does.
///
///     struct Saving : testing::Test, Program {};
class Program : QObject {
public:
    Program();

    RecordedLog log;
    MessageBoxes messageBoxes;
    QString projectName = "Wohnung"; ///< is typed where a save asks for one; empty cancels
    Workplace workplace;

    static GUI::WindowManager& window() { return *GUI::WindowManager::getInstance(); }
    static WORKBENCH::WorkSpace& workSpace() { return *WORKBENCH::WorkSpace::getActiveWorkspace(); }
    static WORKBENCH::Project& project() { return *workSpace().getProject(); }
    PROJECTMANAGER::WorkSpaceManager& projects() const {
        return *workplace.findChild<PROJECTMANAGER::WorkSpaceManager*>();
    }

    static QAction& action(Actions::Id id) { return *Actions::getInstance()->get(id); }
    static void chooseMode(WORKBENCH::WorkSpace::E_WorkingMode mode); ///< by its tab

    // In the 3D view, in pixels from its middle.
    static void click(const QPoint& place);
    static void drawRoom();  ///< a closed rectangle
    static void buildRoom(); ///< draws it and goes over to furnishing

private:
    bool eventFilter(QObject* watched, QEvent* event) override;
};

} // namespace Brenlix::TESTS
