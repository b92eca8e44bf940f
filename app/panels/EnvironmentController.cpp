#include "app/panels/EnvironmentController.h"

#include "gui/controls/Gesture.h"
#include "gui/panels/EnvironmentSettingsWidget.h"
#include "gui/widgetNames.h"
#include "workbench/WorkSpace.h"
#include "workbench/environment/Environment.h"
#include "workbench/undo/RedoUndoManager.h"

namespace Brenlix {

using COMMANDS::SunOptionCmd;
using WORKBENCH::Environment;
using Panel = GUI::EnvironmentSettingsWidget;

Environment& EnvironmentController::environment() {
    return *workSpace().getEnvironment();
}

void EnvironmentController::initGui() {
    m_panel = new Panel;
    addPage(GUI::SUN_PAGE, m_panel);
    connect(m_panel, &Panel::changeStarted, this, &EnvironmentController::startChange);
    connect(m_panel, &Panel::widgetSetOption, this, &EnvironmentController::setOption);
    connect(m_panel, &Panel::changeFinished, this, &EnvironmentController::finishChange);
    connect(&environment(), &Environment::environmentSetOption, this, &EnvironmentController::showOption);
}

void EnvironmentController::projectReplaced() {
    showThemes();
    environment().updateGui();
}

void EnvironmentController::updateLanguage() {
    environment().updateEnvironmentThemes();
}

// From the environment to the panel

void EnvironmentController::showOption(E_EnvironmentOption option, const QVariant& value) {
    m_panel->setLightColorPreview(environment().getSunColor());
    switch (option) {
    case E_EO_SUN_ENABLED:
        return m_panel->toggleSunLight(value.toBool());
    case E_EO_SUN_LATITUDE:
        return m_panel->setLatitude(value.toDouble());
    case E_EO_SUN_LONGITUDE:
        return m_panel->setLongitude(value.toDouble());
    case E_EO_SUN_TEMPERATURE:
        return m_panel->setDiffuseTemperature(int(value.toDouble()));
    case E_EO_SUN_POWER:
        return m_panel->setPower(value.toDouble());
    case E_EO_AMBIENT_ATTENUATION:
        return m_panel->setAmbientLightAttenuation(value.toDouble());
    case E_EO_THEME:
        return showThemes();
    default:
        return;
    }
}

void EnvironmentController::showThemes() {
    m_panel->updateThemes(environment().getThemeList());
    m_panel->setCurrentTheme(environment().getEnvironmentId());
}

// From the panel to the environment

void EnvironmentController::startChange() {
    m_lock = WORKBENCH::WorkSpaceLock::take(workSpace(), false);
    if (!m_lock) return;

    const Environment& before = environment();
    m_command = std::make_unique<SunOptionCmd>();
    m_command->addPreOption(E_EO_SUN_ENABLED, before.getSunVisibility());
    m_command->addPreOption(E_EO_SUN_LATITUDE, double(before.getSunLatitude()));
    m_command->addPreOption(E_EO_SUN_LONGITUDE, double(before.getSunLongitude()));
    m_command->addPreOption(E_EO_SUN_TEMPERATURE, double(before.getSunDiffuseTemperatur()));
    m_command->addPreOption(E_EO_SUN_POWER, double(before.getSunPower()));
    m_command->addPreOption(E_EO_AMBIENT_ATTENUATION, before.getAmbientAttenuation());
    // All values, because one may change others.
    connect(m_command.get(), &SunOptionCmd::commandSetOption, &before, &Environment::updateGui);
}

void EnvironmentController::finishChange() {
    if (!m_command) return environment().updateGui(); // in place of what was refused

    if (GUI::Gesture::isTakenBack())
        m_command->undo(); // also the power and temperature that have followed the sun
    else if (m_command->isValid())
        workSpace().getRedoUndoManager()->pushUndoCommand(std::move(m_command), m_lock.token());
    m_command.reset();
    m_lock.release();
}

void EnvironmentController::setOption(E_EnvironmentOption option, const QVariant& value) {
    if (option == E_EO_GROUND_VISIBLE)
        environment().setGroundPlaneVisible(value.toBool());
    else if (option == E_EO_GROUND_TRANSPARENT)
        environment().setGroundPlaneTransparent(value.toBool());
    else if (option == E_EO_FORCE_VISIBLE)
        environment().setForceEnvironmentVisible(value.toBool());
    else if (option == E_EO_THEME)
        setTheme(value.toInt());
    else if (m_command)
        setSunOption(option, value);
    showChange();
}

void EnvironmentController::setSunOption(E_EnvironmentOption option, const QVariant& value) {
    m_command->apply(option, value);
    m_panel->setLightColorPreview(environment().getSunColor());
    if (option == E_EO_SUN_POWER || option == E_EO_SUN_TEMPERATURE) return;
    // The environment may have derived these two anew.
    m_panel->setPower(environment().getSunPower());
    m_panel->setDiffuseTemperature(int(environment().getSunDiffuseTemperatur()));
}

void EnvironmentController::setTheme(int id) {
    if (!workSpace().isLocked() && id != environment().getEnvironmentId())
        environment().setEnvironmentTheme(id);
    m_panel->setCurrentTheme(environment().getEnvironmentId()); // the old one after a failure
}

} // namespace Brenlix
