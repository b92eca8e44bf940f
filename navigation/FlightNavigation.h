#pragma once

#include "navigation/PerspectiveNavigation.h"

namespace Brenlix::NAVIGATION {

/// Flies: forward is where the camera looks.
class FlightNavigation : public PerspectiveNavigation {
    Q_OBJECT

public:
    explicit FlightNavigation(S_NavigationSettings settings) : PerspectiveNavigation(settings) {}

    E_NavigationMetapher getMetapher() const override { return E_NM_FLIGHT; }
    bool handleWheel(QWheelEvent* event) override;

protected:
    void pitch(float degrees) override;
};

} // namespace Brenlix::NAVIGATION
