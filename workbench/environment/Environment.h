#pragma once

#include "base/math/Vector3.h"
#include "globals/SmartObject.h"
#include "globals/SmartPtr.h"
#include "globals/options/EnvironmentOptions.h"
#include "workbench/environment/Theme.h"

#include <QColor>
#include <QMap>
#include <QObject>
#include <QVariant>
#include <optional>
#include <string>
#include <vector>

namespace Brenlix::BASE {
class Light;
}

namespace Brenlix::MODEL {
class GroundArea;
}

namespace Brenlix::WORKBENCH {

/// What lies around the building: the sun, and the sky and the ground, which come from a theme of the server
/// or are plain grey and a grid. For the thread of the user interface only.
///
/// Before `initialize` there is no sun and no ground, and nothing can be set of them. The scene finds the sun
/// by its name, so only one environment at a time can be initialised.
class Environment : public QObject, public SmartObject {
    Q_OBJECT

public:
    // Where the sun stands at first, in degrees.
    static constexpr float FIRST_LATITUDE = 60.0f, FIRST_LONGITUDE = 52.5f;

    Environment();
    ~Environment() override;

    void initialize(); ///< once, when the renderer is up
    void reset();      ///< the sun, the ambient light and the theme; what is shown of them stays
    void updateGui();  ///< emits all values of the sun

    // The sun. Its place decides its power and its colours anew: set those last.

    float getSunLatitude() const; ///< degrees above the horizon, -90 to 90
    void setSunLatitude(float latitude);
    float getSunLongitude() const; ///< degrees, -180 to 180; 180 reads as -180
    void setSunLongitude(float longitude);
    BASE::Vector3 getSunPositon() const;        ///< of length 1, towards the sun
    void setSunPositon(BASE::Vector3 position); ///< of any length; ignored when it has no direction

    float getSunPower() const; ///< 0 to 1
    void setSunPower(float power);
    float getSunDiffuseTemperatur() const; ///< kelvin
    void setSunDiffuseTemperatur(float kelvin);
    float getSunSpecularTemperatur() const;
    void setSunSpecularTemperatur(float kelvin);
    QColor getSunColor() const; ///< as it shines: black while it is off

    bool getSunVisibility() const;
    bool isSunLightEnable() const { return getSunVisibility(); }
    void enableSunLight(bool on);

    double getAmbientAttenuation() const { return m_ambientAttenuation; } ///< a factor on the ambient light
    void setAmbientAttenuation(double attenuation);                       ///< cut to the range of the presets

    // Themes.

    void updateEnvironmentThemes();          ///< asks the server when none is known; emits the current one
    QMap<int, QString> getThemeList() const; ///< names by id
    int getEnvironmentId() const { return m_themeId; }

    /// Downloads the theme and loads its textures, under the workspace's lock and with a progress display
    /// unless somebody else holds them. When that fails, the scene stays as it is.
    bool setEnvironmentTheme(int id);

    /// What a project begins with, or was saved with. The grid stands in for it until it can be had.
    void restoreEnvironmentTheme(int id);
    bool isThemeAtHand(); ///< fetches what the current one lacks, if the server can be reached

    // What is shown. The first three switches are kept in the settings.

    void setForceEnvironmentVisible(bool force); ///< the theme, whatever the other switches say
    void setGroundPlaneTransparent(bool transparent);
    bool getGroundVisible() const { return m_groundVisible; }
    void setGroundPlaneVisible(bool visible);

    bool getEnvironmentVisible() const { return m_environmentVisible; } ///< the theme, not grey and grid
    void setEnvironmentVisible(bool visible) { setView(m_satelliteViewActive, visible); }
    bool getSatelliteViewActive() const { return m_satelliteViewActive; } ///< makes the grid opaque
    void setSatelliteViewActive(bool active) { setView(active, m_environmentVisible); }
    void setView(bool satelliteViewActive, bool environmentVisible); ///< both at once

Q_SIGNALS:
    void environmentSetOption(E_EnvironmentOption option, QVariant value);

protected:
    void createSunLight();
    void updateLightParameterFromPosition(BASE::Vector3 position); ///< the scene's sun is not told
    void updateAmbientLight(BASE::Vector3 position);

    // What the sun's height above the horizon makes of the light.
    static float calculateSunLightFactor(BASE::Vector3 position); ///< on the lamps
    static float calculateSunAmbientFactor(BASE::Vector3 position);
    static float calculateSunPower(BASE::Vector3 position);
    static float calculateSunDiffuseTemperatur(BASE::Vector3 position);
    static float calculateSunSpecularTemperatur(BASE::Vector3 position);

    bool setEnvironmentTheme(const std::string& name); ///< the first of that name

    void createGroundArea();
    void updateEnvironmentBehaviour(); ///< brings sky and ground in step with the switches
    // False, and no change, when the current theme's folder lacks something.
    bool updateCubeMapTheme();
    bool updateGroundAreaTheme();

private:
    void placeSunAtDefault();
    void showMovedSun();
    void showSun();

    void loadSwitches();
    void setSwitch(bool& member, const char* key, bool value);

    bool loadTheme(const Theme& theme);
    std::optional<Theme> findTheme(int id) const; ///< a copy: a download runs events
    void showGrid();

    bool m_initialized = false;
    SmartPtr<BASE::Light> m_sun;
    double m_ambientAttenuation = 1.0;
    SmartPtr<MODEL::GroundArea> m_ground;
    bool m_groundMapped = false;

    std::vector<Theme> m_themes; ///< by rising id
    int m_themeId = 0;

    bool m_forceEnvironmentVisible = false;
    bool m_groundTransparent = false;
    bool m_groundVisible = true;
    bool m_environmentVisible = false;
    bool m_satelliteViewActive = false;
};

} // namespace Brenlix::WORKBENCH
