#include "workbench/projectfile/ModelReaderCur.h"

#include "globals/logging/logging.h"
#include "globals/settings/PresetManager.h"
#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "workbench/environment/Environment.h"
#include "workbench/projectfile/vocabulary.h"
#include "workbench/scene/Scene.h"

#include <QRegularExpression>

namespace Brenlix::WORKBENCH {

using BASE::Light;
using namespace NAVIGATION;

namespace {

using Reader = BaseXMLReader;

/// Calls the setter with the number in a child, if there is that child.
template<typename Result>
void readNumber(const QDomElement& element, const char* tag, Light& light,
                Result (Light::*set)(const float&)) {
    const QDomElement child = element.firstChildElement(tag);
    if (!child.isNull()) (light.*set)(Reader::toFloat(child.text()));
}

bool readDefaultingToTrue(const QDomElement& child, const std::string& name) {
    if (!child.isNull()) return Reader::readBool(child);
    logError("Can't read element Light " + name + " because it's NULL. Setting it to default: true");
    return true;
}

/// Lamps were once saved as "i1", "i2" and so on.
bool isOwnName(const QString& name) {
    static const QRegularExpression numbered("^i[0-9]+$");
    return !name.isEmpty() && !numbered.match(name).hasMatch();
}

void readLightColor(const QDomElement& element, Light& light) {
    // The kind of lamp presets temperature and power, so it comes first.
    const int illuminant = element.firstChildElement("LightIlluminant").text().toInt();
    light.setIlluminant(isLamp(illuminant) ? E_IlluminantType(illuminant) : E_IT_USER_DEFINED);
    light.setTemperature(element.firstChildElement("Temperatur").text().toInt());
    readNumber(element, "IlluminantPower", light, &Light::setIlluminantPower);
    readNumber(element, "PowerScale", light, &Light::setPowerScale);

    light.setFilterColor(Reader::readColor(element.firstChildElement("FilterColor")), true);
    light.setFilterColorEnable(
        readDefaultingToTrue(element.firstChildElement("FilterColorEnable"), "Filter Color Enable"));
    if (const QDomElement color = element.firstChildElement("SpecularColor"); !color.isNull())
        light.setSpecularColor(Reader::readColor(color));
}

void readDirection(const QDomElement& element, Light& light) {
    light.setDirection(Reader::readVector3(element));
    const double heading = light[HEADING][HEADING_DEGREES].getNumValue();
    light.removeAttributeGroup(HEADING);
    if (std::abs(light.getLatitude()) == 90.0f) light.setLongitude(static_cast<float>(heading));
}

void readLightShape(const QDomElement& element, Light& light) {
    // Neither angle may pass the other, not even the one that it is about to replace.
    if (!element.firstChildElement("InnerAngel").isNull()) light.setInnerAngle(0.0f);
    readNumber(element, "OuterAngel", light, &Light::setOuterAngle);
    readNumber(element, "InnerAngel", light, &Light::setInnerAngle);

    if (const QDomElement direction = element.firstChildElement("Direction"); !direction.isNull())
        readDirection(direction, light);
    readNumber(element, "AttenuationConstant", light, &Light::setConstAttenuation);
    readNumber(element, "AttenuationLinear", light, &Light::setLinearAttenuation);
    readNumber(element, "AttenuationQuadratic", light, &Light::setQuadraticAttenuation);
    readNumber(element, "AreaWidth", light, &Light::setWidth);
    readNumber(element, "AreaHeight", light, &Light::setHeight);
    readNumber(element, "VolumeDensity", light, &Light::setDensity);
    readNumber(element, "ProjectionWidthAngle", light, &Light::setWidthAngle);
    readNumber(element, "ProjectionHeightAngle", light, &Light::setHeightAngle);
}

/// The first child that has all properties of a sun, whatever it is called.
QDomElement findSun(const QDomElement& environment) {
    for (const QDomElement& child : Reader::childElements(environment)) {
        const auto has = [&child](const char* tag) { return !child.firstChildElement(tag).isNull(); };
        if (has("Temperatur") && has("PowerScale") && has("Direction") && has("Visibility")) return child;
    }
    return {};
}

E_NavigationMetapher toMetapher(const QString& name) {
    for (const E_NavigationMetapher metapher : {E_NM_FLIGHT, E_NM_WALK, E_NM_SATELLITE})
        if (name.compare(METAPHER_NAMES[metapher - 1], Qt::CaseInsensitive) == 0) return metapher;
    return E_NM_NONE;
}

void applyCamera(const AdjustmentSettings& settings, E_NavigationMetapher metapher, bool active) {
    NavigationHandler& handler = *NavigationHandler::getInstance();
    handler.setAdjustment(settings, metapher);

    if (Scene* const scene = Scene::getActive(); scene && active) {
        scene->lastNavigation = metapher;
        if (metapher == E_NM_SATELLITE || !scene->states.isInWallConstructionMode())
            handler.setMetapherActive(metapher);
    }
    // The current navigation keeps its settings in the camera, and would overwrite the stored ones.
    Navigation* const current = handler.getCurrentNavigation();
    if (current && current->getMetapher() == metapher) current->resetCamera(settings);
}

} // namespace

SmartPtr<Light> ModelReaderCur::readLight(const QDomElement& element) {
    if (!isPresent(element)) return nullptr;
    constexpr std::pair<const char*, const char*> REQUIRED[] = {{"Position", "Position"},
                                                                {"LightType", "Type"},
                                                                {"Temperatur", "Temparatur"},
                                                                {"FilterColor", "Filter Color"},
                                                                {"PowerScale", "Power Scale"}};
    for (const auto& [tag, name] : REQUIRED)
        if (element.firstChildElement(tag).isNull())
            return refuse(std::string("Can't read element Light ") + name + " because it's NULL.");

    const SmartPtr<Light> light = new Light;
    readAttributeGroups(element, light, isOwnName(element.attribute("name")));
    light->setPosition(readVector3(element.firstChildElement("Position")));
    if (const int type = indexOfName(E_LightTypeNames, element.firstChildElement("LightType").text());
        type >= 0)
        light->setLightType(E_LightType(type + 1));
    readLightColor(element, *light);
    light->setCastShadow(readDefaultingToTrue(element.firstChildElement("CastShadow"), "Cast Shadow"));
    readLightShape(element, *light);

    QDomElement child;
    const auto has = [&](const QString& tag) { return !(child = element.firstChildElement(tag)).isNull(); };
    if (has(m_vocabulary.lightVisibility)) light->setVisibility(readBool(child));
    if (has("ProjectiveTexture")) light->setProjectiveTexture(readTexture(child));
    if (has("IsVolume")) light->setVolume(readBool(child));
    if (has("Falloff")) light->setFalloff(E_LightFalloffType(child.text().toInt()));
    return light;
}

bool ModelReaderCur::readEnvironment(const QDomElement& element) {
    if (!m_environment) return false;
    if (element.isNull()) {
        m_environment->restoreEnvironmentTheme(0);
        m_environment->setSunLatitude(Environment::FIRST_LATITUDE);
        m_environment->setSunLongitude(Environment::FIRST_LONGITUDE);
        return true;
    }

    const QDomElement sun = findSun(element);
    if (sun.isNull()) return false;

    // This computes temperature and power anew, so it comes first.
    m_environment->setSunPositon(readVector3(sun.firstChildElement("Direction")));
    readAmbientAttenuation(element);
    m_environment->setSunDiffuseTemperatur(float(sun.firstChildElement("Temperatur").text().toInt()));
    m_environment->setSunPower(toFloat(sun.firstChildElement("PowerScale").text()));
    m_environment->enableSunLight(readBool(sun.firstChildElement("Visibility")));
    m_environment->restoreEnvironmentTheme(element.attribute("EnvironmentId").toInt());
    m_environment->updateGui();
    return true;
}

void ModelReaderCur::readAmbientAttenuation(const QDomElement& element) {
    m_environment->setAmbientAttenuation(
        element.hasAttribute("ambient-attenuation")
            ? toDouble(element.attribute("ambient-attenuation"))
            : PresetManager::getPreset(E_PV_ENV_AMBIENT_ATTENUATION_FACTOR).toDouble());
}

bool ModelReaderCur::readCameraAdjustment(const QDomElement& element) {
    const auto fail = [](const std::string& reason) {
        logError("Can't read camera adjustment " + reason);
        return false;
    };
    const QDomElement position = element.firstChildElement("Position");
    if (element.isNull()) return fail("element because it's NULL.");
    if (!element.hasAttribute("metapher")) return fail("because the \"metapher\" attribute is missing.");
    if (position.isNull()) return fail("because the \"Position\" element is missing.");
    const E_NavigationMetapher metapher = toMetapher(element.attribute("metapher"));
    if (metapher == E_NM_NONE) return true;

    AdjustmentSettings settings;
    settings.x = toDouble(position.attribute("x"));
    settings.y = toDouble(position.attribute("y"));
    settings.z = toDouble(position.attribute("z"));
    settings.pitch = toDouble(element.attribute("pitch"));
    settings.yaw = toDouble(element.attribute("yaw"));
    if (metapher == E_NM_SATELLITE) {
        settings.orthographicWidth = PresetManager::getPreset(E_PV_SAT_NAV_WIDTH).toDouble();
        settings.orthographicHeight = PresetManager::getPreset(E_PV_SAT_NAV_HEIGHT).toDouble();
    }
    readCameraOptions(element, settings);
    applyCamera(settings, metapher, readFlag(element, "active"));
    return true;
}

void ModelReaderCur::readCameraOptions(const QDomElement& element, AdjustmentSettings& settings) {
    constexpr double STRAIGHT_ANGLE = 180.0;

    settings.locked = readFlag(element, "locked");
    if (const double fov = toDouble(element.attribute("fov")); fov > 0.0 && fov < STRAIGHT_ANGLE)
        settings.fieldOfView = fov;
    if (toMetapher(element.attribute("metapher")) != E_NM_SATELLITE) return;
    if (element.hasAttribute("owidth")) settings.orthographicWidth = toDouble(element.attribute("owidth"));
    if (element.hasAttribute("oheight")) settings.orthographicHeight = toDouble(element.attribute("oheight"));
}

} // namespace Brenlix::WORKBENCH
