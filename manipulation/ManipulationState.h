#pragma once

namespace Brenlix {

/// Where a manipulator stands in its life.
enum E_ManipulationState : int {
    E_MS_CREATED = 1,
    E_MS_RUNNING = 2,
    E_MS_READY = 3, ///< asks to be finished with the event that it is handling
    E_MS_FINISHED = 4,
    E_MS_CANCELLED = 5,
    E_MS_FAILED = 6
};

} // namespace Brenlix
