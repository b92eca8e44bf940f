#pragma once

namespace Brenlix::NAVIGATION {

/// Where a camera stands and how it looks, as projects store it. Angles are degrees.
struct AdjustmentSettings {
    double x = 0.0;
    double y = 0.0;
    double z = 0.0;
    double yaw = 0.0;   ///< to the right
    double pitch = 0.0; ///< down
    bool locked = false;
    double fieldOfView = 45.0; ///< vertical
    double orthographicWidth = 0.0;
    double orthographicHeight = 0.0;
};

} // namespace Brenlix::NAVIGATION
