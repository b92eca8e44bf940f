#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/Editor.h"
#include "workbench/modelcommands/FloorConstructCmd.h"

namespace Brenlix::FLOORCONSTRUCT {

void Editor::updateValidity() {
    const bool valid = m_validator->validate();
    if (valid == m_floorConstruct->isValid()) return;
    m_floorConstructCmds.record(m_floorConstruct).setPostValid(valid);
    m_floorConstruct->setValid(valid);
}

void Editor::updateBaseBoardVisibility() {
    const bool visible = m_floorConstruct->getBaseBoardsEnabled() && !m_validator->hasCuttedWalls();
    for (const SmartPtr<ConstructEdge>& edge : m_floorConstruct->getConstructEdges())
        showWidget(edge->getBaseBoardWidget(), visible);
}

} // namespace Brenlix::FLOORCONSTRUCT
