#pragma once

#include "toolbox/WallHandler.h"

namespace Brenlix::MODEL {
class Room;
}

namespace Brenlix::TOOLBOX {

/// Makes a room, with ground and ceiling, of the walls that were listed for it. Part of a `FloorHandler`.
class RoomHandler {
public:
    ~RoomHandler();
    RoomHandler(const RoomHandler&) = delete;
    RoomHandler& operator=(const RoomHandler&) = delete;

    void clear(); ///< the lists and the wall handler

    // The walls that will make up the room, in the order in which they run round it, and their points.
    void addWallToTempList(SmartPtr<MODEL::Wall> wall);
    bool addWallPointToTempList(SmartPtr<MODEL::WallPoint> wallPoint); ///< true when this is the second one
    bool isTempWallPointListEven() const;                              ///< whether there are exactly two
    void removeLastWallFromTempList();
    void removeLastWallPointFromTempList();
    void clearTempWallList();
    void clearTempWallPointList();
    std::vector<SmartPtr<MODEL::Wall>> getTempWallList() const;
    std::vector<SmartPtr<MODEL::WallPoint>> getTempWallPointList() const;

    // See `WallHandler`.
    bool createOccWall(EdgeList& edges, SmartPtr<MODEL::Wall> wall);
    SmartPtr<MODEL::Wall> createWall(EdgeList& edges, SmartPtr<MODEL::WallPoint> startPoint,
                                     SmartPtr<MODEL::WallPoint> endPoint, SmartPtr<MODEL::Level> bottomLevel,
                                     SmartPtr<MODEL::Level> topLevel, double leftThickness,
                                     double rightThickness, double bottomLevelOffset, double topLevelOffset);
    void deleteWall(EdgeList& edges, SmartPtr<MODEL::Wall> wall);
    void changeWallModel(std::vector<OccWall*> occWalls, EdgeList edges, std::vector<OccEdge*> occEdges);
    OccWall* getCorrespondingOCCWall(SmartPtr<MODEL::Wall> wall) const;
    SmartPtr<MODEL::Wall> getCorrespondingModelWall(OccWall* occWall) const;

    /// The listed walls, closed by a ground on the bottom level and a ceiling on the top level. Null, and no
    /// change to the walls, when they do not enclose an area. The numbers make no difference.
    SmartPtr<MODEL::Room> createRoomByGivenWalls(SmartPtr<MODEL::Level> bottomLevel,
                                                 SmartPtr<MODEL::Level> topLevel, double, double, double,
                                                 double);

private:
    friend class FloorHandler;
    RoomHandler();

    WallHandler m_wallHandler;
    std::vector<SmartPtr<MODEL::Wall>> m_walls;
    std::vector<SmartPtr<MODEL::WallPoint>> m_wallPoints;
};

} // namespace Brenlix::TOOLBOX
