#include "workbench/commands/SunOptionCmd.h"

#include "workbench/environment/Environment.h"
#include "workbench/scene/Scene.h"

#include <cmath>

namespace Brenlix::COMMANDS {

using WORKBENCH::Environment;

namespace {

/// What is neither a switch nor a number can't be applied, and so changes nothing.
bool isEqual(const QVariant& pre, const QVariant& post) {
    if (pre.userType() != post.userType()) return false;
    switch (pre.userType()) {
    case QMetaType::Bool:
    case QMetaType::Int:
    case QMetaType::Float:
    case QMetaType::Double:
        return std::abs(pre.toDouble() - post.toDouble()) < 1e-10;
    default:
        return true;
    }
}

void setOption(Environment& environment, E_EnvironmentOption option, const QVariant& value) {
    if (option == E_EO_SUN_ENABLED) return environment.enableSunLight(value.toBool());

    bool converts = false;
    const double number = value.toDouble(&converts);
    if (!converts) return;
    switch (option) {
    case E_EO_SUN_LATITUDE:
        return environment.setSunLatitude(static_cast<float>(number));
    case E_EO_SUN_LONGITUDE:
        return environment.setSunLongitude(static_cast<float>(number));
    case E_EO_SUN_TEMPERATURE:
        return environment.setSunDiffuseTemperatur(static_cast<float>(number));
    case E_EO_SUN_POWER:
        return environment.setSunPower(static_cast<float>(number));
    case E_EO_AMBIENT_ATTENUATION:
        return environment.setAmbientAttenuation(number);
    default:
        return;
    }
}

float ownLightOf(const Environment& environment, E_EnvironmentOption option) {
    return option == E_EO_SUN_POWER ? environment.getSunPower() : environment.getSunDiffuseTemperatur();
}

} // namespace

SunOptionCmd::SunOptionCmd() : ProjectCmd(tr("Passe Sonneneinstellungen an."), true), m_options(isEqual) {}

void SunOptionCmd::addPreOption(E_EnvironmentOption option, const QVariant& value) {
    m_options.setPre(option, value);
    if (option == E_EO_SUN_TEMPERATURE || option == E_EO_SUN_POWER) m_ownLight[option] = value;
}

void SunOptionCmd::apply(E_EnvironmentOption option, const QVariant& value) {
    addPostOption(option, value);
    const SmartPtr<Environment> environment = m_scene ? m_scene->environment : nullptr;
    if (!environment) return;
    setOption(*environment, option, value);
    // These may have been derived anew, even from a value that has stayed the same.
    for (const auto& [own, before] : m_ownLight)
        addPostOption(own, double(ownLightOf(*environment, own)));
}

void SunOptionCmd::apply(Side side) {
    setOptions(side == Side::POST ? m_options.post() : m_options.pre());
    if (side == Side::PRE) restoreOwnLight();
    if (m_scene) m_scene->states.triggerRendering();
}

void SunOptionCmd::setOptions(Values values) {
    const SmartPtr<Environment> environment = m_scene ? m_scene->environment : nullptr;
    for (const auto& [option, value] : values) {
        if (environment) setOption(*environment, option, value);
        Q_EMIT commandSetOption(option, value);
    }
}

void SunOptionCmd::restoreOwnLight() {
    const SmartPtr<Environment> environment = m_scene ? m_scene->environment : nullptr;
    if (!environment) return;

    Values overwritten;
    for (const auto& [option, value] : m_ownLight)
        if (value.toFloat() != ownLightOf(*environment, option)) overwritten.emplace(option, value);
    setOptions(overwritten);
}

} // namespace Brenlix::COMMANDS
