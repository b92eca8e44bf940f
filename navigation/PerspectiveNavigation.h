#pragma once

#include "navigation/Navigation.h"

namespace Brenlix::NAVIGATION {

/// What flying and walking have in common: the camera moves and turns freely, and stays upright.
class PerspectiveNavigation : public Navigation {
    Q_OBJECT

public:
    void resetCamera(AdjustmentSettings adjustment) override;
    void centerViewToPoint(double x, double y, double z) override; ///< turns the camera to the point
    void resized(QSize) override {}
    void activte() override;
    bool handleMouseMove(QMouseEvent* event) override;

    void stepForward(bool wheel = false) override;
    void stepLeft(bool wheel = false) override;
    void stepRight(bool wheel = false) override;
    void stepBackward(bool wheel = false) override;
    void stepUp(bool wheel = false) override;
    void stepDown(bool wheel = false) override;
    void turnLeft(bool wheel = false) override;
    void turnRight(bool wheel = false) override;
    void turnUp() override;
    void turnDown() override;

protected:
    using Navigation::Navigation;

    /// Down, and never further than straight up or down.
    void performUpDownTurn(float degrees);
    virtual void pitch(float degrees) = 0; ///< up

private:
    void step(bool wheel, float x, float y, float z);
    void turn(bool wheel, float direction);
};

} // namespace Brenlix::NAVIGATION
