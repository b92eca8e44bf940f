#include "gui/panels/EnvironmentSettingsWidget.h"

#include "globals/errorcodes/PECPoper.h"
#include "globals/errorcodes/PECPusher.h"
#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/settings/ConfigManager.h"
#include "globals/settings/PresetManager.h"
#include "globals/settings/sharedSettings.h"
#include "globals/units/sunlight.h"
#include "gui/controls/ChoiceRow.h"
#include "gui/controls/ElidedLabel.h"
#include "gui/controls/ScrollColumn.h"
#include "gui/controls/SectionHeader.h"
#include "gui/panels/lightRows.h"

#include <QComboBox>
#include <QSlider>
#include <algorithm>
#include <utility>

namespace Brenlix::GUI {

namespace {

struct SunPosition {
    int longitude, latitude;
};

/// By `E_DaytimePreset`; the first is never applied.
constexpr SunPosition DAYTIMES[] = {{-1, -90}, {90, -20},  {45, 20},  {-45, 45},
                                    {-90, 80}, {-143, 45}, {180, 20}, {155, 7}};

/// Straight above, the sun would have no compass direction.
constexpr double MAX_SLIDER_LATITUDE = 87;

double presetValue(E_PresetValue value) {
    return PresetManager::getPreset(value).toDouble();
}

double minAttenuation() {
    return presetValue(E_PV_ENV_MIN_AMBIENT_ATTENUATION_FACTOR);
}

double attenuationSpan() {
    return presetValue(E_PV_ENV_MAX_AMBIENT_ATTENUATION_FACTOR) - minAttenuation();
}

E_PotentialErrorCode errorCodeOf(E_EnvironmentOption option) {
    return E_PotentialErrorCode(E_PEC_ENVIRONMENT_OPTION_1 + (option - E_EO_SUN_ENABLED));
}

} // namespace

EnvironmentSettingsWidget::EnvironmentSettingsWidget(QWidget* parent) : BaseWidget(parent) {
    setObjectName("wid_environment_settings");
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    connect(&m_gesture, &Gesture::started, this, &EnvironmentSettingsWidget::changeStarted);
    connect(&m_gesture, &Gesture::finished, this, [this] {
        Q_EMIT changeFinished();
        endOption();
    });

    const auto section = [this](const char* title, BaseWidget* body, bool open) {
        SectionHeader* const header = withText(new SectionHeader(this, body, open), title);
        return makeColumn({header, 5, body});
    };
    new ScrollColumn(this, {5, section(QT_TR_NOOP("Sonnenlicht"), makeSunSection(), true),
                            section(QT_TR_NOOP("Erweitertes Sonnenlicht"), makeAdvancedSection(), false),
                            section(QT_TR_NOOP("Umgebungs Themen"), makeThemesSection(), false),
                            section(QT_TR_NOOP("Umgebungslicht"), makeAmbientSection(), false)});
    showStoredSwitches();
    EnvironmentSettingsWidget::updateLanguage();
    clear();
}

BaseWidget* EnvironmentSettingsWidget::makeSunSection() {
    constexpr auto PRECISION = SliderRow::Precision::TENTHS_ROUNDED;
    auto* const body = new BaseWidget(this);
    m_preset = new ChoiceRow(body);
    m_sunSwitch = new SwitchRow(body, true);
    m_compass = new SliderRow(body, m_gesture, compassSetup(PRECISION));
    m_height =
        new SliderRow(body, m_gesture, {"lbl_light_latitude", "sld_degree_nttn", -20, 90, "°", PRECISION});
    withText(m_preset->caption(), QT_TR_NOOP("Voreinstellung"));
    withText(m_sunSwitch->caption(), QT_TR_NOOP("An / Aus"));
    withToolTip(m_compass->icon(), QT_TR_NOOP("Himmelsrichtung"));
    withToolTip(m_height->icon(), QT_TR_NOOP("Sonnenhöhe"));
    makeColumn(
        {m_preset, m_sunSwitch, makeNamed<QLabel>(body, "lbl_separator", 0, 10), m_compass, m_height, 10},
        body);

    connect(m_preset, &ChoiceRow::chosen, this, &EnvironmentSettingsWidget::handlePresetChosen);
    connect(m_sunSwitch, &SwitchRow::switched, this,
            [this](bool on) { m_gesture.once([&] { sendAlone(E_EO_SUN_ENABLED, on); }); });
    connect(m_compass, &SliderRow::changed, this, &EnvironmentSettingsWidget::handleCompassChanged);
    connect(m_height, &SliderRow::changed, this, &EnvironmentSettingsWidget::handleHeightChanged);
    return body;
}

BaseWidget* EnvironmentSettingsWidget::makeAdvancedSection() {
    auto* const body = new BaseWidget(this);
    m_power = new SliderRow(body, m_gesture, percentSetup("lbl_power"));
    m_temperature = new SliderRow(body, m_gesture,
                                  temperatureSetup(int(presetValue(E_PV_ENV_MIN_SUN_GUI_TEMPERATUR)),
                                                   int(presetValue(E_PV_ENV_MAX_SUN_GUI_TEMPERATUR))));
    m_swatch = makeNamed<QLabel>(body, "lbl_color_preview", 30, 25);
    m_matchingPreset = makeNamed<ElidedLabel>(body, "lbl_property", 155, 26);
    makeColumn({m_power, m_temperature, makeRow({m_swatch, m_matchingPreset, STRETCH}), 10}, body);

    connect(m_power, &SliderRow::changed, this, [this] { sendOwnSunValue(E_EO_SUN_POWER, getPower()); });
    connect(m_temperature, &SliderRow::changed, this,
            [this](double kelvin) { sendOwnSunValue(E_EO_SUN_TEMPERATURE, kelvin); });
    return body;
}

BaseWidget* EnvironmentSettingsWidget::makeThemesSection() {
    constexpr int WIDE_CAPTION = 135;
    auto* const body = m_themesSection = new BaseWidget(this);
    m_theme = new ChoiceRow(body);
    m_alwaysSwitch = new SwitchRow(body, false, WIDE_CAPTION);
    m_groundSwitch = new SwitchRow(body, true, WIDE_CAPTION);
    withText(m_theme->caption(), QT_TR_NOOP("Umgebungen"));
    withText(m_alwaysSwitch->caption(), QT_TR_NOOP("Umgebung immer zeigen"));
    withText(m_groundSwitch->caption(), QT_TR_NOOP("Boden An / Aus"));
    makeColumn({m_theme, m_alwaysSwitch, m_groundSwitch, 10}, body);

    connect(m_theme, &ChoiceRow::chosen, this, [this](int index) {
        m_gesture.finish();
        sendAlone(E_EO_THEME, m_theme->box()->itemData(index));
    });
    connect(m_alwaysSwitch, &SwitchRow::switched, this, [this](bool on) {
        m_groundSwitch->button()->setEnabled(!on);
        sendSetting(E_EO_FORCE_VISIBLE, on);
    });
    connect(m_groundSwitch, &SwitchRow::switched, this,
            [this](bool on) { sendSetting(E_EO_GROUND_VISIBLE, on); });
    return body;
}

BaseWidget* EnvironmentSettingsWidget::makeAmbientSection() {
    auto* const body = new BaseWidget(this);
    m_ambient = new SliderRow(body, m_gesture, percentSetup("lbl_ambient_intensity"));
    auto* const reset = makeNamed<PushButton>(body, "btn_reset_property", 30, 25);
    auto* const caption = makeNamed<ElidedLabel>(body, "lbl_property", 0, 26);
    withText(caption, QT_TR_NOOP("Umgebungslicht zurücksetzen"));
    reset->setCaption(caption);
    makeColumn({m_ambient, makeRow({reset, caption})}, body);

    connect(m_ambient, &SliderRow::changed, this,
            [this] { send(E_EO_AMBIENT_ATTENUATION, getAmbientLightAttenuation()); });
    connect(reset, &PushButton::clicked, this, &EnvironmentSettingsWidget::handleAmbientReset);
    return body;
}

void EnvironmentSettingsWidget::showStoredSwitches() {
    const ConfigManager& config = *ConfigManager::getInstance();
    if (!config.hasSettingGroup(ENVIRONMENT_SETTINGS)) return;
    m_groundSwitch->setOn(config.getSetting(ENVIRONMENT_SETTINGS, GROUND_VISIBLE).toBool());
    m_alwaysSwitch->setOn(config.getSetting(ENVIRONMENT_SETTINGS, ENVIRONMENT_FORCED).toBool());
    m_groundSwitch->button()->setEnabled(!m_alwaysSwitch->isOn());
}

void EnvironmentSettingsWidget::updateLanguage() {
    retranslateEnumNames();
    m_preset->setNames(E_DaytimePresetNames);
    updateMatchingPreset();
}

// Showing

void EnvironmentSettingsWidget::setLatitude(double latitude) {
    m_height->setValue(latitude);
    showMovedSun();
}

void EnvironmentSettingsWidget::setLongitude(double longitude) {
    m_compass->setValue(longitude);
    showMovedSun();
}

void EnvironmentSettingsWidget::setPower(double power) {
    m_power->setValue(toPercent(power));
    showDaytime();
}

void EnvironmentSettingsWidget::setDiffuseTemperature(int kelvin) {
    m_temperature->setValue(kelvin);
    showDaytime();
}

void EnvironmentSettingsWidget::setAmbientLightAttenuation(double attenuation) {
    const double span = attenuationSpan();
    m_ambient->setValue(span > 0 ? toPercent((attenuation - minAttenuation()) / span) : 0);
}

void EnvironmentSettingsWidget::toggleSunLight(bool on) {
    m_sunSwitch->setOn(on);
}

void EnvironmentSettingsWidget::setLightColorPreview(QColor color) {
    showOnSwatch(m_swatch, color);
}

void EnvironmentSettingsWidget::updateThemes(QMap<int, QString> themes) {
    m_themesSection->setEnabled(!themes.isEmpty());
    QComboBox& box = *m_theme->box();
    const int index = box.currentIndex();
    box.clear();
    for (auto theme = themes.cbegin(); theme != themes.cend(); ++theme)
        box.addItem(theme.value(), theme.key());
    box.setCurrentIndex(index);
}

void EnvironmentSettingsWidget::setCurrentTheme(int id) {
    m_theme->box()->setCurrentIndex(std::max(m_theme->box()->findData(id), 0));
}

void EnvironmentSettingsWidget::clear() {
    setLatitude(45);
    setLongitude(0);
}

double EnvironmentSettingsWidget::getLatitude() const {
    return m_height->value();
}

double EnvironmentSettingsWidget::getLongitude() const {
    return m_compass->value();
}

double EnvironmentSettingsWidget::getPower() const {
    return m_power->value() / PERCENT;
}

double EnvironmentSettingsWidget::getDiffuseTemperature() const {
    return m_temperature->value();
}

double EnvironmentSettingsWidget::getAmbientLightAttenuation() const {
    return minAttenuation() + attenuationSpan() * m_ambient->value() / PERCENT;
}

bool EnvironmentSettingsWidget::getSunLightState() const {
    return m_sunSwitch->isOn();
}

void EnvironmentSettingsWidget::showMovedSun() {
    updateAdvancedSunValues();
    updateMatchingPreset();
}

void EnvironmentSettingsWidget::showDaytime() {
    // The controls round what a stored project brings.
    const auto isShown = [this](const SunPosition& sun) {
        return sun.longitude == getLongitude() && sun.latitude == getLatitude() &&
               toPercent(sunPowerAt(sun.latitude)) == m_power->value() &&
               int(sunDiffuseTemperatureAt(sun.latitude)) == getDiffuseTemperature();
    };
    const SunPosition* const shown = std::find_if(DAYTIMES + E_DP_NIGHT, std::end(DAYTIMES), isShown);
    m_preset->box()->setCurrentIndex(shown == std::end(DAYTIMES) ? E_DP_USER_DEFINED : int(shown - DAYTIMES));
}

void EnvironmentSettingsWidget::updateAdvancedSunValues() {
    setDiffuseTemperature(int(sunDiffuseTemperatureAt(getLatitude())));
    setPower(sunPowerAt(getLatitude()));
}

void EnvironmentSettingsWidget::updateMatchingPreset() {
    const int longitude = m_compass->slider()->value();
    const auto isNearer = [longitude](const SunPosition& a, const SunPosition& b) {
        return std::abs(longitude - a.longitude) < std::abs(longitude - b.longitude);
    };
    const SunPosition* const nearest = std::min_element(DAYTIMES + E_DP_NIGHT, std::end(DAYTIMES), isNearer);
    m_matchingPreset->setText("~ " + m_preset->box()->itemText(int(nearest - DAYTIMES)));
}

// Editing

void EnvironmentSettingsWidget::handleHeightChanged(double latitude, bool bySlider) {
    sendOwnSunValue(E_EO_SUN_LATITUDE, bySlider ? std::min(latitude, MAX_SLIDER_LATITUDE) : latitude);
    if (bySlider) sendDerivedSunValues();
}

void EnvironmentSettingsWidget::handleCompassChanged(double longitude, bool bySlider) {
    sendOwnSunValue(E_EO_SUN_LONGITUDE, longitude);
    if (bySlider) sendDerivedSunValues();
    updateMatchingPreset();
}

void EnvironmentSettingsWidget::handlePresetChosen(int preset) {
    if (preset == E_DP_USER_DEFINED) return;
    const double longitude = DAYTIMES[preset].longitude, latitude = DAYTIMES[preset].latitude;
    m_gesture.once([&] {
        m_compass->setValue(longitude);
        m_height->setValue(latitude);
        sendAlone(E_EO_SUN_LONGITUDE, longitude);
        sendAlone(E_EO_SUN_LATITUDE, latitude);
        updateAdvancedSunValues();
        sendAlone(E_EO_SUN_TEMPERATURE, sunDiffuseTemperatureAt(latitude));
        sendAlone(E_EO_SUN_POWER, sunPowerAt(latitude));
        updateMatchingPreset();
    });
}

void EnvironmentSettingsWidget::handleAmbientReset() {
    const double attenuation = presetValue(E_PV_ENV_AMBIENT_ATTENUATION_FACTOR);
    m_gesture.once([&] {
        sendAlone(E_EO_AMBIENT_ATTENUATION, attenuation);
        setAmbientLightAttenuation(attenuation);
    });
}

void EnvironmentSettingsWidget::sendOwnSunValue(E_EnvironmentOption option, double value) {
    m_preset->box()->setCurrentIndex(E_DP_USER_DEFINED);
    send(option, value);
}

void EnvironmentSettingsWidget::sendDerivedSunValues() {
    updateAdvancedSunValues();
    send(E_EO_SUN_POWER, getPower());
    send(E_EO_SUN_TEMPERATURE, getDiffuseTemperature());
}

void EnvironmentSettingsWidget::send(E_EnvironmentOption option, const QVariant& value) {
    startOption(option);
    Q_EMIT widgetSetOption(option, value);
}

void EnvironmentSettingsWidget::sendAlone(E_EnvironmentOption option, const QVariant& value) {
    const PECScopedPusher code(errorCodeOf(option));
    Q_EMIT widgetSetOption(option, value);
}

void EnvironmentSettingsWidget::sendSetting(E_EnvironmentOption option, const QVariant& value) {
    m_gesture.finish();
    Q_EMIT widgetSetOption(option, value);
}

void EnvironmentSettingsWidget::startOption(E_EnvironmentOption option) {
    if (m_currentOption) return;
    m_currentOption = option;
    const PECPusher pushed(errorCodeOf(option));
}

void EnvironmentSettingsWidget::endOption() {
    if (!std::exchange(m_currentOption, {})) return;
    const PECPoper popped;
}

} // namespace Brenlix::GUI
