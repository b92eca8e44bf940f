#include "workbench/floorconstruct/panel/WallThicknessGuiEditor.h"
#include "workbench/floorconstruct/modelcommands/WallWidgetCmd.h"

namespace Brenlix::FLOORCONSTRUCT {

WallThicknessGuiEditor::WallThicknessGuiEditor(const SmartPtr<FloorConstruct>& floorConstruct)
    : ThicknessGuiEditor(floorConstruct,
                         {&FloorConstruct::getWallThickness, &FloorConstruct::setWallThickness,
                          &Cmd::setPreWallThickness, STATECOMMANDS::E_FCS_WALL_THICKNESS}) {}

MODELCOMMANDS::QuadWidgetCmd& WallThicknessGuiEditor::recordWidget(const ConstructEdge& edge) {
    return record<MODELCOMMANDS::WallWidgetCmd>(edge.getWallWidget(), E_UOT_REBUILD);
}

void WallThicknessGuiEditor::applyShapes(const ShapeGenerator& shapes) {
    setShapes(shapes.getWallShapes());
    setWallPoints(shapes.getWallPoints());
}

} // namespace Brenlix::FLOORCONSTRUCT
