#include "app/panels/LightController.h"

#include "base/registry/BaseRegistry.h"
#include "globals/errorcodes/PECScopedPusher.h"
#include "gui/WindowManager.h"
#include "gui/controls/Gesture.h"
#include "gui/panels/LightOptionWidget.h"
#include "gui/widgetNames.h"
#include "navigation/NavigationHandler.h"
#include "renderhost/OgreWidget.h"
#include "workbench/WorkSpace.h"
#include "workbench/commands/CreateLightCmd.h"
#include "workbench/commands/DeleteLightCmd.h"
#include "workbench/scene/WidgetManager.h"
#include "workbench/toQColor.h"
#include "workbench/undo/RedoUndoManager.h"

namespace Brenlix {

using COMMANDS::LightOptionCmd;
using WORKBENCH::WorkSpace;
using Panel = GUI::LightOptionWidget;

namespace {

/// Also while the floor plan is locked away.
SmartPtr<BASE::Light> findLight(const QString& id) {
    return dynamic_cast<BASE::Light*>(BASE::BaseRegistry::getInstance()->getObject(id.toStdString()).get());
}

bool changesColor(E_LightOption option) {
    return option == E_LO_VISIBLE || option == E_LO_ILLUMINANT || option == E_LO_POWER_SCALE ||
           option == E_LO_TEMPERATURE || option == E_LO_FILTER_ENABLED || option == E_LO_FILTER_COLOR;
}

void updateMarker(const SmartPtr<BASE::Light>& light) {
    WORKBENCH::WidgetManager& widgets = *WORKBENCH::WidgetManager::getInstance();
    const SmartPtr<WIDGETS::LightWidget> marker = widgets.getLightWidgetFromLight(light);
    if (!marker) return;
    if (light->isVisible())
        marker->addState(WIDGETS::E_WS_ACTIVE);
    else
        marker->removeState(WIDGETS::E_WS_ACTIVE);
    widgets.updateWidget(marker, true);
}

} // namespace

void LightController::initGui() {
    m_panel = new Panel;
    addPage(GUI::LIGHT_PAGE, m_panel);
    showTool();
    connect(m_panel, &Panel::changeStarted, this, &LightController::startChange);
    connect(m_panel, &Panel::widgetSetOption, this, &LightController::setOption);
    connect(m_panel, &Panel::changeFinished, this, &LightController::finishChange);
    connect(&workSpace(), &WorkSpace::workspaceSetOption, this, &LightController::showOption);
    connect(&workSpace(), &WorkSpace::inputUsageHintChanged, this, &LightController::showTool);

    // Either objects are selected or a light, so that this removes what the user has chosen last. Through the
    // 3D view its key works in the mode that has no button for it, too.
    windowManager().getRenderWidget()->addAction(action(Actions::DELETE_SELECTION));
    connectJob(Actions::DELETE_SELECTION, [this] {
        const std::string id = workSpace().getSelectedLight();
        if (!id.empty()) deleteLight(QString::fromStdString(id));
    });
    connect(&workSpace(), &WorkSpace::selectionChanged, this, [](int objects) {
        if (objects > 0) workSpace().selectLight(std::string());
    });
}

// From the workspace to the panel

void LightController::showOption(E_LightOption option, const QString& id, const QVariant& value) {
    if (option == E_LO_REMOVE) return m_panel->removeLight(id);
    if (option == E_LO_CREATE)
        return m_panel->addLight(id, {}, E_LightType(value.toInt()),
                                 workSpace().getProject()->getLightIndex(id.toStdString()));
    m_panel->setOption(option, id, value);
    showLook(option, id);
}

void LightController::showLook(E_LightOption option, const QString& id) {
    const SmartPtr<BASE::Light> light = findLight(id);
    if (!light) return;
    if (option == E_LO_ILLUMINANT) {
        m_panel->setOption(E_LO_POWER_SCALE, id, light->getPower());
        m_panel->setOption(E_LO_TEMPERATURE, id, light->getTemperature());
    }
    if (changesColor(option)) updateMarker(light);
    if (workSpace().isLightSelected(id.toStdString()))
        m_panel->updateLightColor(WORKBENCH::toQColor(light->getLightColor(false)));
}

void LightController::showTool() {
    m_panel->setOption(E_LO_EDIT, {}, workSpace().getInputUsageHint() == WorkSpace::E_IU_MOVE_LIGHT);
}

void LightController::showAgain(const QString& id) {
    const SmartPtr<WORKBENCH::Project> project = workSpace().getProject();
    if (project->hasLight(id.toStdString())) project->announceLight(*findLight(id));
}

// From the panel to the workspace

void LightController::startChange() {
    finishChange();
    m_lock = WORKBENCH::WorkSpaceLock::take(workSpace(), false);
    if (!m_lock) return;
    m_command = std::make_unique<LightOptionCmd>();
    connect(m_command.get(), &LightOptionCmd::commandSetOption, this, &LightController::showOption);
}

void LightController::finishChange() {
    std::unique_ptr<LightOptionCmd> command = std::move(m_command);
    m_lock.release(); // first: the command takes it itself
    if (!command || !command->isValid()) return;
    if (GUI::Gesture::isTakenBack())
        command->undo(); // also what has changed along, such as the lamp type
    else
        workSpace().getRedoUndoManager()->pushUndoCommand(std::move(command), 0);
}

void LightController::setOption(E_LightOption option, const QString& id, const QVariant& value) {
    const PECScopedPusher setting(E_PEC_SET_LIGHT_OPTION);
    switch (option) {
    case E_LO_CREATE:
        return createLight(E_LightType(value.toInt()));
    case E_LO_REMOVE:
        return deleteLight(id);
    case E_LO_SELECTED:
        return value.toBool() ? selectLight(id) : workSpace().deselectLight(id.toStdString());
    case E_LO_EDIT:
        return useLightTool(value.toBool());
    case E_LO_CENTER_CAMERA:
        return lookAt(id);
    default:
        return setValue(option, id, value);
    }
}

void LightController::setValue(E_LightOption option, const QString& id, const QVariant& value) {
    const bool isAlone = !m_command;
    if (isAlone) startChange();
    if (!m_command) return showAgain(id);

    m_command->setLightId(id);
    m_command->addPostOption(option, value);
    if (option == E_LO_VISIBLE) m_panel->setOption(option, id, value);
    showLook(option, id);
    showChange();
    if (isAlone) finishChange();
}

void LightController::selectLight(const QString& id) {
    workSpace().deselectAll();
    workSpace().selectLight(id.toStdString());
}

void LightController::createLight(E_LightType type) {
    finishAllEditing();
    if (workSpace().isLocked()) return;
    auto command = std::make_unique<COMMANDS::CreateLightCmd>(type, E_IT_BULB_200W);
    const QString id = QString::fromStdString(command->getLightId());
    if (push(std::move(command))) selectLight(id); // it is the one that the user sets next
}

void LightController::deleteLight(const QString& id) {
    finishAllEditing();
    if (!push(std::make_unique<COMMANDS::DeleteLightCmd>(id))) showAgain(id);
}

bool LightController::push(std::unique_ptr<COMMANDS::LightCmd> command) {
    if (!command->isValid() || workSpace().isLocked()) return false;
    connect(command.get(), &COMMANDS::LightCmd::commandSetOption, this, &LightController::showOption);
    workSpace().getRedoUndoManager()->pushUndoCommand(std::move(command), 0);
    showChange();
    return true;
}

void LightController::useLightTool(bool use) {
    WorkSpace& space = workSpace();
    if (use == (space.getInputUsageHint() == WorkSpace::E_IU_MOVE_LIGHT)) return; // the echo of `showTool`
    finishAllEditing();
    const WorkSpace::E_WorkingMode mode = space.getWorkingMode();
    if (space.isLocked() || mode == WorkSpace::E_WM_FLOORPLAN) return showTool();

    const WorkSpace::E_InputUsage pointer =
        mode == WorkSpace::E_WM_OBJECTS ? WorkSpace::E_IU_SELECT_OBJECT : WorkSpace::E_IU_SELECT_TEXTURE_AREA;
    space.setInputUsageHint(use ? WorkSpace::E_IU_MOVE_LIGHT : pointer);
    showChange();
}

void LightController::lookAt(const QString& id) {
    bool found = false;
    const QVector3D position = workSpace().getProject()->getPositionOfLight(id.toStdString(), &found);
    if (!found) return;
    NAVIGATION::NavigationHandler::getInstance()->centerCameraToPoint(position.x(), position.y(),
                                                                      position.z());
    showChange();
}

} // namespace Brenlix
