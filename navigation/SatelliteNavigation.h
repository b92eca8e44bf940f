#pragma once

#include "navigation/Navigation.h"

#include <QPointF>
#include <limits>

namespace Brenlix::NAVIGATION {

/// Looks straight down on the plan, and moves, turns and magnifies it.
class SatelliteNavigation : public Navigation {
    Q_OBJECT

public:
    explicit SatelliteNavigation(S_NavigationSettings settings) : Navigation(settings) {}

    void resetCamera(AdjustmentSettings adjustment) override;
    void centerViewToPoint(double x, double y, double z) override;
    AdjustmentSettings getAdjustmentSettings() const override;
    E_NavigationMetapher getMetapher() const override { return E_NM_SATELLITE; }
    void resized(QSize size) override;
    void activte() override;
    bool handleWheel(QWheelEvent* event) override;
    bool handleMouseMove(QMouseEvent* event) override;

    /// How much of the scene the view can show. Only the width counts: the height follows it.
    void setMinMaxOrthoDimension(double minWidth, double maxWidth, double minHeight, double maxHeight);

    // The keys that turn elsewhere move to the side here, and the other way round.
    void stepForward(bool wheel = false) override;
    void stepBackward(bool wheel = false) override;
    void stepLeft(bool wheel = false) override;
    void stepRight(bool wheel = false) override;
    void stepUp(bool wheel = false) override;   ///< shows more of the plan
    void stepDown(bool wheel = false) override; ///< magnifies it
    void turnLeft(bool wheel = false) override;
    void turnRight(bool wheel = false) override;
    void turnUp() override {}
    void turnDown() override {}

protected:
    void updateMouseMoveStepSizes();

private:
    void adjustCameraZoom(bool zoomIn, bool wheel);
    void zoomAtMouse(float magnification);
    void step(bool wheel, float x, float z, double stepsOfWheel = 1);
    void turn(bool wheel, float direction);

    double m_minWidth = 0.0;
    double m_maxWidth = std::numeric_limits<float>::max();
    QPointF m_mouseStep; ///< how far the plan moves for one pixel
};

} // namespace Brenlix::NAVIGATION
