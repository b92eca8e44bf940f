#include "gui/panels/LightOptionWidget.h"

#include "gui/controls/ScrollColumn.h"
#include "gui/panels/LightSettingsWidget.h"
#include "gui/panels/LightsManagementElement.h"
#include "gui/panels/LightsManagementWidget.h"
#include "gui/panels/lightRows.h"

#include <QRegularExpression>
#include <utility>

namespace Brenlix::GUI {

namespace {

template<typename Value>
bool assign(Value& field, const Value& value) {
    return std::exchange(field, value) != value;
}

template<typename Number>
bool assignNumber(Number& field, const QVariant& value) {
    bool converts = false;
    const double number = value.toDouble(&converts);
    if (!converts) return false;
    if constexpr (std::is_enum_v<Number>)
        return assign(field, Number(int(number)));
    else
        return assign(field, Number(number));
}

/// The number of a light that the user hasn't named; nothing for any other name.
std::optional<QString> numberIn(const QString& name) {
    static const QRegularExpression unnamed(
        QString("^(?:%1|%2)( ?[0-9]+)$").arg(LIGHT_NAMES[0], LIGHT_NAMES[1]));
    const QRegularExpressionMatch match = unnamed.match(name);
    return match.hasMatch() ? std::optional(match.captured(1)) : std::nullopt;
}

} // namespace

bool LightOptionWidget::S_LightInfo::store(E_LightOption option, const QVariant& value) {
    switch (option) {
    case E_LO_NAME:
        if (value.toString().isEmpty()) return false;
        number = numberIn(value.toString());
        return assign(name, value.toString());
    case E_LO_VISIBLE:
        return assign(switchedOn, value.toBool());
    case E_LO_CAST_SHADOW:
        return assign(castsShadows, value.toBool());
    case E_LO_ILLUMINANT:
        if (!assignNumber(illuminant, value)) return false;
        if (!isLamp(illuminant)) return true;
        power = float(IlluminantIntensities[illuminant]);
        temperature = IlluminantTemperatures[illuminant];
        return true;
    case E_LO_POWER_SCALE:
        return assignNumber(power, value);
    case E_LO_INNER_ANGLE:
        return assignNumber(innerHalfAngle, value);
    case E_LO_OUTER_ANGLE:
        return assignNumber(outerHalfAngle, value);
    case E_LO_LONGITUDE:
        return assignNumber(longitude, value);
    case E_LO_LATITUDE:
        return assignNumber(latitude, value);
    case E_LO_TEMPERATURE:
        return assignNumber(temperature, value);
    case E_LO_FALLOFF:
        return assignNumber(falloff, value);
    case E_LO_FILTER_ENABLED:
        return assign(filterOn, value.toBool());
    case E_LO_FILTER_COLOR:
        return value.value<QColor>().isValid() && assign(filterColor, value.value<QColor>());
    case E_LO_TYPE:
        return assignNumber(type, value);
    default:
        return false;
    }
}

LightOptionWidget::LightOptionWidget(QWidget* parent)
    : BaseWidget(parent), m_list(new LightsManagementWidget(this)),
      m_settings(new LightSettingsWidget(this)) {
    setObjectName("wid_light_options");
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    setFixedWidth(ScrollColumn::WIDTH);
    new ScrollColumn(this, {m_list, m_settings, 1});

    connect(&m_gesture, &Gesture::started, this, &LightOptionWidget::changeStarted);
    connect(&m_gesture, &Gesture::finished, this, &LightOptionWidget::changeFinished);
    connectList();
    connectSettings();
    select({});
}

void LightOptionWidget::connectList() {
    using List = LightsManagementWidget;
    connect(m_list, &List::newPointLightRequested, this, [this] { request(E_LO_CREATE, {}, int(POINT)); });
    connect(m_list, &List::newSpotLightRequested, this, [this] { request(E_LO_CREATE, {}, int(SPOT)); });
    connect(m_list, &List::deleteSelectedLightRequested, this, &LightOptionWidget::handleDeleteLightRequest);
    connect(m_list, &List::toggleLightDummyRequested, this,
            [this](bool show) { requestForCurrent(E_LO_EDIT, show); });
    connect(m_list, &List::centerCameraToSelectedLightRequested, this,
            [this] { requestForCurrent(E_LO_CENTER_CAMERA, {}); });
}

void LightOptionWidget::connectSettings() {
    using Settings = LightSettingsWidget;
    const auto on = [this](auto signal, auto slot) { connect(m_settings, signal, this, slot); };
    on(&Settings::changeStarted, &LightOptionWidget::changeStarted);
    on(&Settings::changeFinished, &LightOptionWidget::changeFinished);
    on(&Settings::lightIlluminantChangeRequested,
       [this](E_IlluminantType type) { sendStep(E_LO_ILLUMINANT, int(type)); });
    on(&Settings::shadowBehaviorChangeRequested, [this](bool casts) { sendStep(E_LO_CAST_SHADOW, casts); });
    on(&Settings::toggleColorFilterStateRequested,
       [this](bool state) { sendStep(E_LO_FILTER_ENABLED, state); });
    on(&Settings::powerValueChangeRequested,
       [this](int power) { sendOwnValue(E_LO_POWER_SCALE, power / PERCENT); });
    on(&Settings::temperatureValueChangeRequested,
       [this](int kelvin) { sendOwnValue(E_LO_TEMPERATURE, kelvin); });
    on(&Settings::longitudeChangeRequested, [this](double angle) { sendValue(E_LO_LONGITUDE, angle); });
    on(&Settings::latitudeChangeRequested, [this](double angle) { sendValue(E_LO_LATITUDE, angle); });
    on(&Settings::innerAngleChangeRequested,
       [this](double angle) { sendValue(E_LO_INNER_ANGLE, angle / 2); });
    on(&Settings::outerAngleChangeRequested,
       [this](double angle) { sendValue(E_LO_OUTER_ANGLE, angle / 2); });
    on(&Settings::filterColorChangeRequested, [this](QColor color) { sendValue(E_LO_FILTER_COLOR, color); });
}

LightOptionWidget::S_LightInfo* LightOptionWidget::find(const QString& id) {
    const auto found = m_lights.find(id);
    return found == m_lights.end() ? nullptr : &found->second;
}

// Showing

void LightOptionWidget::addLight(QString id, QString name, E_LightType type, int place) {
    if (find(id)) return;
    auto* const entry = new LightsManagementElement(type, m_list);
    m_list->addLightElement(entry, place);
    m_lights[id] = {id, name, type, entry};
    showNames();
    connect(entry, &LightsManagementElement::lightSwitchToggleRequested, this,
            [this, id](bool on) { sendSwitch(id, on); });
    connect(entry, &PushButton::clicked, this,
            [this, id](bool selected) { handleLightElementSelectRequest(id, selected); });
    updateEvenOddStyles();
}

void LightOptionWidget::removeLight(QString id) {
    if (m_current && m_current->id == id) select({});
    const S_LightInfo* const light = find(id);
    if (!light) return;
    m_list->removeLightElement(light->entry);
    delete light->entry;
    m_lights.erase(id);
    updateEvenOddStyles();
}

void LightOptionWidget::clear() {
    while (!m_lights.empty())
        removeLight(m_lights.begin()->first);
}

void LightOptionWidget::setOption(E_LightOption option, QString id, QVariant value) {
    if (value.isNull()) return;
    if (option == E_LO_EDIT) return m_list->setLightDummyButtonChecked(value.toBool());
    S_LightInfo* const light = find(id);
    if (!light) return;
    if (option == E_LO_SELECTED) {
        if (value.toBool() != (light == m_current)) select(value.toBool() ? id : QString());
        return;
    }

    // What the user has just set comes back here, and must not disturb the control that he is still using.
    const bool changed = light->store(option, value);
    if (option == E_LO_NAME)
        showNames();
    else if (option == E_LO_VISIBLE)
        light->entry->setSwitchChecked(light->switchedOn);
    else if (changed && light == m_current)
        showSettings(*light);
}

void LightOptionWidget::updateLightColor(QColor color) {
    m_settings->setLightColorPreview(color);
}

void LightOptionWidget::select(const QString& id) {
    Gesture::finishOpen();
    m_current = find(id);
    for (auto& [lightId, light] : m_lights)
        light.entry->setSelected(&light == m_current);

    const bool hasLight = m_current;
    if (hasLight) showSettings(*m_current);
    m_settings->setEnabled(hasLight);
    m_settings->setSettingsEnabled(hasLight);
    m_settings->setSpotSettingsEnabled(hasLight && m_current->type == SPOT);
    m_list->setDeleteButtonEnabled(hasLight);
    m_list->setViewButtonsEnabled(hasLight);
}

void LightOptionWidget::showNames() {
    std::map<QString, int> lightsByNumber;
    for (const auto& [id, light] : m_lights)
        if (light.number) ++lightsByNumber[*light.number];
    for (const auto& [id, light] : m_lights) {
        // An older project may have a "Licht9" and a "Light9".
        const bool isTranslated = light.number && lightsByNumber[*light.number] == 1;
        light.entry->setLightName(isTranslated ? tr("Licht") + *light.number : light.name);
    }
}

void LightOptionWidget::showSettings(const S_LightInfo& light) {
    m_settings->setCastShadow(light.castsShadows);
    m_settings->setIlluminant(light.illuminant);
    m_settings->setPower(toPercent(light.power));
    m_settings->setTemperature(light.temperature);
    m_settings->setInnerAngle(light.innerHalfAngle * 2);
    m_settings->setOuterAngle(light.outerHalfAngle * 2);
    m_settings->setLongitude(light.longitude);
    m_settings->setLatitude(light.latitude);
    m_settings->setFilterEnabled(light.filterOn);
    m_settings->setFilterColor(light.filterColor);
}

void LightOptionWidget::updateEvenOddStyles() {
    bool odd = false;
    for (auto& [id, light] : m_lights)
        light.entry->setOddRow(odd = !odd);
}

void LightOptionWidget::updateLanguage() {
    showNames();
}

// Editing

void LightOptionWidget::handleLightElementSelectRequest(const QString& id, bool selected) {
    if (!selected) select({});
    request(E_LO_SELECTED, id, selected);
    if (selected) select(id);
}

void LightOptionWidget::handleDeleteLightRequest() {
    if (!m_current) return;
    const QString id = m_current->id;
    removeLight(id);
    request(E_LO_REMOVE, id, {});
}

void LightOptionWidget::handleActivateAllLightsRequest(bool activate) {
    for (auto& [id, light] : m_lights) {
        if (light.entry->isSwitchChecked() == activate) continue;
        light.entry->setSwitchChecked(activate);
        sendSwitch(id, activate);
    }
}

void LightOptionWidget::handleLightNameChangeRequest(QString name) {
    sendStep(E_LO_NAME, name);
}

void LightOptionWidget::request(E_LightOption option, const QString& id, const QVariant& value) {
    Gesture::finishOpen();
    Q_EMIT widgetSetOption(option, id, value);
}

void LightOptionWidget::requestForCurrent(E_LightOption option, const QVariant& value) {
    if (m_current) request(option, QString(m_current->id), value);
}

void LightOptionWidget::sendSwitch(const QString& id, bool on) {
    m_gesture.once([&] { Q_EMIT widgetSetOption(E_LO_VISIBLE, id, on); });
}

void LightOptionWidget::sendValue(E_LightOption option, const QVariant& value) {
    if (!m_current) return;
    m_current->store(option, value);
    Q_EMIT widgetSetOption(option, m_current->id, value);
}

void LightOptionWidget::sendOwnValue(E_LightOption option, const QVariant& value) {
    const bool wasLamp = m_current && assign<int>(m_current->illuminant, E_IT_USER_DEFINED);
    sendValue(option, value);
    if (wasLamp) sendValue(E_LO_ILLUMINANT, int(E_IT_USER_DEFINED));
}

void LightOptionWidget::sendStep(E_LightOption option, const QVariant& value) {
    if (m_current) m_gesture.once([&] { sendValue(option, value); });
}

} // namespace Brenlix::GUI
