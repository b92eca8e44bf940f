#include "workbench/floorconstruct/editors/Editor.h"

#include "toolbox/MeasurementHandler.h"
#include "toolbox/Toolboxhelpers.h"
#include "workbench/floorconstruct/editors/editorCommands.h"
#include "workbench/floorconstruct/placement.h"
#include "workbench/floorconstruct/widgetStates.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::FLOORCONSTRUCT {

using namespace WIDGETS;
using Point = SmartPtr<ConstructPoint>;
using Edge = SmartPtr<ConstructEdge>;

namespace {

/// `list` is null when nothing is to be recorded.
template<typename W, typename Cmd>
void stretch(const SmartPtr<W>& widget, const Point& start, const Point& end, bool update,
             CmdList<Cmd>* list) {
    Cmd* const cmd = list ? &list->record(widget, E_UOT_UPDATE) : nullptr;
    placeAlongLine(*widget, start->getConstructionPoint(), end->getConstructionPoint());
    if (cmd)
        cmd->setPostState(widget->getTranslation(), widget->getRotation(), widget->getScaling(),
                          widget->getVisibility());
    if (update) WRAPPER::UpdateMapping::getInstance()->updateWidget(widget, false);
}

bool isShown(const Widget& widget) {
    return widget.getVisibility();
}
bool isShown(const OverlayWidget& label) {
    return label.isVisible();
}

template<typename W, typename Cmd>
void showAndRecord(const SmartPtr<W>& widget, bool visible, CmdList<Cmd>* list) {
    if (list && isShown(*widget) != visible) list->record(widget, E_UOT_UPDATE).setPostVisibility(visible);
    show(widget, visible);
}

} // namespace

Editor::Editor(SmartPtr<FloorConstruct> construct, Validator* validator, bool record)
    : m_floorConstruct(construct), m_wallThickness(construct->getWallThickness()),
      m_baseBoardThickness(construct->getBaseBoardThickness()), m_validator(validator), m_record(record) {}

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
    m_floorConstructCmds.record(m_floorConstruct).setTurnsRound();
    m_floorConstruct->turnRound();
    for (unsigned int i = 0; i < numPoints(); ++i) { // their places follow from the way
        updateAngleOverlay(i, true, true);
        updateLengthOverlay(i, true, true);
    }
}

void Editor::setFloorConstructDirty() {
    if (m_floorConstruct->isDirty()) return;
    m_floorConstructCmds.record(m_floorConstruct).setPostDirty(true);
    m_floorConstruct->setDirty(true);
}

void Editor::setWallWidgetTransformation(unsigned int edgeIndex, bool record) {
    setWallWidgetTransformation(edgeAt(edgeIndex), pointAt(edgeIndex), pointAt(edgeIndex + 1), record);
}

void Editor::setWallWidgetTransformation(Edge edge, Point start, Point end, bool record) {
    stretch(edge->getWallWidget(), start, end, true, recording(m_wallWidgetCmds, record));
}

void Editor::setWallLineWidgetTransformation(unsigned int edgeIndex, bool update, bool record) {
    setWallLineWidgetTransformation(edgeAt(edgeIndex), pointAt(edgeIndex), pointAt(edgeIndex + 1), update,
                                    record);
}

void Editor::setWallLineWidgetTransformation(Edge edge, Point start, Point end, bool update, bool record) {
    stretch(edge->getWallLineWidget(), start, end, update, recording(m_wallWidgetCmds, record));
}

void Editor::setBaseBoardWidgetTransformation(unsigned int edgeIndex, bool record) {
    setBaseBoardWidgetTransformation(edgeAt(edgeIndex), pointAt(edgeIndex), pointAt(edgeIndex + 1), record);
}

void Editor::setBaseBoardWidgetTransformation(Edge edge, Point start, Point end, bool record) {
    stretch(edge->getBaseBoardWidget(), start, end, true, recording(m_baseBoardWidgetCmds, record));
}

void Editor::setWallPointWidgetTransformation(unsigned int pointIndex, const BASE::Vector2& position,
                                              bool update) {
    setWallPointWidgetTransformation(pointAt(pointIndex), position, update);
}

void Editor::setWallPointWidgetTransformation(Point point, const BASE::Vector2& position, bool update) {
    point->getWallPointWidget()->setTranslation(toScene(position));
    if (update) WRAPPER::UpdateMapping::getInstance()->updateWidget(point->getWallPointWidget(), false);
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
    showAndRecord(widget, visible, recording(m_wallWidgetCmds, true));
}

void Editor::showWidget(SmartPtr<BaseBoardWidget> widget, bool visible) {
    showAndRecord(widget, visible, recording(m_baseBoardWidgetCmds, true));
}

void Editor::showLengthOverlay(SmartPtr<WallLengthOverlayWidget> overlay, bool visible) {
    showAndRecord(overlay, visible, recording(m_lengthCmds, true));
}

void Editor::setWallPoints(const std::vector<BASE::Vector2>& positions) {
    for (unsigned int i = 0; i < numPoints(); ++i) {
        const SmartPtr<MODEL::WallPoint> wallPoint = pointAt(i)->getWallPoint();
        if (wallPoint->getPos() == positions[i]) continue;
        m_wallPointCmds.record(wallPoint).setPostPos(positions[i]);
        wallPoint->setPos(positions[i]);
    }
}

} // namespace Brenlix::FLOORCONSTRUCT
