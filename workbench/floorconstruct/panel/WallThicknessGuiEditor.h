#pragma once

#include "workbench/floorconstruct/panel/ThicknessGuiEditor.h"

namespace Brenlix::FLOORCONSTRUCT {

/// Changes the thickness of all walls. They grow outwards, so their centre lines move.
class WallThicknessGuiEditor : public ThicknessGuiEditor {
public:
    explicit WallThicknessGuiEditor(const SmartPtr<FloorConstruct>& floorConstruct);

private:
    MODELCOMMANDS::QuadWidgetCmd& recordWidget(const ConstructEdge& edge) override;
    void openWidget(unsigned int edgeIndex) override { openWallWidget(edgeIndex); }
    void applyShapes(const ShapeGenerator& shapes) override;
};

} // namespace Brenlix::FLOORCONSTRUCT
