#pragma once

#include "app/BaseController.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/commands/LightOptionCmd.h"

#include <memory>

namespace Brenlix::COMMANDS {
class LightCmd;
}

namespace Brenlix::GUI {
class LightOptionWidget;
}

namespace Brenlix {

/// Joins the light panel to the lights of the floor plan. Each gesture on a light is one undo step.
class LightController : public BaseController {
    Q_OBJECT

public:
    using BaseController::BaseController;

    void initGui() override;

private:
    void showOption(E_LightOption option, const QString& id, const QVariant& value);
    void showLook(E_LightOption option, const QString& id);
    void showTool();
    void showAgain(const QString& id); ///< after the panel has shown a change that was refused

    void startChange();
    void finishChange();
    void setOption(E_LightOption option, const QString& id, const QVariant& value);
    void setValue(E_LightOption option, const QString& id, const QVariant& value);
    void selectLight(const QString& id);
    void createLight(E_LightType type);
    void deleteLight(const QString& id);
    bool push(std::unique_ptr<COMMANDS::LightCmd> command);
    void useLightTool(bool use);
    void lookAt(const QString& id);

    GUI::LightOptionWidget* m_panel = nullptr;

    // Of the gesture under way.
    std::unique_ptr<COMMANDS::LightOptionCmd> m_command;
    WORKBENCH::WorkSpaceLock m_lock;
};

} // namespace Brenlix
