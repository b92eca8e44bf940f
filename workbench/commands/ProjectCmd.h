#pragma once

#include <QUndoCommand>

namespace Brenlix::WORKBENCH {
class WorkSpace;
}

namespace Brenlix::COMMANDS {

/// A command that changes what is saved with the project.
///
/// Whoever makes a change marks the project as changed. Taking the change back and repeating it happen behind
/// his back, so there the command does.
class ProjectCmd : public QUndoCommand {
public:
    /// `undo` for a command that has run but will never be pushed: the project counts as unchanged.
    void takeBack();

protected:
    explicit ProjectCmd(const QString& text = {});

    // For an `undo` or `redo` that changes something.
    void noteUndo();
    void noteRedo();

    /// The one that was active when the command was made, or null. Not kept alive: it owns the undo stack.
    WORKBENCH::WorkSpace* const m_workspace;

private:
    bool m_wasUndone = false;
    bool m_isTakenBack = false;
};

} // namespace Brenlix::COMMANDS
