#include "workbench/floorconstruct/CmdPusher.h"

#include "workbench/WorkSpace.h"
#include "workbench/floorconstruct/Builder.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/Editor.h"
#include "workbench/floorconstruct/editors/SelectionEditor.h"
#include "workbench/floorconstruct/editors/editorCommands.h"
#include "workbench/floorconstruct/modelcommands/WallCmd.h"
#include "workbench/floorconstruct/panel/GuiStateEditor.h"
#include "workbench/floorconstruct/statecommands/ConstructEdgeStateCmd.h"
#include "workbench/floorconstruct/statecommands/ConstructPointStateCmd.h"
#include "workbench/undo/PassingStep.h"
#include "workbench/undo/RedoUndoManager.h"

#include <type_traits>

namespace Brenlix::FLOORCONSTRUCT {

using namespace MODELCOMMANDS;
using namespace STATECOMMANDS;
using WORKBENCH::ConstructionSpace;
using WORKBENCH::RedoUndoMacro;
using Shown = std::vector<SmartPtr<BASE::BaseObject>>;

namespace {

struct PassingMark : QUndoCommand, WORKBENCH::PassingStep {};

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

// The command that selects the element, or deselects it, and shows its values.

template<typename Cmd, typename State>
std::unique_ptr<QUndoCommand> withSelection(std::unique_ptr<Cmd> command, State state, bool selects) {
    command->setPreState(state, !selects);
    command->setPostState(state, selects);
    return command;
}

std::unique_ptr<QUndoCommand> generateConstructPointStateCmd(const ConstructPointGuiParams& point,
                                                             bool selects) {
    auto command =
        std::make_unique<ConstructPointStateCmd>(ConstructionSpace::getInstance(), point.constructPoint);
    command->setPreState(E_CPS_POSITION, toQt(point.position));
    return withSelection(std::move(command), E_CPS_SELECT, selects);
}

std::unique_ptr<QUndoCommand> generateConstructEdgeStateCmd(const ConstructEdgeGuiParams& edge,
                                                            bool selects) {
    auto command =
        std::make_unique<ConstructEdgeStateCmd>(ConstructionSpace::getInstance(), edge.constructEdge);
    command->setPreState(E_CES_POSITION, toQt(edge.position));
    command->setPreState(E_CES_ANGLE, edge.angle);
    command->setPreState(E_CES_LENGTH, edge.length);
    command->setPreState(E_CES_REFERENCE, int(edge.reference));
    return withSelection(std::move(command), E_CES_SELECT, selects);
}

/// The room's values stay in the panel whatever is selected.
std::unique_ptr<QUndoCommand> generateConstructRoomStateCmd(bool selects) {
    return withSelection(std::make_unique<FloorConstructStateCmd>(ConstructionSpace::getInstance()),
                         E_FCS_SELECT, selects);
}

/// Null when nothing is selected.
std::unique_ptr<QUndoCommand> generateStateCmd(const GuiParams& params, bool selects) {
    if (const auto* point = std::get_if<ConstructPointGuiParams>(&params))
        return generateConstructPointStateCmd(*point, selects);
    if (const auto* edge = std::get_if<ConstructEdgeGuiParams>(&params))
        return generateConstructEdgeStateCmd(*edge, selects);
    return std::holds_alternative<ConstructRoomGuiParams>(params) ? generateConstructRoomStateCmd(selects)
                                                                  : nullptr;
}

} // namespace

CmdPusher::CmdPusher(SmartPtr<WORKBENCH::WorkSpace> workspace) : m_workspace(std::move(workspace)) {}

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
    std::apply([this](auto&... cmds) { (push(*m_macro, cmds), ...); }, editor->m_cmds);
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

void CmdPusher::notePassing() {
    if (m_macro) m_macro->addCommand(new PassingMark);
}

void CmdPusher::pushGuiStateEditorCommands(GuiStateEditor* editor) {
    if (!m_macro) return;
    // One element is left, then another one is chosen.
    if (const auto& before = editor->getPreState())
        m_macro->addCommand(generateStateCmd(*before, false).release());
    if (const auto& after = editor->getPostState())
        m_macro->addCommand(generateStateCmd(*after, true).release());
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
