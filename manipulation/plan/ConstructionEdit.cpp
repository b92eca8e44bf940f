#include "manipulation/plan/ConstructionEdit.h"

#include "workbench/WorkSpace.h"
#include "workbench/floorconstruct/CmdPusher.h"
#include "workbench/floorconstruct/ConstructionSpace.h"

namespace Brenlix::MANIPULATION {

using namespace FLOORCONSTRUCT;
using WORKBENCH::ConstructionSpace;

namespace {

QString undoTextOfSelecting(E_FloorplanSelectionType type) {
    switch (type) {
    case E_FS_WALL_POINT:
        return QObject::tr("Selektiere Wandpunkt");
    case E_FS_WALL:
        return QObject::tr("Selektiere Wand");
    case E_FS_ROOM:
        return QObject::tr("Selektiere Raum");
    default:
        return QObject::tr("Lösche Selektion");
    }
}

} // namespace

ConstructElement ConstructElement::selected() {
    const SmartPtr<FloorConstruct> construct = ConstructionSpace::getInstance()->getFloorConstruct();
    unsigned int index = 0;
    if (construct->getSelectedPointIdx(&index)) return {E_FS_WALL_POINT, index};
    if (construct->getSelectedEdgeIdx(&index)) return {E_FS_WALL, index};
    return {construct->isSelected() ? E_FS_ROOM : E_FS_NOTHING};
}

ConstructionEdit::ConstructionEdit()
    : m_floorConstruct(ConstructionSpace::getInstance()->getFloorConstruct()), m_validator(m_floorConstruct),
      m_guiStateEditor(m_floorConstruct), m_selectionEditor(m_floorConstruct) {}

std::unique_ptr<ConstructionEdit> ConstructionEdit::begin(E_PotentialErrorCode code) {
    std::unique_ptr<ConstructionEdit> edit(new ConstructionEdit);
    if (!edit->m_guard.lock(true)) return nullptr;
    if (code != E_PEC_NONE) edit->m_guard.setCode(code);
    edit->m_guiStateEditor.storePreState();
    return edit;
}

BASE::Vector2 ConstructionEdit::cornerAt(unsigned int index, int steps) const {
    return m_floorConstruct->getConstructPoint(m_floorConstruct->step(index, steps))->getConstructionPoint();
}

void ConstructionEdit::select(const ConstructElement& element) {
    if (element.isCorner())
        m_selectionEditor.selectConstructPoint(element.index, true);
    else if (element.isWall())
        m_selectionEditor.selectConstructEdge(element.index, true);
    else if (element.type == E_FS_ROOM)
        m_selectionEditor.selectConstructRoom(true);
    else
        m_selectionEditor.unselectAll();
    m_guiStateEditor.updateGuiParams();
}

void ConstructionEdit::showInPanel(const ConstructElement& element, const GuiStateEditor::Skipped& skipped) {
    if (element.isCorner()) m_guiStateEditor.updateConstructionPointGuiParam(element.index, skipped);
    if (element.isWall()) m_guiStateEditor.updateConstructionEdgeGuiParam(element.index, skipped);
}

void ConstructionEdit::restoreSelection() {
    m_selectionEditor.restore();
    m_selectionEditor.clear();
    m_guiStateEditor.updateGuiParams();
}

void ConstructionEdit::commitSelection() {
    if (m_selectionEditor.hasSelectionChange())
        commit(undoTextOfSelecting(ConstructElement::selected().type), &CmdPusher::notePassing);
}

void ConstructionEdit::commit(const QString& undoText, const PushEditors& pushEditors) {
    m_guiStateEditor.storePostState();
    CmdPusher pusher(WORKBENCH::WorkSpace::getActiveWorkspace());
    pusher.beginEditing(undoText, m_guard.token());
    pushEditors(pusher);
    pusher.pushGuiStateEditorCommands(&m_guiStateEditor);
    pusher.pushSelectionEditorCommands(&m_selectionEditor);
    pusher.endEditing();
}

} // namespace Brenlix::MANIPULATION
