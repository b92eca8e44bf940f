#pragma once

#include "workbench/commands/LightCmd.h"

namespace Brenlix::COMMANDS {

/// Hangs a new light into the middle of the room, or beside the one that hangs there, at two thirds of its
/// height.
class CreateLightCmd : public LightCmd {
    Q_OBJECT

public:
    /// Not valid without a room. Nor when the floor plan has all the lights that it may have; the user is
    /// told so in a modal box.
    CreateLightCmd(E_LightType type, E_IlluminantType illuminant);

    void redo() override { add(); }
    void undo() override { remove(); }
};

} // namespace Brenlix::COMMANDS
