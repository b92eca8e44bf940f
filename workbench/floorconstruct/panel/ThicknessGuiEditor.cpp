#include "workbench/floorconstruct/panel/ThicknessGuiEditor.h"
#include "workbench/floorconstruct/widgetStates.h"

namespace Brenlix::FLOORCONSTRUCT {

void ThicknessGuiEditor::prepare() {
    if (numPoints() < FloorConstruct::FEWEST_CORNERS) return;
    updateWinding(true);
    for (const SmartPtr<ConstructEdge>& edge : m_floorConstruct->getConstructEdges()) {
        addRestoreState(edge);
        m_widgetCmds.push_back(&recordWidget(*edge));
    }
    getValidator()->clearWidgetErrorStates();
    follow();
}

void ThicknessGuiEditor::follow() {
    for (unsigned int i = 0; i < m_widgetCmds.size(); ++i)
        openWidget(i);
}

void ThicknessGuiEditor::finish() {
    if (m_widgetCmds.empty()) return;
    ShapeGenerator shapes(m_floorConstruct, 0.0f);
    shapes.generateShapes(true);
    applyShapes(shapes);
    const bool wasValid = m_floorConstruct->isValid();
    m_floorConstruct->setValid(getValidator()->validate());
    if (wasValid || !m_floorConstruct->isValid() || m_floorConstruct->isSketch()) return;

    // Thinner walls no longer cross: the room gets back what it had to do without.
    updateFloorAndArea(shapes.getInnerWallPoints());
    showBaseBoards(true);
}

void ThicknessGuiEditor::setShapes(const ShapeGenerator::Shapes& shapes) {
    for (size_t i = 0; i < shapes.size(); ++i) {
        m_widgetCmds[i]->setPostShape(shapes[i]);
        showOutline(m_widgetCmds[i]->getQuadWidget(), shapes[i]);
    }
}

} // namespace Brenlix::FLOORCONSTRUCT
