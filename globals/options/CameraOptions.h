#pragma once

namespace Brenlix {

/// What can be set of one of a project's cameras. The comment names the type of the value that goes with it.
enum E_CameraOption : int {
    E_CO_ACTIVE = 1 ///< bool, the scene is shown through this camera
};

} // namespace Brenlix
