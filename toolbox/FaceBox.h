#pragma once

#include "base/math/BoundingBox2.h"
#include "model/Breakthrough.h"
#include "model/EndStrip.h"
#include "model/Plane.h"

#include <optional>

namespace Brenlix::MODEL {
class Object;
}

namespace Brenlix::TOOLBOX {

// Where strips and openings lie on the face of a wall: two opposite corners, in x and z of the face's frame.
// Which of the two is the smaller one depends on how their nodes are turned.

/// Of the strip's front, on the face that the strip hangs on.
BASE::BoundingBox2 boxOnFace(MODEL::EndStrip& strip, MODEL::Plane& front);

/// Of a door or window that is there; it needs a geometry.
BASE::BoundingBox2 boxOnFace(MODEL::Object& door, const BASE::Pose& pose, MODEL::Plane& face);

/// Of the door or window, or of the hole itself when it belongs to neither. Nothing when that has no
/// geometry.
std::optional<BASE::BoundingBox2> boxOnFace(MODEL::Breakthrough& opening, MODEL::Plane& face);

} // namespace Brenlix::TOOLBOX
