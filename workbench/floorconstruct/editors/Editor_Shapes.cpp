#include "toolbox/Triangulation.h"
#include "workbench/floorconstruct/ShapeGenerator.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/Editor.h"
#include "workbench/floorconstruct/editors/editorCommands.h"
#include "workbench/floorconstruct/placement.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::FLOORCONSTRUCT {

using namespace MODELCOMMANDS;
using BASE::BoundingBox2;
using BASE::Vector2;

namespace {

// The corners of an outline, as a ring that runs counter-clockwise has them. In one that runs clockwise,
// start and end change places.
constexpr auto INNER_START = BASE::E_BB2_LOWER_LEFT;
constexpr auto INNER_END = BASE::E_BB2_LOWER_RIGHT;
constexpr auto OUTER_END = BASE::E_BB2_UPPER_RIGHT;
constexpr auto OUTER_START = BASE::E_BB2_UPPER_LEFT;

bool hasShape(const WIDGETS::QuadWidget& widget, const BoundingBox2& shape) {
    for (const auto corner : {INNER_START, INNER_END, OUTER_END, OUTER_START})
        if (widget.getShape().getVertex(corner) != shape.getVertex(corner)) return false;
    return true;
}

void showShape(const SmartPtr<WIDGETS::QuadWidget>& widget, const BoundingBox2& shape) {
    widget->setShape(shape);
    WRAPPER::UpdateMapping::getInstance()->updateWidget(widget, true);
}

} // namespace

void Editor::openWallWidget(unsigned int edgeIndex) {
    const float thickness = m_floorConstruct->getWallThickness();
    const float left = m_counterClockwise ? 0.0f : thickness;
    const float right = left - thickness;
    showShape(edgeAt(edgeIndex)->getWallWidget(), {{0.0f, left}, {1.0f, left}, {1.0f, right}, {0.0f, right}});
    setWallWidgetTransformation(edgeIndex);
}

void Editor::openBaseBoardWidget(unsigned int edgeIndex) {
    const float thickness = m_floorConstruct->getBaseBoardThickness();
    const float left = m_counterClockwise ? thickness : 0.0f;
    const float right = left - thickness;
    showShape(edgeAt(edgeIndex)->getBaseBoardWidget(),
              {{1.0f, right}, {0.0f, right}, {0.0f, left}, {1.0f, left}});
    setBaseBoardWidgetTransformation(edgeIndex);
}

void Editor::openWallWidgetHalf(unsigned int edgeIndex, bool atEnd) {
    const SmartPtr<WIDGETS::QuadWidget> wall = edgeAt(edgeIndex)->getWallWidget();
    showShape(wall, withSquareEnd(wall->getShape(), wallBand(), edgeIndex, atEnd));
}

void Editor::openBaseBoardWidgetHalf(unsigned int edgeIndex, bool atEnd) {
    const SmartPtr<WIDGETS::QuadWidget> board = edgeAt(edgeIndex)->getBaseBoardWidget();
    showShape(board, withSquareEnd(board->getShape(), baseBoardBand(), edgeIndex, atEnd));
}

Editor::Band Editor::wallBand() const {
    return {0.0f, m_floorConstruct->getWallThickness()};
}

Editor::Band Editor::baseBoardBand() const {
    return {-m_floorConstruct->getBaseBoardThickness(), 0.0f};
}

BoundingBox2 Editor::withSquareEnd(BoundingBox2 shape, Band band, unsigned int edgeIndex, bool atEnd) const {
    const Vector2 start = pointAt(edgeIndex)->getConstructionPoint();
    const Vector2 end = pointAt(edgeIndex + 1)->getConstructionPoint();
    const Vector2 left = (end - start).normalized().getOrthogonal();
    const Vector2 outwards = m_counterClockwise ? left.negated() : left;
    const Vector2 corner = atEnd ? end : start;

    const bool isShapeEnd = atEnd == m_counterClockwise;
    shape.setVertex(corner + outwards * band.inner, isShapeEnd ? INNER_END : INNER_START);
    shape.setVertex(corner + outwards * band.outer, isShapeEnd ? OUTER_END : OUTER_START);
    return shape;
}

void Editor::setOutline(QuadWidgetCmd& cmd, const BoundingBox2& shape, bool visible) {
    cmd.setPostShape(shape);
    cmd.setPostVisibility(visible);
    cmd.getQuadWidget()->setVisibility(visible);
    showShape(cmd.getQuadWidget(), shape);
}

void Editor::reshapeWallWidget(unsigned int edgeIndex) {
    updateWinding(true);
    updateValidity();
    ShapeGenerator shapes(m_floorConstruct, 0.0f);
    shapes.generateShapes(true);
    setWallPoints(shapes.getWallPoints());

    // A corner less can turn the winding over, and then all walls change sides. But while corners lie on each
    // other, the validator doesn't say which of the others are too sharp for a mitre.
    for (unsigned int i = 0; i < numPoints(); ++i) {
        const bool startChanged = i == edgeIndex || i == wrapped(edgeIndex + 1);
        const bool endChanged = i == edgeIndex || i == wrapped(edgeIndex - 1);
        if (startChanged || endChanged || !m_validator->hasSuperimposedPoints())
            reshapeEdge(i, shapes, startChanged, endChanged);
    }
    showBaseBoards(!m_validator->hasCuttedWalls());
    updateFloorAndArea(shapes.getInnerWallPoints());
    orientRing();
}

void Editor::reshapeEdge(unsigned int edgeIndex, const ShapeGenerator& shapes, bool startChanged,
                         bool endChanged) {
    const bool isSharp = m_validator->getSharpEdgeIds().count(edgeIndex) > 0;
    const auto reshape = [&](auto& cmds, const auto& widget, BoundingBox2 shape, Band band) {
        if (isSharp) {
            shape = widget->getShape();
            if (startChanged) shape = withSquareEnd(shape, band, edgeIndex, false);
            if (endChanged) shape = withSquareEnd(shape, band, edgeIndex, true);
        }
        if (!hasShape(*widget, shape))
            setOutline(cmds.record(widget, E_UOT_REBUILD), shape, widget->getVisibility());
    };
    const SmartPtr<ConstructEdge> edge = edgeAt(edgeIndex);
    reshape(std::get<CmdList<WallWidgetCmd>>(m_cmds), edge->getWallWidget(),
            shapes.getWallShapes()[edgeIndex], wallBand());
    reshape(std::get<CmdList<BaseBoardWidgetCmd>>(m_cmds), edge->getBaseBoardWidget(),
            shapes.getBaseBoardShapes()[edgeIndex], baseBoardBand());
}

SmartPtr<BASE::Geometry> Editor::createFloor(const std::vector<Vector2>& outline) const {
    const SmartPtr<BASE::Geometry> floor(new BASE::Geometry);
    if (!m_validator->hasValidGround()) return floor;

    std::vector<BASE::Vector3> corners;
    for (const Vector2& corner : outline)
        corners.push_back(toScene(corner));
    BASE::Translation translation;
    BASE::Rotation rotation;
    TOOLBOX::Triangulation::getInstance()->triangulateWithoutHoles(floor, corners, MODEL::E_PLANE_GROUND,
                                                                   &translation, &rotation, false);
    return floor;
}

void Editor::updateFloorAndArea(const std::vector<Vector2>& outline) {
    if (const SmartPtr<WIDGETS::RoomWidget> room = m_floorConstruct->getRoomWidget()) {
        const SmartPtr<BASE::Geometry> floor = createFloor(outline);
        record<RoomWidgetCmd>(room, E_UOT_REBUILD).setPostRoomGeometry(floor);
        room->setRoomGeometry(floor);
        WRAPPER::UpdateMapping::getInstance()->updateWidget(room, true);
    }
    updateAreaOverlay(!m_validator->hasCuttedWalls());
}

} // namespace Brenlix::FLOORCONSTRUCT
