#pragma once

#include "navigation/PerspectiveNavigation.h"

namespace Brenlix::NAVIGATION {

/// Walks: wherever the camera looks, its steps are level.
class WalkNavigation : public PerspectiveNavigation {
    Q_OBJECT

public:
    explicit WalkNavigation(S_NavigationSettings settings) : PerspectiveNavigation(settings) {}

    E_NavigationMetapher getMetapher() const override { return E_NM_WALK; }
    bool handleWheel(QWheelEvent* event) override;

protected:
    void pitch(float degrees) override;
};

} // namespace Brenlix::NAVIGATION
