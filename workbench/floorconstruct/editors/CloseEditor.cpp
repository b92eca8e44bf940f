#include "workbench/floorconstruct/editors/CloseEditor.h"

#include "widgets/WidgetFactory.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ShapeGenerator.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/editorCommands.h"
#include "workbench/scene/WidgetManager.h"

namespace Brenlix::FLOORCONSTRUCT {

using namespace MODELCOMMANDS;
using WIDGETS::RoomWidget;

bool CloseEditor::closeFloorConstruct() {
    if (numPoints() < FloorConstruct::FEWEST_CORNERS) return false;
    Validator& validator = *getValidator();
    const bool valid = validator.validate();
    if (validator.hasSharpLines() || validator.hasSuperimposedPoints()) return false;
    close(valid);
    return true;
}

void CloseEditor::closeAgain() {
    if (numPoints() < FloorConstruct::FEWEST_CORNERS) return;
    close(getValidator()->validate());
    getValidator()->validate(); // for the red marks, which its lines have had as a sketch
    cutSharpEnds();
}

void CloseEditor::close(bool valid) {
    orientRing();

    ShapeGenerator shapes(m_floorConstruct, 0.0f);
    shapes.generateShapes(true);
    setWallPoints(shapes.getWallPoints());
    showWallLines(false);
    showWalls(shapes);
    showLengthOverlay(edgeAt(-1)->getLengthOverlay(), true);

    const bool hasArea = !getValidator()->hasCuttedWalls();
    setRoom(addRoomWidget(shapes.getInnerWallPoints()), valid, hasArea ? calculateArea() : 0.0f);
    if (hasArea) updateAreaOverlay(true);
}

void CloseEditor::openFloorConstruct() {
    if (numPoints() < FloorConstruct::FEWEST_CORNERS) return;
    showWallLines(true);
    for (const SmartPtr<ConstructEdge>& edge : m_floorConstruct->getConstructEdges()) {
        showWidget(edge->getWallWidget(), false);
        showWidget(edge->getBaseBoardWidget(), false);
    }
    showLengthOverlay(edgeAt(-1)->getLengthOverlay(), false);
    removeRoomWidget();
    setRoom(nullptr, true, 0.0f);
    updateAreaOverlay(false);
}

void CloseEditor::showWallLines(bool visible) {
    // The line of the closing edge never shows.
    for (unsigned int i = 0; i + 1 < numPoints(); ++i)
        showWidget(edgeAt(i)->getWallLineWidget(), visible);
}

void CloseEditor::showWalls(const ShapeGenerator& shapes) {
    const bool showsBoards = m_floorConstruct->getBaseBoardsEnabled() && !getValidator()->hasCuttedWalls();
    for (unsigned int i = 0; i < numPoints(); ++i) {
        setOutline(record<WallWidgetCmd>(edgeAt(i)->getWallWidget(), E_UOT_REBUILD),
                   shapes.getWallShapes()[i], true);
        setOutline(record<BaseBoardWidgetCmd>(edgeAt(i)->getBaseBoardWidget(), E_UOT_REBUILD),
                   shapes.getBaseBoardShapes()[i], showsBoards);
    }
}

void CloseEditor::cutSharpEnds() {
    updateWinding(true);
    const Validator::Indices& sharp = getValidator()->getSharpEdgeIds();
    for (const unsigned int i : sharp)
        for (const bool atEnd : {false, true}) {
            if (!sharp.count(wrapped(int(i) + (atEnd ? 1 : -1)))) continue;
            openWallWidgetHalf(i, atEnd);
            openBaseBoardWidgetHalf(i, atEnd);
        }
}

SmartPtr<RoomWidget> CloseEditor::addRoomWidget(const std::vector<BASE::Vector2>& outline) {
    const SmartPtr<RoomWidget> room = WIDGETS::createGuide<RoomWidget>(WIDGETS::E_WT_ROOM);
    room->setRoomGeometry(createFloor(outline));
    record<RoomWidgetCmd>(room, E_UOT_ADD);
    WORKBENCH::WidgetManager::getInstance()->addWidget(room, false);
    return room;
}

void CloseEditor::removeRoomWidget() {
    const SmartPtr<RoomWidget> room = m_floorConstruct->getRoomWidget();
    if (!room) return;
    record<RoomWidgetCmd>(room, E_UOT_REMOVE);
    WORKBENCH::WidgetManager::getInstance()->removeWidget(room);
}

void CloseEditor::setRoom(SmartPtr<RoomWidget> widget, bool valid, float area) {
    const bool isSketch = !widget;
    record<STATECOMMANDS::FloorConstructStateCmd>(WORKBENCH::ConstructionSpace::getInstance())
        .setPostState(STATECOMMANDS::E_FCS_SKETCH, isSketch);

    FloorConstructCmd& cmd = record<FloorConstructCmd>(m_floorConstruct);
    cmd.setPostIsSketch(isSketch);
    cmd.setPostRoomWidget(widget);
    cmd.setPostValid(valid);
    cmd.setPostArea(area);
    m_floorConstruct->setIsSketch(isSketch);
    m_floorConstruct->setRoomWidget(widget);
    m_floorConstruct->setValid(valid);
    m_floorConstruct->setArea(area);
}

} // namespace Brenlix::FLOORCONSTRUCT
