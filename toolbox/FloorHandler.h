#pragma once

#include "globals/SmartObject.h"
#include "toolbox/OccFloor.h"
#include "toolbox/RoomHandler.h"

#include <map>
#include <memory>

namespace Brenlix::MODEL {
class Floor;
}

namespace Brenlix::TOOLBOX {

/// Turns a drawn floor plan into solid walls and a room.
///
/// List the plan's walls (`addWallToTempList`), give each an outline (`createOccWall`) and join it with those
/// before it (`addWall`), then close the room (`createRoomByGivenWalls`). Start a new plan with `clear`. The
/// planes of a wall stay empty until all listed walls that it meets have been added: each is meshed once.
class FloorHandler : public SmartObject {
public:
    FloorHandler();
    ~FloorHandler() override;
    FloorHandler(const FloorHandler&) = delete;
    FloorHandler& operator=(const FloorHandler&) = delete;

    void clear(); ///< forgets all floors, lists and outlines; what was built stays

    SmartPtr<MODEL::Floor> createFloor();                                   ///< without levels and edges
    OccFloor* getCorrespondingOccFloor(SmartPtr<MODEL::Floor> floor) const; ///< null for an unknown floor

    void addWallToTempList(SmartPtr<MODEL::Wall> wall);
    bool addWallPointToTempList(SmartPtr<MODEL::WallPoint> wallPoint); ///< true when this is the second one
    void clearTempWallList();
    void clearTempWallPointList();

    bool createOccWall(SmartPtr<MODEL::Floor> floor, SmartPtr<MODEL::Wall> wall);
    bool addWall(SmartPtr<MODEL::Floor> floor, SmartPtr<MODEL::Wall> wall); ///< false without an outline
    SmartPtr<MODEL::Wall> createWall(SmartPtr<MODEL::Floor> floor, SmartPtr<MODEL::WallPoint> startPoint,
                                     SmartPtr<MODEL::WallPoint> endPoint, SmartPtr<MODEL::Level> bottomLevel,
                                     SmartPtr<MODEL::Level> topLevel, double leftThickness,
                                     double rightThickness, double bottomLevelOffset, double topLevelOffset);
    void deleteWall(SmartPtr<MODEL::Floor> floor, SmartPtr<MODEL::Wall> wall);

    /// See `RoomHandler`.
    SmartPtr<MODEL::Room> createRoomByGivenWalls(SmartPtr<MODEL::Level> bottomLevel,
                                                 SmartPtr<MODEL::Level> topLevel, double baseBoardHeight,
                                                 double baseBoardThickness, double, double);

    EdgeList getAllEdgesModelOfFloor(SmartPtr<MODEL::Floor> floor) const;
    std::vector<OccEdge*> getAllEdgesOccOfFloor(SmartPtr<MODEL::Floor> floor) const;

private:
    void removeOutline(const SmartPtr<MODEL::Floor>& floor, const SmartPtr<MODEL::Wall>& wall);

    std::map<SmartPtr<MODEL::Floor>, std::unique_ptr<OccFloor>, Compare<MODEL::Floor>> m_floors;
    RoomHandler m_roomHandler;
};

} // namespace Brenlix::TOOLBOX
