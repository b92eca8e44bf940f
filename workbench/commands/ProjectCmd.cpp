#include "workbench/commands/ProjectCmd.h"

#include "workbench/WorkSpace.h"

namespace Brenlix::COMMANDS {

ProjectCmd::ProjectCmd(const QString& text)
    : QUndoCommand(text), m_workspace(WORKBENCH::WorkSpace::getActiveWorkspace().get()) {}

} // namespace Brenlix::COMMANDS
