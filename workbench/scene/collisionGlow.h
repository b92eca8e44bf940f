#pragma once

/// The glow on surfaces that an object cuts into.
namespace Brenlix::WORKBENCH {

void updateCollisionGlow();
void hideCollisionGlow();  ///< on what collides now
void clearCollisionGlow(); ///< on all that the collision handler remembers

} // namespace Brenlix::WORKBENCH
