#pragma once

#include "workbench/floorconstruct/ShapeGenerator.h"
#include "workbench/floorconstruct/modelcommands/QuadWidgetCmd.h"
#include "workbench/floorconstruct/panel/ParameterGuiEditor.h"

namespace Brenlix::FLOORCONSTRUCT {

/// Changes the thickness of all walls, or of all base boards: they are plain rectangles while the value
/// changes, and get their mitres back at the end. Below three corners only the value changes.
class ThicknessGuiEditor : public ParameterGuiEditor<float> {
protected:
    using ParameterGuiEditor::ParameterGuiEditor;

    virtual MODELCOMMANDS::QuadWidgetCmd& recordWidget(const ConstructEdge& edge) = 0;
    virtual void openWidget(unsigned int edgeIndex) = 0;
    virtual void applyShapes(const ShapeGenerator& shapes) = 0;

    void setShapes(const ShapeGenerator::Shapes& shapes);

private:
    void prepare() override;
    void follow() override;
    void finish() override;

    std::vector<MODELCOMMANDS::QuadWidgetCmd*>
        m_widgetCmds; ///< one for each edge; the editor's lists own them
};

} // namespace Brenlix::FLOORCONSTRUCT
