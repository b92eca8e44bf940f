#pragma once

#include "model/Plane.h"

/// Until the user chooses something else, the sides of an opening look like the wall around them, and the
/// strip of floor in a doorway like the floor.
namespace Brenlix::COMMANDS {

/// The floor that goes on in this reveal; null for all but the lower one of what stands on the floor.
SmartPtr<MODEL::Plane> floorAt(const MODEL::Plane& reveal);

/// Whether it is a lower reveal that looks like the floor of its room, at whatever height the object is by
/// now.
bool continuesFloor(const SmartPtr<MODEL::Plane>& reveal);

/// False when the user has chosen the reveal's material.
bool follows(const SmartPtr<MODEL::Plane>& reveal, const SmartPtr<MODEL::Plane>& surface);

SmartPtr<BASE::Material> materialOf(const SmartPtr<MODEL::Plane>& plane); ///< or null

} // namespace Brenlix::COMMANDS
