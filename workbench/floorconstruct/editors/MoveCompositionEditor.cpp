#include "workbench/floorconstruct/editors/MoveCompositionEditor.h"
#include "workbench/floorconstruct/ShapeGenerator.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/widgetStates.h"

#include <algorithm>

namespace Brenlix::FLOORCONSTRUCT {

namespace {

bool contains(const std::vector<unsigned int>& indices, unsigned int index) {
    return std::find(indices.begin(), indices.end(), index) != indices.end();
}

} // namespace

void MoveCompositionEditor::prepare() {
    updateWinding(true);
    const unsigned int before = wrapped(m_firstPoint - 2), behind = wrapped(m_lastPoint + 1);
    m_reshapedEdges = m_movingEdges;
    for (const unsigned int i : {before, behind}) {
        if (contains(m_reshapedEdges, i)) continue; // in a small ring they are one, or move themselves
        m_reshapedEdges.push_back(i);
        addRestoreState(edgeAt(i));
    }
    for (const unsigned int i : m_reshapedEdges)
        stageShapes(i);

    for (const unsigned int i : m_movingEdges) {
        openWallWidget(i);
        openBaseBoardWidget(i);
    }
    if (contains(m_movingEdges, before)) return;
    cutSquare(before, true);
    cutSquare(behind, false);
}

void MoveCompositionEditor::follow() {
    for (const unsigned int i : m_movingEdges) {
        setWallWidgetTransformation(i);
        setBaseBoardWidgetTransformation(i);
    }
}

void MoveCompositionEditor::finish() {
    updateValidity();
    ShapeGenerator shapes(m_floorConstruct, 0.0f);
    shapes.generateShapes(true);

    checkWindingChanged();
    for (const unsigned int i : m_reshapedEdges)
        reshape(i, shapes);

    // All of them: building a clockwise room has exchanged their positions.
    setWallPoints(shapes.getWallPoints());
    updateFloorAndArea(shapes.getInnerWallPoints());
    showBaseBoards(!getValidator()->hasCuttedWalls());
}

void MoveCompositionEditor::checkWindingChanged() {
    const bool wasCounterClockwise = m_counterClockwise;
    updateWinding(true);
    if (m_counterClockwise == wasCounterClockwise) return;
    for (unsigned int i = 0; i < numPoints(); ++i) {
        if (contains(m_reshapedEdges, i)) continue;
        stageShapes(i);
        m_reshapedEdges.push_back(i);
    }
}

void MoveCompositionEditor::cutSquare(unsigned int edgeIndex, bool atEnd) {
    openWallWidgetHalf(edgeIndex, atEnd);
    openBaseBoardWidgetHalf(edgeIndex, atEnd);
}

/// The mitre of a sharp joint would reach far across the plan; such a wall gets square ends.
void MoveCompositionEditor::reshape(unsigned int edgeIndex, const ShapeGenerator& shapes) {
    showOutline(edgeAt(edgeIndex)->getWallWidget(), shapes.getWallShapes()[edgeIndex]);
    showOutline(edgeAt(edgeIndex)->getBaseBoardWidget(), shapes.getBaseBoardShapes()[edgeIndex]);
    if (!getValidator()->getSharpEdgeIds().count(edgeIndex)) return;

    // A neighbour that stays keeps its far mitre, unless that joint is sharp as well.
    const bool moves = contains(m_movingEdges, edgeIndex);
    if (moves || getValidator()->getSharpEdgeIds().count(wrapped(edgeIndex + 1))) cutSquare(edgeIndex, true);
    if (moves || getValidator()->getSharpEdgeIds().count(wrapped(int(edgeIndex) - 1)))
        cutSquare(edgeIndex, false);
}

} // namespace Brenlix::FLOORCONSTRUCT
