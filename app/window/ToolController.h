#pragma once

#include "app/BaseController.h"
#include "workbench/WorkSpace.h"

#include <map>

namespace Brenlix::GUI {
class PushButton;
class TitledToolBar;
} // namespace Brenlix::GUI

namespace Brenlix {

/// The tabs of the working modes and their tool bars, undo and redo, and what the window shows of the
/// workspace's lock.
class ToolController : public BaseController {
    Q_OBJECT

public:
    using BaseController::BaseController;

    void initGui() override;
    void projectReplaced() override { followMode(); }
    void updateLanguage() override;

private:
    using Mode = WORKBENCH::WorkSpace::E_WorkingMode;
    using Tool = WORKBENCH::WorkSpace::E_InputUsage;

    void createModeTabs();
    void createToolBars();
    void connectTools();
    void connectSelection();
    void connectUndoAndRedo();

    void chooseMode(Mode mode);
    void followMode();
    void showMode();
    static Tool firstToolOf(Mode mode);
    static void showTool();
    static void showSwitches();
    static void describeUndoAndRedo();

    // For what the user sees as selected.
    static void enableDeletion();
    static void enableDeletion(bool hasLight);
    bool eventFilter(QObject* lightPage, QEvent* event) override;

    void handleLocked(bool locked, bool wait);
    void handleReleased();

    std::map<Mode, GUI::PushButton*> m_tabs;
    std::vector<GUI::TitledToolBar*> m_toolBars; ///< in the order of their table
    bool m_isWaiting = false;
};

} // namespace Brenlix
