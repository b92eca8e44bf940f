#include "workbench/floorconstruct/modelcommands/ConstructPointCmd.h"

namespace Brenlix::MODELCOMMANDS {

using FLOORCONSTRUCT::ConstructPoint;

ConstructPointCmd::ConstructPointCmd(SmartPtr<ConstructPoint> point)
    : m_point(point), m_position(point->getConstructionPoint()), m_wallPoint(point->getWallPoint()),
      m_wallPointWidget(point->getWallPointWidget()), m_angleOverlay(point->getAngleOverlay()),
      m_selected(point->isSelected()), m_reference(point->isReference()) {}

void ConstructPointCmd::apply(Side side) {
    m_position.apply(side, *m_point, &ConstructPoint::setConstructionPoint);
    m_wallPoint.apply(side, *m_point, &ConstructPoint::setWallPoint);
    m_wallPointWidget.apply(side, *m_point, &ConstructPoint::setWallPointWidget);
    m_angleOverlay.apply(side, *m_point, &ConstructPoint::setAngleOverlay);
    m_selected.apply(side, *m_point, &ConstructPoint::setSelected);
    m_reference.apply(side, *m_point, &ConstructPoint::setReference);
}

} // namespace Brenlix::MODELCOMMANDS
