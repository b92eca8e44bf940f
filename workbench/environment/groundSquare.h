#pragma once

#include "base/scene/Geometry.h"
#include "wrapper/scene/SceneNames.h"

namespace Brenlix::WORKBENCH {

constexpr const char* METRE_GRID_IMAGE = "grid1sqrmeter.png";

/// A level square around the origin that faces up, with one tile of a texture on it and no material yet. It
/// is marked as that kind of ground.
SmartPtr<BASE::Geometry> createGroundSquare(float edge, WRAPPER::GroundKind kind);

} // namespace Brenlix::WORKBENCH
