#include "workbench/floorconstruct/panel/BaseboardToggleGuiEditor.h"

namespace Brenlix::FLOORCONSTRUCT {

BaseboardToggleGuiEditor::BaseboardToggleGuiEditor(const SmartPtr<FloorConstruct>& floorConstruct)
    : ParameterGuiEditor(floorConstruct,
                         {&FloorConstruct::getBaseBoardsEnabled, &FloorConstruct::setBaseBoardsEnabled,
                          &Cmd::setPreBaseBoardEnable, STATECOMMANDS::E_FCS_BASE_BOARDS_ENABLED}) {}

void BaseboardToggleGuiEditor::prepare() {
    for (const SmartPtr<ConstructEdge>& edge : m_floorConstruct->getConstructEdges())
        addRestoreState(edge);
}

void BaseboardToggleGuiEditor::follow() {
    if (m_floorConstruct->isSketch()) return;
    m_floorConstruct->setValid(getValidator()->validate());
    showBaseBoards(!getValidator()->hasCuttedWalls());
}

} // namespace Brenlix::FLOORCONSTRUCT
