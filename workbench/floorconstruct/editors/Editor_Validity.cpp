#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/Editor.h"
#include "workbench/floorconstruct/modelcommands/FloorConstructCmd.h"

namespace Brenlix::FLOORCONSTRUCT {

void Editor::updateValidity() {
    const bool valid = m_validator->validate();
    if (valid == m_floorConstruct->isValid()) return;
    record<MODELCOMMANDS::FloorConstructCmd>(m_floorConstruct).setPostValid(valid);
    m_floorConstruct->setValid(valid);
}

void Editor::showBaseBoards(bool show) {
    for (const SmartPtr<ConstructEdge>& edge : m_floorConstruct->getConstructEdges())
        showWidget(edge->getBaseBoardWidget(), show && m_floorConstruct->getBaseBoardsEnabled());
}

} // namespace Brenlix::FLOORCONSTRUCT
