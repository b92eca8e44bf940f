#pragma once

#include "navigation/AdjustmentSettings.h"
#include "navigation/NavigationMetapher.h"

#include <QObject>
#include <QSize>
#include <QVector2D>
#include <QVector3D>
#include <array>
#include <memory>

namespace Brenlix::NAVIGATION {

class Navigation;

/// Has the three navigations and one current among them. Each finds its camera where the user left it.
class NavigationHandler : public QObject {
    Q_OBJECT

public:
    /// The scene has to be there before the first call.
    static NavigationHandler* getInstance();

    Navigation* getNavigation(E_NavigationMetapher metapher) const; ///< null for none of the three
    Navigation* getCurrentNavigation() const { return m_current; }  ///< null before the first is active
    E_NavigationMetapher getCurrentNavigationMetapher() const;
    void setMetapherActive(E_NavigationMetapher metapher);

    /// Where the camera is or was; defaults for none of the three.
    AdjustmentSettings getAdjustment(E_NavigationMetapher metapher);
    AdjustmentSettings getPreset(E_NavigationMetapher metapher) const; ///< likewise
    /// Counts when the navigation is next made the current one.
    bool setAdjustment(AdjustmentSettings adjustment, E_NavigationMetapher metapher);

    // Back to the presets. To reset the camera of another navigation moves the one that all share.
    void resetAll();
    void resetCamera(E_NavigationMetapher metapher);
    void resetCamera();

    void centerCameraToPoint(double x, double y, double z);

    void enableNavigation();
    void disableNavigation();
    void initNavigation(); ///< the camera follows the mouse until `releaseNavigation`
    void releaseNavigation();

    void handleResized(QSize size); ///< of the view

Q_SIGNALS:
    void cameraPositionChanged(QVector3D camera_position, NAVIGATION::E_NavigationMetapher nav_methapher);
    void cameraOrthographicSizeChanged(QVector2D ortho_size);

protected:
    NavigationHandler();
    ~NavigationHandler() override;

    bool saveCurrNavigationStatus();
    void setFlightNavigationActive();
    void setWalkNavigationActive();
    void setSatelliteNavigationActive();

protected Q_SLOTS:
    void handleCameraPositionChanged(QVector3D cam_pos);
    void handleCameraOrthographicSizeChanged(QVector2D ortho_size);

private:
    /// One of the three, with its preset and its present camera.
    struct Entry {
        std::unique_ptr<Navigation> navigation;
        AdjustmentSettings initial;
        AdjustmentSettings adjustment;
    };
    Entry* find(E_NavigationMetapher metapher);
    Entry* findCurrent(); ///< null when there is none
    void activate(E_NavigationMetapher metapher);

    static NavigationHandler* s_instance;

    std::array<Entry, 3> m_entries; ///< by metapher, from 1
    Navigation* m_current = nullptr;
};

} // namespace Brenlix::NAVIGATION
