#pragma once

#include "globals/SmartObject.h"
#include "workbench/scene/AffectedObject.h"

#include <QString>
#include <memory>
#include <vector>

class QUndoCommand;
class QUndoStack;

namespace Brenlix::STATECOMMANDS {
class UpdateCmd;
}

namespace Brenlix::WORKBENCH {

/// Collects commands that have been carried out already, and the objects that they changed, into one undo
/// step. Undoing or redoing that step brings the scene up to date once, after all its commands.
///
/// The `RedoUndoManager` makes it and ends it. From then on it is empty and ignores what it is given.
class RedoUndoMacro : public SmartObject {
public:
    ~RedoUndoMacro() override;

    /// Takes the command over. One that it holds already is not added again.
    void addCommand(QUndoCommand* command);
    void addCommand(QUndoCommand* command, const T_AffectedObj& affected);
    void addCommand(QUndoCommand* command, const std::vector<T_AffectedObj>& affected);

    std::vector<QUndoCommand*> getAllCommands() const { return m_commands; }
    QUndoCommand* getLastCommand() const { return m_commands.empty() ? nullptr : m_commands.back(); }
    bool isChange() const; ///< whether it will be a step

protected:
    friend class RedoUndoManager;

    RedoUndoMacro(unsigned int token, const QString& text);

    void addAffectedObject(const T_AffectedObj& affected);

    void pushOnto(QUndoStack& stack);
    void takeBack(); ///< undoes the commands, then drops them
    void drop();

private:
    bool isOpen() const { return bool(m_preUpdate); }

    QString m_text;
    unsigned int m_token;                                   ///< under which it ends when no other is given
    std::vector<QUndoCommand*> m_commands;                  ///< owned
    std::unique_ptr<STATECOMMANDS::UpdateCmd> m_preUpdate;  ///< refreshes the scene after an undo
    std::unique_ptr<STATECOMMANDS::UpdateCmd> m_postUpdate; ///< and after a redo
};

} // namespace Brenlix::WORKBENCH
