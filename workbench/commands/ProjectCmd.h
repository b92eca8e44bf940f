#pragma once

#include <QUndoCommand>

namespace Brenlix::WORKBENCH {
class WorkSpace;
}

namespace Brenlix::COMMANDS {

/// A command that changes the building.
class ProjectCmd : public QUndoCommand {
protected:
    explicit ProjectCmd(const QString& text = {});

    /// The one that was active when the command was made, or null. Not kept alive: it owns the undo stack.
    WORKBENCH::WorkSpace* const m_workspace;
};

} // namespace Brenlix::COMMANDS
