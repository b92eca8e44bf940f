#include "base/scene/Light.h"
#include "globals/units/ColorConversions.h"

#include <QObject>
#include <QtMath>
#include <algorithm>
#include <cmath>

namespace Brenlix::BASE {

const ClassRecord Light::ms_kRTTI("Light", &AttributedBaseObject::ms_kRTTI);

namespace {

constexpr float GREATEST_GLARE = 0.25f;

const Color& black() {
    static const Color color(0.0f, 0.0f, 0.0f, 1.0f);
    return color;
}

Color opaque(const Color& color) {
    return Color(color.red(), color.green(), color.blue(), static_cast<unsigned char>(255));
}

Color colorOf(double temperature) {
    float red, green, blue;
    temperaturToColor(temperature, red, green, blue);
    return Color(red, green, blue, 1.0f);
}

float rightAngle(float angle) {
    return std::clamp(angle, 0.0f, 90.0f);
}

/// Takes as many times `limit` off an angle beyond it as are needed to come back within -limit .. limit.
float folded(float angle, float limit) {
    if (std::abs(angle) <= limit) return angle;
    const float rest = std::fmod(angle, limit);
    return rest == 0.0f ? std::copysign(limit, angle) : rest;
}

/// The lamp type of exactly this temperature and power, else the nearer of the two neighbours that both
/// values lie between, else none.
E_IlluminantType illuminantOf(int temperature, double power) {
    const auto& kelvins = IlluminantTemperatures;
    const auto& powers = IlluminantIntensities;
    for (int i = 1; i < E_IT_END; ++i)
        if (kelvins[i] == temperature && powers[i] == power) return E_IlluminantType(i);
    for (int i = 1; i + 1 < E_IT_END; ++i) {
        if (temperature <= kelvins[i] || temperature >= kelvins[i + 1]) continue;
        if (power <= powers[i] || power >= powers[i + 1]) continue;
        return E_IlluminantType(temperature - kelvins[i] < kelvins[i + 1] - temperature ? i : i + 1);
    }
    return E_IT_USER_DEFINED;
}

float convertVectorToLatitude(const Vector3& direction) {
    const double level = std::hypot(double(direction.x()), double(direction.z()));
    return static_cast<float>(qRadiansToDegrees(std::atan2(double(direction.y()), level)));
}

float convertVectorToLongitude(const Vector3& direction) {
    const double level = std::hypot(double(direction.x()), double(direction.z()));
    if (level == 0.0 || std::abs(direction.y()) == 1.0f) return 180.0f; // straight up or down
    const double angle = qRadiansToDegrees(std::acos(std::clamp(direction.x() / level, -1.0, 1.0)));
    return static_cast<float>(direction.z() > 0.0f ? -angle : angle);
}

/// A damaged project can name a temperature that no `int` holds.
int wholeKelvin(float temperature) {
    constexpr float LIMIT = 1e9f;
    return static_cast<int>(std::clamp(temperature, -LIMIT, LIMIT));
}

} // namespace

Light::Light() {
    convertTemperaturToColor();
    registerAs(QObject::tr("Licht"));
}

Light::Light(const E_LightType& type, const Color& filterColor, const float& powerScale, int temperature,
             Vector3 position)
    : Light() {
    m_lightType = type;
    m_filterColor = filterColor;
    m_powerScale = powerScale;
    m_temperature = temperature;
    m_position = position;
    m_width = 10.0f;
    m_height = 10.0f;
    m_illuminant = illuminantOf(temperature, powerScale);
    convertTemperaturToColor();
}

bool Light::setLightType(const E_LightType& type) {
    m_lightType = type;
    const bool hasDirection = m_direction.length() >= 1e-10f;
    switch (type) {
    case POINT:
    case SPOT:
        return true;
    case DIRECTIONAL:
        return hasDirection;
    case PROJECTIVE:
        return hasDirection && m_widthAngle > 0.0f && m_heightAngle > 0.0f;
    case AREA:
        return m_width > 0.0f && m_height > 0.0f;
    default:
        return false;
    }
}

bool Light::setDirection(const Vector3& direction) {
    // Normalising once more could change the last bit, with every save and load anew.
    const Vector3 unit = std::abs(direction.length() - 1.0f) < 1e-6f ? direction : direction.normalized();
    if (!(unit.length() > 0.0f)) return false;
    m_direction = unit;
    m_latitude = convertVectorToLatitude(unit);
    m_longitude = convertVectorToLongitude(unit);
    return true;
}

void Light::setLatitude(const float& latitude) {
    if (!std::isfinite(latitude)) return;
    m_latitude = folded(latitude, 90.0f);
    convertLatLongToVector();
}

void Light::setLongitude(const float& longitude) {
    if (!std::isfinite(longitude)) return;
    m_longitude = folded(longitude, 180.0f);
    convertLatLongToVector();
}

void Light::setTemperature(const int& temperature) {
    m_temperature = std::clamp(temperature, 1500, 12000);
    convertTemperaturToColor();
}

void Light::setIlluminant(const E_IlluminantType& illuminant) {
    m_illuminant = illuminant;
    if (!isLamp(illuminant)) return;
    m_temperature = IlluminantTemperatures[illuminant];
    m_illuminantPower = static_cast<float>(IlluminantIntensities[illuminant]);
    convertTemperaturToColor();
}

void Light::setPowerScale(const float& scale) {
    m_powerScale = std::clamp(scale, 0.0f, 1.0f);
}

float Light::getPower() const {
    const float power = std::clamp(m_illuminantPower, 0.0f, 1.0f); // colours go no further
    if (m_powerScale == 1.0f) return power;
    // The scene dims twice: the colour, and then what arrives of it. An undimmed lamp as bright as that has:
    const float brightness = m_powerScale * m_powerScale * (power + std::min(power, GREATEST_GLARE));
    return std::max(brightness - GREATEST_GLARE, brightness / 2);
}

void Light::setPower(const float& power) {
    m_powerScale = 1.0f;
    m_illuminantPower = std::clamp(power, 0.0f, 1.0f);
}

float Light::getGlare() const {
    return m_visible ? m_powerScale * std::min(m_illuminantPower, GREATEST_GLARE) : 0.0f;
}

void Light::setUserColorFromTemperatur(const float& temperature) {
    m_userColor = colorOf(temperature);
    m_temperature = wholeKelvin(temperature);
}

void Light::setUserSpecularColorFromTemperatur(const float& temperature) {
    m_userSpecularColor = colorOf(temperature);
    m_specularTemperature = wholeKelvin(temperature);
}

void Light::setFilterColor(const Color& color, bool alsoSpecular) {
    m_filterColor = opaque(color);
    if (alsoSpecular) m_specularFilterColor = m_filterColor;
}

void Light::setSpecularColor(const Color& color) {
    m_specularFilterColor = opaque(color);
}

Color Light::getLightColor(bool full) const {
    if (!m_visible && !full) return black();
    const Color color = m_temperatureColor * (full ? 1.0f : m_powerScale) * m_illuminantPower;
    return m_filterColorEnabled ? color * m_filterColor : color;
}

Color Light::getSpecularColor() const {
    if (!m_visible) return black();
    const Color color = m_temperatureColor * m_powerScale * m_illuminantPower;
    return m_filterColorEnabled ? color * m_specularFilterColor : color;
}

Color Light::getUserLightColor() const {
    return m_visible ? m_userColor * m_powerScale * m_filterColor : black();
}

Color Light::getUserSpecularColor() const {
    return m_visible ? m_userSpecularColor * m_powerScale * m_filterColor : black();
}

void Light::setConstAttenuation(const float& attenuation) {
    if (attenuation != 0.0f || m_linearAttenuation != 0.0f || m_quadraticAttenuation != 0.0f)
        m_constAttenuation = attenuation;
}

void Light::setLinearAttenuation(const float& attenuation) {
    if (attenuation != 0.0f || m_constAttenuation != 0.0f || m_quadraticAttenuation != 0.0f)
        m_linearAttenuation = attenuation;
}

void Light::setQuadraticAttenuation(const float& attenuation) {
    if (attenuation != 0.0f || m_constAttenuation != 0.0f || m_linearAttenuation != 0.0f)
        m_quadraticAttenuation = attenuation;
}

bool Light::setInnerAngle(const float& angle) {
    if (rightAngle(angle) > m_outerAngle) return false;
    m_innerAngle = rightAngle(angle);
    return true;
}

bool Light::setOuterAngle(const float& angle) {
    if (m_innerAngle > rightAngle(angle)) return false;
    m_outerAngle = rightAngle(angle);
    return true;
}

void Light::setWidth(const float& width) {
    if (width > 0.0f) m_width = width;
}

void Light::setHeight(const float& height) {
    if (height > 0.0f) m_height = height;
}

void Light::setWidthAngle(const float& angle) {
    m_widthAngle = rightAngle(angle);
}

void Light::setHeightAngle(const float& angle) {
    m_heightAngle = rightAngle(angle);
}

void Light::setDensity(const float& density) {
    m_volumeDensity = std::clamp(density, 0.0f, 1.0f);
}

void Light::convertTemperaturToColor() {
    m_temperatureColor = colorOf(m_temperature);
}

void Light::convertLatLongToVector() {
    if (std::abs(m_latitude) >= 90.0f) {
        m_direction = Vector3(0.0f, std::copysign(1.0f, m_latitude), 0.0f);
        return;
    }
    const double latitude = qDegreesToRadians(double(m_latitude));
    const double longitude = qDegreesToRadians(double(m_longitude));
    m_direction = Vector3(static_cast<float>(std::cos(latitude) * std::cos(longitude)),
                          static_cast<float>(std::sin(latitude)),
                          static_cast<float>(-std::cos(latitude) * std::sin(longitude)));
}

} // namespace Brenlix::BASE
