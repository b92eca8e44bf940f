#include "workbench/floorconstruct/editors/Editor.h"

#include "toolbox/MeasurementHandler.h"
#include "toolbox/Toolboxhelpers.h"
#include "workbench/floorconstruct/editors/editorCommands.h"
#include "workbench/floorconstruct/placement.h"
#include "workbench/floorconstruct/widgetStates.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::FLOORCONSTRUCT {

using namespace MODELCOMMANDS;
using namespace WIDGETS;
using Point = SmartPtr<ConstructPoint>;
using Edge = SmartPtr<ConstructEdge>;

namespace {

void stretch(const SmartPtr<Widget>& widget, const Point& start, const Point& end) {
    placeAlongLine(*widget, start->getConstructionPoint(), end->getConstructionPoint());
    WRAPPER::UpdateMapping::getInstance()->updateWidget(widget, false);
}

} // namespace

Editor::Editor(SmartPtr<FloorConstruct> construct, Validator* validator)
    : m_floorConstruct(std::move(construct)), m_validator(validator) {}

Editor::~Editor() = default;

unsigned int Editor::numPoints() const {
    return m_floorConstruct->getNumConstructPoints();
}

unsigned int Editor::wrapped(int index) const {
    return m_floorConstruct->step(0, index);
}

Point Editor::pointAt(int index) const {
    return m_floorConstruct->getConstructPoint(wrapped(index));
}

Edge Editor::edgeAt(int index) const {
    return m_floorConstruct->getConstructEdge(wrapped(index));
}

float Editor::calculateArea() const {
    return float(TOOLBOX::MeasurementHandler::getInstance()->getPathArea(m_floorConstruct->getPositions()));
}

void Editor::updateWinding(bool useConstructPoints) {
    std::vector<BASE::Vector2> path;
    for (const Point& point : m_floorConstruct->getConstructPoints())
        path.push_back(useConstructPoints ? point->getConstructionPoint() : point->getWallPoint()->getPos());
    m_counterClockwise = TOOLBOX::MeasurementHandler::getInstance()->getPathWinding(path);
}

void Editor::orientRing() {
    if (TOOLBOX::Toolboxhelpers::getPolygonArea(m_floorConstruct->getPositions()) >= 0.0) return;
    record<FloorConstructCmd>(m_floorConstruct).setTurnsRound();
    m_floorConstruct->turnRound();
    for (unsigned int i = 0; i < numPoints(); ++i) { // their places follow from the way
        updateAngleOverlay(i, true);
        updateLengthOverlay(i, true);
    }
}

void Editor::setFloorConstructDirty() {
    if (m_floorConstruct->isDirty()) return;
    record<FloorConstructCmd>(m_floorConstruct).setPostDirty(true);
    m_floorConstruct->setDirty(true);
}

void Editor::setWallWidgetTransformation(unsigned int edgeIndex) {
    stretch(edgeAt(edgeIndex)->getWallWidget(), pointAt(edgeIndex), pointAt(edgeIndex + 1));
}

void Editor::setBaseBoardWidgetTransformation(unsigned int edgeIndex) {
    stretch(edgeAt(edgeIndex)->getBaseBoardWidget(), pointAt(edgeIndex), pointAt(edgeIndex + 1));
}

void Editor::setWallLineWidgetTransformation(unsigned int edgeIndex, bool recorded) {
    const Edge edge = edgeAt(edgeIndex);
    auto* const cmd = recorded ? &record<WallWidgetCmd>(edge->getWallLineWidget(), E_UOT_UPDATE) : nullptr;
    setWallLineWidgetTransformation(edge, pointAt(edgeIndex), pointAt(edgeIndex + 1));
    if (cmd) setPostState(*cmd);
}

void Editor::setWallLineWidgetTransformation(Edge edge, Point start, Point end) {
    stretch(edge->getWallLineWidget(), start, end);
}

void Editor::setWallPointWidgetTransformation(unsigned int pointIndex, const BASE::Vector2& position) {
    const SmartPtr<WallPointWidget> marker = pointAt(pointIndex)->getWallPointWidget();
    marker->setTranslation(toScene(position));
    WRAPPER::UpdateMapping::getInstance()->updateWidget(marker, false);
}

void Editor::showEdgeElements(unsigned int edgeIndex, bool visible) {
    const Edge edge = edgeAt(edgeIndex);
    if (m_floorConstruct->isSketch()) {
        showWidget(edge->getWallLineWidget(), visible);
    } else {
        showWidget(edge->getWallWidget(), visible);
        showWidget(edge->getBaseBoardWidget(), visible);
    }
    showLengthOverlay(edge->getLengthOverlay(), visible);
}

void Editor::showWidget(SmartPtr<WallWidget> widget, bool visible) {
    if (widget->getVisibility() == visible) return;
    record<WallWidgetCmd>(widget, E_UOT_UPDATE).setPostVisibility(visible);
    show(widget, visible);
}

void Editor::showWidget(SmartPtr<BaseBoardWidget> widget, bool visible) {
    if (widget->getVisibility() == visible) return;
    record<BaseBoardWidgetCmd>(widget, E_UOT_UPDATE).setPostVisibility(visible);
    show(widget, visible);
}

void Editor::showLengthOverlay(SmartPtr<WallLengthOverlayWidget> overlay, bool visible) {
    if (overlay->isVisible() == visible) return;
    record<WallLengthOverlayWidgetCmd>(overlay, E_UOT_UPDATE).setPostVisibility(visible);
    show(overlay, visible);
}

void Editor::setWallPoints(const std::vector<BASE::Vector2>& positions) {
    for (unsigned int i = 0; i < numPoints(); ++i) {
        const SmartPtr<MODEL::WallPoint> wallPoint = pointAt(i)->getWallPoint();
        if (wallPoint->getPos() == positions[i]) continue;
        record<WallPointCmd>(wallPoint).setPostPos(positions[i]);
        wallPoint->setPos(positions[i]);
    }
}

} // namespace Brenlix::FLOORCONSTRUCT
