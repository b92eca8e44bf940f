#pragma once

#include "globals/options/LightTypes.h"
#include "gui/BaseWidget.h"
#include "gui/controls/Gesture.h"

#include <QColor>

class QLabel;

namespace Brenlix::GUI {

class ChoiceRow;
class ChooseColorWidget;
class PushButton;
class SliderRow;
class SwitchRow;

/// The lower half of the light panel: the values of the selected light. Its setters emit nothing.
///
/// Angles are degrees, those of the cones full ones; power is percent, temperature kelvin.
class LightSettingsWidget : public BaseWidget {
    Q_OBJECT

public:
    explicit LightSettingsWidget(QWidget* parent = nullptr);

    void setIlluminant(int preset);
    void setCastShadow(bool casts);
    void setLongitude(double longitude);
    void setLatitude(double latitude);
    void setInnerAngle(double angle);
    void setOuterAngle(double angle);
    void setPower(int power);
    void setTemperature(int temperature);
    void setFilterEnabled(bool enabled);
    void setFilterColor(QColor color);
    void setLightColorPreview(QColor color);
    void setSettingsEnabled(bool enabled);
    void setSpotSettingsEnabled(bool enabled);

    double getInnerAngle() const;
    double getOuterAngle() const;

Q_SIGNALS:
    // Single steps.
    void lightIlluminantChangeRequested(Brenlix::E_IlluminantType type);
    void shadowBehaviorChangeRequested(bool throw_shadow);
    void toggleColorFilterStateRequested(bool state);

    // These always come between `changeStarted` and `changeFinished`.
    void longitudeChangeRequested(double longitude);
    void latitudeChangeRequested(double latitude);
    void innerAngleChangeRequested(double angle);
    void outerAngleChangeRequested(double angle);
    void powerValueChangeRequested(int power);
    void temperatureValueChangeRequested(int temp);
    void filterColorChangeRequested(QColor color);

    void changeStarted();
    void changeFinished();

protected:
    void updateLanguage() override;

private:
    BaseWidget* makeBasicSection();
    BaseWidget* makeSpotSection();
    BaseWidget* makeAdvancedSection();
    BaseWidget* makeFilterSection();
    SliderRow* makeConeRow(const QString& name, const char* toolTip);

    void handleInnerAngleChanged(double angle, bool bySlider);
    void handleOuterAngleChanged(double angle, bool bySlider);

    Gesture m_gesture;
    BaseWidget *m_basicSection, *m_spotSection, *m_advancedSection;
    ChoiceRow* m_preset;
    SwitchRow* m_shadowSwitch;
    SliderRow *m_longitude, *m_latitude, *m_innerAngle, *m_outerAngle, *m_power, *m_temperature;
    double m_innerBefore = 0, m_outerBefore = 0; ///< the gesture
    QLabel* m_swatch;
    PushButton* m_filterSwitch;
    ChooseColorWidget* m_chooser;
};

} // namespace Brenlix::GUI
