#pragma once

#include "workbench/floorconstruct/statecommands/StateCmd.h"

namespace Brenlix::WORKBENCH {
class ConstructionSpace;
}

namespace Brenlix::STATECOMMANDS {

enum E_FloorConstructCmdState : int {
    E_FCS_SELECT = 1,               ///< bool
    E_FCS_SKETCH = 2,               ///< bool
    E_FCS_ROOM_HEIGHT = 3,          ///< float
    E_FCS_WALL_THICKNESS = 4,       ///< float
    E_FCS_BASE_BOARD_THICKNESS = 5, ///< float
    E_FCS_BASE_BOARD_HEIGHT = 6,    ///< float
    E_FCS_BASE_BOARDS_ENABLED = 7,  ///< bool, or a number
    E_FCS_TOP_PLANES_ENABLED = 8    ///< bool, or a number
};

/// What the panel shows of the room. All states start with the drawing's present values on both sides; only
/// those that differ are sent.
class FloorConstructStateCmd : public StateCmd<E_FloorConstructCmdState> {
public:
    explicit FloorConstructStateCmd(WORKBENCH::ConstructionSpace* space);

private:
    static const Senders SENDERS;
};

} // namespace Brenlix::STATECOMMANDS
