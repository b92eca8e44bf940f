#include "workbench/environment/Environment.h"

#include "base/scene/Light.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/PresetManager.h"
#include "globals/settings/sharedSettings.h"
#include "model/GroundArea.h"

namespace Brenlix::WORKBENCH {

namespace {

constexpr int DEFAULT_THEME = 0;

constexpr const char* GROUND_TRANSPARENT = "Ground_Transparent";

} // namespace

Environment::Environment() = default;
Environment::~Environment() = default;

void Environment::initialize() {
    updateEnvironmentThemes();
    createSunLight();
    createGroundArea();
    loadSwitches();
    reset();
    m_initialized = true; // only now: the first theme is loaded without lock and progress display
}

void Environment::reset() {
    if (!m_sun) return;
    m_ambientAttenuation = PresetManager::getPreset(E_PV_ENV_AMBIENT_ATTENUATION_FACTOR).toDouble();
    m_sun->setVisibility(true);
    placeSunAtDefault();
    showMovedSun();
    restoreEnvironmentTheme(DEFAULT_THEME);
    updateGui();
}

void Environment::loadSwitches() {
    ConfigManager& config = *ConfigManager::getInstance();
    const bool areStored = config.hasSettingGroup(ENVIRONMENT_SETTINGS);
    for (const auto& [key, value] :
         {std::pair(GROUND_TRANSPARENT, &m_groundTransparent), std::pair(GROUND_VISIBLE, &m_groundVisible),
          std::pair(ENVIRONMENT_FORCED, &m_forceEnvironmentVisible)}) {
        if (areStored)
            *value = config.getSetting(ENVIRONMENT_SETTINGS, key).toBool();
        else
            config.setSetting(ENVIRONMENT_SETTINGS, key, *value);
    }
}

void Environment::setSwitch(bool& member, const char* key, bool value) {
    if (member == value) return;
    member = value;
    ConfigManager::getInstance()->setSetting(ENVIRONMENT_SETTINGS, key, value);
    updateEnvironmentBehaviour();
}

void Environment::setForceEnvironmentVisible(bool force) {
    setSwitch(m_forceEnvironmentVisible, ENVIRONMENT_FORCED, force);
}

void Environment::setGroundPlaneTransparent(bool transparent) {
    setSwitch(m_groundTransparent, GROUND_TRANSPARENT, transparent);
}

void Environment::setGroundPlaneVisible(bool visible) {
    setSwitch(m_groundVisible, GROUND_VISIBLE, visible);
}

void Environment::setView(bool satelliteViewActive, bool environmentVisible) {
    if (satelliteViewActive == m_satelliteViewActive && environmentVisible == m_environmentVisible) return;
    m_satelliteViewActive = satelliteViewActive;
    m_environmentVisible = environmentVisible;
    updateEnvironmentBehaviour();
}

} // namespace Brenlix::WORKBENCH
