#pragma once

#include "globals/options/EnvironmentOptions.h"
#include "gui/BaseWidget.h"
#include "gui/controls/Gesture.h"

#include <QColor>
#include <QMap>
#include <QVariant>

class QLabel;

namespace Brenlix::GUI {

class ChoiceRow;
class SliderRow;
class SwitchRow;

/// The panel for the sun, the surroundings and the ambient light. Its setters emit nothing.
///
/// The sun's latitude is its height above the horizon, its longitude the compass direction, both in degrees.
class EnvironmentSettingsWidget : public BaseWidget {
    Q_OBJECT

public:
    explicit EnvironmentSettingsWidget(QWidget* parent = nullptr);

    // These two derive power and temperature anew, so they come first.
    void setLatitude(double latitude);
    void setLongitude(double longitude);
    void setPower(double power); ///< 0 to 1
    void setDiffuseTemperature(int kelvin);
    void setAmbientLightAttenuation(double attenuation);
    void toggleSunLight(bool on);
    void setLightColorPreview(QColor color);
    void updateThemes(QMap<int, QString> themes); ///< names by id
    void setCurrentTheme(int id);                 ///< the first for an id that isn't listed
    void clear();

    double getLatitude() const;
    double getLongitude() const;
    double getPower() const;
    double getDiffuseTemperature() const;
    double getAmbientLightAttenuation() const;
    bool getSunLightState() const;

Q_SIGNALS:
    /// What concerns the sun and the ambient light always comes between the two other signals, the rest
    /// never.
    void widgetSetOption(Brenlix::E_EnvironmentOption option, QVariant value);
    void changeStarted();
    void changeFinished();

protected:
    void updateLanguage() override;

private:
    BaseWidget* makeSunSection();
    BaseWidget* makeAdvancedSection();
    BaseWidget* makeThemesSection();
    BaseWidget* makeAmbientSection();
    void showStoredSwitches();

    void handleHeightChanged(double latitude, bool bySlider);
    void handleCompassChanged(double longitude, bool bySlider);
    void handlePresetChosen(int preset);
    void handleAmbientReset();

    void sendOwnSunValue(E_EnvironmentOption option, double value); ///< which no daytime stands for
    void sendDerivedSunValues();
    void send(E_EnvironmentOption option, const QVariant& value);        ///< as a part of a longer edit
    void sendAlone(E_EnvironmentOption option, const QVariant& value);   ///< under an error code of its own
    void sendSetting(E_EnvironmentOption option, const QVariant& value); ///< which cannot be undone
    void startOption(E_EnvironmentOption option);
    void endOption();

    void showMovedSun();
    void showDaytime(); ///< names the one that has all four values of the sun
    void updateAdvancedSunValues();
    void updateMatchingPreset();

    Gesture m_gesture;
    E_EnvironmentOption m_currentOption{}; ///< whose error code is pushed; 0 for none

    BaseWidget* m_themesSection;
    ChoiceRow *m_preset, *m_theme;
    SwitchRow *m_sunSwitch, *m_alwaysSwitch, *m_groundSwitch;
    SliderRow *m_compass, *m_height, *m_power, *m_temperature, *m_ambient;
    QLabel *m_swatch, *m_matchingPreset;
};

} // namespace Brenlix::GUI
