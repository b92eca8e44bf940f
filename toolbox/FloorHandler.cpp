#include "toolbox/FloorHandler.h"

#include "model/Floor.h"
#include "model/Level.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "model/WallPoint.h"

namespace Brenlix::TOOLBOX {

FloorHandler::FloorHandler() = default;

FloorHandler::~FloorHandler() = default;

void FloorHandler::clear() {
    m_floors.clear();
    m_roomHandler.clear();
}

SmartPtr<MODEL::Floor> FloorHandler::createFloor() {
    const SmartPtr<MODEL::Floor> floor = new MODEL::Floor;
    m_floors[floor] = std::make_unique<OccFloor>();
    return floor;
}

OccFloor* FloorHandler::getCorrespondingOccFloor(SmartPtr<MODEL::Floor> floor) const {
    const auto entry = m_floors.find(floor);
    return entry == m_floors.end() ? nullptr : entry->second.get();
}

void FloorHandler::addWallToTempList(SmartPtr<MODEL::Wall> wall) {
    m_roomHandler.addWallToTempList(wall);
}

bool FloorHandler::addWallPointToTempList(SmartPtr<MODEL::WallPoint> wallPoint) {
    return m_roomHandler.addWallPointToTempList(wallPoint);
}

void FloorHandler::clearTempWallList() {
    m_roomHandler.clearTempWallList();
}

void FloorHandler::clearTempWallPointList() {
    m_roomHandler.clearTempWallPointList();
}

/// So that no wall is joined with it any more.
void FloorHandler::removeOutline(const SmartPtr<MODEL::Floor>& floor, const SmartPtr<MODEL::Wall>& wall) {
    if (OccFloor* occFloor = getCorrespondingOccFloor(floor))
        occFloor->removeWall(m_roomHandler.getCorrespondingOCCWall(wall));
}

bool FloorHandler::createOccWall(SmartPtr<MODEL::Floor> floor, SmartPtr<MODEL::Wall> wall) {
    removeOutline(floor, wall);
    EdgeList edges = floor->getAllEdges();
    const bool created = m_roomHandler.createOccWall(edges, wall);
    floor->setAllEdges(edges);
    return created;
}

bool FloorHandler::addWall(SmartPtr<MODEL::Floor> floor, SmartPtr<MODEL::Wall> wall) {
    std::unique_ptr<OccFloor>& occFloor = m_floors[floor];
    if (!occFloor) occFloor = std::make_unique<OccFloor>();
    OccWall* occWall = m_roomHandler.getCorrespondingOCCWall(wall);
    if (!occWall) return false;

    occFloor->addWall(occWall);
    const std::vector<OccWall*> affected = occFloor->connectWall(occWall);
    m_roomHandler.changeWallModel(affected, floor->getAllEdges(), occFloor->getAllEdges());
    return true;
}

SmartPtr<MODEL::Wall>
FloorHandler::createWall(SmartPtr<MODEL::Floor> floor, SmartPtr<MODEL::WallPoint> startPoint,
                         SmartPtr<MODEL::WallPoint> endPoint, SmartPtr<MODEL::Level> bottomLevel,
                         SmartPtr<MODEL::Level> topLevel, double leftThickness, double rightThickness,
                         double bottomLevelOffset, double topLevelOffset) {
    EdgeList edges = floor->getAllEdges();
    const SmartPtr<MODEL::Wall> wall =
        m_roomHandler.createWall(edges, startPoint, endPoint, bottomLevel, topLevel, leftThickness,
                                 rightThickness, bottomLevelOffset, topLevelOffset);
    floor->setAllEdges(edges);
    return wall;
}

void FloorHandler::deleteWall(SmartPtr<MODEL::Floor> floor, SmartPtr<MODEL::Wall> wall) {
    removeOutline(floor, wall);
    EdgeList edges = floor->getAllEdges();
    m_roomHandler.deleteWall(edges, wall);
    floor->setAllEdges(edges);
}

SmartPtr<MODEL::Room> FloorHandler::createRoomByGivenWalls(SmartPtr<MODEL::Level> bottomLevel,
                                                           SmartPtr<MODEL::Level> topLevel,
                                                           double baseBoardHeight, double baseBoardThickness,
                                                           double fifth, double sixth) {
    return m_roomHandler.createRoomByGivenWalls(bottomLevel, topLevel, baseBoardHeight, baseBoardThickness,
                                                fifth, sixth);
}

EdgeList FloorHandler::getAllEdgesModelOfFloor(SmartPtr<MODEL::Floor> floor) const {
    return floor->getAllEdges();
}

std::vector<OccEdge*> FloorHandler::getAllEdgesOccOfFloor(SmartPtr<MODEL::Floor> floor) const {
    const OccFloor* occFloor = getCorrespondingOccFloor(floor);
    return occFloor ? occFloor->getAllEdges() : std::vector<OccEdge*>();
}

} // namespace Brenlix::TOOLBOX
