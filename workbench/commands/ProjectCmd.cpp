#include "workbench/commands/ProjectCmd.h"

#include "workbench/WorkSpace.h"

namespace Brenlix::COMMANDS {

ProjectCmd::ProjectCmd(const QString& text, bool isMade)
    : PrePostCmd(isMade), m_workspace(WORKBENCH::WorkSpace::getActiveWorkspace().get()) {
    setText(text);
}

} // namespace Brenlix::COMMANDS
