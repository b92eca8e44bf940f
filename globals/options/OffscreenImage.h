#pragma once

namespace Brenlix {

/// What an image that is rendered off the screen shows.
enum E_OffscreenImage : int {
    E_OI_COLOR = 1,
    E_OI_DEPTH = 2,
    E_OI_NORMAL = 3, ///< directions of the surfaces
    E_OI_ID = 4      ///< a colour for each object
};

} // namespace Brenlix
