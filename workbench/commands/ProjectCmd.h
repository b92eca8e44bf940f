#pragma once

#include "workbench/modelcommands/PrePostCmd.h"

namespace Brenlix::WORKBENCH {
class WorkSpace;
}

namespace Brenlix::COMMANDS {

using MODELCOMMANDS::Side;

/// A command that changes the building and shows it.
class ProjectCmd : public MODELCOMMANDS::PrePostCmd {
protected:
    explicit ProjectCmd(const QString& text = {}, bool isMade = false);

    /// The one that was active when the command was made, or null. Not kept alive: it owns the undo stack.
    WORKBENCH::WorkSpace* const m_workspace;
};

} // namespace Brenlix::COMMANDS
