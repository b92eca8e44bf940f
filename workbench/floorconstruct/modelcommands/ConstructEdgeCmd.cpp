#include "workbench/floorconstruct/modelcommands/ConstructEdgeCmd.h"

namespace Brenlix::MODELCOMMANDS {

using FLOORCONSTRUCT::ConstructEdge;

ConstructEdgeCmd::ConstructEdgeCmd(SmartPtr<ConstructEdge> edge)
    : m_edge(edge), m_wall(edge->getWall()), m_wallLineWidget(edge->getWallLineWidget()),
      m_wallWidget(edge->getWallWidget()), m_lengthOverlay(edge->getLengthOverlay()),
      m_selected(edge->isSelected()), m_reference(edge->getReference()) {}

void ConstructEdgeCmd::apply(Side side) {
    m_wall.apply(side, *m_edge, &ConstructEdge::setWall);
    m_wallLineWidget.apply(side, *m_edge, &ConstructEdge::setWallLineWidget);
    m_wallWidget.apply(side, *m_edge, &ConstructEdge::setWallWidget);
    m_lengthOverlay.apply(side, *m_edge, &ConstructEdge::setLengthOverlay);
    m_selected.apply(side, *m_edge, &ConstructEdge::setSelected);
    m_reference.apply(side, *m_edge, &ConstructEdge::setReference);
}

} // namespace Brenlix::MODELCOMMANDS
