#pragma once

#include "app/BaseController.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/commands/SunOptionCmd.h"

#include <memory>

namespace Brenlix::GUI {
class EnvironmentSettingsWidget;
}

namespace Brenlix::WORKBENCH {
class Environment;
}

namespace Brenlix {

/// Joins the panel of sun and surroundings to the environment. Each gesture on the sun is one undo step.
class EnvironmentController : public BaseController {
    Q_OBJECT

public:
    using BaseController::BaseController;

    void initGui() override;
    void projectReplaced() override;
    void updateLanguage() override;

private:
    static WORKBENCH::Environment& environment();

    void showOption(E_EnvironmentOption option, const QVariant& value);
    void showThemes();

    void startChange();
    void finishChange();
    void setOption(E_EnvironmentOption option, const QVariant& value);
    void setSunOption(E_EnvironmentOption option, const QVariant& value);
    void setTheme(int id);

    GUI::EnvironmentSettingsWidget* m_panel = nullptr;

    // Of the gesture under way. The lock keeps undo and other edits out of the pauses between two keys.
    std::unique_ptr<COMMANDS::SunOptionCmd> m_command;
    WORKBENCH::WorkSpaceLock m_lock;
};

} // namespace Brenlix
