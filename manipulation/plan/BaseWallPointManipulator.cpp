#include "manipulation/plan/BaseWallPointManipulator.h"

#include "manipulation/Press.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/editors/Editor.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QMouseEvent>

namespace Brenlix::MANIPULATION {

using WORKBENCH::ConstructionSpace;

BaseWallPointManipulator::BaseWallPointManipulator()
    : m_floorConstruct(ConstructionSpace::getInstance()->getFloorConstruct()) {}

bool BaseWallPointManipulator::abort() {
    pauseManipulation();
    return true;
}

std::optional<BaseWallPointManipulator::Pick>
BaseWallPointManipulator::pick(const QPoint& pixel,
                               const std::vector<SmartPtr<BASE::BaseObject>>& ignored) const {
    const WRAPPER::S_RayCastResult ray = WRAPPER::BackwardMapping::getInstance()->performRayCastFromScreen(
        pixel.x(), pixel.y(), ignored, true, nullptr);
    if (!ray.hit) return std::nullopt;

    ConstructElement element;
    if (m_floorConstruct->containsWallPointWidget(ray.objectId, &element.index))
        element.type = E_FS_WALL_POINT;
    else if (m_floorConstruct->containsWallWidget(ray.objectId, &element.index))
        element.type = E_FS_WALL;
    else if (m_floorConstruct->containsRoomWidget(ray.objectId))
        element.type = E_FS_ROOM;
    return Pick{{ray.point.x(), ray.point.z()}, element};
}

std::optional<BaseWallPointManipulator::Pick>
BaseWallPointManipulator::pickNearby(const QPoint& pixel) const {
    const auto isHit = [](const std::optional<Pick>& picked) {
        return picked && (picked->element.isCorner() || picked->element.isWall());
    };
    const std::optional<Pick> picked = pick(pixel);
    if (!picked || isHit(picked)) return picked;
    for (const QPoint& place : pixelsAround(pixel))
        if (const std::optional<Pick> beside = pick(place); isHit(beside))
            return Pick{picked->position, beside->element};
    return picked;
}

void BaseWallPointManipulator::showCursor(bool show) {
    if (show)
        m_guard.restoreCursor();
    else
        m_guard.setCursor(Qt::BlankCursor);
}

bool BaseWallPointManipulator::isSnappingEnabled() {
    return ConstructionSpace::getInstance()->isSnappingEnabled();
}

bool BaseWallPointManipulator::isLeftPress(const QEvent& event) {
    return event.type() == QEvent::MouseButtonPress &&
           static_cast<const QMouseEvent&>(event).button() == Qt::LeftButton;
}

void BaseWallPointManipulator::updateOverlays(FLOORCONSTRUCT::Editor& editor, unsigned int corner) const {
    for (const int steps : {-1, 0, 1}) {
        const unsigned int index = m_floorConstruct->step(corner, steps);
        editor.updateAngleOverlay(index, true);
        if (index < m_floorConstruct->getNumConstructEdges()) editor.updateLengthOverlay(index, true);
    }
}

void BaseWallPointManipulator::updateAround(FLOORCONSTRUCT::Editor& editor, unsigned int corner) const {
    updateOverlays(editor, corner);
    const FLOORCONSTRUCT::FloorConstruct& construct = *m_floorConstruct;
    for (const int steps : {-1, 0, 1}) {
        const unsigned int index = construct.step(corner, steps);
        if (index >= construct.getNumConstructEdges()) continue;
        editor.setWallLineWidgetTransformation(index, true);
        if (construct.isSketch()) editor.showEdgeElements(index, !construct.isHiddenEdge(index));
    }
    if (!construct.isSketch()) editor.reshapeWallWidget(construct.step(corner, -1));
}

} // namespace Brenlix::MANIPULATION
