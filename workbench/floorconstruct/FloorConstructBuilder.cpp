#include "workbench/floorconstruct/FloorConstructBuilder.h"
#include "globals/logging/logging.h"
#include "model/EndStrip.h"
#include "model/Plane.h"
#include "widgets/RoomWidget.h"
#include "widgets/WidgetFactory.h"
#include "workbench/floorconstruct/ElementFactory.h"
#include "workbench/floorconstruct/ShapeGenerator.h"
#include "workbench/floorconstruct/placement.h"
#include "workbench/scene/WidgetManager.h"

namespace Brenlix::FLOORCONSTRUCT {

namespace {

/// Null when no wall has one.
SmartPtr<MODEL::EndStrip> firstBaseBoard(const MODEL::Floorplan& floorplan) {
    for (const SmartPtr<MODEL::Wall>& wall : floorplan.getWalls())
        for (const SmartPtr<MODEL::Plane>& face : wall->getPlanesByType(MODEL::E_PLANE_INNERWALL))
            if (!face->getEndStrips().empty()) return face->getEndStrips().front();
    return nullptr;
}

} // namespace

FloorConstructBuilder::FloorConstructBuilder(SmartPtr<FloorConstruct> floorConstruct,
                                             SmartPtr<MODEL::Floorplan> floorplan, Validator* validator,
                                             bool sketch)
    : Editor(std::move(floorConstruct), validator), m_floorplan(std::move(floorplan)), m_sketch(sketch) {}

bool FloorConstructBuilder::build() {
    if (!m_sketch && m_floorplan->getWallPoints().size() < FloorConstruct::FEWEST_CORNERS) {
        logError("Can't rebuild the construction: the room has less than three wall points.");
        return false;
    }
    m_floorConstruct->setIsSketch(m_sketch);
    if (!m_sketch) readSettings();
    createPoints();
    createEdges();
    if (!m_sketch) shapeRoom();
    placeElements();
    mapElements();
    if (m_sketch && numPoints() >= FloorConstruct::FEWEST_CORNERS) showEdgeElements(numPoints() - 1, false);
    updateAreaOverlay(!m_sketch);
    return true;
}

void FloorConstructBuilder::readSettings() {
    if (m_floorplan->getWalls().empty()) return;
    const MODEL::Wall& wall = *m_floorplan->getWalls().front();
    m_floorConstruct->setWallThickness(float(wall.getLeftThickness() + wall.getRightThickness()));

    const SmartPtr<MODEL::EndStrip> board = firstBaseBoard(*m_floorplan);
    if (!board) return;
    m_floorConstruct->setBaseBoardHeight(float(board->getHeight()));
    m_floorConstruct->setBaseBoardThickness(float(board->getStrength()));
    m_floorConstruct->setBaseBoardsEnabled(board->getVisibility());
}

void FloorConstructBuilder::createPoints() {
    for (const SmartPtr<MODEL::WallPoint>& wallPoint : m_floorplan->getWallPoints()) {
        const SmartPtr<ConstructPoint> point = ElementFactory::createConstructPoint(wallPoint->getPos());
        if (m_sketch) point->setWallPoint(wallPoint); // a room keeps its own
        m_floorConstruct->insertConstructPoint(point, numPoints());
    }
}

void FloorConstructBuilder::createEdges() {
    for (unsigned int i = 0; i < m_floorConstruct->getNumConstructEdges(); ++i) {
        const SmartPtr<ConstructEdge> edge = ElementFactory::createConstructEdge(*m_floorConstruct);
        edge->getWall()->setWall(pointAt(i)->getWallPoint(), pointAt(i + 1)->getWallPoint());
        m_floorConstruct->insertConstructEdge(edge, i);
    }
}

void FloorConstructBuilder::shapeRoom() {
    ShapeGenerator shapes(m_floorConstruct, 0.0f);
    shapes.generateShapes(false);
    for (unsigned int i = 0; i < numPoints(); ++i) {
        pointAt(i)->setConstructionPoint(shapes.getInnerWallPoints()[i]);
        edgeAt(i)->getWallWidget()->setShape(shapes.getWallShapes()[i]);
        edgeAt(i)->getBaseBoardWidget()->setShape(shapes.getBaseBoardShapes()[i]);
    }

    const SmartPtr<WIDGETS::RoomWidget> room = WIDGETS::createGuide<WIDGETS::RoomWidget>(WIDGETS::E_WT_ROOM);
    room->setRoomGeometry(createFloor(shapes.getInnerWallPoints()));
    m_floorConstruct->setRoomWidget(room);
    m_floorConstruct->setArea(calculateArea());
}

void FloorConstructBuilder::placeElements() {
    for (unsigned int i = 0; i < numPoints(); ++i) {
        pointAt(i)->getWallPointWidget()->setTranslation(toScene(pointAt(i)->getConstructionPoint()));
        updateAngleOverlay(i, false);
    }
    for (unsigned int i = 0; i < m_floorConstruct->getNumConstructEdges(); ++i) {
        placeAlongLine(*edgeAt(i)->getWallLineWidget(), pointAt(i)->getConstructionPoint(),
                       pointAt(i + 1)->getConstructionPoint());
        updateLengthOverlay(i, false);
    }
}

void FloorConstructBuilder::mapElements() {
    for (const SmartPtr<ConstructPoint>& point : m_floorConstruct->getConstructPoints())
        ElementFactory::addToScene(*point);
    for (const SmartPtr<ConstructEdge>& edge : m_floorConstruct->getConstructEdges())
        ElementFactory::addToScene(*edge);
    if (!m_sketch)
        WORKBENCH::WidgetManager::getInstance()->addWidget(m_floorConstruct->getRoomWidget(), false);
}

} // namespace Brenlix::FLOORCONSTRUCT
