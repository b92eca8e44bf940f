#include "toolbox/RoomHandler.h"

#include "model/Level.h"
#include "model/Wall.h"
#include "model/WallPoint.h"

namespace Brenlix::TOOLBOX {

RoomHandler::RoomHandler() = default;

RoomHandler::~RoomHandler() = default;

void RoomHandler::clear() {
    m_wallHandler.clear();
    clearTempWallList();
    clearTempWallPointList();
}

void RoomHandler::addWallToTempList(SmartPtr<MODEL::Wall> wall) {
    m_walls.push_back(wall);
    m_wallHandler.expectWall(wall);
}

bool RoomHandler::addWallPointToTempList(SmartPtr<MODEL::WallPoint> wallPoint) {
    m_wallPoints.push_back(wallPoint);
    return isTempWallPointListEven();
}

bool RoomHandler::isTempWallPointListEven() const {
    return m_wallPoints.size() == 2;
}

void RoomHandler::removeLastWallFromTempList() {
    if (m_walls.empty()) return;
    m_wallHandler.giveUpWall(m_walls.back());
    m_walls.pop_back();
}

void RoomHandler::removeLastWallPointFromTempList() {
    if (!m_wallPoints.empty()) m_wallPoints.pop_back();
}

void RoomHandler::clearTempWallList() {
    while (!m_walls.empty())
        removeLastWallFromTempList();
}

void RoomHandler::clearTempWallPointList() {
    m_wallPoints.clear();
}

std::vector<SmartPtr<MODEL::Wall>> RoomHandler::getTempWallList() const {
    return m_walls;
}

std::vector<SmartPtr<MODEL::WallPoint>> RoomHandler::getTempWallPointList() const {
    return m_wallPoints;
}

bool RoomHandler::createOccWall(EdgeList& edges, SmartPtr<MODEL::Wall> wall) {
    return m_wallHandler.createOccWall(edges, wall);
}

SmartPtr<MODEL::Wall> RoomHandler::createWall(EdgeList& edges, SmartPtr<MODEL::WallPoint> startPoint,
                                              SmartPtr<MODEL::WallPoint> endPoint,
                                              SmartPtr<MODEL::Level> bottomLevel,
                                              SmartPtr<MODEL::Level> topLevel, double leftThickness,
                                              double rightThickness, double bottomLevelOffset,
                                              double topLevelOffset) {
    return m_wallHandler.createWall(edges, startPoint, endPoint, bottomLevel, topLevel, leftThickness,
                                    rightThickness, bottomLevelOffset, topLevelOffset);
}

void RoomHandler::deleteWall(EdgeList& edges, SmartPtr<MODEL::Wall> wall) {
    m_wallHandler.deleteWall(edges, wall);
}

void RoomHandler::changeWallModel(std::vector<OccWall*> occWalls, EdgeList edges,
                                  std::vector<OccEdge*> occEdges) {
    m_wallHandler.changeWallModel(std::move(occWalls), std::move(edges), std::move(occEdges));
}

OccWall* RoomHandler::getCorrespondingOCCWall(SmartPtr<MODEL::Wall> wall) const {
    return m_wallHandler.getCorrespondingOCCWall(wall);
}

SmartPtr<MODEL::Wall> RoomHandler::getCorrespondingModelWall(OccWall* occWall) const {
    return m_wallHandler.getCorrespondingModelWall(occWall);
}

} // namespace Brenlix::TOOLBOX
