#pragma once

#include "model/Breakthrough.h"
#include "model/Ceiling.h"
#include "model/Door.h"
#include "model/EndStrip.h"
#include "model/ExtrusionObject.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "model/TextureArea.h"
#include "model/Wall.h"
#include "model/WallPoint.h"
#include "tests/wrapper/MappingTest.h"

namespace Brenlix::TESTS {

/// A room of two walls; the first has a door, and its face carries one of everything.
class SmallBuilding : public MappingTest {
protected:
    SmallBuilding() {
        floorplan->addWallPoint(new MODEL::WallPoint);
        for (const SmartPtr<MODEL::Wall>& wall : {wall1, wall2}) {
            floorplan->addWall(wall);
            room->addWall(wall);
        }
        floorplan->addRoom(room);
        room->setGround(ground);
        room->setCeiling(ceiling);
        for (const SmartPtr<MODEL::RoomStructure>& structure :
             std::vector<SmartPtr<MODEL::RoomStructure>>{wall1, wall2, ground, ceiling})
            structure->addPlane(addPlane(structure));

        face->addObject(chair);
        face->addTextureArea(area);
        face->addExtrusionObject(extrusion);
        face->addEndStrip(strip);
        wall1->addBreakthroughObject(door);
        door->addBreakthrough(opening);
        opening->addFillPlane(addPlane(opening));
        for (BASE::Node* const node : std::initializer_list<BASE::Node*>{chair.get(), area.get(), door.get()})
            node->setGeometry(square(material()));
    }
    ~SmallBuilding() override { floorplan->clear(); }

    static SmartPtr<MODEL::Plane> addPlane(const SmartPtr<BASE::BaseObject>& parent) {
        const SmartPtr<MODEL::Plane> plane = new MODEL::Plane(parent, MODEL::E_PLANE_INNERWALL);
        plane->setGeometry(square(material()));
        return plane;
    }
    /// The id of the object below whose node that of this object hangs.
    std::string parentOf(const SmartPtr<BASE::BaseObject>& object) const {
        const Ogre::SceneNode* const mapped = node(object->getObjectId());
        return mapped && mapped->getParent() ? mapped->getParent()->getName() : "nothing";
    }

    const SmartPtr<MODEL::Floorplan> floorplan = new MODEL::Floorplan;
    const SmartPtr<MODEL::Room> room = new MODEL::Room;
    const SmartPtr<MODEL::Wall> wall1 = new MODEL::Wall, wall2 = new MODEL::Wall;
    const SmartPtr<MODEL::Ground> ground = new MODEL::Ground;
    const SmartPtr<MODEL::Ceiling> ceiling = new MODEL::Ceiling;
    const SmartPtr<MODEL::Plane> face = addPlane(wall1);
    const SmartPtr<MODEL::Object> chair = new MODEL::Object(face);
    const SmartPtr<MODEL::TextureArea> area = new MODEL::TextureArea(face);
    const SmartPtr<MODEL::ExtrusionObject> extrusion = new MODEL::ExtrusionObject;
    const SmartPtr<MODEL::EndStrip> strip = new MODEL::EndStrip;
    const SmartPtr<MODEL::Door> door = new MODEL::Door(wall1);
    const SmartPtr<MODEL::Breakthrough> opening = new MODEL::Breakthrough(door.get(), nullptr, nullptr);
};

} // namespace Brenlix::TESTS
