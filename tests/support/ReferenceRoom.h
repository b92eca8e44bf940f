#pragma once

#include "model/Floor.h"
#include "model/Floorplan.h"
#include "model/Level.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "model/WallPoint.h"
#include "toolbox/FloorHandler.h"

namespace Brenlix::TESTS {

/// A room as the program builds it from a drawn floor plan: 400 x 300 cm between the construction lines and
/// 250 cm high, with walls 24 cm thick. They run head to tail, and their right sides face the room.
class ReferenceRoom {
public:
    explicit ReferenceRoom(const std::vector<BASE::Vector2>& corners = {
                               {0, 0}, {400, 0}, {400, 300}, {0, 300}}) {
        floorplan->addLevel(bottomLevel);
        floorplan->addLevel(topLevel);
        floorplan->addFloor(floor);
        for (const BASE::Vector2& corner : corners) {
            const SmartPtr<MODEL::WallPoint> point = new MODEL::WallPoint;
            point->setPos(corner);
            point->addLevel(bottomLevel);
            floorplan->addWallPoint(point);
        }
        const auto& points = floorplan->getWallPoints();
        for (size_t i = 0; i < points.size(); ++i) {
            const SmartPtr<MODEL::WallPoint> end = points[(i + 1) % points.size()];
            floorplan->addWall(new MODEL::Wall(points[i], end, bottomLevel, topLevel, 12, 12, 0, 0));
        }
        build();
    }
    ~ReferenceRoom() { floorplan->clear(); }
    ReferenceRoom(const ReferenceRoom&) = delete;
    ReferenceRoom& operator=(const ReferenceRoom&) = delete;

    /// Once more, after changes to walls, points or levels.
    void build() {
        floorplan->removeRoom(room);
        floorHandler.clear();
        for (const SmartPtr<MODEL::Wall>& wall : floorplan->getWalls())
            floorHandler.addWallToTempList(wall);
        for (const SmartPtr<MODEL::Wall>& wall : floorplan->getWalls())
            addWall(wall);
        room = floorHandler.createRoomByGivenWalls(bottomLevel, topLevel, 0, 0, 0, 0);
        floorplan->addRoom(room);
    }

    bool addWall(const SmartPtr<MODEL::Wall>& wall) {
        return floorHandler.createOccWall(floor, wall) && floorHandler.addWall(floor, wall);
    }

    SmartPtr<MODEL::Wall> wall(size_t number) const { return floorplan->getWalls()[number]; }
    SmartPtr<MODEL::Plane> plane(size_t wallNumber, MODEL::E_PlaneType type) const {
        return wall(wallNumber)->getPlanesByType(type).front();
    }

    SmartPtr<MODEL::Floorplan> floorplan = new MODEL::Floorplan;
    SmartPtr<MODEL::Level> bottomLevel = new MODEL::Level(0, "bottom");
    SmartPtr<MODEL::Level> topLevel = new MODEL::Level(250, "top");
    TOOLBOX::FloorHandler floorHandler;
    SmartPtr<MODEL::Floor> floor = floorHandler.createFloor();
    SmartPtr<MODEL::Room> room; ///< null when the walls do not enclose one
};

} // namespace Brenlix::TESTS
