#pragma once

#include "workbench/floorconstruct/panel/ThicknessGuiEditor.h"

namespace Brenlix::FLOORCONSTRUCT {

/// Changes the thickness of all base boards.
class BaseboardStrengthGuiEditor : public ThicknessGuiEditor {
public:
    explicit BaseboardStrengthGuiEditor(const SmartPtr<FloorConstruct>& floorConstruct);

private:
    MODELCOMMANDS::QuadWidgetCmd& recordWidget(const ConstructEdge& edge) override;
    void openWidget(unsigned int edgeIndex) override { openBaseBoardWidget(edgeIndex); }
    void applyShapes(const ShapeGenerator& shapes) override;
};

} // namespace Brenlix::FLOORCONSTRUCT
