#include "workbench/floorconstruct/panel/BaseboardStrengthGuiEditor.h"
#include "workbench/floorconstruct/modelcommands/BaseBoardWidgetCmd.h"

namespace Brenlix::FLOORCONSTRUCT {

BaseboardStrengthGuiEditor::BaseboardStrengthGuiEditor(const SmartPtr<FloorConstruct>& floorConstruct)
    : ThicknessGuiEditor(floorConstruct,
                         {&FloorConstruct::getBaseBoardThickness, &FloorConstruct::setBaseBoardThickness,
                          &Cmd::setPreBaseboardThickness, STATECOMMANDS::E_FCS_BASE_BOARD_THICKNESS}) {}

MODELCOMMANDS::QuadWidgetCmd& BaseboardStrengthGuiEditor::recordWidget(const ConstructEdge& edge) {
    return record<MODELCOMMANDS::BaseBoardWidgetCmd>(edge.getBaseBoardWidget(), E_UOT_REBUILD);
}

void BaseboardStrengthGuiEditor::applyShapes(const ShapeGenerator& shapes) {
    setShapes(shapes.getBaseBoardShapes());
}

} // namespace Brenlix::FLOORCONSTRUCT
