#include "workbench/commands/ProjectCmd.h"

#include "workbench/WorkSpace.h"
#include "workbench/project/Project.h"

namespace Brenlix::COMMANDS {

ProjectCmd::ProjectCmd(const QString& text)
    : QUndoCommand(text), m_workspace(WORKBENCH::WorkSpace::getActiveWorkspace().get()) {}

void ProjectCmd::takeBack() {
    m_isTakenBack = true;
    undo();
}

void ProjectCmd::noteUndo() {
    m_wasUndone = true;
    noteRedo();
}

void ProjectCmd::noteRedo() {
    if (m_wasUndone && !m_isTakenBack && m_workspace) m_workspace->getProject()->setDirty(true);
}

} // namespace Brenlix::COMMANDS
