#pragma once

#include "app/BaseController.h"
#include "globals/settings/PathType.h"

namespace Brenlix::GUI {
class GeneralOptionWidget;
}

namespace Brenlix::PROJECTMANAGER {
class WorkSpaceManager;
}

namespace Brenlix {

class ServerController;

/// Serves the page of general options: units, folders, and the caches with their buttons.
class OptionsManager : public BaseController {
    Q_OBJECT

public:
    OptionsManager(QObject* parent, PROJECTMANAGER::WorkSpaceManager& projects, ServerController& server);

    void initGui() override;

private:
    void watchStorage(); ///< tells the user of folders and settings that can't be written
    void showSettings();
    void showSizes();
    void saveChanges();
    void resetToDefaults();
    bool acceptsFolder(const QString& path);

    void clearCookies();
    void clearCatalogCache(const std::vector<E_PathType>& folders);
    bool confirm(const QString& question);

    PROJECTMANAGER::WorkSpaceManager& m_projects;
    ServerController& m_server;
    GUI::GeneralOptionWidget* m_page = nullptr;
};

} // namespace Brenlix
