#pragma once

#include "app/BaseController.h"

namespace Brenlix::GUI {
class BrowserWidget;
}

namespace Brenlix::PROJECTMANAGER {
class WorkSpaceManager;
}

namespace Brenlix {

/// The window as a whole: its menu, the actions beside its title, the title itself, its place on the screen
/// and its language.
class WindowController : public BaseController {
    Q_OBJECT

public:
    WindowController(QObject* parent, PROJECTMANAGER::WorkSpaceManager& projects);

    void initGui() override;
    void projectReplaced() override { showProjectState(); }
    void undoRedoDone() override { showProjectState(); }
    void updateLanguage() override;

    void showWindow(); ///< where the user has left it
    void storeGeometry() const;

private:
    void fillMenu();
    void fillTitleBar();
    void watchProject();
    void showProjectState();
    void enableSaving();
    void showProjectList();
    void updateProjectList();
    void loadProjectList();
    void switchLanguage();

    PROJECTMANAGER::WorkSpaceManager& m_projects;
    GUI::BrowserWidget* m_projectList = nullptr;
};

} // namespace Brenlix
