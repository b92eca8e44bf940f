#include "workbench/floorconstruct/modelcommands/FloorConstructCmd.h"

namespace Brenlix::MODELCOMMANDS {

using FLOORCONSTRUCT::FloorConstruct;

FloorConstructCmd::FloorConstructCmd(SmartPtr<FloorConstruct> construct, bool inserts)
    : m_construct(construct), m_inserts(inserts), m_sketch(construct->isSketch()),
      m_roomWidget(construct->getRoomWidget()), m_valid(construct->isValid()), m_area(construct->getArea()),
      m_wallThickness(construct->getWallThickness()),
      m_baseBoardThickness(construct->getBaseBoardThickness()),
      m_baseBoardHeight(construct->getBaseBoardHeight()), m_roomHeight(construct->getRoomHeight()),
      m_baseBoardsEnabled(construct->getBaseBoardsEnabled()),
      m_topPlanesEnabled(construct->getTopPlanesEnabled()), m_dirty(construct->isDirty()),
      m_selected(construct->isSelected()) {}

void FloorConstructCmd::insert() {
    if (m_point) m_construct->insertConstructPoint(m_point, m_pointIndex);
    if (!m_edge) return;
    m_construct->insertConstructEdge(m_edge, m_edgeIndex);
    // The user may have chosen another unit while the edge was away.
    if (const SmartPtr<WIDGETS::WallLengthOverlayWidget> label = m_edge->getLengthOverlay())
        label->setWallLength(label->getWallLength());
}

void FloorConstructCmd::remove() {
    if (m_point) m_construct->removeConstructPoint(m_pointIndex);
    if (m_edge) m_construct->removeConstructEdge(m_edgeIndex);
}

void FloorConstructCmd::apply(Side side) {
    if (m_inserts == (side == Side::POST))
        insert();
    else
        remove();
    if (m_turnsRound) m_construct->turnRound();
    m_sketch.apply(side, *m_construct, &FloorConstruct::setIsSketch);
    m_roomWidget.apply(side, *m_construct, &FloorConstruct::setRoomWidget);
    m_valid.apply(side, *m_construct, &FloorConstruct::setValid);
    m_area.apply(side, *m_construct, &FloorConstruct::setArea);
    m_wallThickness.apply(side, *m_construct, &FloorConstruct::setWallThickness);
    m_baseBoardThickness.apply(side, *m_construct, &FloorConstruct::setBaseBoardThickness);
    m_baseBoardHeight.apply(side, *m_construct, &FloorConstruct::setBaseBoardHeight);
    m_roomHeight.apply(side, *m_construct, &FloorConstruct::setRoomHeight);
    m_baseBoardsEnabled.apply(side, *m_construct, &FloorConstruct::setBaseBoardsEnabled);
    m_topPlanesEnabled.apply(side, *m_construct, &FloorConstruct::setTopPlanesEnabled);
    m_dirty.apply(side, *m_construct, &FloorConstruct::setDirty);
    m_selected.apply(side, *m_construct, &FloorConstruct::setSelected);
}

} // namespace Brenlix::MODELCOMMANDS
