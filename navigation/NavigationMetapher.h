#pragma once

#include <QMetaType>

namespace Brenlix::NAVIGATION {

/// The ways to move through the scene.
enum E_NavigationMetapher {
    E_NM_NONE = 0,
    E_NM_FLIGHT = 1,
    E_NM_WALK = 2,
    E_NM_SATELLITE = 3 ///< the plan, seen from above
};

} // namespace Brenlix::NAVIGATION

Q_DECLARE_METATYPE(Brenlix::NAVIGATION::E_NavigationMetapher)
