#pragma once

// Closing the chain of walls into a room, and opening it again. Each is one undo step under a lock of its
// own, and is refused while somebody else holds the lock.

namespace Brenlix::WORKBENCH {
class WorkSpace;
}

namespace Brenlix::FLOORCONSTRUCT {

class Validator;

/// Selects the room. False also below three corners, and when the validator, which can tell why, finds that
/// the chain cannot be closed; its red marks stay then.
bool closeWallChain(WORKBENCH::WorkSpace& workSpace, Validator& validator);

/// False for a chain that is open already.
bool openWallChain(WORKBENCH::WorkSpace& workSpace);

} // namespace Brenlix::FLOORCONSTRUCT
