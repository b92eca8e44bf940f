#pragma once

#include "workbench/undo/PrePostCmd.h"

namespace Brenlix::WORKBENCH {
struct Scene;
}

namespace Brenlix::COMMANDS {

using MODELCOMMANDS::Side;

/// A command that changes the building and shows it.
class ProjectCmd : public MODELCOMMANDS::PrePostCmd {
public:
    bool isChange() override = 0;

protected:
    explicit ProjectCmd(const QString& text = {}, bool isMade = false);

    /// The one that was active when the command was made, or null.
    WORKBENCH::Scene* const m_scene;
};

} // namespace Brenlix::COMMANDS
