#pragma once

#include "base/views/CameraCubeMap.h"

#include <QRectF>
#include <optional>
#include <vector>

namespace Brenlix::NAVIGATION {
class Navigation;
}

/// Where a 360-degree view is taken. Its images and its map of objects have to agree on that.
namespace Brenlix::WORKBENCH {

struct CubeCamera {
    BASE::CameraCubeMap cubeMap() const { return {orientation, position}; }

    BASE::Quaternion orientation; ///< about the vertical only
    BASE::Vector3 position;
};

/// What stands or hangs where a head would be that high, seen from above.
std::vector<QRectF> obstaclesAt(float height);

/// In the middle of the room, whatever stands there, at the height of the eyes or below a lower ceiling.
CubeCamera cubeCameraInRoom();

/// For who comes to look around: with the eyes of a user who walks or is in the room, or else in there, clear
/// of walls and furniture and turned to the latter. Whoever looks at the room from outside would look around
/// in the meadow.
CubeCamera cubeCameraForVisitors(const NAVIGATION::Navigation* navigation);

/// Its front is where the user looks. None for null and for the view from above.
std::optional<CubeCamera> cubeCameraOf(const NAVIGATION::Navigation* navigation);

} // namespace Brenlix::WORKBENCH
