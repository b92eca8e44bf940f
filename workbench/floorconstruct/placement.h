#pragma once

#include "base/math/Vector2.h"
#include "base/math/Vector3.h"

namespace Brenlix::BASE {
class Node;
}

// From the construction plane into the scene.
namespace Brenlix::FLOORCONSTRUCT {

/// The plane is the ground of the scene: its y is the scene's z.
inline BASE::Vector3 toScene(const BASE::Vector2& position) {
    return {position.x(), 0.0f, position.y()};
}

/// Stretches and turns the node so that its own x runs from 0 at `start` to 1 at `end`. Its own z then points
/// to the left of that line, and is not stretched.
void placeAlongLine(BASE::Node& node, const BASE::Vector2& start, const BASE::Vector2& end);

/// For a node whose shape is given in the coordinates of the plane.
void resetPlacement(BASE::Node& node);

} // namespace Brenlix::FLOORCONSTRUCT
