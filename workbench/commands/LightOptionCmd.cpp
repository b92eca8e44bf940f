#include "workbench/commands/LightOptionCmd.h"

#include "base/registry/BaseRegistry.h"
#include "widgets/LightWidget.h"
#include "workbench/WorkSpace.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/WidgetManager.h"
#include "workbench/scene/lights.h"
#include "wrapper/mapping/UpdateMapping.h"

#include <QColor>
#include <cmath>
#include <utility>

namespace Brenlix::COMMANDS {

using BASE::Light;
using WORKBENCH::Scene, WORKBENCH::WorkSpace;

namespace {

constexpr int THROTTLE_MS = 40;

/// What the light gives as a `float` is equal to nothing.
bool isEqual(const QVariant& pre, const QVariant& post) {
    if (pre.userType() != post.userType()) return false;
    switch (pre.userType()) {
    case QMetaType::Bool:
    case QMetaType::Int:
        return pre == post;
    case QMetaType::Double:
        return std::abs(pre.toDouble() - post.toDouble()) < 1e-10;
    case QMetaType::QString:
        return pre.toString().compare(post.toString(), Qt::CaseInsensitive) == 0;
    case QMetaType::QColor:
        return pre.value<QColor>().isValid() && pre.value<QColor>().rgba() == post.value<QColor>().rgba();
    default:
        return false;
    }
}

template<typename Result>
void setNumber(Light& light, Result (Light::*set)(const float&), const QVariant& value) {
    bool converts = false;
    const float number = value.toFloat(&converts);
    if (converts) (light.*set)(number);
}

template<typename Result, typename Whole>
void setWhole(Light& light, Result (Light::*set)(const Whole&), const QVariant& value) {
    bool converts = false;
    const int number = value.toInt(&converts);
    if (converts) (light.*set)(static_cast<Whole>(number));
}

/// Whoever chooses a lamp gets its full light, however much the last one was dimmed.
void setIlluminant(Light& light, const QVariant& value) {
    setWhole(light, &Light::setIlluminant, value);
    if (isLamp(value.toInt())) light.setPowerScale(1);
}

void setFilterColor(Light& light, const QColor& color) {
    if (!color.isValid()) return;
    const auto byte = [](int channel) { return static_cast<unsigned char>(channel); };
    light.setFilterColor({byte(color.red()), byte(color.green()), byte(color.blue()), byte(255)}, true);
}

/// Ignores a value that is of no use for the option.
void setOption(Light& light, E_LightOption option, const QVariant& value) {
    switch (option) {
    case E_LO_NAME:
        if (!value.toString().isEmpty()) light.setName(value.toString().toStdString());
        return;
    case E_LO_VISIBLE:
        return light.setVisibility(value.toBool());
    case E_LO_CAST_SHADOW:
        return light.setCastShadow(value.toBool());
    case E_LO_ILLUMINANT:
        return setIlluminant(light, value);
    case E_LO_POWER_SCALE:
        return setNumber(light, &Light::setPower, value);
    case E_LO_INNER_ANGLE:
        return setNumber(light, &Light::setInnerAngle, value);
    case E_LO_OUTER_ANGLE:
        return setNumber(light, &Light::setOuterAngle, value);
    case E_LO_LONGITUDE:
        return setNumber(light, &Light::setLongitude, value);
    case E_LO_LATITUDE:
        return setNumber(light, &Light::setLatitude, value);
    case E_LO_TEMPERATURE:
        return setWhole(light, &Light::setTemperature, value);
    case E_LO_FALLOFF:
        return setWhole(light, &Light::setFalloff, value);
    case E_LO_FILTER_ENABLED:
        return light.setFilterColorEnable(value.toBool());
    case E_LO_FILTER_COLOR:
        return setFilterColor(light, value.value<QColor>());
    case E_LO_TYPE:
        return setWhole(light, &Light::setLightType, value);
    default:
        return;
    }
}

} // namespace

LightOptionCmd::LightOptionCmd() : QUndoCommand(tr("Passe Lichteinstellungen an.")), m_options(isEqual) {
    m_throttleTimer.setSingleShot(true);
    connect(&m_throttleTimer, &QTimer::timeout, this, &LightOptionCmd::showSkippedValues);
    m_throttleTimer.start(THROTTLE_MS);
}

LightOptionCmd::~LightOptionCmd() {
    showSkippedValues();
}

void LightOptionCmd::setLightId(const QString& lightId) {
    const Scene* const scene = Scene::getActive();
    if (m_light || !scene) return;
    m_light = dynamic_cast<Light*>(BASE::BaseRegistry::getInstance()->getObject(lightId.toStdString()).get());
    if (!m_light) return;

    for (const auto& [option, value] : WORKBENCH::listLightOptions(*scene, *m_light))
        if (option != E_LO_SELECTED && option != E_LO_FALLOFF)
            m_options.setPre(option == E_LO_CREATE ? E_LO_TYPE : option, value);
    m_temperature = m_light->getTemperature();
    m_powerScale = m_light->getPowerScale();
    m_illuminantPower = m_light->getIlluminantPower();
}

void LightOptionCmd::addPostOption(E_LightOption option, const QVariant& value) {
    if (value.isNull()) return;
    m_options.setPost(option, value);
    if (!m_light) return;

    updateOptions(m_options.post());
    if (m_throttleTimer.isActive()) return;
    m_throttleTimer.start();
    updateLight();
}

void LightOptionCmd::redo() {
    replay(m_options.post(), false);
}

void LightOptionCmd::undo() {
    Values values = m_options.pre();
    if (values.count(E_LO_ILLUMINANT)) values.emplace(E_LO_TEMPERATURE, m_temperature);
    replay(values, true);
}

void LightOptionCmd::replay(const Values& values, bool isUndo) {
    const SmartPtr<WorkSpace> workspace = WorkSpace::getActiveWorkspace();
    if (!workspace || !m_light) return;
    const auto lock = WORKBENCH::WorkSpaceLock::take(*workspace);
    if (!lock) return;

    updateOptions(values);
    if (isUndo) {
        m_light->setPowerScale(m_powerScale);
        m_light->setIlluminantPower(m_illuminantPower);
    }
    updateLight();
    Scene::getActive()->states.triggerRendering();
    const QString id = QString::fromStdString(m_light->getObjectId());
    for (const auto& [option, value] : values)
        Q_EMIT commandSetOption(option, id, value);
}

void LightOptionCmd::updateOptions(const Values& values) {
    // The light refuses an inner angle beyond the outer one, so a cone that grows makes room first.
    const auto outer = values.find(E_LO_OUTER_ANGLE);
    if (outer != values.end() && outer->second.toFloat() > m_light->getOuterAngle())
        setOption(*m_light, outer->first, outer->second);

    for (const auto& [option, value] : values)
        setOption(*m_light, option, value);
    m_sceneIsBehind = true;
    m_markerIsBehind |= values.count(E_LO_LONGITUDE) || values.count(E_LO_LATITUDE);
}

void LightOptionCmd::updateLight() {
    if (std::exchange(m_markerIsBehind, false)) updateLightWidget();
    WRAPPER::UpdateMapping::getInstance()->updateLight(m_light);
    m_sceneIsBehind = false;
}

void LightOptionCmd::updateLightWidget() {
    const SmartPtr<WIDGETS::LightWidget> marker =
        WORKBENCH::WidgetManager::getInstance()->getLightWidgetFromLight(m_light);
    if (!marker) return;
    if (m_light->getLightType() == SPOT) marker->setDirection(m_light->getDirection());
    WRAPPER::UpdateMapping::getInstance()->updateWidget(marker, false);
}

void LightOptionCmd::showSkippedValues() {
    Scene* const scene = m_sceneIsBehind ? Scene::getActive() : nullptr;
    if (!scene) return;
    m_throttleTimer.start();
    updateLight();
    scene->states.triggerRendering();
}

} // namespace Brenlix::COMMANDS
