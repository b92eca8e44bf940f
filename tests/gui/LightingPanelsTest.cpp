#include "globals/errorcodes/RuntimeStateManager.h"
#include "globals/settings/ConfigManager.h"
#include "gui/panels/EnvironmentSettingsWidget.h"
#include "gui/panels/LightOptionWidget.h"
#include "gui/panels/LightsManagementElement.h"
#include "tests/gui/PropertyPanelTest.h"
#include "tests/gui/sliders.h"
#include "tests/support/Hand.h"

#include <QComboBox>
#include <QLabel>
#include <QLineEdit>
#include <gtest/gtest.h>

namespace Brenlix::TESTS {

using namespace GUI;

namespace {

/// "(" and ")" frame a change, "2:45" is an option with its value.
template<typename Panel>
class LightingPanel : public PropertyPanelTest<Panel> {
protected:
    LightingPanel() {
        QObject::connect(&this->panel, &Panel::changeStarted, [this] { this->hear("("); });
        QObject::connect(&this->panel, &Panel::changeFinished, [this] { this->hear(")"); });
        unfoldAll(this->panel);
    }

    QSlider* slider(const char* name, int index = 0) { return this->template part<QSlider>(name, index); }
};

class SunPanel : public LightingPanel<EnvironmentSettingsWidget> {
protected:
    SunPanel() {
        QObject::connect(
            &panel, &EnvironmentSettingsWidget::widgetSetOption,
            [this](int option, const QVariant& value) { hear(QString::number(option), {value}); });
    }

    std::string nearestDaytime() { return part<QLabel>("lbl_property")->text().toStdString(); }

    QSlider *const compass = slider("sld_compass"), *const height = slider("sld_degree_nttn");
    QComboBox* const daytime = part<QComboBox>("cbb_property");
};

class LightPanel : public LightingPanel<LightOptionWidget> {
protected:
    LightPanel() {
        QObject::connect(&panel, &LightOptionWidget::widgetSetOption,
                         [this](int option, const QString& id, const QVariant& value) {
                             hear(id + QString::number(option), {value});
                         });
        panel.addLight("a", "Lampe", POINT);
        panel.addLight("b", "Strahler", SPOT);
        panel.setOption(E_LO_SELECTED, "b", true);
    }

    LightsManagementElement* entry(int index) const {
        return panel.findChildren<LightsManagementElement*>().at(index);
    }

    QSlider *const compass = slider("sld_compass"), *const power = slider("sld_power");
    QSlider *const inner = slider("wid_light_settings-sld_inner_angle"),
                   *const outer = slider("wid_light_settings-sld_outer_angle");
    QComboBox* const lamp = part<QComboBox>("cbb_property");
    QLineEdit* const hex = part<QLineEdit>("edt_property_hidden");
};

} // namespace

TEST_F(SunPanel, ShowsAndDerivesWithoutSending) {
    EXPECT_EQ(panel.getDiffuseTemperature(), 6504);
    EXPECT_EQ(nearestDaytime(), "~ Sonnenaufgang") << "the first of two that are equally near";

    panel.setLatitude(-10.7);
    EXPECT_EQ(height->value(), -10);
    EXPECT_EQ(panel.getPower(), 0.23);
    EXPECT_EQ(panel.getDiffuseTemperature(), 7000);
    for (const auto& [longitude, name] :
         {std::pair(67.5, "~ Nacht"), {-90, "~ Mittag"}, {-180, "~ Nachmittag"}}) {
        panel.setLongitude(longitude);
        EXPECT_EQ(nearestDaytime(), name);
    }
    for (int percent = 0; percent <= 100; ++percent) {
        panel.setPower(float(percent / 100.0));
        panel.setAmbientLightAttenuation(percent / 100.0);
        EXPECT_EQ(panel.getPower(), percent / 100.0);
        EXPECT_EQ(panel.getAmbientLightAttenuation(), percent / 100.0);
    }
    panel.setPower(0.999);
    EXPECT_EQ(panel.getPower(), 0.99);
    panel.toggleSunLight(false);
    EXPECT_EQ(heard(), "");
}

TEST_F(SunPanel, ADragIsOneChangeUnderOneErrorCodeHoweverLongItRests) {
    const auto codes = [] { return ConfigManager::getInstance()->getRuntimeStateManager()->getPECStack(); };
    const auto before = codes();
    dragHandle(height, {-500, 1000});
    QTest::qWait(Gesture::PAUSE_MS + 100);
    EXPECT_EQ(codes().back(), E_PEC_ENVIRONMENT_OPTION_2);
    Hand().release();
    EXPECT_EQ(heard(), "( 2:-20 5:0 4:7000 2:87 5:1 4:6504 )");
    EXPECT_EQ(textBeside(height), "90.0°");
    EXPECT_EQ(codes(), before);
}

TEST_F(SunPanel, AHandleComesToAPressBesideItAndFollowsTheMouse) {
    panel.setLongitude(10);
    const QPoint handle = handleOf(compass);
    const QPoint beside = handle + QPoint(16, 0), end = handle - QPoint(44, 0);
    Hand().drag(compass, beside, end);
    EXPECT_NEAR(handleOf(compass).x(), end.x(), 1);
    const QString changes = QString::fromStdString(heard());
    EXPECT_TRUE(changes.startsWith('(') && changes.endsWith(')') && changes.count('(') == 1)
        << changes.toStdString();
}

TEST_F(SunPanel, KeysEndByAPauseOrByTheNextControl) {
    QTest::keyClick(compass, Qt::Key_Left);
    QTest::keyClick(compass, Qt::Key_Left);
    EXPECT_EQ(heard(), "( 3:-1 5:1 4:6504 3:-2 5:1 4:6504");
    EXPECT_EQ(heardNext(), ")");

    typeBeside(height, "90");
    click("btn_switch_toggle");
    typeBeside(compass, "7,5\r");
    EXPECT_EQ(heard(), "( 2:9 2:90 ) ( 1:false ) ( 3:7 3:7.5 )");
}

TEST_F(SunPanel, ATypedNumberCountsAtOnceAndIsOneChangeHoweverSlowlyItComes) {
    typeBeside(height, "9");
    QTest::qWait(Gesture::PAUSE_MS + 200);
    EXPECT_EQ(height->value(), 9);
    QTest::keyClicks(fieldBeside(height), "0\r");
    EXPECT_EQ(heard(), "( 2:9 2:90 )");

    for (const char* const end : {"\r", "\t", "\x1b"}) {
        typeBeside(height, "100");
        QTest::keyClicks(fieldBeside(height), end);
        EXPECT_EQ(heard(), "( 2:1 2:10 2:90 )") << "it can't be that high";
        EXPECT_EQ(textBeside(height), "90.0°");
    }
}

TEST_F(SunPanel, ADaytimeSetsAllFourValuesAndIsNamedUntilTheSunLeavesIt) {
    QTest::keyClick(daytime, Qt::Key_End);
    EXPECT_EQ(heard(), "( 3:155 2:7 4:6812.62 5:0.675 )");
    EXPECT_EQ(panel.getPower(), 0.67);
    EXPECT_EQ(nearestDaytime(), "~ Sonnenuntergang");

    click("btn_reset_property");
    clickWords("Umgebungslicht zurücksetzen");
    EXPECT_EQ(heard(), "( 6:0.72 ) ( 6:0.72 )");
    EXPECT_EQ(panel.getAmbientLightAttenuation(), 0.72);
    panel.setLatitude(7);
    EXPECT_EQ(daytime->currentIndex(), E_DP_SUNSET);
    panel.setLatitude(60);
    EXPECT_EQ(daytime->currentIndex(), E_DP_USER_DEFINED);

    QTest::keyClick(daytime, Qt::Key_Down);
    heard();
    typeBeside(slider("sld_temperatur"), "5000\r");
    EXPECT_EQ(heard(), "( 4:5000 )");
    EXPECT_EQ(daytime->currentIndex(), E_DP_USER_DEFINED);
}

TEST_F(SunPanel, TheWheelScrollsPastADaytimeThatHasJustBeenChosen) {
    daytime->setFocus();
    QTest::keyClick(daytime, Qt::Key_End);
    heard();
    turnWheelOn(daytime);
    EXPECT_EQ(heard(), "");
}

TEST_F(SunPanel, AStoredDaytimeIsNamedAgainUnlessItsLightWasChanged) {
    panel.setLatitude(44.99999);
    panel.setLongitude(-45.00001);
    panel.setDiffuseTemperature(6504);
    panel.setPower(1.0f);
    EXPECT_EQ(daytime->currentIndex(), E_DP_MORNING);
    panel.setPower(0.5f);
    EXPECT_EQ(daytime->currentIndex(), E_DP_USER_DEFINED);
    EXPECT_EQ(heard(), "");
}

TEST_F(SunPanel, TheSurroundingsAreSetOutsideAnyChange) {
    auto* const themes = part<QComboBox>("cbb_property", 1);
    panel.updateThemes({});
    EXPECT_FALSE(themes->isEnabled());
    panel.updateThemes({{4, "Wiese"}, {9, "Stadt"}});
    panel.setCurrentTheme(77);

    QTest::keyClick(compass, Qt::Key_Right);
    QTest::keyClick(themes, Qt::Key_Down);
    for (const int row : {2, 1, 2}) // the ground's switch is dead while the surroundings are always shown
        click("btn_switch_toggle", row);
    EXPECT_EQ(heard(), "( 3:1 5:1 4:6504 ) 10:9 8:false 11:true");
}

TEST(NewSunPanel, ShowsTheStoredSwitches) {
    ConfigManager::getInstance()->setSetting("EnvironmentSettings", "Force_Environment_Visible", true);
    const EnvironmentSettingsWidget panel;
    int on = 0, dead = 0;
    for (const PushButton* const button : panel.findChildren<PushButton*>("btn_switch_toggle")) {
        on += button->isChecked();
        dead += !button->isEnabled() && !button->isChecked();
    }
    EXPECT_EQ(on, 2) << "the sun's and the forced one";
    EXPECT_EQ(dead, 1) << "the ground's";
}

TEST_F(LightPanel, OtherLightsLeaveTheSelectedOneAlone) {
    panel.addLight("c", {}, POINT);
    panel.setOption(E_LO_NAME, "c", "Light 3");
    panel.setOption(E_LO_SELECTED, "c", false);
    panel.setOption(E_LO_LONGITUDE, "c", -100.0);
    panel.setOption(E_LO_ILLUMINANT, "c", 4711);
    panel.setOption(E_LO_POWER_SCALE, "c", 0.7f);
    panel.removeLight("a");
    EXPECT_EQ(heard(), "");
    EXPECT_EQ(entry(1)->findChild<QLabel*>()->text(), "Licht 3");
    panel.setOption(E_LO_NAME, "c", "Leselampe");
    EXPECT_EQ(entry(1)->findChild<QLabel*>()->text(), "Leselampe");

    QTest::keyClick(compass, Qt::Key_Right);
    click("btn_light_delete");
    click("btn_light_delete");
    EXPECT_EQ(heard(), "( b14:46 ) b9");

    Hand().click(entry(0));
    EXPECT_EQ(textBeside(power), "70%");
    EXPECT_EQ(compass->value(), -100);
    EXPECT_TRUE(power->isEnabled() && !compass->isEnabled()) << "it is no spot";
    Hand().click(entry(0));
    EXPECT_FALSE(power->isEnabled() || entry(0)->isChecked()) << "a second click deselects it";
    EXPECT_EQ(heard(), "c7:true c7:false");
    Hand().doubleClick(entry(0));
    EXPECT_TRUE(power->isEnabled() && entry(0)->isChecked()) << "a double click is one";
}

TEST_F(LightPanel, NoTwoLightsShowOneName) {
    const auto name = [this](int index) { return entry(index)->findChild<QLabel*>()->text(); };
    panel.setOption(E_LO_NAME, "a", "Light9");
    EXPECT_EQ(name(0), "Licht9");
    panel.setOption(E_LO_NAME, "b", "Licht9");
    EXPECT_NE(name(0), name(1));
}

TEST_F(LightPanel, AColourKeepsItsPercentagesHoweverOftenItIsShown) {
    const QSlider *const saturation = slider("sld_gradient_bg"), *const value = slider("sld_gradient_bg", 1);
    for (int percent = 1; percent <= 100; ++percent) {
        panel.setOption(E_LO_FILTER_COLOR, "b",
                        QColor::fromHsv(20, percent * 255 / 100, percent * 255 / 100));
        EXPECT_EQ(saturation->value(), percent);
        EXPECT_EQ(value->value(), percent);
    }
}

TEST_F(LightPanel, NoChangeStaysOpen) {
    const std::pair<const char*, std::function<void()>> endings[] = {
        {"a pause", [] { QTest::qWait(Gesture::PAUSE_MS + 200); }},
        {"the focus leaves", [&] { lamp->setFocus(); }},
        {"the panel is hidden", [&] { panel.hide(); }},
        {"another light is selected", [&] { panel.setOption(E_LO_SELECTED, "a", true); }},
        {"the light goes", [&] { panel.clear(); }}};
    for (const auto& [name, end] : endings) {
        panel.show();
        QApplication::setActiveWindow(&panel);
        panel.setOption(E_LO_SELECTED, "b", true);
        panel.setOption(E_LO_LONGITUDE, "b", 0);
        compass->setFocus();
        QTest::keyClick(compass, Qt::Key_Right);
        end();
        EXPECT_EQ(heard(), "( b14:1 )") << name;
    }
}

TEST_F(LightPanel, EveryControlHasAChangeOfItsOwn) {
    Hand().click(compass, {compass->width() - 3, 13}); // on the groove
    click("btn_switch_color_filter");
    QTest::keyClick(slider("sld_gradient_bg"), Qt::Key_End);
    QTest::keyClick(power, Qt::Key_Left);
    click("btn_light_omni_toggle");
    click("btn_switch_toggle");
    click("btn_light_cam_center");
    click("btn_light_dummy_toggle");
    click("btn_light_spot_new");
    EXPECT_EQ(heard(),
              "( b14:180 ) ( b18:true ) ( b19:#ff0000 ) ( b11:0.99 b10:0 ) ( a4:false ) ( b5:false ) "
              "b8 b6:false 3:3");
    EXPECT_FALSE(entry(0)->isChecked()) << "its switch does not select it";
}

TEST_F(LightPanel, TheInnerConeNeverLeavesTheOuterOne) {
    panel.setOption(E_LO_OUTER_ANGLE, "b", 45);
    panel.setOption(E_LO_INNER_ANGLE, "b", 35);
    typeBeside(outer, "120\r");
    EXPECT_EQ(heard(), "( b13:0.5 b12:0.5 b13:6 b12:6 b13:60 b12:35 )") << "a 1 isn't the end of it";
    typeBeside(inner, "130.5\r");
    EXPECT_EQ(heard(), "( b12:0.5 b12:6.5 b12:65 b13:65 b12:65.25 b13:65.25 )");
    QTest::keyClick(outer, Qt::Key_Left);
    Gesture::finishOpen();
    EXPECT_EQ(heard(), "( b13:64.5 b12:64.5 )");
}

TEST_F(LightPanel, ALampOfTheListShowsItsValuesAsFarAsTheFieldsGo) {
    QSlider* const temperature = slider("sld_temperatur");
    const auto isShown = [&](const char* percent, const char* kelvin) {
        EXPECT_EQ(textBeside(power), percent);
        EXPECT_EQ(textBeside(temperature), kelvin);
    };
    QTest::keyClick(lamp, Qt::Key_End);
    isShown("100%", "6900K");
    QTest::keyClick(lamp, Qt::Key_Home);
    isShown("100%", "6900K");
    QTest::keyClick(lamp, Qt::Key_Down);
    isShown("30%", "3800K");
    EXPECT_EQ(heard(), "( b10:9 ) ( b10:0 ) ( b10:1 )");
    panel.setOption(E_LO_ILLUMINANT, "b", int(E_IT_BULB_200W));
    isShown("80%", "5400K");

    typeBeside(slider("sld_temperatur"), "5000\r");
    EXPECT_EQ(heard(), "( b16:5000 b10:0 )");
    EXPECT_EQ(lamp->currentIndex(), E_IT_USER_DEFINED);
}

TEST_F(LightPanel, OnlyWholeColoursAreTakenFromTheHexField) {
    panel.setOption(E_LO_FILTER_ENABLED, "b", true);
    hex->setFocus();
    hex->selectAll();
    QTest::keyClicks(hex, "c80");
    panel.setOption(E_LO_FILTER_COLOR, "b", QColor("#cc8800")); // the controller's answer, in mid-word
    QTest::keyClicks(hex, "000");
    QTest::keyClick(hex, Qt::Key_Backspace);
    lamp->setFocus();
    EXPECT_EQ(heard(), "( b19:#cc8800 b19:#c80000 )");
    EXPECT_EQ(hex->text(), "c80000");

    QSlider* const value = slider("sld_gradient_bg", 1);
    EXPECT_EQ(value->value(), 78);
    EXPECT_TRUE(value->styleSheet().contains("stop: 0 #000000, stop: 1 #ff0000"));

    hex->setFocus();
    hex->selectAll();
    QTest::keyClicks(hex, "0f0");
    QTest::qWait(Gesture::PAUSE_MS + 200); // to think it over
    QTest::keyClick(hex, Qt::Key_Escape);
    EXPECT_FALSE(Gesture::isAnyOpen()) << "undo would stay grey";
    lamp->setFocus();
    EXPECT_EQ(heard(), "( b19:#00ff00 b19:#c80000 )");
    EXPECT_EQ(hex->text(), "c80000");
}

} // namespace Brenlix::TESTS
