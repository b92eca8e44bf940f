#pragma once

#include "workbench/commands/LightCmd.h"

namespace Brenlix::COMMANDS {

/// Takes a light out of the floor plan. Not valid for one that isn't in there.
class DeleteLightCmd : public LightCmd {
    Q_OBJECT

public:
    explicit DeleteLightCmd(const QString& lightId);

    void redo() override { remove(); }
    void undo() override { add(); }
};

} // namespace Brenlix::COMMANDS
