#include "workbench/floorconstruct/CmdPusher.h"

#include "workbench/WorkSpace.h"
#include "workbench/floorconstruct/Builder.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/Editor.h"
#include "workbench/floorconstruct/editors/SelectionEditor.h"
#include "workbench/floorconstruct/editors/editorCommands.h"
#include "workbench/floorconstruct/panel/GuiStateEditor.h"
#include "workbench/modelcommands/WallCmd.h"
#include "workbench/undo/RedoUndoManager.h"

#include <type_traits>

namespace Brenlix::FLOORCONSTRUCT {

using namespace MODELCOMMANDS;
using WORKBENCH::RedoUndoMacro;
using Shown = std::vector<SmartPtr<BASE::BaseObject>>;

namespace {

// What shows the change of a command in the scene.
Shown shownBy(const QUndoCommand&) {
    return {};
}
Shown shownBy(const WidgetCmd& cmd) {
    return {cmd.getWidget()};
}
Shown shownBy(const OverlayWidgetCmd& cmd) {
    return {cmd.getOverlayWidget()};
}
Shown shownBy(const FloorConstructCmd& cmd) {
    Shown shown;
    if (const SmartPtr<ConstructPoint> point = cmd.getConstructPoint())
        shown = {point->getWallPointWidget(), point->getAngleOverlay()};
    if (const SmartPtr<ConstructEdge> edge = cmd.getConstructEdge())
        shown.insert(shown.end(), {edge->getWallLineWidget(), edge->getWallWidget(), edge->getLengthOverlay(),
                                   edge->getBaseBoardWidget()});
    return shown;
}

template<typename Cmd>
void push(RedoUndoMacro& macro, CmdList<Cmd>& list) {
    for (auto& [cmd, kind] : list.take()) {
        std::vector<T_AffectedObj> affected;
        if (kind != E_UOT_NONE)
            for (const SmartPtr<BASE::BaseObject>& object : shownBy(*cmd))
                affected.emplace_back(object, kind);
        macro.addCommand(cmd.release(), affected);
    }
}

/// One command for each object whose flag has changed.
template<typename Cmd, typename T, typename Setter>
void push(RedoUndoMacro& macro, const ChangeLog<T>& changes, Setter setPre, Setter setPost,
          E_UpdateOperationType kind) {
    CmdList<Cmd> list;
    for (const auto& change : changes) {
        Cmd& cmd = list.record(change.object, kind);
        (cmd.*setPre)(change.before);
        (cmd.*setPost)(change.after);
    }
    push(macro, list);
}

template<typename Cmd, typename T>
void pushErrors(RedoUndoMacro& macro, const ChangeLog<T>& changes) {
    push<Cmd>(macro, changes, &Cmd::setPreErrorState, &Cmd::setPostErrorState, E_UOT_UPDATE);
}

template<typename Cmd, typename T>
void pushSelection(RedoUndoMacro& macro, const ChangeLog<T>& changes, E_UpdateOperationType kind) {
    if constexpr (std::is_base_of_v<WidgetCmd, Cmd>)
        push<Cmd>(macro, changes, &Cmd::setPreSelectState, &Cmd::setPostSelectState, kind);
    else
        push<Cmd>(macro, changes, &Cmd::setPreSelect, &Cmd::setPostSelect, kind);
}

} // namespace

CmdPusher::CmdPusher(SmartPtr<WORKBENCH::WorkSpace> workspace, SmartPtr<FloorConstruct>)
    : m_workspace(workspace) {}

CmdPusher::~CmdPusher() = default;

void CmdPusher::beginEditing(const QString& undoText, unsigned int token) {
    m_token = token;
    m_macro = m_workspace->getRedoUndoManager()->createRedoUndoMacro(undoText, token);
}

void CmdPusher::endEditing() {
    if (m_macro) m_workspace->getRedoUndoManager()->finishRedoUndoMacro(m_token);
}

void CmdPusher::pushBuilderCommands(Builder* builder) {
    if (!m_macro) return;
    push(*m_macro, builder->getFloorConstructCmds());
    push(*m_macro, builder->getWallCmds());
}

void CmdPusher::pushEditorCommands(Editor* editor) {
    if (!m_macro) return;
    push(*m_macro, editor->getFloorConstructCmds());
    push(*m_macro, editor->getConstructPointCmds());
    push(*m_macro, editor->getConstructEdgeCmds());
    push(*m_macro, editor->getWallPointCmds());
    push(*m_macro, editor->getFloorConstructStateCmds());
    push(*m_macro, editor->getWallPointWidgetCmds());
    push(*m_macro, editor->getWallWidgetCmds());
    push(*m_macro, editor->getWallLengthOverlayWidgetCmds());
    push(*m_macro, editor->getAngleOverlayWidgetCmds());
    push(*m_macro, editor->getRoomWidgetCmds());
    push(*m_macro, editor->getBaseBoardWidgetCmds());
    push(*m_macro, editor->getAreaOverlayWidgetCmds());
    pushValidatorCommands(editor->getValidator());
}

void CmdPusher::pushValidatorCommands(Validator* validator) {
    if (!m_macro || !validator) return;
    pushErrors<WallPointWidgetCmd>(*m_macro, validator->getWallPointWidgetErrorChanges());
    pushErrors<WallWidgetCmd>(*m_macro, validator->getWallWidgetErrorChanges());
    pushErrors<BaseBoardWidgetCmd>(*m_macro, validator->getBaseBoardWidgetErrorChanges());
    pushErrors<WallWidgetCmd>(*m_macro, validator->getWallLineWidgetErrorChanges());
    validator->clearErrorChanges();
}

void CmdPusher::pushGuiStateEditorCommands(GuiStateEditor* editor) {
    if (!m_macro) return;
    for (std::unique_ptr<QUndoCommand>& cmd : editor->createStateCmds())
        m_macro->addCommand(cmd.release());
}

void CmdPusher::pushSelectionEditorCommands(SelectionEditor* editor) {
    if (!m_macro) return;
    RedoUndoMacro& macro = *m_macro;
    const SelectionEditor::Changes& changes = editor->getChanges();
    pushSelection<FloorConstructCmd>(macro, changes.floorConstructSelect, E_UOT_NONE);
    pushSelection<ConstructPointCmd>(macro, changes.constructPointSelect, E_UOT_NONE);
    pushSelection<ConstructEdgeCmd>(macro, changes.constructEdgeSelect, E_UOT_NONE);
    pushSelection<WallPointWidgetCmd>(macro, changes.wallPointWidgetSelect, E_UOT_REBUILD);
    pushSelection<WallWidgetCmd>(macro, changes.wallWidgetSelect, E_UOT_REBUILD);
    pushSelection<SceneTextWidgetCmd>(macro, changes.sceneTextWidgetSelect, E_UOT_UPDATE);
    push<SceneTextWidgetCmd>(macro, changes.sceneTextWidgetVisibility, &OverlayWidgetCmd::setPreVisibility,
                             &OverlayWidgetCmd::setPostVisibility, E_UOT_UPDATE);
    pushSelection<RoomWidgetCmd>(macro, changes.roomWidgetSelect, E_UOT_REBUILD);
    push<ConstructPointCmd>(macro, changes.constructPointReference, &ConstructPointCmd::setPreReference,
                            &ConstructPointCmd::setPostReference, E_UOT_NONE);
    push<WallPointWidgetCmd>(macro, changes.wallPointWidgetReference, &WidgetCmd::setPreRelevantState,
                             &WidgetCmd::setPostRelevantState, E_UOT_REBUILD);
}

} // namespace Brenlix::FLOORCONSTRUCT
