#pragma once

#include "globals/SmartPtr.h"

#include <QString>

namespace Brenlix::WORKBENCH {
class RedoUndoMacro;
class WorkSpace;
} // namespace Brenlix::WORKBENCH

namespace Brenlix::FLOORCONSTRUCT {

class Builder;
class Editor;
class GuiStateEditor;
class SelectionEditor;
class Validator;

/// Makes one undo step of an edit of the drawing, from what its builder and its editors have recorded.
///
/// Between `beginEditing` and `endEditing` they are pushed in the order in which they have worked. When the
/// workspace is locked under another token there is no step, and nothing is pushed.
class CmdPusher {
public:
    explicit CmdPusher(SmartPtr<WORKBENCH::WorkSpace> workspace);
    ~CmdPusher();
    CmdPusher(const CmdPusher&) = delete;
    CmdPusher& operator=(const CmdPusher&) = delete;

    void beginEditing(const QString& undoText, unsigned int token);
    void endEditing();  ///< an edit that has changed nothing becomes no step
    void notePassing(); ///< this step changes nothing that is saved

    // These take the commands out of their owner.
    void pushBuilderCommands(Builder* builder);
    void pushEditorCommands(Editor* editor); ///< with the changes of its validator, if it has one

    void pushGuiStateEditorCommands(GuiStateEditor* editor);
    void pushSelectionEditorCommands(SelectionEditor* editor);

protected:
    /// Empties the validator's records: a tool keeps one validator over many edits.
    void pushValidatorCommands(Validator* validator);

private:
    SmartPtr<WORKBENCH::WorkSpace> m_workspace;
    SmartPtr<WORKBENCH::RedoUndoMacro> m_macro; ///< null while there is none
    unsigned int m_token = 0;
};

} // namespace Brenlix::FLOORCONSTRUCT
