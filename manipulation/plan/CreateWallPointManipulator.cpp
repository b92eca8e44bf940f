#include "manipulation/plan/CreateWallPointManipulator.h"

#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/editors/Editor.h"
#include "workbench/floorconstruct/placement.h"
#include "workbench/floorconstruct/widgetStates.h"
#include "wrapper/mapping/UpdateMapping.h"

#include <QKeyEvent>
#include <QMouseEvent>
#include <algorithm>

namespace Brenlix::MANIPULATION {

using namespace FLOORCONSTRUCT;

CreateWallPointManipulator::CreateWallPointManipulator()
    : m_preview(WORKBENCH::ConstructionSpace::getInstance()->getStaticElements()),
      m_snapper(m_floorConstruct) {}

QString CreateWallPointManipulator::getManipulationName() const {
    return QObject::tr("Wandzug zeichnen.");
}

bool CreateWallPointManipulator::initialiseManipulation(QEvent* event) {
    m_guard.setCode(E_PEC_CREATE_WALL_POINTS);
    return BaseWallPointManipulator::initialiseManipulation(event);
}

bool CreateWallPointManipulator::manipulate(QEvent* event) {
    switch (event->type()) {
    case QEvent::Leave:
        setManipulationState(E_MS_READY);
        return true;
    case QEvent::MouseMove:
        handleMouseMove(*static_cast<QMouseEvent*>(event));
        return false;
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
        return static_cast<QKeyEvent*>(event)->key() == Qt::Key_Control &&
               handleControlKey(event->type() == QEvent::KeyPress);
    default:
        return isLeftPress(*event) && handleMouseLeftPressed(*static_cast<QMouseEvent*>(event));
    }
}

void CreateWallPointManipulator::pauseManipulation() {
    hidePreviewElements();
    m_snapper.reset(m_floorConstruct);
    showCursor(true);
}

void CreateWallPointManipulator::updateManipulation() {
    if (m_pointer) handleMousePosChanged();
}

void CreateWallPointManipulator::handleMouseMove(const QMouseEvent& event) {
    rememberPointer(event);
    if (event.buttons() != Qt::RightButton) handleMousePosChanged();
}

bool CreateWallPointManipulator::handleControlKey(bool down) {
    if (!m_hasPreview || m_floorConstruct->getNumConstructPoints() == 0) return false;
    // A closed room has no lines to snap to.
    if (m_floorConstruct->isSketch() && (down || isSnappingEnabled()))
        m_snapper.updateSnapLine(m_preview.previewPoint->getConstructionPoint(), down);
    else
        m_snapper.showSnapLine(false);
    return true;
}

void CreateWallPointManipulator::rememberPointer(const QMouseEvent& event) {
    m_pointer = Pointer{event.pos(), event.modifiers().testFlag(Qt::ControlModifier)};
}

std::optional<Snapper::SnapResult> CreateWallPointManipulator::snapPointer() {
    const std::optional<Pick> picked = pick(m_pointer->pixel, {m_preview.previewPoint->getWallPointWidget()});
    if (!picked) return std::nullopt;
    m_pointer->position = picked->position;
    SnapResult snap = m_snapper.snap(picked->position, m_pointer->control);
    if (snap.pointSnapped) return snap;

    // Without snapping a chain could not be closed, nor a room get another corner.
    if (!isSnappingEnabled() && m_floorConstruct->isSketch()) {
        m_snapper.showSnapLine(false);
        snap = {};
        snap.position = picked->position;
    }
    const bool draws = m_floorConstruct->isSketch() || snap.lineSnapped;
    if (!draws || isTaken(picked->position) || isTaken(snap.position)) return std::nullopt;
    return snap;
}

/// By the marker of a corner, or by the click that has just drawn one.
bool CreateWallPointManipulator::isTaken(const BASE::Vector2& position) const {
    std::vector<BASE::Vector2> places = m_floorConstruct->getPositions();
    if (m_lastClick && m_lastClick->numCorners == places.size()) places.push_back(m_lastClick->position);
    const WIDGETS::WallPointWidget& marker = *m_preview.previewPoint->getWallPointWidget();
    const double radius = marker.getUpperCircle().getRadius() * marker.getScaling().xScale();
    return std::any_of(places.begin(), places.end(),
                       [&](const BASE::Vector2& place) { return place.distance(position) <= radius; });
}

void CreateWallPointManipulator::handleMousePosChanged() {
    const std::optional<SnapResult> snap = snapPointer();
    showCursor(!snap);
    if (!snap) return hidePreviewElements();
    showPreviewPoint(*snap);
    showPreviewWall(m_floorConstruct->isSketch() && !snap->lineSnapped);
    m_hasPreview = true;
}

void CreateWallPointManipulator::showPreviewPoint(const SnapResult& snap) {
    m_preview.previewPoint->setConstructionPoint(snap.position);
    const SmartPtr<WIDGETS::Widget> marker = m_preview.previewPoint->getWallPointWidget();
    showState(marker, WIDGETS::E_WS_SNAPPED, snap.angleLineSnapped || snap.lastEdgeLineSnapped);
    marker->setTranslation(toScene(snap.position));
    marker->setVisibility(true);
    WRAPPER::UpdateMapping::getInstance()->updateWidget(marker, false);
}

/// From the last corner to the preview corner, with its length and its angle to the last wall.
void CreateWallPointManipulator::showPreviewWall(bool visible) {
    const unsigned int count = visible ? m_floorConstruct->getNumConstructPoints() : 0;
    show(m_preview.previewEdge->getWallLineWidget(), count >= 1);
    show(m_preview.previewEdge->getLengthOverlay(), count >= 1);
    show(m_preview.previewAnglePoint->getAngleOverlay(), count >= 2);
    if (count == 0) return;

    Editor editor(m_floorConstruct, nullptr);
    const SmartPtr<ConstructPoint> last = m_floorConstruct->getConstructPoint(count - 1);
    editor.setWallLineWidgetTransformation(m_preview.previewEdge, last, m_preview.previewPoint);
    editor.updateLengthOverlay(m_preview.previewEdge, last, m_preview.previewPoint);
    if (count == 1) return;

    m_preview.previewAnglePoint->setConstructionPoint(last->getConstructionPoint());
    editor.updateAngleOverlay(m_preview.previewAnglePoint, m_floorConstruct->getConstructPoint(count - 2),
                              m_preview.previewPoint);
    editor.uncoverLengths(m_preview.previewAnglePoint,
                          {m_preview.previewEdge, m_floorConstruct->getConstructEdge(count - 2)});
}

void CreateWallPointManipulator::hidePreviewElements() {
    const SmartPtr<WIDGETS::Widget> marker = m_preview.previewPoint->getWallPointWidget();
    showState(marker, WIDGETS::E_WS_SNAPPED, false);
    show(marker, false);
    showPreviewWall(false);
    m_snapper.showSnapLine(false);
    m_hasPreview = false;
}

} // namespace Brenlix::MANIPULATION
