#pragma once

#include "globals/options/LightTypes.h"
#include "gui/BaseWidget.h"
#include "gui/controls/Gesture.h"

#include <QColor>
#include <QVariant>
#include <map>
#include <optional>

namespace Brenlix::GUI {

class LightSettingsWidget;
class LightsManagementElement;
class LightsManagementWidget;

/// The panel for the lights of the project: their list and, below it, the values of the selected one.
///
/// It keeps a record of every light, so that it can show whichever is selected next.
class LightOptionWidget : public BaseWidget {
    Q_OBJECT

public:
    explicit LightOptionWidget(QWidget* parent = nullptr);

    /// Ignores a known id. Without a place in the list the new entry comes last.
    void addLight(QString id, QString name, E_LightType type, int place = -1);
    void removeLight(QString id);
    void clear();

    /// Only `E_LO_EDIT` needs no known id, and only that comes back as a signal.
    void setOption(E_LightOption option, QString id, QVariant value);
    void updateLightColor(QColor color); ///< the selected light's

Q_SIGNALS:
    void changeStarted();
    void changeFinished();

    /// A light's values come between the two other signals. To create, remove, select or look at a light and
    /// to show the light objects is asked for outside them.
    void widgetSetOption(Brenlix::E_LightOption option, QString id, QVariant value);

protected Q_SLOTS:
    void handleActivateAllLightsRequest(bool activate);
    void handleLightNameChangeRequest(QString name);

protected:
    void updateLanguage() override;

private:
    struct S_LightInfo {
        QString id, name;
        E_LightType type = POINT;
        LightsManagementElement* entry = nullptr;
        std::optional<QString> number{}; ///< of one that is only called "light" and a number
        int illuminant = E_IT_BULB_60W;
        bool switchedOn = true, castsShadows = true;
        float power = 1;
        double innerHalfAngle = 30, outerHalfAngle = 40;
        double latitude = 0, longitude = 45;
        int temperature = 6504, falloff = E_LF_DEFAULT;
        bool filterOn = false;
        QColor filterColor = Qt::white;

        bool store(E_LightOption option, const QVariant& value); ///< true when that has changed something
    };

    void connectList();
    void connectSettings();
    S_LightInfo* find(const QString& id);

    void handleLightElementSelectRequest(const QString& id, bool selected);
    void handleDeleteLightRequest();
    void request(E_LightOption option, const QString& id, const QVariant& value);
    void requestForCurrent(E_LightOption option, const QVariant& value);
    void sendSwitch(const QString& id, bool on);
    void sendValue(E_LightOption option, const QVariant& value);    ///< of the current light
    void sendOwnValue(E_LightOption option, const QVariant& value); ///< which no lamp of the list stands for
    void sendStep(E_LightOption option, const QVariant& value);

    void select(const QString& id); ///< none for an empty one
    void showNames();
    void showSettings(const S_LightInfo& light);
    void updateEvenOddStyles();

    Gesture m_gesture; ///< of the single steps
    LightsManagementWidget* const m_list;
    LightSettingsWidget* const m_settings;
    std::map<QString, S_LightInfo> m_lights;
    S_LightInfo* m_current = nullptr; ///< the selected one
};

} // namespace Brenlix::GUI
