#include "workbench/environment/Environment.h"

#include "base/scene/Light.h"
#include "globals/settings/PresetManager.h"
#include "globals/units/ColorConversions.h"
#include "globals/units/sunlight.h"
#include "workbench/toQColor.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneNames.h"

#include <QtMath>

// The light knows the direction in which the sun shines, the user that in which the sun stands.

namespace Brenlix::WORKBENCH {

namespace {

constexpr float HALF_TURN = 180.0f, FULL_TURN = 360.0f;

float toLightLongitude(float longitude) {
    const float opposite = longitude + HALF_TURN;
    if (opposite > HALF_TURN) return opposite - FULL_TURN;
    return opposite < -HALF_TURN ? opposite + FULL_TURN : opposite;
}

float elevationOf(const BASE::Vector3& position) {
    return qRadiansToDegrees(std::atan2(position.y(), std::hypot(position.x(), position.z())));
}

} // namespace

float Environment::calculateSunLightFactor(BASE::Vector3 position) {
    return float(blendByDaylight(2.6, 0.8, elevationOf(position))); // eyes get used to the dark
}

float Environment::calculateSunAmbientFactor(BASE::Vector3 position) {
    return float(blendByDaylight(0.35, 1.2, elevationOf(position)));
}

float Environment::calculateSunDiffuseTemperatur(BASE::Vector3 position) {
    return float(sunDiffuseTemperatureAt(elevationOf(position)));
}

float Environment::calculateSunSpecularTemperatur(BASE::Vector3 position) {
    return float(sunSpecularTemperatureAt(elevationOf(position)));
}

float Environment::calculateSunPower(BASE::Vector3 position) {
    return float(sunPowerAt(elevationOf(position)));
}

void Environment::createSunLight() {
    m_sun = new BASE::Light;
    m_sun->setName(WRAPPER::SUN_LIGHT);
    m_sun->setLightType(DIRECTIONAL);
    m_sun->setFilterColor(BASE::Color(), true);
    WRAPPER::markLight(*m_sun, WRAPPER::LightKind::SUN);
    placeSunAtDefault();
    updateLightParameterFromPosition(getSunPositon());
    WRAPPER::ForwardMapping::getInstance()->mapAndAddLight(m_sun);
}

void Environment::placeSunAtDefault() {
    m_sun->setLatitude(-FIRST_LATITUDE);
    m_sun->setLongitude(toLightLongitude(FIRST_LONGITUDE));
}

void Environment::updateAmbientLight(BASE::Vector3 position) {
    float red, green, blue;
    temperaturToColor(calculateSunDiffuseTemperatur(position), red, green, blue);
    const auto attenuated = [this](float channel) {
        return static_cast<float>(channel * m_ambientAttenuation);
    };
    WRAPPER::SceneRenderingManager::getInstance()->setAmbientLight(
        BASE::Color(attenuated(red), attenuated(green), attenuated(blue), 1.0f), true);
}

void Environment::updateLightParameterFromPosition(BASE::Vector3 position) {
    const float temperature = calculateSunDiffuseTemperatur(position);
    WRAPPER::SceneRenderingManager& renderer = *WRAPPER::SceneRenderingManager::getInstance();
    renderer.setSunDerivedLightFactor(calculateSunLightFactor(position));
    renderer.setSunDerivedAmbientLightFactor(calculateSunAmbientFactor(position));
    updateAmbientLight(position);

    m_sun->setUserColorFromTemperatur(temperature);
    m_sun->setUserSpecularColorFromTemperatur(calculateSunSpecularTemperatur(position));
    m_sun->setPowerScale(calculateSunPower(position));
}

void Environment::showSun() {
    WRAPPER::UpdateMapping::getInstance()->updateLight(m_sun);
}

void Environment::showMovedSun() {
    updateLightParameterFromPosition(getSunPositon());
    showSun();
}

float Environment::getSunLatitude() const {
    return m_sun ? -m_sun->getLatitude() : 0.0f;
}

void Environment::setSunLatitude(float latitude) {
    if (!m_sun) return;
    m_sun->setLatitude(-latitude);
    showMovedSun();
}

float Environment::getSunLongitude() const {
    const float longitude = (m_sun ? m_sun->getLongitude() : 0.0f) - HALF_TURN;
    return longitude < -HALF_TURN ? longitude + FULL_TURN : longitude;
}

void Environment::setSunLongitude(float longitude) {
    if (!m_sun) return;
    m_sun->setLongitude(toLightLongitude(longitude));
    showMovedSun();
}

BASE::Vector3 Environment::getSunPositon() const {
    return m_sun ? m_sun->getDirection().negated() : BASE::Vector3();
}

void Environment::setSunPositon(BASE::Vector3 position) {
    if (m_sun && std::isfinite(position.length()) && m_sun->setDirection(position.negated())) showMovedSun();
}

float Environment::getSunPower() const {
    return m_sun ? m_sun->getPowerScale() : 0.0f;
}

void Environment::setSunPower(float power) {
    if (!m_sun) return;
    m_sun->setPowerScale(power);
    showSun();
}

float Environment::getSunDiffuseTemperatur() const {
    return m_sun ? static_cast<float>(m_sun->getTemperature()) : 0.0f;
}

void Environment::setSunDiffuseTemperatur(float kelvin) {
    if (!m_sun) return;
    m_sun->setUserColorFromTemperatur(kelvin);
    showSun();
}

float Environment::getSunSpecularTemperatur() const {
    return m_sun ? static_cast<float>(m_sun->getSpecularTemperature()) : 0.0f;
}

void Environment::setSunSpecularTemperatur(float kelvin) {
    if (!m_sun) return;
    m_sun->setUserSpecularColorFromTemperatur(kelvin);
    showSun();
}

QColor Environment::getSunColor() const {
    return m_sun ? toQColor(m_sun->getUserLightColor()) : QColor(Qt::black);
}

bool Environment::getSunVisibility() const {
    return m_sun && m_sun->isVisible();
}

void Environment::enableSunLight(bool on) {
    if (!m_sun || m_sun->isVisible() == on) return;
    m_sun->setVisibility(on);
    showSun();
}

void Environment::setAmbientAttenuation(double attenuation) {
    if (!m_sun || std::isnan(attenuation)) return;
    const double min = PresetManager::getPreset(E_PV_ENV_MIN_AMBIENT_ATTENUATION_FACTOR).toDouble();
    const double max = PresetManager::getPreset(E_PV_ENV_MAX_AMBIENT_ATTENUATION_FACTOR).toDouble();
    m_ambientAttenuation = std::min(std::max(attenuation, min), max);
    updateAmbientLight(getSunPositon());
}

void Environment::updateGui() {
    if (!m_sun) return;
    // The panel's slider takes the other end for the longitude that reads as -180.
    const float longitude = getSunLongitude() == -HALF_TURN ? HALF_TURN : getSunLongitude();
    Q_EMIT environmentSetOption(E_EO_SUN_ENABLED, getSunVisibility());
    Q_EMIT environmentSetOption(E_EO_SUN_LATITUDE, getSunLatitude());
    Q_EMIT environmentSetOption(E_EO_SUN_LONGITUDE, longitude);
    Q_EMIT environmentSetOption(E_EO_SUN_TEMPERATURE, m_sun->getTemperature());
    Q_EMIT environmentSetOption(E_EO_SUN_POWER, getSunPower());
    Q_EMIT environmentSetOption(E_EO_AMBIENT_ATTENUATION, m_ambientAttenuation);
}

} // namespace Brenlix::WORKBENCH
