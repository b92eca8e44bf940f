#include "workbench/floorconstruct/panel/GuiStateEditor.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/angles.h"
#include "workbench/floorconstruct/panel/GuiStateDelegate.h"

#include <QtMath>

namespace Brenlix::FLOORCONSTRUCT {

using BASE::Vector2;
using WORKBENCH::ConstructionSpace;

namespace {

using Skipped = GuiStateEditor::Skipped;

GuiStateDelegate& panel() {
    return *ConstructionSpace::getInstance()->getGuiStateDelegate();
}

void send(const ConstructVoidGuiParams&, const Skipped&) {
    panel().constructVoidSelection();
}

void send(const ConstructPointGuiParams& point, const Skipped& skipped) {
    panel().constructPointSelection();
    if (!skipped.contains(E_GSU_POINT_POSITION)) panel().constructPointPositionChanged(toQt(point.position));
}

void send(const ConstructEdgeGuiParams& edge, const Skipped& skipped) {
    panel().constructEdgeSelection();
    if (!skipped.contains(E_GSU_EDGE_POSITION)) panel().constructEdgePositionChanged(toQt(edge.position));
    if (!skipped.contains(E_GSU_EDGE_LENGTH)) panel().constructEdgeLengthChanged(edge.length);
    if (!skipped.contains(E_GSU_EDGE_ANGLE)) panel().constructEdgeAngleChanged(edge.angle);
    if (!skipped.contains(E_GSU_EDGE_REFERENCE)) panel().constructEdgeReferenceChanged(edge.reference);
}

void send(const ConstructRoomGuiParams& room, const Skipped& skipped) {
    panel().constructRoomSelection();
    if (!skipped.contains(E_GSU_BASE_BOARDS_ENABLED)) panel().baseboardEnableChanged(room.baseBoardsEnabled);
    if (!skipped.contains(E_GSU_BASE_BOARD_HEIGHT)) panel().baseboardHeightChanged(room.baseBoardHeight);
    if (!skipped.contains(E_GSU_BASE_BOARD_THICKNESS))
        panel().basebaordThicknessChanged(room.baseBoardThickness);
    if (!skipped.contains(E_GSU_ROOM_HEIGHT)) panel().roomHeightChanged(room.roomHeight);
    if (!skipped.contains(E_GSU_WALL_THICKNESS)) panel().wallThicknessChanged(room.wallThickness);
    if (!skipped.contains(E_GSU_TOP_PLANES_ENABLED)) panel().topplaneEnableChanged(room.topPlanesEnabled);
}

void sendAll(const GuiParams& params) {
    std::visit([](const auto& selected) { send(selected, {}); }, params);
}

} // namespace

GuiStateEditor::GuiStateEditor(SmartPtr<FloorConstruct> floorConstruct)
    : m_floorConstruct(std::move(floorConstruct)) {}

void GuiStateEditor::refresh() {
    m_floorConstruct = ConstructionSpace::getInstance()->getFloorConstruct();
}

void GuiStateEditor::restore() {
    updateGuiParams();
    if (m_preState) sendAll(*m_preState);
}

void GuiStateEditor::clear() {
    m_preState.reset();
    m_postState.reset();
}

void GuiStateEditor::updateGuiParams() {
    sendAll(getSelectedGuiParams());
}

void GuiStateEditor::updateConstructionPointGuiParam(unsigned int index, const Skipped& skipped) {
    send(getConstructPointGuiParams(index), skipped);
}

void GuiStateEditor::updateConstructionEdgeGuiParam(unsigned int index, const Skipped& skipped) {
    send(getConstructEdgeGuiParams(index), skipped);
}

void GuiStateEditor::updateConstructionRoomGuiParam(const Skipped& skipped) {
    send(getConstructRoomGuiParams(), skipped);
}

void GuiStateEditor::updateConstructionVoidSelection() {
    panel().constructVoidSelection();
}

GuiParams GuiStateEditor::getSelectedGuiParams() const {
    unsigned int index = 0;
    if (m_floorConstruct->getSelectedPointIdx(&index)) return getConstructPointGuiParams(index);
    if (m_floorConstruct->getSelectedEdgeIdx(&index)) return getConstructEdgeGuiParams(index);
    if (m_floorConstruct->isSelected()) return getConstructRoomGuiParams();
    return ConstructVoidGuiParams();
}

ConstructPointGuiParams GuiStateEditor::getConstructPointGuiParams(unsigned int index) const {
    const SmartPtr<ConstructPoint> point = m_floorConstruct->getConstructPoint(index);
    return {point, point->getConstructionPoint()};
}

ConstructEdgeGuiParams GuiStateEditor::getConstructEdgeGuiParams(unsigned int index) const {
    const auto corner = [this](unsigned int i) {
        return m_floorConstruct->getConstructPoint(i)->getConstructionPoint();
    };
    const SmartPtr<ConstructEdge> edge = m_floorConstruct->getConstructEdge(index);
    const E_ConstructEdgeReference reference = edge->getReference();
    const Vector2 start = corner(index), end = corner(m_floorConstruct->step(index, 1));

    Vector2 position = (start + end) * 0.5f;
    if (reference == E_CER_LEFT) position = start;
    if (reference == E_CER_RIGHT) position = end;

    double angle = getClockwiseAngle({1.0f, 0.0f}, end - start);
    bool isMirrored = false;
    if (const std::optional<unsigned int> neighbour = m_floorConstruct->getReferenceNeighbour(index)) {
        const Vector2 other = corner(*neighbour) - position;
        angle = reference == E_CER_LEFT ? getClockwiseAngle(other, end - start)
                                        : getClockwiseAngle(start - end, other);
        // An open chain has no inside: there the angle is the smaller one, as in the drawing.
        isMirrored = m_floorConstruct->isSketch() && angle > M_PI;
        if (isMirrored) angle = 2.0 * M_PI - angle;
    }
    return {edge, position, start.distance(end), float(qRadiansToDegrees(angle)), reference, isMirrored};
}

ConstructRoomGuiParams GuiStateEditor::getConstructRoomGuiParams() const {
    const FloorConstruct& room = *m_floorConstruct;
    return {room.getRoomHeight(),      room.getWallThickness(),     room.getBaseBoardThickness(),
            room.getBaseBoardHeight(), room.getBaseBoardsEnabled(), room.getTopPlanesEnabled()};
}

} // namespace Brenlix::FLOORCONSTRUCT
