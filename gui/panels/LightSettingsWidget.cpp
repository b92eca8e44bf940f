#include "gui/panels/LightSettingsWidget.h"

#include "gui/controls/ChoiceRow.h"
#include "gui/controls/ChooseColorWidget.h"
#include "gui/controls/ElidedLabel.h"
#include "gui/controls/SectionHeader.h"
#include "gui/controls/layouts.h"
#include "gui/panels/lightRows.h"

#include <QComboBox>
#include <algorithm>

namespace Brenlix::GUI {

namespace {

constexpr auto TENTHS = SliderRow::Precision::TENTHS_CUT;

} // namespace

LightSettingsWidget::LightSettingsWidget(QWidget* parent) : BaseWidget(parent) {
    setObjectName("wid_light_settings");
    connect(&m_gesture, &Gesture::started, this, [this] {
        m_innerBefore = getInnerAngle();
        m_outerBefore = getOuterAngle();
        Q_EMIT changeStarted();
    });
    connect(&m_gesture, &Gesture::finished, this, &LightSettingsWidget::changeFinished);

    m_basicSection = makeBasicSection();
    m_advancedSection = makeAdvancedSection();
    makeColumn({withText(new SectionHeader(this, m_basicSection), QT_TR_NOOP("Lichteinstellungen")),
                m_basicSection,
                withText(new SectionHeader(this, m_advancedSection, false),
                         QT_TR_NOOP("Erweiterte Lichteinstellungen")),
                m_advancedSection},
               this)
        ->setSpacing(5);
    LightSettingsWidget::updateLanguage();
}

BaseWidget* LightSettingsWidget::makeBasicSection() {
    auto* const body = new BaseWidget(this);
    m_preset = new ChoiceRow(body);
    m_shadowSwitch = new SwitchRow(body, true);
    m_spotSection = makeSpotSection();
    withText(m_preset->caption(), QT_TR_NOOP("Voreinstellung"));
    withText(m_shadowSwitch->caption(), QT_TR_NOOP("Schattenwurf"));
    makeColumn({m_preset, m_shadowSwitch, makeNamed<QLabel>(body, "lbl_separator", 0, 10), m_spotSection, 10},
               body);

    connect(m_preset, &ChoiceRow::chosen, this, [this](int preset) {
        Gesture::finishOpen(); // first: what that sets off may show the light anew
        setIlluminant(preset);
        Q_EMIT lightIlluminantChangeRequested(E_IlluminantType(preset));
    });
    connect(m_shadowSwitch, &SwitchRow::switched, this, &LightSettingsWidget::shadowBehaviorChangeRequested);
    return body;
}

BaseWidget* LightSettingsWidget::makeSpotSection() {
    auto* const body = new BaseWidget(this);
    body->setEnabled(false);
    m_longitude = new SliderRow(body, m_gesture, compassSetup(TENTHS));
    m_latitude = new SliderRow(body, m_gesture,
                               {"lbl_light_latitude", "sld_degree_half_circle_nntn", -90, 90, "°", TENTHS});
    withToolTip(m_longitude->icon(), QT_TR_NOOP("Himmelsrichtung"));
    withToolTip(m_latitude->icon(), QT_TR_NOOP("Neigung"));
    m_innerAngle = makeConeRow("inner_angle", QT_TR_NOOP("Fokus"));
    m_outerAngle = makeConeRow("outer_angle", QT_TR_NOOP("Lichtkegel"));
    makeColumn({m_longitude, m_latitude, m_innerAngle, m_outerAngle}, body);

    connect(m_longitude, &SliderRow::changed, this, &LightSettingsWidget::longitudeChangeRequested);
    connect(m_latitude, &SliderRow::changed, this, &LightSettingsWidget::latitudeChangeRequested);
    connect(m_innerAngle, &SliderRow::changed, this, &LightSettingsWidget::handleInnerAngleChanged);
    connect(m_outerAngle, &SliderRow::changed, this, &LightSettingsWidget::handleOuterAngleChanged);
    return body;
}

SliderRow* LightSettingsWidget::makeConeRow(const QString& name, const char* toolTip) {
    auto* const row = new SliderRow(
        this, m_gesture, {objectName() + "-lbl_" + name, objectName() + "-sld_" + name, 0, 180, "°", TENTHS});
    withToolTip(row->icon(), toolTip);
    return row;
}

BaseWidget* LightSettingsWidget::makeAdvancedSection() {
    auto* const body = new BaseWidget(this);
    m_power = new SliderRow(body, m_gesture, percentSetup("lbl_power"));
    const auto& lamps = IlluminantTemperatures;
    const int warmest = *std::min_element(lamps.begin() + E_IT_CANDLE, lamps.end());
    m_temperature = new SliderRow(body, m_gesture, temperatureSetup(warmest, 8000));
    m_swatch = makeNamed<QLabel>(body, "lbl_color_preview", 30, 25);
    withToolTip(m_power->icon(), QT_TR_NOOP("Lichtstärke"));
    withToolTip(m_temperature->icon(), QT_TR_NOOP("Farbtemperatur"));
    makeColumn({m_power, m_temperature, makeRow({m_swatch, makeNamed<QLabel>(body, "lbl_property", 0, 26)}),
                makeNamed<QLabel>(body, "lbl_separator", 0, 10), makeFilterSection()},
               body);

    for (const auto& [row, signal] :
         {std::pair(m_power, &LightSettingsWidget::powerValueChangeRequested),
          std::pair(m_temperature, &LightSettingsWidget::temperatureValueChangeRequested)})
        connect(row, &SliderRow::changed, this, [this, request = signal](double value) {
            setIlluminant(E_IT_USER_DEFINED);
            Q_EMIT(this->*request)(int(value));
        });
    return body;
}

BaseWidget* LightSettingsWidget::makeFilterSection() {
    auto* const body = new BaseWidget(this);
    auto* const caption =
        makeNamed<ElidedLabel>(body, "lbl_property_description", SwitchRow::CAPTION_WIDTH, 20);
    withText(caption, QT_TR_NOOP("Farbfilter"));
    m_filterSwitch = makeNamed<PushButton>(body, "btn_switch_color_filter", 45, 25);
    m_filterSwitch->setCheckable(true);
    m_filterSwitch->setChecked(true);
    m_filterSwitch->setCaption(caption);
    m_chooser = new ChooseColorWidget(body);
    makeColumn({makeRow({caption, 5, m_filterSwitch, STRETCH}), m_chooser}, body);

    connect(m_filterSwitch, &PushButton::clicked, this, [this](bool on) {
        Gesture::finishOpen();
        setFilterEnabled(on);
        Q_EMIT toggleColorFilterStateRequested(on);
    });
    connect(m_chooser, &ChooseColorWidget::colorChanged, this,
            &LightSettingsWidget::filterColorChangeRequested);
    connect(m_chooser, &ChooseColorWidget::changeStarted, this, &LightSettingsWidget::changeStarted);
    connect(m_chooser, &ChooseColorWidget::changeFinished, this, &LightSettingsWidget::changeFinished);
    return body;
}

void LightSettingsWidget::updateLanguage() {
    retranslateEnumNames();
    m_preset->setNames(E_IlluminantTypeNames);
}

// A cone takes the other one along. Typing 120 passes 1 and 12, from which the other has to come back.

void LightSettingsWidget::handleInnerAngleChanged(double angle, bool bySlider) {
    Q_EMIT innerAngleChangeRequested(angle);
    const double outer = std::max(angle, bySlider ? getOuterAngle() : m_outerBefore);
    if (outer == getOuterAngle() && angle < outer) return;
    setOuterAngle(outer);
    Q_EMIT outerAngleChangeRequested(outer);
}

void LightSettingsWidget::handleOuterAngleChanged(double angle, bool bySlider) {
    Q_EMIT outerAngleChangeRequested(angle);
    const double inner = std::min(angle, bySlider ? getInnerAngle() : m_innerBefore);
    if (inner == getInnerAngle()) return;
    setInnerAngle(inner);
    Q_EMIT innerAngleChangeRequested(inner);
}

void LightSettingsWidget::setIlluminant(int preset) {
    m_preset->box()->setCurrentIndex(isLamp(preset) ? preset : E_IT_USER_DEFINED);
    if (!isLamp(preset)) return;
    setTemperature(IlluminantTemperatures[preset]);
    setPower(toPercent(IlluminantIntensities[preset]));
}

void LightSettingsWidget::setCastShadow(bool casts) {
    m_shadowSwitch->setOn(casts);
}

void LightSettingsWidget::setLongitude(double longitude) {
    m_longitude->setValue(longitude);
}

void LightSettingsWidget::setLatitude(double latitude) {
    m_latitude->setValue(latitude);
}

void LightSettingsWidget::setInnerAngle(double angle) {
    m_innerAngle->setValue(angle);
}

void LightSettingsWidget::setOuterAngle(double angle) {
    m_outerAngle->setValue(angle);
}

void LightSettingsWidget::setPower(int power) {
    m_power->setValue(power);
}

void LightSettingsWidget::setTemperature(int temperature) {
    m_temperature->setValue(temperature);
}

void LightSettingsWidget::setFilterEnabled(bool enabled) {
    m_filterSwitch->setChecked(enabled);
    m_chooser->setEnabled(enabled);
}

void LightSettingsWidget::setFilterColor(QColor color) {
    m_chooser->setColor(color);
}

void LightSettingsWidget::setLightColorPreview(QColor color) {
    showOnSwatch(m_swatch, color);
}

void LightSettingsWidget::setSettingsEnabled(bool enabled) {
    m_basicSection->setEnabled(enabled);
    m_advancedSection->setEnabled(enabled);
}

void LightSettingsWidget::setSpotSettingsEnabled(bool enabled) {
    m_spotSection->setEnabled(enabled);
}

double LightSettingsWidget::getInnerAngle() const {
    return m_innerAngle->value();
}

double LightSettingsWidget::getOuterAngle() const {
    return m_outerAngle->value();
}

} // namespace Brenlix::GUI
